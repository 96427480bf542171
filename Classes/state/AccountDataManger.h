#pragma once

#include "Cmds.pb.h"
#include "engine/object.h"
#include "state/Records.h"

// The player as the game knows them: filled by replies of the server, each by its row in Replies.cpp, and read by every
// screen. Its parts stand in files of their own: AccountHeroes.cpp, AccountItems.cpp...
class AccountDataManger : public engine::Object, public Account_ST {
public:
    static AccountDataManger* sharedAccountDataManger();
    static void destroyInstance();
    AccountDataManger();
    bool init();

    // --- role and money (AccountDataManger.cpp)
    Account_ST& m_account = *this;                 // to copy the role as a whole
    std::string m_uid;
    int m_gold = 0, m_diamond = 0, m_honor = 0, m_towerCoin = 0, m_fifthCoin = 0;
    int m_energyTime = 0;                          // server time of the last point of energy
    bool m_hasMail = false, m_isExitGame = false;

    void initUserBaseData(const Cmd::Role& role);
    void initroleStatusInfoFromNet(const Cmd::RoleStatus& status);
    void RechargeResult(const Cmd::Recharge& result);
    void setUserLeve(int level);
    void setNameFigure(const std::string& name, const int& figure);
    void checkMoney(int kind, int value);          // kinds 0 to 4: gold, diamonds, honour, tower currency, the fifth
    void setUserEnergy(int energy);
    void takeEnergy(int energy, int growsFrom);    // as the server tells it, with all that has grown until now
    bool growEnergy();                             // until now; false: there is no more than before
    void setUserExp(int experience) { m_exp = experience; }
    void setUserGold(int gold) { m_gold = gold; }
    void setUserGem(int diamonds) { m_diamond = diamonds; }
    int getUserEnergy() const { return m_energy; }
    int getOwnerEnergy() const { return m_energy; }
    int getUserLeve() const { return m_level; }
    int getUserGold() const { return m_gold; }
    int getUserGem() const { return m_diamond; }
    int getUserVipLevel() const { return m_vipLevel; }

    // Asks for it again.
    int m_lastRefreshTime = 0;
    void resetData();                              // campaign and tower, on a new day
    void reloadData();                             // all that replies which were lost may have changed

    // Nothing calls these (spare/UncalledMethods.cpp): every change is announced as "userDataChange".
    enum UserDataEventType_E : int { RoleData, MoneyData, HeroData, ItemData };
    using UserDataHandler = void (engine::Object::*)(std::string event, engine::Object* data);
    void registerUserDataChangeEventListen(UserDataEventType_E kind, engine::Object* target, UserDataHandler handler);
    void unregisterUserDataChangeEventListen(UserDataEventType_E kind, engine::Object* target, UserDataHandler handler);
    void onUserDataChangeEvent(UserDataEventType_E kind);
    engine::Object* getChangeUserDataDicWithType(UserDataEventType_E kind) const;  // what listeners are handed: "name=value"
    std::vector<AccountStageProp_ST> getEquipQualityTop();
    void initUserID(const Cmd::Login_Response& reply);
    void Reset();

    // --- heroes (AccountHeroes.cpp). A look-up of one that is not owned adds an empty record
    std::map<int, int> m_heroCardToId;
    std::vector<int> m_allHeroIds;                 // of the whole game, ascending
    std::map<int, StarLeveNeedST> m_starNeeds;
    void initHeroWithConfig();                     // once the tables are loaded
    void initHeroList(const Cmd::HeroList& list);
    void updataHeroFromNet(const Cmd::BuHero& reply);
    void updateHeroFromNet(const Cmd::TrainHero_Response& reply);
    std::vector<int>& getOwnerHeroVector();
    std::vector<int> getOwnerAndNotOwnerHeroVector() const;  // those not owned are negative
    std::vector<std::string> getOwnerHeroStringIDVector() const;
    AccountHero_ST& getHeroDataWithStringID(int heroId);
    const AccountHero_ST& getHeroDataWithStringIDconst(int heroId);
    int getHeroNetIDWithConfigID(int cardId) const;
    int getHeroPageIDWithHeroID(int cardId) const; // the stack of the hero's chips, or 0
    int getHeroNeedStarCount(int cardId, int step);

    // --- what heroes are worth in battle (AccountWarData.cpp)
    std::map<int, HeroWarData_ST> m_heroWarData;
    std::vector<rules::HeroState::Worn> wornBy(const AccountHero_ST& hero);
    HeroWarData_ST ComputeHeroWarData(const AccountHero_ST& hero);
    void updateHeroWarData(int heroId);
    void initAllHeroWarData();
    HeroWarData_ST& getHeroWarDataWithID(int heroId);

    // --- bag and equipment (AccountItems.cpp)
    std::map<int, int> m_itemIdToConfig;
    std::map<int, std::vector<int>> m_wornEquip;   // by hero
    void initItemList(const Cmd::ItemList& list);
    std::vector<int> getOwnerItemsVector() const;
    std::vector<int> getItemNetIDWithConfigID(int configId) const;
    int countOf(int configId) const;               // how many the player has; of equipment: that nobody wears
    std::vector<int> getOwnerEquipVector() const;
    std::vector<AccountEquip_ST> getOwnerEquipVectorSpace(int subtype);
    AccountEquip_ST getEquipDataWithIntID(int itemId);
    AccountEquip_ST getEquipDataWithItem(const Cmd::Item& item) const;
    AccountStageProp_ST& getItemDataWithIntID(int itemId);  // of one not owned a placeholder, good until the next call
    std::vector<int> getPowerEquipVectorForHero(int heroId, int slot);
    std::vector<int> getHeroEquipVector(int heroId) const;

    // --- line-ups (AccountLineups.cpp), five card ids as texts; "0": empty
    std::vector<std::string> getNomalLineupVector();
    std::vector<std::string> getFightLineupVector();
    std::vector<std::string> getZhenZhanLineupVector();
    void setNomalLineup(const std::vector<std::string>& cards);
    void setFightLineup(const std::vector<std::string>& cards);
    void setZhenZhanLineup(const std::vector<std::string>& cards);
    void setNomalLineUpWithNet(const Cmd::Team& team);

    // --- gains and costs (AccountGains.cpp). A hero card is turned at once, by a request of its own
    bool m_heroCardNewHero = false;                // whether the last card was a new hero
    void addItemList(const Cmd::ItemList& list);
    void addToolFromNet(const Cmd::BuItem& reply);
    void equipStreng(const Cmd::BuItem& reply);
    void takeHeroCard(const Cmd::TakeHero& reply);

    // --- chat and friends (AccountSocial.cpp)
    std::vector<Cmd::TalkBroad> m_worldChat, m_unionChat;
    std::vector<Cmd::Simple_Role> m_friends;
    const std::vector<Cmd::TalkBroad>& getChatData(int channel) const;
    void setChatData(const std::vector<Cmd::TalkBroad>& list, const int& channel);  // 1 or 3
    void AddFriendData(const Cmd::Simple_Role& role);
    static Cmd::Simple_RoleList applications();
    void addApplications(const Cmd::Simple_RoleList& list);
    void dropApplications(const Cmd::Simple_RoleList& answered);
    void DeleteFriendByUserid(const std::string& uid);

    // --- campaign and tower (AccountCampaign.cpp)
    std::map<int, CopyData_ST> m_copyData;
    std::vector<CopyRoomData_ST> m_copyRooms;      // of the stage that is entered
    CopyWinData_ST m_copyWin;
    MopUpData_ST m_mopUp;
    std::map<int, TowerBoxData_ST> m_towerBoxes;
    DevilTowerData_ST m_tower;
    std::vector<AccountStageProp_ST> m_towerBoxReward;
    bool m_skipStageIntro = false;
    void initCopyDataFromNet(const Cmd::TowerList& list);
    CopyData_ST getCopyDataWithId(int levelId);
    void updateCopyCountWithId(int levelId, int count);
    void updateCopyResetWithId(int levelId, int reset);
    void initCopyRoomDataFromNet(const Cmd::EnterTower_Response& reply);
    CopyRoomData_ST getCopyRoomDataWithIndex(int index) const;
    void initCopyWinDataFromNet(const Cmd::TowerResult_Response& reply, int levelId, int copyType);
    CopyWinData_ST getCopyWinData() const;
    void initMopUpDataFromNet(const Cmd::MopupTower_Response& reply, int levelId, int copyType);
    MopUpData_ST getMopUpData() const;
    void initTowerDataFromNet(const Cmd::PataInfo& info);
    DevilTowerData_ST getTowerData() const;
    void setTowerData(const DevilTowerData_ST& tower);
    TowerBoxData_ST getBoxDataWithId(int levelId);
    void setBoxDataWithId(int levelId);
    void resetBoxData();
    void initTowerBoxReward(const Cmd::ItemList& list);
    std::vector<AccountStageProp_ST>& getTowerBoxReward();

    // --- shops, sign-in, mail, tavern (AccountShops.cpp)
    MarketData_ST m_nomalMarket, m_blackMarket, m_arenaShop, m_devilShop;
    int m_signIndex = 0, m_signState = 0, m_signedDays = 0;
    std::vector<MailItem_ST> m_mails;
    int m_tavernFreeDraws = 0, m_tavernBronzeCountdown = 0, m_tavernSilverCountdown = 0;
    std::vector<SimpleItemData_ST> m_tavernItems;
    void initMarketFromNet(int shop, const Cmd::Market& market);  // 0 to 3, as the server counts them
    void initSignRecord(const Cmd::Sign& sign);
    void AddSignResponse(const Cmd::Sign_Response& reply);
    void initMailItemList(const Cmd::EmailList& list);
    void setTavernST(const Cmd::Tavern_Response& reply);
    void addTavernResponse(const Cmd::TavernItem_Response& reply);

    // --- arena and prison (AccountArena.cpp)
    int m_arenaCount = 0, m_arenaRank = 0, m_arenaMaxRank = 0, m_arenaBuyCount = 0;
    std::vector<ArenaOpponentST> m_arenaOpponents;
    std::vector<ArenaRecordDataST> m_arenaRecords;
    int m_attackWin = 0, m_attackFail = 0, m_attackWinRate = 0, m_defenseWin = 0, m_defenseFail = 0, m_defenseWinRate = 0;
    std::vector<PrisonRoleData_ST> m_prisoners;
    PrisonData_ST m_prison;
    PrisonEnterData_ST m_prisonEnter;
    std::vector<ArenaRecordDataST> m_prisonRecords;
    AccountHero_ST foreignHero(const Cmd::Hero& hero) const;  // of another player
    void initArenaFromNet(const Cmd::ArenaInfo& info);
    void initOpponentFromNet(const Cmd::ArenaRole_List& list);
    void initArenaRecord(const Cmd::ArenaRecord_List& list);
    void resetOpponetFromNet(const Cmd::ResetArena_Response& reply);
    PrisonRoleData_ST getPrisonRole(const Cmd::PrisonRole_Response& role);
    void initPrisonDataFromNet(const Cmd::Prison_Response& reply);
    PrisonData_ST getPrisonData() const;
    void updatePrisonTarget(const Cmd::PrisonSearch_Response& reply);
    void initPrisonEnterFromNet(const Cmd::PrisonEnter_Response& reply);
    PrisonEnterData_ST& getPrisonEnterData();
    void updatePrisonList(const Cmd::PrisonResult_Response& reply);
    std::vector<PrisonRoleData_ST> getPrisonList();
    int getPrisonRealCount() const;
    void releasePrisonRole(int index);
    void initPrisonRecordFromNet(const Cmd::ArenaRecord_List& list);
    std::vector<ArenaRecordDataST> getPrisonRecord() const;

    // --- throne and world boss (AccountThrone.cpp)
    int m_throneState = 0;  // gold paid for hired heroes, until their fight has brought a result
    int m_throneHonor = 0, m_throneCount = 0, m_throneRefresh = 0;
    std::vector<ThronePlayerData_ST> m_thronePlayers;  // five seats while the screen is open
    std::vector<TeamData_ST> m_friendTeams;
    ThroneEnterData_ST m_throneEnter;
    std::map<int, int> m_throneSeatOfHero;
    int m_throneGainToken = 0, m_throneGainGold = 0;
    std::vector<HireRoleData_ST> m_throneIncome;
    WorldBossData_ST m_worldBoss;
    WorldBossResultData_ST m_bossResult;
    void initThroneFromNet(const Cmd::DevilInfo& info);
    std::vector<ThronePlayerData_ST>& getThronePlayerData();
    void setThronePlayerData(const std::vector<ThronePlayerData_ST>& players);
    ThronePlayerData_ST* getThronePlayerDataWithIndex(int index);  // outside the seats an empty one
    void setThronePlayerDataWithIndex(int index, const ThronePlayerData_ST& player);
    void initFriendTeamData(const Cmd::Teammate_list& list);
    std::vector<TeamData_ST>& getThroneFriendTeamData();
    void initThroneEnterSeat(int heroId, int seat);
    void initThroneEnterDataFromNet(const Cmd::EnterDevil_Response& reply);
    ThroneEnterData_ST getThroneEnterData() const;
    void initThroneResultData(const Cmd::ResultDevil_Response& reply);
    void initThroneIncomeDataFromNet(const Cmd::Hire_list& list);
    std::vector<HireRoleData_ST> getThroneIncomeData() const;
    void resetThroneFromNet(const Cmd::ResetArena_Response& reply);
    void initWorldBossFromNet(const Cmd::WorldBossRole& role);
    WorldBossData_ST getWorldBossData() const;
    void updateWorldBossData(const Cmd::EnterArena_Response& reply);
    void resetBossFromNet(const Cmd::ResetArena_Response& reply);
    void initWorldBossResultFromNet(const Cmd::Worldboss_Response& reply);
    WorldBossResultData_ST getWorldBossResultData() const;

    // --- tasks and activities (AccountTasks.cpp)
    std::vector<TaskItem_ST> m_taskItemList;
    std::vector<AchievementData_ST> m_achievements;
    std::vector<int> m_openActivities;
    void initTaskList();
    void AddTaskItem(const Cmd::TaskInfo& info);
    void addTaskReward(const Cmd::TaskTask_Response& reply);  // with the tasks that follow
    void DeleteTaskItem(int taskId);
    void FinishTask(int taskId);                   // nothing calls it
    TaskItem_ST* getTaskID(int taskId);            // or null
    void initAchievementList(const Cmd::Achievement_List& list);
    AchievementData_ST* getAchievementID(int goalId);
    void AddAchievementID(int goalId);

private:
    enum class Source { List, Tool, Equipment };
    void ClientNetStateChangeCallBack(std::string name, engine::Object* object);
    void forgetAccount();
    void takeRole(int level, int experience, int gold, int energy);
    AccountHero_ST heroFrom(const Cmd::Hero& hero, int emptySkill) const;
    void applyHero(const Cmd::Hero& target, const google::protobuf::RepeatedPtrField<Cmd::Item>& items);
    void takeItem(const Cmd::Item& item, Source source, std::vector<int>& changedHeroes);
    void turnHeroCard(const Cmd::Item& item, int heroId, Source source);
    void dressHero(int heroId, int itemId, int subtype);
    void undressHero(int heroId, int itemId);
    void forgetItem(int itemId);
    void storeItem(const AccountStageProp_ST& item);
    int gained(const Cmd::Item& item);
    std::vector<std::string> lineupTexts(const int (&lineup)[5]);
    void setLineup(int (&lineup)[5], const std::vector<std::string>& cards);

    std::string m_loadedUid;                       // whose data the per-mode states hold
    AccountStageProp_ST m_placeholder;
};
