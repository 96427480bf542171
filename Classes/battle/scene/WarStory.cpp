// Conversations in battles, and the script of the tutorial battle: five heroes show what they can do, until the dragon comes.
#include "battle/scene/Box2dWordManger.h"
#include "battle/units/BaseSprite.h"
#include "engine/sound.h"
#include "ui/NewHandManger.h"

// The lines of a conversation one after the other, while the battle stands still.
void WarScenceLayer::gotoNextStoryDialog(int id) {
    storyStopGame();
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    if (id > guide.m_storyLastId) {
        log("story id %d is out of range", id);
        return storyPlayGame();
    }
    guide.gotoNewStoryStep(id, {this, [this, id](int shown) {
        log("dialogUI show = %d", shown);
        gotoNextStoryDialog(id + 1);
    }});
}

// --- The heroes cast, one after the other

void WarScenceLayer::delayStartDuihua() {
    say(8884, 8886, {this, [this] {
        record(8887);
        after(2, [this] { spriteSkillPlay(0); });
    }});
}

constexpr int strongest = 3;  // the slot of the hero who ends the first wave

void WarScenceLayer::spriteSkillPlay(int slot) {
    BaseSprite* const hero = m_ourHeros[size_t(slot)];
    if (m_isWarLocked) return;
    if (!hero) return spriteSkillPlayEnd(slot);
    if (slot == strongest) hero->m_warData.magicStrength = 509999;
    hero->m_angerBar->addAngerWithNewHandFull();
    hero->playSkill(true);
    if (!hero->isPlayingMagicSkill()) after(0.5f, [this, slot] { spriteSkillPlay(slot); });  // something holds the hero
}

void WarScenceLayer::spriteSkillPlayEnd(int slot) {
    switch (slot) {
    case 0: return after(1, [this] { spriteSkillPlay(1); });
    case 1: return after(1, [this] { spriteSkillPlay(2); });
    case 2: return after(1.5f, [this] { spriteSkillPlay(4); });
    case 4: return after(1, [this] {
        if (m_isWarLocked) return;
        say(8889, 8890, {this, [this] {
            record(8891);
            spriteSkillPlay(strongest);
        }});
    });
    }
}

// --- The dragon comes

void WarScenceLayer::storyDie(const BaseSprite& unit) {
    if (!(unit.m_isOurSide ? getOurHeroVectorNoSpace() : getEnemyHeroVectorNoSpace()).empty()) return;
    if (unit.m_isOurSide) storyheroDie();
    else after(1, [this] { say(8893, 8894, {this, &WarScenceLayer::heroBossOut}); });
}

void WarScenceLayer::heroBossOut() {
    record(8895);
    cancel(&WarScenceLayer::update);
    for (BaseSprite* unit : std::exchange(m_dieSprites, {}))
        if (unit) unit->leave();
    for (BaseSprite* unit : std::exchange(m_enemyHeros, {}))
        if (unit) unit->leave();
    Box2dWordManger::destroyInstance();
    for (BaseSprite* hero : getOurHeroVector())
        if (hero) hero->cleanUnusualState(true);

    const auto row = tables().getConfigtab_pupilguide_combat_dartaDataST(m_mapID);
    Music::setVolume(0.4f);
    Music::play("sound/" + row.bgm_2, Music::Once);
    Sound::play("sound/Dragon_appear.wav");
    setEnamyDataWithSplitString(row.monster2_data);
    initEnemyHero();
    if (BaseSprite* const boss = m_enemyHeros[4]) boss->position = {360, 1400};
    after(0.2f, &WarScenceLayer::warStoryBossStart);
}

static Action walkTo(const BaseSprite& unit, Point from, Point to) {
    return goTo(to, from.distance(to) / float(std::max(1, unit.m_warData.moveSpeed)));
}

void WarScenceLayer::warStoryBossStart() {
    BaseSprite* const boss = m_enemyHeros[4];
    if (!boss) return;
    playShockEffect();
    every(0.8f, {"boosgrondshock", [this] { playShockEffect(); }}, {.calls = 2});
    boss->playRunActionWhenWarEnd();
    const Point lands{360, 1150}, stays{360, 1050};
    boss->run(walkTo(*boss, boss->position, lands), [this] { knockBack(); }, walkTo(*boss, lands, stays), [this] {
        say(8896, 8899, {this, &WarScenceLayer::bossAttack});
    });
}

// Who stands high on the field is thrown down and to the side, and one of them hardest.
void WarScenceLayer::knockBack() {
    const Units heroes = getOurHeroVector();
    size_t struck = 0;
    for (size_t i = 1; i < heroes.size(); ++i)
        if (heroes[i] && heroes[i]->position.y > 600) struck = i;
    for (size_t i = 0; i < heroes.size(); ++i) {
        BaseSprite* const hero = heroes[i];
        if (!hero || (i != struck && hero->position.y < 600)) continue;
        Point place = hero->position + (i == struck ? Point{-50, -200} : Point{50, -300});
        place.y = std::max(place.y, 200.f);
        hero->run(hopTo(place, 150, 1, 0.3f));
    }
    after(0.3f, [heroes] {
        for (BaseSprite* hero : heroes)
            if (hero) hero->playStandAction();
    });
}

void WarScenceLayer::bossAttack() {
    record(8900);
    m_isWarLocked = false;
    const auto units = allUnits();
    for (const auto& unit : units) unit->fightFromHere();
    for (const auto& unit : units) {
        if (!unit->m_isOurSide) {
            unit->playMagic01Action();
            continue;
        }
        unit->m_warData.moveSpeed = 70;
        unit->touchMoveToPosition(m_enemyHeros[4]->position);
    }
}

void WarScenceLayer::storyheroDie() {
    m_isWarLocked = true;
    m_isWin = false;
    every(0, &WarScenceLayer::update);
    after(3.5f, [this] { say(8901, 8901, {this, &WarScenceLayer::scenceBackToMainCity}); });
}
