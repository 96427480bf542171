/*
 * Shows the stages of a chapter or special copy as a grid, keeps one of them chosen and leads into
 * its battle. init works out the id base and the count from the tables; the grid then settles
 * m_index, and initTowerData turns that into m_stageId and m_stage, which the texts, tries, sweep
 * limit and drops are read from. A tap on another open stage runs initTowerData again. The battle
 * starts only when the server has answered the request sent by enter. Prompts and the sweep popup
 * reach this screen through named events, registered in init and removed in onExit.
 */
#include "screens/pve/UICopyMain.h"

#include "app/ObserverManger.h"
#include "app/TableTypeUtil.h"
#include "config/StrSplit.h"
#include "screens/dialogs/UIPrompt.h"
#include "screens/pve/Monsters.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

using namespace client_protocol;

namespace {

// Stage ids are this base plus a number counted from 1: chapter 3 has the base 400300, so its
// first stage is 400301. The special copies have fixed bases and ignore the chapter.
int baseOf(int copyType, int chapter) {
    switch (copyType) {
    case UICopyMain::Gold: return 406800;
    case UICopyMain::Training: return 406900;
    case UICopyMain::Ore: return 407000;
    default: return 400000 + chapter * 100;
    }
}

tab_checkpoints_sysDataStruct stageRow(int id) { return tables().getConfigtab_checkpoints_sysDataST(id); }

// Why the player cannot fight there yet; empty: it is open. The level of a chapter is asked for on the world map.
std::string lockOf(int copyType, const tab_checkpoints_sysDataStruct& stage) {
    const bool isOpen = copyType == UICopyMain::Chapter || account().getUserLeve() >= stage.level_demand;
    return isOpen ? "" : std::to_string(stage.level_demand) + words(10053);
}

}  // namespace

// Reads the four values in the order in which getUIConfData writes them. A mode that is not
// recognised falls back to the chapters' line-up.
BaseUILayer* UICopyMain::createFromManger(Object* conf) {
    UICopyMain* const screen = create(numberOf(itemOf(conf, 0)), numberOf(itemOf(conf, 1)), numberOf(itemOf(conf, 2)));
    const LineUpMode mode = lineUpModeOf(textOf(itemOf(conf, 3)));
    if (screen) screen->UpdateHeroInfos(mode == LineUpMode::None ? LineUpMode::Chapters : mode);
    return screen;
}

Object* UICopyMain::getUIConfData() {
    // The stage is written as 0, so a screen built again from this data chooses the first stage
    // not yet won, not the one chosen last.
    return dataOf({std::to_string(m_copyType), std::to_string(m_chapter), "0", keyOf(m_mode)});
}

bool UICopyMain::init() {
    if (!openLayout("CopyMain", {.uiopen = false})) return false;
    press("Button_back_0", [this] {
        // While the answer to a battle request is awaited the button does nothing, because that
        // answer loads the war scene.
        if (!isWaitingFor(CP_TOWER_ENTER)) close();
    }, backSound);
    press("Button_57", [this] { enter(); });
    press("Button_40", [this] { openResetPrompt(); });
    press("Button_56", [this] { openSweep(); });
    ObserverManger& events = *ObserverManger::shareObserverManger();
    events.registerCallBackEvent("Refresh", this, &UICopyMain::onRefresh);
    events.registerCallBackEvent("openResetPrompt", this, &UICopyMain::onOpenResetPrompt);
    events.registerCallBackEvent("updateMopUpNum", this, &UICopyMain::updateMopUpNum);
    events.registerCallBackEvent("mopupCopyFromNet", this, &UICopyMain::mopupCopyFromNet);
    events.registerCallBackEvent("closeMopUpResults", this, &UICopyMain::closeMopUpResults);

    reply<Cmd::EnterTower_Response>(CP_TOWER_ENTER, "CP_TOWER_ENTER bug item:%s", [this](const auto&) {
        if (isOutdated()) return;
        // The stage comes from the request, not from m_stageId: the player can still tap another
        // stage while the answer is on its way.
        const int stage = asked().tid();
        account().m_skipStageIntro = account().getCopyDataWithId(stage).m_stars > 0;
        QvCommon::LoadingScene(SceneWar, stage, 0, true, m_mode);
    });
    reply<Cmd::MopupTower_Response>(CP_TOWER_MOPUP, "CP_TOWER_MOPUP bug item:%s", [this](const auto&) { swept(); });

    m_baseId = baseOf(m_copyType, m_chapter);
    const auto first = stageRow(m_baseId + 1);
    // The group's last id gives the count: 400310 with the base 400300 makes 10 stages.
    m_count = first.checkpoint_group_last_id - m_baseId;
    at("Label_02").setText(first.chapter_name);
    follow("Slider", "ScrollView_26");
    // The grid must be built before initTowerData, which reads the m_index chosen here.
    initScrollView();
    initTowerData();
    InitCampShow();
    return true;
}

// --- the list of stages

void UICopyMain::initScrollView() {
    constexpr int columns = 4, gapX = 5, gapY = 31;
    m_items.takePattern(at("Panel_guan"));
    const Size size = m_items.pattern().size();
    // Rounds up, so 10 stages take (10 + 3) / 4 = 3 rows.
    const int rows = (m_count + columns - 1) / columns;
    auto& list = at<ScrollArea>("ScrollView_26");
    list.setInnerSize({(size.width + gapX) * columns, (size.height + gapY) * float(rows) - gapY});

    // The last two digits of the id give the place: 400305 becomes 4. With m_stageId 0 this is -1,
    // which matches no item.
    const int wanted = m_stageId % 100 - 1;
    bool allWon = true;  // so far
    // -1 leaves the choice to the loop below, which takes the first stage not yet won. A wanted
    // stage outside the group falls back to place 0.
    m_index = m_stageId == 0 ? -1 : wanted >= 0 && wanted < m_count ? wanted : 0;
    for (int i = 0; i < m_count; ++i) {
        Widget& item = m_items.addTo(list);
        // Heights count from the bottom of the list, so the first row gets the largest y. Item 5
        // stands in column 1 of the second row.
        item.position = {(size.width + gapX) * float(i % columns),
                         list.innerSize().height - size.height - (size.height + gapY) * float(i / columns)};
        const auto stage = stageRow(m_baseId + i + 1);
        const int stars = account().getCopyDataWithId(stage.id).m_stars;
        item.at("star3").visible = stars >= 1;
        item.at("star1").visible = stars >= 2;
        item.at("star2").visible = stars >= 3;
        item.at("Image_28").visible = false;
        // The first stage without a star is open and the starless ones after it are locked. A
        // stage that has a star stays open whatever comes before it.
        const bool isLocked = stars < 1 && !allWon;
        item.at("Image_43").visible = isLocked;
        item.at("Button_58_0").tag = i;
        // A locked stage gets neither a press handler nor a boss figure.
        if (isLocked) continue;
        press(item.at("Button_58_0"), [this](Widget& button) { buttonTowerEvent(button.tag); });
        addStandBoss(item, stage);
        if (stars > 0) continue;
        allWon = false;
        if (m_index < 0) m_index = i;
    }
    // Still -1 means that every stage is won, so the last one is chosen; max keeps the index at 0
    // for an empty group.
    if (m_index < 0) m_index = std::max(0, m_count - 1);
    // The mark is left off when a stage was asked for but is not in this group, though place 0 is
    // then chosen.
    if (m_index < m_items.count()) m_items[m_index].at("Image_28").visible = m_stageId == 0 || m_index == wanted;
    at("Slider").visible = m_count > 8;
    // Index 8 begins the third row of four; from there on the list opens at 100, and the slider is
    // set by hand to agree.
    list.scrollTo(m_index > 7 ? 100 : 0);
    at("Slider").percent = m_index > 7 ? 100 : 0;
}

void UICopyMain::addStandBoss(Widget& item, const tab_checkpoints_sysDataStruct& stage) {
    const Size room = item.size();
    // The 56 kept free in height covers the 42 by which the boss is raised.
    Figure& boss = Monsters::standing(m_uiName, rules::bossOf(stage), {room.width - 10, room.height - 56}, 0.8f);
    boss.position = {room.width / 2, 42};
    item.add(boss);
}

void UICopyMain::buttonTowerEvent(int index) {
    // The player's level is checked first, so the reason is shown even while a sweep is running.
    if (const std::string lock = lockOf(m_copyType, stageRow(m_baseId + index + 1)); !lock.empty()) return toast(lock);
    if (index == m_index || isWaitingFor(CP_TOWER_MOPUP)) return;  // the sweep goes on with the chosen one
    m_items[m_index].at("Image_28").visible = false;
    m_items[index].at("Image_28").visible = true;
    m_index = index;
    initTowerData();
}

// --- the chosen stage

void UICopyMain::initTowerData() {
    // m_stageId and m_stage must be renewed before updateUI and addGoodIcon, which read them.
    // Index 4 in chapter 3 gives 400300 + 4 + 1 = 400305.
    m_stageId = m_baseId + m_index + 1;
    m_stage = stageRow(m_stageId);
    at("Label_03_1").setText(m_stage.checkpoint_name);
    at("Label_01_1").setText(m_stage.checkpoint_description);
    at("Label_03_2").setText(words(10047) + std::to_string(m_stage.energy_expend));
    updateUI();
    addGoodIcon();
}

void UICopyMain::updateUI() {
    // Tries and resets are looked up under countedId, which need not be the chosen stage's own id.
    // With 5 tries allowed and 2 used the label ends in 3/5.
    const CopyData_ST state = account().getCopyDataWithId(countedId());
    m_resets = state.m_reset;
    m_triesLeft = m_stage.through_times - state.m_count;
    const std::string left = std::to_string(m_triesLeft) + "/" + std::to_string(m_stage.through_times);
    at("Label_01_2").setText(m_triesLeft < 1 ? words(10050) : words(m_copyType == Chapter ? 10048 : 10049) + left);
    // Comes last because the number of sweeps is limited by the m_triesLeft just worked out.
    updateMopUpNum("", nullptr);
}

void UICopyMain::addGoodIcon() {
    Widget& row = at("Panel_drop");
    // The row is filled anew for each chosen stage, so the former icons have to go first.
    row.removeAll();
    for (float x = 33; const std::string& goods : StrSplit::split(m_stage.drop_show, ",")) {
        const int id = std::atoi(goods.c_str());
        // An entry without a positive id is skipped before x moves on, so it leaves no gap.
        if (id <= 0) continue;
        addGoods(row, id, -1, x, 0.7f);
        x += 85;
    }
}

// --- into the battle

void UICopyMain::enter() {
    // Level, energy and tries are checked in this order and the first that fails tells the player
    // why. The request goes out only when neither a battle nor a sweep is awaiting its answer.
    if (const std::string lock = lockOf(m_copyType, m_stage); !lock.empty()) return toast(lock);
    if (account().getOwnerEnergy() < m_stage.energy_expend) return add(UIPrompt::create_energy());
    if (m_triesLeft < 1) return add(UIPrompt::create_fight());
    if (!isWaitingFor(CP_TOWER_ENTER) && !isWaitingFor(CP_TOWER_MOPUP)) ask(CP_TOWER_ENTER, m_stageId, Within{3});
}

void UICopyMain::openResetPrompt() {
    const int vip = account().getUserVipLevel();
    // For special copies the prompt opens at any VIP level below 15, however many resets are used.
    // From 15 on it opens only while m_resets is under the row's limit: with a limit of 3, the
    // third reset used leads to the message instead.
    if (m_copyType == Chapter) add(UIPrompt::create_tower_reset(m_resets));
    else if (vip < 15 || m_resets < vipRow(vip).reset_hunting_times)
        add(UIPrompt::create_hunting_reset(m_resets));
    else toast(words(10057));
}
void UICopyMain::onOpenResetPrompt(std::string, Object* prompt) {
    // Other screens listen for the same event names, so the prompt is asked whether it belongs to
    // this one.
    if (UIPrompt::isMeantFor(prompt, this)) openResetPrompt();
}
void UICopyMain::onRefresh(std::string, Object* prompt) {
    // The reset names the same id under which updateUI reads the tries.
    if (UIPrompt::isMeantFor(prompt, this)) ask(CP_TOWER_RESET, countedId());
}

// The guide leads into these battles.
std::span<const GuideStep> UICopyMain::guideSteps() const {
    // The steps differ only in their number and all point at the battle button. They are static
    // because the returned span does not own them.
    static constexpr auto fight = [](int step) { return GuideStep{step, "Button_57"}; };
    static constexpr GuideStep steps[] = {fight(8706), fight(8743), fight(8757), fight(8761), fight(8791),
                                          fight(8795), fight(8816), fight(8820), fight(8833), fight(8837),
                                          fight(8859), fight(8866), fight(8875), fight(8879), fight(8905)};
    return steps;
}

// --- coming and going

void UICopyMain::onEnter() {
    Screen::onEnter();
    NewHandManger::sharedNewHandManger()->tellStory(*this);
}

void UICopyMain::onExit() {
    ObserverManger& events = *ObserverManger::shareObserverManger();
    // Each name and method pair registered in init is taken back here, so a new event needs a line
    // in both places.
    events.unregisterCallBackEvent("Refresh", this, &UICopyMain::onRefresh);
    events.unregisterCallBackEvent("openResetPrompt", this, &UICopyMain::onOpenResetPrompt);
    events.unregisterCallBackEvent("updateMopUpNum", this, &UICopyMain::updateMopUpNum);
    events.unregisterCallBackEvent("mopupCopyFromNet", this, &UICopyMain::mopupCopyFromNet);
    events.unregisterCallBackEvent("closeMopUpResults", this, &UICopyMain::closeMopUpResults);
    Screen::onExit();
}
