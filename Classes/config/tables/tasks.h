/*
 * Describes the columns of tasks, activities and the sign-in calendar for a macro F that receives
 * each type and name.
 */
#pragma once

// Tasks, activities and the calendar: the fields of each table, in the order of its file.

#define FIELDS_task_sys(F) \
    F(int, id) F(std::string, task_name) F(std::string, task_description) F(int, task_type) \
    F(int, start_condition_type) F(int, start_condition) F(std::string, task_postpose_id) \
    F(int, task_complete_type) F(int, task_complete_condition) F(int, task_complete_condition_num) \
    F(std::string, task_item_reward) F(int, task_gold_reward) F(int, task_diamond_reward) \
    F(int, task_energy_reward) F(std::string, task_equip_reward) F(int, task_exp_reward) \
    F(std::string, task_skip) F(int, task_integral_reward) F(std::string, task_icon)

// integral_reward_items is one text, so its reader has to cut it in pieces, as pairsOf does with
// other lists.
#define FIELDS_task_integral_reward_data(F) \
    F(int, id) F(int, integral_require) F(std::string, integral_reward_items)

// Opening and end times are texts and must be parsed before they can be compared with a clock.
#define FIELDS_activity_manage_sys(F) \
    F(int, id) F(std::string, activity_icon) F(int, activity_type) F(std::string, activity_title_ico) \
    F(std::string, activity_name) F(std::string, activity_details) F(std::string, bubbling_txt) \
    F(std::string, activity_envoy_icon) F(std::string, activity_open_time) F(std::string, activity_end_time) \
    F(bool, is_open) F(int, get_type)

// Besides the id, activity_type is the one column shared with activity_manage_sys.
#define FIELDS_activity_data_sys(F) \
    F(int, id) F(int, activity_type) F(std::string, activity_data) F(int, activity_complete_data) \
    F(std::string, activity_reward)

// The item's id and number have a column each, so a row holds one item, beside diamonds and gold.
#define FIELDS_sign_data_sys(F) \
    F(int, id) F(int, sign_days) F(int, item_reward_id) F(int, item_num) F(int, diamond_reward) \
    F(int, gold_reward) F(int, vip_level) F(int, vip_multiple)
