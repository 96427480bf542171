#pragma once

#include "ui/Screen.h"

// The connection is lost; its button connects again.
class UIlianjieshibai : public Screen<UIlianjieshibai> {
public:
    bool init() override;

private:
    void reconnect();
};
