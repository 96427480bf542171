/*
 * Ranks the cells from which a unit can attack a target. The direction from target to attacker
 * picks a sector, the tables give the order of neighbours for that sector, and around() turns them
 * into cells, leaving out those nobody may attack from. first() takes the best cell whoever holds
 * it, firstFree() the best one with occupancy 0. A cell that may have to be shared comes back with
 * 1000 added to its column, so callers must test for that before they use the column.
 */
#include "battle/scene/AStarMap6SideManger.h"

#include <algorithm>

// --- Neighbours

struct Neighbour {
    int key;
    AStarTiledOffsetSt even, odd;  // from a cell of an even row, of an odd row
};
// Odd rows stand half a cell to the right, so a step to another row can need a different column:
// key 2 leads from (2, 4) to (2, 3), but from (2, 3) to (3, 2).
constexpr Neighbour neighbours[] = {
    {1, {1, 0}, {1, 0}},       {2, {0, -1}, {1, -1}},     {3, {-1, -1}, {0, -1}},    {4, {-1, 0}, {-1, 0}},
    {5, {-1, 1}, {0, 1}},      {6, {0, 1}, {1, 1}},

    {101, {2, 0}, {2, 0}},     {102, {1, -1}, {2, -1}},   {103, {1, -2}, {1, -2}},   {104, {0, -2}, {0, -2}},
    {105, {-1, -2}, {-1, -2}}, {106, {-2, -1}, {-1, -1}}, {107, {-2, 0}, {-2, 0}},   {108, {-2, 1}, {-1, 1}},
    {109, {-1, 2}, {-1, 2}},   {110, {0, 2}, {0, 2}},     {111, {1, 2}, {1, 2}},     {112, {1, 1}, {2, 1}},

    {201, {3, 0}, {3, 0}},     {202, {2, -1}, {3, -1}},   {203, {2, -2}, {2, -2}},   {204, {1, -3}, {2, -3}},
    {205, {0, -3}, {1, -3}},   {206, {-1, -3}, {0, -3}},  {207, {-2, -3}, {-1, -3}}, {208, {-2, -2}, {-2, -2}},
    {209, {-3, -1}, {-2, -1}}, {210, {-3, 0}, {-3, 0}},   {211, {-3, 1}, {-2, 1}},   {212, {-2, 2}, {-2, 2}},
    {213, {-2, 3}, {-1, 3}},   {214, {-1, 3}, {0, 3}},    {215, {0, 3}, {1, 3}},     {216, {1, 3}, {2, 3}},
    {217, {2, 2}, {2, 2}},     {218, {2, 1}, {3, 1}},
};

AstarTiledPointST AStarMap6SideManger::getTiledPointWithNumber(const AstarTiledPointST& cell, int key) {
    const auto* const found =
        std::find_if(std::begin(neighbours), std::end(neighbours), [&](auto& one) { return one.key == key; });
    // Stays (0, 0) for an unknown key, which then answers the cell itself.
    AStarTiledOffsetSt way;
    if (found != std::end(neighbours)) way = cell.row & 1 ? found->odd : found->even;
    const int column = cell.column + way.column, row = cell.row + way.row;
    return {column, row, valueOf(column, row)};
}

// --- In which order to try them, by the neighbour that lies towards the attacker

struct MiddleOrder {
    int far[12], near[6];
};
// Row n - 1 serves sector n: that neighbour first, then both sides by turns, the opposite one
// last.
constexpr int nearOrders[][6] = {
    {1, 2, 6, 3, 5, 4}, {2, 3, 1, 4, 6, 5}, {3, 4, 2, 5, 1, 6},
    {4, 5, 3, 6, 2, 1}, {5, 4, 6, 3, 1, 2}, {6, 1, 5, 2, 4, 3},
};
// Indexed by sector - 101. The far keys start with the sector itself and end with its opposite;
// the near ones follow the same direction.
constexpr MiddleOrder middleOrders[] = {
    {{101, 102, 112, 103, 111, 104, 110, 105, 109, 106, 108, 107}, {1, 2, 6, 3, 5, 4}},
    {{102, 103, 101, 104, 112, 105, 111, 106, 110, 107, 109, 108}, {1, 2, 3, 6, 4, 5}},
    {{103, 102, 104, 101, 105, 106, 112, 107, 111, 108, 110, 109}, {2, 1, 3, 6, 4, 5}},
    {{104, 103, 105, 102, 106, 101, 107, 112, 108, 111, 109, 110}, {2, 3, 1, 4, 5, 6}},
    {{105, 104, 106, 103, 107, 102, 108, 101, 109, 110, 112, 111}, {3, 4, 2, 5, 1, 6}},
    {{106, 107, 105, 108, 104, 109, 103, 102, 110, 101, 111, 112}, {4, 3, 5, 2, 6, 1}},
    {{107, 106, 108, 105, 109, 104, 110, 103, 111, 102, 112, 101}, {4, 3, 5, 2, 6, 1}},
    {{108, 107, 109, 106, 110, 105, 111, 104, 112, 103, 101, 102}, {4, 5, 3, 6, 1, 2}},
    {{109, 108, 110, 107, 111, 106, 112, 105, 101, 104, 102, 103}, {5, 4, 6, 3, 1, 2}},
    {{110, 109, 111, 108, 112, 107, 101, 106, 102, 105, 103, 104}, {5, 6, 4, 1, 3, 2}},
    {{111, 112, 110, 101, 109, 102, 108, 107, 103, 106, 104, 105}, {6, 1, 5, 2, 4, 3}},
    {{112, 101, 111, 102, 110, 103, 109, 108, 104, 107, 105, 106}, {1, 6, 2, 5, 4, 3}},
};
// For each of the 18 directions, 20 degrees apart, the closest of the 12 that lie 30 degrees
// apart: 202 at 20 degrees maps to 102 at 30.
constexpr int middleOfLong[] = {101, 102, 102, 103, 104, 104, 105, 106, 106,
                                107, 108, 108, 109, 110, 110, 111, 112, 112};

std::vector<AstarTiledPointST> AStarMap6SideManger::around(const AstarTiledPointST& cell, std::span<const int> keys) {
    // Keeps the order of the keys and also cells that are held. A null value means off the grid,
    // so the cells returned always have one; the list is empty if the centre lies too far outside.
    std::vector<AstarTiledPointST> cells;
    for (const int key : keys)
        if (const AstarTiledPointST one = getTiledPointWithNumber(cell, key); one.value && one.row < seenRows)
            cells.push_back(one);
    return cells;
}

std::vector<AstarTiledPointST> AStarMap6SideManger::getJinZhanListFor(const AstarTiledPointST& cell, int sector) {
    // sector must be 1 to 6, as it indexes the table unchecked; the two lists below expect 101 to
    // 112 and 201 to 218.
    return around(cell, nearOrders[sector - 1]);
}
std::vector<AstarTiledPointST> AStarMap6SideManger::getZhongChengListFor(const AstarTiledPointST& cell, int sector) {
    std::vector<AstarTiledPointST> cells = around(cell, middleOrders[sector - 101].far);
    // Cells next to the target follow as a fallback when none two steps away will do.
    for (const AstarTiledPointST& near : around(cell, middleOrders[sector - 101].near)) cells.push_back(near);
    return cells;
}
// Three steps away: to both sides by turns, the opposite one last.
std::vector<AstarTiledPointST> AStarMap6SideManger::getYuanChengListFor(const AstarTiledPointST& cell, int sector) {
    const int own = sector - 201;
    std::vector<int> keys{sector};
    // Sector 201 gives 202, 218, 203, 217 and so on to 209, 211. Adding 18 keeps the remainder
    // from going negative.
    for (int away = 1; away <= 8; ++away)
        for (const int side : {own + away, own - away + 18}) keys.push_back(201 + side % 18);
    // Added once, outside the loop, because both sides meet here.
    keys.push_back(201 + (own + 9) % 18);
    std::vector<AstarTiledPointST> cells = around(cell, keys);
    for (const AstarTiledPointST& nearer : getZhongChengListFor(cell, middleOfLong[own])) cells.push_back(nearer);
    return cells;
}

// --- The search

// The side of the target on which the attacker stands, one of `count` around it, 0 to the right. The bounds are those
// of a slightly short half turn, so who stands exactly above counts to the left.
static int sideOf(Point way, int count) {
    constexpr double halfTurn = 3.14159;
    const double angle = std::atan2(way.y, way.x);
    // Each side is centred on its direction: with 6 sides, side 0 spans about -30 to 30 degrees,
    // and an attacker at 45 degrees is on side 1. Negative sides wrap round, so -1 becomes 5.
    for (int side = 1 - count / 2; side < count / 2; ++side)
        if (angle >= (2 * side - 1) * halfTurn / count && angle < (2 * side + 1) * halfTurn / count)
            return (side + count) % count;
    // The left side spans the jump of atan2 from half a turn to minus half a turn, so it is no
    // single range and gets what the loop leaves over.
    return count / 2;
}

std::vector<AstarTiledPointST> AStarMap6SideManger::candidates(int range, Point target, Point attacker) {
    const Point way = attacker - target;
    const auto from = [&](const AstarTiledPointST& cell) {
        if (range == 1) return getJinZhanListFor(cell, 1 + sideOf(way, 6));
        if (range == 2) return getZhongChengListFor(cell, 101 + sideOf(way, 12));
        return getYuanChengListFor(cell, 201 + sideOf(way, 18));
    };
    // May lie off the grid; a target just outside still has neighbours on it, and these are tried
    // first.
    const AstarTiledPointST cell = getTiledPointFromPixelPoint(target);
    const auto cells = from(cell);
    if (!cells.empty()) return cells;
    // From a cell on the grid there is always a neighbour above the last row, so the list is not
    // empty and callers may take its front.
    return from(
        {std::clamp(cell.column, 0, columns - 1), std::clamp(cell.row, 0, rows - 1)});  // the target is far outside
}

static AstarTiledPointST shared(AstarTiledPointST cell) {
    cell.column += AStarMap6SideManger::sharedCell;
    return cell;
}
AstarTiledPointST AStarMap6SideManger::first(int range, Point target, Point attacker) {
    // Marked as shared even when the cell is free, since occupancy is not looked at.
    return shared(candidates(range, target, attacker).front());
}
AstarTiledPointST AStarMap6SideManger::firstFree(int range, Point target, Point attacker) {
    const auto cells = candidates(range, target, attacker);
    // The value can be read without a test because around() drops cells that have none.
    const auto free = std::find_if(cells.begin(), cells.end(), [](auto& cell) { return *cell.value == 0; });
    return free != cells.end() ? *free : shared(cells.front());
}

AstarTiledPointST AStarMap6SideManger::findAttackPointForOneTiled1(Point target, Point attacker) {
    return first(1, target, attacker);
}
AstarTiledPointST AStarMap6SideManger::findAttackPointForOneTiled2(Point target, Point attacker) {
    return first(2, target, attacker);
}
AstarTiledPointST AStarMap6SideManger::findAttackPointForOneTiled3(Point target, Point attacker) {
    return first(3, target, attacker);
}
// A column below 1000 means the cell was free at this moment; nothing is reserved, so the caller
// has to mark it.
AstarTiledPointST AStarMap6SideManger::findAttackPointFor1(Point target, Point attacker) {
    return firstFree(1, target, attacker);
}
AstarTiledPointST AStarMap6SideManger::findAttackPointFor2(Point target, Point attacker) {
    return firstFree(2, target, attacker);
}
// The list runs on to the nearer rings, so the answer can be two steps or one step away when the
// cells three steps away are held.
AstarTiledPointST AStarMap6SideManger::findAttackPointFor3(Point target, Point attacker) {
    return firstFree(3, target, attacker);
}
