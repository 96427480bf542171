#pragma once

#include "engine/widget.h"

class BaseSprite;

// The blood of a unit, the bar over its head, and the numbers and words that rise from it. Who runs out of blood dies.
class BloodBar : public engine::Node {
public:
    BloodBar(BaseSprite& owner, int maximum);
    void setBloodSlider(engine::Widget* bar);
    void setBossBloodSlider(engine::Widget* bar);  // fills first

    void attackBloodSub(int damage, bool critical);
    void addBloodValue(int amount);                // wakes nobody up
    void setMaximum(int maximum);                  // keeps the share
    float fraction() const { return m_maximum != 0 ? float(m_hp) / float(m_maximum) : 0; }

    void showText(const std::string& name);        // the picture "ui/WarUI/text_<name>.png"
    void hideBloodBar();

    int m_hp, m_maximum;
    std::array<engine::Link<engine::Node>, 8> m_lines;  // what rises from it now

private:
    void setBloodPercent();
    void setBloodBarVisible(bool visible);
    void updateBloodPercent();
    void rise(engine::Node& picture, float scale);
    void playAction(engine::Node& number, float scale);  // the bar stays as long as it can be read

    engine::Link<BaseSprite> m_owner;
    engine::Link<engine::Widget> m_background, m_bar, m_slider, m_bossSlider;
    int m_bossFill = 0;
};
