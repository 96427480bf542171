// Shops, the tavern, alchemy and gifts.
#include "Output.h"
#include "Sheet.h"

// Writes what can be bought, drawn, made and received. Shop offers come from a sheet, the smaller
// tables are fixed here, and the pool of the draws is built from the heroes sheet with a few items
// added. Rows of offers and of the pool are numbered as they are added, so their order decides
// their ids.
void makeShops() {
    std::vector<tab_market_database_sysDataStruct> offers;
    for (const Line& from : sheet("offers")) {
        tab_market_database_sysDataStruct offer;
        offer.id = 420001 + int(offers.size());
        offer.market_type = from.number("shop");
        offer.currency_type = from.number("pays");
        offer.item_id = from.number("item");
        offer.item_numbers = from.number("count");
        offer.item_price = from.number("price");
        offer.refresh_percent = from.number("often");
        offer.is_refresh = true;
        offers.push_back(offer);
    }
    write("market_database_sys", offers);

    std::vector<tab_market_refresh_dataDataStruct> refreshes;
    for (int i = 0; i < 3; ++i) refreshes.push_back({241101 + i, "9;12;18;21", i + 1, 20});
    write("market_refresh_data", refreshes);

    // The first number of a row is the id by which the pool below refers to a draw.
    write("lottery_base", std::vector<tab_lottery_baseDataStruct>{{600001, 1, 2000, 5, 600, 100102, 1},
                                                                  {600004, 2, 100, 1, 172800, 100102, 1},
                                                                  {600005, 3, 900, 0, 0, 100102, 1},
                                                                  {600006, 4, 980, 0, 0, 100102, 1}});

    // One pool for each draw: gold gives more things, diamonds more heroes.
    std::vector<tab_lottery_data_sysDataStruct> pool;
    // The id comes from the size of the pool, so rows must enter through here. The same weight
    // goes into both of the last columns.
    const auto add = [&](int draw, int item, int count, int often, bool repeats) {
        pool.push_back({660001 + int(pool.size()), draw, item, count, repeats, often, often});
    };
    for (const int draw : {600001, 600004}) {
        // Gold draws only heroes without stars, at weight 2. Diamonds draw all heroes, at 12, 8
        // and 4 for 0, 1 and 2 stars; a third star would bring the weight to 0.
        const bool gold = draw == 600001;
        for (const Line& hero : sheet("heroes")) {
            const int id = hero.number("id"), star = hero.number("star");
            if (id < 1500 && (!gold || star == 0)) add(draw, id == 1018 ? 100158 : 101000 + id, 1, gold ? 2 : 12 - 4 * star, false);
        }
        // Gold gives one piece at the weight listed, diamonds three pieces at a third of it,
        // rounded down: 20 becomes 6. The items thus weigh 110 together for gold but 35 for
        // diamonds, which leaves heroes a larger part. The first pair is spelled out so that the
        // others take its type.
        for (const auto& [item, often] : {std::pair(100101, 30), {100102, 15}, {104001, 20}, {104002, 10}, {104011, 20}, {100107, 15}})
            add(draw, item, gold ? 1 : 3, gold ? often : often / 3, true);
    }
    // Each entry of this box weighs 10, so all are equally likely: with three such heroes, three
    // of the five entries are heroes.
    for (const Line& hero : sheet("heroes"))  // the box costs as much as ten draws, and never disappoints
        if (const int id = hero.number("id"); id < 1500 && hero.number("star") == 2) add(600006, 101000 + id, 1, 10, true);
    add(600006, 104005, 10, 10, true);
    add(600006, 100103, 20, 10, true);
    write("lottery_data_sys", pool);

    std::vector<tab_alchemy_databaseDataStruct> alchemy;
    // Each row gives 400 more than the one before, from 3000 up to 50600 in the last, 243110.
    for (int i = 0; i < 120; ++i) alchemy.push_back({242991 + i, 3000 + 400 * i});
    write("alchemy_database", alchemy);

    write("dropitem_data", std::vector<tab_dropitem_dataDataStruct>{{1, 1, 100101, 1, false, 100}});
    write("drop_type", std::vector<tab_drop_typeDataStruct>{{1, false, 0, 1}});
    write("gifts_data", std::vector<tab_gifts_dataDataStruct>{
                            {1, "WELCOME", 1, "100109,100;100110,10000", "欢迎礼包", 1, "-1", "-1"},
                            {2, "HERO2026", 1, "101002,10;100102,5", "勇者礼包", 1, "-1", "-1"},
                            {3, "SWEEP10", 1, "100107,10", "扫荡礼包", 1, "-1", "-1"}});
}
