#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// Sells all the treasures that are good for nothing else.
class UISellitems : public Screen<UISellitems>, public ServerTalk {
public:
    static bool hasAny();
    bool init() override;
    void refreshUI() override { hasAny() ? initListView() : close(); }

private:
    void initListView();
    long long AddItems(int id, int count);
    void sell();

    Copies m_items;
};
