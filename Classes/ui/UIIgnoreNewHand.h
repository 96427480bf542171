#pragma once

#include "ui/Screen.h"

// Asks once on every device whether the player wants to be led through the first steps.
class UIIgnoreNewHand : public Screen<UIIgnoreNewHand> {
public:
    bool init() override;

private:
    void answer(bool ignore);
};
