#pragma once

#include <functional>
#include <string>
#include <vector>

// The order in which a unit uses its skills: an opening, then a round that repeats.
class AttackOrder {
public:
    AttackOrder() = default;
    // "2,1;2,2,3": first the second and the first skill, then the second one twice and the third, again and again.
    // `slotOf` gives the slot to use for a number, or -1.
    AttackOrder(const std::string& rule, const std::function<int(int number)>& slotOf);
    int next();  // a slot

private:
    std::vector<int> m_opening, m_round;
    size_t m_count = 0;
};
