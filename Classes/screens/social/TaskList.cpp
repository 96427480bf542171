/*
 * Fills a list with tasks, lets finished ones be claimed and leads to where the others are done.
 * The tasks live outside the screen and are held by reference, so the buttons carry only a task id
 * in their tag. openTasks takes the row patterns first, draws what is already known and then asks
 * the server, whose reply draws the rows again.
 */
#include "screens/social/TaskList.h"

#include "app/TableTypeUtil.h"
#include "net/client_protocol.h"
#include "screens/social/UITaskReward.h"

using namespace client_protocol;

bool TaskList::openTasks(const std::string& layout) {
    if (!openLayout(layout, {.uiopen = false})) return false;
    closeOn("Button_back", backSound);
    press("Button_finish", [this](Widget& button) { ask(CP_TAKE_TASK, button.tag); });
    press("Button_goto", [this](Widget& button) {
        // The task is looked up by id at the moment of the press, and goTo gets a copy, which
        // stays good even if the list changes while the next screen opens.
        for (const UITaskData_ST& task : m_tasks)
            if (task.m_taskId == button.tag) return goTo(UITaskData_ST(task));
    });
    m_icons.takePattern(at("Image_itemicon"));
    m_rows.takePattern(at("Image_task"));
    follow("Slider_item", m_listName, at("Slider_item").size().height);

    reply<Cmd::TaskList_Response>(CP_LOAD_TASK, "CP_LOAD_TASK bug item:%s", [this](const auto&) {
        initListView_item();
        // Called after the rows are rebuilt, so an override can already find their buttons with
        // finishButton.
        loaded();
    });
    reply<Cmd::TaskTask_Response>(CP_TAKE_TASK, "TaskTask_Response:\n %s", [this](const auto&) { taken(); });
    initListView_item();
    load();
    return true;
}

void TaskList::load() { ask(CP_LOAD_TASK); }

void TaskList::initListView_item() {
    constexpr int rowsInView = 6;
    m_rows.refill(at(m_listName), m_tasks, [this](Widget& row, const UITaskData_ST& task, int) {
        row.at("Image_taskIcon").setPicture(task.m_icon);
        row.at("Label_name").setText(task.m_description);
        row.at("Button_finish").tag = row.at("Button_goto").tag = task.m_taskId;
        showState(row, task);
        // Items and currencies share one slot counter, and an amount of 0 uses no slot: two items,
        // gold and exp take slots 0 to 3 without a gap.
        int slot = 0;
        for (const SimpleItemData_ST& item : task.m_rewardItems) AddRewardItem(item.itemId, item.count, slot++, row);
        for (const auto& [count, picture] : {std::pair{task.m_gold, "daoju_2709.png"}, {task.m_diamond, "daoju_2708.png"},
                                             {task.m_energy, "daoju_2713.png"}, {task.m_exp, "daoju_2714.png"}})
            if (count != 0) AddRewardItem(0, count, slot++, row, picture);
    });
    at("Slider_item").visible = int(m_tasks.size()) > rowsInView;
}

void TaskList::showState(Widget& row, const UITaskData_ST& task) {
    row.at("Label_taskProg").setText(task.m_title);
    row.at("Button_finish").visible = task.m_isFinish;
    row.at("Button_goto").visible = !task.m_isFinish && !task.m_skipList.empty();
}

void TaskList::AddRewardItem(int itemId, int count, int slot, Widget& row, const std::string& picture) {
    Widget& icon = m_icons.addTo(row);
    // Slot 0 stays where the pattern stands; with a width of 60 and a gap of 10, slot 2 moves 140
    // to the right.
    icon.position.x += float(slot) * (icon.size().width + m_gap);
    // Item id 0 marks a currency, which has no goods entry to show and brings its own picture.
    if (itemId != 0) TableTypeUtil::showGoods(icon, icon.at("Image_itemqua"), itemId);
    else icon.setPicture(picture);
    icon.at("Label_num").setText("X" + TableTypeUtil::shortCount(count));
}

Widget* TaskList::finishButton(int taskId) {
    for (int i = 0; i < m_rows.count(); ++i)
        if (Widget& button = m_rows[i].at("Button_finish"); button.tag == taskId) return &button;
    return nullptr;
}

void TaskList::updateTaskItem(int taskId) {
    // Only the progress text and the two buttons of the matching row change; the rows are not
    // rebuilt. An id without a row or a task changes nothing.
    for (int i = 0; i < m_rows.count(); ++i)
        for (const UITaskData_ST& task : m_tasks)
            if (task.m_taskId == taskId && m_rows[i].at("Button_finish").tag == taskId) showState(m_rows[i], task);
}

// --- claiming

void TaskList::taken() {
    livenessChanged();
    // The id comes from the request that was sent, since the handler passes nothing on from the
    // reply.
    add(UITaskReward::create(asked().tid()), 100);
    initListView_item();
}

// --- to where it is done

void TaskList::goTo(const UITaskData_ST& task) {
    if (task.m_skipList.empty()) return;
    // The first entry says where to go and the rest are passed along as data, with "0" standing in
    // when there are none. The check for an empty list must come first, or begin() + 1 would run
    // past the end.
    const std::vector<std::string> told(task.m_skipList.begin() + 1, task.m_skipList.end());
    const Hold<Object> conf = told.empty() ? dataOf("0") : dataOf(told);
    QvCommon::GotoAssignUi(task.m_skipList[0], conf, parent());
    close();
}
