/*
 * Turns replies about shops, daily signing, mail and the tavern into the account's fields. Shop
 * goods, mails and tavern items are replaced as a whole. Rewards from signing and from tavern
 * draws are repacked as an ItemList and go through addItemList, so they change bag, money and
 * heroes in the same way as other rewards.
 */
#include "app/TimeUtil.h"
#include "engine/words.h"
#include "state/AccountDataManger.h"
#include "state/Told.h"

using namespace engine;

// `sinks`: a discount below 0 counts as well.
static MarketData_ST marketOf(const Cmd::Market& from, bool sinks) {
    MarketData_ST market;
    market.m_refresh = from.refresh();
    market.m_time = from.timestamp();
    for (const Cmd::MarketItem& item : from.list()) {
        // Discounts are percentages: 80 gives a factor of 0.8, and 0 means the full price, 1.0.
        // Dividing by 100.0 keeps the fraction.
        const bool discounted = item.discount() >= 1 || (sinks && item.discount() != 0);
        market.m_goods.push_back({item.tid(), item.sell() != 0, discounted ? float(item.discount() / 100.0) : 1.0f});
    }
    log("market count =%d", market.m_goods.size());
    return market;
}
void AccountDataManger::initMarketFromNet(int shop, const Cmd::Market& market) {
    // The position is the shop number, so the order matters. A number outside 0 to 3 is ignored,
    // and only shop 0 passes over discounts below 0.
    MarketData_ST* const shops[] = {&m_nomalMarket, &m_blackMarket, &m_arenaShop, &m_devilShop};
    if (shop >= 0 && shop < int(std::size(shops))) *shops[shop] = marketOf(market, shop != 0);
}

void AccountDataManger::initSignRecord(const Cmd::Sign& sign) {
    m_signIndex = sign.index();
    m_signState = sign.state();
    // As long as the state is 0, the day at the index is not signed yet: index 5 gives 4 days with
    // state 0, and 5 otherwise.
    m_signedDays = sign.state() != 0 ? sign.index() : within(sign.index()) - 1;
}

void AccountDataManger::AddSignResponse(const Cmd::Sign_Response& reply) {
    // The type says which reward came: 1 gold, 2 diamonds, 3 items. Gold and diamonds are told as
    // new balances and so are assigned, not added.
    if (reply.type() == 1) m_gold = reply.finalgold();
    if (reply.type() == 2) m_diamond = reply.finaltoken();
    if (reply.type() != 3) return;
    Cmd::ItemList items;
    *items.mutable_list() = reply.list();
    addItemList(items);
}

void AccountDataManger::initMailItemList(const Cmd::EmailList& list) {
    m_mails.clear();
    for (const Cmd::Email& from : list.list()) {
        // The last pair of braces is the empty attachment list, filled from the simple items on
        // the next line.
        MailItem_ST mail{from.emailidx(), from.name(), from.text(), from.title(), from.type(), from.timestamp(), {}};
        for (const Cmd::SimpleItem& item : from.list()) mail.m_attachments.push_back({item.tid(), item.num()});
        m_mails.push_back(std::move(mail));
    }
}

void AccountDataManger::setTavernST(const Cmd::Tavern_Response& reply) {
    m_tavernFreeDraws = reply.bronze();
    // The reply tells a point in time; what is kept is the number of seconds left when it was
    // read.
    m_tavernBronzeCountdown = TimeUtil::secondsUntil(reply.btime());
    m_tavernSilverCountdown = TimeUtil::secondsUntil(reply.stime());
    m_tavernItems.clear();
    for (const Cmd::SimpleItem& item : reply.list()) m_tavernItems.push_back({item.tid(), item.num()});
}

void AccountDataManger::addTavernResponse(const Cmd::TavernItem_Response& reply) {
    m_tavernFreeDraws = reply.bronze();
    m_tavernBronzeCountdown = TimeUtil::secondsUntil(reply.btime());
    m_tavernSilverCountdown = TimeUtil::secondsUntil(reply.stime());
    // The balance after payment goes in before the rewards, which may tell a newer balance
    // themselves.
    checkMoney(reply.id(), reply.final());
    Cmd::ItemList items;
    *items.mutable_list() = reply.list();
    addItemList(items);
}
