#pragma once

#include "screens/social/TaskList.h"

// The main tasks.
class UITask : public Screen<UITask, TaskList> {
public:
    UITask();
    bool init() override;
    void showNewHandUI();

private:
    void loaded() override;
    void gotoNextNewHandStep(int step);
};
