#pragma once

// The commands of the game protocol: area * 100 + operation. Beside each what travels: request -> reply; * is a push,
// which the server sends by itself. "tid" is a TemplateIdx_Request, "id" a TemplateStr_Request; without any the body is
// empty.
namespace client_protocol {

enum Command : int {
    CP_KICKOUT = 11003,             // * no body: logged out

    CP_LOAD_ROLE = 11101,           // -> Role
    CP_TAKE_ENERGY = 11104,         // -> RoleEnergy
    CP_LOAD_ENERGY = 11105,         // -> RoleEnergy
    CP_NEWBIES = 11106,             // Newbies -> Newbies: how far the guide has come
    CP_UPDATE_ROLE = 11108,         // CreateRole_Request -> CreateRole_Request
    CP_LOAD_STATUS = 11109,         // -> RoleStatus
    CP_LOAD_PURCHASE = 11110,       // -> Purchase_list

    CP_LOAD_HERO = 11201,           // -> HeroList
    CP_TAKE_HERO = 11202,           // tid: hero card -> TakeHero
    CP_COMBINE_HERO = 11203,        // tid: hero -> BuHero
    CP_STAR_HERO = 11204,           // tid: hero -> BuHero
    CP_QUALITY_HERO = 11205,        // tid: hero -> BuHero
    CP_ADORN_HERO = 11206,          // AdornHero -> ItemList
    CP_TRAIN_HERO = 11207,          // TrainHero_Request -> TrainHero_Response
    CP_SKILL_HERO = 11208,          // HeroSkill_Request -> BuHero

    CP_LOAD_TEAM = 11301,           // -> Team
    CP_REFRESH_TEAM = 11302,        // Team -> Team

    CP_LOAD_ITEM = 11401,           // -> ItemList
    CP_GRANT_ITEM = 11402,          // * BuItem
    CP_INTENSIFY_ITEM = 11404,      // IntensifyItem_Request -> BuItem
    CP_QUALITY_ITEM = 11405,        // tid: the piece's own id -> BuItem
    CP_COMBINE_ITEM = 11407,        // CombineItem_Request -> BuItem
    CP_SELL_ITEM = 11408,           // SellItem_Request -> BuItem
    CP_GOLD_ALCHEMY = 11409,        // -> GoldAlchemy_Response

    CP_LOAD_TAVERN = 11501,         // -> Tavern_Response
    CP_TAVERN_ITEM = 11502,         // Tavern_Request -> TavernItem_Response

    CP_LOAD_MARKET = 11601,         // tid: shop, 0 normal, 1 black, 2 arena, 3 tower -> Market
    CP_BUY_MARKET = 11602,          // tid: MarketItem.tid of the offer -> BuItem
    CP_REFRESH_MARKET = 11603,      // tid: shop -> RefeshMarket_Response

    CP_LOAD_TOWER = 11701,          // -> TowerList: the campaign's stages
    CP_TOWER_RESET = 11702,         // tid: stage -> SimpleItem
    CP_TOWER_ENTER = 11703,         // tid: stage -> EnterTower_Response
    CP_TOWER_RESULT = 11704,        // TowerResult_Request -> TowerResult_Response
    CP_TOWER_MOPUP = 11705,         // TowerMopup_Request -> MopupTower_Response

    CP_LOAD_SIGN = 11801,           // -> Sign
    CP_SIGN = 11802,                // -> Sign_Response
    CP_LOAD_EMAIL = 11811,          // -> EmailList
    CP_TAKE_EMAIL = 11812,          // id: mail -> ItemList

    CP_LOAD_TASK = 11901,           // -> TaskList_Response
    CP_TAKE_TASK = 11902,           // tid: task -> TaskTask_Response
    CP_TAKE_LIVENESS = 11903,       // tid: chest -> ItemList

    CP_LOAD_ARENA = 12001,          // -> ArenaInfo
    CP_LOAD_ARENAROLE = 12002,      // -> ArenaRole_List
    CP_ARENA_TEAM = 12003,          // Team -> ArenaInfo
    CP_ENTER_ARENA = 12005,         // id: opponent -> EnterArena_Response
    CP_RESULT_ARENA = 12006,        // ResultArena_Request -> ArenaInfo
    CP_RANK_ARENA = 12007,          // -> Simple_ArenaRole_List
    CP_ARENA_RECORD = 12008,        // -> ArenaRecord_List
    CP_RESET_ARENA = 12009,         // -> ResetArena_Response

    CP_LOAD_PATA = 12101,           // -> PataInfo: the tower
    CP_RESET_PATA = 12102,          // -> ResetArena_Response
    CP_ENTER_LEVEL = 12103,         // -> EnterTower_Response
    CP_RESULT_LEVEL = 12104,        // TowerResult_Request -> TowerResult_Response
    CP_BOX_LEVEL = 12105,           // tid: box -> ItemList
    CC_MOPUP_LEVEL = 12106,         // -> MopupTower_Response

    CP_LOAD_PRISON = 12201,         // -> Prison_Response
    CP_SEARCH_PRISON = 12202,       // -> PrisonSearch_Response
    CP_ENTER_PRISON = 12203,        // -> PrisonEnter_Response
    CP_RESULT_PRISON = 12204,       // tid: 1 won, 0 lost -> PrisonResult_Response
    CP_TEXT_PRISON = 12205,         // -> ArenaRecord_List
    CP_REVOLT_PRISON = 12207,       // -> PrisonEnter_Response
    CP_REVOLT_RESULT = 12208,       // tid: 1 won, 0 lost -> Prison_Response
    CP_RELEASE_PRISON = 12209,      // id: prisoner -> PrisonList_Response

    CP_LOAD_ACHIEVEMENT = 12301,    // -> Achievement_List
    CP_TAKE_ACHIEVEMENT = 12302,    // tid: entry -> ItemList

    CP_LOAD_WORLDBOSS = 12401,      // -> WorldBossRole
    CP_ENTER_WORLDBOSS = 12402,     // -> EnterArena_Response
    CP_RESULT_WORLDBOSS = 12403,    // Worldboss_Request -> Worldboss_Response
    CP_RANK_WORLDBOSS = 12404,      // -> Simple_ArenaRole_List
    CP_RESET_WORLDBOSS = 12405,     // -> ResetArena_Response

    CP_LOAD_DEVIL = 12501,          // -> DevilInfo: the throne
    CP_LOAD_TEAMMATE = 12502,       // -> Teammate_list
    CP_ENTER_DEVIL = 12503,         // EnterDevil_Request -> EnterDevil_Response
    CP_RESULT_DEVIL = 12504,        // ResultArena_Request -> ResultDevil_Response
    CP_LOAD_COMMISSION = 12505,     // -> Hire_list
    CP_RECEIVE_COMMISSION = 12506,  // -> ConsumeItem
    CP_RANK_DEVIL = 12507,          // -> Simple_ArenaRole_List
    CP_RESET_DEVIL = 12508,         // -> ResetArena_Response

    CP_LOAD_TALK = 12601,           // tid: 1 -> TalkBroad_List
    CP_TALK = 12603,                // Talk_Request -> nobody reads it
    CP_TALK_RESPONSE_BC = 12604,    // * TalkBroad
    CP_LOAD_PLAYER = 12605,         // id: player -> Simple_ArenaRole

    CP_RECHARGE = 22001,            // * Recharge
    CP_EXCHANGE_CODE = 22002,       // id: code -> ItemList

    CP_LOAD_FRIEND = 23001,         // -> Simple_RoleList
    CP_ADD_FRIEND = 23002,          // id: player -> nobody reads it
    CP_FRIEND_APPLY = 23003,        // * Simple_Role
    CP_DELETE_FRIEND = 23004,       // id: friend -> nobody reads it
    CP_LOAD_FRIEND_APPLY = 23005,   // -> Simple_RoleList
    CP_ACCEPT_FRIEND = 23006,       // id: applicant -> Simple_Role
};

}  // namespace client_protocol
