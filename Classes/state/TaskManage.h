#pragma once

#include "Cmds.pb.h"
#include "state/Records.h"

struct UITaskData_ST {  // a task as its screen shows it
    int m_taskId = 0, m_count = 0;
    int m_taskType = 0;                 // 0: daily
    std::string m_icon, m_title, m_description;
    bool m_isFinish = false;
    int m_gold = 0, m_diamond = 0, m_energy = 0, m_exp = 0;
    std::vector<SimpleItemData_ST> m_rewardItems;
    std::vector<std::string> m_skipList;  // the screen that the go-to button opens, and what it is told
};

// The tasks of the player with their progress, finished ones first.
class TaskManage {
public:
    static TaskManage* shareTaskManage();
    void initTaskList(const Cmd::TaskList_Response& reply);
    void initTask();
    void CheckFinish(int count, int kind, int taskId);                // one task after a player's action

    bool isDayFinish() const;                                         // a reward waits
    bool isMainFinish() const;
    bool isTaskFinish() const { return isDayFinish() || isMainFinish(); }
    void setLiveness(int points) { m_liveness = points; }
    int getListness() const { return m_liveness; }
    int dueChest() const;                                             // that can be opened now; 0: none

    std::vector<UITaskData_ST> m_dayTaskList, m_mainTaskList;
    std::vector<int> m_livenessRewardList;                            // chests taken today

private:
    UITaskData_ST rowOf(int taskId);                                  // task id 0: not listed
    int m_liveness = 0;
};
