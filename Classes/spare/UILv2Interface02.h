#pragma once

#include "ui/Screen.h"

// A text with two buttons, for whoever wants to ask something: they do nothing yet.
class UILv2Interface02 : public Screen<UILv2Interface02> {
public:
    bool init() override {
        if (!openLayout("Lv2Interface02", {.darkens = false})) return false;
        for (const char* button : {"Button_qd_1", "Button_qx_2"}) press(button, {}, noSound);
        return true;
    }
};
