/*
 * Column lists that generate code: each macro calls the F it is given once for each type and name
 * pair. Whoever expands a list decides what a pair becomes, so several expansions of one list stay
 * in step. No separator stands between the calls, so F has to bring its own semicolon or comma.
 */
#pragma once

// Texts, names and notices: the fields of each table, in the order of its file.

#define FIELDS_language_data(F) \
    F(int, id) F(std::string, str)

// The one bool among these lists is here; an F that chooses by type must handle it.
#define FIELDS_server_configuration(F) \
    F(int, id) F(int, server_group) F(int, server_type) F(std::string, server_name) \
    F(std::string, server_ip_address) F(int, server_port) F(bool, server_state)

#define FIELDS_chanel_id(F) \
    F(int, id) F(std::string, name) F(std::string, chanel)

#define FIELDS_announcement(F) \
    F(int, id) F(std::string, title) F(std::string, active_time) F(std::string, txt)

#define FIELDS_role_icon_data(F) \
    F(int, id) F(std::string, icon_resources) F(int, connect_hero_id) F(int, unlock_condition) \
    F(int, loading_show)

#define FIELDS_role_name_sys(F) \
    F(int, id) F(std::string, surname) F(std::string, man_name) F(std::string, last_name) F(int, surname_num) \
    F(int, name_num) F(int, last_num)

#define FIELDS_player_initial_data(F) \
    F(int, id) F(int, city_level) F(std::string, hero_id) F(std::string, bag_item_data) \
    F(std::string, bag_equip_data) F(int, gold_num) F(int, diamond_num) F(int, vip_level) F(int, main_city_lim) \
    F(int, hero_group_id) F(int, equip_group_id)

#define FIELDS_shield_database(F) \
    F(int, id) F(std::string, shield_strings) F(int, chat_type) F(int, creat_rolename_type) \
    F(int, creat_society_type) F(int, mail_type)
