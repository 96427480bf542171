#include "config/rules/Growth.h"
#include "config/rules/PassiveSkills.h"
#include "config/StrSplit.h"
#include "state/AccountDataManger.h"
#include "state/Shorthand.h"

#include <cmath>

// Single and double precision take turns here as they always have: a value that is off by one is a wrong value.

HeroWarData_ST AccountDataManger::ComputeHeroWarData(const AccountHero_ST& hero) {
    const auto card = tables().getConfigtab_card_attribute_sysDataST(hero.m_cardId);
    int hp = card.hero_hp, physics = card.physics_act, magic = card.magic_strength, armor = card.armor, resist = card.magic_resist,
        crit = card.physics_crit, evade = card.hero_evade;
    const float level = float(hero.m_level);
    const bool isMagic = card.hero_sub_type;
    if (hero.m_star >= 0 && hero.m_star <= 4) {
        const rules::Growth grow = rules::growthOf(tables().getConfigtab_card_star_sysDataST(card.star_quene), hero.m_star);
        hp = int(float(hp) + grow.hp * level);
        physics = int(float(physics) + level * (grow.act * float(isMagic ? 0 : 1)));
        magic = int(float(magic) + level * (grow.act * float(isMagic ? 1 : 0)));
        armor = int(double(armor) + double(hero.m_level) * ((isMagic ? 0.3 : 1.0) * double(grow.defence)));
        resist = int(double(resist) + double(hero.m_level) * ((isMagic ? 1.0 : 0.3) * double(grow.defence)));
        crit = int(float(crit) + level * grow.crit);
        evade = int(float(evade) + level * grow.evade);
    }

    const auto quality = tables().getConfigtab_card_quality_sysDataST(1000000 + hero.m_cardId * 100 + hero.m_quality);
    hp += quality.hero_add_6;
    physics += quality.hero_add_4;
    magic += quality.hero_add_5;
    armor += quality.hero_add_8;
    resist += quality.hero_add_9;
    crit += quality.hero_add_14;
    evade += quality.hero_add_16;
    int hpRestore = card.hp_restore + quality.hero_add_12, energyRestore = card.energy_restore + quality.hero_add_13;

    HeroWarData_ST war;
    int critBonus = 0;
    for (const int itemId : hero.m_equip) {
        if (itemId < 1) continue;
        const AccountEquip_ST piece = getEquipDataWithIntID(itemId);
        for (size_t i = 0; i < piece.values.kinds.size(); ++i) {
            int* sum = nullptr;
            switch (piece.values.kinds[i]) {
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
            *sum = int((float(piece.values.values[i]) + float(piece.level) * piece.values.growth[i]) + float(*sum));
        }
    }

    const auto groups = rules::passiveEffects(hero.m_cardId, hero.m_quality);
    for (size_t group = 0; group < groups.size(); ++group) war.passives[group] = rules::sumOf(groups[group], hero.m_skillLevel);
    for (const auto group : {rules::Itself, rules::ItsSide}) {
        const rules::PassiveSums& sums = war.passives[group];
        war.hpBonus += sums.hp;
        war.physicsAttackBonus += sums.physicsAttack;
        war.magicStrengthBonus += sums.magicStrength;
        war.armorBonus += sums.armor;
        war.magicResistBonus += sums.magicResist;
        critBonus += sums.crit;
        war.evadeBonus += sums.evade;
    }

    war.cardId = hero.m_cardId;
    war.level = hero.m_level;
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

    float power = float(war.physicsAttack) + 0.09f * float(war.hp);
    power += float(war.magicStrength);
    power += 0.4f * float(war.armor);
    power += 0.4f * float(war.magicResist);
    power += 0.5f * war.crit;
    power += 0.4f * float(war.evade);
    power += 0.09f * float(hpRestore);
    power += 0.18f * float(energyRestore);
    war.power = int(std::floor(power));

    const auto pairs = StrSplit::split(card.skill_capacity, ";");
    for (size_t slot = 0; slot < 7 && slot < pairs.size(); ++slot) {
        const auto pair = StrSplit::split(pairs[slot], ",");
        if (hero.m_skillOpen[slot] >= 1 && pair.size() >= 2)
            war.power += std::atoi(pair[1].c_str()) * hero.m_skillLevel[slot] + std::atoi(pair[0].c_str());
    }
    return war;
}

void AccountDataManger::updateHeroWarData(int heroId) {
    AccountHero_ST& hero = m_heroes[heroId];
    HeroWarData_ST& war = m_heroWarData[heroId] = ComputeHeroWarData(hero);
    log("AccountDataManger::updateHeroWarData : %d", war.power);
    hero.m_power = war.power;
}

void AccountDataManger::initAllHeroWarData() {
    m_heroWarData.clear();
    for (const auto owned = m_ownedHeroIds; const int id : owned) updateHeroWarData(id);
}
