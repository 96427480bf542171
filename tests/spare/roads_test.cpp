/*
 * Pins the roads of two path searches, one over a grid of hexagons and one over squares, cell by
 * cell. cellsOf reduces a road to pairs of column and row, so that the whole of it can be compared
 * at once. A road runs from the goal back to the start, and an empty list means that there is
 * none.
 */
#include "battle/scene/AStarMap6SideManger.h"
#include "spare/AStarMapManger.h"

#include <gtest/gtest.h>

namespace {

using Cells = std::vector<std::pair<int, int>>;

Cells cellsOf(const auto& road) {
    Cells cells;
    for (const auto& cell : road) cells.emplace_back(cell.column, cell.row);
    return cells;
}

// The roads were worked out by hand-written steps of their own: equal costs and a list that is no heap decide them.
TEST(HexRoads, HoldWhatTheSearchWentOnFrom) {
    AStarMap6SideManger grid;
    const auto road = [&](Point start, Point end) { return cellsOf(grid.findRoadWithTiledPoint(start, end)); };
    EXPECT_EQ(road({2, 4}, {2, 7}), (Cells{{2, 7}, {2, 6}, {2, 5}, {2, 4}}));
    EXPECT_EQ(road({0, 0}, {3, 3}),
              (Cells{{3, 3}, {3, 2}, {4, 3}, {4, 4}, {3, 4}, {3, 3}, {2, 3}, {2, 2}, {1, 2}, {0, 1}, {0, 0}}));
    EXPECT_EQ(road({0, 0}, {1, 0}), Cells()) << "it is never the last that is seen";
    // Shuts the columns 0 to 4 in rows 0 to 9. Asking for the cell one stands on still yields it
    // twice, while the neighbour can no longer be reached.
    for (int i = 0; i < 50; ++i) grid.setMapPoint(i / 10, i % 10, 10);
    EXPECT_EQ(road({2, 4}, {2, 4}), (Cells{{2, 4}, {2, 4}}));
    EXPECT_EQ(road({2, 4}, {2, 5}), Cells());
}

TEST(SquareRoads, GoOnFromTheDearestTile) {
    AStarMapManger grid;
    const auto road = [&](int column, int row, int toColumn, int toRow) {
        return cellsOf(grid.findRoad(grid.conventPointForPixe({column, row}), grid.conventPointForPixe({toColumn, toRow})));
    };
    const AStarPointST corner = grid.getAStarPointWithPixelPoint({10, 1275});
    EXPECT_TRUE(corner.column == 0 && corner.row == 0);
    EXPECT_EQ(grid.conventPointForPixe(corner), (Point{20, 1260}));
    EXPECT_EQ(road(3, 3, 5, 5), (Cells{{5, 5}, {4, 4}, {3, 3}}));
    EXPECT_EQ(road(5, 5, 5, 4), Cells()) << "it would go on for ever";
    grid.setMapPoint(5, 5, 1);
    EXPECT_EQ(road(3, 3, 5, 5), Cells());
}

}  // namespace
