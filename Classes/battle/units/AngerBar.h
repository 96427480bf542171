#pragma once

#include "engine/widget.h"

class BaseSprite;

// What a unit must gather before it can cast its anger skill. It may gather more than it needs.
class AngerBar : public engine::Object {
public:
    explicit AngerBar(BaseSprite& owner);
    void setAngerSlider(engine::Widget* bar) { m_slider = bar; }
    void setNewHandAngerBarTest(engine::Call<void(float)> listener) { m_listener = std::move(listener); }
    bool isFull() const { return m_value >= m_maximum; }

    void addAngerWhenAttack();
    void addAngerWhenBeAttack(int damage);
    void addAngerWhenKill();
    void addAngerWhenOver();  // a wave is won
    void addAngerWithNewHandFull();  // by the guide, which may hold it one short of full until then
    void cleanAnger();
    bool m_isHeldBack = false;

    int m_value = 0;

private:
    void sendAngerChange();
    void angerFull();
    engine::Link<BaseSprite> m_owner;
    engine::Link<engine::Widget> m_slider;
    engine::Call<void(float)> m_listener;  // hears of every change: the share, and 2 when an own unit's gauge is full
    const int m_maximum;
};
