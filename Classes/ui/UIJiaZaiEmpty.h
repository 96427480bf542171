#pragma once

#include "ui/Screen.h"

// Something that a player waits for: a dark screen with a figure that runs.
class WaitingScreen : public LayoutScreen {
protected:
    bool openWaiting(float delay);  // seconds until it can be seen

private:
    void delayShow();
    Link<Node> m_loadingSprite, m_loadingArmature;
};

// Stands while the game server owes a reply. After five seconds it gives up in favour of the connection-failed dialog.
class UIJiaZaiEmpty : public Screen<UIJiaZaiEmpty, WaitingScreen> {
public:
    explicit UIJiaZaiEmpty(float delay = 0, bool isLoadRes = false);  // isLoadRes: waits for ever
    static BaseUILayer* createFromManger(Object*) { return create(); }
    bool init() override { return openWaiting(m_delay); }
    void onEnter() override;

private:
    void giveUp();
    float m_delay;
    bool m_isLoadRes;
};
