#pragma once

#include "ui/Screen.h"

// Whoever has registered chooses a name and a head. The creation number is the head of the last try.
class UILv2Interface01 : public Screen<UILv2Interface01> {
public:
    bool init() override;
    Widget& AddIconItem(const std::string& picture, int index);  // one more head, not yet on the screen

private:
    void initView();
    void selectItem(Widget& panel);
    void okAddItem();
    Link<Widget> m_selected;  // its tag is the head
};
