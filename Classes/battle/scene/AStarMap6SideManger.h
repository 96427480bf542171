#pragma once

#include "engine/geometry.h"

#include <cstdint>
#include <span>
#include <vector>

namespace engine {
class Node;
}
using engine::Point;

// A cell of the battlefield. `value` is its occupancy, null off the grid.
struct AstarTiledPointST {
    int column = 0, row = 0;
    int* value = nullptr;
};

// The same cell by its position along three axes; b = a + c.
struct AStar6SidePointST {
    int a = 0, b = 0, c = 0;
    int* value = nullptr;
};

struct AStarTiledOffsetSt {
    int column = 0, row = 0;
};

// The centre of a cell in design points.
struct AstarPixelPointST : Point {
    int* value = nullptr;
};

// The battlefield: 5 columns by 10 rows of hexagons, row 0 on top, odd rows half a cell to the right. It knows who
// holds which cell, and who stands on which of the seven places of a cell: 0 is the middle, 1 to 6 lie around it,
// counter-clockwise from the right. What lies off the grid reads as taken, and writing there does nothing.
class AStarMap6SideManger {
public:
    static AStarMap6SideManger* sharedAStarMap6SideManger();
    void initMapArrWithMapID(int mapId);  // all is free

    static constexpr int columns = 5, rows = 10, places = 7;
    static constexpr int seenRows = 9;  // the last one lies behind the heroes' cards: nobody attacks from there
    static constexpr int cellWidth = 144;

    // --- cells, points and axes. None minds the edges of the grid
    AstarPixelPointST getPixelPointFromTiledPoint(const AstarTiledPointST& cell) const;
    AstarPixelPointST getPixePointFromTiledPoint(Point cell);
    AstarTiledPointST getTiledPointFromPixelPoint(Point point);
    AStar6SidePointST conventTiledPointTo6SidePoint(const AstarTiledPointST& cell) const;
    AstarTiledPointST convent6SidePointPointToTiled(const AStar6SidePointST& point) const;
    AStar6SidePointST get6SidePointFromPixelPoint(Point point);
    AstarPixelPointST getPixelPointFrom6Side_abcPoint(const AStar6SidePointST& point) const;

    // --- occupancy: 0 free, 10 held by a unit; -1 off the grid
    int getMapPointValue(int column, int row) const;
    void setMapPoint(int column, int row, int value);
    void cleanMapPoint(int column, int row) { setMapPoint(column, row, 0); }
    void addMapPointValue(int column, int row);
    void subMapPointValue(int column, int row);
    void setMapPointWithPixePoint(Point point, int value);
    void cleanMapPointWithPixePoint(Point point) { setMapPointWithPixePoint(point, 0); }
    int get6SidePointValue(int a, int b, int c);
    void set6SidePointValue(int a, int b, int c, int value);

    // --- standing places
    bool getTiledPointNumber(int column, int row, int place) const;  // is it free?
    void setTiledPointNumber(int column, int row, int place);
    void cleanTiledPointNumber(int column, int row, int place);

    // --- where to attack from (AttackPlaces.cpp)
    // Neighbours by number, counter-clockwise from the right: 1 to 6 next to the cell, 101 to 112 two steps away, 201
    // to 218 three steps away.
    AstarTiledPointST getTiledPointWithNumber(const AstarTiledPointST& cell, int key);

    // The best cell around the target for an attacker who comes from there, at arm's length, two or three steps away.
    // Others may hold it: 1000 is added to the column, and the unit then picks a standing place.
    AstarTiledPointST findAttackPointForOneTiled1(Point target, Point attacker);
    AstarTiledPointST findAttackPointForOneTiled2(Point target, Point attacker);
    AstarTiledPointST findAttackPointForOneTiled3(Point target, Point attacker);
    static constexpr int sharedCell = 1000;

    // The best of those that nobody holds; without one, as above.
    AstarTiledPointST findAttackPointFor1(Point target, Point attacker);
    AstarTiledPointST findAttackPointFor2(Point target, Point attacker);
    AstarTiledPointST findAttackPointFor3(Point target, Point attacker);

    // The cells around a cell, the best first for who comes from the side of that neighbour.
    std::vector<AstarTiledPointST> getJinZhanListFor(const AstarTiledPointST& cell, int sector);
    std::vector<AstarTiledPointST> getZhongChengListFor(const AstarTiledPointST& cell, int sector);
    std::vector<AstarTiledPointST> getYuanChengListFor(const AstarTiledPointST& cell, int sector);

    // --- nothing calls these (spare/RoadSearch.cpp): a road over free cells, given as column and row; empty: there is none
    std::vector<AstarTiledPointST> findRoadWithTiledPoint(Point start, Point end);
    std::vector<AstarPixelPointST> conventFrom6Side_abclist(const std::vector<AStar6SidePointST>& cells) const;

    void showTiledBox(engine::Node& layer);  // all cells in faint colours. Called by nobody

private:
    static bool isOnGrid(int column, int row) { return column >= 0 && column < columns && row >= 0 && row < rows; }
    int* valueOf(int column, int row) { return isOnGrid(column, row) ? &m_values[column][row] : nullptr; }
    int* valueAt(int a, int b, int c);
    std::vector<AstarTiledPointST> around(const AstarTiledPointST& cell, std::span<const int> keys);
    std::vector<AstarTiledPointST> candidates(int range, Point target, Point attacker);
    AstarTiledPointST first(int range, Point target, Point attacker);
    AstarTiledPointST firstFree(int range, Point target, Point attacker);

    int m_values[columns][rows] = {};
    uint8_t m_takenPlaces[columns][rows] = {};  // one bit for each
};
