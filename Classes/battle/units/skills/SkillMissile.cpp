/*
 * Gives bullets and shells their common picture, heading and end. The picture is a figure or an
 * image by the track's sub type, and with other sub types there is none, so each use checks for
 * it. It stays hidden until show.
 */
#include "battle/units/skills/SkillMissile.h"

#include "battle/scene/Box2dWordManger.h"
#include "battle/units/BaseSprite.h"

SkillMissile::SkillMissile(BaseSprite& caster, int track)
    : m_track(tables().getConfigtab_skill_trajectoryDataST(track)), m_warLayer(caster.m_warLayer), m_caster(caster) {
    visible = false;
    if (m_track.track_sub_type == 0) m_picture = make<Figure>(m_track.bullet_texture);
    if (m_track.track_sub_type == 1) m_picture = make<Image>(m_track.bullet_texture);
    if (!m_picture) return;
    m_picture->scale = caster.m_scale;
    add(m_picture);
}

void SkillMissile::show() {
    visible = true;
    if (auto* figure = as<Figure>(m_picture)) figure->play("play");
}

void SkillMissile::pausePicture(bool pause) {
    paused = pause;
    if (m_picture) m_picture->paused = pause;
}

void SkillMissile::turnTowards(Point way) {
    // In degrees and with the sign turned: a way of (0, 1) gives -90.
    const float heading = std::atan2(way.y, way.x) / float(M_PI) * -180;
    // The first turn is exempt, as there is no earlier heading to compare with. Later, going from
    // 10 to 170 degrees is a change of 160 and hides the missile.
    if (!isCurved() && m_isTurned && std::abs(heading - rotation) > 135) visible = false;
    m_isTurned = true;
    rotation = heading;
}

void SkillMissile::stopBody() {
    m_isChasing = false;
    if (m_body) Box2dWordManger::deleteUserData(m_body);
}

void SkillMissile::fadeOut() {
    auto* const figure = as<Figure>(m_picture);
    if (figure) figure->stopPlaying();
    if (!m_picture) return removeFromField();
    m_picture->run(opacityTo(0, 0.3f), [this] { removeFromField(); });
}
