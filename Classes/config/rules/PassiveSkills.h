#pragma once

#include "config/LocalDataManger.h"

#include <array>
#include <map>

namespace rules {

// Whom a passive skill reaches: the unit itself, the unit and its side, whomever it strikes, or all its opponents.
enum PassiveGroup : size_t { Itself, ItsSide, WhomItStrikes, ItsOpponents, PassiveGroups };

// The passive effects of a card's skills at a quality, from effect id to skill slot (0 to 6).
using PassiveEffects = std::array<std::map<int, int>, PassiveGroups>;
PassiveEffects passiveEffects(int card, int quality);

// What they add: sums of the seven attributes that passives change.
struct PassiveSums {
    int physicsAttack = 0, armor = 0, magicStrength = 0, magicResist = 0, hp = 0, crit = 0, evade = 0;
    void add(const PassiveSums& more, int times = 1);
};
PassiveSums sumOf(const std::map<int, int>& effects, const int (&skillLevels)[7]);

}  // namespace rules
