/*
 * Describes the columns of skills, their effects, flight and upgrade costs for a macro F that
 * receives each type and name. passiveEffects goes from a skill to its effects through
 * skill_effect_id, a text of ids parted by commas.
 */
#pragma once

// Skills: the fields of each table, in the order of its file.

#define FIELDS_skill_visual_effect(F) \
    F(int, id) F(std::string, skill_name) F(std::string, skill_icon) F(int, skill_level) \
    F(std::string, skill_desc) F(float, skill_effect_enlarge) F(std::string, skill_animation_resource) \
    F(std::string, skill_prelude) F(std::string, skill_middle) F(std::string, skill_hit_resource) \
    F(int, track_id) F(int, level_demand) F(int, star_demand) F(int, quality_demand) F(int, target_type) \
    F(int, skill_attact_distance) F(int, skill_range) F(std::string, conjure_interrupt) \
    F(std::string, skill_sound_effect) F(std::string, skill_hit_sound) F(std::string, skill_effect_id) \
    F(int, skill_effect_location) F(int, skill_effect_layer) F(bool, shock_effect)

// A skill_sub_type of 2 marks an effect as passive. sumOf reckons (skill_upgrade_effect * level +
// skill_base_damage) * skill_add_parameter: 5, level 4, 10 and 0.5 give 15.
#define FIELDS_skill_effect(F) \
    F(int, id) F(int, skill_demage_type) F(int, skill_main_type) F(int, skill_sub_type) \
    F(int, skill_effect_type) F(int, skill_effect_probability) F(int, skill_base_damage) \
    F(int, skill_effect_time) F(int, skill_effect_interval) F(float, self_act_parameter) \
    F(float, skill_add_parameter) F(int, skill_upgrade_effect) F(std::string, specil_effect_resource) \
    F(int, skill_buff_position)

// enlarge_multiple is a float among whole numbers, so it can hold fractions, while speed cannot.
#define FIELDS_skill_trajectory(F) \
    F(int, id) F(int, track_type) F(int, track_sub_type) F(float, enlarge_multiple) \
    F(std::string, bullet_texture) F(int, speed)

#define FIELDS_skill_upgrade(F) \
    F(int, id) F(int, skill_level) F(int, skill_upgrade_gold)
