#pragma once

#include "ui/Screen.h"

// Where items come from that bring experience to heroes: three ways, each opens its screen.
class UIBreadGuide : public Screen<UIBreadGuide> {
public:
    bool init() override;

private:
    void go(const std::string& way);
};
