#pragma once

#include "config/rules/Goals.h"
#include "engine/object.h"
#include "state/Records.h"

// Screens and replies tell here what the player has done; the task that counts it moves on at once.
class UserActionManage {
public:
    using UserAction = rules::TaskKind;
    // An open screen that shows tasks; it hears which of them changed.
    class TaskScreen {
    public:
        virtual void updateTaskItem(int taskId) = 0;

    protected:
        ~TaskScreen() = default;
    };

    static UserActionManage* sharedUserActionManage();
    void initActionStatus(const std::vector<TaskItem_ST>& items);
    void onUserAction(UserAction kind, int amount);
    void onFight(UserAction kind);                           // all that one battle counts for
    void setTask(TaskScreen* screen) { m_task = screen; }    // of main tasks
    void setTask2(TaskScreen* screen) { m_task2 = screen; }  // of daily ones

private:
    struct ActionTask { int count, taskId, taskType; };
    std::multimap<int, ActionTask> m_actionMap;  // by kind
    engine::Link<TaskScreen> m_task, m_task2;
};
