/*
 * Answers taps on a hero's figure, first with its voice and then with skill animations in turn.
 * Taps count only inside the figure's box and while no skill runs; the animation's end event lifts
 * that block, starts the two second wait and returns to standing.
 */
#include "screens/hero/LivelyHero.h"

#include "engine/sound.h"
#include "state/ObjectMassageManger.h"
#include "state/Shorthand.h"

static std::string voiceOf(int hero) {
    return "sound/hero_voice/" + tables().getConfigtab_card_attribute_sysDataST(hero).click_voice_resource;
}

LivelyHero::LivelyHero(int heroId) : Figure(std::to_string(heroId)), m_heroId(heroId) {
    name = "HeroAm";
    Sound::preload(voiceOf(heroId));
    onEvent = [this](const Event& event) {
        if (event.name != "magic01End" && event.name != "attackEnd") return;
        m_isPlayingSkill = false;
        rest();
        play("Stand");
    };
    const auto began = [this](Node&, const Touch& touch) {
        return !m_isPlayingSkill && Box{-size().width / 2, 0, size().width, size().height}.contains(toLocal(touch.point));
    };
    listen({.began = began, .ended = [this] { tapped(); }});
    play(0);
}

void LivelyHero::tapped() {
    if (std::exchange(voicePending, false)) {
        Sound::play(voiceOf(m_heroId));
        return;
    }
    constexpr int slots[] = {1, 3, 4};
    // The step moves on even when a skill has no animation, so the next tap tries the next slot;
    // after slot 4 comes slot 1.
    const int skill = getHeroSkillID(m_heroId, slots[m_tapStep]);
    m_tapStep = (m_tapStep + 1) % 3;
    const std::string movement = tables().getConfigtab_skill_visual_effectDataST(skill).skill_animation_resource;
    if (movement.empty() || movement == "-1") return rest();
    m_isPlayingSkill = true;
    // A wait left from an earlier tap would otherwise reset the order during this animation.
    cancel("first skill");
    play(movement);
}

void LivelyHero::rest() {
    after(2, {"first skill", [this] { m_tapStep = 0; }});
}
