/*
 * Fills either the leader's seat or the four hired ones, depending on the creation number. All
 * choices go into m_seats, a working copy of the account's seats, and every change is followed by
 * a redraw from it. confirm alone writes the copy back and tells the throne screen; closing by the
 * other button drops it. A seat is empty when its hero id is 0, and a hired hero is known by his
 * friend's uid together with his id.
 */
#include "screens/pve/UIThroneHeroSelect.h"

#include "app/ObserverManger.h"
#include "app/TableTypeUtil.h"
#include "config/rules/Prices.h"
#include "state/Shorthand.h"

#include <algorithm>

namespace {

// Team 2, slot 3 becomes tag 23; 23 / 10 and 23 % 10 give both back. A slot of 10 or more would
// run into the next team, so addFriend stops at perTeam.
constexpr int seats = 5, perTeam = 10;  // a hero of a friend is known by team x perTeam + slot

std::string headOf(int hero) { return tables().getConfigtab_card_attribute_sysDataST(hero).hero_icon; }
// The list of powers may be shorter than that of heroes; a hero without an entry counts as 0.
int powerOf(const TeamData_ST& team, int slot) { return slot < int(team.m_fightList.size()) ? team.m_fightList[size_t(slot)] : 0; }

}  // namespace

bool UIThroneHeroSelect::init() {
    if (!openLayout("mwbzXuanze_1", {.comesBack = false})) return false;
    closeOn("btn_close_0", backSound);
    press("btn_ok_0", [this] { confirm(); });
    follow("Slider_3_0", "ScrollView_allItem");
    m_seats = account().getThronePlayerData();
    // Guarantees that indices 0 to 4 exist, which the rest of the class relies on without
    // checking.
    m_seats.resize(seats);
    m_headers.takePattern(at("Panel_20"));
    m_heroes.takePattern(at("Panel_35_0"));
    m_rows.takePattern(at("Panel_25"));
    if (m_number == 0) initOurHeroSelectData();
    else initFriendHeroSelectData();
    return true;
}

void UIThroneHeroSelect::showSeat(Widget& header, const ThronePlayerData_ST& hero) {
    const bool isEmpty = hero.m_heroId == 0;
    header.at("Image_qua_0").visible = header.at("Panel_21").visible = !isEmpty;
    header.at("Image_qua_0").setPicture(headOf(hero.m_heroId));
    header.at("Button_29").setPicture(TableTypeUtil::getQualityFrameForGood(isEmpty ? 0 : hero.m_quality));
    header.at("Label_33_0").setText(hero.m_roleName);
    header.at("txt_zdchuzhi_0").setText(hero.m_power);
}

bool UIThroneHeroSelect::isThroneHeroRepeatWithId(int hero) const {
    // Searches all five seats, so a friend's hero is also refused when the leader is the same one.
    return std::ranges::find(m_seats, hero, &ThronePlayerData_ST::m_heroId) != m_seats.end();
}

// --- the leader

void UIThroneHeroSelect::initOurHeroSelectData() {
    constexpr int columns = 5;
    at("text2_3_0_0").setText(words(10348));
    for (const char* hiring : {"text2_4", "Image_37_0", "text2_4_1", "Label_22"}) at(hiring).visible = false;
    m_headers.addTo(*m_layout);

    std::vector<int> own = account().getOwnerHeroVector();
    std::ranges::sort(own);
    auto& list = at<ScrollArea>("ScrollView_allItem");
    const Size item = m_heroes.pattern().size(), step{item.width + 10, item.height + 16};
    // Rounded up: 10 heroes give 14 / 5 = 2 rows, 11 give 15 / 5 = 3.
    const int rows = (int(own.size()) + columns - 1) / columns;
    list.setInnerSize({list.size().width, step.height * float(rows)});
    m_heroes.fill(list, own, [&](Widget& item, int id, int i) {
        const AccountHero_ST& hero = account().getHeroDataWithStringID(id);
        // Heights count from the bottom, so the first row is placed by the full inner height,
        // which must be set before. Hero 7 lands in column 2 of the second row. The 16 takes back
        // the gap that is part of each step.
        item.position = {step.width * float(i % columns), list.innerSize().height - step.height * float(i / columns + 1) + 16};
        item.at("Image_qua").setPicture(headOf(hero.m_cardId));
        item.at("txt_zdchuzhi").setText(account().getHeroWarDataWithID(hero.m_cardId).power);
        Widget& button = item.at("Button_tx");
        button.setPicture(TableTypeUtil::getQualityFrameForGood(hero.m_quality));
        button.tag = id;
        press(button, [this](Widget& pressed) { chooseLeader(pressed.tag); });
    });
    showLeader();
}

void UIThroneHeroSelect::showLeader() {
    // The name is put on a copy for display; the stored seat keeps its empty name.
    ThronePlayerData_ST leader = m_seats[0];
    leader.m_roleName = account().m_name;
    showSeat(m_headers[0], leader);
    m_headers[0].at("Image_32").visible = false;
    for (int i = 0; i < m_heroes.count(); ++i)
        m_heroes[i].at("ImageSel").visible = m_heroes[i].at("Button_tx").tag == leader.m_heroId;
}

void UIThroneHeroSelect::chooseLeader(int id) {
    // Tapping the present leader ends here too, as he is found in seat 0.
    if (isThroneHeroRepeatWithId(id)) return toast(words(10349));
    const AccountHero_ST& hero = account().getHeroDataWithStringID(id);
    // The empty uid sets an own hero apart from hired ones.
    m_seats[0] = {"", "", id, hero.m_quality, account().getHeroWarDataWithID(hero.m_cardId).power};
    showLeader();
}

// --- heroes of friends

void UIThroneHeroSelect::initFriendHeroSelectData() {
    m_seat = m_number;
    for (int seat = 1; seat < seats; ++seat) {
        Widget& header = m_headers.addTo(*m_layout);
        // Seats 1 to 4 stand at -204, -68, 68 and 204 from the pattern.
        header.position.x += 136 * (float(seat) - 2.5f);
        header.at("Button_29").tag = seat;
        press(header.at("Button_29"), [this](Widget& pressed) { selectSeat(pressed.tag); });
    }

    m_teams = account().getThroneFriendTeamData();
    at("Label_22").visible = m_teams.empty();
    auto& list = at<ScrollArea>("ScrollView_allItem");
    const float height = m_rows.pattern().size().height;
    list.setInnerSize({list.size().width, height * float(m_teams.size())});
    m_rows.fill(list, m_teams, [&](Widget& row, const TeamData_ST& team, int i) {
        row.position = {0, list.innerSize().height - height * float(i + 1)};
        row.at("text_mingcheng").setText(team.m_roleName);
        // Called in the order of the teams, so m_friends[i] holds the heroes of m_teams[i].
        addFriend(row, i);
    });
    selectSeat(m_seat);
}

void UIThroneHeroSelect::addFriend(Widget& row, int index) {
    const TeamData_ST& team = m_teams[size_t(index)];
    // This reference ends with the next emplace_back, so the press handler below must not capture
    // it; it works from the tag instead.
    Copies& heroes = m_friends.emplace_back();
    heroes.takePattern(row.at("Panel_35"));
    for (int slot = 0; slot < std::min(perTeam, int(team.m_heroIds.size())); ++slot) {
        const int hero = team.m_heroIds[size_t(slot)], power = powerOf(team, slot);
        // Empty slots leave no gap on screen. Position and slot can therefore differ, and the tag
        // has to carry the slot.
        if (hero <= 0) continue;
        const float x = 105 * float(heroes.count());
        Widget& item = heroes.addTo(row);
        item.position.x += x;
        item.at("Image_qua").setPicture(headOf(hero));
        item.at("txt_zdchuzhi").setText(power);
        item.at("Label_17_0").setText(rules::hireGold(power));
        item.at("Button_tx").tag = index * perTeam + slot;
        press(item.at("Button_tx"), [this](Widget& pressed) { hire(pressed.tag / perTeam, pressed.tag % perTeam); });
    }
}

void UIThroneHeroSelect::selectSeat(int seat) {
    m_seat = seat;
    showTeam();
    const auto team = std::ranges::find(m_teams, m_seats[size_t(seat)].m_uid, &TeamData_ST::m_uid);
    // Nothing to scroll to for an empty seat, or when the friend is no longer among the teams.
    if (m_seats[size_t(seat)].m_heroId == 0 || team == m_teams.end()) return;
    // Three rows fit; the one before the hired hero's is seen, too.
    const float above = float(team - m_teams.begin()) - 1, hidden = std::max(1.f, float(m_teams.size()) - 3);
    // During init the screen is in no scene yet, so the list jumps there without a glide.
    at<ScrollArea>("ScrollView_allItem").scrollTo(above / hidden * 100, scene() ? 0.1f : 0);
}

void UIThroneHeroSelect::hire(int index, int slot) {
    const TeamData_ST& team = m_teams[size_t(index)];
    const int hero = team.m_heroIds[size_t(slot)];
    // Finds the seat this friend already fills, if there is one. Seat 0 is left out because the
    // leader is not hired.
    const auto hired = std::find_if(m_seats.begin() + 1, m_seats.end(), [&](const auto& seat) {
        return seat.m_heroId > 0 && seat.m_uid == team.m_uid;
    });
    ThronePlayerData_ST& chosen = m_seats[size_t(m_seat)];
    // A second tap on a hired hero dismisses him, whichever seat is selected.
    if (hired != m_seats.end() && hired->m_heroId == hero) {
        *hired = {};
    } else {
        if (isThroneHeroRepeatWithId(hero)) return toast(words(10349));
        // One hero from each friend: another of his is accepted only when it replaces the one in
        // the selected seat.
        if (hired != m_seats.end() && &*hired != &chosen) return toast(words(10350));
        chosen = {team.m_uid, team.m_roleName, hero, 0, powerOf(team, slot)};
    }
    // The selection moves to the first empty seat: with 1 and 3 filled it becomes 2. When all four
    // are filled it stays, and the next hire replaces the hero there.
    const auto empty = std::find_if(m_seats.begin() + 1, m_seats.end(), [](const auto& seat) { return seat.m_heroId == 0; });
    if (empty != m_seats.end()) m_seat = int(empty - m_seats.begin());
    showTeam();
}

void UIThroneHeroSelect::showTeam() {
    for (int seat = 1; seat < seats; ++seat) {
        // Headers exist for the hired seats alone, so seat 1 has header 0.
        showSeat(m_headers[seat - 1], m_seats[size_t(seat)]);
        m_headers[seat - 1].at("Image_32").visible = seat == m_seat;
    }
    for (Copies& heroes : m_friends)
        for (int i = 0; i < heroes.count(); ++i) {
            const int tag = heroes[i].at("Button_tx").tag;
            const TeamData_ST& team = m_teams[size_t(tag / perTeam)];
            // Both parts must match, since two friends can offer the same hero.
            heroes[i].at("yiguyong").visible = std::ranges::any_of(m_seats, [&](const ThronePlayerData_ST& seat) {
                return seat.m_uid == team.m_uid && seat.m_heroId == team.m_heroIds[size_t(tag % perTeam)];
            });
        }
    updateHireGold();
}

int UIThroneHeroSelect::updateHireGold() {
    int gold = 0;
    // The leader costs nothing. The price follows from the power stored at hiring, by the same
    // rule that labels each hero in addFriend.
    for (int seat = 1; seat < seats; ++seat)
        if (m_seats[size_t(seat)].m_heroId > 0) gold += rules::hireGold(m_seats[size_t(seat)].m_power);
    at("text2_4_1").setText(gold);
    return gold;
}

// --- "OK"

void UIThroneHeroSelect::confirm() {
    const bool isLeader = m_number == 0;
    const int paid = account().m_throneState;  // for heroes whose fight brought no result
    // Gold already paid counts towards the new team: a sum of 500 with 200 paid needs 300 in hand,
    // though the label shows the full 500.
    if (!isLeader && account().getUserGold() < updateHireGold() - paid) return toast(words(10098));
    account().setThronePlayerData(m_seats);  // the other seats are as they were
    // Must follow the write above, because the throne screen redraws its seats from the account as
    // soon as it hears this.
    ObserverManger::shareObserverManger()->callBackEvent(isLeader ? "updateThroneHeader" : "updateThroneTeam", this);
    close();
}
