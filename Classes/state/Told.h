#pragma once

#include <algorithm>
#include <cstdint>

// A server may tell any number: sums of such are reckoned in 64 bits and kept where the next sum has room.
inline int within(int64_t sum) { return int(std::clamp<int64_t>(sum, -2'000'000'000, 2'000'000'000)); }
inline int levelTold(int level) { return std::clamp(level, 0, 9'999); }  // of heroes, skills, equipment
