// What the level of the player and of the VIP allows, and what money buys.
#include "Output.h"

#include <algorithm>

// Computes three tables from formulas and short lists, without any sheet: what each player level
// allows, what each VIP level allows, and what is sold for money. The description of a VIP level
// is put together from the numbers just stored in its row, so the player reads what the table
// holds. Set the numbers before the text.
void makeLevels() {
    std::vector<tab_city_expDataStruct> levels;
    for (int level = 1; level <= 61; ++level) {
        tab_city_expDataStruct row;
        row.id = 8499 + level;
        // Level 1 needs 10, levels 2 to 5 need 20, level 6 needs 40 and level 59 needs 570. From
        // 60 on the amount is out of reach, yet still fits a signed 32-bit number.
        row.exp_upgrade = level == 1 ? 10 : level <= 5 ? 20 : level < 60 ? 10 * (level - 2) : 2000000000;
        row.power_reward = 5;
        row.hero_up_grade = 10 * level;
        // Heroes may be five levels ahead of the player until level 55, where the limit of 60 is
        // met.
        row.hero_level_limit = std::min(60, level + 5);
        // Level 30 allows 30 + 5 + 10 = 45.
        row.equip_strength_limit = level + 5 + level / 3;
        row.energy_limit = level + 59;
        levels.push_back(row);
    }
    write("city_exp", levels);

    std::vector<tab_vip_sysDataStruct> vips;
    // Indexed by VIP level, so it needs one entry for each level from 0 to 15.
    const int demands[] = {0, 60, 300, 600, 1000, 2000, 3500, 5000, 8000, 12000, 18000, 25000, 40000, 60000, 100000, 150000};
    for (int vip = 0; vip <= 15; ++vip) {
        tab_vip_sysDataStruct row;
        row.id = 242000 + vip;
        row.vip_level = vip;
        row.free_wipe_times = 5 + vip;
        row.free_energy_buy_times = 2 + vip;
        row.free_golden_times = 2 + vip * 2;
        // Whole division gives 14 and 15 the same 8; the extra one lifts 15 to 9.
        row.free_reset_elite_checkpoints_times = row.free_reset_pvp_times = row.reset_hunting_times = row.reset_throne_times =
            row.reset_boss_times = 1 + vip / 2 + (vip == 15);  // VIP 14, too, can be told of a better level
        row.reset_expedition_times = 1 + vip / 5;
        // Two seats up to VIP 3, three from VIP 4.
        row.prison_seats = std::min(3, 2 + vip / 4);  // the prison shows three
        row.prison_arrest_num = 3 + vip / 2;
        row.black_market = vip >= 4;
        row.onekey_strength = true;
        row.expedition_onekey_times = vip >= 3;
        row.charge_demand = demands[vip];
        row.market = 1;
        // The doubled backslash puts a backslash and an n into the table, not a line break.
        const auto line = [&](const char* what, int count, const std::string& unit) {
            row.vip_descrption += what + std::to_string(count) + unit + "\\n";
        };
        line("每日免费体力 ", row.free_energy_buy_times, " 次");
        line("每日免费炼金 ", row.free_golden_times, " 次");
        line("每个关卡每日免费重置 ", row.free_reset_elite_checkpoints_times, " 次");
        line("竞技场每日免费重置 ", row.free_reset_pvp_times, " 次");
        line("每个狩猎大殿副本每日可重置 ", row.reset_hunting_times, " 次");
        line("每日可重置世界首领 ", row.reset_boss_times, " 次");
        line("每日可重置魔王宝座 ", row.reset_throne_times, " 次");
        line("每日可重置恶魔塔 ", row.reset_expedition_times, " 次");
        line("牢房 ", row.prison_seats, " 间，每日可抓捕 " + std::to_string(row.prison_arrest_num) + " 人");
        // These two conditions repeat those of expedition_onekey_times and black_market above;
        // change them in pairs.
        if (vip >= 3) row.vip_descrption += "可以扫荡恶魔塔\\n";
        if (vip >= 4) row.vip_descrption += "黑市永久开放\\n";
        vips.push_back(row);
    }
    write("vip_sys", vips);

    std::vector<tab_charge_databaseDataStruct> charges;
    const struct { int money, diamonds, extra; } offers[] = {{6, 60, 6}, {30, 300, 40}, {68, 680, 110}, {128, 1280, 250},
                                                            {328, 3280, 800}, {648, 6480, 2000}};
    for (const auto& offer : offers) {
        const std::string more = "额外赠送" + std::to_string(offer.extra) + "钻石";
        // Ids follow the order of the offers, so a new one belongs at the end.
        charges.push_back({613000 + int(charges.size()), "item_100109.png", 1, std::to_string(offer.diamonds) + " 钻石", "首次购买双倍钻石", offer.diamonds,
                           offer.diamonds, 1, more, offer.extra, offer.money});
    }
    write("charge_database", charges);
}
