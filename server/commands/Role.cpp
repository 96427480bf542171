// The player: log-in, name, energy, gold for diamonds, payments.
#include "engine/words.h"
#include "server/Commands.h"
#include "server/Day.h"
#include "server/Names.h"
#include "server/People.h"

namespace server {

namespace {

// Answers requests about the player himself: the data at log-in, name and figure, energy and gold
// for diamonds, the progress of the guide, and the state shown in the city. Each function works
// directly on the account and reads its answer back from there, except storeGuide, which returns
// what it was sent. Purchases take their price from the number of earlier ones, so that number is
// raised only after the price is known. countLogin runs before any field is filled in, so the
// answer already holds its changes.
Cmd::Role loadRole(Turn& turn) {
    Account& me = turn.me();
    countLogin(me, turn.now());
    Cmd::Role role;
    const Holdings own(me);
    role.set_figure(me.figure());
    role.set_viplv(me.vip());
    role.set_viptub(me.vip_progress());
    role.set_mclv(me.level());
    role.set_mctub(me.experience());
    role.set_newbies(me.guide_step());
    role.set_module(me.modules());
    role.set_name(me.name());
    role.set_gold(own.balance(Gold));
    role.set_token(own.balance(Diamonds));
    role.set_honor(own.balance(Honour));
    role.set_pata(own.balance(TowerCurrency));
    role.set_energy(me.energy());
    role.set_energytime(int(me.energy_time()));
    role.set_alchemy(me.alchemy());
    role.set_buyenergy(me.energy_bought());
    role.set_liveness(me.liveness());
    return role;
}

Cmd::RoleEnergy buyEnergy(Turn& turn) {
    Account& me = turn.me();
    Holdings own(me);
    // The price depends on the purchases before this one. With two free times and two already
    // used, the third is priced with bought = 2, and only then does the count become 3.
    const int bought = me.energy_bought(), price = rules::priceAfter(own.vip().free_energy_buy_times, bought);
    own.pay(Diamonds, price);
    me.set_energy_bought(bought + 1);
    me.set_energy(me.energy() + 60);
    Cmd::RoleEnergy reply;
    reply.set_energy(me.energy());
    reply.set_energytime(int(me.energy_time()));
    reply.set_token(price);
    reply.set_finaltoken(own.balance(Diamonds));
    reply.set_buyenergy(me.energy_bought());
    return reply;
}

// The answer repeats the request, so a step of 0 is stored as 1 but goes back as 0.
Cmd::Newbies storeGuide(Turn& turn, const Cmd::Newbies& guide) {
    turn.me().set_guide_step(std::max(1, guide.newbies()));  // 0 would begin the story again
    turn.me().set_modules(guide.module());
    return guide;
}

Cmd::CreateRole_Request changeRole(Turn& turn, const Cmd::CreateRole_Request& wanted) {
    Account& me = turn.me();
    const int length = engine::characters(wanted.name());
    // A name that fails these tests is passed over without an error, and the figure may still
    // change. The player's own name is left out, so that sending it again with a new figure does
    // not run into the test for taken names.
    if (isPlain(wanted.name()) && length >= 1 && length <= longestName && wanted.name() != me.name()) {
        require(!seen(wanted.name()).empty(), NameUnseen);
        require(!isNameTaken(turn, wanted.name()), NameTaken);
        me.set_name(wanted.name());
    }
    // A figure missing from the table leaves the old one in place; the answer tells the client
    // what was kept.
    if (tables().role_icon_data.has(wanted.figure())) me.set_figure(wanted.figure());
    Cmd::CreateRole_Request kept;
    kept.set_name(me.name());
    kept.set_figure(me.figure());
    return kept;
}

// Asked whenever the player comes to the city.
Cmd::RoleStatus loadStatus(Turn& turn) {
    Account& me = turn.me();
    // Delivers in order what sayTo put aside. As long as anything waits here, sayTo adds new
    // private lines behind it instead of sending them, so the list must be emptied for direct
    // delivery to resume.
    for (const Cmd::TalkBroad& talk : me.unheard()) turn.push(turn.uid(), CP_TALK_RESPONSE_BC, talk);
    me.clear_unheard();
    Cmd::RoleStatus status;
    status.set_email(me.mails_size() > 0);
    status.set_friend_(me.applications_size() > 0);
    status.set_login(me.login_days());
    status.set_ongologin(me.login_row());
    status.set_consumegem(me.diamonds_spent());
    status.set_recharge(me.recharged());
    status.set_maxrecharge(me.largest_recharge());
    status.set_dayrecharge(me.recharged_today());
    return status;
}

// Each entry pairs the number of an offer with how often it was bought.
Cmd::Purchase_list loadPurchases(Turn& turn) {
    Cmd::Purchase_list list;
    for (const auto& [offer, times] : turn.see().purchases()) {
        Cmd::SimpleItem& one = *list.add_list();
        one.set_tid(offer);
        one.set_num(times);
    }
    return list;
}

Cmd::GoldAlchemy_Response makeGold(Turn& turn) {
    Account& me = turn.me();
    Holdings own(me);
    // The count before this use decides both the diamonds asked and the row with the gold, so both
    // are looked up before it is raised.
    const int used = me.alchemy(), free = own.vip().free_golden_times;
    const int price = rules::alchemyGem(free, used);
    const int gold = tables().getConfigtab_alchemy_databaseDataST(rules::alchemyRow(me.level(), used)).gold_num;
    own.pay(Diamonds, price);
    own.earn(Gold, gold);
    me.set_alchemy(used + 1);
    own.count(rules::GoldMade);
    Cmd::GoldAlchemy_Response reply;
    reply.set_gold(gold);
    reply.set_finalgold(own.balance(Gold));
    reply.set_token(price);
    reply.set_finaltoken(own.balance(Diamonds));
    reply.set_alchemy(me.alchemy());
    return reply;
}

}  // namespace

const std::vector<Command> roleCommands = {
    {CP_LOAD_ROLE, run<loadRole>}, {CP_TAKE_ENERGY, run<buyEnergy>}, {CP_NEWBIES, run<storeGuide>},
    {CP_UPDATE_ROLE, run<changeRole>}, {CP_LOAD_STATUS, run<loadStatus>}, {CP_LOAD_PURCHASE, run<loadPurchases>},
    {CP_GOLD_ALCHEMY, run<makeGold>},
};

}  // namespace server
