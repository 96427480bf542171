#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// The throne: nineteen to conquer, one after the other, with an own hero and up to four who are hired from friends. The
// seats are empty whenever the screen opens.
class UIThrone : public Screen<UIThrone>, public ServerTalk {
public:
    bool init() override;
    void load() override;
    void onExit() override;

private:
    void takeReplies();
    void initPageView();
    void showPage(int page);
    void loadBossArmature(int page);
    void onTouchPageEvent(Widget& panel, TouchPhase phase);

    void updateThroneHero(int seat);
    void chooseHero(int seat);
    void showTries(int text);
    void openReset();
    void requestEnterThroneWar();

    void Refresh(std::string name, Object* prompt);
    void updateThroneHeader(std::string name, Object*);
    void updateThroneTeam(std::string name, Object*);

    int m_throne = 0;          // that the team fights for
    int m_page = 0;
    Copies m_pages, m_seats;
    int m_seat = 0;            // that was tapped last
    bool m_hasTeams = false;   // the friends' teams have come
};
