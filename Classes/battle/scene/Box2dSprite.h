#pragma once

#include "engine/widget.h"

class b2Body;
class b2Fixture;

// What has a body in the physics world of the battle: a unit, a bullet or a moving area.
class Box2dSprite : public engine::Image {
public:
    virtual void Attack() {}  // it has reached its target

    bool m_isRunning = false;  // units: the body walks to the move point
    bool m_isChasing = false;  // units: the body follows the target; bullets: in flight
    engine::Link<b2Body> m_body;  // null once it is destroyed, alone or with its world
};
