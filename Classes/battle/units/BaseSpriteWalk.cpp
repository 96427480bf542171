// Walking: to a line, where the player sends it, and to a place from which to attack. The physics world moves the unit
// while m_isRunning is set; the actions here only time its arrival.
#include "app/TimeUtil.h"
#include "battle/scene/AStarMap6SideManger.h"
#include "battle/units/BaseSprite.h"

#include <algorithm>

namespace {

AStarMap6SideManger& grid() { return *AStarMap6SideManger::sharedAStarMap6SideManger(); }

AstarTiledPointST attackCell(int range, Point target, Point attacker) {
    switch (range) {
    case 2: return grid().findAttackPointForOneTiled2(target, attacker);
    case 3:
    case 4: return grid().findAttackPointForOneTiled3(target, attacker);
    default: return grid().findAttackPointForOneTiled1(target, attacker);
    }
}

// Place 0 is the middle of a cell, the others lie around it.
Point placeInCell(int place) {
    constexpr Point ways[] = {{0, 0}, {1, 0}, {0.4999979f, 0.86602664f}, {-0.5000042f, 0.866023f},
                              {-0.999951f, -0.009897158f}, {-0.5000042f, -0.866023f}, {0.4999979f, -0.86602664f}};
    return ways[place] * 40;
}

// The middle if it is free, else a place on the target's side, else the middle all the same.
int freePlace(const AstarTiledPointST& cell, Point toTarget) {
    constexpr struct { float upTo; int places[4]; } sectors[] = {  // radians
        {-2.0944f, {6, 1, 2, 5}}, {-1.0472f, {5, 6, 4, 1}}, {0, {4, 5, 3, 6}},
        {1.05f, {1, 2, 3, 6}}, {2.0944f, {2, 3, 4, 1}}, {4, {3, 4, 5, 2}}};
    const auto isFree = [&](int place) { return grid().getTiledPointNumber(cell.column, cell.row, place); };
    if (isFree(0)) return 0;
    const float angle = std::atan2(toTarget.y, toTarget.x);
    const auto sector = std::ranges::find_if(sectors, [&](const auto& one) { return angle <= one.upTo; });
    const auto place = std::ranges::find_if(sector->places, isFree);
    return place == std::end(sector->places) ? 0 : *place;
}

}  // namespace

void BaseSprite::walk(Point goal, Call<void()> arrived) {
    m_moveToPoint = goal;
    setFaceByX(goal.x);
    const float speed = float(m_warData.moveSpeed);
    runTagged(Walk, delay(speed > 0 ? position.distance(goal) / speed : 0), [arrived] { arrived(); });
}

void BaseSprite::moveToPosition(Point point, Call<void()> arrived) {
    playRunAction();
    m_isChasing = false;
    walk(point, std::move(arrived));
}

void BaseSprite::moveToCallBack() {
    m_warLayer->hideSelectMoveToFlog(this);
    if (m_isOurSide) showRing(false);
    m_isCanAction = true;
    const int64_t sinceOrder = TimeUtil::getCurrentTime() - m_orderTime;
    frameAttackEnd(sinceOrder < m_warData.attackInterval ? m_warData.attackInterval - int(sinceOrder) : 0);
}

// --- Orders of the player

void BaseSprite::touchMoveToPosition(Point point) {
    if (!m_isCanAction || m_warLayer->m_isAutoFight) return;
    m_isTouchTarget = false;
    const Point way = (point - position).unit();
    for (int distance = int(position.distance(point)); !m_warRect.contains(point) && distance >= 10;) {
        distance -= 10;
        point = position + way * float(distance);
    }
    unLockAttackTarget();
    m_orderTime = TimeUtil::getCurrentTime();
    moveToPosition(point, {this, &BaseSprite::moveToCallBack});
}

void BaseSprite::touchMoveToSprite(BaseSprite* unit) {
    if (!m_isCanAction || !unit || !unit->isFighting() || m_warLayer->m_isAutoFight) return;
    m_isTouchTarget = true;
    m_orderTime = TimeUtil::getCurrentTime();
    lockAttackTarget(unit);
}

void BaseSprite::showRing(bool show) {
    if (show) m_selectRing->play("play");
    else m_selectRing->stopPlaying();
    m_selectRing->visible = show;
}
void BaseSprite::hideSelection() {
    if (!m_selectRing->visible) return;
    showRing(false);
    m_warLayer->hideSelectMoveToFlog(this);
}
void BaseSprite::setShowSelectMove(bool show) {
    if (m_isOurSide) showRing(show);
}
void BaseSprite::setShowAttackSelect(bool show) {
    if (!m_isOurSide) showRing(show && !m_selectRing->visible);
}

// --- A place to attack from: a cell of the grid near the target, and one of seven places in it

void BaseSprite::moveToTiledPoint() {
    m_isChasing = false;
    const Point aim = m_attackTarget->targetPoint();
    AstarTiledPointST cell = attackCell(m_attackRangeType, aim, position);
    const bool mayShare = cell.column > 900;
    if (mayShare) cell.column -= AStarMap6SideManger::sharedCell;
    Point goal = grid().getPixelPointFromTiledPoint(cell);
    m_tiledPoint = {float(cell.column), float(cell.row)};
    grid().setMapPoint(cell.column, cell.row, 10);
    if (mayShare) {
        m_tiledPointNumber = freePlace(cell, aim - goal);
        goal += placeInCell(m_tiledPointNumber);
    }
    grid().setTiledPointNumber(cell.column, cell.row, m_tiledPointNumber);
    if (int(position.distance(goal)) > 9) walk(goal, {this, &BaseSprite::moveToTiledPointEnd});
    else moveToTiledPointEnd();
}

void BaseSprite::moveToTiledPointEnd() {
    if (m_isOurSide && m_selectRing->visible) {  // it went where the player sent it
        if (m_attackTarget) m_attackTarget->showRing(false);
        hideSelection();
    }
    if (!hasTarget()) {
        m_attackTarget = {};
        return findAttackTarget();
    }
    setFaceByX(m_attackTarget->position.x);
    attackTarget();
}

void BaseSprite::leaveTiledPoint() {
    const int column = int(m_tiledPoint.x), row = int(m_tiledPoint.y);
    grid().cleanMapPoint(column, row);
    grid().cleanTiledPointNumber(column, row, m_tiledPointNumber);
}
