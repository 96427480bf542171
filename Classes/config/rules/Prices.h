#pragma once

#include <algorithm>

// Prices that the game shows and the server takes.
namespace rules {

// Diamonds for the next paid use of a day, after so many before it: 50, 50, 100, 100, 200...
inline int payGem(int paidBefore) { return paidBefore < 2 ? 50 : paidBefore < 4 ? 100 : 200; }

// Diamonds for the next gold alchemy; `paidBefore` is below 0 while one is free.
inline int alchemyGem(int paidBefore) { return paidBefore < 0 ? 0 : std::min(200, 10 + 10 * (paidBefore / 2)); }
inline int alchemyRow(int level, int usedToday) { return std::min(243110, 242990 + level + usedToday); }

// Gold for a friend's hero who fights along for the throne.
inline int hireGold(int power) { return power + power / 2000 * 500; }

}  // namespace rules
