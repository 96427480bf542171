/*
 * Runs the daily task screen with its five liveness chests. The buttons carry the chest ids as
 * tags, and initLiveness() draws bar, chests and turning light anew from TaskManage whenever rows
 * or liveness change or a chest has been taken. A press either claims the due chest or shows what
 * is in it.
 */
#include "screens/social/UITask2.h"

#include "net/client_protocol.h"
#include "screens/social/UITaskReward.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

using namespace client_protocol;

namespace {

constexpr int firstChest = 14000, chests = 5;
Widget& chestButton(Widget& layout, int i) { return layout.at("Button_" + std::to_string(i + 1)); }

}  // namespace

UITask2::UITask2() : Screen(TaskManage::shareTaskManage()->m_dayTaskList, "ListView_item", 52) {
    UserActionManage::sharedUserActionManage()->setTask2(this);
}

bool UITask2::init() {
    if (!openTasks("Task2")) return false;
    for (int i = 0; i < chests; ++i) {
        Widget& button = chestButton(*m_layout, i);
        button.tag = firstChest + i;
        button.z = 1;
        press(button, [this](Widget& pressed) { pressChest(pressed.tag); });
    }
    at("Image_44").run(forEver(turnBy(360, 5)));
    reply<Cmd::ItemList>(CP_TAKE_LIVENESS, "CP_TAKE_LIVENESS:\n %s", [this](const Cmd::ItemList&) {
        // The popup fills itself from the table by the chest that was asked for; the list in the
        // reply is not read.
        add(UITaskReward::create(asked().tid()), 100);
        initLiveness();
    });
    initLiveness();
    return true;
}

void UITask2::initLiveness() {
    const TaskManage& tasks = *TaskManage::shareTaskManage();
    const auto chestRow = [](int i) { return tables().getConfigtab_task_integral_reward_dataDataST(firstChest + i); };
    const int points = tasks.getListness(), full = chestRow(chests - 1).integral_require;
    at("Label_61").setText(points);
    // The last chest's requirement is the full bar: 40 points of 100 give 40 percent, and more
    // than 100 points stay at 100.
    at("ProgressBar_39").percent = points < full ? float(points) / float(full) * 100 : 100;
    for (int i = 0; i < chests; ++i) {
        const auto chest = chestRow(i);
        Widget& button = chestButton(*m_layout, i);
        button.at("text").setText(std::to_string(chest.integral_require) + words(10322));
        button.setPicture(std::ranges::count(tasks.m_livenessRewardList, chest.id) ? "icon_box1.png" : "item_chest.png");
    }
    const int due = tasks.dueChest();
    at("Image_44").visible = due;
    // The ids run on from firstChest, so 14002 belongs to the button at 2. A due of 0 means none,
    // and the light is hidden.
    if (due) at("Image_44").position = chestButton(*m_layout, due - firstChest).position;
}

void UITask2::pressChest(int chest) {
    if (chest == TaskManage::shareTaskManage()->dueChest()) ask(CP_TAKE_LIVENESS, chest);
    else add(UITaskReward::create(chest), 100);
}

void UITask2::onEnter() {
    TaskList::onEnter();
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    // Other steps of the guide are left alone, so coming back to this screen does not set it back
    // to 8773.
    if (guide.m_isNewHand && guide.m_tid == 8772)
        guide.gotoNewHandStep(8773, {this, [](int) { NewHandManger::closeAllSenceUI(); }});
}
