/*
 * Holds the occupancy and the taken standing places of the hexagon field in one shared object, and
 * converts between points, columns with rows, and the three axes. The conversions also compute
 * cells beyond the edges and hand out a pointer into the occupancy table, null off the grid, while
 * the accessors check the grid themselves. Points depend on the width of the view, so they must be
 * converted back under the same width. The object lives as long as the program, so
 * initMapArrWithMapID has to clear both tables before a new battle.
 */
#include "battle/scene/AStarMap6SideManger.h"

#include "engine/stage.h"
#include "engine/widget.h"

#include <algorithm>
#include <cstring>

// In single precision throughout: a point on an edge must fall into the same cell everywhere.
constexpr float rowHeight = 124.70764f, side = 83.13843f;
// The centre of row 0 lies 83 below the top edge at 1280; y grows upwards while rows count
// downwards.
constexpr int firstRow = 83, fieldHeight = 1280;
constexpr int halfCell = AStarMap6SideManger::cellWidth / 2;

static bool isShifted(int row) { return row & 1; }  // also above the grid

// On a narrow phone the columns stand closer: the outer ones keep their distance from the edges of the view.
static float squeeze() {
    // A view 648 wide gives 504 / 576 = 0.875; from 720 on the factor is 1.
    constexpr float edges = AStarMap6SideManger::cellWidth;
    return std::min(1.f, (engine::Stage::visible().width - edges) / (720 - edges));
}

AStarMap6SideManger* AStarMap6SideManger::sharedAStarMap6SideManger() {
    static AStarMap6SideManger one;
    return &one;
}

void AStarMap6SideManger::initMapArrWithMapID(int) {
    std::memset(m_values, 0, sizeof m_values);
    std::memset(m_takenPlaces, 0, sizeof m_takenPlaces);
}

AstarPixelPointST AStarMap6SideManger::getPixelPointFromTiledPoint(const AstarTiledPointST& cell) const {
    // Cell (2, 1) gives x = 288 + 72 + 72 = 432 and y = 1280 - int(207.7) = 1073, before the
    // squeeze towards 360.
    const int x = cellWidth * cell.column + halfCell + (isShifted(cell.row) ? halfCell : 0);
    const int y = fieldHeight - int(float(cell.row) * rowHeight + firstRow);
    return {{360 + float(x - 360) * squeeze(), float(y)}, cell.value};
}
AstarPixelPointST AStarMap6SideManger::getPixePointFromTiledPoint(Point cell) {
    const int column = int(cell.x), row = int(cell.y);
    return getPixelPointFromTiledPoint({column, row, valueOf(column, row)});
}
AstarTiledPointST AStarMap6SideManger::getTiledPointFromPixelPoint(Point point) {
    // The row comes first, since the column depends on its shift. The band of a row starts 83.14
    // above its centre: y = 1073 gives 207.14 / 124.71, cut to row 1.
    const int row = int(((fieldHeight - point.y) - firstRow + side) / rowHeight);
    const float x = 360 + (point.x - 360) / squeeze();
    // Odd rows lose their half cell again: x = 432 gives 360 / 144 = 2.5, cut to column 2.
    const int column = int(((x - halfCell) + (isShifted(row) ? 0 : halfCell)) / cellWidth);
    return {column, row, valueOf(column, row)};
}

AStar6SidePointST AStarMap6SideManger::conventTiledPointTo6SidePoint(const AstarTiledPointST& cell) const {
    // b counts half cells from the left and is odd exactly in odd rows, so both halvings leave no
    // remainder. Cell (2, 1) gives b = 5, a = 4, c = 1.
    const int b = 2 * cell.column + (cell.row & 1);
    return {(b + 3 * cell.row) / 2, b, (b - 3 * cell.row) / 2, cell.value};
}
AstarTiledPointST AStarMap6SideManger::convent6SidePointPointToTiled(const AStar6SidePointST& point) const {
    // c is not needed for the way back: (4, 5, 1) gives column 4 / 2 = 2 and row 3 / 3 = 1.
    return {(point.b - (point.b & 1)) / 2, (2 * point.a - point.b) / 3, point.value};
}
AStar6SidePointST AStarMap6SideManger::get6SidePointFromPixelPoint(Point point) {
    return conventTiledPointTo6SidePoint(getTiledPointFromPixelPoint(point));
}
AstarPixelPointST AStarMap6SideManger::getPixelPointFrom6Side_abcPoint(const AStar6SidePointST& point) const {
    return getPixelPointFromTiledPoint(convent6SidePointPointToTiled(point));
}

int AStarMap6SideManger::getMapPointValue(int column, int row) const {
    return isOnGrid(column, row) ? m_values[column][row] : -1;
}
void AStarMap6SideManger::setMapPoint(int column, int row, int value) {
    // Negative values are refused, so that -1 keeps its meaning of off the grid.
    if (isOnGrid(column, row) && value >= 0) m_values[column][row] = value;
}
void AStarMap6SideManger::addMapPointValue(int column, int row) {
    if (isOnGrid(column, row)) ++m_values[column][row];
}
void AStarMap6SideManger::subMapPointValue(int column, int row) {
    if (isOnGrid(column, row) && m_values[column][row]) --m_values[column][row];
}
void AStarMap6SideManger::setMapPointWithPixePoint(Point point, int value) {
    const AstarTiledPointST cell = getTiledPointFromPixelPoint(point);
    setMapPoint(cell.column, cell.row, value);
}

// Most triples name no cell; those that do come back from their cell unchanged.
int* AStarMap6SideManger::valueAt(int a, int b, int c) {
    const AstarTiledPointST cell = convent6SidePointPointToTiled({a, b, c});
    const AStar6SidePointST back = conventTiledPointTo6SidePoint(cell);
    // (5, 5, 0) is cut to cell (2, 1), which comes back as (4, 5, 1), so the triple names no cell.
    return back.a == a && back.b == b && back.c == c ? valueOf(cell.column, cell.row) : nullptr;
}
int AStarMap6SideManger::get6SidePointValue(int a, int b, int c) {
    const int* const value = valueAt(a, b, c);
    return value ? *value : -1;
}
void AStarMap6SideManger::set6SidePointValue(int a, int b, int c, int value) {
    if (int* const place = valueAt(a, b, c); place && value >= 0) *place = value;
}

// Keeps the shifts below within the seven bits in use.
static bool isPlace(int place) { return place >= 0 && place < AStarMap6SideManger::places; }

bool AStarMap6SideManger::getTiledPointNumber(int column, int row, int place) const {
    return isOnGrid(column, row) && isPlace(place) && !(m_takenPlaces[column][row] >> place & 1);
}
void AStarMap6SideManger::setTiledPointNumber(int column, int row, int place) {
    // Place 3 is the bit of value 8; with place 0 taken as well the byte is 9.
    if (isOnGrid(column, row) && isPlace(place)) m_takenPlaces[column][row] |= uint8_t(1 << place);
}
void AStarMap6SideManger::cleanTiledPointNumber(int column, int row, int place) {
    if (isOnGrid(column, row) && isPlace(place)) m_takenPlaces[column][row] &= uint8_t(~(1 << place));
}

void AStarMap6SideManger::showTiledBox(engine::Node& layer) {
    constexpr engine::Colour red{255, 0, 0}, green{0, 255, 0}, blue{0, 0, 255}, violet{255, 0, 255};
    constexpr engine::Colour colours[3][2] = {{red, violet}, {green, red}, {blue, green}};  // of even and odd rows
    for (int column = 0; column < columns; ++column)
        for (int row = 0; row < rows; ++row) {
            const Point centre = getPixelPointFromTiledPoint({column, row});
            auto& box = engine::make<engine::Image>("test/tiled_wightbig.png");
            box.position = centre;
            box.colour = colours[column % 3][row % 2];
            box.opacityToChildren = true;
            box.opacity = 20;
            // Differs for each cell, from 1000 to 1049, because a row has 5 columns.
            box.tag = 1000 + column + 5 * row;
            layer.add(box);
            engine::log("(i,j) = (%d,%d), pixel point (%f,%f) = %d", column, row, centre.x, centre.y, m_values[column][row]);
        }
}
