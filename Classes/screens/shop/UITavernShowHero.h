#pragma once

#include "ui/Screen.h"

class UITavernBuyTen;

// A hero that the player has just won: card, figure, voice. Whoever gives a hero card shows it above everything, with the
// item id of the card or of the hero's chips:
//     Stage::add(UITavernShowHero::create(itemId, owned), 2000);
class UITavernShowHero : public Screen<UITavernShowHero> {
public:
    // owned: the hero was there already, and the card became chips. results: goes on when this closes.
    explicit UITavernShowHero(int itemId = 0, bool owned = false, UITavernBuyTen* results = nullptr);
    bool init() override;
    std::span<const GuideStep> guideSteps() const override {
        static constexpr GuideStep steps[] = {{8730, "button2_0", 0, false, NoPointer}, {8778, "button2_0", 0, false, NoPointer}};
        return steps;
    }
    void onExit() override;  // posts "mopUpResume"

private:
    int heroId() const;
    void initView();
    void summon(const std::string& figure);
    void goOn();

    const int m_itemId;
    const bool m_owned;
    const Link<UITavernBuyTen> m_results;
};

// Shows the stars "star1_0" to "star1_4" of the widget up to the hero's last one, 0 to 4, in its middle.
void showStars(Widget& widget, int last);
