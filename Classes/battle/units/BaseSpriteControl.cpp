// Effects that take control of a unit. Only one of them holds it at a time; silence goes with all.
#include "battle/units/BaseSprite.h"
#include "battle/units/Whole.h"
#include "config/rules/EffectKind.h"
#include "engine/clock.h"

// How a control begins: what held the unit before lets go, a cast is lost, and it stops where it is, whatever the player
// has told it.
bool BaseSprite::seize() {
    for (int kind : {Stun, Freeze, Fear, Petrify}) m_skillEffectState.lift(kind);
    const bool castLost = m_attackState == Casting;
    if (castLost) m_bloodBar->showText("jinengdd");
    m_attackState = Waiting;
    stopCurAction();
    endOrder();
    removeSkillExtra();
    m_isCanAction = false;
    if (castLost) endCutIn();
    return castLost;
}

bool BaseSprite::breakSkillActionForSkill() {
    if (m_attackState != Casting) return false;
    seize();
    m_isCanAction = true;
    playHitedAction();
    return true;
}

void BaseSprite::skillEffect1Dizziness(const SkillEffect& effect) {
    if (m_attackState == Landed) return;
    seize() ? playHitedAction() : playStandAction();
    lay(effect, EffectStates::Harm, {.undo = [this] { m_isCanAction = true; }, .freed = [this] { frameAttackEnd(); }});
}

// It walks and strikes on, but has no anger skill.
void BaseSprite::skillEffect5Silence(const SkillEffect& effect) {
    if (m_attackState == Landed) return;
    if (breakSkillActionForSkill()) frameAttackEnd();
    lay(effect, EffectStates::Harm);
}

// Frozen, or turned to stone and grey: its figure stops in the middle of a movement.
void BaseSprite::skillEffect34Ice(const SkillEffect& effect) {
    if (m_attackState == Landed) return;
    seize();
    m_isRunning = false;
    m_isPauseState = m_armature->paused = true;
    m_armature->grey = effect.row.skill_effect_type == Petrify;
    const auto thaw = [this] {
        m_isPauseState = m_armature->paused = m_armature->grey = false;
        m_isCanAction = true;
    };
    lay(effect, EffectStates::Harm, {.undo = thaw, .freed = [this] { frameAttackEnd(); }});
}

// Runs about, a new way every half second.
void BaseSprite::skillEffect35Frightened(const SkillEffect& effect) {
    if (m_attackState == Landed) return;
    seize();
    constexpr float step = 0.5f;
    const int steps = whole(std::ceil(effect.seconds() / step));
    const auto calm = [this] {
        cancel(&BaseSprite::updateFrightened);
        m_isCanAction = true;
    };
    Figure* const picture = m_pictures.playBuff(effect.row, effect.seconds());
    m_skillEffectState.lay(Fear, EffectStates::Harm, float(steps) * step,
                           {.undo = calm, .freed = [this] { frameAttackEnd(0); }, .picture = picture});
    updateFrightened(step);
    every(step, &BaseSprite::updateFrightened);
}

void BaseSprite::updateFrightened(float seconds) {
    const float way = float(m_warData.moveSpeed) * seconds;
    m_moveToPoint = position;
    for (int tries = 0; tries < 51; ++tries) {
        const float angle = float(randomNumber() % 6 + 1) / 3 * float(M_PI);
        const Point there = position + Point{std::cos(angle), std::sin(angle)} * way;
        if (!m_warRect.contains(there)) continue;
        m_moveToPoint = there;
        break;
    }
    face(m_moveToPoint.x > position.x);
    playRunAction();
}

// Gone from the field for a time. Effects still reach it; who runs after it turns to others.
void BaseSprite::skillEffect39Fetter(const SkillEffect& effect) {
    if (m_attackState == Landed) return;
    seize() ? playHitedAction() : playStandAction();
    const bool longer = m_skillEffectState[Banishment];
    for (BaseSprite* unit : living(true))
        if (unit->m_actionState == Run && unit->m_attackTarget == this) unit->onEnemyDie({}, nullptr);
    m_isDie = true;
    m_armature->visible = false;
    if (longer) return m_skillEffectState.prolong(Banishment, effect.seconds());
    const auto comesBack = [this] {
        m_isDie = false;
        m_isCanAction = m_armature->visible = true;
    };
    lay(effect, EffectStates::Harm, {.undo = comesBack, .freed = [this] { frameAttackEnd(); }});
}
