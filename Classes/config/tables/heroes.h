/*
 * Describes the columns of cards and of their qualities, stars and groups, each list applying the
 * given macro F to one type and name after another. The order is not always that of the numbers:
 * hero_skill_id2 stands before hero_skill_id1. passiveEffects reads both by name, so slot 0 still
 * comes from hero_skill_id1, but sorting the two here would no longer match the table's file. The
 * card's id also goes into the ids of its quality rows, which ties the two tables together.
 */
#pragma once

// Heroes and monsters: the fields of each table, in the order of its file.

#define FIELDS_card_attribute_sys(F) \
    F(int, id) F(std::string, hero_name) F(std::string, hero_icon) F(int, hero_resources) \
    F(std::string, hero_half_image) F(bool, hero_sub_type) F(int, hero_type) F(bool, hero_attack_type) \
    F(std::string, hero_description) F(int, hero_heigth) F(int, hero_faceto) F(int, hero_fighting_capacity) \
    F(int, hero_level) F(int, hero_quality) F(int, hero_star) F(int, hero_camp) F(int, hero_skill_id2) \
    F(int, hero_skill_id1) F(int, hero_skill_id3) F(int, hero_skill_id4) F(int, hero_skill_id5) \
    F(int, hero_skill_id6) F(int, hero_skill_id7) F(std::string, hero_skillrelease_rule) F(int, energy_pool) \
    F(float, injured_conversion_factor) F(float, attack_conversion_factor) F(float, hero_hp_grow) \
    F(float, hero_act_grow) F(float, hero_defence_grow) F(float, hero_crit_grow) F(float, hero_evade_grow) \
    F(int, hero_hp) F(int, physics_act) F(int, magic_strength) F(int, armor) F(int, magic_resist) \
    F(int, physics_crit) F(int, magic_crit) F(int, hp_restore) F(int, energy_restore) F(int, armor_strike) \
    F(int, ignore_magic_resist) F(int, cure_effect_promote) F(int, hero_hit) F(int, hero_evade) \
    F(int, suck_blood_level) F(int, move_speed) F(int, attact_interval) F(int, group_hero_id) \
    F(std::string, hero_dialoge) F(std::string, voice_resource) F(std::string, click_voice_resource) \
    F(std::string, pitch_voice_resource) F(std::string, skill_track_coor) F(int, star_quene) \
    F(std::string, star_shard_needs) F(std::string, skill_capacity)

// qualityRow builds the id from card and quality: card 1001 at quality 3 is 1000000 + 100100 + 3 =
// 1100103. With two digits for the quality, it must stay below 100 or it would run into the rows
// of the next card.
#define FIELDS_card_quality_sys(F) \
    F(int, id) F(int, hero_type) F(int, quality_id) F(int, hero_advance_level) \
    F(std::string, hero_advance_materials) F(int, gold_expend) F(std::string, puality_addtion) \
    F(int, hero_add_1) F(int, hero_add_2) F(int, hero_add_3) F(int, hero_add_4) F(int, hero_add_5) \
    F(int, hero_add_6) F(int, hero_add_7) F(int, hero_add_8) F(int, hero_add_9) F(int, hero_add_10) \
    F(int, hero_add_11) F(int, hero_add_12) F(int, hero_add_13) F(int, hero_add_14) F(int, hero_add_15) \
    F(int, hero_add_16) F(int, hero_add_17) F(int, hero_add_18)

// The growth columns run attribute by attribute, and within each from one star to five. All of
// them are floats, so two in the wrong order would still compile and only show as wrong values.
#define FIELDS_card_star_sys(F) \
    F(int, id) F(int, hero_id) F(float, one_star_hp_grow) F(float, two_star_hp_grow) \
    F(float, three_star_hp_grow) F(float, four_star_hp_grow) F(float, five_star_hp_grow) \
    F(float, one_star_act_grow) F(float, two_star_act_grow) F(float, three_star_act_grow) \
    F(float, four_star_act_grow) F(float, five_star_act_grow) F(float, one_star_defence_grow) \
    F(float, two_star_defence_grow) F(float, three_star_defence_grow) F(float, four_star_defence_grow) \
    F(float, five_star_defence_grow) F(float, one_star_crit_grow) F(float, two_star_crit_grow) \
    F(float, three_star_crit_grow) F(float, four_star_crit_grow) F(float, five_star_crit_grow) \
    F(float, one_star_evade_grow) F(float, two_star_evade_grow) F(float, three_star_evade_grow) \
    F(float, four_star_evade_grow) F(float, five_star_evade_grow) F(std::string, card_star_goldexpend)

// A row has room for a single group_effect_id, unlike skill_effect_id of the skills, which is a
// text with several ids.
#define FIELDS_hero_group_sys(F) \
    F(int, id) F(std::string, group_name) F(std::string, group_describe) F(int, group_effect_id)
