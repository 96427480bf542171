#pragma once

#include "ui/Screen.h"

// Whoever has registered chooses a name and a head.
class UILv2Interface01 : public Screen<UILv2Interface01> {
public:
    bool init() override;

private:
    void initView();
    void selectItem(Widget& panel);
    void okAddItem();
    Link<Widget> m_selected;  // its tag is the head
};
