#pragma once

#include "battle/scene/WarScenceLayer.h"
#include "ui/Screen.h"

// While the battle is paused: go on, sound on or off, or give up and return to the main city.
class UIGamePause : public Screen<UIGamePause> {
public:
    explicit UIGamePause(WarScenceLayer* battle) : m_warLayer(battle) {}
    static BaseUILayer* createFromManger(Object*);  // of the battle on show
    bool init() override;

private:
    void showSound();
    void switchSound();
    void quit();
    Link<WarScenceLayer> m_warLayer;
    bool m_isQuitting = false;
};
