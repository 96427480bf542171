#pragma once

#include "config/rules/Items.h"
#include "screens/hero/LivelyHero.h"
#include "state/Records.h"
#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// One owned hero: figure, equipment, and everything that makes it stronger. Other screens open it with the hero's id:
//     add(UIHeroDetails::create(1002));
class UIHeroDetails : public Screen<UIHeroDetails>, public ServerTalk {
public:
    explicit UIHeroDetails(int heroId) : m_heroId(heroId) {}
    void setUIWithHeroID(int heroId);  // another hero, or the same one anew

    // The items that bring a hero to its next level, small ones first.
    static Cmd::TrainHero_Request trainingFor(const AccountHero_ST& hero);

    // What the player has confirmed.
    void starUp();
    void qualityUp();

    bool init() override;
    void onExit() override;
    void refreshUI() override;
    Object* getUIConfData() override { return dataOf(m_heroId); }

    int m_heroId;
    int m_starUpGold = 0, m_qualityUpGold = 0;  // what the next steps cost

protected:
    std::span<const GuideStep> guideSteps() const override;
    Widget* guided(const GuideStep& step) override;

private:
    const AccountHero_ST& hero() const;
    void showName();
    void setHeroEquip();
    void setRedPoint();

    void showFigure();

    // What makes the hero grow (HeroGrowth.cpp).
    void listenToGrowth();
    void initUIHeroLeve();
    void HeroUpLeve();
    void initAscendingStar();
    void askForStar();
    void initHeroShenJieNeed();
    void initAscendingQuality();
    void askForQuality();
    bool isHeroCanShenJie();
    bool isBusy();
    void playEffect(const std::string& effect);

    Link<LivelyHero> m_heroArmature;
    Point m_namePlace;
    int m_chips = 0, m_chipsNeeded = 0;
    bool m_qualityLevelOk = false;
    std::vector<rules::Pair> m_qualityItems;
    Copies m_itemCells;
};
