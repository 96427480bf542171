#pragma once

#include "engine/geometry.h"

// Where a unit stands to attack: a cell of the grid near its target, and one of seven places in it.
class StandingPlace {
public:
    engine::Point take(int rangeClass, engine::Point target, engine::Point attacker);  // answers where it is
    void leave();
    bool isHeld() const { return m_column > 0 && m_row > 0; }

private:
    int m_column = 0, m_row = 0, m_place = 0;
};
