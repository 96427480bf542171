#pragma once

#include "state/Records.h"
#include "ui/Screen.h"

// Fills the seats of the throne team: seat 0 with an own hero, the others with heroes hired from friends, one of each. "OK"
// hands the choice to the account and posts "updateThroneHeader" or "updateThroneTeam".
class UIThroneHeroSelect : public Screen<UIThroneHeroSelect> {
public:
    bool init() override;  // the creation number is the seat

private:
    void initOurHeroSelectData();
    void initFriendHeroSelectData();
    void addFriend(Widget& row, int team);
    void chooseLeader(int hero);
    void hire(int team, int slot);
    void selectSeat(int seat);
    void showLeader();
    void showTeam();
    void showSeat(Widget& header, const ThronePlayerData_ST& hero);
    bool isThroneHeroRepeatWithId(int hero) const;
    int updateHireGold();
    void confirm();

    std::vector<ThronePlayerData_ST> m_seats;  // as they will be
    int m_seat = 0;                            // the next hired hero goes here
    std::vector<TeamData_ST> m_teams;
    Copies m_headers, m_heroes, m_rows;
    std::vector<Copies> m_friends;             // the heroes of each team
};
