// Every effect that a skill can have on a unit. Damage and controls have files of their own.
#include "app/TimeUtil.h"
#include "battle/units/BaseSprite.h"
#include "battle/units/skills/SkillActionManger.h"
#include "battle/units/Whole.h"
#include "config/rules/EffectKind.h"

// Applies one row of the effect table to this unit: skillEffect reads the row, lets effects other
// than damage fail against a unit of higher level and sends the rest by kind to their methods.
// Lasting effects are mostly kept in m_skillEffectState, with an undo and a picture beside the
// value, so that running out and being cleaned away take the same road back. Playing dead and
// fighting as another card run on timers instead, which are cancelled when the state ends early. A
// unit with m_isDie set is passed over unless it is banished.
void BaseSprite::skillEffect(BaseSprite* caster, int effectId, int level,
                             const tab_skill_visual_effectDataStruct& skill, Point place, int damageTotal) {
    if (m_isDie && !m_skillEffectState[Banishment]) return;
    const auto row = tables().getConfigtab_skill_effectDataST(effectId);
    // Lives only as long as this call. Methods whose steps run later copy the damage, the type and
    // a Link to the caster into their closures.
    const SkillEffect effect{caster, row, level, skill, place, damageTotal};
    const int kind = row.skill_effect_type, strength = level + skill.level_demand;
    // A cast of level 3 with a demand of 10 has strength 13: units up to level 13 cannot resist
    // it, from level 14 on the row's probability is rolled. Damage is exempt because it has its
    // own hit roll.
    const bool mayFail = kind != Damage && m_warData.level > strength;
    if (mayFail && !isPlaySkillEffect(row.skill_effect_probability, strength)) return;

    switch (kind) {
    case Damage:              return skillEffectNomal(effect);
    case KnockBack:           return skillEffect2Repelling(effect);
    case Execute:             return skillEffect10PhysicalBaoJi(effect);
    case LifeSteal:           return skillEffect18Hemophagia(effect);
    case Purify:              return m_skillEffectState.freeFromHarms();
    case Summon:              return skillEffect41Summon(effect);
    case Relive:              return skillEffect42Relive(effect);
    case ChangeBody:          return skillEffect43ChangeBody(effect);
    case Teleport:            position = place; return;

    case Poison:              return skillEffect3Poison(effect);
    case Heal:                return skillEffect9Life(effect);
    case TimedBlows:          return skillEffect44TimeAttack(effect);

    case Evade:               return change(effect, &HeroWarData_ST::evade);
    case HitRate:             return change(effect, &HeroWarData_ST::hitRate);
    case MagicResist:         return change(effect, &HeroWarData_ST::magicResist, "jiafang", "jianfang");
    case Armour:              return change(effect, &HeroWarData_ST::armor, "jiafang", "jianfang");
    case PhysicalAttack:      return change(effect, &HeroWarData_ST::physicsAttack, "jiagong", "jiangong");
    case MagicStrength:       return change(effect, &HeroWarData_ST::magicStrength, "jiagong", "jiangong");
    case MoveSpeed:           return change(effect, &HeroWarData_ST::moveSpeed, "jiasu", "jiansu");
    case AttackSpeed:         return change(effect, &HeroWarData_ST::attackInterval);

    case NoPhysicalDamage:
    case NoMagicDamage:       return lay(effect, EffectStates::Benefit);
    case LessDamage:          return skillEffect31SubAttack(effect);
    case Shield:              return skillEffect32SaintShield(effect);
    case NeverMagicDamage:
    case NeverPhysicalDamage: return neverHarmed(effect);

    case Stun:                return skillEffect1Dizziness(effect);
    case Silence:             return skillEffect5Silence(effect);
    case Freeze:
    case Petrify:             return skillEffect34Ice(effect);
    case Fear:                return skillEffect35Frightened(effect);
    case Banishment:          return skillEffect39Fetter(effect);
    }
}

// --- For a time

// Lays an effect that lasts for its row's time, with its picture.
void BaseSprite::lay(const SkillEffect& effect, int value, EffectEnds ends) {
    m_skillEffectState.lift(effect.row.skill_effect_type);  // and the picture of the last time
    ends.picture = m_pictures.playBuff(effect.row, effect.seconds());
    m_skillEffectState.lay(effect.row.skill_effect_type, value, effect.seconds(), std::move(ends));
}

// A value of the unit goes up or down by a share of itself. Laid again it starts from the old value: nothing adds up.
// Only rows that are neither benefit nor harm do: they lower the value, and their state says nothing of it.
void BaseSprite::change(const SkillEffect& effect, WarValue value, const char* up, const char* down) {
    const auto& row = effect.row;
    const int kind = row.skill_effect_type;
    const bool benefit = row.skill_sub_type == 4, harm = row.skill_sub_type == 3;
    // A row that is neither benefit nor harm passes on the value the state has now, so it does not
    // turn a standing benefit into a harm or the other way round.
    const int state = benefit ? EffectStates::Benefit : harm ? EffectStates::Harm : m_skillEffectState[kind];
    if (const char* word = benefit ? up : harm ? down : nullptr) m_bloodBar->showText(word);
    // The undo erases the entry of this kind, so the new entry may be written only after lay has
    // lifted the old state. The other way round the new change would be wiped out at once.
    lay(effect, state, {.undo = [this, kind] {
        m_valueChanges.erase(kind);
        reckonValues();
    }});
    // Where the lift has undone the earlier change, nothing is found here. An entry that is still
    // there is worked into m_ownData before the new one takes its place.
    if (const auto stays = m_valueChanges.extract(kind)) stays.mapped().applyTo(m_ownData);
    // A benefit of 0.2 is entered as 0.2 for armour but as -0.2 for the attack interval; a harm
    // has the signs the other way round.
    const bool grows = benefit != (kind == AttackSpeed);  // a faster attack has a shorter interval
    m_valueChanges[kind] = {value, grows ? row.self_act_parameter : -row.self_act_parameter};
    reckonValues();
}

void BaseSprite::skillEffect31SubAttack(const SkillEffect& effect) {
    // A parameter of 0.25 gives a factor of 0.75, so getOffsetAttackSub turns 100 into 75. The
    // factor is not reset afterwards: the LessDamage state alone decides whether it counts.
    m_subAttackFactor = 1 - effect.row.self_act_parameter;
    m_bloodBar->showText("jiangshang");
    lay(effect, EffectStates::Benefit);
}

// As large as a blow of the same row would be against this unit.
void BaseSprite::skillEffect32SaintShield(const SkillEffect& effect) {
    m_bloodBar->showText("hudun");
    lay(effect, EffectStates::Benefit, {.undo = [this] { m_shieldValue = 0; }});
    // Set after lay, which first lifts an earlier shield, and that one's undo sets m_shieldValue
    // to 0.
    m_shieldValue = whole(getAttackValue(effect.caster->m_warData, effect.row, effect.level));
}

// Until all states are lifted. The picture stays as long.
void BaseSprite::neverHarmed(const SkillEffect& effect) {
    // A state apart from the timed NoMagicDamage and NoPhysicalDamage. isNoAttack accepts either,
    // so the end of the timed one does not end this protection.
    m_skillEffectState.lay(effect.row.skill_effect_type, EffectStates::Benefit, EffectStates::untilLifted,
                           {.picture = m_pictures.hang(effect.row.specil_effect_resource, m_armature->position)});
}

// --- At intervals

// The first step now, then one each interval: as many as fit into the time, but two at least.
void BaseSprite::repeat(const SkillEffect& effect, int value, std::function<void()> step) {
    const float interval = float(effect.row.skill_effect_interval) / 1000;
    // The row counts in milliseconds: 500 becomes 0.5, and 3 seconds then hold 6 steps. Without an
    // interval the count is 1, which also avoids a division by zero.
    const int times = interval > 0 ? whole(effect.seconds() / interval) : 1;
    // The state is asked after the step because the step itself may kill the unit, and a dead unit
    // must get no further ones.
    const auto goesOn = [this, step] {
        step();
        return isFighting();
    };
    m_skillEffectState.lift(effect.row.skill_effect_type);
    m_skillEffectState.repeat(effect.row.skill_effect_type, value, times, interval, goesOn,
                              {.picture = m_pictures.playBuff(effect.row, effect.seconds())});
}

void BaseSprite::skillEffect3Poison(const SkillEffect& effect) {
    // Reckoned once, when the poison is laid: later changes of attack or armour do not alter it.
    // Immunity and shield are still met at each step, through takeHit.
    const int damage = whole(getAttackValue(effect.caster->m_warData, effect.row, effect.level));
    // The caster is held by a Link, as it may be gone before the last step. loseBlood accepts a
    // null attacker and then gives nobody anger for the kill.
    repeat(effect, EffectStates::Harm,
           [this, damage, caster = Link(effect.caster), type = effect.row.skill_demage_type] {
               takeHit(caster, damage, type, false);
           });
}

void BaseSprite::skillEffect9Life(const SkillEffect& effect) {
    constexpr int atOnce = 1;
    const auto& row = effect.row;
    // Nothing is healed yet. The row is put aside, and rise uses it when the unit comes back.
    if (effect.skill.id == Revival) {
        m_reliveLifeData = row;
        return;
    }
    const HeroWarData_ST& healer = effect.caster->m_warData;
    const int strength = row.skill_demage_type == 1 ? healer.physicsAttack : healer.magicStrength;
    const int base = row.skill_base_damage + effect.level * row.skill_upgrade_effect;
    // Base 50, level 3 and upgrade 10 make 80; with a factor of 1 and half of a strength of 200
    // the heal is 180. Unlike a blow it is not lessened by any defence.
    const int heal = whole(row.skill_add_parameter * float(base) + float(strength) * row.self_act_parameter);
    const auto healed = [this, heal] { m_bloodBar->addBloodValue(heal); };
    if (row.skill_main_type != atOnce) return repeat(effect, EffectStates::Benefit, healed);
    m_pictures.playBuff(effect.row, 1);
    healed();
}

// Blows on the "attackStart" events of a figure that hangs on the unit. Without a figure there are none.
void BaseSprite::skillEffect44TimeAttack(const SkillEffect& effect) {
    m_skillEffectState.lift(TimedBlows);
    Figure* const blows = m_pictures.hang(effect.row.specil_effect_resource, m_middlePoint);
    m_skillEffectState.lay(TimedBlows, EffectStates::Harm, EffectStates::untilLifted, {.picture = blows});
    if (!blows) return;
    const int damage = whole(getAttackValue(effect.caster->m_warData, effect.row, effect.level));
    // Time and interval give only the number of blows: 4 seconds at 500 ms make 8. When they fall
    // is up to the figure's events.
    const int times = whole(effect.seconds() / (float(effect.row.skill_effect_interval) / 1000));
    blows->onEvent = [this, damage, left = times, caster = Link(effect.caster),
                      type = effect.row.skill_demage_type](const Figure::Event& event) mutable {
        if (event.name != "attackStart") return;
        // A caster that is still there but no longer fights ends the blows. One that is gone
        // altogether does not.
        if (left < 1 || (caster && !caster->isFighting())) return m_skillEffectState.lift(TimedBlows);
        takeHit(caster, damage, type, false);
        // takeHit may have killed the unit, and the cleaning may have taken the figure off. The
        // fade runs only on a figure that still has a parent.
        if (--left < 1 && event.figure.parent())
            event.figure.run(opacityTo(0, 0.5f), [this] { m_skillEffectState.lift(TimedBlows); });
    };
}

// --- At once

// Takes half of the blood that is left, of the last 30 percent all. Nothing softens it.
void BaseSprite::skillEffect10PhysicalBaoJi(const SkillEffect& effect) {
    const int hp = m_bloodBar->m_hp;
    // Goes straight to loseBlood, past the immunity and shield in takeHit. With 400 of 1000 left
    // the unit loses 200; with 250 left, which is 25 percent, it loses all 250.
    loseBlood(effect.caster, whole(m_bloodBar->fraction() * 100) <= 30 ? hp : whole(float(hp) * 0.5f), true);
}

void BaseSprite::skillEffect18Hemophagia(const SkillEffect& effect) {
    if (effect.damageTotal == 0) return;
    m_pictures.playBuff(effect.row, effect.seconds());
    m_bloodBar->addBloodValue(whole(float(effect.damageTotal) * effect.row.self_act_parameter));
}

void BaseSprite::skillEffect41Summon(const SkillEffect& effect) {
    const auto& row = effect.row;
    // Must be set before the summon appears: in warStart the new unit finds its owner by comparing
    // this number with its own card. The brood mother goes round four cards in turn.
    m_summonCardId = m_resId == BroodMother ? brood[m_summonTurn++ % 4] : row.skill_buff_position;

    // For a summon this text column holds a number: "1.5" with a strength of 200 gives an attack
    // of 300. Text without a number reads as 0.
    const float factor = std::strtof(row.specil_effect_resource.c_str(), nullptr);
    const int type = row.skill_demage_type;
    const int strength = type == 1 ? m_warData.physicsAttack : type == 2 ? m_warData.magicStrength : 0;
    const int hp = whole(getAttackValue(effect.caster->m_warData, row, effect.level));
    m_warLayer->initSummonHero(m_summonCardId, m_isOurSide, effect.seconds(), type, whole(factor * float(strength)), hp,
                               effect.position, effect.level);
}

// Plays dead and comes back when the time is up.
void BaseSprite::skillEffect42Relive(const SkillEffect& effect) {
    m_isRemade = true;
    cleanUnusualState(true);
    m_pictures.playBuff(effect.row, effect.seconds());
    playDieAction();
    m_isDie = true;
    // Set only after the cleaning above, which would otherwise make the unit rise at once. While
    // it holds, the "dieEnd" event does not lead to dieActionEnd, so the unit stays in the layer.
    m_reliveState = PlaysDead;
    m_reliveLevel = effect.level;
    m_reliveAnimation = effect.skill.skill_animation_resource;
    after(effect.seconds(), &BaseSprite::removeRelive);
}
// The regular return, when the time is up. cleanUnusualState calls rise alone, which brings the
// unit back without the animation and without a new search.
void BaseSprite::removeRelive() {
    rise();
    m_armature->play(m_reliveAnimation);
    frameAttackEnd();
}
void BaseSprite::rise() {
    // An early return through cleanUnusualState would otherwise leave the timer running and heal
    // the unit a second time.
    cancel(&BaseSprite::removeRelive);
    m_isDie = false;
    m_reliveState = HasRisen;
    skillEffect9Life({this, m_reliveLifeData, m_reliveLevel, {}, {}, 0});
}

// Fights as another card for a time, with that card's figure, values, range and its own skill in slot 6.
void BaseSprite::skillEffect43ChangeBody(const SkillEffect& effect) {
    cleanUnusualState(false);  // an earlier change, too
    const int card = effect.row.skill_base_damage;
    // The cleaning above has put the unit's own figure back. Without it a second change would
    // store the borrowed figure here and lose the real one.
    m_originalArmature = m_armature;
    m_armature->visible = false;
    m_armature->stopPlaying();  // the end of its cast says nothing about the new one
    m_armature = makeFigure(tables().getConfigtab_card_attribute_sysDataST(card).hero_resources);
    play(Stand, "Stand");
    initChangeBodyData(card);
    frameAttackEnd();
    after(effect.seconds(), &BaseSprite::removeChangeBody);
}

void BaseSprite::removeChangeBody() {
    stopCurAction();
    if (Figure* burst = m_pictures.hang(m_skillDatas[0].skill_hit_resource, m_middlePoint)) {
        burst->z = 10;
        // The burst belongs to no state that could take it away, so it leaves by itself when its
        // movement ends.
        burst->onEvent = [](const Figure::Event& event) { if (event.name == "attackEnd") event.figure.leave(); };
    }
    // The change back happens in here, through cleanChangeBody. The target is dropped as well,
    // which is why frameAttackEnd then starts a new search.
    cleanUnusualState(false);
    frameAttackEnd();
}

void BaseSprite::cleanChangeBody() {
    if (!m_isChangeBody) return;
    // The change may end early, by death or another cleaning. A timer left running would then cut
    // short a later change.
    cancel(&BaseSprite::removeChangeBody);
    m_armature->leave();
    m_armature = m_originalArmature;
    m_armature->visible = true;
    m_armature->scale = m_scale;
    if (isFighting()) play(Stand, "Stand");
    initChangeBodyData(m_cardId);
}

void BaseSprite::initChangeBodyData(int cardId) {
    // Settled first, because changeAttackRange below reads it to choose slot 6 or slot 1. Called
    // with the unit's own card, this method is the way back.
    m_isChangeBody = cardId != m_cardId;
    m_isRemade = true;
    m_cardData = tables().getConfigtab_card_attribute_sysDataST(cardId);
    initOwnWarData();
    initAllPoint();
    changeAttackRange();
    turnRound(m_isFaceRight);  // the other art may look the other way
    m_bloodBar->setMaximum(m_warData.hp);
}

// Away from the blow, shortened until it ends inside the battlefield.
void BaseSprite::skillEffect2Repelling(const SkillEffect& effect) {
    // frameAttackStart sets Landed once a skill other than the plain attack has struck. Until the
    // unit waits again it cannot be pushed.
    if (m_attackState == Landed) return;
    const int kind = effect.row.skill_effect_type;
    // A real push breaks a cast; the small one from a critical hit does not.
    if (kind != Damage && breakSkillActionForSkill()) frameAttackEnd();
    float distance = kind == KnockBack ? float(effect.row.skill_base_damage) : 20;  // 20: from a critical hit

    const int64_t now = TimeUtil::getCurrentTime();
    // Close behind another push only a longer one counts: after 100, a push of 80 is dropped and
    // one of 150 goes through. Landing sets the last distance to 0, so the next push is free
    // again.
    if (int(distance) <= m_lastRepelDistance && now - m_lastRepelTime < 50) return;
    m_lastRepelTime = now;
    m_lastRepelDistance = int(distance);
    // Laid before the new movement starts. If an older push is undone here, stopTagged meets only
    // the old movement.
    m_skillEffectState.lay(KnockBack, EffectStates::Harm, EffectStates::untilLifted,
                           {.undo = [this] { stopTagged(KnockedBack); }});

    Point away = (position - effect.position).unit();
    // Both on the same spot give no direction, so (0, 1) is taken. The distance then shrinks in
    // tens: 25 tries 25, 15 and 5, and ends at -5 if none of them fits.
    if (away == Point()) away = {0, 1};
    while (distance >= 0 && !m_warRect.contains(position + away * distance)) distance -= 10;
    const bool room = distance >= 0, leap = effect.skill.id == LeapA || effect.skill.id == LeapB;
    const Point way = room ? away * distance : Point();
    // 700 units a second: a way of 140 takes 0.2 seconds, and a leap over it twice as long.
    const float seconds = room ? distance / 700 : 0.25f;

    const Action lands = [this] {
        m_lastRepelDistance = 0;
        m_skillEffectState.lift(KnockBack);
    };
    if (effect.skill.id == HopInPlace) runTagged(KnockedBack, hopBy({}, 100, 1, 0.5f), lands);
    else if (leap) runTagged(KnockedBack, hopBy(way, 110, 1, 2 * seconds), lands);
    else if (room) runTagged(KnockedBack, goBy(way, seconds), lands);  // without room the state stays
}
