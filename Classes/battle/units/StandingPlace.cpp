/*
 * Finds the cell from which a unit attacks its target and marks it in the shared grid. take asks
 * the grid for a cell by range class and, where that cell may be shared, moves the unit to one of
 * the places inside it. leave clears the marks by the column, row and place that take stored, so
 * it has to run before the next take overwrites them.
 */
#include "battle/units/StandingPlace.h"

#include "battle/scene/AStarMap6SideManger.h"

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
    // The angle lies between -pi and pi, so the last bound of 4 catches whatever the others leave
    // and a sector is always found. A target at 0.5 rad falls under 1.05 and tries places 1, 2, 3
    // and 6 in that order.
    const float angle = std::atan2(toTarget.y, toTarget.x);
    const auto sector = std::ranges::find_if(sectors, [&](const auto& one) { return angle <= one.upTo; });
    const auto place = std::ranges::find_if(sector->places, isFree);
    return place == std::end(sector->places) ? 0 : *place;
}

}  // namespace

Point StandingPlace::take(int rangeClass, Point target, Point attacker) {
    AstarTiledPointST cell = attackCell(rangeClass, target, attacker);
    // A column above 900 is the grid's sign that the cell may be shared. The offset must come off
    // before the column is stored or used for a lookup.
    const bool mayShare = cell.column > 900;
    if (mayShare) cell.column -= AStarMap6SideManger::sharedCell;
    m_column = cell.column;
    m_row = cell.row;
    Point place = grid().getPixelPointFromTiledPoint(cell);
    grid().setMapPoint(m_column, m_row, 10);
    if (mayShare) {
        m_place = freePlace(cell, target - place);
        place += placeInCell(m_place);
    }
    grid().setTiledPointNumber(m_column, m_row, m_place);
    return place;
}

void StandingPlace::leave() {
    grid().cleanMapPoint(m_column, m_row);
    grid().cleanTiledPointNumber(m_column, m_row, m_place);
}
