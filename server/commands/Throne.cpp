// The throne: higher with each fight that is won, with heroes hired from friends.
#include "server/Commands.h"
#include "server/Fights.h"
#include "server/People.h"

#include <algorithm>
#include <set>

namespace server {

namespace {

// The number of wins is capped at this, and the ranking begins with as many made-up people.
constexpr int thrones = 19, levelNeeded = 27;

int hirePrice(const Cmd::Hero& hero) { return rules::hireGold(powerOf(hero)); }

// Sums up the throne for its owner. The gold is the price of the heroes in the present team, so it
// is 0 once a fight is over and the team is cleared. The honour is worked out from the wins at
// each call.
Cmd::DevilInfo state(const Account& me) {
    Cmd::DevilInfo info;
    int paid = 0;  // for heroes who are still hired
    for (const Hire& hire : me.throne_team()) paid += hire.gold();
    info.set_state(paid);
    info.set_count(me.throne_tries());
    info.set_refresh(me.throne_resets());
    info.set_honor(throneHonour(me.throne_won()));
    return info;
}

// Serves both sides of a hire: in throne_team the uid is the lender's, in hires it is the
// borrower's. Price and time are fixed here, so a hero who grows stronger later does not change
// what is paid out.
void addHire(google::protobuf::RepeatedPtrField<Hire>& hires, const std::string& uid, const Cmd::Hero& hero) {
    Hire& hire = *hires.Add();
    hire.set_uid(uid);
    hire.set_hero(hero.id());
    hire.set_gold(hirePrice(hero));
    hire.set_time(Turn::now());
}

// A made-up friend takes the strongest hero of the team along, once a day.
void lend(Turn& turn) {
    Account& me = turn.me();
    if (me.hired_today()) return;
    // Set before the checks below, so the turn is used up even when there is no made-up friend or
    // no hero to lend.
    me.set_hired_today(true);
    const auto own = person(turn, turn.uid());
    std::vector<std::string> friends(me.friends().begin(), me.friends().end());
    // Real people have a negative number here and drop out, so that only made-up friends can
    // borrow.
    std::erase_if(friends, [](const std::string& uid) { return numberOfMadeUp(uid) < 0; });
    if (!own || own->heroes.empty() || friends.empty()) return;
    // The check above keeps the list of heroes from being empty, so there is always a hero to
    // point at.
    const auto best = std::ranges::max_element(own->heroes, {}, [](const Cmd::Hero& hero) { return powerOf(hero); });
    addHire(*me.mutable_hires(), friends[size_t(turn.dice(int(friends.size())))], *best);
}

// The loan goes into hires, not into throne_team. It therefore does not change the sum returned
// here, but shows up in income and is paid by collect.
Cmd::DevilInfo load(Turn& turn) {
    lend(turn);
    return state(turn.see());
}

Cmd::Teammate_list teams(Turn& turn) {
    Cmd::Teammate_list reply;
    for (const std::string& uid : turn.see().friends()) {
        const auto one = person(turn, uid);
        // A friend who cannot be found is left out, and the rest of the list still goes out.
        if (!one) continue;
        Cmd::Teammate_Team& team = *reply.add_list();
        team.set_uid(one->uid);
        team.set_rolename(one->name);
        for (const Cmd::Hero& hero : one->heroes) {
            // The two lists run side by side: the power at one place belongs to the hero at the
            // same place.
            team.mutable_teams()->add_list(hero.id());
            team.mutable_teams()->add_flist(powerOf(hero));
        }
        team.mutable_teams()->set_ftcapacity(one->power());
    }
    return reply;
}

// Hires the wanted heroes and opens the fight. The try is counted only in finish, so a player who
// enters again before that keeps the team already paid for.
Cmd::EnterDevil_Response enter(Turn& turn, const Cmd::EnterDevil_Request& wanted) {
    Account& me = turn.me();
    Holdings own(me);
    require(me.level() >= levelNeeded, NotYetOpen);
    // One fight is allowed until reset sets the tries back to 0.
    require(me.throne_tries() < 1, UsedUp);
    require(wanted.tlist_size() <= 4, Malformed);
    std::set<std::string> lenders;
    Cmd::EnterDevil_Response reply;
    int gold = 0;
    for (const Cmd::Teammate_Hero& hired : wanted.tlist()) {
        // The lender must be a friend, and insert fails on a uid that came before, so one request
        // can take only one hero from each friend.
        require(std::ranges::find(me.friends(), hired.uid()) != me.friends().end() && lenders.insert(hired.uid()).second, NotYours);
        const auto lender = person(turn, hired.uid());
        require(lender.has_value(), NotYours);
        const auto hero = std::ranges::find_if(lender->heroes, [&](const Cmd::Hero& one) { return one.id() == hired.heroid(); });
        require(hero != lender->heroes.end(), NotYours);
        *reply.add_hlist() = *hero;
        const auto isSame = [&](const Hire& one) { return one.uid() == hired.uid() && one.hero() == hired.heroid(); };
        // A hero still in the team from an earlier entry is listed in the reply but costs nothing
        // again. With one such hero and a new one at 30 gold, the sum is 30.
        if (std::ranges::any_of(me.throne_team(), isSame)) continue;
        gold += hirePrice(*hero);
        addHire(*me.mutable_throne_team(), hired.uid(), *hero);
        // The lender's side is written only if there is an account for that uid. It holds the
        // borrower's uid and the same price, which collect pays out later.
        if (turn.see(hired.uid())) addHire(*turn.of(hired.uid()).mutable_hires(), turn.uid(), *hero);
    }
    own.pay(Gold, gold);
    // Opened under the same code by which finish looks it up.
    openFight(me, CP_RESULT_DEVIL, 0);
    reply.set_gold(gold);
    reply.set_finalgold(own.balance(Gold));
    return reply;
}

Cmd::ResultDevil_Response finish(Turn& turn, const Cmd::ResultArena_Request& told) {
    Account& me = turn.me();
    Holdings own(me);
    // Looked up before anything is counted or cleared, so the steps below belong to a fight that
    // enter opened.
    fightOf(me, CP_RESULT_DEVIL);
    // A lost fight also uses up the try and the team. Only the wins and the reward depend on the
    // result.
    me.set_throne_tries(me.throne_tries() + 1);
    me.clear_throne_team();
    own.count(rules::ThroneFought);
    Cmd::ResultDevil_Response reply;
    if (told.result() == 1) {
        // Wins stop at the top: 18 becomes 19, and 19 stays 19. The reward is that of the honour
        // reached after this win, so a winner at the top gets the top reward again.
        me.set_throne_won(std::min(thrones, me.throne_won() + 1));
        const auto title = tables().getConfigtab_reward_rank_sysDataST(throneHonour(me.throne_won()));
        own.earn(Gold, title.gold_reward);
        own.earn(Diamonds, title.diamond_reward);
        reply.set_gold(title.gold_reward);
        reply.set_token(title.diamond_reward);
    }
    // Read after the reward is added, so the player sees the new balances.
    reply.set_finalgold(own.balance(Gold));
    reply.set_finaltoken(own.balance(Diamonds));
    *reply.mutable_udevil() = state(me);
    return reply;
}

// Only shows the hires and leaves them in place. One whose borrower cannot be found is missing
// here, yet its gold is still part of what collect pays.
Cmd::Hire_list income(Turn& turn) {
    Cmd::Hire_list reply;
    for (const Hire& hire : turn.see().hires()) {
        const auto one = person(turn, hire.uid());
        if (!one) continue;
        Cmd::Hire_role& role = *reply.add_list();
        introduce(role, *one);
        role.set_honor(one->honour);
        role.set_heroid(hire.hero());
        role.set_gold(hire.gold());
        role.set_timestamp(int(hire.time()));
    }
    return reply;
}

Cmd::ConsumeItem collect(Turn& turn) {
    Account& me = turn.me();
    Holdings own(me);
    int gold = 0;
    // Added up before the list is cleared. A second call finds no hires and pays 0.
    for (const Hire& hire : me.hires()) gold += hire.gold();
    me.clear_hires();
    own.earn(Gold, gold);
    Cmd::ConsumeItem reply;
    reply.set_id(Gold);
    reply.set_num(gold);
    reply.set_final(own.balance(Gold));
    return reply;
}

Cmd::Simple_ArenaRole_List ranking(Turn& turn) {
    std::vector<Person> all;
    // Each of these names must be known to person, because the result is used without a check.
    for (int k = 0; k < thrones; ++k) all.push_back(*person(turn, madeUp(k)));
    for (const std::string& uid : turn.everyone())
        if (const auto one = person(turn, uid); one && one->honour > 0) all.push_back(*one);
    // Highest honour first. The sort is stable, so among equals the made-up people, who were added
    // first, stay ahead of the accounts added after them.
    std::ranges::stable_sort(all, std::greater<>(), &Person::honour);
    Cmd::Simple_ArenaRole_List reply;
    for (const Person& one : all)
        if (reply.list_size() < 50) *reply.add_list() = rankedRole(one, one.honour);
    return reply;
}

Cmd::ResetArena_Response reset(Turn& turn) {
    Account& me = turn.me();
    Holdings own(me);
    require(me.throne_tries() > 0, NothingToReset);
    require(me.throne_resets() < own.vip().reset_throne_times, UsedUp);
    // Taken from the resets before this one: the first costs payGem(0), the second payGem(1). The
    // count sent back is the one after it.
    const int price = rules::payGem(me.throne_resets());
    me.set_throne_tries(0);
    me.set_throne_resets(me.throne_resets() + 1);
    return payReset(own, price, me.throne_resets());
}

}  // namespace

const std::vector<Command> throneCommands = {
    {CP_LOAD_DEVIL, run<load>}, {CP_LOAD_TEAMMATE, run<teams>}, {CP_ENTER_DEVIL, run<enter>},
    {CP_RESULT_DEVIL, run<finish>, true}, {CP_LOAD_COMMISSION, run<income>}, {CP_RECEIVE_COMMISSION, run<collect>},
    {CP_RANK_DEVIL, run<ranking>}, {CP_RESET_DEVIL, run<reset>},
};

}  // namespace server
