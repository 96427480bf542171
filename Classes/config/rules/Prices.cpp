#include "config/rules/Prices.h"

#include "config/rules/Items.h"

namespace rules {

static tab_intensify_demand_sysDataStruct strengthening(int level) {
    return tables().getConfigtab_intensify_demand_sysDataST(309999 + std::clamp(level, 1, 10'000));
}

Price refreshPrice(int shop, int refreshedToday) {
    const int row = 241101 + std::max(0, shop - 1);  // market and black market share one
    const auto price = tables().getConfigtab_market_refresh_dataDataST(row);
    return {price.currency_type, std::min(200, price.manual_refresh_demand * (std::min(refreshedToday, 1000) / 2 + 1))};
}

int drawPrice(int row, int draws) {
    constexpr int gold = 600001;
    return tables().getConfigtab_lottery_baseDataST(row).expend_num * (row == gold && draws == 10 ? 9 : 1);
}

int strengthenGold(int level, int target) {
    return target - 1 == level ? strengthening(level).gold_expend
                               : strengthening(target).gold_total_expend - strengthening(level).gold_total_expend;
}

int salePrice(int configId, int level) {
    if (configId < firstEquipment) return tables().getConfigtab_item_base_sysDataST(configId).sell_gold_price;
    return int(tables().getConfigtab_equipbase_sysDataST(configId).equip_sell_price + 0.1 * strengthening(level).gold_total_expend);
}

}  // namespace rules
