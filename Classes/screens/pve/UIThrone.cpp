/*
 * Lets the player page through the thrones, fill five seats and start the battle for the next
 * throne. The seats live in the account: this screen blanks them on opening, UIThroneHeroSelect
 * writes them and posts an event, and the handlers here redraw from the account. m_throne is
 * worked out once in init, and both the pages and the battle depend on it. Tries, teams, income
 * and resets come as server replies, handled in takeReplies.
 */
#include "screens/pve/UIThrone.h"

#include "app/ObserverManger.h"
#include "app/TableTypeUtil.h"
#include "config/rules/Stages.h"
#include "screens/dialogs/UIPrompt.h"
#include "screens/pve/Monsters.h"
#include "screens/pve/UIThroneHeroSelect.h"
#include "screens/pve/UIThroneIncome.h"
#include "screens/pvp/UICompRanking.h"
#include "state/LineUpData.h"
#include "state/Shorthand.h"

#include <algorithm>

using namespace client_protocol;

namespace {

// Twenty ids but nineteen pages: the first id stands for having conquered nothing and only lends
// its name to the title. Page 0 is 408002, page 18 is 408020.
constexpr int firstThrone = 408001, lastThrone = 408020, pages = lastThrone - firstThrone, seats = 5;

tab_checkpoints_sysDataStruct stageRow(int throne) { return tables().getConfigtab_checkpoints_sysDataST(throne); }
int throneOf(int page) { return firstThrone + 1 + page; }

}  // namespace

bool UIThrone::init() {
    if (!openLayout("mowangbaozuo")) return false;
    press("Button_2_0", [this] {
        // No leaving while the request to enter is out, since its reply changes to the battle.
        if (!isWaitingFor(CP_ENTER_DEVIL)) close();
    }, backSound);
    press("Button_ok_0", [this] { add(UICompRanking::create(int(UICompRanking::Throne))); });
    press("Button_ok_0_0", [this] { ask(CP_LOAD_COMMISSION); });
    press("Btn_onekey_0", [this] { requestEnterThroneWar(); });
    press("Button_40_0", [this] { openReset(); });
    ObserverManger& events = *ObserverManger::shareObserverManger();
    events.registerCallBackEvent("Refresh", this, &UIThrone::Refresh);
    events.registerCallBackEvent("updateThroneHeader", this, &UIThrone::updateThroneHeader);
    events.registerCallBackEvent("updateThroneTeam", this, &UIThrone::updateThroneTeam);
    takeReplies();

    // The progress sits in the hundreds and thousands of m_throneHonor: 20500 % 10000 / 100 = 5,
    // so 408006 is reached and 408007 is next. At the top both stay at 408020.
    const int reached = std::min(lastThrone, firstThrone + account().m_throneHonor % 10000 / 100);
    m_throne = std::min(lastThrone, reached + 1);
    at("xieling").setText(stageRow(reached).chapter_name);
    showTries(10340);
    // Needs m_throne, which decides the locked pages and the one shown first.
    initPageView();

    // Has to come before the loop, as updateThroneHero reads every seat from the account.
    account().setThronePlayerData(std::vector<ThronePlayerData_ST>(seats));
    m_seats.takePattern(at("Panel_11"));
    for (int seat = 0; seat < seats; ++seat) {
        Widget& place = m_seats.addTo(*m_layout);
        // Spread around the middle seat: -220, -110, 0, 110, 220.
        place.position.x += 110 * float(seat - seats / 2);
        if (seat > 0) place.at("duizhang").setText(words(10341));
        place.at("Button_dz").tag = seat;
        press(place.at("Button_dz"), [this](Widget& pressed) { chooseHero(pressed.tag); });
        updateThroneHero(seat);
    }
    return true;
}

void UIThrone::load() { ask(CP_LOAD_DEVIL); }

// There is one try: a count of 0 shows "1/1", a count of 1 shows "0/1".
void UIThrone::showTries(int text) { at("Label_32").setText(words(text) + std::to_string(1 - account().m_throneCount) + "/1"); }

// --- the thrones

void UIThrone::initPageView() {
    press("Button_left_0", [this] { showPage(m_page - 1); });
    press("Button_right_0", [this] { showPage(m_page + 1); });
    at("Panel_30").onTouch = {this, &UIThrone::onTouchPageEvent};
    auto& view = at<Pages>("PageView_3");
    view.clips = false;  // the neighbours can be seen, too
    m_pages.takePattern(at("imageHero1_0"));
    for (int page = 0; page < pages; ++page) {
        Widget& throne = m_pages.addTo(view);
        throne.at("textLevel").setText(stageRow(throneOf(page)).chapter_name);
        // Marks the thrones beyond the next one; those conquered and the next itself go without.
        throne.at("Image_41").visible = throneOf(page) > m_throne;
    }
    // For 408007 this is page 5.
    showPage(m_throne - throneOf(0));
}

void UIThrone::showPage(int page) {
    m_page = std::clamp(page, 0, pages - 1);
    // The neighbours are visible beside the page, so their figures are needed as well. The rest
    // wait until somebody pages near them.
    for (int shown = m_page - 1; shown <= m_page + 1; ++shown) loadBossArmature(shown);
    at("Button_left_0").visible = m_page > 0;
    at("Button_right_0").visible = m_page < pages - 1;
    at<Pages>("PageView_3").turnTo(m_page);
}

void UIThrone::loadBossArmature(int page) {
    constexpr const char* boss = "boss";
    // The child's name doubles as the mark that a page has its figure, so coming back to a page
    // adds no second one. Pages beyond either end are skipped here, which lets showPage ask for
    // them freely.
    if (page < 0 || page >= pages || m_pages[page].child(boss)) return;
    const bool isNext = throneOf(page) == m_throne;
    Figure& figure = Monsters::standing(m_uiName, rules::bossOf(stageRow(throneOf(page))), {180, isNext ? 230.f : 170.f}, 1);
    figure.name = boss;
    figure.position = {m_pages[page].size().width / 2, 62};
    m_pages[page].add(figure, 1);
}

void UIThrone::onTouchPageEvent(Widget& panel, TouchPhase phase) {
    constexpr float shortest = 101;
    if (phase != TouchPhase::Ended && phase != TouchPhase::Cancelled) return;
    // A drag from 300 to 190 gives -110 and turns forward; one of 100 or less does nothing. A
    // cancelled touch counts like an ended one.
    const float way = panel.touch().point.x - panel.touch().start.x;
    if (way <= -shortest) showPage(m_page + 1);
    if (way >= shortest) showPage(m_page - 1);
}

// --- the team

void UIThrone::updateThroneHero(int seat) {
    // Hero id 0 means an empty seat. The leader's name comes from the account, because his seat is
    // stored without one.
    const ThronePlayerData_ST hero = *account().getThronePlayerDataWithIndex(seat);
    const bool isOwn = seat == 0, isEmpty = hero.m_heroId == 0;
    Widget& place = m_seats[seat];
    place.at("Image_38").visible = !isEmpty;
    place.at("Image_add").visible = isEmpty;
    place.at("Image_38").setPicture(tables().getConfigtab_card_attribute_sysDataST(hero.m_heroId).hero_icon);
    place.at("Button_dz").setPicture(TableTypeUtil::getQualityFrameForGood(isEmpty ? 0 : hero.m_quality));
    place.at("Panel_13").visible = !isEmpty;
    place.at("Label_41_0").setText(isOwn ? account().m_name : hero.m_roleName);
    place.at("miaoshu").setText(hero.m_power);
}
void UIThrone::updateThroneHeader(std::string, Object*) { updateThroneHero(0); }
void UIThrone::updateThroneTeam(std::string, Object*) {
    for (int seat = 1; seat < seats; ++seat) updateThroneHero(seat);
}

void UIThrone::chooseHero(int seat) {
    m_seat = seat;
    // The friends' teams are fetched once per opening, at the first tap on a seat for hire. The
    // selection then opens from the reply, which finds the seat in m_seat. The leader's seat needs
    // no friends and opens at once.
    if (seat == 0 || m_hasTeams) add(UIThroneHeroSelect::create(seat));
    else ask(CP_LOAD_TEAMMATE);
}

// --- into the battle

void UIThrone::requestEnterThroneWar() {
    if (account().m_throneCount >= 1) return toast(words(10343));
    // A second tap must not send the request twice or rebuild the team under the one that is out.
    if (isWaitingFor(CP_ENTER_DEVIL)) return;
    auto& team = account().m_throneEnter.m_seats;
    // Cleared first, so that heroes of an earlier attempt do not linger in seats that are empty
    // now.
    std::ranges::fill(team, 0);
    Cmd::EnterDevil_Request request;
    bool isEmpty = true;
    for (int seat = 0; seat < seats; ++seat) {
        const ThronePlayerData_ST hero = *account().getThronePlayerDataWithIndex(seat);
        if (hero.m_heroId == 0) continue;
        isEmpty = false;
        account().initThroneEnterSeat(hero.m_heroId, seat);
        // The leader is noted in the account but not sent; the request lists hired heroes only, by
        // friend and hero.
        if (seat == 0) {
            team[0] = hero.m_heroId;
            continue;
        }
        Cmd::Teammate_Hero& hired = *request.add_tlist();
        hired.set_uid(hero.m_uid);
        hired.set_heroid(hero.m_heroId);
    }
    // One filled seat is enough to go, whichever it is.
    if (isEmpty) toast(words(10344));
    else ask(CP_ENTER_DEVIL, request);
}

void UIThrone::openReset() {
    const int vip = account().getUserVipLevel(), bought = account().m_throneRefresh;
    // As the limit binds from VIP 15 on, lower levels get the prompt in any case.
    if (vip >= 15 && bought >= vipRow(vip).reset_throne_times) return toast(words(10342));
    add(UIPrompt::create_throne_reset(bought));
}
void UIThrone::Refresh(std::string, Object* prompt) {
    if (UIPrompt::isMeantFor(prompt, this)) ask(CP_RESET_DEVIL);
}

void UIThrone::takeReplies() {
    reply<Cmd::DevilInfo>(CP_LOAD_DEVIL, "throne: %s", [this](const auto&) { showTries(10340); });
    reply<Cmd::Teammate_list>(CP_LOAD_TEAMMATE, "CP_LOAD_TEAMMATE bug item:%s", [this](const auto&) {
        m_hasTeams = true;
        add(UIThroneHeroSelect::create(m_seat));
    });
    reply<Cmd::EnterDevil_Response>(CP_ENTER_DEVIL, "CP_ENTER_DEVIL bug item:%s", [this](const auto&) {
        // The account is filled by then, but the change of scene is held back for a reply that
        // came too late.
        if (isOutdated()) return;
        QvCommon::LoadingScene(SceneWar, m_throne, 0, true, LineUpMode::Throne);
    });
    reply<Cmd::Hire_list>(CP_LOAD_COMMISSION, "CP_LOAD_COMMISSION bug item:%s", [this](const auto&) { add(UIThroneIncome::create()); });
    reply<Cmd::ResetArena_Response>(CP_RESET_DEVIL, "CP_RESET_DEVIL bug item:%s", [this](const auto&) { showTries(10345); });
}

void UIThrone::onExit() {
    ObserverManger& events = *ObserverManger::shareObserverManger();
    events.unregisterCallBackEvent("Refresh", this, &UIThrone::Refresh);
    events.unregisterCallBackEvent("updateThroneHeader", this, &UIThrone::updateThroneHeader);
    events.unregisterCallBackEvent("updateThroneTeam", this, &UIThrone::updateThroneTeam);
    Screen::onExit();
}
