#pragma once

#include "spare/RoadSearch.h"
#include "engine/geometry.h"

using engine::Point;

// A tile under a point, with its value.
struct AStarPointST {
    int column = 0, row = 0;
    int* value = nullptr;  // null off the grid
};

// The field in tiles of 40 by 40 points, 18 columns by 32 rows, row 0 on top. Who may enter a tile: everybody while its value
// is 0 or less. What lies off the grid cannot be entered or written.
class AStarMapManger {
public:
    static AStarMapManger* sharedAStarMapManger();
    static constexpr int columns = 18, rows = 32, tile = 40;

    int getMapPointValue(int column, int row) const { return isOnGrid(column, row) ? m_values[column][row] : 1; }
    void setMapPoint(int column, int row, int value);
    void cleanMapPoint(int column, int row) { setMapPoint(column, row, 0); }

    AStarPointST getAStarPointWithPixelPoint(Point point);
    Point conventPointForPixe(const AStarPointST& tile) const;  // its centre
    void setMapPointWithPixePoint(Point point, int value);
    void cleanMapPointWithPixePoint(Point point) { setMapPointWithPixePoint(point, 0); }

    // Goes on from the dearest tile, and may come to one again. The road holds where it went on from, backwards. Empty: there
    // is none, or it was not found in as many steps as there are tiles.
    std::vector<AStarNodeCost> findRoad(Point from, Point to);

private:
    static bool isOnGrid(int column, int row) { return column >= 0 && column < columns && row >= 0 && row < rows; }
    int m_values[columns][rows] = {};
};
