#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// The best players of one mode, as the server lists them:
//     add(UICompRanking::create(int(UICompRanking::Arena)));
class UICompRanking : public Screen<UICompRanking>, public ServerTalk {
public:
    enum Kind { Arena, WorldBoss, Throne };
    bool init() override;
    void load() override;

private:
    void initListView(const Cmd::Simple_ArenaRole_List& list);
    void showRow(Widget& row, const Cmd::Simple_ArenaRole& role, int index);
    Copies m_rows;
};
