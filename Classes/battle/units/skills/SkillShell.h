#pragma once

#include "battle/units/skills/SkillMissile.h"

// An area that moves over the field.
struct SkillArea {
    enum Kind { Wave, Trap, Falling, WideWave, Thrown } kind;  // Wave and Thrown start at the caster
    engine::Point direction = {}, start = {}, end = {};
};

// Waves and traps hit each opponent whom they touch once; what falls or is thrown acts where it lands. The physics
// world tells it what it meets.
class SkillShell : public SkillMissile {
public:
    SkillShell(BaseSprite& caster, const SkillArea& area, int track, engine::Call<void(BaseSprite*)> touched,
               engine::Call<void(engine::Point)> landed);
    void shellStartMove();                                                  // once it is placed and on the field
    void Attack(BaseSprite* unit);                                          // null: it has landed
    void removeFromWar();                                                   // its way is over
    void spriteDieCallBack(const std::string& name, engine::Object* unit);  // fades, also without a unit

    const SkillArea m_area;
    bool lands() const { return m_area.kind == SkillArea::Falling || m_area.kind == SkillArea::Thrown; }

private:
    using Box2dSprite::Attack;
    void removeFromField() override;
    void withdraw();
    Units opponents() const;
    engine::Call<void(BaseSprite*)> m_touched;
    engine::Call<void(engine::Point)> m_landed;
    engine::Link<b2Body> m_ground;
};
