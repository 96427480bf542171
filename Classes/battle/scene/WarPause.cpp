/*
 * Makes a battle stand still and go on again: its timers, units, physics world and flying
 * pictures. pause() and resume() are plain switches that work through pauseAllSprite() and
 * resumeAllSprite(). A cut-in is a pause that spares the caster and shows the mask;
 * hideMaskLayer() ends it, called by the caster or by a timer once nobody casts. The mask's
 * visibility is the record of a running cut-in.
 */
#include "battle/scene/WarScenceLayer.h"

#include "battle/scene/Box2dWordManger.h"
#include "battle/scene/SkillEffectAction.h"
#include "battle/scene/WarScript.h"
#include "battle/units/BaseSprite.h"
#include "battle/units/skills/SkillAction.h"
#include "battle/units/skills/SkillBullet.h"
#include "battle/units/skills/SkillShell.h"

void WarScenceLayer::pause(int casterCardId) {
    paused = true;
    pauseAllSprite(casterCardId);
    Box2dWordManger::pauseWorld(true);
}
void WarScenceLayer::resume() {
    paused = false;
    resumeAllSprite();
    Box2dWordManger::pauseWorld(false);
}

void WarScenceLayer::pauseAllSprite(int casterCardId) {
    m_script->onPause(true);
    for (const auto& unit : allUnits()) unit->pauseHero(casterCardId);
    pauseFlights(true);
}
void WarScenceLayer::resumeAllSprite() {
    for (const auto& unit : allUnits()) unit->resumeHero();
    m_script->onPause(false);
    pauseFlights(false);
}
void WarScenceLayer::resumeAllSpriteForNewHand() {
    resumeAllSprite();
    // Everything was just released, so the skills of own units have to be frozen again afterwards.
    for (const auto& unit : allUnits())
        for (SkillAction* skill : unit->m_skillActions)
            if (skill && unit->m_isOurSide) skill->pauseSkill(true);
}
void WarScenceLayer::pauseFlights(bool pause) {
    for (SkillBullet* bullet : m_warBullets)
        if (bullet) bullet->pausePicture(pause);
    for (SkillShell* area : m_warShells)
        if (area) area->pausePicture(pause);
    for (Figure* figure : m_warSkillArms)
        if (figure) figure->paused = pause;
}

// --- Cut-ins

std::vector<Hold<BaseSprite>> WarScenceLayer::casters() const {
    auto units = allUnits();
    std::erase_if(units, [](BaseSprite* unit) { return !unit->m_isOurSide || !unit->isPlayingMagicSkill(); });
    return units;
}

// The caster ends its cut-in itself when the skill strikes. One that dies of a poison before that must not leave the
// others frozen.
void WarScenceLayer::showSkillRunForHero(int casterCardId, int pictureId) {
    pause(casterCardId);
    m_maskLayer->visible = true;
    // The timer sits on the mask, because the battle's own timers stand still during the pause.
    m_maskLayer->every(0, {"cut-in", [this] {
        if (casters().empty()) hideMaskLayer(false);
    }});
    m_skillEffect->playSkillWithHero(pictureId);
}

void WarScenceLayer::hideMaskLayer(bool fromPopup) {
    // The popup may close over a running cut-in. Then the casters' figures move again while
    // everybody else stays frozen; with no caster left, the cut-in ends here too and all are
    // freed.
    if (fromPopup) {
        const auto casting = casters();
        for (const auto& unit : casting) unit->m_armature->paused = false;
        if (isCutIn() && !casting.empty()) return;  // the battle goes on when their skill strikes
    } else if (!m_maskLayer->visible) return;
    m_maskLayer->visible = false;
    m_maskLayer->cancel("cut-in");
    resume();
}
