// The prison: who is captured earns for his holder, until he revolts or is freed.
#include "server/Commands.h"
#include "server/Fights.h"
#include "server/Mail.h"
#include "server/Records.h"

#include <algorithm>

namespace server {

namespace {

enum RecordKind { Captured = 2, Attacked, Revolted };

Cell cellFor(const std::string& uid, int level, int k) {
    Cell cell;
    cell.set_uid(uid);
    cell.set_type(1 + k % 6);
    cell.set_cycle(3600);
    cell.set_income(cell.type() <= 2 ? 100 * level : cell.type() <= 4 ? 2 * level : level / 2 + 1);
    return cell;
}

template <class Role> void fill(Role& role, Turn& turn, const Cell& cell) {
    const auto one = person(turn, cell.uid());
    if (!one) return;
    role.set_uid(one->uid);
    role.set_rolename(one->name);
    role.set_mclv(one->level);
    role.set_figure(one->figure);
    for (const Cmd::Hero& hero : one->heroes) *role.add_hlist() = hero;
}

Cmd::PrisonRole_Response shown(Turn& turn, const Cell& cell, bool heldByOther) {
    Cmd::PrisonRole_Response role;
    fill(role, turn, cell);
    role.set_type(cell.type());
    role.set_cycle(cell.cycle());
    role.set_income(cell.income());
    role.set_state(heldByOther);
    role.set_timestamp(int(cell.since()));
    return role;
}

bool heldByOther(const std::string& uid) { return std::max(0, numberOfMadeUp(uid)) % 4 == 3; }

// What a prisoner earned comes by mail: gold, honour or diamonds, in steps of five minutes.
void payIncome(Account& me, const Cell& cell, const std::string& name) {
    constexpr int64_t step = 300;
    const int64_t held = std::min<int64_t>(cell.cycle(), Turn::now() - cell.since());
    const int earned = int(float(held / step) / float(std::max<int64_t>(1, cell.cycle() / step)) * float(cell.income()));
    const int kind = cell.type() <= 2 ? rules::GoldItem : cell.type() <= 4 ? rules::HonourItem : rules::DiamondItem;
    for (const int item : tables().item_base_sys.ids())
        if (tables().getConfigtab_item_base_sysDataST(item).item_sub_item == kind && earned > 0)
            return sendMail(me, "牢房收益", name + "为您赚得的收益。", {{item, earned}});
}

void endHoldings(Turn& turn) {
    Account& me = turn.me();
    for (int i = me.prison_size() - 1; i >= 0; --i) {
        const Cell cell = me.prison(i);
        if (turn.now() < cell.since() + cell.cycle()) continue;
        const auto one = person(turn, cell.uid());
        payIncome(me, cell, one ? one->name : "");
        me.mutable_prison()->DeleteSubrange(i, 1);
    }
}

// Each day begins in the hands of the made-up player next below.
void beCaptured(Turn& turn) {
    Account& me = turn.me();
    if (me.prison_seen()) return;
    me.set_prison_seen(true);
    for (int k = 0; k < madeUpPeople; ++k)
        if (const auto one = person(turn, madeUp(k)); one && one->level < me.level()) {
            me.set_prison_master(one->uid);
            addRecord(*me.mutable_prison_records(), *one, Attacked, false);
            return;
        }
}

Cmd::Prison_Response look(Turn& turn) {
    beCaptured(turn);
    endHoldings(turn);
    const Account& me = turn.see();
    Cmd::Prison_Response reply;
    reply.set_state(me.prison_master().empty() ? 0 : 2);
    reply.set_count(me.captures());
    reply.set_search(0);
    if (const auto master = person(turn, me.prison_master())) {
        reply.set_master(master->name);
        reply.set_figure(master->figure);
    }
    *reply.mutable_target() = shown(turn, me.prison_target(), heldByOther(me.prison_target().uid()));
    return reply;
}

Cmd::PrisonSearch_Response search(Turn& turn) {
    Account& me = turn.me();
    std::vector<int> free;
    for (int k = 0; k < madeUpPeople; ++k)
        if (std::ranges::none_of(me.prison(), [&](const Cell& cell) { return cell.uid() == madeUp(k); })) free.push_back(k);
    const int k = free[size_t(turn.dice(int(free.size())))];
    *me.mutable_prison_target() = cellFor(madeUp(k), person(turn, madeUp(k))->level, k);
    me.mutable_prison_target()->set_since(turn.now() - 600);
    Cmd::PrisonSearch_Response reply;
    reply.set_gold(0);
    reply.set_finalgold(Holdings(me).balance(Gold));
    reply.set_result(1);
    *reply.mutable_target() = shown(turn, me.prison_target(), heldByOther(madeUp(k)));
    return reply;
}

Cmd::PrisonEnter_Response against(Turn& turn, const std::string& uid, int command) {
    openFight(turn.me(), command, 0, uid);
    Cmd::PrisonEnter_Response reply;
    fill(reply, turn, cellFor(uid, 1, 0));
    for (int seat = 0; seat < 5; ++seat) reply.add_seat(seat < reply.hlist_size() ? reply.hlist(seat).id() : 0);
    return reply;
}

Cmd::PrisonEnter_Response enter(Turn& turn) {
    const Account& me = turn.see();
    require(!me.prison_target().uid().empty(), NotYours);
    require(me.captures() < Holdings(turn.me()).vip().prison_arrest_num, UsedUp);
    return against(turn, me.prison_target().uid(), 12204);
}

Cmd::PrisonResult_Response finish(Turn& turn, int won) {
    Account& me = turn.me();
    const std::string opponent = fightOf(me, 12204).opponent();
    Cmd::PrisonResult_Response reply;
    if (const auto one = person(turn, opponent)) addRecord(*me.mutable_prison_records(), *one, Captured, won == 1);
    if (won == 1) {
        me.set_captures(me.captures() + 1);
        (*me.mutable_task_counts())[29]++;
        Cell cell = me.prison_target();
        cell.set_since(turn.now());
        *me.add_prison() = cell;
        while (me.prison_size() > std::max(1, Holdings(me).vip().prison_seats)) me.mutable_prison()->DeleteSubrange(0, 1);
        me.clear_prison_target();
        *reply.mutable_target() = shown(turn, cell, false);
    }
    reply.set_count(me.captures());
    return reply;
}

Cmd::ArenaRecord_List records(Turn& turn) {
    Cmd::ArenaRecord_List reply;
    *reply.mutable_list() = turn.see().prison_records();
    return reply;
}

Cmd::PrisonEnter_Response revolt(Turn& turn) {
    require(!turn.see().prison_master().empty(), DoneAlready);
    return against(turn, turn.see().prison_master(), 12208);
}

Cmd::Prison_Response finishRevolt(Turn& turn, int won) {
    const std::string master = fightOf(turn.see(), 12208).opponent();
    if (const auto one = person(turn, master)) addRecord(*turn.me().mutable_prison_records(), *one, Revolted, won == 1);
    if (won == 1) turn.me().clear_prison_master();
    return look(turn);
}

Cmd::PrisonList_Response release(Turn& turn, const std::string& uid) {
    Account& me = turn.me();
    auto& cells = *me.mutable_prison();
    const auto found = std::ranges::find_if(cells, [&](const Cell& cell) { return cell.uid() == uid; });
    require(found != cells.end(), NotYours);
    const auto one = person(turn, uid);
    payIncome(me, *found, one ? one->name : "");
    cells.erase(found);
    Cmd::PrisonList_Response reply;
    for (const Cell& cell : me.prison()) *reply.add_list() = shown(turn, cell, false);
    return reply;
}

}  // namespace

const std::vector<Command> prisonCommands = {
    {12201, run<look>},          {12202, run<search>},  {12203, run<enter>},  {12204, run<finish>, true},
    {12205, run<records>},       {12207, run<revolt>},  {12208, run<finishRevolt>, true}, {12209, run<release>},
};

}  // namespace server
