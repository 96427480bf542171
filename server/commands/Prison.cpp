// The prison: who is captured earns for his holder, until he revolts or is freed.
#include "server/Commands.h"
#include "server/Fights.h"
#include "server/Mail.h"
#include "server/Records.h"

#include <algorithm>

namespace server {

namespace {

enum RecordKind { Captured = 2, Attacked, Revolted };

// What a player earns for his holder follows from his number.
Cell cellFor(const Person& person) {
    Cell cell;
    cell.set_uid(person.uid);
    cell.set_type(1 + std::atoi(person.uid.c_str()) % 6);
    cell.set_cycle(3600);
    cell.set_income(cell.type() <= 2 ? 100 * person.level : cell.type() <= 4 ? 2 * person.level : person.level / 2 + 1);
    return cell;
}

bool isHeld(Turn& turn, const std::string& uid) {
    if (const int k = numberOfMadeUp(uid); k >= 0) return k % 4 == 3;
    const Account* account = turn.see(uid);
    return account && !account->prison_master().empty();
}

Cmd::PrisonRole_Response shown(Turn& turn, const Cell& cell, bool heldByOther = false) {
    Cmd::PrisonRole_Response role;
    if (const auto one = person(turn, cell.uid())) {
        introduce(role, *one);
        for (const Cmd::Hero& hero : one->heroes) *role.add_hlist() = hero;
    }
    role.set_type(cell.type());
    role.set_cycle(cell.cycle());
    role.set_income(cell.income());
    role.set_state(heldByOther);
    role.set_timestamp(int(cell.since()));
    return role;
}

void payIncome(Account& holder, const Cell& cell, const std::string& name) {
    const int earned = rules::prisonIncome(cell.income(), cell.cycle(), Turn::now() - cell.since());
    const rules::ItemSort money = cell.type() <= 2 ? rules::GoldItem : cell.type() <= 4 ? rules::HonourItem : rules::DiamondItem;
    if (earned > 0) sendMail(holder, "牢房收益", name + "为你赚得的收益。", {{Holdings::itemFor(money), earned}});
}

void endHolding(Turn& turn, const std::string& holder, const std::string& prisoner) {
    if (turn.see(prisoner) && turn.see(prisoner)->prison_master() == holder) turn.of(prisoner).clear_prison_master();
    if (!turn.see(holder)) return;
    auto& cells = *turn.of(holder).mutable_prison();
    const auto cell = std::ranges::find_if(cells, [&](const Cell& one) { return one.uid() == prisoner; });
    if (cell == cells.end()) return;
    const auto one = person(turn, prisoner);
    payIncome(turn.of(holder), *cell, one ? one->name : "");
    cells.erase(cell);
}

void endOldHoldings(Turn& turn) {
    std::vector<std::string> over;
    for (const Cell& cell : turn.see().prison())
        if (turn.now() >= cell.since() + cell.cycle()) over.push_back(cell.uid());
    for (const std::string& uid : over) endHolding(turn, turn.uid(), uid);
}

void addRecord(Turn& turn, const std::string& uid, const std::string& other, RecordKind kind, bool won) {
    const auto one = person(turn, other);
    if (one && turn.see(uid)) server::addRecord(*turn.of(uid).mutable_prison_records(), *one, kind, won);
}

void capture(Turn& turn, const std::string& master, const std::string& prisoner) {
    if (!turn.see(prisoner)) return;
    endHolding(turn, std::string(turn.see(prisoner)->prison_master()), prisoner);
    turn.of(prisoner).set_prison_master(master);
}

// Each day begins in the hands of the made-up player next below.
void beCaptured(Turn& turn) {
    if (turn.see().prison_seen()) return;
    turn.me().set_prison_seen(true);
    if (const std::string& master = turn.see().prison_master(); !master.empty() && numberOfMadeUp(master) < 0) return;
    for (int k = 0; k < madeUpPeople; ++k)
        if (const auto one = person(turn, madeUp(k)); one->level < turn.see().level()) {
            capture(turn, one->uid, turn.uid());
            return addRecord(turn, turn.uid(), one->uid, Attacked, false);
        }
}

Cmd::Prison_Response look(Turn& turn) {
    beCaptured(turn);
    endOldHoldings(turn);
    const Account& me = turn.see();
    Cmd::Prison_Response reply;
    reply.set_state(me.prison_master().empty() ? 0 : 2);
    reply.set_count(me.captures());
    reply.set_search(0);
    if (const auto master = person(turn, me.prison_master())) {
        reply.set_master(master->name);
        reply.set_figure(master->figure);
    }
    *reply.mutable_target() = shown(turn, me.prison_target(), isHeld(turn, me.prison_target().uid()));
    return reply;
}

Cmd::PrisonSearch_Response search(Turn& turn) {
    Account& me = turn.me();
    std::vector<std::string> free = turn.everyone();
    for (int k = 0; k < madeUpPeople; ++k) free.push_back(madeUp(k));
    std::erase_if(free, [&](const std::string& uid) {
        return uid == turn.uid() || std::ranges::any_of(me.prison(), [&](const Cell& cell) { return cell.uid() == uid; });
    });
    const std::string& found = free[size_t(turn.dice(int(free.size())))];
    const bool held = isHeld(turn, found);
    Cell& target = *me.mutable_prison_target();
    target = cellFor(*person(turn, found));
    if (held) target.set_since(turn.now() - 600);
    Cmd::PrisonSearch_Response reply;
    reply.set_gold(0);
    reply.set_finalgold(Holdings(me).balance(Gold));
    reply.set_result(1);
    *reply.mutable_target() = shown(turn, target, held);
    return reply;
}

Cmd::PrisonEnter_Response against(Turn& turn, const std::string& uid, int command) {
    const auto opponent = person(turn, uid);
    require(opponent.has_value(), NotYours);
    openFight(turn.me(), command, 0, uid);
    Cmd::PrisonEnter_Response reply;
    introduce(reply, *opponent);
    lineUp(reply, *opponent);
    return reply;
}

Cmd::PrisonEnter_Response enter(Turn& turn) {
    require(turn.see().captures() < Holdings(turn.me()).vip().prison_arrest_num, UsedUp);
    return against(turn, turn.see().prison_target().uid(), CP_RESULT_PRISON);
}

Cmd::PrisonResult_Response finish(Turn& turn, int won) {
    Account& me = turn.me();
    const std::string opponent = fightOf(me, CP_RESULT_PRISON).opponent();
    addRecord(turn, turn.uid(), opponent, Captured, won == 1);
    addRecord(turn, opponent, turn.uid(), Attacked, won != 1);
    Cmd::PrisonResult_Response reply;
    if (won == 1) {
        Holdings own(me);
        own.count(rules::PrisonerTaken);
        me.set_captures(me.captures() + 1);
        while (me.prison_size() >= std::max(1, own.vip().prison_seats)) endHolding(turn, turn.uid(), std::string(me.prison(0).uid()));
        capture(turn, turn.uid(), opponent);
        Cell& cell = *me.add_prison();
        cell = cellFor(*person(turn, opponent));
        cell.set_since(turn.now());
        me.clear_prison_target();
        *reply.mutable_target() = shown(turn, cell);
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
    return against(turn, turn.see().prison_master(), CP_REVOLT_RESULT);
}

Cmd::Prison_Response finishRevolt(Turn& turn, int won) {
    const std::string master = fightOf(turn.see(), CP_REVOLT_RESULT).opponent();
    addRecord(turn, turn.uid(), master, Revolted, won == 1);
    addRecord(turn, master, turn.uid(), Attacked, won != 1);
    if (won == 1) endHolding(turn, master, turn.uid());
    return look(turn);
}

Cmd::PrisonList_Response release(Turn& turn, const std::string& uid) {
    require(std::ranges::any_of(turn.see().prison(), [&](const Cell& cell) { return cell.uid() == uid; }), NotYours);
    endHolding(turn, turn.uid(), uid);
    Cmd::PrisonList_Response reply;
    for (const Cell& cell : turn.see().prison()) *reply.add_list() = shown(turn, cell);
    return reply;
}

}  // namespace

const std::vector<Command> prisonCommands = {
    {CP_LOAD_PRISON, run<look>}, {CP_SEARCH_PRISON, run<search>}, {CP_ENTER_PRISON, run<enter>},
    {CP_RESULT_PRISON, run<finish>, true}, {CP_TEXT_PRISON, run<records>}, {CP_REVOLT_PRISON, run<revolt>},
    {CP_REVOLT_RESULT, run<finishRevolt>, true}, {CP_RELEASE_PRISON, run<release>},
};

}  // namespace server
