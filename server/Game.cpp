#include "server/Game.h"

#include "app/StrSplit.h"
#include "engine/outside.h"
#include "engine/words.h"
#include "server/Commands.h"
#include "server/Day.h"
#include "server/Mail.h"
#include "server/People.h"

#include <sstream>

namespace server {

namespace {

const Command* findCommand(int id) {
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

Account newAccount(const std::string& login, const std::string& uid) {
    Account account;
    account.set_login(login);
    account.set_uid(uid);
    account.set_name(login.substr(0, 8));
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
    account.set_energy(own.level().energy_limit);
    for (const int hero : numbersOf(start.hero_id)) own.addHero(hero);
    for (int place = 0; place < 5; ++place) {
        const int hero = place < account.heroes_size() ? account.heroes(place).id() : 0;
        account.add_team(hero);
        account.add_defence(hero);
    }
    own.give(rewardsOf(start.bag_item_data), nullptr);
    own.give(rewardsOf(start.bag_equip_data), nullptr);
    account.set_next_gold_draw(Turn::now());
    account.set_next_diamond_draw(Turn::now());
    for (const int friendly : {0, 1}) account.add_friends(madeUp(friendly));
    sendMail(account, "欢迎来到晨光谷", "旅途愉快，这些东西请收下。", {{100101, 5}, {100110, 1000}});
    sendMail(account, "城里的消息", "酒馆今天第一次招募免费，别忘了去看看。", {});

    std::set<int> follow;  // what another task leads to waits
    const auto tasks = tables().task_sys.ids();
    for (const int id : tasks)
        for (const int next : numbersOf(tables().getConfigtab_task_sysDataST(id).task_postpose_id)) follow.insert(next);
    for (const int id : tasks)
        if (tables().getConfigtab_task_sysDataST(id).task_type != 0 && !follow.contains(id)) account.add_tasks(id);
    return account;
}

}  // namespace

std::string Game::enter(const std::string& login) {
    if (const std::string known = m_store.uidOf(login); !known.empty()) return known;
    Store::Changes changes;
    Realm realm = m_store.realm();
    if (realm.ladder_size() == 0)
        for (int k = 0; k < madeUpPeople; ++k) realm.add_ladder(madeUp(k));
    const int number = std::max(realm.next_account(), 100001);
    realm.set_next_account(number + 1);
    const std::string uid = std::to_string(number);
    realm.add_ladder(uid);
    changes.accounts[uid] = newAccount(login, uid);
    changes.realm = std::move(realm);
    m_store.save(std::move(changes));
    return uid;
}

Answer Game::answer(const std::string& uid, int id, const std::string& request) {
    Answer answer;
    Turn turn(m_store, uid);
    try {
        const Command* command = findCommand(id);
        require(command, Malformed);
        changeDay(turn);
        Holdings(turn.me()).tickEnergy(turn.now());
        const Account& me = turn.see();
        if (command->endsFight && !me.has_fight() && me.paid().command() == id && me.paid().request() == request) {
            answer.body = me.paid().reply();
            return answer;
        }
        answer.body = command->answer(turn, request);
        if (command->endsFight) {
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

std::string Game::console(const std::string& line, std::vector<Push>& pushes) try {
    std::istringstream words(line);
    std::string what, who;
    words >> what;
    if (what == "time") {
        std::string shift;
        words >> shift;
        if (!shift.starts_with("+")) return "error: time +<seconds>";
        Store::Changes changes;
        changes.realm = m_store.realm();
        changes.realm->set_clock_shift(changes.realm->clock_shift() + std::atoll(shift.c_str() + 1));
        m_store.save(std::move(changes));
        return "ok";
    }
    if (what == "say") {
        std::string text;
        std::getline(words >> std::ws, text);
        Cmd::TalkBroad talk;
        talk.set_type(1);
        talk.set_name("晨光谷");
        talk.set_text(text);
        talk.set_timestamp(int(Turn::now()));
        pushes.push_back({"", 12604, talk.SerializeAsString()});
        return "ok";
    }
    words >> who;
    const std::string uid = m_store.uidOf(who);
    if (uid.empty()) return "error: no such account";
    Turn turn(m_store, uid);
    Account& account = turn.me();
    Holdings own(account);
    if (what == "kick") {
        m_store.endSessions(uid);
        pushes.push_back({uid, 11003, ""});
        return "ok";
    }
    if (what == "give") {
        int item = 0, count = 0;
        words >> item >> count;
        const bool known = item >= 300001 ? tables().equipbase_sys.has(item) : tables().item_base_sys.has(item);
        if (!known || count < 1 || count > 1000000) return "error: give <account> <row id> <count>";
        const auto& pieces = account.pieces();
        const bool again = std::any_of(pieces.begin(), pieces.end(), [&](const Piece& one) { return one.tid() == item; });
        Cmd::BuItem gift;
        own.give(item, count, gift.mutable_list());
        gift.set_id(again ? 0 : 101);
        gift.set_final(again ? own.balance(Gold) : 0);
        turn.push(uid, 11402, gift, true);
    } else if (what == "pay") {
        int offerId = 0;
        words >> offerId;
        const auto offer = tables().getConfigtab_charge_databaseDataST(offerId);
        if (offer.id != offerId) return "error: no such offer";
        int& bought = (*account.mutable_purchases())[offerId];
        const bool again = bought > 0 && offer.charge_times >= 1;
        own.earn(Diamonds, offer.charge_num + (again ? offer.next_additional_num : offer.additional_num));
        ++bought;
        account.set_recharged(account.recharged() + offer.rmb_demand);
        account.set_recharged_today(account.recharged_today() + offer.rmb_demand);
        account.set_largest_recharge(std::max(account.largest_recharge(), offer.rmb_demand));
        account.set_payments(account.payments() + 1);
        account.set_vip_progress(account.vip_progress() + 10 * offer.rmb_demand);
        for (const int id : tables().vip_sys.ids()) {
            const auto row = tables().getConfigtab_vip_sysDataST(id);
            if (row.vip_level > account.vip() && row.charge_demand > 0 && account.vip_progress() >= row.charge_demand)
                account.set_vip(row.vip_level);
        }
        Cmd::Recharge told;
        told.set_viplv(account.vip());
        told.set_viptub(account.vip_progress());
        told.set_diamond(own.balance(Diamonds));
        told.set_rechargecount(account.payments());
        told.set_rechargenow(offer.rmb_demand);
        turn.push(uid, 22001, told, true);
    } else if (what == "apply") {
        const auto applicant = person(turn, madeUp(Turn::dice(madeUpPeople)));
        account.add_applications(applicant->uid);  // the push delivers it
        turn.push(uid, 23003, simpleRole(*applicant));
    } else if (what == "tell") {
        std::string text;
        std::getline(words >> std::ws, text);
        const auto speaker = person(turn, madeUp(0));
        Cmd::TalkBroad talk;
        talk.set_type(2);
        talk.set_uid(speaker->uid);
        talk.set_name(speaker->name);
        talk.set_figure(speaker->figure);
        talk.set_text(text);
        talk.set_timestamp(int(Turn::now()));
        turn.push(uid, 12604, talk);
    } else {
        return "error: kick, give, say, tell, pay, apply, time, quit";
    }
    turn.keep();
    for (Push& push : turn.pushes) pushes.push_back(std::move(push));
    return "ok";
} catch (const Refusal& refusal) {
    return "error: " + std::to_string(refusal.status);
}

}  // namespace server
