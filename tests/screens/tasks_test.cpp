// What a claimed task changes.
#include "net/client_protocol.h"
#include "screens/social/UITask.h"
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
    std::string body = reply.SerializeAsString();
    tasks.reciveDataHandler(body, client_protocol::CP_TAKE_TASK, false);
    EXPECT_EQ(account().m_exp, 10);
    EXPECT_EQ(account().m_prevEnergy, 20) << "what the level began with";
}

}  // namespace
