#pragma once

#include "config/LocalDataManger.h"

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

}  // namespace rules
