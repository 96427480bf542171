#pragma once

#include "config/LocalDataManger.h"

#include <algorithm>

// Rows that are found by a number which a server may have told: sums of it are reckoned in 64 bits.
namespace rules {

// What a level of the player, or of a hero, brings and takes; an unknown one has the id -1.
inline tab_city_expDataStruct levelRow(int level) {
    return tables().getConfigtab_city_expDataST(int(8499 + int64_t(level)));
}
inline tab_vip_sysDataStruct vipRow(int level) {
    return tables().getConfigtab_vip_sysDataST(int(242000 + int64_t(level)));
}
// What a quality of a hero adds, and takes.
inline tab_card_quality_sysDataStruct qualityRow(int card, int quality) {
    return tables().getConfigtab_card_quality_sysDataST(int(1000000 + int64_t(card) * 100 + quality));
}

// Energy grows by a point every five minutes until it is full.
constexpr int secondsForEnergy = 300;
struct Energy {
    int amount;
    int64_t since;  // the last point, or when it would have come
};
constexpr Energy grown(Energy energy, int limit, int64_t now) {
    const int64_t points = std::max<int64_t>(0, (now - energy.since) / secondsForEnergy);
    const int64_t room = std::max<int64_t>(0, int64_t(limit) - energy.amount);
    return {int(energy.amount + std::min(room, points)), energy.since + points * secondsForEnergy};
}

}  // namespace rules
