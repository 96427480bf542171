#pragma once

#include <algorithm>
#include <vector>

// A cell that a road search has reached, and what it expects the way over it to cost.
struct AStarNodeCost {
    int column = 0, row = 0;
    float cost = 0;
    bool isAt(const AStarNodeCost& other) const { return column == other.column && row == other.row; }
};

// Goes on from the cheapest cell, and comes to each cell once; a cell keeps the cost that it was given first. Answers where it
// went on from, backwards: the end, then what came last before it, at last the start. That is no shortest road. Empty: the end
// cannot be reached.
//     searchRoad(start, end, [](const AStarNodeCost& from, auto reach) { for (...) reach(neighbour); });
template <class Neighbours>
std::vector<AStarNodeCost> searchRoad(const AStarNodeCost& start, const AStarNodeCost& end, Neighbours neighboursOf) {
    std::vector<AStarNodeCost> open{start}, road;
    const auto isIn = [](const auto& list, const AStarNodeCost& cell) {
        return std::ranges::any_of(list, [&](const AStarNodeCost& one) { return one.isAt(cell); });
    };
    while (!open.empty()) {
        const auto cheapest = std::ranges::min_element(open, {}, &AStarNodeCost::cost);
        const AStarNodeCost from = *cheapest;
        open.erase(cheapest);
        road.push_back(from);
        AStarNodeCost last = from;
        neighboursOf(from, [&](const AStarNodeCost& cell) {
            last = cell;
            if (!isIn(road, cell) && !isIn(open, cell)) open.push_back(cell);
        });
        if (!last.isAt(end)) continue;
        road.push_back({end.column, end.row, 0});
        std::ranges::reverse(road);
        return road;
    }
    return {};
}
