#include "state/UserActionManage.h"

#include "state/Shorthand.h"
#include "state/TaskManage.h"
#include "state/Told.h"

UserActionManage* UserActionManage::sharedUserActionManage() {
    static UserActionManage& one = *new UserActionManage;
    return &one;
}

void UserActionManage::initActionStatus(const std::vector<TaskItem_ST>& items) {
    m_actionMap.clear();
    for (const TaskItem_ST& item : items) {
        const auto task = tables().getConfigtab_task_sysDataST(item.m_taskId);
        m_actionMap[task.task_complete_type] = {item.m_count, item.m_taskId, task.task_type};
    }
}

void UserActionManage::onUserAction(UserAction kind, int amount) {
    const auto found = m_actionMap.find(kind);
    if (found == m_actionMap.end()) return;
    ActionTask& task = found->second;
    task.count = within(int64_t(task.count) + amount);
    TaskManage::shareTaskManage()->CheckFinish(task.count, kind, task.taskId);
    constexpr int mainTask = 4, dailyTask = 0;
    const auto screen = task.taskType == mainTask ? m_task : task.taskType == dailyTask ? m_task2 : engine::Link<TaskScreen>();
    if (screen) screen->updateTaskItem(task.taskId);
}

void UserActionManage::onFight(int warType, int stageType) {
    static const std::map<int, UserAction> kinds = {{1, StageWon},         {6, GoldStage},      {10, TowerWon},
                                                    {11, ExperienceStage}, {12, MaterialStage}, {13, ThroneFought}};
    const auto found = kinds.find(stageType);
    if (warType != StageWar) {
        onUserAction(ArenaFought, 1);
    } else {
        if (stageType == 1) onUserAction(StageStars, 1);
        onUserAction(found != kinds.end() ? found->second : BossFought, 1);
    }
    onUserAction(SpecialStage, 1);
    onUserAction(CityLevel, 1);
}
