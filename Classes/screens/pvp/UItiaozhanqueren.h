#pragma once

#include "ui/Screen.h"

// Shows the stored arena opponent of that number, and asks the arena that it stands on for the fight.
class UItiaozhanqueren : public Screen<UItiaozhanqueren> {
public:
    bool init() override;

private:
    Copies m_cards;
};
