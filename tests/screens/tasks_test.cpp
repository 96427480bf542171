// What a claimed task changes.
#include "net/client_protocol.h"
#include "screens/social/UITask.h"
#include "state/TaskManage.h"
#include "tests/screens/OwnGame.h"

namespace {

class Tasks : public OwnGame {};

TEST_F(Tasks, ANewLevelCountsItsExperienceFromTheStart) {
    account().setUserLeve(5);
    account().setUserExp(90);
    account().setUserEnergy(20);
    UITask& tasks = show(UITask::create());
    Cmd::TaskTask_Response reply;
    reply.set_mclv(6);
    reply.set_mctub(10);
    reply.set_engery(50);
    answer(tasks, client_protocol::CP_TAKE_TASK, Cmd::TemplateIdx_Request(), reply);
    EXPECT_EQ(account().m_exp, 10);
    EXPECT_EQ(account().m_prevEnergy, 20) << "what the level began with";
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
    Cmd::TemplateIdx_Request claim;
    claim.set_tid(15101);
    Cmd::TaskTask_Response reply;
    reply.set_engery(50);
    reply.add_tlist()->set_tid(15102);
    answer(tasks, client_protocol::CP_TAKE_TASK, claim, reply);
    EXPECT_EQ(account().m_energy, 50);
    EXPECT_FALSE(account().getTaskID(15101));
    EXPECT_TRUE(account().getTaskID(15102));
}

}  // namespace
