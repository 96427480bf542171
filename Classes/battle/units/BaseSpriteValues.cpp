// What a unit is worth, and what passive skills of others add to it.
#include "battle/units/BaseSprite.h"
#include "battle/units/Whole.h"

#include <ranges>

// As it is before any effect: the player's heroes as the player state computes them, all others here.
void BaseSprite::initOwnWarData() {
    m_auras = {};
    if (m_isChangeBody) {
        initEnemyHeroWarData();
    } else if (m_isSummon) {
        m_warData = {.hp = m_summonHp};
        m_warData.moveSpeed = m_cardData.move_speed;
        m_warData.attackInterval = m_cardData.attact_interval;
        if (m_summonAttrType == 1) m_warData.physicsAttack = m_summonAttrValue;
        if (m_summonAttrType == 2) m_warData.magicStrength = m_summonAttrValue;
    } else if (m_isOurSide && !m_isUseHeroData && !isScripted()) {
        m_warData = account().getHeroWarDataWithID(m_cardId);
    } else {
        initEnemyHeroWarData();
    }
}

namespace {

// How much a monster gains with each level, by its level.
float stageFactor(const tab_monster_additionDataStruct& row, int level) {
    const struct { int upTo; float factor; } stages[] = {
        {10, row.stage0}, {15, row.stage1}, {20, row.stage2}, {25, row.stage10}, {35, row.stage3}, {45, row.stage4},
        {55, row.stage5}, {65, row.stage6}, {75, row.stage7}, {85, row.stage8}, {100, row.stage9}};
    const auto stage = std::ranges::find_if(stages, [&](const auto& one) { return level <= one.upTo; });
    return stage == std::end(stages) ? 0 : stage->factor;
}

// What monsters gain by their kind and level. `kind`: of the table's rows.
PassiveExtraAttrDataST monsterSum(int kind, int level) {
    PassiveExtraAttrDataST sum;
    int* const attributes[] = {&sum.physicsAttack, &sum.armor, &sum.magicStrength,
                               &sum.magicResist, &sum.hp, &sum.crit, &sum.evade};
    for (int i = 0; i < 7; ++i) {
        const auto row = tables().getConfigtab_monster_additionDataST(410001 + kind * 10 + i);
        if (row.sub_type < 1 || row.sub_type > 7) continue;
        *attributes[row.sub_type - 1] +=
            whole(float(level - 1) * stageFactor(row, level) + float(whole(row.base_value)));
    }
    return sum;
}

}  // namespace

void BaseSprite::initEnemyHeroWarData() {
    // The card and what the hero wears. Quality and skills stay its own while it is another card.
    const int level = m_heroData.m_level;
    HeroWarData_ST values = rules::valuesOf({.card = m_cardData.id, .level = level, .star = m_heroData.m_star, .quality = -1,
                                             .worn = account().wornBy(m_heroData)});
    values.cardId = m_cardId;
    values.passives = m_warData.passives;
    m_warData = values;

    const auto quality = rules::qualityRow(m_cardId, m_heroData.m_quality);
    addExtraPassiveAttr({quality.hero_add_4, quality.hero_add_8, quality.hero_add_5, quality.hero_add_9, quality.hero_add_6,
                         quality.hero_add_14, quality.hero_add_16});
    const bool isMonster = !m_isUseHeroData && !(m_isChangeBody && m_isOurSide);
    if (isMonster) addExtraPassiveAttr(monsterSum(m_isBoss * 10 + m_cardData.hero_type, level));

    const auto& stage = m_warLayer->m_checkpointData;
    if (!m_isOurSide && !m_isSummon && m_warLayer->m_warType == StageWar) {
        const float blood = m_isBoss ? stage.checkpoint_boss_hp_ratio : stage.checkpoint_hp_ratio;
        const float act = m_isBoss ? stage.checkpoint_boss_act_ratio : stage.checkpoint_act_ratio;
        m_warData.hp = whole(float(m_warData.hp) * (blood * float(stage.checkpoint_progress)));
        m_warData.physicsAttack = whole(act * float(m_warData.physicsAttack));
        m_warData.magicStrength = whole(act * float(m_warData.magicStrength));
    }
    if (!m_isChangeBody) addPassiveSkills();
}

void BaseSprite::addPassiveSkills() {
    int levels[7];
    for (size_t slot = 0; slot < 7; ++slot) {
        const int skill = skillIds()[slot];
        levels[slot] = m_isUseHeroData ? m_heroData.m_skillLevel[slot]
                     : m_heroData.m_level + 1 - tables().getConfigtab_skill_visual_effectDataST(skill).level_demand;
    }
    const auto groups = rules::passiveEffects(m_cardId, m_heroData.m_quality);
    for (size_t group = 0; group < groups.size(); ++group)
        m_warData.passives[group] = rules::sumOf(groups[group], levels);
    for (const auto group : {rules::Itself, rules::ItsSide}) addExtraPassiveAttr(m_warData.passives[group]);
}

void BaseSprite::addExtraPassiveAttr(const PassiveExtraAttrDataST& extra) {
    m_warData.hp += extra.hp;
    m_warData.physicsAttack += extra.physicsAttack;
    m_warData.armor += extra.armor;
    m_warData.magicStrength += extra.magicStrength;
    m_warData.magicResist += extra.magicResist;
    m_warData.crit += float(extra.crit);
    m_warData.evade += extra.evade;
}
void BaseSprite::subExtraPassiveAttr(const PassiveExtraAttrDataST& extra) {
    addExtraPassiveAttr({-extra.physicsAttack, -extra.armor, -extra.magicStrength, -extra.magicResist, -extra.hp,
                         -extra.crit, -extra.evade});
}

// --- Auras: passive skills that reach others, for as long as their owner lives

Units BaseSprite::living(bool opponents) const {
    return m_isOurSide != opponents ? m_warLayer->getOurHeroVectorNoSpace() : m_warLayer->getEnemyHeroVectorNoSpace();
}

// Who rose again or changed its body gets those of its like, too.
void BaseSprite::exchangeAuras() {
    subExtraPassiveAttr(std::exchange(m_auras, {}));
    for (BaseSprite* owner : m_warLayer->m_auraOwners) {
        if (!owner) continue;
        const auto& passives = owner->m_warData.passives;
        if (owner->m_isOurSide != m_isOurSide) m_auras.add(passives[rules::ItsOpponents], -1);
        else if (owner->m_cardId != m_cardId || m_isRemade) m_auras.add(passives[rules::ItsSide]);
    }
    addExtraPassiveAttr(m_auras);
}

// Also of those who are only out of the fight for a while.
void BaseSprite::exchangeAllAuras() const {
    for (const Units& side : {m_warLayer->getOurHeroVector(), m_warLayer->getEnemyHeroVector()})
        for (BaseSprite* unit : side)
            if (unit) unit->exchangeAuras();
}

void BaseSprite::updateOtherHeroExtraPassiveAttr() {
    m_positionKey = (m_index + 1) * 10 + m_isOurSide;
    m_isRemade = false;
    m_warLayer->m_auraOwners.push_back(*this);
    exchangeAllAuras();
}

void BaseSprite::updateExtraPassiveAttrForDie() {
    std::erase(m_warLayer->m_auraOwners, this);
    exchangeAllAuras();
}

void BaseSprite::updateExtraPassiveAttrForSkill() {
    m_isRemade = true;
    exchangeAuras();
}
