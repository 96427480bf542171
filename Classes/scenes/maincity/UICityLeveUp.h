#pragma once

#include "ui/Screen.h"

// The player's level has risen: what was, and what is now.
class UICityLeveUp : public Screen<UICityLeveUp> {
public:
    UICityLeveUp() = default;
    UICityLeveUp(int previousLevel, int previousEnergy) : m_previousLevel(previousLevel), m_previousEnergy(previousEnergy) {}
    bool init() override;
    void gotoNextNewHandStep(int step) override;

private:
    std::span<const GuideStep> guideSteps() const override;
    int m_previousLevel = 1, m_previousEnergy = 0;
};
