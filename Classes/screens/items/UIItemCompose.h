#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// Turns enough fragments, a stack of the bag, into the piece of equipment that they belong to.
class UIItemCompose : public Screen<UIItemCompose>, public ServerTalk {
public:
    bool init() override;
    Object* getUIConfData() override { return nullptr; }

private:
    void initComposeInfo();
    void combine();
    void combined(const Cmd::BuItem& reply);
    int m_price = 0;
};
