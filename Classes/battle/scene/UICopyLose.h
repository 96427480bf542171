#pragma once

#include "ui/Screen.h"

// Over a battle that was lost: the ways to grow stronger, and the way back.
class UICopyLose : public Screen<UICopyLose> {
public:
    bool init() override;

private:
    bool m_isLeaving = false;
};
