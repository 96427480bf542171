#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// The arena: the player's own team and place, and three opponents to challenge. It shows the opponents that are stored,
// and asks for new ones when there are none.
class UICompetitive : public Screen<UICompetitive>, public ServerTalk {
public:
    bool init() override;
    void load() override;
    void onExit() override;
    void onWidgetTouchBeigen(Widget& sender) override;

    void onStartChoose(int index);  // fights the stored opponent

    // The line-up editor has changed the team.
    void initOwnerInfo();
    void initOwnerLineup();

    void gotoNextNewHandStep(int step) override;

private:
    std::span<const GuideStep> guideSteps() const override;
    void initOpponent();
    void showFigure(Widget& place, int hero, int index);
    bool areOpponentsDue();
    void challenge(int index, int refusal);
    void showTriesLeft();
    void takeReplies();
    void onRefresh(std::string name, Object* prompt);

    int m_triesLeft = 0;
    Copies m_team;
};
