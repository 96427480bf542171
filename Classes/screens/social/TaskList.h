#pragma once

#include "state/TaskManage.h"
#include "state/UserActionManage.h"
#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// What the two lists of tasks have in common: rows with rewards, claiming, and the way to where a task is done.
class TaskList : public LayoutScreen, public ServerTalk, public UserActionManage::TaskScreen {
public:
    void updateTaskItem(int taskId) override;
    void load() override;

protected:
    TaskList(std::vector<UITaskData_ST>& tasks, const char* list, float gap) : m_tasks(tasks), m_listName(list), m_gap(gap) {}
    bool openTasks(const std::string& layout);
    void initListView_item();
    Widget* finishButton(int taskId);                      // of its row, or null
    virtual void loaded() {}                               // the server's list has come
    virtual void livenessChanged() {}

private:
    void AddRewardItem(int itemId, int count, int slot, Widget& row, const std::string& picture = {});
    void showState(Widget& row, const UITaskData_ST& task);
    void taken();
    void goTo(const UITaskData_ST& task);

    std::vector<UITaskData_ST>& m_tasks;
    const std::string m_listName;
    const float m_gap;                                     // between two rewards
    Copies m_rows, m_icons;
};
