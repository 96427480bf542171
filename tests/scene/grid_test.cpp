/*
 * Drives the battle grid of 5 columns by 10 rows through its three ways to name a cell: column and
 * row, a point on the stage, and three axes. Then it asks for neighbours by number and for the
 * cell from which a target can be struck at three ranges. Each test starts with a fresh grid,
 * writes occupancy into it and reads the answers back. Rows count downwards while y grows upwards,
 * so row 0 has the largest y.
 */
#include "battle/scene/AStarMap6SideManger.h"
#include "engine/player.h"
#include "engine/stage.h"

#include <gtest/gtest.h>

#include <set>

namespace {

using Cell = std::pair<int, int>;
Cell of(const AstarTiledPointST& cell) { return {cell.column, cell.row}; }
// An answer in shared form keeps its row but has its column raised by sharedCell; subtracting that
// gives the real column again.
Cell sharedOf(int column, int row) { return {column + AStarMap6SideManger::sharedCell, row}; }

struct Grid : testing::Test {
    engine::Player player;
    AStarMap6SideManger grid;

    Point centre(int column, int row) { return grid.getPixelPointFromTiledPoint({column, row}); }
    // Degrees count from the right and counterclockwise, since y grows upwards: 90 is straight
    // above, at a distance of 300.
    Point towards(Point from, float degrees) { return from + Point{300, 0}.rotated(degrees * 3.14159265f / 180); }
};

TEST_F(Grid, CellsPointsAndAxesLeadToOneAnother) {
    // Even rows start at x 72, odd ones half a cell further right: column 4 lies at 72 + 4 * 144 =
    // 648 in row 0, but at 720 in row 1.
    EXPECT_EQ(centre(0, 0), (Point{72, 1197}));
    EXPECT_EQ(centre(4, 1), (Point{720, 1073}));
    EXPECT_EQ(centre(2, 6), (Point{360, 449}));
    EXPECT_EQ(centre(4, 9), (Point{720, 75}));
    std::set<int*> values;
    for (int column = 0; column < 5; ++column)
        for (int row = 0; row < 10; ++row) {
            const AstarTiledPointST cell = grid.getTiledPointFromPixelPoint(centre(column, row));
            EXPECT_EQ(of(cell), Cell(column, row));
            values.insert(cell.value);
            const AStar6SidePointST axes = grid.conventTiledPointTo6SidePoint(cell);
            EXPECT_EQ(axes.a + axes.c, axes.b);
            EXPECT_EQ(of(grid.convent6SidePointPointToTiled(axes)), Cell(column, row));
            grid.set6SidePointValue(axes.a, axes.b, axes.c, 7);
            EXPECT_EQ(grid.getMapPointValue(column, row), 7);
        }
    // The 5 * 10 cells must hand out fifty different addresses; if two cells shared one, occupying
    // the first would occupy the second.
    EXPECT_EQ(values.size(), 50u);
    const AStar6SidePointST last = grid.conventTiledPointTo6SidePoint({4, 9});
    EXPECT_TRUE(last.a == 18 && last.b == 9 && last.c == -9);
    // Axes name a cell only if a + c = b. Here 1 + 0 is not 0, while the corner below still holds
    // the 7 that the loop wrote.
    EXPECT_EQ(grid.get6SidePointValue(1, 0, 0), -1) << "no cell lies there";
    EXPECT_EQ(grid.get6SidePointValue(0, 0, 0), 7);
}

TEST(NarrowGrid, IsSeenWhole) {
    engine::Player player({.window = {576, 1280}});  // shows x 72 to 648
    // The design is set before the grid is made, so the grid is built for the narrow view. Its
    // first centre is then 72 + 72 = 144, counted from the visible edge.
    engine::Stage::setDesign({720, 1280}, engine::Fit::Height);
    AStarMap6SideManger grid;
    EXPECT_EQ(grid.getPixelPointFromTiledPoint({0, 0}).x, 144);
    for (int column = 0; column < 5; ++column)
        for (int row = 0; row < 10; ++row)
            EXPECT_EQ(of(grid.getTiledPointFromPixelPoint(grid.getPixelPointFromTiledPoint({column, row}))), Cell(column, row));
}

TEST_F(Grid, PointsBesideTheGrid) {
    EXPECT_EQ(of(grid.getTiledPointFromPixelPoint({10, 1300})), Cell(0, 0));
    EXPECT_EQ(of(grid.getTiledPointFromPixelPoint({10, 1073})), Cell(0, 1));
    // A point 207 above the centre of row 0 still belongs to that row, and one more gives row -1.
    // Such a cell has a null value, so check it before writing through the pointer.
    EXPECT_EQ(of(grid.getTiledPointFromPixelPoint({72, 1404})), Cell(0, 0));
    const AstarTiledPointST above = grid.getTiledPointFromPixelPoint({72, 1405});
    EXPECT_EQ(above.row, -1);
    EXPECT_EQ(above.value, nullptr);
}

TEST_F(Grid, WhatLiesOffTheGridIsTakenAndCannotBeWritten) {
    // -1 is the answer for places off the grid, so a real cell must not end up with it: after this
    // write and one subtraction it reads 0.
    grid.setMapPoint(0, 0, -1);
    grid.subMapPointValue(0, 0);
    EXPECT_EQ(grid.getMapPointValue(0, 0), 0);
    // One step beyond each of the four sides. Writes there must leave no trace, and a place there
    // reads false, which means taken.
    for (const auto& [column, row] : {Cell{5, 0}, {-1, 3}, {0, 10}, {2, -1}}) {
        grid.setMapPoint(column, row, 10);
        grid.addMapPointValue(column, row);
        grid.setTiledPointNumber(column, row, 0);
        EXPECT_EQ(grid.getMapPointValue(column, row), -1);
        EXPECT_FALSE(grid.getTiledPointNumber(column, row, 0));
    }
    // A cell has places 0 to 6; a number outside that range counts as taken too.
    EXPECT_FALSE(grid.getTiledPointNumber(0, 0, 7));
    EXPECT_FALSE(grid.getTiledPointNumber(0, 0, -1));
}

TEST_F(Grid, PlacesOfACellAreTakenOneByOne) {
    grid.setTiledPointNumber(2, 4, 0);
    grid.setTiledPointNumber(2, 4, 3);
    grid.cleanTiledPointNumber(2, 4, 0);
    for (int place = 0; place < 7; ++place) EXPECT_EQ(grid.getTiledPointNumber(2, 4, place), place != 3);
    grid.setMapPoint(1, 1, 10);
    // Loading a map clears both kinds of occupancy, the places within a cell and the value of the
    // cell.
    grid.initMapArrWithMapID(1);
    EXPECT_TRUE(grid.getTiledPointNumber(2, 4, 3));
    EXPECT_EQ(grid.getMapPointValue(1, 1), 0);
}

// A key names a direction: the cell there lies where it says, from even and odd rows alike.
TEST_F(Grid, NeighboursLieWhereTheirNumberSays) {
    // Keys start on the right and run counterclockwise around a ring: 1 to 6 next to the cell, 101
    // to 112 two steps away, 201 to 218 three steps away.
    const struct { int first, count; float steps; } rings[] = {{1, 6, 1}, {101, 12, 2}, {201, 18, 3}};
    for (const int row : {4, 5})
        for (const auto& ring : rings)
            for (int i = 0; i < ring.count; ++i) {
                const AstarTiledPointST cell = grid.getTiledPointWithNumber({2, row}, ring.first + i);
                const Point way = centre(cell.column, cell.row) - centre(2, row);
                const Point named = Point{1, 0}.rotated(2 * 3.14159265f * float(i) / float(ring.count));
                EXPECT_NEAR(way.unit().distance(named), 0, 0.04) << "key " << ring.first + i << " from row " << row;
                // Rings are hexagons, not circles. In the second one a cell between two corners
                // lies 1.73 steps away instead of 2, which is 13.4% short and just within the 14%
                // allowed.
                EXPECT_NEAR(way.length() / 144, ring.steps, ring.steps * 0.14) << "key " << ring.first + i;
            }
}

TEST_F(Grid, TheAttackerComesToTheSideWhereItStands) {
    const Point target = centre(2, 4);
    EXPECT_EQ(of(grid.findAttackPointForOneTiled1(target, towards(target, 0))), sharedOf(3, 4));
    // Each ring is cut into equal sectors centred on its keys: 60, 30 and 20 degrees wide. So 12
    // degrees is still key 101, whose sector ends at 15, but already key 202, since 201 ends at
    // 10.
    const struct { float degrees; int near, middle, far;
    } cases[] = {
        {0, 1, 101, 201},       {8, 1, 101, 201},   {12, 1, 101, 202},  {-10, 1, 101, 201},
        {-20, 1, 112, 218},     {89, 2, 104, 205},  {91, 3, 104, 206},  {179.9f, 4, 107, 210},
        {-179.9f, 4, 107, 210}, {-91, 5, 110, 214}, {-47, 6, 111, 217},
    };
    for (const auto& one : cases) {
        const Point attacker = towards(target, one.degrees);
        EXPECT_EQ(of(grid.findAttackPointFor1(target, attacker)), of(grid.getTiledPointWithNumber({2, 4}, one.near)))
            << one.degrees;
        EXPECT_EQ(of(grid.findAttackPointFor2(target, attacker)), of(grid.getTiledPointWithNumber({2, 4}, one.middle)))
            << one.degrees;
        const AstarTiledPointST far = grid.getTiledPointWithNumber({2, 4}, one.far);
        // From column 2 of row 4, keys 201 and 210 fall on columns 5 and -1, which do not exist;
        // the ring is compared where it has a cell.
        if (far.value) { EXPECT_EQ(of(grid.findAttackPointFor3(target, attacker)), of(far)) << one.degrees; }
    }
    // Straight above is 90 degrees, the border between keys 2 and 3, and the tie goes to 3.
    // Straight left is the seam where angles jump from 180 to -180.
    const Point above = target + Point{0, 200}, left = target - Point{200, 0};
    EXPECT_EQ(of(grid.findAttackPointFor1(target, above)), of(grid.getTiledPointWithNumber({2, 4}, 3)))
        << "straight above";
    EXPECT_EQ(of(grid.findAttackPointFor1(target, left)), of(grid.getTiledPointWithNumber({2, 4}, 4)))
        << "straight left";
}

TEST_F(Grid, CellsBeyondTheEdgeAreNoCandidates) {
    const Point edge = centre(4, 2), corner = centre(0, 0);
    // The cell on the right would be column 5, so the choice moves on to the upper right one,
    // which is column 4 of row 1.
    EXPECT_EQ(of(grid.findAttackPointForOneTiled1(edge, edge + Point{200, 0})), sharedOf(4, 1));
    std::vector<Cell> cells;
    for (const auto& cell : grid.getJinZhanListFor({0, 0}, 3)) cells.push_back(of(cell));
    // Of the six neighbours of the corner two exist. They come in order of their distance from
    // side 3: key 1 is two sides away, key 6 three.
    EXPECT_EQ(cells, (std::vector<Cell>{{1, 0}, {0, 1}}));
    EXPECT_EQ(of(grid.findAttackPointForOneTiled1(corner, corner + Point{0, 200})), sharedOf(1, 0));
    // Every side names each cell around it once.
    for (int sector = 1; sector <= 18; ++sector) {
        std::set<Cell> near, middle, far;
        if (sector <= 6) for (const auto& cell : grid.getJinZhanListFor({2, 4}, sector)) near.insert(of(cell));
        if (sector <= 12)
            for (const auto& cell : grid.getZhongChengListFor({2, 4}, 100 + sector)) middle.insert(of(cell));
        for (const auto& cell : grid.getYuanChengListFor({2, 4}, 200 + sector)) far.insert(of(cell));
        if (sector <= 6) { EXPECT_EQ(near.size(), 6u) << sector; }
        if (sector <= 12) { EXPECT_EQ(middle.size(), 18u) << sector; }
        // A longer range includes the nearer rings: 6 + 12 = 18 for the middle one, and 14 more
        // for the far one. Missing are columns -1 and 5 of row 4, and column -1 of rows 3 and 5.
        EXPECT_EQ(far.size(), 18u + 14u) << sector << ": four of the farthest lie outside";
    }
}

TEST_F(Grid, NobodyAttacksFromBehindTheCards) {
    for (const int row : {7, 8, 9})
        for (int column = 0; column < 5; ++column) {
            const Point target = centre(column, row), below = target - Point{0, 300};
            for (const auto& cell : {grid.findAttackPointFor1(target, below), grid.findAttackPointFor2(target, below),
                                     grid.findAttackPointFor3(target, below)})
                EXPECT_GT(centre(cell.column, cell.row).y, 150);
        }
}

TEST_F(Grid, FreeCellsComeFirstWhereTheyCount) {
    const Point target = centre(2, 4), attacker = target + Point{200, 0};
    grid.setMapPoint(3, 4, 10);
    // The OneTiled search ignores occupancy and answers in shared form; the other one moves on to
    // the next free cell, here the upper right.
    EXPECT_EQ(of(grid.findAttackPointForOneTiled1(target, attacker)), sharedOf(3, 4));
    EXPECT_EQ(of(grid.findAttackPointFor1(target, attacker)), Cell(2, 3));
    // With all six neighbours occupied, the search falls back to the cell it wanted first and
    // marks it as shared. The pointers need no check, as the cell has its full ring inside the
    // grid.
    for (int key = 1; key <= 6; ++key) *grid.getTiledPointWithNumber({2, 4}, key).value = 10;
    EXPECT_EQ(of(grid.findAttackPointFor1(target, attacker)), sharedOf(3, 4));
}

// The large boss stands on the edge and is aimed at far below it.
TEST_F(Grid, ATargetFarOutsideStillGivesACellOfTheGrid) {
    for (const Point target : {Point{360, -105}, Point{-700, 640}, Point{1500, 1900}})
        for (const Point attacker : {Point{360, 600}, Point{100, 100}}) {
            for (AstarTiledPointST cell : {grid.findAttackPointForOneTiled1(target, attacker),
                                           grid.findAttackPointForOneTiled2(target, attacker),
                                           grid.findAttackPointForOneTiled3(target, attacker)}) {
                // The result must be in shared form, and its real column must name an existing
                // cell, since -1 would mean one off the grid.
                EXPECT_GE(cell.column, AStarMap6SideManger::sharedCell);
                EXPECT_NE(grid.getMapPointValue(cell.column - AStarMap6SideManger::sharedCell, cell.row), -1);
            }
        }
}

}  // namespace
