#pragma once

#include "engine/stage.h"

// The game, as its host starts it and sends it to the background and back.
class AppDelegate : public engine::Application {
public:
    bool launched() override;
    void wentToBackground() override;
    void comesToForeground() override;
};
