#pragma once

#include "config/rules/Growth.h"
#include "config/rules/HeroValues.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

// What the game knows of the player and of others, as plain records that screens copy.

struct SimpleItemData_ST {
    int itemId = 0, count = 0;
};

struct EquipVale_ST {  // of a piece of equipment, one entry an attribute
    std::vector<int> kinds, values;
    std::vector<float> growth;  // for each level of strengthening
};

struct AccountEquip_ST {
    int configId = 0, itemId = 0, quality = 0, level = 0, holderId = 0;  // holder: the hero who wears it, 0 nobody
    int subtype = 0;                                                     // its place on the hero, 0 to 5
    int type = 0;                                                        // 1: for magic heroes
    int apparelLevel = 0;                                                // the hero level that it needs
    EquipVale_ST values;
    int count = 0;
};

struct AccountStageProp_ST {  // a stack of items or a piece of equipment
    int m_configId = 0, m_itemId = 0, m_count = 0, m_quality = 0, m_level = 0;
    int m_kind = -1;      // 1 equipment, 2 fragment, 3 consumable
    int m_itemType = -1;  // `item_sub_item` of the table
    int m_holderId = 0;
};

struct AccountHero_ST {
    int m_cardId = 0, m_heroId = 0;  // the same number
    int m_level = 0, m_exp = 0;
    int m_star = 0;                  // 0 to 4 for one to five stars
    int m_quality = 0;
    int m_skillLevel[7] = {}, m_skillOpen[7] = {};
    int m_power = 0;
    int m_equip[6] = {};             // item ids by place, 0: none
    std::vector<AccountEquip_ST> m_equipList;  // of other players' heroes
};

using StarLeveNeedST = rules::StarNeeds;
using HeroWarData_ST = rules::HeroValues;

struct Account_ST {  // the role
    int m_exp = 0, m_energy = 0, m_buyEnergyCount = 0;
    std::string m_name;
    int m_vipExp = 0, m_figure = 0, m_level = 1, m_vipLevel = 0;
    int m_maxRecharge = 0, m_consumeGem = 0, m_recharge = 0, m_dayRecharge = 0;
    int m_fightPower = 0;                                             // of the arena's defence team
    std::vector<int> m_ownedHeroIds;
    std::map<int, AccountHero_ST> m_heroes;
    std::vector<int> m_ownedItemIds;
    std::map<int, AccountStageProp_ST> m_items;
    int m_nomalLineup[5] = {}, m_fightLineup[5] = {}, m_zhenZhanLineup[5] = {};
    int m_prevLevel = 0;                                              // before the last rise that nobody has shown yet
    int m_heroLevelLimit = 0, m_equipStrengthLimit = 0, m_energyLimit = 0;
    int m_alchemyCount = 0, m_loginDays = 0, m_serialLoginDays = 0;
};

// --- campaign and tower

struct CopyData_ST {
    int m_levelId = 0, m_stars = 0, m_count = 0, m_reset = 0, m_time = 0, m_total = 0;  // tries and resets of today
};
struct CopyRoomData_ST {
    int m_gold = 0;
    std::map<int, std::vector<SimpleItemData_ST>> m_drops;  // by the monster's seat
};
struct HeroData_ST {
    int m_heroId = 0, m_cardId = 0, m_level = 0, m_exp = 0, m_star = 0, m_quality = 0, m_oldLevel = 0, m_oldExp = 0;
};
struct ItemData_ST {
    int m_itemId = 0, m_configId = 0, m_count = 0, m_level = 0, m_holderId = 0;  // count: what was gained
};
struct CopyWinData_ST {
    int m_gold = 0, m_finalGold = 0, m_tub = 0, m_mclv = 0, m_mctub = 0, m_energy = 0, m_exp = 0, m_count = 0, m_appraise = 0,
        m_time = 0;
    std::vector<HeroData_ST> m_changedHeroes;
    std::vector<ItemData_ST> m_resultItems;
};
struct MopUpData_ST {
    int m_gold = 0, m_finalGold = 0, m_tub = 0, m_mclv = 0, m_mctub = 0, m_energy = 0, m_count = 0;
    std::vector<ItemData_ST> m_resultItems;
};
struct TowerBoxData_ST {
    int m_levelId = 0, m_state = 0;  // 1: opened
};
struct DevilTowerData_ST {
    int m_curLevel = 0, m_maxLevel = 0, m_reset = 0, m_time = 0;
};

// --- shops, mail, sign-in

struct MarketItemData_ST {
    int m_configId = 0;     // of the offer
    bool m_sold = false;
    float m_discount = 1;
};
struct MarketData_ST {
    int m_refresh = 0, m_time = 0;
    std::vector<MarketItemData_ST> m_goods;
};
struct MailItem_ST {
    std::string m_mailId, m_sender, m_text, m_title;
    int m_type = 0, m_time = 0;  // type 0: nothing attached
    std::vector<SimpleItemData_ST> m_attachments;
};

// --- arena, prison, throne, world boss

struct ArenaOpponentST {
    std::string m_uid, m_roleName;
    int m_level = 0, m_figure = 0, m_rank = 0, m_power = 0, m_bestHeroId = 0;
    std::vector<AccountHero_ST> m_heroList;
    int m_seats[5] = {};
};
struct ArenaRecordDataST {
    std::string m_roleName;
    int m_figure = 0, m_level = 0;
    bool m_win = false;
    int m_time = 0, m_type = 0;
};
struct PrisonRoleData_ST {
    std::string m_uid, m_roleName;  // no uid: a free cell
    int m_level = 0, m_figure = 0, m_type = 0, m_state = 0, m_cycle = 0, m_income = 0, m_time = 0;
    std::vector<AccountHero_ST> m_heroList;
    int m_power = 0, m_bestHeroId = 0;
};
struct PrisonData_ST {
    int m_state = 0, m_count = 0, m_search = 0;
    std::string m_master;
    int m_figure = 0;
    PrisonRoleData_ST m_target;
};
struct PrisonEnterData_ST {
    std::string m_uid, m_roleName;
    int m_level = 0, m_figure = 0, m_seats[5] = {};
    std::vector<AccountHero_ST> m_heroList;
};
struct ThronePlayerData_ST {  // one of five seats; the first is that of an own hero, the others are hired from friends
    std::string m_uid, m_roleName;
    int m_heroId = 0, m_quality = 0, m_power = 0;  // hero 0: empty
};
struct TeamData_ST {
    std::string m_uid, m_roleName;
    std::vector<int> m_heroIds, m_fightList;
    int m_fightCapacity = 0;
};
struct ThroneEnterData_ST {
    int m_seats[5] = {};
    std::vector<AccountHero_ST> m_heroList;
};
struct HireRoleData_ST {
    std::string m_uid, m_roleName;
    int m_level = 0, m_figure = 0, m_honor = 0, m_heroId = 0, m_gold = 0, m_time = 0;
};
struct WorldBossData_ST {
    int m_rank = 0, m_damage = 0, m_times = 0, m_cdTime = 0, m_bossId = 0, m_buyCount = 0;
};
struct WorldBossResultData_ST {
    std::string m_uid, m_roleName;
    int m_level = 0, m_figure = 0, m_rank = 0, m_power = 0;
};

// --- tasks and activities

struct TaskItem_ST {
    int m_taskId = 0, m_count = 0;
    bool m_isFinish = false;
};
struct AchievementData_ST {
    int m_goalId = 0, m_activityId = 0, m_time = 0;  // time: when it was claimed
};
