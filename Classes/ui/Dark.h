#pragma once

#include "engine/node.h"

// The dark between a screen and what lies behind it, as wide as the display. It takes no touches. Once the topmost is gone it
// lightens slowly, so that nothing flashes when the next screen comes a moment later.
class Dark : public engine::Shade {
public:
    explicit Dark(int opacity = 178);
    void onEnter() override;
    void onExit() override;
};
