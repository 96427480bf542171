#pragma once

#include "state/LineUpData.h"
#include "ui/Screen.h"

// Over a battle that was lost: the ways to grow stronger, and the way back.
class UICopyLose : public Screen<UICopyLose> {
public:
    explicit UICopyLose(int kind = 0, LineUpMode team = LineUpMode::Chapters) : m_team(team) { m_number = kind; }
    bool init() override;

private:
    const LineUpMode m_team;  // that has lost
    bool m_isLeaving = false;
};
