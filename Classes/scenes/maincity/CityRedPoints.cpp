// The red points of the city, each on its building, and what they tell.
#include "app/TimeUtil.h"
#include "scenes/maincity/MainCityScence.h"
#include "state/ActiveManage.h"
#include "state/ObjectMassageManger.h"
#include "state/Shorthand.h"

namespace {

ObjectMassageManger& hints() { return *ObjectMassageManger::sharedObjectMassageManger(); }
bool never() { return false; }
bool canGrow() {
    return hints().isEquipLvUp() || hints().isEquipQuUp() || hints().isHeroCall() || hints().isHeroQuUp() || hints().isEquipCh();
}

// Marks a row that answers to no kind of its own, so it is meant to be refreshed together with the
// rest, through AllRedPoints.
constexpr int onlyWithAll = -1;
// Each test is a plain function pointer, so a lambda here can capture nothing and has to reach its
// data through the shared managers. A row with never still has an effect: the pass writes false to
// its img_red and so hides a point that the layout may show.
const struct { int kind; const char* building; bool (*waits)(); } points[] = {
    {MailRedPoint, "Button_30", [] { return !account().m_mails.empty() || account().m_hasMail; }},
    {SignRedPoint, "Button_23", &ObjectMassageManger::isSign},
    {ActiveRedPoint, "Button_36", &ObjectMassageManger::isActiveTask},
    {GiftRedPoint, "Button_25", &ObjectMassageManger::isActiveSuc},
    {onlyWithAll, "Button_26", &canGrow},
    {TaskRedPoint, "Button_29", &ObjectMassageManger::isMainTask},
    {WarehouseRedPoint, "Button_28", &never},
    {CampRedPoint, "Button_27", &never},
    {ActivityRedPoint, "Button_41", [] { return ActiveManage::shareActiveManage()->isFinish(); }},
    {ArenaRedPoint, "Button_31", &never},
    {TavernRedPoint, "Button_40", &never},
    {onlyWithAll, "Button_31_0_1", &never},
    {PrisonRedPoint, "Button_54", &never},
    {onlyWithAll, "Button_37", &never},
    {WorldBossRedPoint, "Button_31_0", &never},
    {UnionRedPoint, "Button_33", &never},
    {FriendRedPoint, "Button_34", [] { return !QvCommon::GetFiendApllyStringFromFile().empty(); }},
};

}  // namespace

// Goes through the whole table without stopping at a match, so several rows may share a kind. The
// answer of waits() is written whether true or false; the same call therefore lights a point and
// puts it out again.
void MainCityScence::updateRedPoint(int kind) {
    if (isLeft()) return;
    for (const auto& point : points)
        if (kind == AllRedPoints || kind == point.kind) at(point.building).at("img_red").visible = point.waits();
}

void MainCityScence::setRedPoint() {
    const int64_t start = TimeUtil::getCurrentTime();
    updateRedPoint(AllRedPoints);
    log("[MainCityScence::setRedPoint] run time: %d :%d", TimeUtil::getCurrentTime(), TimeUtil::getCurrentTime() - start);
}
