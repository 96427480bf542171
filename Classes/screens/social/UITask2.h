#pragma once

#include "screens/social/TaskList.h"

// The daily tasks, and the track of liveness above them: five chests that open one after the other.
class UITask2 : public Screen<UITask2, TaskList> {
public:
    UITask2();
    bool init() override;
    void onEnter() override;

private:
    void loaded() override { initLiveness(); }
    void livenessChanged() override { initLiveness(); }
    void initLiveness();
    void pressChest(int chest);
};
