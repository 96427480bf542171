#pragma once

// Arena and throne: the fields of each table, in the order of its file.

#define FIELDS_pvp_rank_sys(F) \
    F(int, id) F(int, low_limit) F(int, hight_limit) F(std::string, item_reward) F(int, gold_reward) \
    F(int, pvp_currency_reward) F(int, diamond_reward)

#define FIELDS_pvp_times(F) \
    F(int, id) F(int, pvp_free_times) F(int, cd_times) F(int, reset_times_diamond)

#define FIELDS_reward_rank_sys(F) \
    F(int, id) F(std::string, name_limit) F(int, gold_reward) F(int, diamond_reward) \
    F(int, reset_times_diamond)

#define FIELDS_pvprobat_data(F) \
    F(int, id) F(int, team_icon) F(int, team_level) F(std::string, team_name) F(std::string, team_heros_data) \
    F(int, team_combat_num)
