#pragma once

#include "battle/scene/Box2dSprite.h"

#include <box2d/box2d.h>

#include <unordered_map>

class BaseSprite;
class SkillBullet;
class SkillShell;

// The physics world of a battle. It moves whoever chases, flies or walks, and tells them when they meet what they look
// for. Nothing bounces: each sensor is heard by one other only.
//
// It lives from the first call of sharedBox2dWordManger() to the next wave or the end of the battle, so ask for it each
// time. Bodies and sensors are Links: they read null once they are destroyed, by whatever road. Destroy them here only.
class Box2dWordManger : public engine::Node {
public:
    static Box2dWordManger* sharedBox2dWordManger();
    static void destroyInstance();
    static void pauseWorld(bool pause);  // the present one, if there is one
    static void stopWorld();             // for good: nothing moves or meets any more, but bodies stay

    // Bodies stand where their sprite stands, which gets a new tag. Range classes 1 to 4 reach 230, 290, 430 and 520
    // points, others everywhere.
    engine::Link<b2Fixture> addBodyForInitSpiite(BaseSprite* unit, int rangeClass);     // answers its range sensor
    engine::Link<b2Fixture> changeBodyForInitSpiite(BaseSprite* unit, int rangeClass);  // in place of m_rangeFixture
    void addBodyForInitButtle(SkillBullet* bullet, int radius);
    void addBodyForInitShell(SkillShell* area, int radius);
    // Where the area of that tag shall land.
    engine::Link<b2Body> addBodyForGround(engine::Point place, int radius, int tag);

    // A mark on the target that only this attacker's sensor feels. Note it in the target's m_attackerFixtures.
    engine::Link<b2Fixture> addSpriteToWorldWithCollision(BaseSprite* target, Box2dSprite* attacker, int radius);

    // These never make a world. What is null or destroyed already does no harm.
    static void deleteUserData(b2Body* body);           // it stops, and moves nobody any more
    static void delBodyFixture(b2Body* body, int tag);  // destroys the body with all its sensors
    static void delFixture(b2Fixture* fixture);         // destroys one sensor or mark

    Box2dWordManger();
    ~Box2dWordManger() override;

private:
    struct Life;
    class Contacts;

    void box2duUdate(float seconds);
    void initMapBoxWorldEdgeShape();
    int getOnlyInt16();
    Life& live(const void* thing);
    engine::Link<b2Body> addBody(const b2BodyDef& definition, int tag, Box2dSprite* sprite = nullptr);
    b2Body& addBodyFor(Box2dSprite& sprite, bool fast);
    engine::Link<b2Fixture> createBodyFixture(b2Body& body, float radius, int tag, engine::Point centre = {});

    std::unique_ptr<Contacts> m_contacts;
    std::unique_ptr<b2World> m_world;
    std::unordered_map<const void*, std::unique_ptr<Life>> m_lives;  // of bodies and sensors; Links to them hang on it
    int m_lastTag = 0;
};
