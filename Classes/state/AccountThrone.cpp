/*
 * Copies the server's replies about the throne and the world boss into the account. Values named
 * final replace the gold or diamond balance, while gains are stored beside it. Entering the throne
 * combines earlier state with the reply: the player at index 0 supplies the own hero, and the
 * seats noted by initThroneEnterSeat place the hired ones. Both therefore have to be set before
 * that reply is taken.
 */
#include "state/AccountDataManger.h"
#include "state/Told.h"

#include <algorithm>

// --- throne

void AccountDataManger::initThroneFromNet(const Cmd::DevilInfo& info) {
    m_throneState = info.state();
    m_throneHonor = info.honor();
    m_throneCount = info.count();
    m_throneRefresh = info.refresh();
}

// An index out of range yields a shared blank record instead of null, so callers may dereference
// the result. It is wiped on each call, so nothing written to it lasts.
ThronePlayerData_ST* AccountDataManger::getThronePlayerDataWithIndex(int index) {
    static ThronePlayerData_ST nobody;
    nobody = {};
    return index >= 0 && index < int(m_thronePlayers.size()) ? &m_thronePlayers[size_t(index)] : &nobody;
}
// With an index out of range the copy lands in the blank record and the list stays as it is.
void AccountDataManger::setThronePlayerDataWithIndex(int index, const ThronePlayerData_ST& player) {
    *getThronePlayerDataWithIndex(index) = player;
}

void AccountDataManger::initFriendTeamData(const Cmd::Teammate_list& list) {
    m_friendTeams.clear();
    for (const Cmd::Teammate_Team& from : list.list()) {
        const Cmd::Team& team = from.teams();
        // Heroes and their powers are parallel lists, matched by position as teamMessage writes
        // them.
        m_friendTeams.push_back({from.uid(), from.rolename(), {team.list().begin(), team.list().end()},
                                 {team.flist().begin(), team.flist().end()}, team.ftcapacity()});
    }
}

void AccountDataManger::initThroneEnterDataFromNet(const Cmd::EnterDevil_Response& reply) {
    m_throneEnter.m_heroList.clear();
    m_gold = reply.finalgold();
    // Unlike the balance above, this is an increase. Widening first keeps the sum from overflowing
    // int before within() takes it.
    m_throneState = within(int64_t(m_throneState) + reply.gold());
    // The own hero goes in first, ahead of those from the reply. The test keeps an id of 0 or less
    // from being looked up in m_heroes.
    if (const int own = getThronePlayerDataWithIndex(0)->m_heroId; own > 0) m_throneEnter.m_heroList.push_back(m_heroes[own]);
    for (const Cmd::Hero& one : reply.hlist()) {
        AccountHero_ST hero = foreignHero(one);
        const auto seat = m_throneSeatOfHero.find(hero.m_cardId);
        // Only seats 0 to 4 are written. A hero without a valid seat still joins the hero list.
        if (seat != m_throneSeatOfHero.end() && seat->second >= 0 && seat->second < 5)
            m_throneEnter.m_seats[seat->second] = hero.m_cardId;
        // The move has to come last, since the seat above still reads the card id.
        m_throneEnter.m_heroList.push_back(std::move(hero));
    }
}

void AccountDataManger::initThroneResultData(const Cmd::ResultDevil_Response& reply) {
    m_diamond = reply.finaltoken();
    m_gold = reply.finalgold();
    m_throneGainToken = reply.token();
    m_throneGainGold = reply.gold();
    m_throneState = reply.udevil().state();
    m_throneHonor = reply.udevil().honor();
    m_throneCount = reply.udevil().count();
}

void AccountDataManger::initThroneIncomeDataFromNet(const Cmd::Hire_list& list) {
    m_throneIncome.clear();
    for (const Cmd::Hire_role& one : list.list())
        m_throneIncome.push_back({one.uid(), one.rolename(), one.mclv(), one.figure(), one.honor(), one.heroid(), one.gold(),
                                  one.timestamp()});
}

void AccountDataManger::resetThroneFromNet(const Cmd::ResetArena_Response& reply) {
    m_diamond = reply.finaltoken();
    // The same message serves the world boss in resetBossFromNet, but here the purchase count goes
    // to m_throneRefresh.
    m_throneCount = reply.count();
    m_throneRefresh = reply.buycount();
}

// --- world boss

void AccountDataManger::initWorldBossFromNet(const Cmd::WorldBossRole& role) {
    m_worldBoss = {role.rank(), role.damage(), role.times(), role.cdtime(), role.bossid(), role.buycount()};
}

void AccountDataManger::updateWorldBossData(const Cmd::EnterArena_Response& reply) {
    // Only attempts and waiting time change; rank, damage, boss and purchases stay.
    m_worldBoss.m_times = reply.count();
    m_worldBoss.m_cdTime = reply.cdtime();
}

void AccountDataManger::resetBossFromNet(const Cmd::ResetArena_Response& reply) {
    m_diamond = reply.finaltoken();
    m_worldBoss.m_times = reply.count();
    m_worldBoss.m_buyCount = reply.buycount();
}

void AccountDataManger::initWorldBossResultFromNet(const Cmd::Worldboss_Response& reply) {
    // The boss id and the purchase count are not taken from this reply and keep their values.
    m_worldBoss.m_rank = reply.target().rank();
    m_worldBoss.m_damage = reply.target().damage();
    m_worldBoss.m_times = reply.target().times();
    m_worldBoss.m_cdTime = reply.target().cdtime();
    const Cmd::Simple_ArenaRole& role = reply.role();
    m_bossResult = {role.uid(), role.rolename(), role.mclv(), role.figure(), role.rank(), role.ftcapacity()};
}

// Hands out the live list, so changes by the caller change the account. The getters that return by
// value give copies.
std::vector<ThronePlayerData_ST>& AccountDataManger::getThronePlayerData() { return m_thronePlayers; }
void AccountDataManger::setThronePlayerData(const std::vector<ThronePlayerData_ST>& players) { m_thronePlayers = players; }
std::vector<TeamData_ST>& AccountDataManger::getThroneFriendTeamData() { return m_friendTeams; }
// The key has to be a card id, whatever the parameter is called: initThroneEnterDataFromNet looks
// it up by m_cardId.
void AccountDataManger::initThroneEnterSeat(int heroId, int seat) { m_throneSeatOfHero[heroId] = seat; }
ThroneEnterData_ST AccountDataManger::getThroneEnterData() const { return m_throneEnter; }
std::vector<HireRoleData_ST> AccountDataManger::getThroneIncomeData() const { return m_throneIncome; }
WorldBossData_ST AccountDataManger::getWorldBossData() const { return m_worldBoss; }
WorldBossResultData_ST AccountDataManger::getWorldBossResultData() const { return m_bossResult; }
