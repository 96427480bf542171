// Walking: to a line, where the player sends it, and to a place from which to attack. The physics world moves the unit
// while m_isRunning is set; the actions here only time its arrival.
#include "battle/scene/PlayerHand.h"
#include "battle/units/BaseSprite.h"

void BaseSprite::walk(Point goal, int speed, Call<void()> arrived) {
    m_moveToPoint = goal;
    setFaceByX(goal.x);
    runTagged(Walk, delay(speed > 0 ? position.distance(goal) / float(speed) : 0), [arrived] { arrived(); });
}

void BaseSprite::moveToPosition(Point point, Call<void()> arrived) {
    playRunAction();
    m_isChasing = false;
    const int fastest = std::max(m_ownData.moveSpeed, m_warData.moveSpeed);  // slowing may end on the way
    walk(point, fastest, {this, [this, point, arrived, canWalk = fastest > 0] {
        if (canWalk && position.distance(point) > 9) moveToPosition(point, arrived);  // something has held it up
        else arrived();
    }});
}

void BaseSprite::moveToCallBack() {
    endOrder();
    m_isCanAction = true;
    frameAttackEnd(m_order.wait(m_warData.attackInterval));
}

// --- Orders of the player

void BaseSprite::touchMoveToPosition(Point point) {
    if (!m_isCanAction || m_warLayer->m_isAutoFight) return;
    const Point way = (point - position).unit();
    for (int distance = int(position.distance(point)); !m_warRect.contains(point) && distance > 0;) {
        distance = std::max(0, distance - 10);
        point = position + way * float(distance);
    }
    unLockAttackTarget();
    obey(false);
    moveToPosition(point, {this, &BaseSprite::moveToCallBack});
}

void BaseSprite::touchMoveToSprite(BaseSprite* unit) {
    if (!m_isCanAction || !unit || !unit->isFighting() || m_warLayer->m_isAutoFight) return;
    if (m_order.m_isTouchTarget && m_attackTarget == unit) {  // told again, it need not wait again before its blow
        m_order.m_isUnderWay = true;
        return;
    }
    obey(true);
    lockAttackTarget(unit);
}

void BaseSprite::obey(bool attack) {
    m_order = {attack, true, TimeUtil::getCurrentTime()};
    m_attackState = Waiting;  // whatever it was casting
}
void BaseSprite::endOrder() {  // carried out, or broken off
    if (std::exchange(m_order.m_isUnderWay, false)) m_warLayer->m_hand->hideSelectMoveToFlog(this);
}

// --- To a place from which to attack

void BaseSprite::moveToTiledPoint() {
    m_isChasing = false;
    Point goal = m_place.take(m_attackRangeType, m_attackTarget->targetPoint(), position);
    goal.x = std::clamp(goal.x, m_warRect.x, m_warRect.x + m_warRect.width);  // the outermost places lie on the edge
    if (int(position.distance(goal)) > 9) walk(goal, m_warData.moveSpeed, {this, &BaseSprite::moveToTiledPointEnd});
    else moveToTiledPointEnd();
}

void BaseSprite::moveToTiledPointEnd() {
    if (!hasTarget()) {
        m_attackTarget = {};
        return findAttackTarget();
    }
    setFaceByX(m_attackTarget->position.x);
    attackTarget();
}
