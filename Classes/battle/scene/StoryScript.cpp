/*
 * Leads the story battle through its fixed course: talks, casts in a set order, a first fight, the
 * coming of the boss and a second fight, then back to the main city. A step starts the next
 * through a timer of the battle or the callback of a talk or a move. Deaths break into this chain:
 * onDeath() counts them, and m_isBossOut tells whether a decided fight brings the boss or the end.
 */
#include "battle/scene/StoryScript.h"

#include "battle/units/BaseSprite.h"
#include "engine/sound.h"
#include "ui/NewHandManger.h"

static NewHandManger& guide() { return *NewHandManger::sharedNewHandManger(); }
static auto rowOf(const WarScenceLayer& war) { return tables().getConfigtab_pupilguide_combat_dartaDataST(war.m_mapID); }

StoryScript::StoryScript(WarScenceLayer& war) : WarScript(war) {
    const auto row = rowOf(war);
    war.m_bgMusic = "sound/" + row.bgm_1;
    war.m_checkpointData.checkpoint_resource = row.map_sences;
    war.m_checkpointData.checkpoint_monsters = row.monster1_data;
    // PlayerHand then refuses touches, so the player cannot disturb the script.
    war.m_isHandHeld = true;
    war.at("Button_37").visible = false;
}

// --- The heroes cast, one after the other

void StoryScript::onStart() {
    guide().gotoNewHandStepWithNull(tables().getConfigtab_system_open_sysDataST(8100).pupilguide_id1);
    m_war->after(4, [this] { delayStartDuihua(); });
}
void StoryScript::delayStartDuihua() {
    say(8884, 8886, {this, [this] {
        record(8887);
        m_war->after(2, [this] { spriteSkillPlay(0); });
    }});
}

constexpr int strongest = 3;  // the place of the hero who ends the first wave

void StoryScript::spriteSkillPlay(int slot) {
    BaseSprite* const hero = m_war->getOurHeroVector()[size_t(slot)];
    if (m_war->m_isWarLocked || !hero) return;  // then the fight itself goes on to the fifth death
    // The values are reckoned anew after the change and before the cast.
    if (slot == strongest) hero->m_ownData.magicStrength = 509999, hero->reckonValues();
    hero->m_angerBar->addAngerWithNewHandFull();
    hero->playSkill(true);
    // onCast() starts the next caster, so a cast that did not begin would end the chain; it is
    // tried again until it does.
    if (!hero->isPlayingMagicSkill()) m_war->after(0.5f, [this, slot] { spriteSkillPlay(slot); });  // something holds it
}

// The order is 0, 1, 2, 4, then a talk, then 3. Waits let a cast be seen before the next begins.
void StoryScript::onCast(int slot) {
    const auto next = [this](float seconds, int caster) {
        m_war->after(seconds, [this, caster] { spriteSkillPlay(caster); });
    };
    switch (slot) {
    case 0: return next(1, 1);
    case 1: return next(1, 2);
    case 2: return next(1.5f, 4);
    case strongest: return log("%s", words(80035));
    case 4: return m_war->after(1, [this] {
        if (m_war->m_isWarLocked) return;
        say(8889, 8890, {this, [this] {
            record(8891);
            spriteSkillPlay(strongest);
        }});
    });
    }
}

// --- The fifth death decides a fight, on whatever side it is; or there is nobody left

bool StoryScript::onDeath(BaseSprite& unit) {
    const bool isOurs = unit.m_isOurSide;
    // A scripted motion, such as the hop in knockBack(), would otherwise carry the fallen hero on.
    if (isOurs) unit.stopActions();
    const Units side = isOurs ? m_war->getOurHeroVectorNoSpace() : m_war->getEnemyHeroVectorNoSpace();
    // Both sides share one count: two heroes and three enemies make five. Below, only the side of
    // the last death matters.
    if (++m_storyDieCount < 5 && !side.empty()) return !isOurs;
    // Later deaths of the same fight end here, so the boss does not come twice and the end does
    // not begin twice.
    if (std::exchange(m_isDecided, true)) return !isOurs;
    if (isOurs || m_isBossOut) {
        storyheroDie();
    } else {
        log("%s", words(80036));
        guide().gotoNewHandStepWithNull(8892);
        m_war->after(1, [this] { say(8893, 8894, {this, &StoryScript::heroBossOut}); });
    }
    return !isOurs;
}
void StoryScript::onWaveEnd(bool win) {
    // A win is left to onDeath() and does not touch m_isDecided, as the exchange is reached only
    // after a loss.
    if (!win && !std::exchange(m_isDecided, true)) storyheroDie();  // the time is over
}

// --- The dragon comes

void StoryScript::heroBossOut() {
    record(8895);
    // The second fight is counted and decided afresh. With m_isBossOut set, its decision leads to
    // the end on either side.
    m_storyDieCount = 0;
    m_isBossOut = true;
    m_isDecided = false;
    // Until bossAttack() unlocks it. Casts of the first fight that are still waiting on a timer
    // see the lock and give up.
    m_war->m_isWarLocked = true;
    for (BaseSprite* hero : m_war->getOurHeroVectorNoSpace()) {
        hero->cleanUnusualState(true);
        hero->playStandActionWhenWarEnd();
    }
    const auto row = rowOf(*m_war);
    m_war->m_bgMusic = "sound/" + row.bgm_2;
    Music::play(m_war->m_bgMusic, Music::Once);
    Sound::play("sound/Dragon_appear.wav");
    m_war->replaceEnemies(row.monster2_data);
    // Index 4 is the boss's place. It starts at y 1400 and comes down to 1150, where the heroes
    // are thrown back, then to 1050.
    if (BaseSprite* const boss = m_war->getEnemyHeroVector()[4]) boss->position = {360, 1400};
    m_war->after(0.2f, [this] { warStoryBossStart(); });
}

void StoryScript::warStoryBossStart() {
    BaseSprite* const boss = m_war->getEnemyHeroVector()[4];
    // Without a boss nothing would carry the story on, so it goes straight to its end.
    if (!boss) return storyheroDie();
    m_war->playShockEffect();
    m_war->every(0.8f, {"boosgrondshock", [this] { m_war->playShockEffect(); }}, {.calls = 2});
    boss->playRunActionWhenWarEnd();
    m_war->spriteMoveTo(*boss, {360, 1150}, {this, [this, boss = Link(boss)] {
        knockBack();
        m_war->spriteMoveTo(*boss, {360, 1050}, {this, &StoryScript::bossMoveEnd});
    }});
}

// Who stands high on the field is thrown down and to the side, and one of them hardest.
void StoryScript::knockBack() {
    const Units heroes = m_war->getOurHeroVector();
    size_t struck = 0;
    // The last hero above 600 is struck. If there is none after slot 0, struck stays 0, and that
    // hero is thrown whatever its height.
    for (size_t i = 1; i < heroes.size(); ++i)
        if (heroes[i] && heroes[i]->position.y > 600) struck = i;
    for (size_t i = 0; i < heroes.size(); ++i) {
        BaseSprite* const hero = heroes[i];
        if (!hero || (i != struck && hero->position.y < 600)) continue;
        // From (300, 700) the struck one lands at (250, 500), another at (350, 400). Nobody lands
        // below 200: a struck hero at y 350 stops there and not at 150.
        Point place = hero->position + (i == struck ? Point{-50, -200} : Point{50, -300});
        place.y = std::max(place.y, 200.f);
        hero->run(hopTo(place, 150, 1, 0.3f));
    }
    // As long as the hop, so they stand up when they land. The list keeps its empty places, hence
    // the check.
    m_war->after(0.3f, [heroes] {
        for (BaseSprite* hero : heroes)
            if (hero) hero->playStandAction();
    });
}
void StoryScript::bossMoveEnd() { say(8896, 8899, {this, &StoryScript::bossAttack}); }

// The heroes run at it and come to no blow.
void StoryScript::bossAttack() {
    record(8900);
    BaseSprite* const boss = m_war->getEnemyHeroVector()[4];
    const Units heroes = m_war->getOurHeroVectorNoSpace();
    if (!boss || heroes.empty()) return storyheroDie();
    m_war->m_isWarLocked = false;
    for (BaseSprite* hero : heroes) {
        hero->fightFromHere();
        hero->m_isHold = true;
        hero->m_ownData.moveSpeed = 70, hero->reckonValues();
        hero->setFaceByX(boss->position.x);
        hero->playRunActionWhenWarEnd();
        // While the hero chases nobody, driveUnit() then lets the body follow the sprite.
        hero->m_isRunning = false;  // the physics world would move it, too
        m_war->spriteMoveTo(*hero, boss->position, {hero, &BaseSprite::playStandAction});
    }
    boss->fightFromHere();
    boss->playMagic01Action();
}

// The one way out of the story: the second fight decided, the first one lost, the time over, or no
// boss or heroes left to go on with.
void StoryScript::storyheroDie() {
    m_war->m_isWarLocked = true;
    m_war->every(0, {"end", [this] { m_war->enemyHeroEnd(); }});  // the boss may still be busy
    m_war->after(3.5f, [this] { say(8901, 8901, {m_war.get(), &WarScenceLayer::scenceBackToMainCity}); });
}
