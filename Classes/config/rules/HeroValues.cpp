/*
 * Works out a hero's battle values and power. The base comes first, from the card, then growth by
 * level, then quality; equipment and passive skills are summed apart as bonuses, and each final
 * value is base plus bonus. Power comes after that because it weighs the finished values, and open
 * skills are added to it last. Fractions are cut off at several steps, so changing the order of
 * steps can change the result.
 */
#include "config/rules/HeroValues.h"

#include "config/rules/Growth.h"
#include "config/rules/Items.h"
#include "config/rules/Levels.h"
#include "config/StrSplit.h"

#include <cmath>

// Single and double precision take turns here as they always have: a value that is off by one is a wrong value.

namespace rules {

HeroValues valuesOf(const HeroState& hero) {
    const auto card = tables().getConfigtab_card_attribute_sysDataST(hero.card);
    int hp = card.hero_hp, physics = card.physics_act, magic = card.magic_strength, armor = card.armor, resist = card.magic_resist,
        crit = card.physics_crit, evade = card.hero_evade;
    const float level = float(hero.level);
    const bool isMagic = card.hero_sub_type;
    // With any other star the hero keeps the card's plain values, without growth by level.
    if (hero.star >= 0 && hero.star <= 4) {
        const Growth grow = growthOf(tables().getConfigtab_card_star_sysDataST(card.star_quene), hero.star);
        hp = int(float(hp) + grow.hp * level);
        // The whole attack growth goes to one of the two attacks; the factor 0 leaves the other as
        // it was.
        physics = int(float(physics) + level * (grow.act * float(isMagic ? 0 : 1)));
        magic = int(float(magic) + level * (grow.act * float(isMagic ? 1 : 0)));
        // Defence growth counts in full for one of armor and resist and at 0.3 for the other. At
        // level 10 with a growth of 2.5, a hero who is not magic gains 25 armor and 7.5 resist, so
        // a resist of 20 becomes 27.
        armor = int(double(armor) + double(hero.level) * ((isMagic ? 0.3 : 1.0) * double(grow.defence)));
        resist = int(double(resist) + double(hero.level) * ((isMagic ? 1.0 : 0.3) * double(grow.defence)));
        crit = int(float(crit) + level * grow.crit);
        evade = int(float(evade) + level * grow.evade);
    }

    const auto quality = qualityRow(hero.card, hero.quality);
    hp += quality.hero_add_6;
    physics += quality.hero_add_4;
    magic += quality.hero_add_5;
    armor += quality.hero_add_8;
    resist += quality.hero_add_9;
    crit += quality.hero_add_14;
    evade += quality.hero_add_16;
    // The two restores count for the power below and are not put into `war` themselves.
    int hpRestore = card.hp_restore + quality.hero_add_12, energyRestore = card.energy_restore + quality.hero_add_13;

    HeroValues war;
    int critBonus = 0;
    for (const auto& [row, level] : hero.worn)
        for (const Attribute& one : attributesOf(tables().getConfigtab_equipbase_sysDataST(row))) {
            // Kinds bear the numbers of the hero_add_ fields above; 15 joins 14 in crit. The sum
            // is cut to a whole number after each attribute: base 10, growth 1.5 and level 3 make
            // 14.5, so the first such piece brings a sum of 0 to 14 and the second to 28, not 29.
            int* sum = nullptr;
            switch (one.kind) {
            case 4: sum = &war.physicsAttackBonus; break;
            case 5: sum = &war.magicStrengthBonus; break;
            case 6: sum = &war.hpBonus; break;
            case 8: sum = &war.armorBonus; break;
            case 9: sum = &war.magicResistBonus; break;
            case 12: sum = &hpRestore; break;
            case 13: sum = &energyRestore; break;
            case 14: case 15: sum = &critBonus; break;
            case 16: sum = &war.evadeBonus; break;
            default: continue;
            }
            *sum = int((float(one.base) + float(level) * one.growth) + float(*sum));
        }

    const auto groups = passiveEffects(hero.card, hero.quality);
    for (size_t group = 0; group < groups.size(); ++group) {
        const PassiveSums& sums = war.passives[group] = sumOf(groups[group], hero.skillLevels);
        // Later groups are only kept in war.passives; the first two raise the hero's own values as
        // well.
        if (group > 1) continue;
        war.hpBonus += sums.hp;
        war.physicsAttackBonus += sums.physicsAttack;
        war.magicStrengthBonus += sums.magicStrength;
        war.armorBonus += sums.armor;
        war.magicResistBonus += sums.magicResist;
        critBonus += sums.crit;
        war.evadeBonus += sums.evade;
    }

    war.cardId = hero.card;
    war.level = hero.level;
    war.hp = hp + war.hpBonus;
    war.physicsAttack = physics + war.physicsAttackBonus;
    war.magicStrength = magic + war.magicStrengthBonus;
    war.armor = armor + war.armorBonus;
    war.magicResist = resist + war.magicResistBonus;
    war.evade = evade + war.evadeBonus;
    war.critBonus = float(critBonus);
    war.crit = war.critBonus + float(crit);
    war.moveSpeed = card.move_speed;
    war.attackInterval = card.attact_interval;

    // Added term by term in single precision, since another grouping can round differently and
    // move the floor by one. An attack of 200, 1000 hp and 50 armor alone make 200 + 90 + 20 =
    // 310.
    float power = float(war.physicsAttack) + 0.09f * float(war.hp);
    power += float(war.magicStrength);
    power += 0.4f * float(war.armor);
    power += 0.4f * float(war.magicResist);
    power += 0.5f * war.crit;
    power += 0.4f * float(war.evade);
    power += 0.09f * float(hpRestore);
    power += 0.18f * float(energyRestore);
    war.power = int(std::floor(power));

    const auto skills = StrSplit::split(card.skill_capacity, ";");  // "for being open,for each level"
    for (size_t slot = 0; slot < 7 && slot < skills.size(); ++slot) {
        auto worth = numbersOf(skills[slot]);
        // Missing numbers become 0, so both can be read below. "100,20" for an open skill at level
        // 5 adds 20 * 5 + 100 = 200.
        worth.resize(2);
        if (hero.skillOpen[slot]) war.power += worth[1] * hero.skillLevels[slot] + worth[0];
    }
    return war;
}

}  // namespace rules
