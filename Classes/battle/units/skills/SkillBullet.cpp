/*
 * Flies a missile at one unit and calls `landed` when it hits. bulletStartMove gives it a body in
 * the physics world and listens for the death of both target and caster. It ends either in Attack
 * or in spriteDieCallBack, and both first take back the listeners and stop the body.
 */
#include "battle/units/skills/SkillBullet.h"

#include "battle/scene/Box2dWordManger.h"
#include "battle/units/BaseSprite.h"

SkillBullet::SkillBullet(BaseSprite& caster, BaseSprite& target, int track, Aim aim, Call<void(BaseSprite*)> landed)
    : SkillMissile(caster, track), m_aim(aim), m_target(target), m_landed(std::move(landed)) {
    const float up = target.position.y - caster.position.y;
    m_bendsRight = caster.m_isFaceRight ? up > 0 : up < 0;
}

Point SkillBullet::wayToTarget() const {
    const Point way = (m_aim == Aim::Middle ? m_target->middle() : m_target->position) - position;
    // The angle is in radians: at a distance of 360 it is 0.5, about 29 degrees, and it shrinks to
    // nothing as the bullet comes near.
    const float bend = way.length() / 720;  // the more the farther it is
    return isCurved() ? way.rotated(m_bendsRight ? -bend : bend) : way;
}

void SkillBullet::bulletStartMove() {
    show();
    if (keepsHeading() && m_picture) m_picture->run(growTo(1.5f, 1));
    // Leaves before any body or listener exists, so there is nothing to take back.
    if (!m_caster->isFighting() || !m_target->isFighting()) return removeFromField();
    constexpr int radius = 20;
    auto* const world = Box2dWordManger::sharedBox2dWordManger();
    world->addBodyForInitButtle(this, radius);
    m_target->m_attackerFixtures[this] = world->addSpriteToWorldWithCollision(m_target, this, radius);
    m_target->registerBloodEmptyEventListen(this, &SkillBullet::spriteDieCallBack);
    m_caster->registerBloodEmptyEventListen(this, &SkillBullet::spriteDieCallBack);
    m_isChasing = true;
}

void SkillBullet::Attack() {
    // This must come before the blow lands. If the blow killed the target, a listener still in
    // place would call spriteDieCallBack in the middle of the hit.
    cleanDieListion();
    stopBody();
    if (m_target && m_target->isFighting()) m_landed(m_target);
    if (keepsHeading()) run(delay(0.5f), [this] { removeFromField(); });
    else removeFromField();
}

void SkillBullet::spriteDieCallBack(const std::string&, Object*) {
    log("SkillBullet::spriteDieCallBack");
    cleanDieListion();
    stopBody();
    fadeOut();
}

void SkillBullet::cleanDieListion() {
    log("SkillBullet::cleanDieListion");
    if (m_target) m_target->removeFixtureOf(this);
    for (BaseSprite* unit : {m_target.get(), m_caster.get()})
        if (unit) unit->unRegisterBloodEmptyEventListen(this);
}

void SkillBullet::removeFromField() {
    if (m_body) Box2dWordManger::delBodyFixture(m_body, tag);
    m_warLayer->removeWarBullet(this);
}
