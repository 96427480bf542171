/*
 * Runs each command as one turn. Game::answer finds the command, brings the account up to date,
 * lets the command work and reaches turn.keep only if nothing refused; a refusal leaves just its
 * status. Game::enter maps a login to its user id and, for a new login, builds a starting account
 * and saves it together with the shared realm.
 */
#include "server/Game.h"

#include "config/rules/Names.h"
#include "server/Commands.h"
#include "server/Day.h"
#include "server/Mail.h"
#include "server/Records.h"

namespace server {

namespace {

const Command* findCommand(int id) {
    // Built on the first call and not changed afterwards, so the pointers returned stay valid.
    // Should two areas list the same id, the later one wins.
    static const std::map<int, Command> all = [] {
        std::map<int, Command> byId;
        for (const auto* area : {&roleCommands, &heroCommands, &itemCommands, &campaignCommands, &towerCommands,
                                 &dailyCommands, &goalCommands, &shopCommands, &arenaCommands, &prisonCommands, &throneCommands,
                                 &bossCommands, &socialCommands})
            for (const Command& one : *area) byId[one.id] = one;
        return byId;
    }();
    const auto found = all.find(id);
    return found == all.end() ? nullptr : &found->second;
}

std::string freeName(Turn& turn) {
    std::string name;
    int tries = 100;  // the table may know too few
    do {
        const unsigned surname = engine::randomNumber(), given = engine::randomNumber();
        name = rules::playerName(surname, given, engine::randomNumber());
    } while (--tries > 0 && isNameTaken(turn, name));
    // If all 100 draws were taken, the last one is used all the same.
    return name;
}

Account newAccount(const std::string& login, const std::string& uid, const std::string& name) {
    Account account;
    account.set_login(login);
    account.set_uid(uid);
    account.set_name(name);
    account.set_figure(12400);
    account.set_level(1);
    account.set_energy_time(Turn::now());
    const auto rows = tables().player_initial_data.ids();
    const auto start = tables().getConfigtab_player_initial_dataDataST(rows.empty() ? 0 : rows.front());
    if (start.city_level > 0) account.set_level(start.city_level);
    account.set_vip(start.vip_level);
    Holdings own(account);
    own.earn(Gold, start.gold_num);
    own.earn(Diamonds, start.diamond_num);
    // Needs the level set above, because the limit comes from that level's row.
    account.set_energy(own.level().energy_limit);
    for (const int hero : numbersOf(start.hero_id)) own.addHero(hero);
    // The team gets five places whatever the table says; 0 fills the empty ones. Three heroes give
    // three ids and two zeros.
    for (int place = 0; place < 5; ++place) account.add_team(place < account.heroes_size() ? account.heroes(place).id() : 0);
    own.give(pairsOf(start.bag_item_data), nullptr);
    own.give(pairsOf(start.bag_equip_data), nullptr);
    account.set_next_gold_draw(Turn::now());
    account.set_next_diamond_draw(Turn::now());
    for (const int friendly : {50, 56}) account.add_friends(madeUp(friendly));
    sendMail(account, "欢迎来到晨光谷", "旅途愉快，这些东西请收下。", {{100101, 5}, {100110, 1000}});
    sendMail(account, "城里的消息", "酒馆每天都有免费招募，别忘了去看看。", {});
    return account;
}

}  // namespace

std::string Game::enter(const std::string& login) {
    if (const std::string known = m_store.uidOf(login); !known.empty()) return known;
    Store::Changes changes;
    Realm realm = m_store.realm();
    // Made-up people go onto an empty ladder first, so the first account starts below them.
    if (realm.ladder_size() == 0)
        for (int k = 0; k < madeUpPeople; ++k) realm.add_ladder(madeUp(k));
    // With nothing stored yet the number is 100001, and 100002 is kept for the next account.
    const int number = std::max(realm.next_account(), 100001);
    realm.set_next_account(number + 1);
    const std::string uid = std::to_string(number);
    realm.add_ladder(uid);
    Turn turn(m_store, uid, isHere);
    changes.accounts[uid] = newAccount(login, uid, freeName(turn));
    // Account, number and ladder entry go into one save, since each refers to the others.
    changes.realm = std::move(realm);
    m_store.save(std::move(changes));
    return uid;
}

Answer Game::answer(const std::string& uid, int id, const std::string& request) {
    Answer answer;
    Turn turn(m_store, uid, isHere);
    try {
        const Command* command = findCommand(id);
        require(command, Malformed);
        // These three steps come before the command, so that it sees today's counters and present
        // energy.
        changeDay(turn);
        endOldHoldings(turn);
        Holdings(turn.me()).tickEnergy(turn.now());
        const Account& me = turn.see();
        // A result sent twice, perhaps because the reply got lost, gets the stored reply again and
        // is not paid a second time. This holds only for the latest paid result and while no new
        // fight is open.
        if (command->endsFight && !me.has_fight() && me.paid().command() == id && me.paid().request() == request) {
            answer.body = me.paid().reply();
            return answer;
        }
        answer.body = command->answer(turn, request);
        if (command->endsFight) {
            // Only after the command has run, as it may still need the open fight.
            turn.me().clear_fight();
            PaidResult& paid = *turn.me().mutable_paid();
            paid.set_command(id);
            paid.set_request(request);
            paid.set_reply(answer.body);
        }
        turn.keep();
        answer.pushes = std::move(turn.pushes);
    } catch (const Refusal& refusal) {
        answer.status = refusal.status;
        answer.body.clear();
    }
    return answer;
}

}  // namespace server
