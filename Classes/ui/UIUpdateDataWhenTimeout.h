#pragma once

#include "ui/ServerTalk.h"
#include "ui/UIJiaZaiEmpty.h"

// After another hour of the day has begun: asks for the player's data again, one kind after the other, under a dark screen.
class UIUpdateDataWhenTimeout : public Screen<UIUpdateDataWhenTimeout, WaitingScreen>, public ServerTalk {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

private:
    void onNetState(std::string name, Object* state);
    void loseHope();
    void finish();
    bool m_isRoleLoaded = false, m_askedTwice = false;
};
