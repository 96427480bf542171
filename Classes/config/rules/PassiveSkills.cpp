/*
 * Finds which effects of a card's skills work passively and what they add to its attributes.
 * passiveEffects sorts the effect ids into groups by whom they reach and notes the skill slot of
 * each; sumOf then takes one such group and uses the slot to look up the skill's level.
 * PassiveSums::add joins the sums of several groups or units.
 */
#include "config/rules/PassiveSkills.h"

#include "config/rules/EffectKind.h"
#include "config/StrSplit.h"

namespace rules {

PassiveEffects passiveEffects(int cardId, int quality) {
    const auto card = tables().getConfigtab_card_attribute_sysDataST(cardId);
    const int skills[] = {card.hero_skill_id1, card.hero_skill_id2, card.hero_skill_id3, card.hero_skill_id4,
                          card.hero_skill_id5, card.hero_skill_id6, card.hero_skill_id7};
    PassiveEffects groups;
    for (int slot = 0; slot < 7; ++slot) {
        if (skills[slot] < 1) continue;
        const auto skill = tables().getConfigtab_skill_visual_effectDataST(skills[slot]);
        // The demand is a minimum: a skill that asks for quality 3 counts from 3 upwards.
        if (skill.quality_demand > quality) continue;
        // Set anew for each skill, so an active effect in one slot does not touch the passives of
        // the next.
        bool afterActive = false;
        for (const std::string& piece : StrSplit::split(skill.skill_effect_id, ",")) {
            const int effect = std::atoi(piece.c_str());
            if (tables().getConfigtab_skill_effectDataST(effect).skill_sub_type != 2) {
                afterActive = true;
                continue;
            }
            // A passive effect listed behind an active one goes to Itself, whatever the skill's
            // target. Otherwise target 1 is Itself and 2 ItsSide; for other targets a negative
            // range means WhomItStrikes, the rest ItsOpponents.
            const int group = afterActive || skill.target_type == 1 ? 0 : skill.target_type == 2 ? 1 : skill.skill_range < 0 ? 2 : 3;
            // An effect id is held once in a group, so if two slots bring the same one, the later
            // slot's level counts.
            groups[size_t(group)][effect] = slot;
        }
    }
    return groups;
}

// With times -1 this takes off again what an earlier call has added.
void PassiveSums::add(const PassiveSums& more, int times) {
    physicsAttack += times * more.physicsAttack;
    armor += times * more.armor;
    magicStrength += times * more.magicStrength;
    magicResist += times * more.magicResist;
    hp += times * more.hp;
    crit += times * more.crit;
    evade += times * more.evade;
}

PassiveSums sumOf(const std::map<int, int>& effects, const int (&skillLevels)[7]) {
    PassiveSums sums;
    for (const auto& [id, slot] : effects) {
        const auto effect = tables().getConfigtab_skill_effectDataST(id);
        const float raw = float(effect.skill_upgrade_effect * skillLevels[slot] + effect.skill_base_damage);
        // Each effect is cut to a whole number before it is summed: base 10, growth 5, level 3 and
        // parameter 0.5 make 12.5, which counts as 12. Effects of a type not listed below add
        // nothing.
        const int value = int(raw * effect.skill_add_parameter);
        switch (effect.skill_effect_type) {
        case MoreBlood: sums.hp += value; break;
        case MoreCrit: sums.crit += value; break;
        case Evade: sums.evade += value; break;
        case MagicResist: sums.magicResist += value; break;
        case Armour: sums.armor += value; break;
        case PhysicalAttack: sums.physicsAttack += value; break;
        case MagicStrength: sums.magicStrength += value; break;
        }
    }
    return sums;
}

}  // namespace rules
