// The world boss: another one each day, and the damage that each player did to it.
#include "server/Commands.h"
#include "server/Fights.h"
#include "server/Records.h"

#include <algorithm>

namespace server {

namespace {

// Lets a player fight the day's boss a limited number of times and ranks players by their best
// damage, among made-up people whose damage is derived from their power. enter spends a try, sets
// the waiting time and opens the fight; finish checks the damage, keeps the best and answers with
// the new rank and the next one above. The ranking is not stored: bossRanking builds it from the
// accounts at each call.
constexpr int fightsADay = 3;

// The weekday picks from the bosses in table order and wraps round when there are fewer: with five
// of them, weekday 6 gives 6 % 5 = 1, the second. An empty list is refused first, since % 0 is
// undefined.
int bossOfToday(int64_t now) {
    std::vector<int> bosses;
    for (const int id : tables().checkpoints_sys.ids())
        if (id % 10 >= 1 && id % 10 <= 7 && tables().getConfigtab_checkpoints_sysDataST(id).checkpoint_type == 8) bosses.push_back(id);
    require(!bosses.empty(), Malformed);
    return bosses[size_t(engine::Clock::local(now).weekday) % bosses.size()];
}

}  // namespace

std::vector<Hurt> bossRanking(Turn& turn) {
    std::vector<Hurt> all;
    // The factor runs from 17 to 21 with k, so power 1000 and k = 3 give 20000.
    for (int k = 0; k < madeUpPeople; ++k)  // about what players of that power do
        all.push_back({madeUp(k), person(turn, madeUp(k))->power() * (17 + k % 5)});
    for (const std::string& uid : turn.everyone())
        if (const Account* one = turn.see(uid); one && one->boss_damage() > 0) all.push_back({uid, one->boss_damage()});
    // Stable, so at equal damage made-up people stay ahead of players, as they were added first.
    std::ranges::stable_sort(all, std::greater<>(), &Hurt::damage);
    return all;
}

// Places count from 1; 0 says that the uid is not in the ranking, as for a player without damage.
int rankIn(const std::vector<Hurt>& ranking, const std::string& uid) {
    const auto found = std::ranges::find(ranking, uid, &Hurt::uid);
    return found == ranking.end() ? 0 : int(found - ranking.begin()) + 1;
}

namespace {

Cmd::WorldBossRole state(Turn& turn) {
    const Account& me = turn.see();
    Cmd::WorldBossRole role;
    role.set_rank(rankIn(bossRanking(turn), turn.uid()));
    role.set_damage(me.boss_damage());
    role.set_times(me.boss_tries());
    role.set_cdtime(int(me.boss_ready()));
    role.set_bossid(bossOfToday(turn.now()));
    role.set_buycount(me.boss_bought());
    return role;
}

Cmd::EnterArena_Response enter(Turn& turn) {
    Account& me = turn.me();
    needLevel(me, 8111);
    require(me.boss_tries() < fightsADay && turn.now() >= me.boss_ready(), UsedUp);
    const auto stage = stageRow(bossOfToday(turn.now()));
    me.set_boss_tries(me.boss_tries() + 1);
    me.set_boss_ready(turn.now() + stage.cd_time);
    openFight(me, CP_RESULT_WORLDBOSS, stage.id);
    Cmd::EnterArena_Response reply;
    reply.set_count(me.boss_tries());
    reply.set_cdtime(int(me.boss_ready()));
    return reply;
}

// The damage in the reply is that of before, so that the client can tell a new record.
Cmd::Worldboss_Response finish(Turn& turn, const Cmd::Worldboss_Request& told) {
    Account& me = turn.me();
    fightOf(me, CP_RESULT_WORLDBOSS);
    int64_t most = 0;
    // The limit is 100,000 for each level of each fighter, so five heroes of level 40 may report
    // up to 20,000,000.
    for (const Cmd::Hero* hero : fighters(me, told.list())) most += hero->level() * 100'000;
    require(told.damage() >= 0 && told.damage() <= most, BadResult);
    Holdings(me).count(rules::BossFought);
    const int before = me.boss_damage();
    me.set_boss_damage(std::max(before, told.damage()));
    Cmd::Worldboss_Response reply;
    *reply.mutable_target() = state(turn);
    // state() needed the new damage for the rank; the old one replaces it in the reply alone.
    reply.mutable_target()->set_damage(before);
    if (const int rank = reply.target().rank(); rank > 1) {
        // Rank counts from 1 and the vector from 0: for rank 5 the next better is index 3, told as
        // rank 4.
        const Hurt better = bossRanking(turn)[size_t(rank - 2)];
        if (const auto one = person(turn, better.uid)) *reply.mutable_role() = rankedRole(*one, rank - 1);
    }
    return reply;
}

Cmd::Simple_ArenaRole_List best(Turn& turn) {
    Cmd::Simple_ArenaRole_List reply;
    for (const Hurt& hurt : bossRanking(turn))
        if (const auto one = person(turn, hurt.uid); one && reply.list_size() < 50) *reply.add_list() = rankedRole(*one, hurt.damage);
    return reply;
}

Cmd::ResetArena_Response reset(Turn& turn) {
    Account& me = turn.me();
    Holdings own(me);
    require(me.boss_tries() > 0, NothingToReset);
    require(me.boss_bought() < own.vip().reset_boss_times, UsedUp);
    const int price = rules::payGem(me.boss_bought());
    me.set_boss_tries(0);
    // The wait must go too, or enter would still refuse until boss_ready has passed.
    me.clear_boss_ready();
    me.set_boss_bought(me.boss_bought() + 1);
    return payReset(own, price, me.boss_bought());
}

}  // namespace

const std::vector<Command> bossCommands = {
    {CP_LOAD_WORLDBOSS, run<state>}, {CP_ENTER_WORLDBOSS, run<enter>}, {CP_RESULT_WORLDBOSS, run<finish>, true},
    {CP_RANK_WORLDBOSS, run<best>}, {CP_RESET_WORLDBOSS, run<reset>},
};

}  // namespace server
