#pragma once

#include "ui/Screen.h"

// The open game servers, two in a row. The chosen one is remembered.
class UIServerSelect : public Screen<UIServerSelect> {
public:
    bool init() override;
    void close() override;

private:
    void selectServer(int index);
};
