/*
 * Searches the six-sided map for a road and turns lists of cells into pixel points. The open list
 * holds cells still to be tried, while the road also serves as the list of cells already tried, so
 * no cell is gone on from twice.
 */
#include "spare/RoadSearch.h"

#include "battle/scene/AStarMap6SideManger.h"
#include "engine/words.h"

// Goes on from the cheapest cell. The road holds where it went on from, backwards, and is no shortest one; it ends with a cell
// whose last free neighbour is the end.
std::vector<AstarTiledPointST> AStarMap6SideManger::findRoadWithTiledPoint(Point start, Point end) {
    constexpr float step = 48;
    const AStarNodeCost first{int(start.x), int(start.y)}, last{int(end.x), int(end.y)};
    const auto left = [&](const AStarNodeCost& cell) {
        const Point there = getPixelPointFromTiledPoint({last.column, last.row});
        return there.distance(getPixelPointFromTiledPoint({cell.column, cell.row}));
    };
    OpenList open({first.column, first.row, left(first)});
    std::vector<AstarTiledPointST> road;
    const auto isOnRoad = [&](const AStarNodeCost& cell) {
        return std::ranges::any_of(road, [&](const auto& one) { return one.column == cell.column && one.row == cell.row; });
    };
    while (!open.empty()) {
        const AStarNodeCost from = open.take();
        road.push_back({from.column, from.row, valueOf(from.column, from.row)});
        // Stays the cell itself when all six neighbours are blocked; otherwise it ends as the free
        // neighbour with the highest key.
        AStarNodeCost seen = from;
        for (int key = 1; key <= 6; ++key) {
            const AstarTiledPointST cell = getTiledPointWithNumber({from.column, from.row}, key);
            if (getMapPointValue(cell.column, cell.row) == 0) {
                seen = {cell.column, cell.row};
                // The step is added once and not summed along the way, so the reached cells rank
                // by their straight distance to the end.
                seen.cost = left(seen) + step;
                if (!isOnRoad(seen) && !open.has(seen)) open.push(seen);
            }
            engine::log("%dfindNode=(%d,%d),startNode=(%d,%d),endNode=(%d,%d)", key, seen.column, seen.row, first.column, first.row,
                        last.column, last.row);
        }
        // Pushing sifts dearer cells towards the front, and take() gives the front one, so the
        // order is turned before the next round.
        open.sort();
        if (!seen.isAt(last)) continue;
        road.push_back({last.column, last.row, valueOf(last.column, last.row)});
        std::ranges::reverse(road);
        return road;
    }
    // The open cells ran out: an empty road means that none was found.
    return {};
}

std::vector<AstarPixelPointST> AStarMap6SideManger::conventFrom6Side_abclist(const std::vector<AStar6SidePointST>& cells) const {
    std::vector<AstarPixelPointST> points;
    for (const AStar6SidePointST& cell : cells) points.push_back(getPixelPointFrom6Side_abcPoint(cell));
    return points;
}
