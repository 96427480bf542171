// What a unit is worth, and what passive skills of others add to it.
#include "battle/units/BaseSprite.h"
#include "battle/units/Whole.h"

#include <ranges>

// As it is before any effect: the player's heroes as the player state computes them, all others here.
void BaseSprite::initOwnWarData() {
    if (m_isSummon) {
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

PassiveExtraAttrDataST equipmentSum(const std::vector<AccountEquip_ST>& pieces) {
    PassiveExtraAttrDataST sum;
    const std::map<int, int*> attributes = {
        {4, &sum.physicsAttack}, {5, &sum.magicStrength}, {6, &sum.hp}, {8, &sum.armor}, {9, &sum.magicResist},
        {14, &sum.crit}, {15, &sum.crit}, {16, &sum.evade}};
    for (const AccountEquip_ST& piece : pieces)
        for (size_t i = 0; i < piece.values.kinds.size(); ++i) {
            const auto attribute = attributes.find(piece.values.kinds[i]);
            if (attribute == attributes.end()) continue;
            int& value = *attribute->second;
            value = whole((float(piece.values.values[i]) + float(piece.level) * piece.values.growth[i]) + float(value));
        }
    return sum;
}

}  // namespace

void BaseSprite::initEnemyHeroWarData() {
    const int level = m_heroData.m_level;

    // The card at this level and star count: a hero without quality, equipment or skills.
    AccountHero_ST bare;
    bare.m_cardId = m_cardData.id;
    bare.m_level = level;
    bare.m_star = m_heroData.m_star;
    bare.m_quality = -1;
    const HeroWarData_ST card = account().ComputeHeroWarData(bare);

    const auto quality = rules::qualityRow(m_cardId, m_heroData.m_quality);
    m_warData.cardId = m_cardId;
    m_warData.level = level;
    m_warData.hp = card.hp + quality.hero_add_6;
    m_warData.physicsAttack = card.physicsAttack + quality.hero_add_4;
    m_warData.magicStrength = card.magicStrength + quality.hero_add_5;
    m_warData.armor = card.armor + quality.hero_add_8;
    m_warData.magicResist = card.magicResist + quality.hero_add_9;
    m_warData.crit = card.crit + float(quality.hero_add_14);
    m_warData.evade = card.evade + quality.hero_add_16;
    m_warData.moveSpeed = m_cardData.move_speed;
    m_warData.attackInterval = m_cardData.attact_interval;
    m_warData.hitRate = 1;

    if (m_isUseHeroData) {
        addExtraPassiveAttr(equipmentSum(m_heroData.m_equipList));
    } else if (m_isChangeBody && m_isOurSide) {
        std::vector<AccountEquip_ST> worn;
        for (const int item : m_heroData.m_equip)
            if (item >= 1) worn.push_back(account().getEquipDataWithIntID(item));
        addExtraPassiveAttr(equipmentSum(worn));
    } else {
        addExtraPassiveAttr(monsterSum(m_isBoss * 10 + m_cardData.hero_type, level));
    }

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

void BaseSprite::updateOtherHeroExtraPassiveAttr() {
    m_positionKey = (m_index + 1) * 10 + m_isOurSide;
    for (BaseSprite* unit : living(false))
        if (unit->m_cardId != m_cardId) unit->addExtraPassiveAttr(m_warData.passives[rules::ItsSide]);
    for (BaseSprite* unit : living(true)) unit->subExtraPassiveAttr(m_warData.passives[rules::ItsOpponents]);
    m_warLayer->m_auraOwners.push_back(*this);
}

void BaseSprite::updateExtraPassiveAttrForDie() {
    if (!std::erase_if(m_warLayer->m_auraOwners, [this](BaseSprite* unit) { return unit == this; })) return;
    for (BaseSprite* unit : living(false))
        if (unit->m_cardId != m_cardId) unit->subExtraPassiveAttr(m_warData.passives[rules::ItsSide]);
    for (BaseSprite* unit : living(true)) unit->addExtraPassiveAttr(m_warData.passives[rules::ItsOpponents]);
}

// The auras in force, for a unit whose values were made anew.
void BaseSprite::updateExtraPassiveAttrForSkill() {
    for (BaseSprite* owner : m_warLayer->m_auraOwners) {
        if (!owner) continue;
        if (owner->m_isOurSide == m_isOurSide) addExtraPassiveAttr(owner->m_warData.passives[rules::ItsSide]);
        else subExtraPassiveAttr(owner->m_warData.passives[rules::ItsOpponents]);
    }
}
