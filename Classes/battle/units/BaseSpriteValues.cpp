// What a unit is worth, and what passive skills of others add to it.
#include "battle/units/BaseSprite.h"
#include "battle/units/Whole.h"

#include <ranges>

// Speed, attack interval and the stored passives stay as they are.
static void addTo(HeroWarData_ST& values, const PassiveExtraAttrDataST& more) {
    values.hp += more.hp;
    values.physicsAttack += more.physicsAttack;
    values.armor += more.armor;
    values.magicStrength += more.magicStrength;
    values.magicResist += more.magicResist;
    values.crit += float(more.crit);
    values.evade += more.evade;
}

// --- In force

// Who rose again or changed its body has the auras of its like, too.
void BaseSprite::reckonValues() {
    // The result is built afresh from m_ownData, so calling again adds nothing twice. Auras from
    // its own card are passed over, since for units reckoned in this file addPassiveSkills has
    // already put the ItsSide share into m_ownData; a remade unit takes them nonetheless.
    // Opponents' auras count with -1.
    PassiveExtraAttrDataST auras;
    for (BaseSprite* owner : m_warLayer->m_auraOwners) {
        if (!owner) continue;
        const auto& passives = owner->m_ownData.passives;
        if (owner->m_isOurSide != m_isOurSide) auras.add(passives[rules::ItsOpponents], -1);
        else if (owner->m_cardId != m_cardId || m_isRemade) auras.add(passives[rules::ItsSide]);
    }
    m_warData = m_ownData;
    // Auras first, then shares: 100 attack, an aura of 20 and a share of 0.5 make 180, not 170.
    addTo(m_warData, auras);
    for (const auto& [kind, change] : m_valueChanges) change.applyTo(m_warData);
}

static void grow(int& value, float share) { value = whole(float(value) + float(value) * share); }
static void grow(float& value, float share) { value += value * share; }
void BaseSprite::ValueChange::applyTo(HeroWarData_ST& values) const {
    // The variant holds a pointer to an int or a float member, and the matching grow is chosen by
    // its type. A share of -0.25 turns 100 into 75.
    std::visit([&](auto changed) { grow(values.*changed, share); }, value);
}

// Also those who are only out of the fight for a while.
void BaseSprite::reckonAllValues() const {
    for (const Units& side : {m_warLayer->getOurHeroVector(), m_warLayer->getEnemyHeroVector()})
        for (BaseSprite* unit : side)
            if (unit) unit->reckonValues();
}

// From now on its passive skills reach others, for as long as it lives.
void BaseSprite::updateOtherHeroExtraPassiveAttr() {
    // Index 3 gives 41 on the own side and 40 on the other, so the two sides never share a key.
    m_positionKey = (m_index + 1) * 10 + m_isOurSide;
    m_isRemade = false;
    const auto passives = rules::passiveEffects(m_cardId, m_heroData.m_quality);
    // Each call with such passives enters the unit once more, and reckonValues counts each entry,
    // so call this once for each time the unit appears. The entry must precede reckonAllValues, or
    // the others miss the new auras.
    if (!passives[rules::ItsSide].empty() || !passives[rules::ItsOpponents].empty()) m_warLayer->m_auraOwners.push_back(*this);
    reckonAllValues();
}

Units BaseSprite::living(bool opponents) const {
    // An own unit asking for its side and an opponent asking for its opponents both get our
    // heroes.
    return m_isOurSide != opponents ? m_warLayer->getOurHeroVectorNoSpace() : m_warLayer->getEnemyHeroVectorNoSpace();
}

// --- Its own: the player's heroes as the player state computes them, all others here

void BaseSprite::initOwnWarData() {
    // A summon that has changed its body goes the full way through initEnemyHeroWarData instead.
    if (m_isSummon && !m_isChangeBody) {
        m_ownData = {.hp = m_summonHp};
        m_ownData.moveSpeed = m_cardData.move_speed;
        m_ownData.attackInterval = m_cardData.attact_interval;
        if (m_summonAttrType == 1) m_ownData.physicsAttack = m_summonAttrValue;
        if (m_summonAttrType == 2) m_ownData.magicStrength = m_summonAttrValue;
    } else if (m_isOurSide && !m_isChangeBody && !m_isUseHeroData && !isScripted()) {
        m_ownData = account().getHeroWarDataWithID(m_cardId);
    } else {
        initEnemyHeroWarData();
    }
    reckonValues();
}

namespace {

// How much a monster gains with each level, by its level.
float stageFactor(const tab_monster_additionDataStruct& row, int level) {
    // The bounds are inclusive: level 25 takes stage10, level 26 takes stage3. Beyond 100 the
    // factor is 0, which leaves the base value alone.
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
        // Kind 12 reads rows 410121 to 410127. At level 11, with a stage1 of 2 and a base_value of
        // 50, a row adds 10 * 2 + 50 = 70.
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
    // m_ownData is replaced whole below, so the passives are carried over; after a change of body
    // addPassiveSkills does not run to reckon them anew.
    values.passives = m_ownData.passives;
    m_ownData = values;

    const auto quality = rules::qualityRow(m_cardId, m_heroData.m_quality);
    addTo(m_ownData, {quality.hero_add_4, quality.hero_add_8, quality.hero_add_5, quality.hero_add_9, quality.hero_add_6,
                      quality.hero_add_14, quality.hero_add_16});
    const bool isMonster = !m_isUseHeroData && !(m_isChangeBody && m_isOurSide);
    // A boss of hero_type 2 gives kind 12.
    if (isMonster) addTo(m_ownData, monsterSum(m_isBoss * 10 + m_cardData.hero_type, level));

    const auto& stage = m_warLayer->m_checkpointData;
    // Comes before addPassiveSkills, so the ratios do not scale what the passives add. 1000 hp
    // with a ratio of 1.5 and a progress of 2 become 3000; the attack values take their ratio
    // without the progress.
    if (!m_isOurSide && !m_isSummon && m_warLayer->m_warType == StageWar) {
        const float blood = m_isBoss ? stage.checkpoint_boss_hp_ratio : stage.checkpoint_hp_ratio;
        const float act = m_isBoss ? stage.checkpoint_boss_act_ratio : stage.checkpoint_act_ratio;
        m_ownData.hp = whole(float(m_ownData.hp) * (blood * float(stage.checkpoint_progress)));
        m_ownData.physicsAttack = whole(act * float(m_ownData.physicsAttack));
        m_ownData.magicStrength = whole(act * float(m_ownData.magicStrength));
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
        m_ownData.passives[group] = rules::sumOf(groups[group], levels);
    // ItsOpponents is left out: it is only stored, for reckonValues to charge to the other side.
    for (const auto group : {rules::Itself, rules::ItsSide}) addTo(m_ownData, m_ownData.passives[group]);
}
