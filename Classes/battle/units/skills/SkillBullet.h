#pragma once

#include "battle/units/skills/SkillMissile.h"

enum class Aim { Middle, Feet };

// Flies at one unit and hits it when the physics world says so, or fades when it or the caster dies.
class SkillBullet : public SkillMissile {
public:
    SkillBullet(BaseSprite& caster, BaseSprite& target, int track, Aim aim, engine::Call<void(BaseSprite*)> landed);
    void bulletStartMove();                                                 // once it is placed and on the field
    void Attack() override;
    void spriteDieCallBack(const std::string& name, engine::Object* unit);  // ends it, also without a unit

    BaseSprite* target() const { return m_target; }
    engine::Point wayToTarget() const;                                      // bent where it flies a curve
    bool isCurved() const override { return m_track.track_type == 1; }
    const Aim m_aim;

private:
    void removeFromField() override;
    void cleanDieListion();
    engine::Link<BaseSprite> m_target;
    engine::Call<void(BaseSprite*)> m_landed;
    bool m_bendsRight = false;
};
