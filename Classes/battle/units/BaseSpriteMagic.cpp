// The unit's card on the screen and its anger skill.
#include "app/TableTypeUtil.h"
#include "battle/scene/PlayerHand.h"
#include "battle/units/BaseSprite.h"
#include "battle/units/skills/SkillAction.h"
#include "config/rules/EffectKind.h"
#include "engine/sound.h"

// --- The card: the button glows and takes touches while the skill is ready

void BaseSprite::setAngerSliderUI(Widget* bar) {
    bar->percent = 0;
    m_angerBar->setAngerSlider(bar);
}

// The frame and the row of stars must be set before this is called, for both are used without a
// test.
void BaseSprite::setMagic01Button(Button* button) {
    m_skillButtonFrame->setPicture(TableTypeUtil::getQualityFrameForGood(m_heroData.m_quality));
    const int stars = m_heroData.m_star + 1;
    for (int i = 1; i <= stars; ++i) {  // from the middle outwards
        auto& star = make<Image>("image_star23.png");
        // The steps run 0, -1, 1, -2, 2. Three stars stand at 62, 40 and 84, two at 73 and 51, so
        // either row is centred on 62.
        const int way = i % 2 ? i / 2 : -(i / 2);
        star.position = {float((stars % 2 ? 62 : 73) + 22 * way), 56};
        m_skillButtonStars->add(star);
    }

    m_skillButton = button;
    button->setPictures(m_cardData.hero_icon, m_cardData.hero_icon);
    button->onTouch = {this, [this](Widget&, TouchPhase phase) {
        // Anger is not tested here: playSkill does that, and its argument keeps a touch that comes
        // too early from turning into an ordinary attack.
        if (phase == TouchPhase::Ended && !m_warLayer->m_isAutoFight && !isScripted()) playSkill(true);
    }};

    auto& ready = make<Figure>("tx_faguang");
    ready.position = m_skillButtonFrame->position;
    ready.visible = false;
    ready.onEvent = {this, &BaseSprite::onFrameSkillBtnEvent};
    m_skillButtonFrame->add(ready);
    m_skillButtonEffect = ready;
}

// A burst, then the glow.
void BaseSprite::showSkillBtnUsedplayStart() {
    if (!m_skillButtonEffect || m_skillButtonEffect->visible || m_isSummon || isWarOver()) return;
    // The same "play2" opens and closes the glow. This flag tells onFrameSkillBtnEvent, when
    // "playEnd" comes, whether to light the button or put it out.
    m_isSkillBtnAppear = true;
    m_skillButtonEffect->visible = true;
    m_skillButtonEffect->play("play2");
}
void BaseSprite::onFrameSkillBtnEvent(const Figure::Event& event) {
    if (event.name != "playEnd") return;
    if (m_isSkillBtnAppear) showSkillBtnUsed();
    else unShowSkillBtnUsed();
}
void BaseSprite::showSkillBtnUsed() {
    if (!m_skillButton || !m_skillButtonEffect) return;
    m_skillButton->touchable = true;
    m_skillButtonEffect->visible = true;
    m_skillButtonEffect->play("play");
}
void BaseSprite::unShowSkillBtnUsed() {
    if (!m_skillButton || !m_skillButtonEffect) return;
    m_skillButton->touchable = false;
    m_skillButtonEffect->stopPlaying();
    m_skillButtonEffect->visible = false;
}

// --- The cast

void BaseSprite::playSkill(bool fromButton) {
    const bool can =
        m_angerBar->isFull() && m_isCanAction && !m_skillEffectState[Silence] && !isWarOver() && !m_isSummon;
    // A touch that fails the test does nothing, while a call from elsewhere falls back to the
    // ordinary attack.
    if (!can || !m_skillActions[0]) return fromButton ? void() : playAttackAction();

    if (m_skillButtonEffect) {  // a burst, and the glow is over
        m_isSkillBtnAppear = false;
        m_skillButtonEffect->play("play2");
    }
    if (m_isOurSide && m_warLayer->m_warType == StageWar) {
        // Another hero's cast may have left this unit grey and paused, and its own cast could not
        // play in that state.
        wakeFromGrey();
        m_warLayer->showSkillRunForHero(m_cardId, m_resId);
    }
    m_order.m_isUnderWay = false;
    m_warLayer->m_hand->hideSelectMoveToFlog(this);
    playMagic01Action();
}

// Takes m_isCanAction away until magic01End gives it back, so touchMoveToPosition and
// touchMoveToSprite refuse orders meanwhile. m_attackState goes from Casting to Landed in
// magic01Start and to Waiting in magic01End.
void BaseSprite::playMagic01Action() {
    if (!isFighting()) return;
    m_isRunning = false;
    m_angerBar->cleanAnger();
    cleanChangeBody();
    stopCurAction();
    m_attackState = Casting;
    m_isCanAction = false;
    const auto& skill = m_skillDatas[0];
    // With a track_id of 0 or more, or the name "-1", no sound starts here.
    if (skill.track_id < 0 && skill.skill_sound_effect != "-1")
        Sound::play("sound/skillsound/" + skill.skill_sound_effect);
    // At a scale of 0.9 it grows to 1.08, and magic01End brings it back.
    if (m_isOurSide) m_armature->run(growTo(m_scale * 1.2f, 0.3f));
    play(Magic, "Magic01");
}

// The skill strikes, and the field moves on.
void BaseSprite::magic01Start() {
    m_attackState = Landed;
    endCutIn();
    if (m_skillActions[0]) m_skillActions[0]->runSkill(m_attackTarget);
}

// The field stands still for as long as an own hero casts in a stage.
void BaseSprite::endCutIn() {
    if (!m_isOurSide || !m_warLayer || m_warLayer->m_warType != StageWar) return;
    for (BaseSprite* unit : living(false))
        if (unit != this && unit->isPlayingMagicSkill()) return;
    // Reached once no other living unit of its side is playing its magic skill, so overlapping
    // casts share one mask.
    m_warLayer->hideMaskLayer(false);
}

void BaseSprite::magic01End() {
    if (m_isOurSide) m_armature->run(growTo(m_scale, 0.3f));
    m_attackState = Waiting;
    m_isCanAction = true;
    if (isFighting()) frameAttackEnd();
    if (m_isOurSide && isScripted()) m_warLayer->spriteSkillPlayEnd(m_index);
}
