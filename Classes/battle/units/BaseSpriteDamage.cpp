// How much a blow hurts. Precision is part of the rules: each step is single, double or whole as it stands here.
#include "battle/units/BaseSprite.h"
#include "battle/units/Whole.h"
#include "config/rules/EffectKind.h"
#include "engine/clock.h"

static int roll() { return int(randomNumber() % 10000); }

// One effect of kind Damage: critical? does it hit? then the blow.
void BaseSprite::skillEffectNomal(const SkillEffect& effect) {
    const HeroWarData_ST& attacker = effect.caster->m_warData;
    int damage = whole(getAttackValue(attacker, effect.row, effect.level));

    const float rate = getBaoJiRate(attacker);
    // The critical roll is made before the hit roll and is spent even if the blow misses. Swapping
    // the two would give other results for the same run of random numbers.
    const bool critical = roll() < whole(rate * 10000);
    // With a rate of 0.5 a blow of 200 becomes 300: a high rate makes criticals both likelier and
    // stronger.
    if (critical) damage = whole(float(damage) * (rate + 1));

    if (!isMingZhong(attacker, effect.skill.id)) return m_bloodBar->showText("shanbi");
    const bool hurt = takeHit(effect.caster, damage, effect.row.skill_demage_type, critical);
    // Immunity or a shield that takes the whole blow makes hurt false, and then even a critical
    // does not push the unit back.
    if (hurt && critical) skillEffect2Repelling(effect);
}

// What every blow, poison and timed blow meets: immunity, then shield and protection, then the flesh.
bool BaseSprite::takeHit(BaseSprite* attacker, int damage, int damageType, bool critical) {
    const bool immune = isNoAttack(damageType);
    // An immune unit's shield is not asked, so it loses nothing to such a blow.
    const int left = immune ? 0 : getOffsetAttackSub(damage);
    if (left != 0) loseBlood(attacker, left, critical);
    else m_bloodBar->showText(!immune ? "shxs" : damageType == 2 ? "fsmy" : "wlmy");
    return left != 0;
}

void BaseSprite::loseBlood(BaseSprite* attacker, int damage, bool critical) {
    m_angerBar->addAngerWhenBeAttack(damage);
    m_bloodBar->attackBloodSub(damage, critical);
    if (m_actionState == Stand) playHitedAction();
    if (m_bloodBar->m_hp <= 0 && attacker && attacker->isFighting()) attacker->m_angerBar->addAngerWhenKill();
}

float BaseSprite::getAttackValue(const HeroWarData_ST& attacker, const tab_skill_effectDataStruct& row,
                                 int level) const {
    const PassiveExtraAttrDataST& pierced = attacker.passives[rules::WhomItStrikes];

    int attack, defence;
    switch (row.skill_demage_type) {
    case 1: attack = attacker.physicsAttack, defence = m_warData.armor - pierced.armor; break;
    case 2: attack = attacker.magicStrength, defence = m_warData.magicResist - pierced.magicResist; break;
    default: return 0;
    }
    // Worked through: base 100, level 2 and upgrade 10 give 120; with factors of 1 and an attack
    // of 80 the force is 200. Against a defence of 100 that is 40000 / (200 + 50) = 160.
    const int base = row.skill_base_damage + level * row.skill_upgrade_effect;
    const int force = std::max(0, whole(row.skill_add_parameter * float(base) + float(attack) * row.self_act_parameter));
    // Widened before multiplying, as the square of a force above 46340 no longer fits an int.
    const float square = float(int64_t(force) * force);
    return float(std::max(0, whole(std::ceil(square / (float(force) + 0.5f * float(defence))))));  // a blow never heals
}

// The one who is hit brings the chance: its own rate counts for it, the attacker's against it.
float BaseSprite::getBaoJiRate(const HeroWarData_ST& attacker) const {
    // Own crit 100 against an attacker with crit 50 and level 50 gives 100 / (50 + 150 + 50) =
    // 0.4.
    return m_warData.crit / (attacker.crit + (1.5f * m_warData.crit + float(attacker.level)));
}

bool BaseSprite::isMingZhong(const HeroWarData_ST& attacker, int skillId) const {
    if (!canMiss(skillId)) return true;
    const float own = float(attacker.evade), its = float(m_warData.evade);
    return roll() < whole((1 + own / (-3 * (own + its + 1))) * attacker.hitRate * 10000);
}

bool BaseSprite::isPlaySkillEffect(int probability, int baseLevel) const {
    if (probability == 10000) return true;
    if (probability == -1) probability = whole(10000 / ((m_warData.level - baseLevel) * 0.3 + 1));
    return roll() <= probability;
}

bool BaseSprite::isNoAttack(int damageType) const {
    switch (damageType) {
    case 1: return m_skillEffectState[NoPhysicalDamage] || m_skillEffectState[NeverPhysicalDamage];
    case 2: return m_skillEffectState[NoMagicDamage] || m_skillEffectState[NeverMagicDamage];
    default: return false;
    }
}

int BaseSprite::getOffsetAttackSub(int damage) {
    if (m_shieldValue > 0) {
        // A shield of 30 against 100 breaks and lets 70 through. Only that rest is softened by
        // LessDamage: a factor of 0.5 leaves 35.
        const int absorbed = std::min(m_shieldValue, damage);
        if (m_shieldValue < damage) m_pictures.removeBuffArmOnBody();  // it breaks
        m_shieldValue -= absorbed;
        damage -= absorbed;
    }
    return m_skillEffectState[LessDamage] ? whole(float(damage) * m_subAttackFactor) : damage;
}
