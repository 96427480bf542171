#pragma once

#include "state/Records.h"
#include "ui/Screen.h"
#include "ui/ServerTalk.h"

struct HeroSetData_ST {  // one hero of the game; of one not owned what the card says
    enum State { Owned = 1, CanBeCalled, ChipsShort };
    int heroId = 0;
    State state = Owned;
    int chips = 0, chipsNeeded = 0;
    int star = 0, level = 0, quality = 0;
};

// The hall of heroes: those whom the player owns, with what could be improved, and those who can still be called with
// enough of their chips.
class UiHeroSet : public Screen<UiHeroSet>, public ServerTalk {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void close() override;
    Object* getUIConfData() override { return nullptr; }

    void load() override;
    void reSetScrollView();  // the heroes anew

private:
    enum Tab { All, Physical, Magic };
    void setHeroSet();
    void setTab(Tab tab);
    void scrollViewInit();
    void addNextItem();
    void fillOwned(Widget& item, const HeroSetData_ST& hero);
    void fillMissing(Widget& item, const HeroSetData_ST& hero);
    void fillSlot(Widget& slot, int place, const AccountHero_ST& hero);
    void heroButtonEvent(int hero);
    void called(const Cmd::BuHero& reply);
    void onHeroStarUp(std::string name, Object* hero);
    std::span<const GuideStep> guideSteps() const override;
    Widget* guided(const GuideStep& step) override;

    std::vector<HeroSetData_ST> m_heroes, m_shown;      // all, and those of the tab
    Tab m_tab = All;
    Copies m_ownedItems, m_missingItems;                // one more with each frame
    std::vector<AccountEquip_ST> m_freeEquipment[6];    // what nobody wears, by place
};
