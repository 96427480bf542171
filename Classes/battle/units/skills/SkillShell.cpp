/*
 * Carries a skill's area over the field as a physics body and turns its contacts into the two
 * callbacks it was given. The constructor only places it and arms a trap's ending; shellStartMove
 * creates the bodies and registrations, and contacts then arrive in Attack. Both removeFromWar and
 * spriteDieCallBack end it through withdraw, which undoes what shellStartMove set up.
 */
#include "battle/units/skills/SkillShell.h"

#include "battle/scene/Box2dWordManger.h"
#include "battle/units/BaseSprite.h"

SkillShell::SkillShell(BaseSprite& caster, const SkillArea& area, int track, Call<void(BaseSprite*)> touched,
                       Call<void(Point)> landed)
    : SkillMissile(caster, track), m_area(area), m_touched(std::move(touched)), m_landed(std::move(landed)) {
    position = area.start;
    auto* const figure = as<Figure>(m_picture);
    if (area.kind != SkillArea::Trap || !figure) return;
    // A trap ends at whichever comes first, the figure's "attackEnd" event or 8 seconds; withdraw
    // cancels the timer in either case.
    figure->onEvent = [this](const Figure::Event& event) { if (event.name == "attackEnd") removeFromWar(); };
    after(8, {"trap", [this] { removeFromWar(); }});
}

Units SkillShell::opponents() const {
    return m_caster->m_isOurSide ? m_warLayer->getEnemyHeroVector() : m_warLayer->getOurHeroVector();
}

void SkillShell::shellStartMove() {
    show();
    // Nothing is registered yet, so leaving the field is enough here and withdraw is not needed.
    if (!m_caster->isFighting()) return removeFromField();
    auto* const world = Box2dWordManger::sharedBox2dWordManger();
    world->addBodyForInitShell(this, m_area.kind == SkillArea::WideWave ? 84 : 55);
    // What lands gets a ground body at its end point and no opponent fixtures, so units on its way
    // are not struck.
    if (lands()) m_ground = world->addBodyForGround(m_area.end, 20, tag);
    else
        for (BaseSprite* unit : opponents())
            if (unit && unit->isFighting())
                unit->m_attackerFixtures[this] = world->addSpriteToWorldWithCollision(unit, this, 60);
    m_caster->registerBloodEmptyEventListen(this, &SkillShell::spriteDieCallBack);
}

void SkillShell::Attack(BaseSprite* unit) {
    log("SkillShell::Attack");
    if (!unit) {
        m_landed(m_area.end);
        return removeFromWar();
    }
    // Dropping the fixture before the callback is what limits a unit to one hit.
    unit->removeFixtureOf(this);
    if (unit->isFighting()) m_touched(unit);
    auto* const figure = as<Figure>(m_picture);
    if (figure && m_area.kind == SkillArea::Trap) figure->play("play2");
}

void SkillShell::removeFromWar() {
    log("SkillShell::removeFromWar");
    if (m_area.kind == SkillArea::Trap) return spriteDieCallBack("", nullptr);
    withdraw();
    visible = false;
    removeFromField();
}

void SkillShell::spriteDieCallBack(const std::string&, Object*) {
    log("SkillShell::spriteDieCallBack");
    withdraw();
    fadeOut();
}

// It meets nobody any more, and nobody tells it anything.
void SkillShell::withdraw() {
    cancel("trap");
    if (m_ground) Box2dWordManger::delBodyFixture(m_ground, tag);
    // opponents() reads the caster's side, so it must not be called once the caster is gone.
    if (m_caster) {
        for (BaseSprite* unit : opponents())
            if (unit) unit->removeFixtureOf(this);
        m_caster->unRegisterBloodEmptyEventListen(this);
    }
    stopBody();
}

void SkillShell::removeFromField() {
    if (m_body) Box2dWordManger::delBodyFixture(m_body, tag);
    m_warLayer->removeWarShell(this);
}
