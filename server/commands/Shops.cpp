// The four shops and the tavern.
#include "server/Activities.h"
#include "server/Commands.h"

#include <algorithm>

namespace server {

namespace {

// Runs four shops and a tavern, all built on one weighted draw. A shop is filled when first
// opened, sells each offer once, and is filled anew on a paid refresh; its offers, sold marks and
// refresh count live in the account. The tavern draws items from a pool, settles free turns or the
// price, and hands out the items with a fixed extra. The shop numbers 0 to 3 are compared with
// market_type in the table and used as keys in the account, and their order matters, since half
// prices apply up to BlackMarket.
enum ShopKind { Market, BlackMarket, ArenaShop, TowerShop };

// One of the rows, each as often as its weight says. -1: there is none.
int drawn(const std::vector<std::pair<int, int>>& weights) {
    int sum = 0;
    for (const auto& [id, weight] : weights) sum += std::max(0, weight);
    // With weights 30, 0 and 70 the sum is 100. A throw of 29 falls below zero at the first row;
    // 30 becomes exactly 0 there, passes the second and ends at the third. So a row without weight
    // is never drawn.
    int left = Turn::dice(sum);
    for (const auto& [id, weight] : weights)
        if ((left -= std::max(0, weight)) < 0) return id;
    // Reached when the list is empty or has no positive weight, as nothing was subtracted then.
    return -1;
}

// What lay there before comes again only when nothing else is left.
void stock(Shop& shop, int kind) {
    constexpr int places = 9;
    std::vector<std::pair<int, int>> weights, before;
    // Sorted into new and old while the former offers are still there; they are cleared only
    // afterwards. With twelve equally weighted rows and nine on display, the three others come
    // first and six of the old nine follow.
    for (const int id : tables().market_database_sys.ids())
        if (const auto offer = tables().getConfigtab_market_database_sysDataST(id); offer.market_type == kind)
            (std::ranges::count(shop.offers(), id) ? before : weights).push_back({id, offer.refresh_percent});
    shop.clear_offers();
    shop.clear_sold();
    while (shop.offers_size() < places) {
        // After the swap the second list is empty, so once both are used up drawn gives -1 and the
        // shop stays with fewer than nine offers.
        if (weights.empty()) weights.swap(before);
        const int id = drawn(weights);
        if (id < 0) return;
        shop.add_offers(id);
        // Keeps an offer from lying in the shop twice, which matters because sold marks go by its
        // number.
        std::erase_if(weights, [&](const auto& one) { return one.first == id; });
    }
}

Shop& shopOf(Account& me, int kind) {
    // Tested before the map is touched, since the brackets would create a shop for any number.
    require(kind >= Market && kind <= TowerShop, Malformed);
    Shop& shop = (*me.mutable_shops())[kind];
    // An empty shop is filled here, so callers find it stocked without asking for that themselves.
    if (shop.offers_size() == 0) stock(shop, kind);
    return shop;
}

Cmd::Market shown(const Shop& shop) {
    Cmd::Market reply;
    const int64_t now = Turn::now();
    const engine::Date date = engine::Clock::local(now);
    reply.set_refresh(shop.refreshes());
    // The next local midnight. At 21:30:15, 77415 seconds of the day are gone, so 8985 are added
    // to the present.
    reply.set_timestamp(int(now + 24 * 3600 - (date.hour * 60 + date.minute) * 60 - date.second));
    for (const int offer : shop.offers()) {
        Cmd::MarketItem& one = *reply.add_list();
        one.set_tid(offer);
        one.set_sell(std::ranges::find(shop.sold(), offer) != shop.sold().end());
        one.set_discount(0);
    }
    return reply;
}

Cmd::Market loadShop(Turn& turn, int kind) { return shown(shopOf(turn.me(), kind)); }

Cmd::BuItem buy(Turn& turn, int offerId) {
    Account& me = turn.me();
    Holdings own(me);
    const auto offer = tables().getConfigtab_market_database_sysDataST(offerId);
    // Makes sure that the row found really belongs to the number the client sent.
    require(offer.id == offerId, Malformed);
    Shop& shop = shopOf(me, offer.market_type);
    // The offer must lie in this player's own shop at present; being in the table is not enough.
    require(std::ranges::find(shop.offers(), offerId) != shop.offers().end(), NotYours);
    require(std::ranges::find(shop.sold(), offerId) == shop.sold().end(), DoneAlready);
    require(offer.market_type != BlackMarket || own.vip().black_market, NotYetOpen);
    // Half price can apply to the first two shops only, and only while that activity is open.
    const int price = rules::charged(offer.item_price, offer.market_type <= BlackMarket && isKindOpen(me, rules::marketHalfKind));
    own.pay(offer.currency_type, price);
    shop.add_sold(offerId);
    Cmd::BuItem reply;
    own.give(offer.item_id, offer.item_numbers, reply.mutable_list());
    reply.set_id(offer.currency_type);
    reply.set_num(price);
    reply.set_final(own.balance(offer.currency_type));
    return reply;
}

Cmd::RefeshMarket_Response refresh(Turn& turn, int kind) {
    Account& me = turn.me();
    Holdings own(me);
    Shop& shop = shopOf(me, kind);
    // Priced by the refreshes made so far, hence before the count goes up. Filling the shop again
    // also clears the sold marks.
    const rules::Price price = rules::refreshPrice(kind, shop.refreshes());
    own.pay(price.currency, price.amount);
    shop.set_refreshes(shop.refreshes() + 1);
    stock(shop, kind);
    Cmd::RefeshMarket_Response reply;
    reply.set_type(price.currency);
    reply.set_count(price.amount);
    reply.set_final(own.balance(price.currency));
    *reply.mutable_market() = shown(shop);
    return reply;
}

// Things that do not repeat come once at most in a round of ten.
std::vector<rules::Pair> drawItems(int pool, int count) {
    std::vector<std::pair<int, int>> weights;
    for (const int id : tables().lottery_data_sys.ids())
        if (const auto row = tables().getConfigtab_lottery_data_sysDataST(id); row.lottery_type == pool)
            weights.push_back({id, row.first_cycle_probability});
    std::vector<rules::Pair> items;
    for (int i = 0; i < count; ++i) {
        const auto row = tables().getConfigtab_lottery_data_sysDataST(drawn(weights));
        // drawn gave -1 because the pool ran dry, so the round ends with fewer items than asked
        // for.
        if (row.id < 0) break;
        items.push_back({row.lottery_item_id, row.item_numbers});
        if (!row.is_repeat) std::erase_if(weights, [&](const auto& one) { return one.first == row.id; });
    }
    return items;
}

Cmd::TavernItem_Response draw(Turn& turn, const Cmd::Tavern_Request& wanted) {
    using Way = Cmd::Tavern_Request;
    constexpr int gold = 600001, diamond = 600004, tenDiamonds = 600005, box = 600006, firstHero = 100158, boxLevel = 23;
    // Free turns share the row of the paid single draw and differ only in the flag.
    struct Kind { int row, count; bool free; };
    static const std::map<int, Kind> kinds = {{Way::ONE_BRONZE, {gold, 1, false}},    {Way::TEN_BRONZE, {gold, 10, false}},
                                              {Way::ONE_SILVER, {diamond, 1, false}}, {Way::TEN_SILVER, {tenDiamonds, 10, false}},
                                              {Way::ONE_GOLDBOX, {box, 1, false}},    {Way::FREE_BRONZE, {gold, 1, true}},
                                              {Way::FREE_SILVER, {diamond, 1, true}}};
    const auto found = kinds.find(wanted.modle());
    require(found != kinds.end(), Malformed);
    const Kind& kind = found->second;
    Account& me = turn.me();
    Holdings own(me);
    const auto row = tables().getConfigtab_lottery_baseDataST(kind.row);
    require(kind.row != box || me.level() >= boxLevel, NotYetOpen);

    // Ten for diamonds has a base row of its own but draws from the same pool as a single one.
    // Nothing is handed out yet, so the tests below can still refuse.
    std::vector<rules::Pair> items = drawItems(kind.row == tenDiamonds ? diamond : kind.row, kind.count);
    if (kind.free && kind.row == gold) {
        // Free gold turns are limited in number and by a waiting time; the free diamond turn below
        // has only the waiting time.
        require(me.gold_draws() < row.lottery_free_times && turn.now() >= me.next_gold_draw(), UsedUp);
        me.set_gold_draws(me.gold_draws() + 1);
        me.set_next_gold_draw(turn.now() + row.free_refresh_time);
    } else if (kind.free) {
        require(turn.now() >= me.next_diamond_draw(), UsedUp);
        me.set_next_diamond_draw(turn.now() + row.free_refresh_time);
        // The first free diamond turn an account ever takes yields this hero, whatever was drawn.
        // The flag set next makes it happen once.
        if (!me.drew_free_diamond()) items = {{firstHero, 1}};
        me.set_drew_free_diamond(true);
    }
    const int price = kind.free ? 0 : rules::charged(rules::drawPrice(kind.row, kind.count), isKindOpen(me, rules::tavernHalfKind));
    // Only the gold row is paid in gold; the box costs diamonds too.
    const int balance = kind.row == gold ? Gold : Diamonds;
    own.pay(balance, price);

    Cmd::TavernItem_Response reply;
    for (const auto& [item, count] : items) own.give(item, count, reply.mutable_list(), true);
    // The extra grows with the round: 5 for a single draw makes 50 for ten. Free turns get it as
    // well, the box does not.
    if (kind.row != box) own.give(row.fix_reward_id, row.fix_reward_num * kind.count, reply.mutable_extra());
    reply.set_id(balance);
    reply.set_num(price);
    reply.set_final(own.balance(balance));
    reply.set_bronze(me.gold_draws());
    reply.set_btime(int(me.next_gold_draw()));
    reply.set_stime(int(me.next_diamond_draw()));
    return reply;
}

}  // namespace

const std::vector<Command> shopCommands = {
    {CP_TAVERN_ITEM, run<draw>}, {CP_LOAD_MARKET, run<loadShop>}, {CP_BUY_MARKET, run<buy>}, {CP_REFRESH_MARKET, run<refresh>},
};

}  // namespace server
