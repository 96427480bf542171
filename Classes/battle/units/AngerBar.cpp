/*
 * Gathers a unit's anger from blows, kills and won waves until its great skill is ready. The
 * adding methods change m_value and then call sendAngerChange, which tells listener and slider or,
 * at the maximum, goes on to angerFull.
 */
#include "battle/units/AngerBar.h"

#include "battle/units/BaseSprite.h"
#include "battle/units/Whole.h"

#include <algorithm>

AngerBar::AngerBar(BaseSprite& owner) : m_owner(owner), m_maximum(owner.m_cardData.energy_pool) {}

void AngerBar::addAngerWhenAttack() {
    m_value = whole(float(m_maximum) * m_owner->m_cardData.attack_conversion_factor + float(m_value));
    sendAngerChange();
}

void AngerBar::addAngerWhenBeAttack(int damage) {
    const float share = float(damage) / float(m_owner->m_bloodBar->m_maximum);
    const float own = m_owner->m_cardData.injured_conversion_factor;
    const float factor = m_owner->m_isBoss ? std::max(own, 1.f) : own;  // a boss shows its great skill before it falls
    // With a maximum of 1000 and a factor of 0.4, losing 50 of 200 blood adds 100.
    m_value += whole(share * factor * float(m_maximum));
    sendAngerChange();
}

void AngerBar::addAngerWhenKill() {
    m_value += 300;
    sendAngerChange();
}

void AngerBar::addAngerWhenOver() {
    m_value += m_owner->m_cardData.energy_restore;
    sendAngerChange();
}

void AngerBar::addAngerWithNewHandFull() {
    // Lifted first, or sendAngerChange would set the value back to one short of full.
    m_isHeldBack = false;
    m_value = m_maximum + 1;
    sendAngerChange();
}

void AngerBar::cleanAnger() {
    m_value = 0;
    if (m_slider) m_slider->percent = 0;
}

void AngerBar::sendAngerChange() {
    if (isFull()) return m_isHeldBack ? void(m_value = m_maximum - 1) : angerFull();  // the slider shows what it did
    if (m_listener) m_listener(float(m_value) / float(m_maximum));
    // Whole-number division keeps a gauge that is not full below 100: 999 of 1000 shows 99.
    if (m_slider) m_slider->percent = float(m_value * 100 / m_maximum);
}

void AngerBar::angerFull() {
    if (m_slider) m_slider->percent = 100;
    if (!m_owner->m_isOurSide) return;
    m_owner->showSkillBtnUsedplayStart();
    if (m_listener) m_listener(2);
}
