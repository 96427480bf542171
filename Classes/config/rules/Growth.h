#pragma once

#include "config/LocalDataManger.h"

namespace rules {

// What a hero gains with each level; star 0 to 4 for one to five stars, else nothing.
struct Growth { float hp = 0, act = 0, defence = 0, crit = 0, evade = 0; };
Growth growthOf(const tab_card_star_sysDataStruct& row, int star);

}  // namespace rules
