/*
 * Describes the columns of the guide and story tables as lists that take a macro F and apply it to
 * the type and name of each column.
 */
#pragma once

// The new player's guide, stories, and what opens when: the fields of each table, in the order of its file.

#define FIELDS_system_open_sys(F) \
    F(int, id) F(int, open_type) F(int, open_num) F(std::string, building_name) F(int, pupilguide_id1) \
    F(int, pupilguide_id2)

// The backslashes join the list into one line, so a // comment inside it would swallow the columns
// that follow.
#define FIELDS_pupilguide_data(F) \
    F(int, id) F(int, pro_guide_id) F(int, next_guide_id) F(std::string, ui_class_id) \
    F(int, guide_trigger_type) F(int, guide_trigger_data) F(int, guide_interrupt) F(int, guide_ui_type) \
    F(int, sub_ui_type) F(int, guide_operate_type) F(std::string, guide_dialogue) F(bool, left_or_right) \
    F(std::string, guide_half_icon) F(std::string, guide_npc_name)

// Whoever expands this list must spell its name exactly as here.
#define FIELDS_pupilguide_combat_darta(F) \
    F(int, id) F(std::string, map_sences) F(std::string, role_data) F(std::string, monster1_data) \
    F(std::string, bgm_1) F(std::string, monster2_data) F(std::string, bgm_2)

// Start and end are both ids, so a row covers a stretch of dialogue.
#define FIELDS_synopsis_allocation(F) \
    F(int, id) F(int, dialogue_start_id) F(int, dialogue_end_id)

// left_or_right also stands in pupilguide_data; names need to differ only within one list.
#define FIELDS_synopsis_data(F) \
    F(int, id) F(int, synopsis_trigger_type) F(int, dungeons_id) F(std::string, dialogue_data) \
    F(bool, left_or_right) F(std::string, hero_half_icon) F(std::string, dialogue_npc_name)
