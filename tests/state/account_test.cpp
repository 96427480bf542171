// The player's data, fed by replies of the server and the real tables.
#include "app/ObserverManger.h"
#include "engine/player.h"
#include "state/TaskManage.h"
#include "ui/Shorthand.h"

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

    engine::Player player{{.packageFolder = PACKAGE_FOLDER, .writableFolder = testing::TempDir()}};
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
    EXPECT_EQ(worth.physicsAttack, 104 + 10 + 7) << "4 + 10 x 0.6 of the sword, 5 + 2 of the skill";
    EXPECT_EQ(worth.armor, 49);
    EXPECT_EQ(worth.magicResist, 25);
    EXPECT_EQ(worth.magicStrength, 0);
    EXPECT_EQ(worth.crit, 4) << "3.6 is cut before the quality adds its 1";
    EXPECT_EQ(worth.moveSpeed, 120);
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

}  // namespace
