#pragma once

#include "ui/ServerTalk.h"
#include "ui/UIJiaZaiEmpty.h"

// On a new day, and after a pause into another hour: asks for the player's data again, kind after kind, under a dark screen.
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
