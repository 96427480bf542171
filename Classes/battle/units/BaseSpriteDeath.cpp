// Death, who hears of it, and the end of all that was done to a unit.
#include "battle/scene/Box2dWordManger.h"
#include "battle/scene/PlayerHand.h"
#include "battle/units/BaseSprite.h"
#include "battle/units/skills/SkillAction.h"
#include "engine/sound.h"

#include <algorithm>

// Ends a unit whose blood is gone: it drops targets, auras and states, tells the listeners and
// plays the fall. When that movement ends, dieActionEnd fades the figure and takes the unit out of
// the layer. A second call, or one after the war is over, does nothing. A unit that rises again by
// itself runs its skill 2 instead of dying, as long as it has not yet been down.
void BaseSprite::warBloodEmpty() {
    if (isWarOver() || m_isDead) return;
    m_angerBar->cleanAnger();
    unShowSkillBtnUsed();
    unLockAttackTarget();
    m_warLayer->clearTargetForDie(m_positionKey);
    if (m_resId == RisesAgain && m_reliveState == NeverDied && m_skillActions[2])
        return m_skillActions[2]->runSkill(nullptr);

    m_isDead = m_isDie = true;
    if (m_place.isHeld()) m_place.leave();
    // std::erase returns how many entries it removed, so the values are reckoned anew only if this
    // unit was among the aura owners.
    if (std::erase(m_warLayer->m_auraOwners, this)) reckonAllValues();
    if (m_summonOwner) m_summonOwner->unRegisterBloodEmptyEventListen(this);
    m_attackerFixtures.clear();
    cancel(&BaseSprite::removeRelive);  // who only played dead will not come back
    // Has to stand before cleanUnusualState, which calls rise for a unit that still plays dead and
    // would heal it in the middle of its death.
    m_reliveState = HasRisen;
    cleanUnusualState(false);
    m_skillEffectState.forgetAll();
    m_isDie = true;
    if (m_body && !(m_isOurSide && isScripted())) Box2dWordManger::deleteUserData(m_body);

    while (!m_bloodEmptyListeners.empty()) {  // one call may withdraw others
        // Copied and taken off the list before the call, because the call may change the list and
        // a reference into it would not survive that.
        const DeathListener next = m_bloodEmptyListeners.front();
        m_bloodEmptyListeners.erase(m_bloodEmptyListeners.begin());
        next.died(m_cardData.hero_name, this);
    }
    playDieAction();
}

void BaseSprite::playDieAction() {
    if (m_cardData.voice_resource != "-1") Sound::play("sound/skillsound/" + m_cardData.voice_resource);
    m_isRunning = false;
    play(Die, "Die");
}

void BaseSprite::dieActionEnd() {
    if (m_bossAura) m_bossAura->leave();
    m_armature->run(opacityTo(0, 1.5f), [this] {
        if (m_body) Box2dWordManger::delBodyFixture(m_body, tag);
        m_warLayer->removeDieSprite(this);
    });
}

// --- Listeners

void BaseSprite::listenToDeath(Object* listener, Call<void(const std::string&, Object*)> died) {
    // A listener has one entry at most: registering it again replaces the call, so it hears of the
    // death once.
    const auto known =
        std::ranges::find(m_bloodEmptyListeners, listener, [](const DeathListener& one) { return one.listener.get(); });
    if (known != m_bloodEmptyListeners.end()) known->died = std::move(died);
    else m_bloodEmptyListeners.push_back({listener, std::move(died)});
}
void BaseSprite::unRegisterBloodEmptyEventListen(Object* listener) {
    std::erase_if(m_bloodEmptyListeners, [&](const DeathListener& one) { return one.listener.get() == listener; });
}

void BaseSprite::onSummonOwnerDie(const std::string&, Object*) {
    if (isFighting()) warBloodEmpty();
}

// --- Back to normal

void BaseSprite::cleanUnusualState(bool reload) {
    wakeFromGrey();
    m_skillEffectState.liftAll();
    m_pictures.removeBuffArmOnBody();
    m_pictures.removeBuffArmOnHead();
    for (SkillAction* skill : m_skillActions)
        if (skill) skill->removeAllArm();
    if (m_reliveState == PlaysDead) rise();
    // A changed unit is left out, since cleanChangeBody below loads the values of its own card
    // anyway.
    if (reload && !m_isChangeBody) initOwnWarData();

    m_isCanAction = true;
    unLockAttackTarget();
    m_order = {};
    m_warLayer->m_hand->hideSelectMoveToFlog(this);
    m_bloodBar->hideBloodBar();
    cleanChangeBody();
    removeSkillExtra();
}

// What its skills have left on the field and need it for.
void BaseSprite::removeSkillExtra() {
    for (SkillAction* skill : m_skillActions)
        if (skill) skill->removeExtras();
}
