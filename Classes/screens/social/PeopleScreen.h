#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// A screen with the heads of other players: a press on one brings that player's card.
class PeopleScreen : public LayoutScreen, public ServerTalk {
protected:
    void cardsOnHeads();  // on every "Button_head"
    void showHead(Widget& within, const std::string& uid, int figure);  // its picture, and whose it is
};
