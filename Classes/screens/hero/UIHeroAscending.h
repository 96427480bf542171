#pragma once

#include "screens/hero/UIHeroDetails.h"

// Asks before a hero's next star or quality is paid for; "OK" lets the hero's screen send it.
class UIHeroAscending : public Screen<UIHeroAscending> {
public:
    enum Mode { Star = 1, Quality = 2 };

    UIHeroAscending(UIHeroDetails* details, int mode) : m_details(details), m_mode(mode) {}
    static BaseUILayer* createFromManger(Object*) { return nullptr; }  // only a hero's screen can ask
    bool init() override;

private:
    void askForStar(const AccountHero_ST& hero);
    void askForQuality(const AccountHero_ST& hero);
    void confirm();

    Link<UIHeroDetails> m_details;
    const int m_mode;
};
