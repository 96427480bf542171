#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// The world boss of today: three fights a day, with a rest after each, and rewards for the ranking of damage.
class UIShijieBoss : public Screen<UIShijieBoss>, public ServerTalk {
public:
    bool init() override;
    void load() override;
    void onExit() override;

private:
    std::span<const GuideStep> guideSteps() const override;
    void takeReplies();
    void initUIData();
    void showFights();
    void showBoss();
    void showRewards();
    void countDown();
    void requestEnterWorldBoss();
    void openReset();
    void Refresh(std::string name, Object* prompt);
};
