#pragma once

#include "config/rules/PassiveSkills.h"

#include <vector>

// What a hero is worth in a fight. Game and server reckon it alike, so that both judge the same power.
namespace rules {

struct HeroState {  // all that its values follow from
    int card = 0, level = 0, star = 0, quality = 0;
    int skillLevels[7] = {};
    bool skillOpen[7] = {};
    struct Worn { int row = 0, level = 0; };
    std::vector<Worn> worn;
};

struct HeroValues {  // bonus: what of it comes from equipment and passive skills
    int cardId = 0, level = 0;
    int hp = 0, hpBonus = 0;
    int physicsAttack = 0, physicsAttackBonus = 0;
    int armor = 0, armorBonus = 0;
    int magicStrength = 0, magicStrengthBonus = 0;
    int magicResist = 0, magicResistBonus = 0;
    float crit = 0, critBonus = 0;
    int evade = 0, evadeBonus = 0;
    int moveSpeed = 0, attackInterval = 0;
    int power = 0;
    float hitRate = 1;
    std::array<PassiveSums, 4> passives{};  // by whom they reach; the first two are in the values
};

HeroValues valuesOf(const HeroState& hero);

}  // namespace rules
