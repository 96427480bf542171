#pragma once

#include "config/LocalDataManger.h"

#include <array>
#include <map>

namespace rules {

// The passive effects of a card's skills at a quality, from effect id to skill slot (0 to 6), by whom they reach: 0 the unit
// itself, 1 the unit and its side, 2 its opponents near it, 3 all its opponents.
using PassiveEffects = std::array<std::map<int, int>, 4>;
PassiveEffects passiveEffects(int card, int quality);

// What they add: sums of the seven attributes that passives change.
struct PassiveSums {
    int physicsAttack = 0, armor = 0, magicStrength = 0, magicResist = 0, hp = 0, crit = 0, evade = 0;
};
PassiveSums sumOf(const std::map<int, int>& effects, const int (&skillLevels)[7]);

}  // namespace rules
