/*
 * Keeps the account's task list and claimed achievements in step with what the server reports.
 * Tasks are found by id through getTaskID, and a task reward passes its follow-up tasks to
 * AddTaskItem. The achievement records and the open activities set here are what ActiveManage
 * later judges.
 */
#include "engine/clock.h"
#include "state/AccountDataManger.h"
#include "state/Shorthand.h"
#include "state/TaskManage.h"

#include <algorithm>

void AccountDataManger::AddTaskItem(const Cmd::TaskInfo& info) {
    // A known task gets only its new count and keeps its finished mark, so an id is never listed
    // twice.
    if (TaskItem_ST* known = getTaskID(info.tid())) known->m_count = info.count();
    else m_taskItemList.push_back({info.tid(), info.count(), false});
}

void AccountDataManger::addTaskReward(const Cmd::TaskTask_Response& reply) {
    TaskManage::shareTaskManage()->setLiveness(reply.liveness());
    // Taken before the level is set, because the experience test below still needs it. Going from
    // level 9 with 900 to level 10 with 40, 40 > 900 fails, and only hasRisen lets the 40 through.
    const bool hasRisen = reply.mclv() > m_level;
    if (hasRisen) setUserLeve(reply.mclv());
    if (reply.engery() > m_energy) takeEnergy(reply.engery(), m_energyTime);
    if (hasRisen || reply.mctub() > m_exp) setUserExp(reply.mctub());  // each level counts from 0
    if (reply.gold() > m_gold) checkMoney(0, reply.gold());
    if (reply.token() > m_diamond) checkMoney(1, reply.token());
    Cmd::ItemList items;
    *items.mutable_list() = reply.ilist();
    addItemList(items);
    for (const Cmd::TaskInfo& task : reply.tlist()) AddTaskItem(task);
}

void AccountDataManger::DeleteTaskItem(int taskId) {
    const auto found = std::ranges::find(m_taskItemList, taskId, &TaskItem_ST::m_taskId);
    if (found != m_taskItemList.end()) m_taskItemList.erase(found);
}

void AccountDataManger::FinishTask(int taskId) {
    if (TaskItem_ST* const task = getTaskID(taskId)) task->m_isFinish = true;
}

// Points into the list, so do not keep the result across AddTaskItem or DeleteTaskItem. Null for
// an unknown id.
TaskItem_ST* AccountDataManger::getTaskID(int taskId) {
    const auto found = std::ranges::find(m_taskItemList, taskId, &TaskItem_ST::m_taskId);
    return found == m_taskItemList.end() ? nullptr : &*found;
}

void AccountDataManger::initAchievementList(const Cmd::Achievement_List& list) {
    m_openActivities.assign(list.glist().begin(), list.glist().end());
    m_achievements.clear();
    for (const Cmd::Achievement& one : list.list())
        m_achievements.push_back({one.tid(), tables().getConfigtab_activity_data_sysDataST(one.tid()).activity_type, one.timestamp()});
}

AchievementData_ST* AccountDataManger::getAchievementID(int goalId) {
    const auto found = std::ranges::find(m_achievements, goalId, &AchievementData_ST::m_goalId);
    return found == m_achievements.end() ? nullptr : &*found;
}

void AccountDataManger::AddAchievementID(int goalId) {
    const int activity = tables().getConfigtab_activity_data_sysDataST(goalId).activity_type;
    // A time above 0 is what getTypeActive takes as claimed.
    m_achievements.push_back({goalId, activity, int(Clock::seconds())});
}

void AccountDataManger::initTaskList() { m_taskItemList.clear(); }
