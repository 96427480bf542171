#pragma once

#include "screens/hero/GrowthResult.h"

// A hero has a new star.
class UIHeroStarUpOK : public Screen<UIHeroStarUpOK, GrowthResult> {  // m_number: the hero
public:
    bool init() override;
};
