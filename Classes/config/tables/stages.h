/*
 * Describes the columns of stages, monsters and the world boss for a macro F that receives each
 * type and name. bossOf reads the three checkpoint_monsters columns as waves, in the order of
 * their numbers. checkpoint_type decides through countedOn where tries are counted: for type 6,
 * stage 1234 counts on 1231, for an ordinary type on itself.
 */
#pragma once

// Stages, monsters and the world boss: the fields of each table, in the order of its file.

#define FIELDS_checkpoints_sys(F) \
    F(int, id) F(int, checkpoint_type) F(std::string, chapter_name) F(std::string, checkpoint_name) \
    F(std::string, checkpoint_description) F(std::string, checkpoint_story_trigger_type) \
    F(int, checkpoint_story_contents) F(std::string, checkpoint_resource) F(std::string, checkpoint_monsters) \
    F(std::string, checkpoint_monsters2) F(std::string, checkpoint_monsters3) F(int, checkpoint_group_last_id) \
    F(int, propose_checkpoint_id) F(int, level_demand) F(int, through_times) F(int, restart_expent) \
    F(int, min_people) F(int, max_people) F(int, energy_expend) F(int, city_exp_reward) F(int, hero_exp_reward) \
    F(int, gold_reward) F(std::string, drop_show) F(std::string, first_blood_drop) F(std::string, drop_items) \
    F(std::string, boss_drop_items) F(std::string, reward_12_star) F(std::string, reward_24_star) \
    F(std::string, reward_36_star) F(std::string, start_date) F(std::string, end_date) F(int, start_time) \
    F(int, end_time) F(int, refresh_time) F(int, cd_time) F(float, checkpoint_hp_ratio) \
    F(float, checkpoint_act_ratio) F(float, checkpoint_boss_hp_ratio) F(float, checkpoint_boss_act_ratio) \
    F(int, checkpoint_progress) F(int, checkpoint_special_skill) F(bool, blood_bar_is)

// stage10 stands between stage2 and stage3, as in the table's file. Moving it to the end would
// shift the columns from stage3 to stage9 for whatever reads by position, and as all are floats no
// compiler would object.
#define FIELDS_monster_addition(F) \
    F(int, id) F(int, monster_type) F(int, type) F(int, sub_type) F(float, base_value) F(float, stage0) \
    F(float, stage1) F(float, stage2) F(float, stage10) F(float, stage3) F(float, stage4) F(float, stage5) \
    F(float, stage6) F(float, stage7) F(float, stage8) F(float, stage9)

// hight_limit is spelled as in pvp_rank_sys, and code that reads the field must spell it so.
#define FIELDS_harm_rank_date(F) \
    F(int, id) F(int, low_limit) F(int, hight_limit) F(int, fix_reward_num) F(int, drop_limit) \
    F(std::string, item_id)

#define FIELDS_harm_rank_sys(F) \
    F(int, id) F(int, harm_type) F(int, harm_item_id) F(int, item_numbers) F(int, cycle_probability)

// The times and the diamonds for a reset are numbers of the row, so they can change without a
// change in code.
#define FIELDS_harm_times(F) \
    F(int, id) F(int, times) F(int, cd_times) F(int, reset_times_diamond)
