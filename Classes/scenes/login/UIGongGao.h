#pragma once

#include "ui/Screen.h"

// The notices of the day, one below the other.
class UIGongGao : public Screen<UIGongGao> {
public:
    bool init() override;

private:
    void initScrollView();
};
