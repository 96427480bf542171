/*
 * Shows the tower as a stack of floors, of which only the present one can be fought, and handles
 * its battles, sweeps, resets and boxes. The floors are drawn from the account's tower data, first
 * with what is already there and again when the replies to load and reset arrive. initScrollView
 * rebuilds the whole list, showFloor sets the state of one floor and addStandMonsters fills the
 * present one. Sweep replies go to the results popup, and the floors are redrawn when resetTower
 * is called.
 */
#include "screens/pve/UIDevilTower.h"

#include "app/ObserverManger.h"
#include "screens/dialogs/UIPrompt.h"
#include "screens/lineup/UiCamp.h"
#include "screens/pve/Monsters.h"
#include "screens/pve/UIDevilExchange.h"
#include "screens/pve/UIMopUpResults.h"
#include "screens/social/UITaskReward.h"
#include "state/Shorthand.h"

#include <algorithm>

using namespace client_protocol;

namespace {

// Floor ids run on from firstFloor, so the item at index i of the list is the floor firstFloor +
// i.
constexpr int firstFloor = 405601, highestVip = 15;

tab_checkpoints_sysDataStruct stageRow(int floor) { return tables().getConfigtab_checkpoints_sysDataST(floor); }

}  // namespace

bool UIDevilTower::init() {
    if (!openLayout("DevilTower", {.uiopen = false})) return false;
    press("Button_back", [this] {
        if (!isWaitingFor(CP_ENTER_LEVEL)) close();
    }, backSound);
    press("Button_cz", [this] { openReset(); });
    press("Button_sd", [this] { openSweep(); });
    press("Button_dh", [this] { add(UIDevilExchange::create()); });
    press("Button_zr", [this] {
        UiCamp* const lineUp = UiCamp::create();
        lineUp->setCamp(LineUpMode::Tower);
        add(lineUp);
    });
    ObserverManger& events = *ObserverManger::shareObserverManger();
    events.registerCallBackEvent("Refresh", this, &UIDevilTower::Refresh);
    events.registerCallBackEvent("mopupTowerFromNet", this, &UIDevilTower::mopupTowerFromNet);
    events.registerCallBackEvent("resetTower", this, &UIDevilTower::resetTower);
    takeReplies();
    // The pattern must be taken before initScrollView, which measures it and copies it.
    m_floors.takePattern(at("Panel_19"));
    initScrollView();
    return true;
}

void UIDevilTower::load() { ask(CP_LOAD_PATA); }

// --- the floors

void UIDevilTower::initScrollView() {
    const DevilTowerData_ST tower = account().getTowerData();
    const int top = stageRow(firstFloor).checkpoint_group_last_id, resets = vipRow().reset_expedition_times;
    // Shows the resets left: with 3 allowed and 1 used it reads 2/3.
    at("Label_02").setText(std::to_string(resets - tower.m_reset) + "/" + std::to_string(resets));

    constexpr int fewest = 3;
    // Shows the floors up to the present one and the next: at 405605 that is 405605 - 405601 + 2 =
    // 6. The upper bound stops at the top floor; clamp needs it to be no less than fewest, so the
    // tower must have at least three floors.
    const int count = std::clamp(tower.m_curLevel - firstFloor + 2, fewest, top - firstFloor + 1);
    auto& list = at<ScrollArea>("ScrollView_19");
    const Size size = m_floors.pattern().size();
    list.setInnerSize({size.width, size.height * float(count)});
    // Compared before clear empties the list. A redraw with the same number of floors keeps the
    // player's scroll position.
    if (m_floors.count() != count) list.scrollTo(0);
    m_floors.clear();
    for (int i = 0; i < count; ++i) {
        Widget& floor = m_floors.addTo(list);
        floor.position.y = size.height * float(i);
        floor.z = count - i;  // a ladder stands before the floor above
        floor.at("BitmapLabel_40").setText(i + 1);
        // The top floor has no ladder, as nothing lies above it.
        floor.at("zhuzi01").visible = firstFloor + i < top;
        showFloor(floor, firstFloor + i);
        // Every second floor is the mirror image of the one below, which makes the ladders change
        // sides.
        if (i % 2 == 0) continue;
        floor.at("tai_01").scale.x = -1;
        Widget &ladder = floor.at("zhuzi01"), &room = floor.at("Panel_1");
        ladder.position.x = size.width - ladder.position.x;
        // The room is placed by its left edge, so its own width is taken off too: in a width of
        // 640, a room 400 wide at 40 moves to 200.
        room.position.x = size.width - room.position.x - room.size().width;
    }
}

void UIDevilTower::showFloor(Widget& floor, int id) {
    const int present = account().getTowerData().m_curLevel, level = stageRow(id).level_demand;
    Widget &room = floor.at("Panel_1"), &box = floor.at("Button_23");
    // A level that is too low takes precedence: such a floor shows the lock and the level needed,
    // even if it is the present one.
    const bool isLow = account().getUserLeve() < level, isAhead = id > present;
    floor.at("Image_33").visible = isLow || isAhead;
    floor.at("Label_03").setText(isLow ? std::to_string(level) + words(10053) : words(10066));
    floor.at("Image_38").visible = !isLow && id < present;
    // A box shows only on a floor already passed whose box state is still 0.
    box.visible = id < present && account().getBoxDataWithId(id).m_state == 0;
    // The tag carries the floor id into the request, and the reply finds the floor again by it.
    box.tag = id;
    press(box, [this](Widget& pressed) { ask(CP_BOX_LEVEL, pressed.tag); });
    // From here on only for the present floor, and only if the player's level is high enough.
    if (isLow || id != present) return;
    room.tag = id;
    press(room, [this] { enter(); });
    addStandMonsters(room, id);
}

void UIDevilTower::addStandMonsters(Widget& room, int id) {
    const std::vector<int> cards = Monsters::cardsOf(stageRow(id).checkpoint_monsters);
    // Centres the row: three monsters stand at -118, 0 and 118 from the middle, two at -59 and 59.
    // With no cards the loop does not run and the value is not used.
    const float step = 118, middle = float(cards.size() - 1) / 2;
    for (int i = 0; const int card : cards) {
        // The facing alternates with the floors, as their rooms do.
        const auto faces = (id - firstFloor) % 2 ? Monsters::Left : Monsters::Right;
        Figure& monster = Monsters::standing(m_uiName, card, {200, 210}, 1, faces);
        // Monsters at odd places stand 14 higher and are added with order 0, the others with i +
        // 1, so the raised ones form a back row.
        monster.position = {room.size().width / 2 + step * (float(i) - middle), i % 2 ? 14.f : 0.f};
        room.add(monster, i % 2 ? 0 : i + 1);
        ++i;
    }
}

// --- what the player does

void UIDevilTower::enter() {
    if (!isWaitingFor(CC_MOPUP_LEVEL)) ask(CP_ENTER_LEVEL, Within{3});
}

void UIDevilTower::openReset() {
    const int used = account().getTowerData().m_reset;
    // Below the highest VIP level the prompt opens even when the resets are used up; at the
    // highest the player gets a message instead.
    if (account().getUserVipLevel() >= highestVip && used >= vipRow().reset_expedition_times) return toast(words(10057));
    add(UIPrompt::create_devil_reset(used));
}

void UIDevilTower::openSweep() {
    // Without the right to sweep, the message names the next VIP level that has it, found by going
    // up row by row.
    if (!vipRow().expedition_onekey_times) {
        int level = account().getUserVipLevel();
        while (level <= highestVip && !vipRow(level).expedition_onekey_times) ++level;
        return toast("VIP" + std::to_string(level > highestVip ? 0 : level) + words(10067));
    }
    const DevilTowerData_ST tower = account().getTowerData();
    if (tower.m_curLevel > tower.m_maxLevel) return toast(words(10068));
    if (isWaitingFor(CP_ENTER_LEVEL) || isWaitingFor(CC_MOPUP_LEVEL)) return;
    // Both ends count: from 405603 to a best floor of 405607 there are 5 floors to sweep. Once the
    // present floor lies above the best, the check before has already returned.
    m_sweeps = tower.m_maxLevel - tower.m_curLevel + 1;
    ask(CC_MOPUP_LEVEL);
}

void UIDevilTower::Refresh(std::string, Object* prompt) {
    // The name Refresh is shared with the stage screen, so the prompt must belong to this one.
    if (UIPrompt::isMeantFor(prompt, this)) ask(CP_RESET_PATA);
}
void UIDevilTower::mopupTowerFromNet(std::string, Object*) { ask(CC_MOPUP_LEVEL); }

// The results are closed. A floor that is still being swept comes alone.
void UIDevilTower::resetTower(std::string, Object*) {
    m_sweeps = 1;
    // Sweep replies do not touch the list, so the floors catch up with the account here.
    initScrollView();
}

void UIDevilTower::unanswered(int command) {
    // Only a sweep has a popup that would go on waiting; other commands need nothing here.
    if (command != CC_MOPUP_LEVEL) return;
    m_sweeps = 1;
    if (auto* const open = child<UIMopUpResults>("results")) open->finish();
}

// --- what the server says

void UIDevilTower::takeReplies() {
    reply<Cmd::PataInfo>(CP_LOAD_PATA, "CP_LOAD_PATA :%s", [this](const auto&) { initScrollView(); });
    reply<Cmd::ResetArena_Response>(CP_RESET_PATA, "CP_RESET_PATA bug item:%s", [this](const auto&) {
        initScrollView();
        if (BaseUILayer* const city = QvCommon::getUiPtrByName("MainCityScence")) city->load();  // boxes may lie in the mail now
    });
    reply<Cmd::EnterTower_Response>(CP_ENTER_LEVEL, "CP_ENTER_LEVEL bug item:%s", [this](const auto&) {
        if (isOutdated()) return;
        QvCommon::LoadingScene(SceneWar, account().getTowerData().m_curLevel, 0, true, LineUpMode::Tower);
    });
    reply<Cmd::ItemList>(CP_BOX_LEVEL, "CP_BOX_LEVEL bug item:%s", [this](const auto&) {
        const int floor = asked().tid() - firstFloor;
        // The list may have been rebuilt with fewer floors since the box was asked for, hence the
        // check.
        if (floor < m_floors.count()) m_floors[floor].at("Button_23").visible = false;
        add(UITaskReward::create(0));
    });
    reply<Cmd::MopupTower_Response>(CC_MOPUP_LEVEL, "CC_MOPUP_LEVEL bug item:%s", [this](const auto&) {
        // The popup is found by its name, so later replies update the open one instead of adding a
        // second.
        if (auto* const open = child<UIMopUpResults>("results")) {
            open->updateScrollView();
        } else if (auto* const results = UIMopUpResults::create(UIMopUpResults::Tower, m_sweeps)) {
            results->name = "results";
            add(results);
        }
    });
}

// --- coming and going

std::span<const GuideStep> UIDevilTower::guideSteps() const {
    static constexpr GuideStep steps[] = {{8908, "Panel_1"}};
    return steps;
}
Widget* UIDevilTower::guided(const GuideStep& step) {
    const int present = account().getTowerData().m_curLevel - firstFloor;
    // Every floor has a widget of this name, so the search is confined to the present floor. Null
    // if that floor is not in the list.
    return present < m_floors.count() ? m_floors[present].find(step.press) : nullptr;
}

void UIDevilTower::onExit() {
    ObserverManger& events = *ObserverManger::shareObserverManger();
    // Takes back the three registrations of init before the base class leaves.
    events.unregisterCallBackEvent("Refresh", this, &UIDevilTower::Refresh);
    events.unregisterCallBackEvent("mopupTowerFromNet", this, &UIDevilTower::mopupTowerFromNet);
    events.unregisterCallBackEvent("resetTower", this, &UIDevilTower::resetTower);
    Screen::onExit();
}
