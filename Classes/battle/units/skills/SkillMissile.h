#pragma once

#include "battle/scene/Box2dSprite.h"
#include "battle/scene/WarScenceLayer.h"
#include "battle/units/Specials.h"

// What a skill sends over the battlefield: a bullet or a moving area. Its row of tab_skill_trajectory says how it looks
// and flies.
class SkillMissile : public Box2dSprite {
public:
    SkillMissile(BaseSprite& caster, int track);
    void pausePicture(bool pause);          // and its own clock; the physics world stops its flight
    void turnTowards(engine::Point way);    // turning back, it has missed its goal and is hidden; not on a curve

    const tab_skill_trajectoryDataStruct m_track;
    virtual bool isCurved() const { return false; }
    bool keepsHeading() const { return m_track.id == steadyFlight; }

protected:
    void show();                            // and begins to move
    void stopBody();                        // nothing moves it any more, and it meets nobody
    void fadeOut();                         // and is removed
    virtual void removeFromField() = 0;     // at once

    engine::Link<WarScenceLayer> m_warLayer;
    engine::Link<BaseSprite> m_caster;
    engine::Link<engine::Node> m_picture;

private:
    bool m_isTurned = false;
};
