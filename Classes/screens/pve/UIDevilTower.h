#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// The tower: one battle a floor, a box on each floor that is passed. What was reached before can be swept, and a reset
// begins again at the bottom.
class UIDevilTower : public Screen<UIDevilTower>, public ServerTalk {
public:
    bool init() override;
    void onExit() override;
    void unanswered(int command) override;
    void load() override;

private:
    std::span<const GuideStep> guideSteps() const override;
    Widget* guided(const GuideStep& step) override;
    void initScrollView();
    void showFloor(Widget& floor, int id);
    void addStandMonsters(Widget& floor, int id);
    void enter();
    void openReset();
    void openSweep();
    void takeReplies();

    void Refresh(std::string name, Object* prompt);
    void mopupTowerFromNet(std::string name, Object*);
    void resetTower(std::string name, Object*);

    Copies m_floors;   // from the bottom
    int m_sweeps = 0;  // floors that the player sees swept
};
