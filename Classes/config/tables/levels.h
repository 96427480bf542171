/*
 * Describes the columns of levels, VIP and recharge for a macro F that receives each type and
 * name. levelRow finds a row of the first table at 8499 plus the level, so level 1 is row 8500.
 */
#pragma once

// Levels, VIP and recharge: the fields of each table, in the order of its file.

#define FIELDS_city_exp(F) \
    F(int, id) F(int, exp_upgrade) F(int, power_reward) F(int, hero_up_grade) F(int, gold_reward) \
    F(int, hero_exp_reward) F(int, hero_level_limit) F(int, equip_strength_limit) F(int, energy_limit)

// vipRow looks at 242000 plus the VIP level, so level 0 has a row of its own.
#define FIELDS_vip_sys(F) \
    F(int, id) F(int, vip_level) F(int, free_wipe_times) F(int, free_energy_buy_times) \
    F(int, free_golden_times) F(int, free_reset_elite_checkpoints_times) F(int, free_reset_pvp_times) \
    F(int, reset_expedition_times) F(int, reset_hunting_times) F(int, reset_throne_times) \
    F(int, reset_boss_times) F(int, prison_seats) F(int, prison_arrest_num) F(bool, black_market) \
    F(bool, onekey_strength) F(bool, expedition_onekey_times) F(bool, material_dungeon_cd) \
    F(int, charge_demand) F(std::string, vip_descrption) F(int, skill_point_limit) F(bool, onekey_enchanting) \
    F(float, brother_currency_addition) F(float, society_dungeons_gold_addition) F(int, worship_times) \
    F(bool, luxury_worship_times) F(int, market) F(float, expedition_addition) F(int, lansquenet_numbers) \
    F(bool, reset_skill_cd) F(bool, onekey_wipe)

// The description and the additional number each have a second column with next_ in its name. Both
// columns of a pair have the same type, so a swap would compile unnoticed.
#define FIELDS_charge_database(F) \
    F(int, id) F(std::string, charge_icon) F(int, charge_type) F(std::string, charge_name) \
    F(std::string, charge_description) F(int, charge_num) F(int, additional_num) F(int, charge_times) \
    F(std::string, next_charge_description) F(int, next_additional_num) F(int, rmb_demand)
