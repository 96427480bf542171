/*
 * Stamps an order with the current time, from which wait counts down, and shows or hides the
 * unit's ring.
 */
#include "battle/units/PlayerOrder.h"

#include "app/TimeUtil.h"

#include <algorithm>

void PlayerOrder::give(bool attack) {
    m_isTouchTarget = attack;
    m_time = TimeUtil::getCurrentTime();
}
void PlayerOrder::forget() {
    m_isTouchTarget = false;
    m_time = 0;
}
// An interval of 1000 with the order 300 ms old gives 700; after forget the time is 0, so nothing
// is left to wait.
int PlayerOrder::wait(int interval) const {
    return int(std::max<int64_t>(0, interval - (TimeUtil::getCurrentTime() - m_time)));
}

void PlayerOrder::setRing(engine::Figure& ring) {
    ring.visible = false;
    m_ring = ring;
}
void PlayerOrder::showRing(bool show) {
    if (show) m_ring->play("play");
    else m_ring->stopPlaying();
    m_ring->visible = show;
}
