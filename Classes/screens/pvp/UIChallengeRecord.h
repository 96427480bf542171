#pragma once

#include "ui/Screen.h"

// The stored fights of the arena: those that the player began, and those that others began.
class UIChallengeRecord : public Screen<UIChallengeRecord> {
public:
    bool init() override;

private:
    enum Tab { Attack = 1, Defence };  // the records' types
    void RefreshListView(Tab tab);
    Copies m_rows;
};
