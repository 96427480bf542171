#include "server/Day.h"

#include "server/Holdings.h"

namespace server {

namespace {

int64_t localDay(int64_t now) {
    const engine::Date date = engine::Clock::local(now);
    return (date.year * 100 + date.month) * 100 + date.day;
}

}  // namespace

void countLogin(Account& account, int64_t now) {
    const int64_t today = localDay(now), yesterday = localDay(now - 24 * 3600);
    if (account.last_login_day() == today) return;
    account.set_login_row(account.last_login_day() == yesterday ? account.login_row() + 1 : 1);
    account.set_login_days(account.login_days() + 1);
    account.set_last_login_day(today);
}

void changeDay(Turn& turn) {
    const int64_t today = localDay(turn.now());
    if (turn.see().day() == today) return;
    Account& me = turn.me();
    me.set_day(today);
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
    me.clear_boss_damage();
    me.clear_boss_ready();
    for (auto& [id, stage] : *me.mutable_stages()) {  // the entries stay: the client never empties its own list
        stage.set_tries(0);
        stage.set_resets(0);
    }
    for (const int task : me.tasks()) {  // daily ones count from 0
        const auto row = tables().getConfigtab_task_sysDataST(task);
        if (row.task_type == 0) me.mutable_task_counts()->erase(row.task_complete_type);
    }
    std::vector<int> open;
    for (const int task : me.tasks())
        if (tables().getConfigtab_task_sysDataST(task).task_type != 0) open.push_back(task);
    me.clear_tasks();
    for (const int id : tables().task_sys.ids())
        if (tables().getConfigtab_task_sysDataST(id).task_type == 0) me.add_tasks(id);
    for (const int task : open) me.add_tasks(task);
    if (const int month = int(today / 100); me.month() != month) {
        me.set_month(month);
        me.clear_signed_days();
    }
}

}  // namespace server
