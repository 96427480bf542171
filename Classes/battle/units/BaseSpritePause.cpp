// The field stands still: for the player's pause, or in grey while a hero casts.
#include "battle/units/BaseSprite.h"
#include "battle/units/skills/SkillAction.h"

static constexpr Colour shadowed{120, 120, 120};

void BaseSprite::pauseHero(int casterCardId) {
    const bool wholly = casterCardId < 1;
    const bool goesOn = !wholly && m_isOurSide && (m_cardId == casterCardId || isPlayingMagicSkill());
    m_pictures.pause(true);
    if (goesOn) return;

    m_armature->paused = true;
    if (wholly || m_isDash || (m_resId == Dasher && m_isPauseState))
        paused = true;  // else its effects run out meanwhile
    if (!wholly) {
        m_isPauseGrey = true;
        tint(shadowed);
    }
    for (SkillAction* skill : m_skillActions)
        if (skill) skill->pauseSkill(true);
}

void BaseSprite::resumeHero() {
    tint(white);
    m_isPauseGrey = paused = false;
    m_armature->paused = isHeldStill();  // by something else
    for (SkillAction* skill : m_skillActions)
        if (skill) skill->pauseSkill(false);
    m_pictures.pause(false);
}

void BaseSprite::wakeFromGrey() {
    if (!m_isPauseGrey) return;
    m_isPauseGrey = paused = false;
    tint(white);
    m_armature->paused = isHeldStill();
}

void BaseSprite::tint(Colour colour) {
    if (!m_isSummon || m_resId != StaysDark) m_armature->colour = colour;  // that one keeps the colour it was given
}
