// What whoever started the server may do, one line each: gifts, payments, words, the clock.
#include "server/Day.h"
#include "server/Game.h"
#include "server/Holdings.h"
#include "server/Social.h"

#include <algorithm>
#include <sstream>

namespace server {

namespace {

using Words = std::istringstream;

// Skips the blanks before the text and keeps those within it. With nothing left on the line the
// result is empty.
std::string restOf(Words& words) {
    std::string text;
    std::getline(words >> std::ws, text);
    return text;
}

// Each answers whether it understood the rest of the line.
bool moveClock(Turn& turn, Words& words) {
    // A hundred years of 366 days, in seconds. This is more than 32 bits with a sign can hold,
    // hence the LL.
    constexpr int64_t most = 100LL * 366 * 24 * 3600;
    int64_t seconds = 0;
    // The plus is only looked at, and the extraction then reads it as the sign of the number.
    // "3600" and "-5" are refused, so the clock goes forward only.
    if ((words >> std::ws).peek() != '+' || !(words >> seconds) || seconds < 0 || seconds > most) return false;
    // Shifts add up: +60 twice makes 120. The limit above holds for one command, not for the sum.
    turn.changeRealm().set_clock_shift(turn.realm().clock_shift() + seconds);
    return true;
}

bool say(Turn& turn, Words& words) { return sayToAll(turn, *person(turn, madeUp(0)), restOf(words)), true; }
bool tell(Turn& turn, Words& words) { return sayTo(turn, turn.uid(), *person(turn, madeUp(0)), restOf(words)), true; }
// Only queues the message; Game::console ends the sessions after it has recognised this function.
bool kick(Turn& turn, Words&) { return turn.pushes.push_back({turn.uid(), CP_KICKOUT, ""}), true; }

bool give(Turn& turn, Words& words) {
    int item = 0, count = 0;
    const bool read(words >> item >> count);
    // The number alone decides which table must know the item and how many may be given at once.
    const bool isPiece = item >= rules::firstEquipment;
    const bool known = isPiece ? tables().equipbase_sys.has(item) : tables().item_base_sys.has(item);
    if (!read || !known || count < 1 || count > (isPiece ? 1000 : 1'000'000)) return false;
    Cmd::BuItem gift;
    Holdings(turn.me()).give(item, count, gift.mutable_list());
    gift.set_id(101);
    gift.set_final(0);
    // The reply is built by a function from the account handed to it, so the counts told fit that
    // account. It holds its own copy of the gift, which it changes.
    turn.pushes.push_back({turn.uid(), CP_GRANT_ITEM, "", [gift](Account me) mutable {
        for (Cmd::Item& one : *gift.mutable_list()) one.set_num(Holdings(me).told(one.tid(), one.num()));
        return gift.SerializeAsString();
    }});
    return true;
}

bool pay(Turn& turn, Words& words) {
    int offerId = 0;
    if (!(words >> offerId) || !tables().charge_database.has(offerId)) return false;
    const auto offer = tables().getConfigtab_charge_databaseDataST(offerId);
    Account& me = turn.me();
    Holdings own(me);
    int& bought = (*me.mutable_purchases())[offerId];
    // The entry starts at 0, so the first purchase of an offer gets additional_num. From the
    // second on it is next_additional_num, provided charge_times is at least 1; otherwise the
    // first bonus is paid again.
    const bool again = bought++ > 0 && offer.charge_times >= 1;
    own.earn(Diamonds, offer.charge_num + (again ? offer.next_additional_num : offer.additional_num));
    me.set_recharged(me.recharged() + offer.rmb_demand);
    me.set_recharged_today(me.recharged_today() + offer.rmb_demand);
    me.set_largest_recharge(std::max(me.largest_recharge(), offer.rmb_demand));
    me.set_payments(me.payments() + 1);
    me.set_vip_progress(me.vip_progress() + 10 * offer.rmb_demand);
    for (const int id : tables().vip_sys.ids()) {
        const auto row = tables().getConfigtab_vip_sysDataST(id);
        // The larger value wins, so the level never falls and the order of the rows does not
        // matter.
        if (me.vip_progress() >= row.charge_demand) me.set_vip(std::max(me.vip(), row.vip_level));
    }
    turn.pushes.push_back({turn.uid(), CP_RECHARGE, "", [money = offer.rmb_demand](Account me) {
        Cmd::Recharge told;
        told.set_viplv(me.vip());
        told.set_viptub(me.vip_progress());
        told.set_diamond(Holdings(me).balance(Diamonds));
        told.set_rechargecount(me.payments());
        told.set_rechargenow(money);
        return told.SerializeAsString();
    }});
    return true;
}

bool apply(Turn& turn, Words&) {
    const auto knows = [&](const std::string& uid) {
        const Account& me = turn.see();
        return std::ranges::count(me.friends(), uid) + std::ranges::count(me.applications(), uid) > 0;
    };
    // Starts at a random made-up player and goes on, round the end, to the first who is neither
    // friend nor applicant. If all are known, it stops after one round, back where it began.
    int k = turn.dice(madeUpPeople);
    for (int tries = 0; tries < madeUpPeople && knows(madeUp(k)); ++tries) k = (k + 1) % madeUpPeople;
    addApplication(turn, turn.uid(), *person(turn, madeUp(k)));
    return true;
}

// The player's own; the game learns it at the next login.
bool setLevel(Turn& turn, Words& words) {
    int level = 0;
    // A level without a row of its own, seen by a negative id, is refused.
    if (!(words >> level) || rules::levelRow(level).id < 0) return false;
    turn.me().set_level(level);
    turn.me().set_experience(0);
    return true;
}

bool trainHeroes(Turn& turn, Words& words) {
    int level = 0;
    // Heroes may not pass their player, so "level" has to come before "heroes" for a higher one.
    if (!(words >> level) || level < 1 || level > turn.see().level()) return false;
    for (Cmd::Hero& hero : *turn.me().mutable_heroes()) hero.set_level(level);
    return true;
}

bool winStages(Turn& turn, Words& words) {  // the campaign up to there, each today and with all stars
    int last = 0;
    if (!(words >> last) || !tables().checkpoints_sys.has(last)) return false;
    for (const int id : tables().checkpoints_sys.ids()) {
        const int type = tables().getConfigtab_checkpoints_sysDataST(id).checkpoint_type;
        // The bound is by id, and stages of types other than 1 and 2 are left alone even if last
        // is one of them.
        if (id > last || (type != 1 && type != 2)) continue;
        auto& stage = (*turn.me().mutable_stages())[id];
        stage.set_stars(3);
        stage.set_tries(1);
    }
    return true;
}

// forAccount decides whether the second word is read as an account before act gets the rest of the
// line; form is shown when act refuses.
const struct Line {
    const char *name, *form;
    bool forAccount;
    bool (*act)(Turn&, Words&);
} lines[] = {
    {"give", "give <account> <row id> <count>", true, give}, {"pay", "pay <account> <offer id>", true, pay},
    {"tell", "tell <account> <text>", true, tell},           {"apply", "apply <account>", true, apply},
    {"level", "level <account> <level>", true, setLevel},    {"heroes", "heroes <account> <level>", true, trainHeroes},
    {"won", "won <account> <stage>", true, winStages},
    {"kick", "kick <account>", true, kick},                  {"say", "say <text>", false, say},
    {"time", "time +<seconds>", false, moveClock},
};

}  // namespace

// Finds the command, then the account, and runs it in a Turn of its own. The changes are kept and
// the messages handed out only after act has agreed.
std::string Game::console(const std::string& text, std::vector<Push>& pushes) {
    Words words(text);
    std::string name, account;
    words >> name;
    const auto line = std::ranges::find(lines, name, &Line::name);
    if (line == std::end(lines)) return "error: kick, give, level, heroes, won, say, tell, pay, apply, time, quit";
    if (line->forAccount) words >> account;
    // The word may be a uid or a name: it is tried as a uid first, then looked up. An empty uid
    // means that no account was found, or that the command needs none.
    const std::string uid = !line->forAccount ? "" : m_store.account(account) ? account : m_store.uidOf(account);
    if (line->forAccount && uid.empty()) return "error: no such account";
    Turn turn(m_store, uid, isHere);
    // Must come before the command: otherwise the next change of day would clear what it counts
    // for today, such as recharged_today after "pay".
    if (line->forAccount) changeDay(turn);
    // A refused line leaves here, before keep, and pushes stays as the caller gave it.
    if (!line->act(turn, words)) return std::string("error: ") + line->form;
    if (line->act == kick) m_store.endSessions(uid);
    turn.keep();
    pushes = std::move(turn.pushes);
    return "ok";
}

}  // namespace server
