// The fight loop: search, pursue, attack, wait, search again. The figure's frame events drive it.
#include "app/hash.h"
#include "battle/scene/AStarMap6SideManger.h"
#include "battle/scene/Box2dWordManger.h"
#include "battle/units/BaseSprite.h"
#include "battle/units/skills/SkillAction.h"
#include "battle/units/skills/SkillActionManger.h"
#include "engine/sound.h"

// --- Start and end

void BaseSprite::warStart() {
    m_order = {};
    if (m_isOurSide && m_warLayer->m_isBossFromTop) boundField(690);
    initBox2dBodyWithAttackRange();

    if (m_isSummon) {
        for (BaseSprite* unit : living(false)) {
            // A summon belongs to the first unit that has called its card, and falls with it
            // through onSummonOwnerDie. If none is found it fights on its own. Either way it skips
            // the stage skill and the walk to the line.
            if (unit->m_summonCardId != m_cardId) continue;
            m_summonOwner = unit;
            unit->registerBloodEmptyEventListen(this, &BaseSprite::onSummonOwnerDie);
            break;
        }
        return warStartCallBack();
    }
    updateOtherHeroExtraPassiveAttr();
    castStageSkill();
    comeIn();
}

// To the line where its fight begins. The large boss stays there.
void BaseSprite::comeIn() {
    m_isCanAction = false;
    // Ordinary units keep their column and only change their height.
    const Point line = m_resId == LargeBoss ? Point{360, 1150} : Point{position.x, m_isOurSide ? 160.f : 1120.f};
    moveToPosition(line, {this, &BaseSprite::warStartCallBack});
}

// Some stages give each monster a skill that it casts once.
void BaseSprite::castStageSkill() {
    const int skill = m_warLayer->m_checkpointData.checkpoint_special_skill;
    // Only the other side in a stage war casts it, and a number below 1 means that the stage has
    // none.
    if (m_isOurSide || m_warLayer->m_warType != StageWar || skill < 1) return;
    SkillActionManger::loadSkill(skill);
    SkillAction* const action = SkillAction::createWithID(skill);
    action->setSkillData(this, m_warLayer, 0);
    action->runSkill(m_attackTarget);
}

void BaseSprite::warStartCallBack() {
    // The speed is also a mark: findAttackTarget sends a large boss whose own speed is above 0
    // back on its way, and 0 says that it has arrived. It is set in m_ownData so that a later
    // reckoning keeps it.
    if (m_resId == LargeBoss) m_ownData.moveSpeed = 0, reckonValues();
    if (m_angerBar->isFull()) showSkillBtnUsed();
    moveToCallBack();
}

void BaseSprite::fightFromHere() {
    initBox2dBodyWithAttackRange();
    m_isWarEnd = false;
    m_isCanAction = true;
    if (m_resId == LargeBoss) m_ownData.moveSpeed = 0, reckonValues();
}

void BaseSprite::warEnd() {
    // A unit that plays dead is let through, as the cleaning below makes it rise.
    if (m_isWarEnd || (!isFighting() && m_reliveState != PlaysDead)) return;
    const bool busy = m_actionState == AttackPlaying || m_actionState == Magic || m_isSummon;
    // Leaves m_isWarEnd unset, so a later call can still end the fight for a unit that was in the
    // middle of an attack. A paused unit is not waited for.
    if (busy && !m_isPauseState) return;
    m_isWarEnd = true;
    cleanUnusualState(false);
    if (m_isOurSide) playCharcterAction();
    else playStandAction();
}

void BaseSprite::playStandActionWhenWarEnd() {
    playStandAction();
    cancel(&BaseSprite::findAttackTarget);
}

// --- Target

void BaseSprite::standAndSearch(int ms) {
    playStandAction();
    m_attackState = Waiting;
    // The timer repeats, but findAttackTarget cancels it first thing, so each wait leads to one
    // search. A unit on hold gets no timer and stays where it is.
    if (!m_isHold) every(float(ms) / 1000, &BaseSprite::findAttackTarget);
}

void BaseSprite::findAttackTarget() {
    cancel(&BaseSprite::findAttackTarget);
    if (isWarOver()) return;
    if (m_resId == LargeBoss && m_ownData.moveSpeed > 0) return comeIn();  // something has stopped it on the way
    // A target chosen by order is kept as long as it is valid; only without one does the search
    // below take the nearest.
    if (m_order.m_isTouchTarget && hasTarget()) return pursueAttack();
    endOrder();
    m_order.m_isTouchTarget = false;

    BaseSprite* nearest = nullptr;
    bool anyone = false;
    for (BaseSprite* unit : m_isOurSide ? m_warLayer->getEnemyHeroVector() : m_warLayer->getOurHeroVector()) {
        // Tells a side with units of which none can be fought now, for instance one that plays
        // dead, from a side with no units left. Only the first is worth another search later.
        anyone = anyone || unit;
        if (!unit || !unit->isFighting()) continue;
        if (!nearest || position.distance(unit->position) < position.distance(nearest->position)) nearest = unit;
    }
    if (nearest) lockAttackTarget(nearest);
    else if (anyone) standAndSearch(m_warData.attackInterval);
}

void BaseSprite::stopCurAction() {
    cancel(&BaseSprite::findAttackTarget);
    stopTagged(Walk);
    if (m_isDash) removeSkillExtra();  // the dash ends with its way
    m_armature->stopActions();
    m_armature->scale = m_scale;
    removeTargetFixture();
    m_isChasing = false;
}

void BaseSprite::lockAttackTarget(BaseSprite* unit) {
    if (isWarOver()) return;
    // The same valid target does not break off what the unit is doing. A new one does, and the old
    // target loses this unit's mark first.
    if (m_attackTarget != unit || !hasTarget()) {
        stopCurAction();
        m_attackTarget = unit;
    }
    pursueAttack();
}

void BaseSprite::unLockAttackTarget() {
    // Must come before the target is cleared: removeTargetFixture reaches the mark through
    // m_attackTarget.
    stopCurAction();
    m_attackTarget = {};
}

void BaseSprite::onEnemyDie(const std::string&, Object*) {
    if (!isFighting()) return;
    endOrder();
    removeTargetFixture();
    m_attackTarget = {};
    m_order.m_isTouchTarget = m_isChasing = false;
    if (m_isCanAction && (m_actionState == Stand || m_actionState == Run)) frameAttackEnd();  // else the end of what it does
}

// --- Pursuit

void BaseSprite::pursueAttack() {
    if (!hasTarget()) {
        m_attackTarget = {};
        return findAttackTarget();
    }
    constexpr float reach = AStarMap6SideManger::cellWidth;
    // A range of 2 reaches two cell widths from the target's point. Within it the unit attacks
    // from where it is; beyond it, it gives up its place and runs.
    if (position.distance(m_attackTarget->targetPoint()) <= float(m_attackRangeType) * reach) return attackTarget();
    m_place.leave();
    addFixtureToAttackTarget();
}

void BaseSprite::addFixtureToAttackTarget() {
    // The target keeps one mark for each attacker. Writing a new one over the old would lose the
    // only handle by which the old fixture can be deleted.
    removeTargetFixture();
    if (m_attackTarget->m_body)  // none between two waves: asking for the world would make an empty one
        m_attackTarget->m_attackerFixtures[this] =
            Box2dWordManger::sharedBox2dWordManger()->addSpriteToWorldWithCollision(m_attackTarget, this, 10);
    m_isChasing = true;
    setFaceByX(m_attackTarget->position.x);
    playRunAction();
}

void BaseSprite::removeTargetFixture() {
    if (m_attackTarget) m_attackTarget->removeFixtureOf(this);
}
void BaseSprite::removeFixtureOf(const Box2dSprite* attacker) {
    // Taking the entry out of the map along with the fixture makes a second call harmless.
    // warBloodEmpty empties the map for the same reason: nothing is to be deleted later through a
    // stale entry.
    if (const auto mark = m_attackerFixtures.extract(attacker)) Box2dWordManger::delFixture(mark.mapped());
}

void BaseSprite::Attack() {
    if (!hasTarget()) {
        m_attackTarget = {};
        return findAttackTarget();
    }
    removeTargetFixture();
    moveToTiledPoint();
}

void BaseSprite::initBox2dBodyWithAttackRange() {
    m_attackRangeType = m_skillDatas[1].skill_attact_distance;
    m_rangeFixture = Box2dWordManger::sharedBox2dWordManger()->addBodyForInitSpiite(this, m_attackRangeType);
}

void BaseSprite::changeAttackRange() {
    // Slot 1 gives the range of the unit's own attack, slot 6 that of the borrowed card.
    m_attackRangeType = m_skillDatas[m_isChangeBody ? 6 : 1].skill_attact_distance;
    if (m_body)
        m_rangeFixture = Box2dWordManger::sharedBox2dWordManger()->changeBodyForInitSpiite(this, m_attackRangeType);
}

// --- Attack

void BaseSprite::attackTarget() {
    const int wait = m_order.wait(m_warData.attackInterval);
    // An order may bring the unit into reach before its next blow is due. It then stands for the
    // rest of the wait and searches again, which leads back here.
    if (m_order.m_isTouchTarget && wait > 0) return frameAttackEnd(wait);
    endOrder();
    if (!m_isOurSide || m_warLayer->m_isAutoFight) playSkill(false);
    else playAttackAction();
}

void BaseSprite::playAttackAction() {
    if (!isFighting()) return;
    m_isRunning = false;
    m_armature->scale = m_scale;
    if (m_attackTarget) setFaceByX(m_attackTarget->position.x);

    // While changed, the unit uses slot 6 alone, and its own attack order does not move on.
    m_curSkillIndex = m_isChangeBody ? 6 : m_attackOrder.next();
    const auto slot = size_t(m_curSkillIndex);
    // An empty slot costs one interval, but the search goes on; a plain return would leave the
    // unit idle.
    if (!m_skillActions[slot]) return standAndSearch(m_warData.attackInterval);
    const auto& skill = m_skillDatas[slot];
    if (skill.track_id < 0 && skill.skill_sound_effect != "-1")
        Sound::play("sound/skillsound/" + skill.skill_sound_effect);
    if (slot != 1 && !m_isChangeBody) m_attackState = Casting;
    play(AttackPlaying, skill.skill_animation_resource);
}

void BaseSprite::frameAttackStart() {
    const auto slot = size_t(isFighting() ? m_curSkillIndex : 6);
    const bool strikes = isFighting() || (m_isSummon && !isWarOver());  // a summon strikes once more as it dies
    if (strikes && m_skillActions[slot]) m_skillActions[slot]->runSkill(m_attackTarget);
    // The plain attack and a changed unit's blow fill the anger bar. Other skills mark the unit as
    // Landed instead, which shields it from pushes in skillEffect2Repelling.
    if (m_curSkillIndex == 1 || m_isChangeBody) m_angerBar->addAngerWhenAttack();
    else m_attackState = Landed;
}

// A delay of 0 searches at once, a negative one waits a full attack interval and a positive one
// that many milliseconds. After the end of the war nothing more is planned.
void BaseSprite::frameAttackEnd(int delay) {
    if (isWarOver()) m_actionState = WarOver;
    else if (delay == 0) findAttackTarget();
    else standAndSearch(delay < 0 ? m_warData.attackInterval : delay);
}

// --- Movements of the figure

void BaseSprite::onFrameEvent(const Figure::Event& event) {
    // Case labels must be constants, so hash_ works at compile time, and two names with the same
    // hash would not compile.
    switch (hash_(event.name.c_str())) {
    case hash_("attackStart"): return frameAttackStart();
    case hash_("attackEnd"): return frameAttackEnd();
    case hash_("hitedEnd"): return playStandAction();
    case hash_("dieEnd"): return m_reliveState != PlaysDead ? dieActionEnd() : void();
    case hash_("playEnd"): return isWarOver() ? void() : magic01Start();
    case hash_("magic01End"): return magic01End();
    case hash_("run"): Sound::play("sound/dragon_move.wav");
    }
}

void BaseSprite::play(ActionState state, const std::string& movement) {
    // Asked before m_actionState changes, since afterwards a broken cast could no longer be seen.
    // The cut-in is closed only when the new movement is playing.
    const bool castLost = isPlayingMagicSkill();
    m_actionState = state;
    m_armature->play(movement);
    if (castLost) endCutIn();
}

void BaseSprite::playStandAction() {
    if (!isFighting()) return;
    m_isRunning = false;
    // A unit that already stands keeps its movement; starting it at each call would make the
    // figure jerk.
    if (m_actionState != Stand) play(Stand, "Stand");
}

void BaseSprite::playRunAction() {
    if (!isFighting()) return;
    m_isRunning = true;
    if (m_actionState != Run) play(Run, "Run");
}

void BaseSprite::playHitedAction() {
    if (!isFighting()) return;
    if (m_resId == LargeBoss) return playStandAction();  // shows no pain, but stops what it does
    m_isRunning = false;
    // Starts anew even if the unit is already in pain. The "hitedEnd" event brings it back to
    // standing.
    play(Hited, "Hited");
}

void BaseSprite::playCharcterAction() {
    m_isRunning = false;
    if (m_actionState != Character) play(Character, "Character");
}
