// The arena: one ladder for all, real players and made-up ones.
#include "server/Commands.h"
#include "server/Facts.h"
#include "server/Fights.h"
#include "server/People.h"
#include "server/Records.h"

#include <algorithm>

namespace server {

namespace {

// Answers the arena's requests from the account and from the realm's ladder, a list of uids whose
// index plus one is the place. findOpponents stores whom it offered, enter accepts one of those
// and opens a fight, and finish checks the result against that fight before fightForPlace writes
// totals and records and swaps places. An account's totals are indexed by this enum, so its order
// is part of the stored data.
enum { AttackWon, AttackLost, DefenceWon, DefenceLost };

// Accounts start without totals, so the list is filled up to the enum's four before one is raised;
// set_arena_totals needs an index that exists.
void count(Account& account, int what) {
    while (account.arena_totals_size() < 4) account.add_arena_totals(0);
    account.set_arena_totals(what, account.arena_totals(what) + 1);
}

Cmd::ArenaInfo loadArena(Turn& turn) {
    const Account& me = turn.see();
    const Facts facts(turn);
    Cmd::ArenaInfo info;
    info.set_count(me.arena_tries());
    info.set_rank(facts.arenaPlace());
    info.set_maxrank(facts.bestArenaPlace());
    info.set_cdtime(0);
    info.set_buycount(me.arena_bought());
    info.set_uid(turn.uid());
    *info.mutable_list() = arenaTeam(me);
    return info;
}

// Draws up to three different opponents from the ten places just above the player, and fills up
// from below when there are fewer. From place 2 there is just index 0 above, so indexes 2 and 3
// join it: places 1, 3 and 4.
Cmd::ArenaRole_List findOpponents(Turn& turn) {
    const Realm& realm = turn.realm();
    const int place = Facts::placeOf(realm, turn.uid()) - 1;
    std::vector<int> above, chosen;
    for (int i = std::max(0, place - 10); i < place; ++i) above.push_back(i);
    while (chosen.size() < 3 && !above.empty()) {
        const auto one = above.begin() + turn.dice(int(above.size()));
        chosen.push_back(*one);
        // Taken out, so that the same place cannot be drawn twice.
        above.erase(one);
    }
    for (int i = place + 1; chosen.size() < 3 && i < realm.ladder_size(); ++i) chosen.push_back(i);
    std::ranges::sort(chosen);
    Account& me = turn.me();
    me.clear_arena_offered();
    Cmd::ArenaRole_List reply;
    for (const int i : chosen) {
        const auto one = person(turn, realm.ladder(i), true);
        if (!one) continue;
        me.add_arena_offered(one->uid);
        Cmd::ArenaRole& role = *reply.add_list();
        introduce(role, *one);
        role.set_rank(i + 1);
        role.set_ftcapacity(one->power());
        lineUp(role, *one);
    }
    return reply;
}

Cmd::ArenaInfo setDefence(Turn& turn, const Cmd::Team& team) {
    storeTeam(turn.me(), team, *turn.me().mutable_defence());
    return loadArena(turn);
}

Cmd::EnterArena_Response enter(Turn& turn, const std::string& opponent) {
    Account& me = turn.me();
    needLevel(me, 8110);
    require(std::ranges::find(me.arena_offered(), opponent) != me.arena_offered().end(), NotYours);
    require(me.arena_tries() < tables().getConfigtab_pvp_timesDataST(241000).pvp_free_times, UsedUp);
    // The try is spent here and not at the result, so a fight that is never finished still counts.
    me.set_arena_tries(me.arena_tries() + 1);
    Holdings(me).count(rules::Arena);
    openFight(me, CP_RESULT_ARENA, 0, opponent);
    Cmd::EnterArena_Response reply;
    reply.set_count(me.arena_tries());
    reply.set_cdtime(0);
    return reply;
}

Cmd::ArenaInfo finish(Turn& turn, const Cmd::ResultArena_Request& told) {
    const std::string opponent = fightOf(turn.see(), CP_RESULT_ARENA).opponent();
    require(told.uid() == opponent, BadResult);
    const bool won = told.result() == 1;
    fightForPlace(turn, turn.uid(), opponent, won);
    Account& me = turn.me();
    const int place = Facts::placeOf(turn.realm(), turn.uid());
    // The place was read after the swap. Zero means no best yet, and a lower place is better: 12
    // becomes 9, and 9 stays when he falls to 15.
    if (!me.arena_best() || place < me.arena_best()) me.set_arena_best(place);
    me.clear_arena_offered();  // they were the next above him before
    return loadArena(turn);
}

Cmd::Simple_ArenaRole_List ranking(Turn& turn) {
    Cmd::Simple_ArenaRole_List reply;
    for (int i = 0; i < std::min(50, turn.realm().ladder_size()); ++i)
        if (const auto one = person(turn, turn.realm().ladder(i), true)) *reply.add_list() = rankedRole(*one, i + 1);
    return reply;
}

Cmd::ArenaRecord_List records(Turn& turn) {
    const Account& me = turn.see();
    const auto total = [&](int what) { return what < me.arena_totals_size() ? me.arena_totals(what) : 0; };
    // Whole per cent, rounded down, and 0 without fights: 7 won and 2 lost give 700 / 9 = 77.
    const auto rate = [](int won, int lost) { return won + lost ? won * 100 / (won + lost) : 0; };
    Cmd::ArenaRecord_List reply;
    reply.set_attackwin(total(AttackWon));
    reply.set_attackfail(total(AttackLost));
    reply.set_attackwrate(rate(total(AttackWon), total(AttackLost)));
    reply.set_defensewin(total(DefenceWon));
    reply.set_defensefail(total(DefenceLost));
    reply.set_defensewrate(rate(total(DefenceWon), total(DefenceLost)));
    *reply.mutable_list() = me.arena_records();
    return reply;
}

Cmd::ResetArena_Response reset(Turn& turn) {
    Account& me = turn.me();
    Holdings own(me);
    require(me.arena_tries() > 0, NothingToReset);
    // The price follows the resets bought so far, so it is worked out before the counter goes up.
    const int price = rules::priceAfter(own.vip().free_reset_pvp_times, me.arena_bought());
    me.set_arena_tries(0);
    me.set_arena_bought(me.arena_bought() + 1);
    return payReset(own, price, me.arena_bought());
}

}  // namespace

// Made-up people have no account, so totals and records are written just for a side that see()
// finds. One side's win is the other's loss, hence !won for the defender.
void fightForPlace(Turn& turn, const std::string& attacker, const std::string& defender, bool won) {
    const auto one = person(turn, attacker, true), other = person(turn, defender, true);
    if (!one || !other) return;
    if (turn.see(attacker)) {
        Account& account = turn.of(attacker);
        count(account, won ? AttackWon : AttackLost);
        addRecord(*account.mutable_arena_records(), *other, 1, won);
    }
    if (turn.see(defender)) {
        Account& account = turn.of(defender);
        count(account, won ? DefenceLost : DefenceWon);
        addRecord(*account.mutable_arena_records(), *one, 2, !won);
    }
    const int from = Facts::placeOf(turn.realm(), attacker) - 1, to = Facts::placeOf(turn.realm(), defender) - 1;
    // A win over someone higher swaps the two: when place 8 beats place 3, from is 7 and to is 2,
    // and they change seats. A loss, or a win over someone lower, moves nobody. Both indexes must
    // lie inside the ladder.
    if (won && to < from && from < turn.realm().ladder_size()) turn.changeRealm().mutable_ladder()->SwapElements(from, to);
}

const std::vector<Command> arenaCommands = {
    {CP_LOAD_ARENA, run<loadArena>}, {CP_LOAD_ARENAROLE, run<findOpponents>}, {CP_ARENA_TEAM, run<setDefence>},
    {CP_ENTER_ARENA, run<enter>}, {CP_RESULT_ARENA, run<finish>, true}, {CP_RANK_ARENA, run<ranking>},
    {CP_ARENA_RECORD, run<records>}, {CP_RESET_ARENA, run<reset>},
};

}  // namespace server
