#pragma once

#include "ui/Screen.h"

// How the campaign works, as its layout says it. A touch closes it.
class UICopyPrompt : public Screen<UICopyPrompt> {
public:
    bool init() override;
};
