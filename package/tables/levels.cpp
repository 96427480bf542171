// What the level of the player and of the VIP allows, and what money buys.
#include "Output.h"

#include <algorithm>

void makeLevels() {
    std::vector<tab_city_expDataStruct> levels;
    for (int level = 1; level <= 61; ++level) {
        tab_city_expDataStruct row;
        row.id = 8499 + level;
        row.exp_upgrade = level == 1 ? 10 : level <= 5 ? 20 : level < 60 ? 10 * (level - 2) : 2000000000;
        row.power_reward = 5;
        row.hero_up_grade = 10 * level;
        row.hero_level_limit = std::min(60, level + 5);
        row.equip_strength_limit = level + 5 + level / 3;
        row.energy_limit = level + 59;
        levels.push_back(row);
    }
    write("city_exp", levels);

    std::vector<tab_vip_sysDataStruct> vips;
    const int demands[] = {0, 60, 300, 600, 1000, 2000, 3500, 5000, 8000, 12000, 18000, 25000, 40000, 60000, 100000, 150000};
    for (int vip = 0; vip <= 15; ++vip) {
        tab_vip_sysDataStruct row;
        row.id = 242000 + vip;
        row.vip_level = vip;
        row.free_wipe_times = 5 + vip;
        row.free_energy_buy_times = 2 + vip;
        row.free_golden_times = 2 + vip * 2;
        row.free_reset_elite_checkpoints_times = row.free_reset_pvp_times = row.reset_hunting_times = row.reset_throne_times =
            row.reset_boss_times = 1 + vip / 2;
        row.reset_expedition_times = 1 + vip / 5;
        row.prison_seats = 2 + vip / 4;
        row.prison_arrest_num = 3 + vip / 2;
        row.black_market = vip >= 4;
        row.onekey_strength = true;
        row.expedition_onekey_times = vip >= 3;
        row.charge_demand = demands[vip];
        row.skill_point_limit = 10 + vip;
        row.market = 1;
        row.vip_descrption = "每日可购买体力" + std::to_string(row.free_energy_buy_times) + "次，炼金" +
                             std::to_string(row.free_golden_times) + "次，重置关卡" +
                             std::to_string(row.free_reset_elite_checkpoints_times) + "次。牢房" + std::to_string(row.prison_seats) + "间。" +
                             (vip >= 3 ? "可以扫荡恶魔之塔。" : "") + (vip >= 4 ? "黑市永久开放。" : "");
        vips.push_back(row);
    }
    write("vip_sys", vips);

    std::vector<tab_charge_databaseDataStruct> charges;
    const struct { int money, diamonds, extra; const char* name; } offers[] = {
        {6, 60, 6, "一把钻石"}, {30, 300, 40, "一袋钻石"}, {68, 680, 110, "一盒钻石"}, {128, 1280, 250, "一箱钻石"},
        {328, 3280, 800, "一车钻石"}, {648, 6480, 2000, "钻石矿山"}};
    for (const auto& offer : offers) {
        const std::string more = "额外赠送" + std::to_string(offer.extra) + "钻石";
        charges.push_back({613000 + int(charges.size()), "item_100109.png", 1, offer.name, "首次购买双倍钻石", offer.diamonds,
                           offer.diamonds, 1, more, offer.extra, offer.money});
    }
    write("charge_database", charges);
}
