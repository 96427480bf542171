#pragma once

#include "engine/node.h"

#include <algorithm>

namespace engine {

// The children as they are drawn: by z, then in order of adding. They are copied only where they do not stand so
// already.
class Drawn {
public:
    explicit Drawn(const std::vector<Hold<Node>>& children) : m_row(&children) {
        const auto byZ = [](Node* child) { return child->z; };
        if (std::ranges::is_sorted(children, {}, byZ)) return;
        m_sorted = children;
        std::ranges::stable_sort(m_sorted, {}, byZ);
        m_row = &m_sorted;
    }
    auto begin() const { return m_row->begin(); }
    auto end() const { return m_row->end(); }
    auto front() const {  // after those behind the parent
        return std::ranges::find_if(*m_row, [](Node* child) { return child->z >= 0; });
    }

private:
    const std::vector<Hold<Node>>* m_row;
    std::vector<Hold<Node>> m_sorted;
};

}  // namespace engine
