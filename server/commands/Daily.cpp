// What a day brings, as the log-in asks for it: tavern, calendar, activities.
#include "server/Activities.h"
#include "server/Commands.h"

namespace server {

namespace {

// Answers three questions of the log-in from the account and the tables: the tavern's draws, the
// calendar and the open activities. The first two just read; loadActivities also notes in the
// account when it was asked, and lists goals already claimed beside the activities that are open.
Cmd::Tavern_Response loadTavern(Turn& turn) {
    const Account& me = turn.see();
    Cmd::Tavern_Response reply;
    reply.set_bronze(me.gold_draws());
    reply.set_btime(int(me.next_gold_draw()));
    reply.set_stime(int(me.next_diamond_draw()));
    reply.set_timestamp(int(turn.now()));
    for (const int id : tables().lottery_data_sys.ids()) {
        const auto row = tables().getConfigtab_lottery_data_sysDataST(id);
        // Seven rows at most, the first that fit in table order.
        if (row.lottery_type != 600006 || row.lottery_item_id >= 300001 || reply.list_size() == 7) continue;
        Cmd::SimpleItem& one = *reply.add_list();
        one.set_tid(row.lottery_item_id);
        one.set_num(row.item_numbers);
    }
    return reply;
}

Cmd::Sign loadCalendar(Turn& turn) {
    const Account& me = turn.see();
    Cmd::Sign sign;
    // The day to sign next, or today's once it is signed: with 4 signed days it is 5 before
    // signing, and still 5 after, when the total itself is 5.
    sign.set_index(me.signed_days() + (me.signed_today() ? 0 : 1));
    sign.set_state(me.signed_today());
    sign.set_total(me.signed_days());
    sign.set_timestamp(int(turn.now()));
    return sign;
}

Cmd::Achievement_List loadActivities(Turn& turn) {
    Cmd::Achievement_List reply;
    Account& me = turn.me();
    me.set_activities_told(turn.now());
    for (const auto& [goal, time] : me.goals()) {
        Cmd::Achievement& one = *reply.add_list();
        one.set_tid(goal);
        one.set_timestamp(int(time));
    }
    std::vector<int> plain;
    for (const int id : tables().activity_manage_sys.ids()) {
        const auto row = tables().getConfigtab_activity_manage_sysDataST(id);
        if (!isOpen(me, row)) continue;
        // Plain ones wait until an entry with an icon leads the list: plain A, icon B, plain C
        // come out as B, C, A. If none has an icon, table order stays.
        if (reply.glist_size() == 0 && row.activity_icon.size() < 3) plain.push_back(id);  // the first one has an icon
        else reply.add_glist(id);
    }
    for (const int id : plain) reply.add_glist(id);
    return reply;
}

}  // namespace

const std::vector<Command> dailyCommands = {
    {CP_LOAD_TAVERN, run<loadTavern>}, {CP_LOAD_SIGN, run<loadCalendar>}, {CP_LOAD_ACHIEVEMENT, run<loadActivities>},
};

}  // namespace server
