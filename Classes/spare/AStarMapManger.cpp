/*
 * Keeps one number for each tile of the field and looks for roads over it. Points have y growing
 * upwards from the bottom, while rows count downwards from the top, so both conversions turn y
 * round at 1280, the height of 32 tiles of 40. findRoad() reads the tiles without changing them,
 * so whatever blocks the way must be set before.
 */
#include "spare/AStarMapManger.h"

#include <cmath>

AStarMapManger* AStarMapManger::sharedAStarMapManger() {
    static AStarMapManger one;
    return &one;
}

void AStarMapManger::setMapPoint(int column, int row, int value) {
    if (isOnGrid(column, row)) m_values[column][row] = value;
}

AStarPointST AStarMapManger::getAStarPointWithPixelPoint(Point point) {
    // The point (100, 1000) lies in column 2 and row 280 / 40 = 7; conventPointForPixe() turns
    // that tile into its centre, (100, 980).
    const int column = int(point.x / tile), row = int((1280 - point.y) / tile);
    // The pointer leads into the map itself, so writing through it changes the tile.
    return {column, row, isOnGrid(column, row) ? &m_values[column][row] : nullptr};
}
Point AStarMapManger::conventPointForPixe(const AStarPointST& at) const {
    return {float(tile * at.column + tile / 2), float(1280 - (tile * at.row + tile / 2))};
}
void AStarMapManger::setMapPointWithPixePoint(Point point, int value) {
    const AStarPointST at = getAStarPointWithPixelPoint(point);
    setMapPoint(at.column, at.row, value);
}

std::vector<AStarNodeCost> AStarMapManger::findRoad(Point from, Point to) {
    const AStarPointST first = getAStarPointWithPixelPoint(from), last = getAStarPointWithPixelPoint(to);
    const auto left = [&](int column, int row) {
        const int across = column - last.column, down = row - last.row;
        return std::sqrt(float(across * across + down * down));
    };
    OpenList open({first.column, first.row, left(first.column, first.row)});
    std::vector<AStarNodeCost> road;
    // Tiles can be pushed more than once, so the list alone might not run dry; 18 * 32 = 576
    // passes are the limit.
    for (int passes = columns * rows; passes > 0 && !open.empty(); --passes) {
        const AStarNodeCost at = open.take();
        road.push_back(at);
        AStarNodeCost seen = at;  // its cost grows from one neighbour to the next
        for (int column = at.column - 1; column <= at.column + 1; ++column)
            for (int row = at.row - 1; row <= at.row + 1; ++row) {
                const bool isStraight = column == at.column || row == at.row;
                // Tiles off the grid have the value 1, so this test also keeps the search inside.
                if ((column == at.column && row == at.row) || getMapPointValue(column, row) > 0) continue;
                seen = {column, row, seen.cost + left(column, row) + (isStraight ? 1 : 1.141f)};
                open.push(seen);
            }
        if (seen.column != last.column || seen.row != last.row) continue;
        road.push_back({last.column, last.row, 0});
        std::ranges::reverse(road);
        return road;
    }
    return {};
}
