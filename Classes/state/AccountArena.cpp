/*
 * Turns the server's replies about arena and prison into the player's records of opponents,
 * prisoners and past fights. Heroes of other players pass through foreignHero, and where a role
 * needs its strength, takeHeroes works out the power here. A seat in m_prisoners is free while its
 * uid is empty: getPrisonList empties it when the time is up, releasePrisonRole on demand, and
 * updatePrisonList fills the first free one again.
 */
#include "app/TimeUtil.h"
#include "engine/clock.h"
#include "engine/words.h"
#include "state/AccountDataManger.h"

#include <algorithm>

using namespace engine;

// The worn items belong to the other player, so they are built from the message and not looked up
// by id in this player's bag. Power stays 0 until takeHeroes computes it.
AccountHero_ST AccountDataManger::foreignHero(const Cmd::Hero& from) const {
    AccountHero_ST hero = heroFrom(from, 0);
    hero.m_power = 0;
    for (const Cmd::Item& item : from.ilist()) hero.m_equipList.push_back(getEquipDataWithItem(item));
    return hero;
}

// Fills list, power and the strongest of someone else's heroes.
template <class Role> static void takeHeroes(AccountDataManger& player, const google::protobuf::RepeatedPtrField<Cmd::Hero>& heroes,
                                             Role& role) {
    // Only a power above 0 can win, and of equals the first stays: 300, 500, 500 picks the second
    // hero. Power and list are added to, so the role must come in fresh.
    int best = 0;
    for (const Cmd::Hero& one : heroes) {
        AccountHero_ST hero = player.foreignHero(one);
        hero.m_power = player.ComputeHeroWarData(hero).power;
        role.m_power += hero.m_power;
        if (hero.m_power > best) {
            best = hero.m_power;
            role.m_bestHeroId = hero.m_heroId;
        }
        role.m_heroList.push_back(std::move(hero));
    }
}

// Zeroes the seats first, so that a short list leaves no hero of an earlier line-up behind: {7, 9}
// gives 7, 9, 0, 0, 0. Entries past the fifth are dropped.
static void takeSeats(const google::protobuf::RepeatedField<int32_t>& from, int (&seats)[5]) {
    std::ranges::fill(seats, 0);
    std::copy_n(from.begin(), std::min(5, from.size()), seats);
}

// --- arena

void AccountDataManger::initArenaFromNet(const Cmd::ArenaInfo& info) {
    m_arenaCount = info.count();
    m_arenaRank = info.rank();
    m_arenaMaxRank = info.maxrank();
    m_arenaBuyCount = info.buycount();
    takeSeats(info.list(), m_fightLineup);
    // Summed anew from the player's own heroes, hence after the seats are taken; a 0 is an empty
    // seat.
    m_fightPower = 0;
    for (const int hero : m_fightLineup)
        if (hero != 0) m_fightPower += getHeroWarDataWithID(hero).power;
}

void AccountDataManger::initOpponentFromNet(const Cmd::ArenaRole_List& list) {
    m_arenaOpponents.clear();
    for (const Cmd::ArenaRole& from : list.list()) {
        ArenaOpponentST one;
        one.m_uid = from.uid();
        one.m_roleName = from.rolename();
        one.m_level = from.mclv();
        one.m_figure = from.figure();
        one.m_rank = from.rank();
        takeHeroes(*this, from.hlist(), one);
        takeSeats(from.seat(), one.m_seats);
        m_arenaOpponents.push_back(std::move(one));
    }
    // Lowest rank number first; equal ranks keep the order of the reply.
    std::ranges::stable_sort(m_arenaOpponents, {}, &ArenaOpponentST::m_rank);
}

void AccountDataManger::initArenaRecord(const Cmd::ArenaRecord_List& list) {
    constexpr int defaultHead = 12427;
    m_attackWin = list.attackwin();
    m_attackFail = list.attackfail();
    m_attackWinRate = list.attackwrate();
    m_defenseWin = list.defensewin();
    m_defenseFail = list.defensefail();
    m_defenseWinRate = list.defensewrate();
    m_arenaRecords.clear();
    // A figure below 12400 gives way to the default head: 12399 becomes 12427, 12400 stays. Only a
    // result of exactly 1 sets the flag here, while initPrisonRecordFromNet sets it for whatever
    // is not 0.
    for (const Cmd::ArenaRecord& one : list.list())
        m_arenaRecords.push_back({one.rolename(), one.figure() < 12400 ? defaultHead : one.figure(), one.mclv(), one.result() == 1,
                                  one.timestamp(), one.type()});
}

// Takes diamonds and counts only; the list of opponents stays until initOpponentFromNet replaces
// it.
void AccountDataManger::resetOpponetFromNet(const Cmd::ResetArena_Response& reply) {
    m_diamond = reply.finaltoken();
    m_arenaCount = reply.count();
    m_arenaBuyCount = reply.buycount();
}

// --- prison

PrisonRoleData_ST AccountDataManger::getPrisonRole(const Cmd::PrisonRole_Response& from) {
    PrisonRoleData_ST role;
    role.m_uid = from.uid();
    role.m_roleName = from.rolename();
    role.m_level = from.mclv();
    role.m_figure = from.figure();
    role.m_type = from.type();
    role.m_state = from.state();
    role.m_cycle = from.cycle();
    role.m_income = from.income();
    role.m_time = from.timestamp();
    takeHeroes(*this, from.hlist(), role);
    return role;
}

void AccountDataManger::initPrisonDataFromNet(const Cmd::Prison_Response& reply) {
    m_prison = {reply.state(), reply.count(), reply.search(), reply.master(), reply.figure(), getPrisonRole(reply.target())};
}

// The rest of m_prison stays as it was.
void AccountDataManger::updatePrisonTarget(const Cmd::PrisonSearch_Response& reply) {
    m_gold = reply.finalgold();
    m_prison.m_search = reply.search();
    m_prison.m_target = getPrisonRole(reply.target());
}

void AccountDataManger::initPrisonEnterFromNet(const Cmd::PrisonEnter_Response& reply) {
    m_prisonEnter = {reply.uid(), reply.rolename(), reply.mclv(), reply.figure(), {}, {}};
    takeSeats(reply.seat(), m_prisonEnter.m_seats);
    // Goes through foreignHero alone, so the power of these heroes stays 0.
    for (const Cmd::Hero& hero : reply.hlist()) m_prisonEnter.m_heroList.push_back(foreignHero(hero));
}

void AccountDataManger::updatePrisonList(const Cmd::PrisonResult_Response& reply) {
    m_prison.m_count = reply.count();
    PrisonRoleData_ST role = getPrisonRole(reply.target());
    // Filling a freed seat before adding one leaves the other prisoners at their index, which
    // releasePrisonRole goes by.
    const auto free = std::ranges::find_if(m_prisoners, [](const PrisonRoleData_ST& one) { return one.m_uid.empty(); });
    if (free != m_prisoners.end()) *free = std::move(role);
    else m_prisoners.push_back(std::move(role));
}

std::vector<PrisonRoleData_ST> AccountDataManger::getPrisonList() {
    const int64_t now = TimeUtil::getServerSeconds();
    // A prisoner goes once the full cycle has passed: with time 1000 and cycle 3600, at 4600. The
    // entry stays in the list with an empty uid, so callers have to expect such seats.
    for (PrisonRoleData_ST& one : m_prisoners)
        if (now - one.m_time >= one.m_cycle) one.m_uid.clear();
    return m_prisoners;
}

// Does not look at the clock: a prisoner whose time is up still counts until getPrisonList has
// run.
int AccountDataManger::getPrisonRealCount() const {
    return int(std::ranges::count_if(m_prisoners, [](const PrisonRoleData_ST& one) { return !one.m_uid.empty(); }));
}

// The index is the place in getPrisonList's result, free seats included. Erasing the entry would
// shift those behind it, so only its uid is emptied; an index outside the list does nothing.
void AccountDataManger::releasePrisonRole(int index) {
    if (index >= 0 && index < int(m_prisoners.size())) m_prisoners[size_t(index)].m_uid.clear();
}

void AccountDataManger::initPrisonRecordFromNet(const Cmd::ArenaRecord_List& list) {
    m_prisonRecords.clear();
    for (const Cmd::ArenaRecord& one : list.list())
        m_prisonRecords.push_back({one.rolename(), one.figure(), one.mclv(), one.result() != 0, one.timestamp(), one.type()});
}

PrisonData_ST AccountDataManger::getPrisonData() const { return m_prison; }
PrisonEnterData_ST& AccountDataManger::getPrisonEnterData() { return m_prisonEnter; }
std::vector<ArenaRecordDataST> AccountDataManger::getPrisonRecord() const { return m_prisonRecords; }
