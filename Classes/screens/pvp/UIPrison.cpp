/*
 * Runs the prison screen, where the player searches for a target, captures him in a fight or
 * revolts against a master. The panels are drawn from the account: initPrisonAllData shows the
 * player's own state and then calls initPrisonSearchData, which switches between Panel_01 without
 * a target and Panel_02 with one. Search, capture and revolt exclude each other through isBusy,
 * and the replies to the last two load the war scene.
 */
#include "screens/pvp/UIPrison.h"

#include "app/ObserverManger.h"
#include "app/TimeUtil.h"
#include "screens/pvp/Opponents.h"
#include "screens/pvp/UILineupTps.h"
#include "screens/pvp/UIPrisonRecord.h"
#include "state/LineUpData.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

using namespace client_protocol;

constexpr int heldByMaster = 2;  // the player's state

bool UIPrison::init() {
    if (!openLayout("Prison", {.darkens = false, .uiopen = false})) return false;
    press("Button_back", [this] {
        // The replies that load a fight are handled by this screen, so it stays open while one of
        // them is awaited.
        if (!isWaitingFor(CP_ENTER_PRISON) && !isWaitingFor(CP_REVOLT_PRISON)) close();
    }, backSound);
    press("Button_sswj", [this] { search(); });
    press("Panel_94", [this] { capture(); });
    press("Button_zr", [] {});  // held, it shows the target's team
    press("Button_17", [this] { revolt(); });
    press("Button_yzjl", [this] { ask(CP_TEXT_PRISON); });
    // Which of these panels apply depends on the prison's data, so they start hidden.
    for (const char* part : {"Panel_01", "Panel_02", "Panel_21"}) at(part).visible = false;
    // Keeps the place from the layout, to which search returns the glass after its round.
    m_glassHome = at("Image_70").position;
    initPrisonPanel();
    ObserverManger::shareObserverManger()->registerCallBackEvent("Refresh", this, &UIPrison::onRefresh);

    reply<Cmd::ArenaRecord_List>(CP_TEXT_PRISON, "CP_TEXT_PRISON bug item:%s", [this](const auto&) { add(UIPrisonRecord::create(), 100); });
    reply<Cmd::Prison_Response>(CP_LOAD_PRISON, "CP_LOAD_PRISON bug item:%s", [this](const auto&) { initPrisonAllData(); });
    reply<Cmd::PrisonSearch_Response>(CP_SEARCH_PRISON, "CP_SEARCH_PRISON bug item:%s", [this](const auto& found) {
        if (found.result()) initPrisonSearchData();
        else toast(words(10240));
    });
    // Makes the handler for a reply that starts a fight. The war type is captured by value,
    // because the handler is called after init has returned.
    const auto fight = [](int warType) {
        return [warType](const auto&) { QvCommon::LoadingScene(SceneWar, 0, warType, true, LineUpMode::Arena); };
    };
    reply<Cmd::PrisonEnter_Response>(CP_ENTER_PRISON, "CP_ENTER_PRISON bug item:%s", fight(PrisonWar));
    reply<Cmd::PrisonEnter_Response>(CP_REVOLT_PRISON, "CP_REVOLT_PRISON bug item:%s", fight(RevoltWar));
    reply<Cmd::PrisonList_Response>(CP_RELEASE_PRISON, "CP_RELEASE_PRISON bug item:%s", [this](const auto&) { released(); });
    load();
    return true;
}

void UIPrison::load() {
    ask(CP_LOAD_ARENA);  // the arena's team fights here, too; until one is chosen it is the main team as it is now
    ask(CP_LOAD_PRISON);
}

void UIPrison::initPrisonAllData() {
    const PrisonData_ST prison = account().getPrisonData();
    // With 5 arrests allowed and 2 made, the label shows 3/5. When none are left, a text without
    // numbers replaces it.
    const int most = vipRow().prison_arrest_num, left = most - prison.m_count;
    at("Label_arrest").setText(left > 0 ? words(10224) + formatted("%d/%d", left, most) : words(10223));
    at("Panel_21").visible = prison.m_state == heldByMaster;
    // Up to 10, the picture of the layout stays.
    if (prison.m_figure > 10) at("Image_19").setPicture(QvCommon::getIconStr(prison.m_figure));
    initPrisonSearchData();
}

void UIPrison::initPrisonSearchData() {
    const PrisonRoleData_ST target = account().getPrisonData().m_target;
    // A target without income counts as no target at all.
    const bool isThere = target.m_income > 0;
    at("Panel_01").visible = !isThere;
    at("Panel_02").visible = isThere;
    if (!isThere) return;

    Widget& hand = at("Image_11");
    // Each redraw starts the endless swing anew, and without this stop the movements would add up.
    hand.stopActions();
    hand.run(forEver(goBy({10, 0}, 0.3f), goBy({-10, 0}, 0.3f)));

    // The six types have their texts in a row, from 10228 for type 1 to 10233 for type 6. Any
    // other type gets an empty text and a hidden picture.
    const bool isKnown = target.m_type >= 1 && target.m_type <= 6;
    at("Label_07").setText(isKnown ? words(10227 + target.m_type) : "");
    at("gold_0").visible = isKnown;
    at("gold_0").setPicture(incomeOf(target.m_type));
    // The cycle is kept in seconds and shown in whole hours: 28800 gives 8, and a remainder is
    // dropped.
    at("Label_09").setText(std::to_string(target.m_cycle / 3600) + words(10234));
    at("Label_10").setText(target.m_income);

    const bool isHeld = target.m_state != 0;
    at("Label_001").visible = !isHeld;
    for (const char* mark : {"Label_002", "Label_12", "Image_12"}) at(mark).visible = isHeld;
    // What remains of the cycle that began at m_time: 3000 seconds into a cycle of 7200, it is
    // 4200. Once the cycle is over, it stays at zero.
    const int left = std::max(0, int(target.m_time + target.m_cycle - TimeUtil::getServerSeconds()));
    at("Label_12").setText(TimeUtil::secendToString_H_M(left) + words(10235));

    at("Label_15").setText(target.m_roleName);
    at("Label_16").setText(std::to_string(target.m_level) + words(10033));
    at("Label_14").setText(target.m_power);
    Widget& place = at("Panel_94");
    // The target is drawn again after each search or load, so the figure of the former one is
    // removed first.
    place.remove("HeroAm");
    Figure& figure = standingHero(m_uiName, target.m_bestHeroId, 1.2f);
    figure.name = "HeroAm";
    figure.position = {place.size().width / 2, 0};
    place.add(figure);
    // Step 8912 points at Panel_94, so the guide moves on from the search only when a target has
    // been drawn there.
    if (NewHandManger::sharedNewHandManger()->m_tid == 8911) gotoNextNewHandStep(8912);
}

void UIPrison::onWidgetTouchBeigen(Widget& sender) {
    Screen::onWidgetTouchBeigen(sender);
    if (sender.name != "Button_zr") return;
    UILineupTps* const tip = UILineupTps::create();
    if (tip) tip->initPrisonCampView();
    showTip(tip, sender, 25);
}

// --- requests, one at a time

constexpr Within untilTheFight{3};

// m_isSearching covers the time in which the glass moves and no request is out yet. After that the
// waiting requests themselves keep the screen busy.
bool UIPrison::isBusy() {
    return m_isSearching || isWaitingFor(CP_SEARCH_PRISON) || isWaitingFor(CP_ENTER_PRISON) || isWaitingFor(CP_REVOLT_PRISON);
}

// The magnifier goes once round its place before the server is asked.
void UIPrison::search() {
    constexpr float turn = 0.5f;
    if (isBusy()) return;
    m_isSearching = true;
    at("Panel_01").visible = true;
    at("Panel_02").visible = false;
    Widget& glass = at("Image_70");
    // The glass moves 50 to the left and then goes round its home in four quarter circles of
    // radius 50. The control points lie 27.5 along the tangents, 0.55 of the radius, which comes
    // close to a true circle.
    glass.run(goBy({-50, 0}, 0.3f), curveBy({0, 27.5f}, {22.5f, 50}, {50, 50}, turn),
              curveBy({27.5f, 0}, {50, -22.5f}, {50, -50}, turn), curveBy({0, -27.5f}, {-22.5f, -50}, {-50, -50}, turn),
              curveBy({-27.5f, 0}, {-50, 22.5f}, {-50, 50}, turn), [this](Node& glass) {
                  // The round ends where it began, 50 to the left of home, so the glass is put
                  // back here. This also keeps later searches from drifting.
                  glass.position = m_glassHome;
                  // From the request on, isWaitingFor takes the place of this flag in isBusy.
                  m_isSearching = false;
                  ask(CP_SEARCH_PRISON);
              });
}

void UIPrison::capture() {
    const auto vip = vipRow();
    // Two limits apply, and each has its own message: the arrests made, and then the seats that
    // are taken. Both refuse as soon as the limit is reached, so with 3 seats a fourth prisoner is
    // turned down.
    if (account().getPrisonData().m_count >= vip.prison_arrest_num) return toast(words(10226));
    if (account().getPrisonRealCount() >= vip.prison_seats) return toast(words(10227));
    if (!isBusy()) ask(CP_ENTER_PRISON, untilTheFight);
}

void UIPrison::revolt() {
    if (!isBusy()) ask(CP_REVOLT_PRISON, untilTheFight);
}

// search has already hidden the target's panel. If no answer comes, the stored target is drawn
// again, so the player gets back what was there before.
void UIPrison::unanswered(int command) {
    if (command == CP_SEARCH_PRISON) initPrisonSearchData();
}

std::span<const GuideStep> UIPrison::guideSteps() const {
    static constexpr GuideStep steps[] = {{8911, "Button_sswj"}, {8912, "Panel_94"}};
    return steps;
}

// Undoes the registration made in init, so that the manager keeps no callback to this screen.
void UIPrison::onExit() {
    ObserverManger::shareObserverManger()->unregisterCallBackEvent("Refresh", this, &UIPrison::onRefresh);
    Screen::onExit();
}
