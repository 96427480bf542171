#include "screens/social/UITask.h"

#include "ui/NewHandManger.h"
#include "ui/Shorthand.h"

UITask::UITask() : Screen(TaskManage::shareTaskManage()->m_mainTaskList, "ListView", 60) {
    UserActionManage::sharedUserActionManage()->setTask(this);
}

bool UITask::init() { return openTasks("Task"); }

void UITask::loaded() {
    if (NewHandManger::sharedNewHandManger()->m_isNewHand) after(0.2f, &UITask::showNewHandUI);
}

void UITask::showNewHandUI() {
    const int step = NewHandManger::sharedNewHandManger()->m_tid;
    if (step == 8772 || step == 8843 || step == 8845) gotoNextNewHandStep(step + 1);
}

void UITask::gotoNextNewHandStep(int step) {
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    if (step == 8846)
        return guide.gotoNewHandStep(8846, {this, [this](int) { guideTo(8847, at("Button_back")); }});
    // The task whose reward the lesson is about.
    const int task = tables().getConfigtab_pupilguide_dataDataST(step).guide_trigger_data;
    if (Widget* const button = finishButton(task); button && button->visible) return guideTo(step, *button);
    if (step == 8773) toast(words(10321));
    guide.gotoNewHandStepWithNull(step == 8773 ? 8777 : 8855);
}
