// The player's data, fed by replies of the server and the real tables.
#include "app/ObserverManger.h"
#include "config/rules/Growth.h"
#include "engine/player.h"
#include "net/client_protocol.h"
#include "state/ObjectMassageManger.h"
#include "state/OwnFacts.h"
#include "state/Shorthand.h"
#include "state/TaskManage.h"
#include "state/UserActionManage.h"
#include "tests/OwnFolder.h"

#include <gtest/gtest.h>

namespace {

class AccountTest : public testing::Test {
protected:
    AccountTest() {
        tables().readAll();
        tables().readConfigtab_language_Data();
        AccountDataManger::destroyInstance();
        account().initHeroWithConfig();
    }
    ~AccountTest() override { AccountDataManger::destroyInstance(); }

    static Cmd::Hero hero(int card, int level, int star, int quality) {
        Cmd::Hero hero;
        hero.set_id(card);
        hero.set_tid(card);
        hero.set_level(level);
        hero.set_advlv(star);
        hero.set_qualv(quality);
        for (int place = 0; place < 6; ++place) {
            Cmd::SkillInfo& skill = *hero.add_list();
            skill.set_index(place);
            skill.set_level(1);
        }
        return hero;
    }
    static Cmd::Item& addItem(Cmd::ItemList& list, int id, int tid, int count, int level = 1, int wearer = 0) {
        Cmd::Item& item = *list.add_list();
        item.set_id(id);
        item.set_tid(tid);
        item.set_num(count);
        item.set_level(level);
        item.set_htid(wearer);
        return item;
    }

    static void loadHeroes(std::initializer_list<Cmd::Hero> heroes) {
        Cmd::HeroList list;
        for (const Cmd::Hero& one : heroes) *list.add_list() = one;
        account().initHeroList(list);
    }
    static void loadTasks(std::initializer_list<int> ids) {
        account().initTaskList();
        for (const int id : ids) {
            Cmd::TaskInfo task;
            task.set_tid(id);
            account().AddTaskItem(task);
        }
        TaskManage::shareTaskManage()->initTask();
    }

    engine::Player player{{.packageFolder = PACKAGE_FOLDER, .writableFolder = ownFolder()}};
};

// Base, ten levels at two stars (48 x 1.2 and so on), one quality, a sword of level 10, and the passive skill.
TEST_F(AccountTest, AHeroIsWorthWhatItsTablesSay) {
    Cmd::HeroList heroes;
    *heroes.add_list() = hero(1002, 10, 1, 1);
    account().initHeroList(heroes);
    Cmd::ItemList items;
    addItem(items, 1000001, 300001, 1, 10, 1002);
    account().initItemList(items);
    account().initAllHeroWarData();

    const HeroWarData_ST worth = account().getHeroWarDataWithID(1002);
    EXPECT_EQ(worth.hp, 560 + 576 + 60);
    EXPECT_EQ(worth.physicsAttack, 104 + 14 + 7) << "4 + 10 of the sword, 5 + 2 of the skill";
    EXPECT_EQ(worth.armor, 49);
    EXPECT_EQ(worth.magicResist, 25);
    EXPECT_EQ(worth.magicStrength, 0);
    EXPECT_EQ(worth.crit, 5) << "of every card";
    EXPECT_EQ(worth.moveSpeed, 120);
}

TEST_F(AccountTest, AWeaponCountsAtOnceWornAndStrengthened) {
    loadHeroes({hero(1002, 10, 1, 1)});
    const auto attack = [] { return account().getHeroWarDataWithID(1002).physicsAttack; };
    const int bare = attack();
    Cmd::ItemList worn;
    Cmd::Item& sword = addItem(worn, 1000001, 300001, 1, 1, 1002);
    account().addItemList(worn);
    const int armed = attack();
    EXPECT_GT(armed, bare);
    sword.set_level(11);
    Cmd::BuItem strengthened;
    *strengthened.mutable_list() = worn.list();
    account().equipStreng(strengthened);
    EXPECT_GT(attack(), armed);
}

TEST_F(AccountTest, TheBagCountsTotalsAndForgetsWhatIsGone) {
    Cmd::ItemList items;
    addItem(items, 100101, 100101, 10);
    addItem(items, 1000001, 300001, 1);
    account().initItemList(items);
    EXPECT_EQ(account().getItemDataWithIntID(100101).m_count, 10);

    Cmd::BuItem reply;
    reply.set_id(0);
    reply.set_final(1234);
    Cmd::ItemList left;
    addItem(left, 100101, 100101, 4);
    addItem(left, 1000001, 300001, 0);
    *reply.mutable_list() = left.list();
    account().addToolFromNet(reply);
    EXPECT_EQ(account().getItemDataWithIntID(100101).m_count, 4) << "the new total, not a gain";
    EXPECT_TRUE(account().getOwnerEquipVector().empty());
    EXPECT_EQ(account().getUserGold(), 1234);
}

TEST_F(AccountTest, TasksShowTheirProgressAndTheFinishedFirst) {
    account().m_level = 5;
    account().initTaskList();
    for (const int id : {15111, 15101, 16101}) {
        Cmd::TaskInfo task;
        task.set_tid(id);
        task.set_count(id == 16101 ? 7 : 0);
        task.set_state(0);
        account().AddTaskItem(task);
    }
    TaskManage& tasks = *TaskManage::shareTaskManage();
    tasks.initTask();
    ASSERT_EQ(tasks.m_mainTaskList.size(), 2u);
    EXPECT_EQ(tasks.m_mainTaskList[0].m_taskId, 15101) << "level 5 is reached";
    EXPECT_TRUE(tasks.m_mainTaskList[0].m_isFinish);
    EXPECT_FALSE(tasks.m_mainTaskList[1].m_isFinish);
    ASSERT_EQ(tasks.m_dayTaskList.size(), 1u);
    EXPECT_EQ(tasks.m_dayTaskList[0].m_title, "冒险之路（5/5）");
    EXPECT_TRUE(tasks.isDayFinish());
}

TEST_F(AccountTest, PassiveSkillsAreThoseOfTheOwnHeroes) {
    const auto gain = [] { return account().getHeroWarDataWithID(1003).armorBonus; };
    loadHeroes({hero(1003, 30, 1, 6)});
    const int own = gain();
    EXPECT_GT(own, 0);

    Cmd::ArenaRole_List opponents;
    Cmd::Hero& theirs = *opponents.add_list()->add_hlist() = hero(1003, 60, 4, 13);
    for (Cmd::SkillInfo& skill : *theirs.mutable_list()) skill.set_level(50);
    account().initOpponentFromNet(opponents);
    EXPECT_GT(account().m_arenaOpponents[0].m_power, account().getHeroWarDataWithID(1003).power);
    EXPECT_EQ(gain(), own) << "a look at an opponent changes nothing";

    loadHeroes({hero(1003, 30, 1, 0)});
    EXPECT_EQ(gain(), 0) << "the hero of another account has not learned it yet";
}

TEST_F(AccountTest, ListsWhatCanBeDone) {
    loadHeroes({hero(1001, 20, 0, 0), hero(1002, 20, 0, 0)});
    Cmd::ItemList items;
    addItem(items, 1000001, 300001, 1, 1, 1002);
    addItem(items, 1000002, 300101, 1);
    for (const int missing : {1003, 1004}) {
        const int chips = account().m_starNeeds[missing].m_fragmentId;
        addItem(items, chips, chips, missing == 1003 ? 100 : 1);
    }
    account().initItemList(items);
    account().setUserGold(1'000'000);
    account().setUserLeve(20);
    const auto& hints = *ObjectMassageManger::sharedObjectMassageManger();
    EXPECT_EQ(hints.getCanSkillUpHeros(), (std::vector{1002, 1001}));
    EXPECT_EQ(hints.getCanLvUpEquips(), std::vector{1000001});
    EXPECT_EQ(hints.getCanCallHeros(), std::vector{1003});
    EXPECT_TRUE(hints.isEquipWillDress());
}

TEST_F(AccountTest, AnotherAccountFindsNothingOfTheFirst) {
    Cmd::Role role;
    Cmd::TowerList stages;
    stages.add_list()->set_tid(400101);
    Cmd::PrisonResult_Response captured;
    captured.mutable_target()->set_uid("prisoner");
    account().m_uid = "first";
    account().initUserBaseData(role);
    account().initCopyDataFromNet(stages);
    account().updatePrisonList(captured);
    account().m_mails.emplace_back();

    account().initUserBaseData(role);
    EXPECT_EQ(account().getPrisonRealCount(), 1) << "the same account once more";
    account().m_uid = "second";
    account().initUserBaseData(role);
    EXPECT_EQ(account().getPrisonRealCount(), 0);
    EXPECT_TRUE(account().m_copyData.empty());
    EXPECT_TRUE(account().m_mails.empty()) << "the city shows a red point for them";
}

TEST_F(AccountTest, AVictoryTellsWhatItBrought) {
    account().setUserLeve(4);
    account().m_prevLevel = 4;
    account().m_energy = 30;
    account().m_copyData[406803] = {406803, 3, 1, 0, 0, 0};
    loadHeroes({hero(1002, 3, 0, 0)});
    Cmd::ItemList bag;
    addItem(bag, 100101, 100101, 10);
    account().initItemList(bag);

    Cmd::TowerResult_Response won;
    won.set_mclv(5);
    won.set_engery(25);
    won.set_finalgold(700);
    won.set_count(2);
    won.set_appraise(1);
    *won.add_hlist() = hero(1002, 4, 0, 0);
    Cmd::ItemList items;
    addItem(items, 100101, 100101, 12);
    *won.mutable_ilist() = items.list();
    constexpr int hunting = 6;
    account().initCopyWinDataFromNet(won, 406803, hunting);

    const CopyWinData_ST told = account().getCopyWinData();
    EXPECT_EQ(told.m_resultItems[0].m_count, 2) << "what came, not the new total";
    EXPECT_EQ(told.m_changedHeroes[0].m_oldLevel, 3);
    EXPECT_EQ(account().getHeroWarDataWithID(1002).level, 4);
    EXPECT_EQ(account().getCopyDataWithId(406803).m_stars, 3) << "the best stays";
    EXPECT_EQ(account().getCopyDataWithId(406801).m_count, 2) << "where the tries of a special copy are counted";
    EXPECT_EQ(account().m_prevLevel, 4);
    EXPECT_EQ(account().m_prevEnergy, 30 - tables().getConfigtab_checkpoints_sysDataST(406803).energy_expend) << "what the fight left";
}

TEST_F(AccountTest, ABetterPieceCountsOnceItsHeroCanWearIt) {
    constexpr int worn = 1000001, spare = 1000002;
    const int needed = tables().getConfigtab_equipbase_sysDataST(300101).equip_apparel_level;
    Cmd::ItemList items;
    addItem(items, worn, 300001, 1, 1, 1002);
    addItem(items, spare, 300101, 1);
    for (const int level : {needed - 1, needed}) {
        loadHeroes({hero(1002, level, 0, 0)});
        account().initItemList(items);
        ObjectMassageManger& hints = *ObjectMassageManger::sharedObjectMassageManger();
        EXPECT_EQ(hints.getEquipCanChangeWithID(worn, {spare}), level == needed);
        EXPECT_EQ(hints.isEquipCh(), level == needed);
    }
}

// Money in a reward leaves a record in the bag, which must not tell yesterday's balance.
TEST_F(AccountTest, MoneyIsAskedForLikeAnItem) {
    for (const auto& [item, kind] : {std::pair(100110, 0), {100109, 1}, {100111, 2}, {100112, 3}, {100113, 4}}) {
        account().checkMoney(kind, 5000);
        EXPECT_EQ(account().getItemDataWithIntID(item).m_count, 5000) << item;
        Cmd::ItemList reward;
        addItem(reward, item, item, 6000);
        account().addItemList(reward);
        EXPECT_EQ(account().getItemDataWithIntID(item).m_count, 6000) << item;
        account().checkMoney(kind, 100);
        EXPECT_EQ(account().getItemDataWithIntID(item).m_count, 100) << item;
    }
}

TEST_F(AccountTest, ATaskIsDoneWhenItsGoalIsReached) {
    const auto& shown = TaskManage::shareTaskManage()->m_mainTaskList;
    constexpr int threeHeroesWithTwoStars = 15124, threeFriends = 15129;
    loadHeroes({hero(1002, 1, 0, 0), hero(1003, 1, 0, 0)});
    loadTasks({threeHeroesWithTwoStars});
    for (int star = 1; star <= 4; ++star) {
        account().m_heroes[1002].m_star = star;
        UserActionManage::sharedUserActionManage()->onUserAction(rules::HeroStar, 1);
        EXPECT_FALSE(shown[0].m_isFinish) << "one hero rose " << star << " times";
    }
    EXPECT_NE(shown[0].m_title.find("1/3"), std::string::npos) << shown[0].m_title;

    constexpr int tenHeroes = 15123;
    loadTasks({tenHeroes});
    Cmd::TakeHero turned;
    *turned.mutable_hero() = hero(1018, 1, 0, 0);
    std::string reply = turned.SerializeAsString();
    account().reciveDataHandler(reply, client_protocol::CP_TAKE_HERO, false);
    EXPECT_NE(shown[0].m_title.find("3/10"), std::string::npos) << shown[0].m_title;

    for (const char* name : {"a", "b", "c"}) {
        Cmd::Simple_Role one;
        one.set_uid(name);
        account().AddFriendData(one);
    }
    loadTasks({threeFriends});
    TaskManage::shareTaskManage()->initTask();
    EXPECT_TRUE(shown[0].m_isFinish);
    EXPECT_NE(shown[0].m_title.find("3/3"), std::string::npos) << shown[0].m_title;

    constexpr int amongTheFirstHundred = 15121;
    for (const auto& [place, progress] : {std::pair(0, "（0/100"), {500, "（0/100"}, {80, "（100/100"}}) {
        account().m_arenaMaxRank = place;
        loadTasks({amongTheFirstHundred});
        EXPECT_NE(shown[0].m_title.find(progress), std::string::npos) << place << ": " << shown[0].m_title;
    }
}

TEST_F(AccountTest, AFightMovesAllTasksThatCountIt) {
    constexpr int arenaToday = 16111, placeInTheArena = 15121, towerToday = 16103;
    account().m_arenaMaxRank = 80;
    loadTasks({arenaToday, towerToday, placeInTheArena});
    const TaskManage& tasks = *TaskManage::shareTaskManage();
    UserActionManage::sharedUserActionManage()->onFight(ArenaWar, 0);
    EXPECT_TRUE(tasks.isDayFinish());
    EXPECT_NE(tasks.m_mainTaskList[0].m_title.find("100/100"), std::string::npos) << "what is finished stays as it is";

    loadTasks({towerToday});
    Cmd::TowerResult_Request won;
    won.set_tid(405601);
    applyReply(client_protocol::CP_RESULT_LEVEL, Cmd::TowerResult_Response().SerializeAsString(), won.SerializeAsString());
    EXPECT_TRUE(tasks.isDayFinish());
}

TEST_F(AccountTest, AShortListOfChipsCountsAsFarAsItGoes) {
    tab_card_attribute_sysDataStruct card;
    card.hero_star = 1;
    card.star_shard_needs = "5001,10,20,40";
    EXPECT_EQ(rules::chipsOfSecondHero(card), 14);
    EXPECT_EQ(rules::starNeeds(card).next(1), 20);
    EXPECT_EQ(rules::starNeeds(card).next(2), 0) << "there is no further star";
}

TEST_F(AccountTest, EachGoalLooksAtItsOwnNumber) {
    AccountDataManger& me = account();
    const std::pair<int, int*> facts[] = {{2, &me.m_maxRecharge}, {3, &me.m_level}, {4, &me.m_throneHonor}, {5, &me.m_loginDays},
                                          {6, &me.m_consumeGem}, {7, &me.m_recharge}, {9, &me.m_serialLoginDays}, {12, &me.m_dayRecharge}};
    for (const auto& [kind, fact] : facts) *fact = 100 + kind;
    for (const auto& [kind, fact] : facts) {
        EXPECT_TRUE(rules::isReached(kind, 100 + kind, OwnFacts())) << kind;
        EXPECT_FALSE(rules::isReached(kind, 101 + kind, OwnFacts())) << kind;
    }
    loadHeroes({hero(1002, 1, 3, 0), hero(1003, 1, 0, 5), hero(1004, 1, 0, 5)});
    EXPECT_EQ(OwnFacts().heroesAtStar(2), 1);
    EXPECT_EQ(OwnFacts().heroesAtQuality(2), 2);
}

TEST_F(AccountTest, ATimeOfTheDayOpensAndCloses) {
    tab_task_sysDataStruct lunch;
    lunch.task_complete_type = 23;
    lunch.start_condition = 1230;
    lunch.task_complete_condition_num = 1400;
    for (const auto& [hour, minute, open] : {std::tuple{12, 29, false}, {12, 30, true}, {13, 10, true}, {14, 59, true}, {15, 0, false}}) {
        engine::Date now{};
        now.hour = hour;
        now.minute = minute;
        EXPECT_EQ(rules::judgeTask(lunch, 0, OwnFacts(), now).finished, open) << hour << ':' << minute;
    }
}

}  // namespace
