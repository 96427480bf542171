/*
 * Keeps a value for each square tile of a field whose top edge lies at y = 1280, and searches
 * roads over it. findRoad turns both points into cells and gives searchRoad the start, the goal
 * and a function that offers the neighbours of a cell. A tile with a value above 0 is not offered.
 */
#include "battle/scene/AStarMapManger.h"

#include <cmath>

AStarMapManger* AStarMapManger::sharedAStarMapManger() {
    static AStarMapManger one;
    return &one;
}

void AStarMapManger::setMapPoint(int column, int row, int value) {
    if (isOnGrid(column, row)) m_values[column][row] = value;
}

AStarPointST AStarMapManger::getAStarPointWithPixelPoint(Point point) {
    const int column = int(point.x / tile), row = int((1280 - point.y) / tile);
    // A point off the grid still gets its column and row, but a null value.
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
    // The straight distance to the goal, in tiles.
    const auto left = [&](int column, int row) { return std::hypot(float(column - last.column), float(row - last.row)); };
    const AStarNodeCost start{first.column, first.row, left(first.column, first.row)};
    return searchRoad(start, {last.column, last.row}, [&](const AStarNodeCost& at, auto reach) {
        for (int column = at.column - 1; column <= at.column + 1; ++column)
            for (int row = at.row - 1; row <= at.row + 1; ++row) {
                const bool isStraight = column == at.column || row == at.row;
                // Skips the cell itself and blocked ones; a blocked goal gets no exception.
                if ((column == at.column && row == at.row) || getMapPointValue(column, row) > 0) continue;
                reach(AStarNodeCost{column, row, at.cost + left(column, row) + (isStraight ? 1 : 1.141f)});
            }
    });
}
