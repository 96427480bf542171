#pragma once

#include "screens/hero/GrowthResult.h"

// A hero has a new star.
class UIHeroStarUpOK : public Screen<UIHeroStarUpOK, GrowthResult> {  // m_number: the hero
public:
    bool init() override;

protected:
    std::span<const GuideStep> guideSteps() const override {
        static constexpr GuideStep steps[] = {{8855, "Button_18_0", 0, false, NoPointer}};
        return steps;
    }
};
