#pragma once

#include "app/TimeUtil.h"

#include <algorithm>

// What the player has last told a unit.
struct PlayerOrder {
    bool m_isTouchTarget = false;  // to attack the target that it has; else to go to a place
    bool m_isUnderWay = false;     // until it is there or strikes, or is kept from it
    int64_t m_time = 0;            // ms

    int wait(int interval) const {  // ms until the unit may strike again: one attack interval after the order
        return int(std::max<int64_t>(0, interval - (TimeUtil::getCurrentTime() - m_time)));
    }
};
