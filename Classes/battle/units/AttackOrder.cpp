/*
 * Turns a rule text into two lists of slots and hands them out one by one, leaving out numbers for
 * which slotOf gives a negative slot.
 */
#include "battle/units/AttackOrder.h"

#include "config/StrSplit.h"

AttackOrder::AttackOrder(const std::string& rule, const std::function<int(int number)>& slotOf) {
    const auto orders = StrSplit::split(rule, ";");
    for (size_t i = 0; i < orders.size() && i < 2; ++i)
        for (const std::string& number : StrSplit::split(orders[i], ","))
            if (const int slot = slotOf(std::atoi(number.c_str())); slot >= 0) (i == 0 ? m_opening : m_round).push_back(slot);
}

int AttackOrder::next() {
    if (m_count < m_opening.size()) return m_opening[m_count++];
    // Without a round the answer is slot 1, and m_count stands still.
    return m_round.empty() ? 1 : m_round[(m_count++ - m_opening.size()) % m_round.size()];
}
