#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// Ways to gold: diamonds turn into it here, and three modes bring it.
class UIGemForGold : public Screen<UIGemForGold>, public ServerTalk {
public:
    bool init() override;
    void send_msg_alchemy();  // the prompt's "OK"

private:
    void leadTo(const char* button, const char* screen, Object* told);
    void lock(const char* panel, const char* button, int gate);
};
