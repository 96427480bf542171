/*
 * Describes the columns of shops, tavern, alchemy, drops and gifts for a macro F that receives
 * each type and name; Prices.cpp reads its base prices from two of them.
 */
#pragma once

// Shops, tavern and gifts: the fields of each table, in the order of its file.

#define FIELDS_market_database_sys(F) \
    F(int, id) F(int, market_type) F(int, currency_type) F(int, item_id) F(bool, is_duplicate) \
    F(int, item_numbers) F(int, item_price) F(int, refresh_percent) F(bool, is_refresh)

// refreshPrice looks at 241100 plus the currency, so both markets share row 241101.
#define FIELDS_market_refresh_data(F) \
    F(int, id) F(std::string, refresh_date_times) F(int, currency_type) F(int, manual_refresh_demand)

// expend_num is the price as drawPrice returns it, but for ten draws on row 600001, which cost
// nine times as much.
#define FIELDS_lottery_base(F) \
    F(int, id) F(int, lottery_node) F(int, expend_num) F(int, lottery_free_times) F(int, free_refresh_time) \
    F(int, fix_reward_id) F(int, fix_reward_num)

// alchemyRow gives 242990 plus level and uses, at most 243110: level 20 after 3 uses is 243013.
#define FIELDS_alchemy_database(F) \
    F(int, id) F(int, gold_num)

#define FIELDS_lottery_data_sys(F) \
    F(int, id) F(int, lottery_type) F(int, lottery_item_id) F(int, item_numbers) F(bool, is_repeat) \
    F(int, first_cycle_probability) F(int, second_cycle_probability)

#define FIELDS_dropitem_data(F) \
    F(int, id) F(int, drop_id) F(int, drop_items_id) F(int, drop_item_nums) F(bool, is_drop_point) \
    F(int, drop_percents)

#define FIELDS_drop_type(F) \
    F(int, id) F(bool, drop_type) F(int, drop_point) F(int, drop_max_nums)

#define FIELDS_gifts_data(F) \
    F(int, id) F(std::string, name) F(int, num) F(std::string, reward) F(std::string, desc) F(int, times) \
    F(std::string, start_dates) F(std::string, end_dates)
