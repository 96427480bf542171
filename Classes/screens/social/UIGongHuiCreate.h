#pragma once

#include "ui/Screen.h"

// Where guilds will be founded. No door leads here yet.
class UIGongHuiCreate : public Screen<UIGongHuiCreate> {
public:
    bool init() override;
};
