/*
 * Shows today's boss, the player's damage, rank and rewards, and leads into the fight. Opening the
 * screen asks the server for the state; the reply fills the account, and initUIData draws
 * everything from there. A reset runs the same path again, so each drawing method must cope with
 * being called on a screen that is already filled. A one-second timer keeps the fight button
 * locked while the rest lasts.
 */
#include "screens/pve/UIShijieBoss.h"

#include "app/ObserverManger.h"
#include "app/TableTypeUtil.h"
#include "app/TimeUtil.h"
#include "app/UtilShader.h"
#include "config/rules/Stages.h"
#include "config/StrSplit.h"
#include "screens/dialogs/UIPrompt.h"
#include "screens/lineup/UiCamp.h"
#include "screens/pve/Monsters.h"
#include "screens/pvp/UICompRanking.h"
#include "state/Shorthand.h"

using namespace client_protocol;

namespace {

// The text in showFights has a 3 of its own, which must change together with this.
constexpr int fightsADay = 3;
// In the order of the last digit of the boss id: an id that ends in 3 has index 2, Image_30.
constexpr const char* heads[] = {"Image_32", "Image_31", "Image_30", "Image_29", "Image_28", "Image_33", "Image_34"};

}  // namespace

bool UIShijieBoss::init() {
    if (!openLayout("ShijieBoss")) return false;
    press("Button_back_0_1_0", [this] {
        if (!isWaitingFor(CP_ENTER_WORLDBOSS)) close();  // the fight is spent already
    }, backSound);
    press("Button_01_0", [this] { requestEnterWorldBoss(); });
    press("Button_01_3", [this] { openReset(); });
    press("Button_01", [this] { add(UICompRanking::create(int(UICompRanking::WorldBoss))); });
    press("Button_01_2", [this] {
        UiCamp* const lineUp = UiCamp::create();
        lineUp->setCamp(LineUpMode::WorldBoss);
        add(lineUp);
    });
    at("Image_28").run(forEver(turnBy(360, 5)));
    ObserverManger::shareObserverManger()->registerCallBackEvent("Refresh", this, &UIShijieBoss::Refresh);
    takeReplies();
    load();
    return true;
}

void UIShijieBoss::load() { ask(CP_LOAD_WORLDBOSS); }

void UIShijieBoss::takeReplies() {
    reply<Cmd::WorldBossRole>(CP_LOAD_WORLDBOSS, "CP_LOAD_WORLDBOSS bug item:%s", [this](const auto&) { initUIData(); });
    // The battle takes its boss id from the account when the reply comes, not from what was on
    // show when the button was pressed.
    reply<Cmd::EnterArena_Response>(CP_ENTER_WORLDBOSS, "CP_ENTER_WORLDBOSS bug item:%s", [](const auto&) {
        QvCommon::LoadingScene(SceneWar, account().getWorldBossData().m_bossId, 0, true, LineUpMode::WorldBoss);
    });
    // The fights are redrawn at once from the account; the load that follows brings rank, boss and
    // rest up to date through initUIData.
    reply<Cmd::ResetArena_Response>(CP_RESET_WORLDBOSS, "CP_RESET_WORLDBOSS bug item:%s", [this](const auto&) {
        showFights();
        load();  // the rest may be over, too
    });
}

// --- what there is to see

void UIShijieBoss::initUIData() {
    const WorldBossData_ST state = account().getWorldBossData();
    showFights();
    at("Label_covermsg_0_0_1").at("Label_10_0_1").setText(state.m_damage);
    at("Label_10_0_2").setText(state.m_rank < 1 ? words(10316) : std::to_string(state.m_rank));
    showBoss();
    showRewards();
    // The timer has to exist before the direct call. If no rest is left, countDown cancels it
    // right there; the other way round it would start after the cancel and tick once for nothing.
    // The direct call also spares the player a second of stale text.
    every(1, &UIShijieBoss::countDown);
    countDown();
}

void UIShijieBoss::showFights() {
    // m_times counts the fights used: after one, the text is "2/3".
    at("Label_covermsg_0_0_2").at("Label_10_0_1").setText("%d/3", fightsADay - account().getWorldBossData().m_times);
}

void UIShijieBoss::showBoss() {
    // An id that ends in 7 gives 6, the last head. One that ends in 0 gives -1: every head stays
    // grey and no boss is placed.
    const int id = account().getWorldBossData().m_bossId, present = id % 10 - 1;
    for (int i = 0; i < int(std::size(heads)); ++i) {
        Widget& head = at("bg_01").at(heads[i]);
        if (i == present) UtilShader::removeWidgetGray(&head);
        else UtilShader::addWigetGray(&head);
    }
    Widget& place = at("Panel_boss");
    // Emptied before the range check, so a reload neither stacks two figures nor keeps an old one
    // when there is no boss.
    place.removeAll();
    if (present < 0 || present >= int(std::size(heads))) return;
    const auto stage = tables().getConfigtab_checkpoints_sysDataST(id);
    at("Label_03_1_0").setText(stage.checkpoint_name);
    at("Label_38").setText(stage.checkpoint_description);
    place.add(Monsters::standing(m_uiName, rules::bossOf(stage), {540, 330}, 1.4f));
}

void UIShijieBoss::showRewards() {
    constexpr int firstBand = 250000, bands = 14;
    constexpr float step = 84;
    const int rank = account().getWorldBossData().m_rank;
    Widget& row = at("Panel_reward");
    row.removeAll();
    at("Label_norank").visible = rank < 1;
    // A rank below 1 means unranked and skips the loop. Otherwise the bands 250000 to 250013 are
    // searched for one that holds the rank, both limits included.
    for (int band = firstBand; rank > 0 && band < firstBand + bands; ++band) {
        const auto reward = tables().getConfigtab_harm_rank_dateDataST(band);
        if (rank < reward.low_limit || rank > reward.hight_limit) continue;
        // Icons are centred in steps of 84: at 42, 126, 210. Every item of a band comes in the
        // same number, fix_reward_num.
        for (float x = step / 2; const std::string& item : StrSplit::split(reward.item_id, ",")) {
            addGoods(row, std::atoi(item.c_str()), reward.fix_reward_num, x, 0.8f);
            x += step;
        }
    }
}

// --- the rest between two fights

void UIShijieBoss::countDown() {
    // The end of the rest is a point in time in the account, so late or missed ticks do not make
    // the count drift.
    const int left = TimeUtil::secondsUntil(account().getWorldBossData().m_cdTime);
    const bool rests = left > 0;
    Widget& fight = at("Button_01_0");
    fight.touchable = !rests;
    fight.colour = rests ? Colour{96, 96, 96} : white;
    for (const char* text : {"Label_cdtext", "Label_cd"}) at(text).visible = rests;
    at("Label_cd").setText(TimeUtil::secendToString_M_S(std::max(0, left)));
    if (!rests) cancel(&UIShijieBoss::countDown);
}

// --- what the player does

void UIShijieBoss::requestEnterWorldBoss() {
    // Checks the number of fights only. The rest is enforced by countDown, which makes the button
    // untouchable.
    if (account().getWorldBossData().m_times >= fightsADay) return toast(words(10318));
    ask(CP_ENTER_WORLDBOSS);
}

void UIShijieBoss::openReset() {
    const int vip = account().getUserVipLevel(), bought = account().getWorldBossData().m_buyCount;
    // Below VIP 15 the prompt opens even when the resets are used up; from 15 on a used-up limit
    // gives a message instead.
    if (vip >= 15 && bought >= vipRow(vip).reset_boss_times) return toast(words(10057));
    add(UIPrompt::create_boss_reset(bought));
}
void UIShijieBoss::Refresh(std::string, Object* prompt) {
    // The event name is shared with other screens, so a prompt that belongs to another one must
    // not trigger a reset here.
    if (UIPrompt::isMeantFor(prompt, this)) ask(CP_RESET_WORLDBOSS);
}

std::span<const GuideStep> UIShijieBoss::guideSteps() const {
    static constexpr GuideStep steps[] = {{.id = 8904, .press = "Button_01_0", .pointer = Arrow}};
    return steps;
}

void UIShijieBoss::onExit() {
    ObserverManger::shareObserverManger()->unregisterCallBackEvent("Refresh", this, &UIShijieBoss::Refresh);
    Screen::onExit();
}
