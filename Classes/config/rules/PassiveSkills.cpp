#include "config/rules/PassiveSkills.h"

#include "config/StrSplit.h"

namespace rules {

static const LocalDataManger& tables() { return *LocalDataManger::sharedLocalDataManger(); }

PassiveEffects passiveEffects(int cardId, int quality) {
    const auto card = tables().getConfigtab_card_attribute_sysDataST(cardId);
    const int skills[] = {card.hero_skill_id1, card.hero_skill_id2, card.hero_skill_id3, card.hero_skill_id4,
                          card.hero_skill_id5, card.hero_skill_id6, card.hero_skill_id7};
    PassiveEffects groups;
    for (int slot = 0; slot < 7; ++slot) {
        if (skills[slot] < 1) continue;
        const auto skill = tables().getConfigtab_skill_visual_effectDataST(skills[slot]);
        if (skill.quality_demand > quality) continue;
        bool afterActive = false;
        for (const std::string& piece : StrSplit::split(skill.skill_effect_id, ",")) {
            const int effect = std::atoi(piece.c_str());
            if (tables().getConfigtab_skill_effectDataST(effect).skill_sub_type != 2) {
                afterActive = true;
                continue;
            }
            const int group = afterActive || skill.target_type == 1 ? 0 : skill.target_type == 2 ? 1 : skill.skill_range < 0 ? 2 : 3;
            groups[size_t(group)][effect] = slot;
        }
    }
    return groups;
}

PassiveSums sumOf(const std::map<int, int>& effects, const int (&skillLevels)[7]) {
    PassiveSums sums;
    for (const auto& [id, slot] : effects) {
        const auto effect = tables().getConfigtab_skill_effectDataST(id);
        const float raw = float(effect.skill_upgrade_effect * skillLevels[slot] + effect.skill_base_damage);
        const int value = int(raw * effect.skill_add_parameter);
        switch (effect.skill_effect_type) {
        case 9: sums.hp += value; break;
        case 10: sums.crit += value; break;
        case 12: sums.evade += value; break;
        case 14: sums.magicResist += value; break;
        case 15: sums.armor += value; break;
        case 16: sums.physicsAttack += value; break;
        case 17: sums.magicStrength += value; break;
        }
    }
    return sums;
}

}  // namespace rules
