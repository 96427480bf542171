/*
 * Builds a record type for each table out of macro lists: ALL_TABLES names the tables, and a
 * FIELDS_ list for each names its fields with their types. Every record gets zeroed members and an
 * each() that visits them in list order; through it ConfigTable reads, masks and unmasks rows
 * without knowing their fields. ALL_TABLES stays defined because LocalDataManger runs its own
 * macros over it.
 */
#pragma once

#include "config/tables/arena.h"
#include "config/tables/guide.h"
#include "config/tables/heroes.h"
#include "config/tables/items.h"
#include "config/tables/levels.h"
#include "config/tables/shops.h"
#include "config/tables/skills.h"
#include "config/tables/stages.h"
#include "config/tables/tasks.h"
#include "config/tables/texts.h"

#include <string>

// Every table by the name of its file; the language table has names of its own.
#define ALL_TABLES(T) \
    T(activity_data_sys) T(activity_manage_sys) T(alchemy_database) T(announcement) T(card_attribute_sys) \
    T(card_quality_sys) T(card_star_sys) T(chanel_id) T(charge_database) T(checkpoints_sys) T(city_exp) \
    T(dropitem_data) T(drop_type) T(equipbase_sys) T(gifts_data) T(harm_rank_date) T(harm_rank_sys) \
    T(harm_times) T(hero_group_sys) T(intensify_demand_sys) T(item_base_sys) T(lottery_base) \
    T(lottery_data_sys) T(market_database_sys) T(market_refresh_data) T(monster_addition) \
    T(player_initial_data) T(pupilguide_combat_darta) T(pupilguide_data) T(pvprobat_data) T(pvp_rank_sys) \
    T(pvp_times) T(reward_rank_sys) T(role_icon_data) T(role_name_sys) T(server_configuration) \
    T(shield_database) T(sign_data_sys) T(skill_effect) T(skill_trajectory) T(skill_upgrade) \
    T(skill_visual_effect) T(synopsis_allocation) T(synopsis_data) T(system_open_sys) \
    T(task_integral_reward_data) T(task_sys) T(vip_sys)

// Plain records of int, bool, float and text fields: tab_vip_sysDataStruct and so on.
#define TABLE_FIELD(type, name) type name{};
// A field `id` becomes visit("id", row.id), so a member's name must be that of its XML element.
#define TABLE_VISIT(type, name) visit(#name, row.name);
// FIELDS is itself a macro, expanded once to declare the members and once to visit them, so a new
// field needs one entry only.
#define TABLE_ROW(record, FIELDS)                                \
    struct record {                                              \
        FIELDS(TABLE_FIELD)                                      \
        template <class Row, class Visit>                        \
        static void each(Row& row, Visit visit) {                \
            FIELDS(TABLE_VISIT)                                  \
        }                                                        \
    };
// For vip_sys this makes tab_vip_sysDataStruct out of FIELDS_vip_sys.
#define TABLE_RECORD(table) TABLE_ROW(tab_##table##DataStruct, FIELDS_##table)

// Each list needs an int field `id`, under which ConfigTable files the row.
ALL_TABLES(TABLE_RECORD)
TABLE_ROW(tab_language_DataStruct, FIELDS_language_data)

#undef TABLE_RECORD
#undef TABLE_ROW
#undef TABLE_VISIT
#undef TABLE_FIELD
