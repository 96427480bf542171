#pragma once

#include <algorithm>
#include <vector>

// A cell that a road search has reached, and its cost.
struct AStarNodeCost {
    int column = 0, row = 0;
    float cost = 0;
    bool isAt(const AStarNodeCost& other) const { return column == other.column && row == other.row; }
};

// The cells that a road search may still go on from, as a heap with the dearest in front. The order among them decides which
// road is found, so each step is written out: the library's own may place equal costs, and lists that are no heap, otherwise.
class OpenList {
public:
    explicit OpenList(const AStarNodeCost& start) : m_nodes{start} {}
    bool empty() const { return m_nodes.empty(); }
    bool has(const AStarNodeCost& cell) const {
        return std::ranges::any_of(m_nodes, [&](const AStarNodeCost& one) { return one.isAt(cell); });
    }
    AStarNodeCost take() {
        popHeap(m_nodes.size());
        const AStarNodeCost last = m_nodes.back();
        m_nodes.pop_back();
        return last;
    }
    void push(const AStarNodeCost& node) {
        m_nodes.push_back(node);
        for (size_t at = m_nodes.size() - 1; at > 0 && m_nodes[(at - 1) / 2].cost < m_nodes[at].cost; at = (at - 1) / 2)
            std::swap(m_nodes[(at - 1) / 2], m_nodes[at]);
    }
    void sort() {  // the cheapest in front, so that take() gives it: the list is no heap then
        for (size_t count = m_nodes.size(); count > 1; --count) popHeap(count);
    }

private:
    void popHeap(size_t count) {  // the first of them goes behind the others
        std::swap(m_nodes.front(), m_nodes[--count]);
        for (size_t at = 0, child; (child = 2 * at + 1) < count; at = child) {
            if (child + 1 < count && m_nodes[child].cost < m_nodes[child + 1].cost) ++child;
            if (m_nodes[at].cost >= m_nodes[child].cost) return;
            std::swap(m_nodes[at], m_nodes[child]);
        }
    }
    std::vector<AStarNodeCost> m_nodes;
};
