#pragma once

#include "ui/Screen.h"

// The hall of the special copies, each with stages and a line-up of its own.
class UIshouliedadian1 : public Screen<UIshouliedadian1> {
public:
    bool init() override;

private:
    std::span<const GuideStep> guideSteps() const override;
};
