#pragma once

#include "engine/figure.h"
#include "state/Records.h"
#include "ui/Screen.h"

// Over a battle that was won: stars, experience and gold that count up, what was gained, and heroes who grow.
class UICopyWin : public Screen<UICopyWin> {
public:
    enum Kind { Duel, Level, Throne };  // the creation number. Duel: against players, where only the team is shown
    bool init() override;

private:
    std::span<const GuideStep> guideSteps() const override;
    struct Fighter {
        Link<Bar> bar;
        Link<Text> label;
        int level, newLevel;
        float percent;  // of the bar, at the end
    };
    std::vector<HeroData_ST> fighters() const;
    void addFighter(const HeroData_ST& hero);
    void showThrone();

    void showWinActionStart();
    void onFrameActionEvent(const Figure::Event& event);
    void onWinIconSetEnd();
    void onStarSetEnd();
    void setExpNumber();
    void setGoldNumber();
    void setGoodActionTimer();
    void loadingbarAction();
    void showLevelUp(int fighter);

    CopyWinData_ST m_result;
    int m_exp = 0, m_gold = 0, m_goods = 0;  // shown so far
    std::vector<Fighter> m_fighters;
    bool m_isLeaving = false;
};
