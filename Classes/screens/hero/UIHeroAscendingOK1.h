#pragma once

#include "ui/Screen.h"

// The quality result without its values. Nothing opens it.
class UIHeroAscendingOK1 : public Screen<UIHeroAscendingOK1> {
public:
    bool init() override { return openLayout("HeroAscendingOK1", {.darkens = false}); }
};
