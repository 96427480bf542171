/*
 * Turns the tasks held by the account into the rows that the screen shows, and tells which chest
 * can be opened. The account's items hold the lasting progress; the two lists here are copies that
 * initTask rebuilds in full and CheckFinish updates for one task. Both go through rowOf, which
 * judges a task and also writes its progress back to the account.
 */
#include "state/TaskManage.h"

#include "app/TimeUtil.h"
#include "config/StrSplit.h"
#include "engine/clock.h"
#include "state/OwnFacts.h"
#include "state/Shorthand.h"
#include "state/UserActionManage.h"

#include <algorithm>

TaskManage* TaskManage::shareTaskManage() {
    static TaskManage one;
    return &one;
}

void TaskManage::initTaskList(const Cmd::TaskList_Response& reply) {
    account().initTaskList();
    for (const Cmd::TaskInfo& task : reply.list()) account().AddTaskItem(task);
    m_livenessRewardList.assign(reply.llist().begin(), reply.llist().end());
    initTask();
}

void TaskManage::initTask() {
    // A copy, because rowOf changes the account's own items; initActionStatus below gets the
    // counts from before that.
    auto items = account().m_taskItemList;
    m_dayTaskList.clear();
    m_mainTaskList.clear();
    for (const TaskItem_ST& item : items) {
        UITaskData_ST row = rowOf(item.m_taskId);
        if (row.m_taskId != 0) (row.m_taskType != 0 ? m_mainTaskList : m_dayTaskList).push_back(std::move(row));
    }
    // True sorts before false with std::greater, and a stable sort keeps the account's order among
    // equals.
    for (auto* list : {&m_dayTaskList, &m_mainTaskList})
        std::ranges::stable_sort(*list, std::greater(), &UITaskData_ST::m_isFinish);
    UserActionManage::sharedUserActionManage()->initActionStatus(items);
}

UITaskData_ST TaskManage::rowOf(int taskId) {
    const auto task = tables().getConfigtab_task_sysDataST(taskId);
    TaskItem_ST* const item = account().getTaskID(taskId);
    const int kind = task.task_complete_type;
    if (!item || task.id <= 0 || kind < 1 || kind > rules::lastTaskKind || kind == rules::unlistedTaskKind) {
        log("task complete type %d is null", kind);
        return {};
    }
    UITaskData_ST row;
    row.m_taskId = task.id;
    row.m_taskType = task.task_type;
    row.m_icon = task.task_icon;
    row.m_title = task.task_name;
    row.m_description = task.task_description;
    row.m_gold = task.task_gold_reward;
    row.m_diamond = task.task_diamond_reward;
    row.m_energy = task.task_energy_reward;
    row.m_exp = task.task_exp_reward;
    for (const auto& [item, count] : rules::rewardsOf(task)) row.m_rewardItems.push_back({item, count});
    if (task.task_skip != "-1") row.m_skipList = StrSplit::split(task.task_skip, ",");

    const auto now = Clock::local(TimeUtil::getServerSeconds());
    const rules::Judgement judged = rules::judgeTask(task, item->m_count, OwnFacts(), now);
    // Only a result that lasts is stored. One that does not last still shows as finished in the
    // row, but is judged again next time.
    if (!item->m_isFinish) {  // once finished, never counted again
        item->m_count = judged.count;
        item->m_isFinish = judged.finished && judged.lasts;
    }
    row.m_count = item->m_count;
    row.m_isFinish = item->m_isFinish || judged.finished;

    // When the judgement shows its plain count, the stored one is used, which is frozen for a
    // finished task. A stored 12 of 10 reads 10/10; a negative number adds nothing to the title.
    const int shown = judged.shown == judged.count ? item->m_count : judged.shown;
    const int target = task.task_complete_condition_num;
    if (shown >= 0) row.m_title += formatted("（%d/%d）", std::min(shown, target), target);
    // Times are written as hour times 100 plus minute: 1830 becomes 18:30.
    if (kind == rules::TimeOfDay)
        row.m_description += words(10380) + formatted("%02d:%02d%s%02d:%02d", task.start_condition / 100, task.start_condition % 100,
                                                      words(10379), target / 100, target % 100);
    return row;
}

void TaskManage::CheckFinish(int count, int kind, int taskId) {
    TaskItem_ST* const item = account().getTaskID(taskId);
    if (!item) return;
    // For kinds that are counted anew, the number passed in is dropped and the judgement in rowOf
    // decides.
    if (!item->m_isFinish && !rules::isCountedAnew(kind)) item->m_count = count;
    UITaskData_ST row = rowOf(taskId);
    if (row.m_taskId == 0) return;
    auto& list = row.m_taskType != 0 ? m_mainTaskList : m_dayTaskList;
    const auto shown = std::ranges::find(list, taskId, &UITaskData_ST::m_taskId);
    if (shown != list.end()) *shown = std::move(row);
    else list.push_back(std::move(row));
}

bool TaskManage::isDayFinish() const { return std::ranges::any_of(m_dayTaskList, &UITaskData_ST::m_isFinish); }
bool TaskManage::isMainFinish() const { return std::ranges::any_of(m_mainTaskList, &UITaskData_ST::m_isFinish); }

// A chest opens once the one before it is taken. With gaps between the taken ones several wait: the last of them.
int TaskManage::dueChest() const {
    int due = 0;
    // With chests 1, 2 and 3 at 20, 40 and 60 points, 70 points and only chest 2 taken, chest 1 is
    // due first, then chest 3 replaces it, and 3 is returned.
    for (bool isNext = true; const int chest : tables().task_integral_reward_data.ids()) {
        const bool isTaken = std::ranges::count(m_livenessRewardList, chest);
        const int needed = tables().getConfigtab_task_integral_reward_dataDataST(chest).integral_require;
        if (!isTaken && isNext && m_liveness >= needed) due = chest;
        isNext = isTaken;
    }
    return due;
}
