/*
 * Reckons prices from table rows whose ids are a fixed base plus a level or a currency, with the
 * limits and discounts applied in code.
 */
#include "config/rules/Prices.h"

#include "config/rules/Items.h"

namespace rules {

static tab_intensify_demand_sysDataStruct strengthening(int level) {
    // Level 1 is row 310000; levels outside the range use the nearest end.
    return tables().getConfigtab_intensify_demand_sysDataST(309999 + std::clamp(level, 1, 10'000));
}

Price refreshPrice(int shop, int refreshedToday) {
    const int currency = std::max(1, shop);  // diamonds in both markets, then honour and tower currency
    const int base = tables().getConfigtab_market_refresh_dataDataST(241100 + currency).manual_refresh_demand;
    // The price rises with every second refresh: at a base of 20 the sixth, after 5 others, costs
    // 20 * 3 = 60. Bounding the count first keeps the product small.
    return {currency, std::min(200, base * (std::min(refreshedToday, 1000) / 2 + 1))};
}

int drawPrice(int row, int draws) {
    constexpr int gold = 600001;
    return tables().getConfigtab_lottery_baseDataST(row).expend_num * (row == gold && draws == 10 ? 9 : 1);
}

int strengthenGold(int level) { return strengthening(level).gold_expend; }
int strengthenGold(int level, int target) {
    // The column holds running totals, so a difference of two rows covers all the levels between
    // them.
    return strengthening(target).gold_total_expend - strengthening(level).gold_total_expend;
}

int salePrice(int configId, int level) {
    if (configId < firstEquipment) return tables().getConfigtab_item_base_sysDataST(configId).sell_gold_price;
    // The sum is cut to whole gold: 105 plus a tenth of 1234 gives 228.
    return int(tables().getConfigtab_equipbase_sysDataST(configId).equip_sell_price + 0.1 * strengthening(level).gold_total_expend);
}

}  // namespace rules
