#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// The sign-in calendar: 31 rewards a month, one for each day on which the player comes.
class UIRegister : public Screen<UIRegister>, public ServerTalk {
public:
    bool init() override;
    void load() override;

private:
    void initRegisterLayout();
    void showSigned();
    void sign(Widget& day);
    void signedIn(const Cmd::Sign_Response& reply);

    Copies m_days;
};
