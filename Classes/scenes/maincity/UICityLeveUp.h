#pragma once

#include "ui/Screen.h"

// The player's level has risen: what was, and what is now.
class UICityLeveUp : public Screen<UICityLeveUp> {
public:
    explicit UICityLeveUp(int previousLevel) : m_previousLevel(previousLevel) {}
    bool init() override;
    Object* getUIConfData() override { return dataOf(m_previousLevel); }
    void gotoNextNewHandStep(int step) override;

private:
    std::span<const GuideStep> guideSteps() const override;
    int m_previousLevel;
};
