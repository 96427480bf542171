// What the player claims: the calendar, tasks and their chests, activities, mail, codes.
#include "server/Activities.h"
#include "server/Commands.h"
#include "server/Facts.h"

#include <algorithm>

namespace server {

namespace {

// Hands out the rewards that a player claims, and lists tasks and mail. The claims share a
// pattern: check that the reward is due and not yet taken, mark it in the account, then give
// through Holdings and tell what was given. The mark differs: a flag for today, the task leaving
// its list, an id or code written down, the mail being erased. The enum tells the client which
// sort of reward the calendar paid.
enum SignPays { SignGold = 1, SignDiamonds, SignItems };

Cmd::Sign_Response signIn(Turn& turn) {
    Account& me = turn.me();
    require(!me.signed_today(), DoneAlready);
    me.set_signed_today(true);
    me.set_signed_days(me.signed_days() + 1);
    const int month = engine::Clock::local(turn.now()).month - 1;
    // Three blocks of 31 rows take turns by month. signed_days has today in it already, so the
    // first day is 1: in the fifth month, on the tenth signing, 610099 + 4 % 3 * 31 + 10 = 610140.
    const auto row = tables().getConfigtab_sign_data_sysDataST(610099 + month % 3 * 31 + me.signed_days());
    // Too low a VIP level means once, and a multiple of 0 in the table counts as 1.
    const int times = me.vip() >= row.vip_level ? std::max(1, row.vip_multiple) : 1;
    Holdings own(me);
    Cmd::Sign_Response reply;
    reply.set_index(me.signed_days());
    reply.set_state(1);
    // The type names one sort, items before diamonds before gold, while a row with several pays
    // them all below.
    reply.set_type(row.item_reward_id > 0 ? SignItems : row.diamond_reward > 0 ? SignDiamonds : SignGold);
    if (row.item_reward_id > 0) own.give(row.item_reward_id, row.item_num * times, reply.mutable_list());
    own.earn(Diamonds, row.diamond_reward * times);
    own.earn(Gold, row.gold_reward * times);
    reply.set_gold(row.gold_reward * times);
    reply.set_finalgold(own.balance(Gold));
    reply.set_token(row.diamond_reward * times);
    reply.set_finaltoken(own.balance(Diamonds));
    return reply;
}

// Counts are kept by kind of deed, not by task, so tasks of one kind share a count and a follow-up
// starts with what is already there.
int countOf(const Account& me, const tab_task_sysDataStruct& task) {
    const auto counted = me.task_counts().find(task.task_complete_type);
    return counted == me.task_counts().end() ? 0 : counted->second;
}

void tell(const Account& me, int task, Cmd::TaskInfo& told) {
    told.set_tid(task);
    told.set_count(countOf(me, tables().getConfigtab_task_sysDataST(task)));
    told.set_state(0);
}

Cmd::TaskList_Response loadTasks(Turn& turn) {
    const Account& me = turn.see();
    Cmd::TaskList_Response reply;
    for (const int task : me.tasks()) tell(me, task, *reply.add_list());
    *reply.mutable_llist() = me.chests();
    return reply;
}

Cmd::TaskTask_Response claimTask(Turn& turn, int id) {
    Account& me = turn.me();
    const auto open = std::ranges::find(*me.mutable_tasks(), id);
    require(open != me.mutable_tasks()->end(), DoneAlready);
    const auto task = tables().getConfigtab_task_sysDataST(id);
    const auto judged = rules::judgeTask(task, countOf(me, task), Facts(turn), engine::Clock::local(turn.now()));
    require(judged.finished, NotYetOpen);
    me.mutable_tasks()->erase(open);
    // Tasks of type 0 leave the list without a note; others are also remembered as claimed.
    if (task.task_type != 0) me.add_claimed_tasks(id);

    Holdings own(me);
    Cmd::TaskTask_Response reply;
    own.give(rules::rewardsOf(task), reply.mutable_ilist());
    own.earn(Gold, task.task_gold_reward);
    own.earn(Diamonds, task.task_diamond_reward);
    me.set_energy(me.energy() + task.task_energy_reward);
    own.gainExperience(task.task_exp_reward);
    me.set_liveness(me.liveness() + task.task_integral_reward);
    // One task may be followed by several. Ids that the task table lacks are passed over, so a
    // chain can end there.
    for (const int next : numbersOf(task.task_postpose_id)) {
        if (!tables().task_sys.has(next)) continue;
        me.add_tasks(next);
        tell(me, next, *reply.add_tlist());
    }
    // Read after the rewards, so these are final amounts and not gains.
    reply.set_mclv(me.level());
    reply.set_mctub(me.experience());
    reply.set_engery(me.energy());
    reply.set_gold(own.balance(Gold));
    reply.set_token(own.balance(Diamonds));
    reply.set_liveness(me.liveness());
    return reply;
}

Cmd::ItemList openChest(Turn& turn, int id) {
    Account& me = turn.me();
    const auto chest = tables().getConfigtab_task_integral_reward_dataDataST(id);
    // The row must carry the id that was asked for, so a number unknown to the table earns
    // nothing.
    require(chest.id == id, Malformed);
    require(std::ranges::find(me.chests(), id) == me.chests().end(), DoneAlready);
    require(me.liveness() >= chest.integral_require, NotYetOpen);
    me.add_chests(id);
    Cmd::ItemList reply;
    Holdings(me).give(pairsOf(chest.integral_reward_items), reply.mutable_list());
    return reply;
}

Cmd::ItemList claimGoal(Turn& turn, int id) {
    Account& me = turn.me();
    const auto goal = tables().getConfigtab_activity_data_sysDataST(id);
    const auto activity = tables().getConfigtab_activity_manage_sysDataST(goal.activity_type);
    require(goal.id == id && isOpen(me, activity), Malformed);
    // The time stored below marks the goal as claimed, and loadActivities sends it to the client.
    require(!me.goals().contains(id), DoneAlready);
    require(rules::isReached(activity.activity_type, goal.activity_complete_data, Facts(turn)), NotYetOpen);
    (*me.mutable_goals())[id] = turn.now();
    Cmd::ItemList reply;
    Holdings(me).give(pairsOf(goal.activity_reward), reply.mutable_list());
    return reply;
}

Cmd::EmailList loadMail(Turn& turn) {
    Cmd::EmailList reply;
    for (const Mail& mail : turn.see().mails()) {
        Cmd::Email& one = *reply.add_list();
        one.set_emailidx(mail.id());
        one.set_name(mail.from());
        one.set_title(mail.title());
        one.set_text(mail.text());
        // A bool in a number field: 1 with attachments, 0 without.
        one.set_type(mail.attached_size() > 0);
        one.set_timestamp(int(mail.time()));
        for (const auto& gift : mail.attached()) {
            Cmd::SimpleItem& item = *one.add_list();
            item.set_tid(gift.tid());
            item.set_num(gift.count());
        }
    }
    return reply;
}

Cmd::ItemList takeMail(Turn& turn, const std::string& id) {
    Account& me = turn.me();
    auto& mails = *me.mutable_mails();
    const auto found = std::ranges::find_if(mails, [&](const Mail& one) { return one.id() == id; });
    require(found != mails.end(), NotYours);
    // A copy, since erase ends the element that found points to and the gifts are needed
    // afterwards. A mail without gifts is erased too, with an empty reply.
    const Mail mail = *found;
    mails.erase(found);
    Cmd::ItemList reply;
    for (const auto& gift : mail.attached()) Holdings(me).give(gift.tid(), gift.count(), reply.mutable_list());
    return reply;
}

Cmd::ItemList useCode(Turn& turn, const std::string& code) {
    Account& me = turn.me();
    // The code itself is remembered, so it works once for an account. A used code and an unknown
    // one get the same refusal.
    require(std::ranges::find(me.codes(), code) == me.codes().end(), BadCode);
    for (const int id : tables().gifts_data.ids()) {
        const auto gift = tables().getConfigtab_gifts_dataDataST(id);
        if (gift.name != code) continue;
        me.add_codes(code);
        Cmd::ItemList reply;
        Holdings(me).give(pairsOf(gift.reward), reply.mutable_list());
        return reply;
    }
    throw Refusal{BadCode};
}

}  // namespace

const std::vector<Command> goalCommands = {
    {CP_SIGN, run<signIn>}, {CP_LOAD_EMAIL, run<loadMail>}, {CP_TAKE_EMAIL, run<takeMail>}, {CP_LOAD_TASK, run<loadTasks>},
    {CP_TAKE_TASK, run<claimTask>}, {CP_TAKE_LIVENESS, run<openChest>}, {CP_TAKE_ACHIEVEMENT, run<claimGoal>},
    {CP_EXCHANGE_CODE, run<useCode>},
};

}  // namespace server
