// The prison: who is captured earns for his holder, until he revolts or is freed.
#include "server/Commands.h"
#include "server/Fights.h"
#include "server/Mail.h"
#include "server/Records.h"

#include <algorithm>

namespace server {

namespace {

// Runs the capture game. A search stores a target, entering opens a fight, and the result of a won
// fight turns the target into a prisoner; a revolt is a second fight that the prisoner starts
// against his holder. A holding between real players is stored twice, as a cell with the holder
// and as master and end time with the prisoner, and endHolding undoes both sides and mails the
// income. Made-up players have no account here, so whether they are held is worked out from the
// clock. The record kinds are 2, 3 and 4.
enum RecordKind { Captured = 2, Attacked, Revolted };
constexpr int hour = 3600;  // so long is everybody held

// What a player earns for his holder follows from his number.
Cell cellFor(const Person& person) {
    Cell cell;
    cell.set_uid(person.uid);
    // Types run from 1 to 6. Number 1004 leaves 2 when divided by 6 and so gets type 3; at level
    // 30 that means an income of 60.
    cell.set_type(1 + std::atoi(person.uid.c_str()) % 6);
    cell.set_cycle(hour);
    // These pairs of types must match the currencies chosen in payIncome: 1 and 2 gold, 3 and 4
    // honour, 5 and 6 diamonds.
    cell.set_income(cell.type() <= 2 ? 100 * person.level : cell.type() <= 4 ? 2 * person.level : person.level / 2 + 1);
    return cell;
}

// Whose time is up is free, whether or not his master has looked since. Each hour a quarter of the made-up players is held.
int64_t heldUntil(Turn& turn, const std::string& uid) {
    const int64_t hours = turn.now() / hour;
    // At second 7300 two full hours have passed, so made-up player 1 gives (1 + 2) % 4 == 3 and is
    // held until 10800, the end of the running hour. Player 2 gives 0 and is free.
    if (const int k = numberOfMadeUp(uid); k >= 0) return (k + hours) % 4 == 3 ? (hours + 1) * hour : 0;
    const Account* account = turn.see(uid);
    // The stored time may lie in the past, and 0 stands for a player without an account. Callers
    // have to compare it with the present, as isHeld does.
    return account ? account->prison_until() : 0;
}
bool isHeld(Turn& turn, const std::string& uid) { return heldUntil(turn, uid) > turn.now(); }

Cmd::PrisonRole_Response shown(Turn& turn, const Cell& cell) {
    Cmd::PrisonRole_Response role;
    if (const auto one = person(turn, cell.uid(), true)) {
        introduce(role, *one);
        for (const Cmd::Hero& hero : one->heroes) *role.add_hlist() = hero;
    }
    role.set_type(cell.type());
    role.set_cycle(cell.cycle());
    role.set_income(cell.income());
    role.set_timestamp(int(cell.since()));
    return role;
}

Cmd::PrisonRole_Response shownTarget(Turn& turn) {
    // Works on a copy, so the stored target keeps its own start time.
    Cell target = turn.see().prison_target();
    // Since everybody is held for one hour, the start is the end less an hour: held until 10800
    // gives 7200. For a free target the value means nothing, and the state set below tells so.
    target.set_since(heldUntil(turn, target.uid()) - hour);
    Cmd::PrisonRole_Response role = shown(turn, target);
    role.set_state(isHeld(turn, target.uid()));
    return role;
}

// Income goes out as mail instead of straight to the balance, and nothing is sent when nothing was
// earned.
void payIncome(Account& holder, const Cell& cell, const std::string& name) {
    const int earned = rules::prisonIncome(cell.income(), cell.cycle(), Turn::now() - cell.since());
    const rules::ItemSort money = cell.type() <= 2 ? rules::GoldItem : cell.type() <= 4 ? rules::HonourItem : rules::DiamondItem;
    if (earned > 0) sendMail(holder, "牢房收益", name + "为你赚得的收益。", {{Holdings::itemFor(money), earned}});
}

// Every way out of prison leads through here: release, revolt, expiry, a full prison and capture
// by somebody else. Calling it for a pair that does not exist changes nothing.
void endHolding(Turn& turn, const std::string& holder, const std::string& prisoner) {
    // The prisoner is freed only if this holder is still his master. Otherwise a release naming
    // another player's prisoner would set him free.
    if (turn.see(prisoner) && turn.see(prisoner)->prison_master() == holder) turn.of(prisoner).clear_prison_until();
    if (!turn.see(holder)) return;
    auto& cells = *turn.of(holder).mutable_prison();
    const auto cell = std::ranges::find_if(cells, [&](const Cell& one) { return one.uid() == prisoner; });
    // Without a cell there is no income to pay, so a second call cannot pay twice.
    if (cell == cells.end()) return;
    const auto one = person(turn, prisoner);
    // The cell is read here and must not be erased before. A prisoner who can no longer be found
    // still pays, only without a name.
    payIncome(turn.of(holder), *cell, one ? one->name : "");
    cells.erase(cell);
}

// The result is seen from the side of uid, so the two parties of one fight get opposite values.
// Made-up players keep no records.
void addRecord(Turn& turn, const std::string& uid, const std::string& other, RecordKind kind, bool won) {
    const auto one = person(turn, other);
    if (one && turn.see(uid)) server::addRecord(*turn.of(uid).mutable_prison_records(), *one, kind, won);
}

void capture(Turn& turn, const std::string& master, const std::string& prisoner) {
    if (!turn.see(prisoner)) return;
    // The former holder is settled first, because endHolding compares him with the master that the
    // next line overwrites. The new master's cell is not made here; finish adds it.
    endHolding(turn, std::string(turn.see(prisoner)->prison_master()), prisoner);
    turn.of(prisoner).set_prison_master(master);
    turn.of(prisoner).set_prison_until(turn.now() + hour);
}

// Each day begins in the hands of the made-up player next below.
void beCaptured(Turn& turn) {
    if (turn.see().prison_seen()) return;
    // Set before the check below, so a player who is already held uses up this day's capture as
    // well.
    turn.me().set_prison_seen(true);
    if (isHeld(turn, turn.uid())) return;
    for (int k = 0; k < madeUpPeople; ++k)
        if (const auto one = person(turn, madeUp(k)); one->level < turn.see().level()) {
            capture(turn, one->uid, turn.uid());
            return addRecord(turn, turn.uid(), one->uid, Attacked, false);
        }
}

Cmd::Prison_Response look(Turn& turn) {
    // Comes before the state is read, so that a capture made just now shows in this answer.
    beCaptured(turn);
    const Account& me = turn.see();
    Cmd::Prison_Response reply;
    const bool held = isHeld(turn, turn.uid());
    reply.set_state(held ? 2 : 0);
    reply.set_count(me.captures());
    reply.set_search(0);
    if (const auto master = person(turn, held ? me.prison_master() : "")) {
        reply.set_master(master->name);
        reply.set_figure(master->figure);
    }
    *reply.mutable_target() = shownTarget(turn);
    return reply;
}

// Every third one is a real player, if there is any of about the same level.
Cmd::PrisonSearch_Response search(Turn& turn) {
    constexpr int mostLevelsApart = 10;
    Account& me = turn.me();
    std::vector<std::string> real = turn.everyone(), others;
    // At level 30, real players from 20 to 40 remain. Both lists then lose those who already sit
    // in this player's prison, so nobody can be held twice by the same master.
    std::erase_if(real, [&](const std::string& uid) {
        const Account* const one = turn.see(uid);
        return !one || uid == turn.uid() || std::abs(one->level() - me.level()) > mostLevelsApart;
    });
    for (int k = 0; k < madeUpPeople; ++k) others.push_back(madeUp(k));
    for (auto* some : {&real, &others})
        std::erase_if(*some, [&](const std::string& uid) { return std::ranges::count(me.prison(), uid, &Cell::uid) > 0; });
    // The dice are thrown only if a real player is left. The choice is kept in the account, where
    // enter finds its opponent.
    const auto& all = !real.empty() && turn.dice(3) == 0 ? real : others;
    *me.mutable_prison_target() = cellFor(*person(turn, all[size_t(turn.dice(int(all.size())))]));
    Cmd::PrisonSearch_Response reply;
    reply.set_gold(0);
    reply.set_finalgold(Holdings(me).balance(Gold));
    reply.set_result(1);
    *reply.mutable_target() = shownTarget(turn);
    return reply;
}

// The fight is opened under the command that will bring its result, and finish and finishRevolt
// look it up by that same command.
Cmd::PrisonEnter_Response against(Turn& turn, const std::string& uid, int command) {
    const auto opponent = person(turn, uid, true);
    require(opponent.has_value(), NotYours);
    openFight(turn.me(), command, 0, uid);
    Cmd::PrisonEnter_Response reply;
    introduce(reply, *opponent);
    lineUp(reply, *opponent);
    return reply;
}

Cmd::PrisonEnter_Response enter(Turn& turn) {
    // finish raises the count only after a victory, so lost fights do not use up the daily number.
    require(turn.see().captures() < Holdings(turn.me()).vip().prison_arrest_num, UsedUp);
    return against(turn, turn.see().prison_target().uid(), CP_RESULT_PRISON);
}

Cmd::PrisonResult_Response finish(Turn& turn, int won) {
    Account& me = turn.me();
    // Taken from the fight and not from the stored target, which another search may have replaced
    // meanwhile.
    const std::string opponent = fightOf(me, CP_RESULT_PRISON).opponent();
    addRecord(turn, turn.uid(), opponent, Captured, won == 1);
    addRecord(turn, opponent, turn.uid(), Attacked, won != 1);
    Cmd::PrisonResult_Response reply;
    if (won == 1) {
        Holdings own(me);
        own.count(rules::PrisonerTaken);
        // Room is made next by ending the oldest holdings, as new cells are added at the end. With
        // three seats and three prisoners the first one goes. At least one seat is assumed, or the
        // loop would reach for a prisoner in an empty prison.
        me.set_captures(me.captures() + 1);
        while (me.prison_size() >= std::max(1, own.vip().prison_seats)) endHolding(turn, turn.uid(), std::string(me.prison(0).uid()));
        // Has to precede add_prison: if the opponent is still held by this very player, capture
        // removes the old cell, and it must not find the new one.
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
    require(isHeld(turn, turn.uid()), NotYours);
    return against(turn, turn.see().prison_master(), CP_REVOLT_RESULT);
}

// The master comes from the fight, since the holding may have ended while it lasted; endHolding
// then finds nothing to do. The answer is the prison as it looks afterwards.
Cmd::Prison_Response finishRevolt(Turn& turn, int won) {
    const std::string master = fightOf(turn.see(), CP_REVOLT_RESULT).opponent();
    addRecord(turn, turn.uid(), master, Revolted, won == 1);
    addRecord(turn, master, turn.uid(), Attacked, won != 1);
    if (won == 1) endHolding(turn, master, turn.uid());
    return look(turn);
}

Cmd::PrisonList_Response release(Turn& turn, const std::string& uid) {  // he may have freed himself meanwhile
    endHolding(turn, turn.uid(), uid);
    Cmd::PrisonList_Response reply;
    for (const Cell& cell : turn.see().prison()) *reply.add_list() = shown(turn, cell);
    return reply;
}

}  // namespace

void endOldHoldings(Turn& turn) {
    // Collected first, because endHolding erases cells from the very list that is being read.
    std::vector<std::string> over;
    for (const Cell& cell : turn.see().prison())
        if (turn.now() >= cell.since() + cell.cycle()) over.push_back(cell.uid());
    for (const std::string& uid : over) endHolding(turn, turn.uid(), uid);
}

// The two entries with true are those whose functions receive the outcome of a fight.
const std::vector<Command> prisonCommands = {
    {CP_LOAD_PRISON, run<look>}, {CP_SEARCH_PRISON, run<search>}, {CP_ENTER_PRISON, run<enter>},
    {CP_RESULT_PRISON, run<finish>, true}, {CP_TEXT_PRISON, run<records>}, {CP_REVOLT_PRISON, run<revolt>},
    {CP_REVOLT_RESULT, run<finishRevolt>, true}, {CP_RELEASE_PRISON, run<release>},
};

}  // namespace server
