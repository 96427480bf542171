/*
 * Runs the arena screen: it draws the player's place, tries and team, with up to three stored
 * opponents, and leads from a touch on one of them to the fight. Everything is drawn from the
 * account, and the handlers set in takeReplies redraw the part that a reply concerns. challenge
 * opens UItiaozhanqueren, onStartChoose asks to enter the arena, and the reply to that loads the
 * war scene. An opponent is passed on as an index into the stored list, so areOpponentsDue blocks
 * new challenges while that list may change.
 */
#include "screens/pvp/UICompetitive.h"

#include "app/ObserverManger.h"
#include "app/TableTypeUtil.h"
#include "screens/dialogs/UIPrompt.h"
#include "screens/lineup/UiCamp.h"
#include "screens/pve/UIDevilExchange.h"
#include "screens/pvp/Opponents.h"
#include "screens/pvp/UIChallengeRecord.h"
#include "screens/pvp/UICompRanking.h"
#include "screens/pvp/UILineupTps.h"
#include "screens/pvp/UIRankingReward.h"
#include "screens/pvp/UItiaozhanqueren.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

#include <algorithm>
#include <ranges>

using namespace client_protocol;

constexpr int shownOpponents = 3, guideStep = 8882;

bool UICompetitive::init() {
    if (!openLayout("Competitive")) return false;
    press("Button_back", [this] {
        // The reply to CP_ENTER_ARENA is handled by this screen, so it must not close while one is
        // awaited.
        if (!isWaitingFor(CP_ENTER_ARENA)) close();
    }, backSound);
    press("Button_46", [this] { add(UIDevilExchange::create(ArenaExchange)); });
    press("Button_rf", [this] {
        if (!areOpponentsDue()) load();  // the own place, too: somebody may have taken it
    });
    press("Button_rf_0", [this] {  // the reply changes the price of the next one
        // The prompt sends nothing by itself here. onRefresh makes the request when the "Refresh"
        // event comes back with a prompt meant for this screen.
        if (!isWaitingFor(CP_RESET_ARENA)) add(UIPrompt::create_arena_reset(account().m_arenaBuyCount));
    });
    press("Button_ownerg", [this] {
        UiCamp* const editor = UiCamp::create();
        if (editor) editor->setCamp(LineUpMode::Arena);
        add(editor);
    });
    press("Button_pmjl", [this] {
        if (account().m_arenaRank < 1) toast(words(10036));
        else add(UIRankingReward::create());
    });
    // The record screen opens with the reply, not with the press.
    press("Button_tzjl", [this] { ask(CP_ARENA_RECORD); });
    press("Button_phb", [this] { add(UICompRanking::create(int(UICompRanking::Arena))); });
    takeReplies();
    // onExit has to unregister with the same arguments, or the manager would keep a callback to a
    // screen that has gone.
    ObserverManger::shareObserverManger()->registerCallBackEvent("Refresh", this, &UICompetitive::onRefresh);

    // Must come before initOwnerLineup, which makes its icons from this pattern.
    m_team.takePattern(at("image_ghero"));
    initOwnerInfo();
    initOwnerLineup();
    initOpponent();
    if (account().m_arenaOpponents.empty()) ask(CP_LOAD_ARENAROLE);
    return true;
}

// The server knows only those opponents whom it named last.
void UICompetitive::load() {
    ask(CP_LOAD_ARENA);
    // With that screen open the list is left alone, since a new one could put somebody else at the
    // index it was made with.
    if (!QvCommon::getUiPtrByName("UItiaozhanqueren")) ask(CP_LOAD_ARENAROLE);  // it asks about one of them
}

void UICompetitive::takeReplies() {
    reply<Cmd::ArenaInfo>(CP_LOAD_ARENA, "arena: %s", [this](const auto&) {
        initOwnerInfo();
        initOwnerLineup();
    });
    reply<Cmd::ArenaRole_List>(CP_LOAD_ARENAROLE, "client_protocol::CP_LOAD_ARENAROLE:\n %s", [this](const auto&) { initOpponent(); });
    reply<Cmd::ArenaRecord_List>(CP_ARENA_RECORD, "client_protocol::CP_ARENA_RECORD:\n %s", [this](const auto&) { add(UIChallengeRecord::create()); });
    reply<Cmd::ResetArena_Response>(CP_RESET_ARENA, "client_protocol::CP_RESET_ARENA:\n %s", [this](const auto&) { showTriesLeft(); });
    reply<Cmd::EnterArena_Response>(CP_ENTER_ARENA, "client_protocol::CP_ENTER_ARENA:\n %s", [this](const auto&) {
        if (isOutdated()) return;
        const auto& opponents = account().m_arenaOpponents;
        // The war scene wants an index, but the list may have changed since the request. The
        // opponent is therefore found again by the id that was sent, and if he is no longer
        // listed, no fight is loaded.
        const auto met = std::ranges::find(opponents, asked<Cmd::TemplateStr_Request>().id(), &ArenaOpponentST::m_uid);
        if (met != opponents.end()) QvCommon::LoadingScene(SceneWar, int(met - opponents.begin()), ArenaWar, true, LineUpMode::Arena);
    });
}

// Other prompts can raise the same event, so the request is sent only if this screen was the one
// addressed.
void UICompetitive::onRefresh(std::string, Object* prompt) {
    if (UIPrompt::isMeantFor(prompt, this)) ask(CP_RESET_ARENA);
}

// --- the player's own side

void UICompetitive::initOwnerInfo() {
    const AccountDataManger& player = account();
    at("Label_5_0").setText(player.m_name);
    at("Label_ownerc").setText(player.m_arenaRank);
    at("Label_owers").setText(player.m_fightPower);
    at("Label_owernl").setText(std::to_string(player.m_level) + words(10033));
    showTriesLeft();
}

void UICompetitive::showTriesLeft() {
    const int all = tables().getConfigtab_pvp_timesDataST(241000).pvp_free_times;
    // With 5 free tries and 7 used, this gives 0 instead of -2. challenge refuses below 1.
    m_triesLeft = std::max(0, all - account().m_arenaCount);
    at("Label_daynum").setText("%d/%d", m_triesLeft, all);
}

void UICompetitive::initOwnerLineup() {
    constexpr float gap = 95;
    // This runs again after a reply or a change of the team, and without clearing, the new icons
    // would lie over the old ones.
    m_team.clear();
    for (int i = 0; i < 5; ++i) {
        const int id = account().m_fightLineup[i];
        // An empty slot gets no icon but keeps its room, because the offset follows the slot's
        // index: with slot 1 empty, the hero in slot 2 still stands 190 to the right.
        if (id == 0) continue;
        const AccountHero_ST& hero = account().getHeroDataWithStringID(id);
        Widget& icon = m_team.addTo(at("Panel_46"));
        icon.position.x += gap * float(i);
        icon.setPicture(tables().getConfigtab_card_attribute_sysDataST(id).hero_icon);
        icon.at("Image_qua").setPicture(TableTypeUtil::getQualityFrameForGood(hero.m_quality));
        icon.at("Label_leve").setText("LV%d", hero.m_level);
    }
}

// --- the opponents

void UICompetitive::initOpponent() {
    const auto& opponents = account().m_arenaOpponents;
    for (int i = 0; i < shownOpponents; ++i) {
        Widget& place = at(formatted("Image_7%d", i));
        // With fewer than three opponents the remaining places are hidden, and opponents is not
        // read past its end.
        place.visible = i < int(opponents.size());
        if (!place.visible) continue;
        const ArenaOpponentST& opponent = opponents[size_t(i)];
        place.at("Label_name").setText(opponent.m_roleName);
        place.at("Label_rank").setText(opponent.m_rank);
        place.at("Label_leve").setText(std::to_string(opponent.m_level) + words(10033));
        place.at("Label_fight").setText(opponent.m_power);
        press(place.at("Button_group"), [] {});  // held, it shows the opponent's team
        // The tag carries the index to onWidgetTouchBeigen, which makes the tip with it.
        place.at("Button_group").tag = i;
        // Places 0 to 2 have the buttons Button_2 to Button_4.
        press(place.at(formatted("Button_%d", i + 2)), [this, i] { challenge(i, 10037); });
        showFigure(place, opponent.m_bestHeroId, i);
    }
}

void UICompetitive::showFigure(Widget& place, int hero, int index) {
    // Each new list draws the places again, so the former figure has to go first or two would
    // stand there.
    place.remove("HeroAm");
    Figure& figure = standingHero(m_uiName, hero, 1.2f);
    figure.name = "HeroAm";
    figure.position = {place.size().width / 2 + 10, 65};
    figure.listen({.began = [] { return true; },  // wherever it begins, it means him on whom it ends
                   .ended = [this, index](Node& node, const Touch& touch) {
                       const Size size = node.size();
                       // Every figure accepts a touch and lets it pass on, so each one hears where
                       // it ends, and this box decides who was meant. It is measured from the
                       // node's origin: half the width to either side, and the full height
                       // upwards.
                       const Box body{-size.width / 2, 0, size.width, size.height};
                       if (body.contains(node.toLocal(touch.point))) challenge(index, 10035);
                   },
                   .swallows = false});
    place.add(figure);
}

// The press handler of Button_group is empty. The tip is made here, as soon as the touch begins.
void UICompetitive::onWidgetTouchBeigen(Widget& sender) {
    Screen::onWidgetTouchBeigen(sender);
    if (sender.name != "Button_group") return;
    UILineupTps* const tip = UILineupTps::create(sender.tag);
    if (tip) tip->initArenaCampView();
    showTip(tip, sender, 25);
}

// The opponents must stay the same until a fight begins, and only one begins.
bool UICompetitive::areOpponentsDue() { return isWaitingFor(CP_LOAD_ARENAROLE) || isWaitingFor(CP_ENTER_ARENA); }

// refusal is the number of the text for a player without tries. The button and the figure each
// pass their own.
void UICompetitive::challenge(int index, int refusal) {
    if (areOpponentsDue()) return;
    if (m_triesLeft < 1) toast(words(refusal));
    else add(UItiaozhanqueren::create(index));
}

void UICompetitive::onStartChoose(int index) {
    const auto& opponents = account().m_arenaOpponents;
    // Checked again, because the list may have become shorter, or a fight may have been requested,
    // since the index was chosen.
    if (index < 0 || index >= int(opponents.size()) || isWaitingFor(CP_ENTER_ARENA)) return;
    Cmd::TemplateStr_Request request;
    request.set_id(opponents[size_t(index)].m_uid);
    ask(CP_ENTER_ARENA, request);
}

// --- the new player's guide

std::span<const GuideStep> UICompetitive::guideSteps() const {
    static constexpr GuideStep steps[] = {{guideStep, "Button_ownerg"}};
    return steps;
}

// One step in three parts: the way into the line-up editor, the editor, the first fight.
void UICompetitive::gotoNextNewHandStep(int step) {
    if (step != guideStep) return;
    // This is a reference into the shared guide manager, so assigning part changes the state that
    // other screens see too.
    int& part = NewHandManger::sharedNewHandManger()->m_subStep;
    if (part == 3) {  // the first fight should be won
        // Only opponents with a place on the screen are compared, since the index also names the
        // widget to point at. Powers of 900, 700 and 800 give index 1 and so Image_71.
        const auto shown = account().m_arenaOpponents | std::views::take(shownOpponents);
        const int weakest = int(std::ranges::min_element(shown, {}, &ArenaOpponentST::m_power) - shown.begin());
        // This press goes straight to onStartChoose, past both the count of tries and the usual
        // question.
        return guideTo(step, at(formatted("Image_7%d", weakest)), Hand, [this, weakest] { onStartChoose(weakest); });
    }
    part = 1;
    Screen::gotoNextNewHandStep(step);
}

void UICompetitive::onExit() {
    ObserverManger::shareObserverManger()->unregisterCallBackEvent("Refresh", this, &UICompetitive::onRefresh);
    Screen::onExit();
}
