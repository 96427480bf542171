#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// Gift codes, on the player's page.
class UIUserDetails2 : public Screen<UIUserDetails2>, public ServerTalk {
public:
    bool init() override;

private:
    void onExchangeCode(const std::string& code);
    void take(const Cmd::ItemList& gifts);
};
