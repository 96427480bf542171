/*
 * Keeps a running count for each task, filed by the kind of action that advances it.
 * initActionStatus rebuilds the counts from the task list. From then on onUserAction raises the
 * tasks of one kind, has TaskManage check each new count and tells the screen set for the task's
 * type, if there is one.
 */
#include "state/UserActionManage.h"

#include "state/Shorthand.h"
#include "state/TaskManage.h"
#include "state/Told.h"

#include <ranges>

UserActionManage* UserActionManage::sharedUserActionManage() {
    static UserActionManage& one = *new UserActionManage;
    return &one;
}

void UserActionManage::initActionStatus(const std::vector<TaskItem_ST>& items) {
    m_actionMap.clear();
    for (const TaskItem_ST& item : items) {
        const auto task = tables().getConfigtab_task_sysDataST(item.m_taskId);
        m_actionMap.insert({task.task_complete_type, {item.m_count, item.m_taskId, task.task_type}});
    }
}

void UserActionManage::onUserAction(UserAction kind, int amount) {
    const auto [first, last] = m_actionMap.equal_range(kind);
    for (ActionTask& task : std::ranges::subrange(first, last) | std::views::values) {
        task.count = within(int64_t(task.count) + amount);
        TaskManage::shareTaskManage()->CheckFinish(task.count, kind, task.taskId);
        constexpr int mainTask = 4, dailyTask = 0;
        const auto screen = task.taskType == mainTask ? m_task : task.taskType == dailyTask ? m_task2 : engine::Link<TaskScreen>();
        if (screen) screen->updateTaskItem(task.taskId);
    }
}

void UserActionManage::onFight(UserAction kind) {
    // A won stage makes four calls, StageStars first; another kind of fight makes three.
    if (kind == rules::StageWon) onUserAction(rules::StageStars, 1);
    onUserAction(kind, 1);
    onUserAction(rules::SpecialStage, 1);
    onUserAction(rules::CityLevel, 1);
}
