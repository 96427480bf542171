// What a claimed task changes, and what activities say.
#include "net/client_protocol.h"
#include "screens/social/UIActivity.h"
#include "screens/social/UITask.h"
#include "screens/social/UITaskReward.h"
#include "state/ActiveManage.h"
#include "state/TaskManage.h"
#include "tests/screens/OwnGame.h"

namespace {

class Tasks : public OwnGame {};

TEST_F(Tasks, ANewLevelCountsItsExperienceFromTheStart) {
    account().setUserLeve(5);
    account().m_prevLevel = 5;  // the player knows
    account().setUserExp(90);
    account().setUserEnergy(20);
    UITask& tasks = show(UITask::create());
    Cmd::TaskTask_Response reply;
    reply.set_mclv(6);
    // The reply's 10 is the experience within level 6. It has to replace the old 90; added to it,
    // it would give 100.
    reply.set_mctub(10);
    reply.set_engery(50);
    answer(tasks, client_protocol::CP_TAKE_TASK, Cmd::TemplateIdx_Request(), reply);
    EXPECT_EQ(account().m_exp, 10);
}

TEST_F(Tasks, AClaimedTaskMakesRoomForTheNext) {
    account().setUserLeve(5);
    account().setUserEnergy(20);
    account().initTaskList();
    Cmd::TaskInfo first;
    first.set_tid(15101);
    account().AddTaskItem(first);
    TaskManage::shareTaskManage()->initTask();
    UITask& tasks = show(UITask::create());
    // The claim names the finished task, and the reply names only the new one, so the screen needs
    // both to take out 15101 and put in 15102.
    Cmd::TemplateIdx_Request claim;
    claim.set_tid(15101);
    Cmd::TaskTask_Response reply;
    reply.set_engery(50);
    reply.add_tlist()->set_tid(15102);
    answer(tasks, client_protocol::CP_TAKE_TASK, claim, reply);
    // The reply carries the new total: 50 replaces the 20 and is not added to it.
    EXPECT_EQ(account().m_energy, 50);
    EXPECT_FALSE(account().getTaskID(15101));
    EXPECT_TRUE(account().getTaskID(15102));
}

TEST_F(Tasks, AChestIsDueOnceTheOneBeforeItIsTaken) {
    TaskManage& tasks = *TaskManage::shareTaskManage();
    // A chest is due when the points reach it, the one before it is taken and it is not taken
    // itself. With 14000 and 14002 taken, 79 points make 14001 due. At 80 points 14003 qualifies
    // too and goes first, although 14001 is still waiting. The answer 0 means that no chest is
    // due.
    const struct { int points; std::vector<int> taken; int due; } cases[] = {
        {19, {}, 0}, {20, {}, 14000}, {39, {14000}, 0}, {79, {14000, 14002}, 14001}, {80, {14000, 14002}, 14003},
        {100, {14000, 14001, 14002, 14003, 14004}, 0}};
    for (const auto& [points, taken, due] : cases) {
        tasks.setLiveness(points);
        tasks.m_livenessRewardList = taken;
        EXPECT_EQ(tasks.dueChest(), due) << points << " points, taken: " << testing::PrintToString(taken);
    }
}

// Such as the half prices of the weekend.
TEST_F(Tasks, AnActivityWithoutRewardsOnlySaysWhatItIs) {
    ActiveManage::shareActiveManage()->initActive();
    account().m_openActivities = {12110};
    UIActivity& activities = show(UIActivity::create());
    answer(activities, client_protocol::CP_LOAD_STATUS, Cmd::TemplateIdx_Request(), Cmd::RoleStatus());
    player.wait(0.1f);
    const auto rows = player.sees("ListView_38")->children();
    ASSERT_EQ(rows.size(), 1);
    // The cast gives null if the last child of the row is not a text, and the assertion then ends
    // the test before it is read.
    const auto* const said = as<Text>(rows[0]->children().back());
    ASSERT_TRUE(said);
    EXPECT_EQ(said->text(), ActiveManage::shareActiveManage()->getTypeActive(12110)[0].m_text);
    // Below 128 is the darker half of the colour range.
    EXPECT_LT(said->colour.red, 128) << "on a light ground";
}

// Seven are no whole number of pages.
TEST_F(Tasks, TheArrowsOfTheActivitiesPassNoneOver) {
    ActiveManage::shareActiveManage()->initActive();
    account().m_openActivities = {12101, 12102, 12103, 12104, 12105, 12106, 12107};
    UIActivity& activities = show(UIActivity::create());
    answer(activities, client_protocol::CP_LOAD_STATUS, Cmd::TemplateIdx_Request(), Cmd::RoleStatus());
    QvCommon::CloseUiByName("UIlianjieshibai");  // nobody answers here
    for (const char* arrow : {"Button_right", "Button_left"}) {
        // A set, because a button may be in view on two pages and must count once. Both directions
        // have to show all seven within three looks.
        std::set<int> seen;
        for (int page = 0; page < 3; ++page) {
            player.wait(0.5f);
            // The strip is measured again for each look, and a button counts only if its centre
            // lies inside, so one that merely peeks in at the edge is not seen.
            const auto strip = player.sees("ScrollView")->worldBox();
            for (const int id : account().m_openActivities) {
                const Widget* const button = player.sees("Button_fchl", id);
                if (button && strip.contains(button->worldBox().centre())) seen.insert(id);
            }
            // The arrow is pressed after the third look as well, so the way back to the left
            // starts from wherever the last press to the right ended.
            player.press(arrow);
        }
        EXPECT_EQ(seen.size(), 7) << arrow;
    }
}

// The tower's box shows ten at most; whoever is told what there is shows it all, be it nothing.
TEST_F(Tasks, APopupShowsTheRewardsItWasMadeWith) {
    // Counts upwards from 100101 and stops at the first id that is not shown, so the rewards of a
    // case need ids without gaps.
    const auto icons = [this] {
        int count = 0;
        while (player.sees("RewardItem", 100101 + count)) ++count;
        return count;
    };
    std::vector<SimpleItemData_ST> rewards;
    Cmd::ItemList box;
    // Eleven rewards, one more than the box may show, go both into the list and into the box. The
    // same goods thus give 10 or 11, depending on how the popup was made.
    for (int id = 100101; id <= 100111; ++id) {
        rewards.push_back({id, 1});
        Cmd::Item& item = *box.add_list();
        item.set_id(id);
        item.set_tid(id);
        item.set_num(1);
    }
    account().initTowerBoxReward(box);
    // All three popups exist before the first is shown, so each must keep its own rewards. The one
    // made with an empty list must show 0 and not fall back on the filled box.
    const std::pair<Hold<UITaskReward>, int> cases[] = {
        {UITaskReward::create(0), 10}, {UITaskReward::create(rewards, 0), 11}, {UITaskReward::create(std::vector<SimpleItemData_ST>(), 0), 0}};
    for (const auto& [popup, shown] : cases) {
        show(popup.get());
        EXPECT_EQ(icons(), shown);
        popup->close();
    }
}

}  // namespace
