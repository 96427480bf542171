#include "server/Day.h"

#include "server/Facts.h"
#include "server/Mail.h"
#include "server/Records.h"

#include <set>

namespace server {

namespace {

int64_t localDay(int64_t now) {
    const engine::Date date = engine::Clock::local(now);
    return (date.year * 100 + date.month) * 100 + date.day;
}

void payPlaces(Account& account, int place, int rank) {  // in the arena, and against the world boss; 0: no fight
    for (int band = 240000; band <= 240027; ++band) {
        const auto row = tables().getConfigtab_pvp_rank_sysDataST(band);
        if (place < row.low_limit || place > row.hight_limit) continue;
        std::vector<rules::Pair> gifts = pairsOf(row.item_reward);
        for (const auto& [money, count] : {std::pair(rules::GoldItem, row.gold_reward), {rules::HonourItem, row.pvp_currency_reward},
                                           {rules::DiamondItem, row.diamond_reward}})
            if (count > 0) gifts.push_back({Holdings::itemFor(money), count});
        sendMail(account, "竞技场奖励", "你在竞技场的排名：第" + std::to_string(place) + "名。", gifts);
        break;
    }
    for (int band = 250000; rank > 0 && band <= 250013; ++band) {
        const auto row = tables().getConfigtab_harm_rank_dateDataST(band);
        if (rank < row.low_limit || rank > row.hight_limit) continue;
        std::vector<rules::Pair> gifts;
        for (const int item : numbersOf(row.item_id)) gifts.push_back({item, row.fix_reward_num});
        sendMail(account, "世界首领奖励", "你的伤害排名：第" + std::to_string(rank) + "名。", gifts);
        break;
    }
    account.clear_boss_damage();
    account.set_places_paid(true);
}

// Whoever comes first on another day finds the places as the last one left them: all are paid at once.
void payLastDay(Turn& turn, int64_t today) {
    const std::vector<Hurt> hurt = bossRanking(turn);
    for (const std::string& uid : turn.everyone())
        if (const Account* const one = turn.see(uid); one && one->day() != 0 && one->day() != today && !one->places_paid())
            payPlaces(turn.of(uid), Facts::placeOf(turn.realm(), uid), rankIn(hurt, uid));
}

// Overnight the made-up player next below in the arena attacks (nobody else fights in his sleep).
void beAttacked(Turn& turn) {
    const int place = Facts::placeOf(turn.realm(), turn.uid());
    if (place >= turn.realm().ladder_size()) return;
    const std::string attacker = turn.realm().ladder(place);
    const auto one = person(turn, attacker, true), me = person(turn, turn.uid(), true);
    if (one && me && numberOfMadeUp(attacker) >= 0) fightForPlace(turn, attacker, turn.uid(), one->power() > me->power());
}

// The daily ones are open again and count from 0. Each of the others is open until it is claimed, and what follows it afterwards.
void renewTasks(Account& me) {
    constexpr int lastOld = 15129;  // up to here, older accounts tell the claimed ones only by what is open and what waits
    const std::set<int> open(me.tasks().begin(), me.tasks().end()), claimed(me.claimed_tasks().begin(), me.claimed_tasks().end());
    std::set<int> waiting;
    me.clear_tasks();
    for (const int id : tables().task_sys.ids()) {  // what follows another has a higher one
        const auto task = tables().getConfigtab_task_sysDataST(id);
        if (task.task_type == 0) me.mutable_task_counts()->erase(task.task_complete_type);
        const bool waits = waiting.contains(id);
        if (claimed.contains(id) || (id <= lastOld && !open.empty() && !open.contains(id) && !waits)) continue;
        if (!waits) me.add_tasks(id);
        for (const int next : numbersOf(task.task_postpose_id)) waiting.insert(next);
    }
}

}  // namespace

void countLogin(Account& account, int64_t now) {
    const engine::Date clock = engine::Clock::local(now);
    const int64_t today = localDay(now), yesterday = localDay(now - clock.hour * 3600 - 12 * 3600);  // days may have 23 or 25 hours
    if (account.last_login_day() == today) return;
    account.set_login_row(account.last_login_day() == yesterday ? account.login_row() + 1 : 1);
    account.set_login_days(account.login_days() + 1);
    account.set_last_login_day(today);
}

void changeDay(Turn& turn) {
    const int64_t today = localDay(turn.now());
    if (turn.see().day() == today) return;
    payLastDay(turn, today);
    if (turn.see().day() != 0) beAttacked(turn);
    Account& me = turn.me();
    if (me.day() > today) {  // the clock was ahead: nobody waits for the times of then
        me.set_energy_time(turn.now());
        me.set_next_gold_draw(turn.now());
        me.set_next_diamond_draw(turn.now());
        me.clear_prison_until();
        for (Cell& prisoner : *me.mutable_prison()) prisoner.set_since(turn.now());
    }
    me.set_day(today);
    me.clear_places_paid();
    me.clear_energy_bought();
    me.clear_alchemy();
    me.clear_liveness();
    me.clear_chests();
    me.clear_gold_draws();
    me.clear_recharged_today();
    me.clear_signed_today();
    me.clear_tower_resets();
    me.clear_arena_tries();
    me.clear_arena_bought();
    me.clear_throne_tries();
    me.clear_throne_resets();
    me.clear_boss_tries();
    me.clear_boss_bought();
    me.clear_boss_ready();
    me.clear_shops();
    me.clear_prison_seen();
    me.clear_captures();
    me.clear_hired_today();
    me.clear_talked_today();
    for (auto& [id, stage] : *me.mutable_stages()) {  // the entries stay: the client never empties its own list
        stage.set_tries(0);
        stage.set_resets(0);
    }
    renewTasks(me);
    if (const int month = int(today / 100); me.month() != month) {
        me.set_month(month);
        me.clear_signed_days();
    }
}

}  // namespace server
