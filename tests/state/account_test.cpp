// The player's data, fed by replies of the server and the real tables.
#include "app/ObserverManger.h"
#include "config/rules/EffectKind.h"
#include "config/rules/Growth.h"
#include "engine/player.h"
#include "net/client_protocol.h"
#include "net/SocketReciveDelegate.h"
#include "state/ObjectMassageManger.h"
#include "state/OwnFacts.h"
#include "state/Shorthand.h"
#include "state/TaskManage.h"
#include "state/UserActionManage.h"
#include "tests/OwnFolder.h"

#include <gtest/gtest.h>

namespace {

// Gives each test an account of its own. The constructor reads the tables again, because some
// tests store rows of their own, then drops the shared account and sets up a new one; the
// destructor drops it once more. The static helpers build the server's messages, and the two load
// helpers feed them to the account as replies would be.
class AccountTest : public testing::Test {
protected:
    AccountTest() {
        tables().readAll();
        tables().readConfigtab_language_Data();
        AccountDataManger::destroyInstance();
        account().initHeroWithConfig();
    }
    ~AccountTest() override { AccountDataManger::destroyInstance(); }

    // Uses the card number as id and tid alike, so tests can look a hero up by its card. Stars are
    // counted from 0: a star of 1 is a hero with two stars. All six skills are set to level 1.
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
    // Returns the item inside the list, so a test can still change it there, as the weapon test
    // does with the level. A wearer of 0 leaves the item in the bag.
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
    // Keeps the order needed: the old tasks are cleared, the new ones added, and only then does
    // initTask build the lists that the tests look at.
    static void loadTasks(std::initializer_list<int> ids) {
        account().initTaskList();
        for (const int id : ids) {
            Cmd::TaskInfo task;
            task.set_tid(id);
            account().AddTaskItem(task);
        }
        TaskManage::shareTaskManage()->initTask();
    }

    // As a member it is built before the constructor's body runs, so the folders are known when
    // readAll opens the tables.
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
    // 48 x 1.2 = 57.6 of growth makes 576 in ten levels, on a base of 560; the quality adds 60.
    EXPECT_EQ(worth.hp, 560 + 576 + 60);
    EXPECT_EQ(worth.physicsAttack, 104 + 14 + 7) << "4 + 10 of the sword, 5 + 2 of the skill";
    EXPECT_EQ(worth.armor, 49);
    EXPECT_EQ(worth.magicResist, 25);
    EXPECT_EQ(worth.magicStrength, 0);
    EXPECT_EQ(worth.crit, 5) << "of every card";
    EXPECT_EQ(worth.moveSpeed, 120);
}

// Reckoned by hand: a hero that fights and one that casts, with the same growth.
TEST_F(AccountTest, AHerosGrowthAndPowerAreTheSumOfItsParts) {
    constexpr int card = 801, star = 2, sword = 399001;
    // At level 10 the growth is ten times these numbers with the fraction cut off: 125 of blood,
    // 23 of attack, 2 of crit from 2.5 and 3 of evasion from 3.5.
    tables().card_star_sys.store({.id = card, .two_star_hp_grow = 12.5f, .two_star_act_grow = 2.3f, .two_star_defence_grow = 0.7f,
                                  .two_star_crit_grow = 0.25f, .two_star_evade_grow = 0.35f});
    // The row's id joins card and quality: 1000000 + 801 x 100 + 2 = 1080102. It is the row for
    // the quality 2 that the hero gets below.
    tables().card_quality_sys.store({.id = 1000000 + card * 100 + 2, .hero_add_4 = 7, .hero_add_6 = 60, .hero_add_8 = 4,
                                     .hero_add_9 = 2, .hero_add_12 = 20, .hero_add_13 = 10});
    // At level 3 the sword gives 20 + 1.5 x 3 = 24.5, of which 24 count.
    tables().equipbase_sys.store({.id = sword, .equip_attribute = "4", .equip_4 = "20,1.5"});
    constexpr int always = 2, itself = 1;
    // At skill level 4 this gives 5 + 2 x 4 = 13 of armour.
    tables().skill_effect.store({.id = 71, .skill_sub_type = always, .skill_effect_type = Armour, .skill_base_damage = 5,
                                 .skill_add_parameter = 1, .skill_upgrade_effect = 2});
    tables().skill_visual_effect.store({.id = 290003, .target_type = itself, .skill_effect_id = "71"});

    AccountHero_ST hero;
    hero.m_cardId = card;
    hero.m_level = 10;
    hero.m_star = star - 1;
    hero.m_quality = 2;
    // Three skills have level 4, but only 0 and 2 are open. In skill_capacity they are worth 10 +
    // 4 x 2 = 18 and 7 + 4 x 3 = 19; the 100 of number 3 would show at once if it were counted.
    hero.m_skillLevel[0] = hero.m_skillLevel[2] = hero.m_skillLevel[3] = 4;
    hero.m_skillOpen[0] = hero.m_skillOpen[2] = 1;
    hero.m_equipList.emplace_back().configId = sword;
    hero.m_equipList[0].level = 3;

    // The 23 of growth goes to attack for the fighter and to magic for the caster. The defences
    // change places too: armour grows by 6 and resistance by 2, or the other way round. The
    // sword's 24 and the quality's 7 stay with the attack in both.
    const struct { bool casts; int attack, magic, armor, resist; } cases[] = {
        {false, 100 + 23 + 7 + 24, 0, 50 + 6 + 4 + 13, 40 + 2 + 2},  // 0.7f is less than 0.7: armour grows by 6.99..., not by 7
        {true, 100 + 7 + 24, 23, 50 + 2 + 4 + 13, 40 + 6 + 2}};
    for (const auto& [casts, attack, magic, armor, resist] : cases) {
        tables().card_attribute_sys.store({.id = card, .hero_sub_type = casts, .hero_skill_id3 = 290003, .hero_hp = 1000,
                                           .physics_act = 100, .armor = 50, .magic_resist = 40, .physics_crit = 5,
                                           .hp_restore = 100, .energy_restore = 50, .hero_evade = 3, .star_quene = card,
                                           .skill_capacity = "10,2;0,0;7,3;100,9"});
        const HeroWarData_ST worth = account().ComputeHeroWarData(hero);
        EXPECT_EQ(worth.hp, 1000 + 125 + 60);
        EXPECT_EQ(worth.physicsAttack, attack);
        EXPECT_EQ(worth.magicStrength, magic);
        EXPECT_EQ(worth.armor, armor);
        EXPECT_EQ(worth.magicResist, resist);
        EXPECT_EQ(worth.crit, 5 + 2);
        EXPECT_EQ(worth.evade, 3 + 3);
        // 154 of attack and magic, 106.65 of blood, 46.8 of armour and resistance, 5.9 of luck, 21.6 of recovery
        EXPECT_EQ(worth.power, 334 + (10 + 4 * 2) + (7 + 4 * 3)) << "the locked skill counts for nothing";
    }
}

TEST_F(AccountTest, AWeaponCountsAtOnceWornAndStrengthened) {
    loadHeroes({hero(1002, 10, 1, 1)});
    const auto attack = [] { return account().getHeroWarDataWithID(1002).physicsAttack; };
    const int bare = attack();
    Cmd::ItemList worn;
    Cmd::Item& sword = addItem(worn, 1000001, 300001, 1, 1, 1002);
    // Nothing asks for a new reckoning here, so addItemList, and equipStreng later, must renew the
    // values of the hero who wears the piece.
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
    // An id of 0 stands for gold, so final becomes the new balance. The sword's count of 0 below
    // means that it is gone, and it must leave the list of pieces too.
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
    // The unfinished 15111 is given first, so a list that merely kept this order would fail. The
    // count of 7 for the daily task is more than its 5 and must be shown as 5/5.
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
    // The opponent has the same card with far better skills. If its passive skill were put where
    // those of the own heroes are kept, gain would change.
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
    // The role is the same empty message each time, so only m_uid can tell initUserBaseData that
    // the account has changed. It has to be set before the call.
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
    // The gains can be reckoned only against what was there before: 12 in the reply less 10 in the
    // bag makes 2, and the hero's old level 3 must be taken before 4 replaces it.
    account().initCopyWinDataFromNet(won, 406803, hunting);

    const CopyWinData_ST told = account().getCopyWinData();
    EXPECT_EQ(told.m_resultItems[0].m_count, 2) << "what came, not the new total";
    EXPECT_EQ(told.m_changedHeroes[0].m_oldLevel, 3);
    EXPECT_EQ(account().getHeroWarDataWithID(1002).level, 4);
    EXPECT_EQ(account().getCopyDataWithId(406803).m_stars, 3) << "the best stays";
    EXPECT_EQ(account().getCopyDataWithId(406801).m_count, 2) << "where the tries of a special copy are counted";
    EXPECT_EQ(account().m_prevLevel, 4);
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
        // The balance has to replace the 6000 that the reward left in the bag, although it is
        // lower.
        account().checkMoney(kind, 100);
        EXPECT_EQ(account().getItemDataWithIntID(item).m_count, 100) << item;

        Cmd::ItemList box;
        addItem(box, 77, item, 112);  // a server may number money like any other stack
        account().initTowerBoxReward(box);
        // The gain is 112 less the balance of 100 set just before. It is found only by the kind of
        // item, since the id 77 is not that of the bag's record.
        EXPECT_EQ(account().getTowerBoxReward()[0].m_count, 12) << item;
    }
}

TEST_F(AccountTest, ATaskIsDoneWhenItsGoalIsReached) {
    const auto& shown = TaskManage::shareTaskManage()->m_mainTaskList;
    constexpr int threeHeroesWithTwoStars = 15124, threeFriends = 15129;
    loadHeroes({hero(1002, 1, 0, 0), hero(1003, 1, 0, 0)});
    loadTasks({threeHeroesWithTwoStars});
    for (int star = 1; star <= 4; ++star) {
        account().m_heroes[1002].m_star = star;
        // The same hero rises each time, so the number of heroes that reached the goal stays at
        // one. Adding up the reported actions would give 2, 3 and 4 and finish the task.
        UserActionManage::sharedUserActionManage()->onUserAction(rules::HeroStar, 1);
        EXPECT_FALSE(shown[0].m_isFinish) << "one hero rose " << star << " times";
    }
    EXPECT_NE(shown[0].m_title.find("1/3"), std::string::npos) << shown[0].m_title;

    constexpr int tenHeroes = 15123;
    loadTasks({tenHeroes});
    Cmd::TakeHero turned;
    *turned.mutable_hero() = hero(1018, 1, 0, 0);
    account().takeHeroCard(turned);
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
    // A smaller place is the better one. 80 lies within the first hundred and fills the task, 500
    // does not, and 0, which is no place at all, must not pass for the best.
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
    UserActionManage::sharedUserActionManage()->onFight(rules::Arena);
    EXPECT_TRUE(tasks.isDayFinish());
    EXPECT_NE(tasks.m_mainTaskList[0].m_title.find("100/100"), std::string::npos) << "what is finished stays as it is";

    loadTasks({towerToday});
    Cmd::TowerResult_Request won;
    won.set_tid(405601);
    // The reply is empty; the stage number stands only in the request, so applyReply must look
    // there to find which fight was won.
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
    // Each field gets a number of its own, set before the first check. Goal 3 expects 103: if it
    // read the field of goal 2 it would find 102 and fail the first check, and with the 104 of
    // goal 4 the second.
    for (const auto& [kind, fact] : facts) *fact = 100 + kind;
    for (const auto& [kind, fact] : facts) {
        EXPECT_TRUE(rules::isReached(kind, 100 + kind, OwnFacts())) << kind;
        EXPECT_FALSE(rules::isReached(kind, 101 + kind, OwnFacts())) << kind;
    }
    // A higher star or quality counts for the lower goal: one hero has star 3 and two have quality
    // 5, and both questions ask for 2.
    loadHeroes({hero(1002, 1, 3, 0), hero(1003, 1, 0, 5), hero(1004, 1, 0, 5)});
    EXPECT_EQ(OwnFacts().heroesAtStar(2), 1);
    EXPECT_EQ(OwnFacts().heroesAtQuality(2), 2);
}

TEST_F(AccountTest, ATimeOfTheDayOpensAndCloses) {
    tab_task_sysDataStruct lunch;
    lunch.task_complete_type = 23;
    lunch.start_condition = 1230;
    lunch.task_complete_condition_num = 1400;
    // Times are compared as hour x 100 + minute: 13:10 is 1310 and lies after 1230, though its
    // minutes are fewer. The end covers its whole hour, so 14:59 is still open and 15:00 is not.
    for (const auto& [hour, minute, open] : {std::tuple{12, 29, false}, {12, 30, true}, {13, 10, true}, {14, 59, true}, {15, 0, false}}) {
        engine::Date now{};
        now.hour = hour;
        now.minute = minute;
        EXPECT_EQ(rules::judgeTask(lunch, 0, OwnFacts(), now).finished, open) << hour << ':' << minute;
    }
}

TEST_F(AccountTest, TheCampaignIsAskedForAnewAfterMidnight) {
    constexpr int midnight = 1'699'977'600;  // eight hours east of London
    account().m_lastRefreshTime = midnight - 7200;
    // The rounds build on each other. At 23:59 the stamp of 22:00 is from the same day and stays;
    // a minute after midnight it is from the day before, so the campaign is asked for and the
    // stamp becomes that time; at noon this new stamp still holds.
    for (const auto& [now, asked] : {std::pair{midnight - 60, midnight - 7200}, {midnight + 60, midnight + 60}, {midnight + 12 * 3600, midnight + 60}}) {
        player.setClock(now, 8);
        account().resetData();
        EXPECT_EQ(account().m_lastRefreshTime, asked);
    }
}

}  // namespace
