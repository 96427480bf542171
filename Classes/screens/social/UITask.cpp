/*
 * Ties the list of main tasks to the guide for new players. The guide waits for loaded(), then
 * points at the finish button of the task its lesson names. If a lesson's button cannot be found,
 * the guide is sent on to another step.
 */
#include "screens/social/UITask.h"

#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

UITask::UITask() : Screen(TaskManage::shareTaskManage()->m_mainTaskList, "ListView", 60) {
    UserActionManage::sharedUserActionManage()->setTask(this);
}

void UITask::loaded() {
    m_isLoaded = true;
    showNewHandUI();
}

// --- the new player's guide

std::span<const GuideStep> UITask::guideSteps() const {
    static constexpr GuideStep steps[] = {
        {8773, "Button_finish"}, {8844, "Button_finish"}, {.id = 8846, .next = 8847}, {8847, "Button_back"}};
    return steps;
}

void UITask::showNewHandUI() {
    if (m_isLoaded) Screen::showNewHandUI();  // the rows are new then
}

// The lessons are about the reward of one task.
Widget* UITask::guided(const GuideStep& step) {
    if (step.press != "Button_finish") return Screen::guided(step);
    Widget* const button = finishButton(tables().getConfigtab_pupilguide_dataDataST(step.id).guide_trigger_data);
    // A hidden button counts as missing, which makes gotoNextNewHandStep() leave the lesson out.
    return button && button->visible ? button : nullptr;
}

void UITask::gotoNextNewHandStep(int id) {
    const auto steps = guideSteps();
    const auto step = std::ranges::find(steps, id, &GuideStep::id);
    // The usual way serves steps not listed here, steps with nothing to press and steps whose
    // widget is there.
    if (step == steps.end() || step->press.empty() || guided(*step)) return Screen::gotoNextNewHandStep(id);
    if (id == 8773) toast(words(10321));
    NewHandManger::sharedNewHandManger()->gotoNewHandStepWithNull(id == 8773 ? 8777 : 8855);
}
