/*
 * Declares the main task screen, which holds its guide back until the rows are loaded.
 */
#pragma once

#include "screens/social/TaskList.h"

// The main tasks.
class UITask : public Screen<UITask, TaskList> {
public:
    UITask();
    bool init() override { return openTasks("Task"); }
    void showNewHandUI() override;
    void gotoNextNewHandStep(int step) override;

private:
    std::span<const GuideStep> guideSteps() const override;
    Widget* guided(const GuideStep& step) override;
    void loaded() override;

    // Set by loaded() and not reset while the screen lives.
    bool m_isLoaded = false;
};
