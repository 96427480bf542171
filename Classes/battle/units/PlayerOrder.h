#pragma once

#include "engine/figure.h"

// What the player has last told a unit, and the ring that shows it: under an own unit that was picked, round an enemy
// who is aimed at.
class PlayerOrder {
public:
    void give(bool attack);        // now
    void forget();
    int wait(int interval) const;  // ms until the unit may strike again: one attack interval after the order
    bool m_isTouchTarget = false;  // the player has chosen its target

    void setRing(engine::Figure& ring);
    void showRing(bool show);
    bool isRingShown() const { return m_ring && m_ring->visible; }

private:
    int64_t m_time = 0;  // ms
    engine::Link<engine::Figure> m_ring;
};
