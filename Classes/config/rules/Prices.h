#pragma once

#include <algorithm>
#include <cstdint>

// Prices that the game shows and the server takes.
namespace rules {

// Diamonds for the next paid use of a day, after so many before it: 50, 50, 100, 100, 200...
inline int payGem(int paidBefore) { return paidBefore < 2 ? 50 : paidBefore < 4 ? 100 : 200; }
inline int priceAfter(int free, int used) { return used < free ? 0 : payGem(used - free); }  // the first ones are free

// Gold alchemy: its diamonds, and the row that says what it brings.
inline int alchemyGem(int free, int used) { return used < free ? 0 : 10 + 10 * std::min(19, (used - free) / 2); }
inline int alchemyRow(int level, int used) { return int(std::min<int64_t>(243110, int64_t(242990) + level + used)); }

// New offers in a shop: 0 market, 1 black market, 2 arena, 3 tower. The currency is a balance.
struct Price { int currency = 0, amount = 0; };
Price refreshPrice(int shop, int refreshedToday);

// One or ten draws in the tavern, by a row of tab_lottery_base. Ten for gold cost nine; ten for diamonds have a row of their own.
int drawPrice(int row, int draws);

// On days of half prices. Of an odd price the broken half is not taken, but who pays must have it.
constexpr int charged(int price, bool isHalf) { return isHalf ? price / 2 : price; }
constexpr int needed(int price, bool isHalf) { return isHalf ? price - price / 2 : price; }

int strengthenGold(int level);              // for the next level of a piece of equipment
int strengthenGold(int level, int target);  // for all up to the target at once
int salePrice(int configId, int level = 1); // of one item or piece; a tenth of what strengthening has cost comes back

// Gold for a friend's hero who fights along for the throne.
inline int hireGold(int power) {
    const int64_t worth = int64_t(power) * 3 / 5;
    return int(std::min<int64_t>(2'000'000'000, worth + worth / 2000 * 500));
}

// What a prisoner has earned after so many seconds of his `cycle`: in steps of five minutes.
inline int prisonIncome(int income, int cycle, int64_t held) {
    constexpr int step = 300;
    return int(float(std::clamp<int64_t>(held, 0, cycle) / step) / float(std::max(1, cycle / step)) * float(income));
}

}  // namespace rules
