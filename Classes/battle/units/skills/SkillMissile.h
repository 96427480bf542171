#pragma once

#include "battle/scene/Box2dSprite.h"
#include "battle/scene/WarScenceLayer.h"

// What a skill sends over the battlefield: a bullet or a moving area. Its row of tab_skill_trajectory says how it looks
// and flies.
class SkillMissile : public Box2dSprite {
public:
    SkillMissile(BaseSprite& caster, int track);
    void pausePicture(bool pause);  // the physics world stops its flight

    const tab_skill_trajectoryDataStruct m_track;
    float m_heading = 0;            // the last one, in degrees
    bool keepsHeading() const { return m_track.id == steady; }
    void turnTowards(engine::Point way);

protected:
    static constexpr int steady = 220049;  // flies as it was launched, and its picture outlasts the blow
    void fadeOut();                        // and is removed
    void stopBody();                       // nothing moves it any more, and it meets nobody
    virtual void removeFromWar() = 0;      // at once

    engine::Link<WarScenceLayer> m_warLayer;
    engine::Link<BaseSprite> m_caster;
    engine::Link<engine::Node> m_picture;
};
