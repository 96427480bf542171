/*
 * Keeps a Box2D world without gravity in step with the sprites of a battle. A sprite's body
 * carries a sensor whose group is the sprite's tag, and a mark with that same tag on the target
 * makes the two touch. A frame steps the world, lets body and sprite take their places from one
 * another, sets the velocities for the next step and then tells one touching pair that it has met.
 * The Life of a body or sensor is what Links to it hang on, so it must go together with the Box2D
 * object.
 */
#include "battle/scene/Box2dWordManger.h"

#include "battle/units/BaseSprite.h"
#include "battle/units/skills/SkillBullet.h"
#include "battle/units/skills/SkillShell.h"

#include <algorithm>

// A range of 230 points becomes a circle of about 7.2 metres, within the sizes for which Box2D is
// tuned.
constexpr float perMetre = 32;  // design points
static b2Vec2 metres(Point point) { return {point.x / perMetre, point.y / perMetre}; }
static Point points(const b2Vec2& place) { return {place.x * perMetre, place.y * perMetre}; }

// Lies below the first tag, 101, so no sprite can be given the group of the walls.
constexpr int wallGroup = 1;
static bool endsAtWalls(const SkillShell& area) {
    return area.m_area.kind == SkillArea::Wave || area.m_area.kind == SkillArea::WideWave;
}

// Feels only those of its own group.
static b2FixtureDef sensor(const b2Shape& shape, int group) {
    b2FixtureDef definition;
    definition.shape = &shape;
    definition.isSensor = true;
    // Equal positive groups touch in Box2D whatever the masks say, and everything else goes by the
    // masks. With a mask of 0, a sensor of group 101 feels others of group 101 and nothing more.
    definition.filter.maskBits = 0;
    definition.filter.groupIndex = int16_t(group);
    return definition;
}

// Not made by make(), which would keep it to the end of the frame: Links must read null at once, since the world gives
// the place of what it destroys to the next one. Of a body it also knows whom it moves, and by which tag.
struct Box2dWordManger::Life : Object {
    // Null for sensors, for landing grounds and after deleteUserData(); a body without a sprite is
    // not driven.
    Link<Box2dSprite> sprite;
    int tag = 0;
};

// The pairs that touch now, in the order in which they met. Nobody is told while the world steps.
class Box2dWordManger::Contacts : public b2ContactListener {
public:
    struct Pair {
        b2Fixture *one, *other;
        bool operator==(const Pair&) const = default;
    };
    std::vector<Pair> pairs;

private:
    // Box2D locks its world during Step(), and bodies can be neither made nor destroyed then. So
    // the pair is only noted here, and box2duUpdate() tells it after the step.
    void BeginContact(b2Contact* contact) override {
        pairs.push_back({contact->GetFixtureA(), contact->GetFixtureB()});
    }
    // Box2D calls this also when a touching fixture or its body is destroyed, so no pair is left
    // with a dangling pointer. A contact keeps the order of its two fixtures, which is why the
    // same Pair is found again.
    void EndContact(b2Contact* contact) override {
        const auto found = std::ranges::find(pairs, Pair{contact->GetFixtureA(), contact->GetFixtureB()});
        if (found != pairs.end()) pairs.erase(found);
    }
};

// --- The world

static Hold<Box2dWordManger>& present() {
    // The holder is never deleted, so nothing of the world is torn down among the static objects
    // at program exit.
    static auto& one = *new Hold<Box2dWordManger>;
    return one;
}
Box2dWordManger* Box2dWordManger::sharedBox2dWordManger() {
    if (!present()) present() = make<Box2dWordManger>();
    return present();
}
void Box2dWordManger::destroyInstance() {
    if (!present()) return;
    stopWorld();
    // What make() gave may live on to the end of the frame. Clearing the lives makes the Links to
    // bodies and sensors read null now, and the update has been cancelled before, as it would read
    // these lives.
    present()->m_lives.clear();
    present() = {};
}
void Box2dWordManger::pauseWorld(bool pause) {
    if (present()) present()->paused = pause;
}
void Box2dWordManger::stopWorld() {
    if (present()) present()->cancel(&Box2dWordManger::box2duUdate);
}

Box2dWordManger::Box2dWordManger()
    : m_contacts(std::make_unique<Contacts>()), m_world(std::make_unique<b2World>(b2Vec2{0, 0})) {
    // The world keeps a bare pointer to its listener. m_contacts is declared before m_world and is
    // therefore destroyed after it.
    m_world->SetContactListener(m_contacts.get());
    initMapBoxWorldEdgeShape();
    every(0, &Box2dWordManger::box2duUdate, {.offStage = true});
}
// Stands here because the unique_ptrs need the full types of Life and Contacts.
Box2dWordManger::~Box2dWordManger() = default;

// Four walls round the field, where moving areas end.
void Box2dWordManger::initMapBoxWorldEdgeShape() {
    // The inner faces lie at x -190 and 910 and at y -40 and 1320, and the walls overlap at the
    // corners. An area of radius 60 that moves up is thus felt when its centre is at about y 1260.
    const struct { Point centre; float halfWidth, halfHeight; } walls[] = {
        {{360, -50}, 1120, 10}, {{360, 1330}, 1120, 10}, {{-200, 640}, 10, 1380}, {{920, 640}, 10, 1380}};
    for (const auto& wall : walls) {
        // A b2BodyDef is static unless told otherwise, and areaMeets() knows walls and grounds by
        // that.
        b2BodyDef definition;
        definition.position = metres(wall.centre);
        b2PolygonShape box;
        box.SetAsBox(wall.halfWidth / perMetre, wall.halfHeight / perMetre);
        const b2FixtureDef fixture = sensor(box, wallGroup);
        m_world->CreateBody(&definition)->CreateFixture(&fixture);
    }
}

// --- Bodies and sensors

// Unique among living bodies, and small enough for the group of a sensor.
int Box2dWordManger::getOnlyInt16() {
    // Counts 101, 102 and so on to 32767, the largest int16_t, then begins again at 101 and skips
    // tags that a living body has. Sensors have tag 0 in their Life and do not count. A landing
    // ground keeps the tag of its area taken even when the area's own body is gone.
    constexpr int first = 101, last = 32767;
    const auto isTaken = [this](const auto& life) { return life.second->tag == m_lastTag; };
    do m_lastTag = m_lastTag < first || m_lastTag == last ? first : m_lastTag + 1;
    while (std::ranges::any_of(m_lives, isTaken));
    return m_lastTag;
}

// The map holds pointers, so a Life stays at its address when the map grows; the user data of
// bodies and the Links rely on that.
Box2dWordManger::Life& Box2dWordManger::live(const void* thing) { return *(m_lives[thing] = std::make_unique<Life>()); }

Link<b2Body> Box2dWordManger::addBody(const b2BodyDef& definition, int tag, Box2dSprite* sprite) {
    b2Body* const body = m_world->CreateBody(&definition);
    Life& life = live(body);
    life.sprite = sprite;
    life.tag = tag;
    // The world keeps this as a bare number. As long as it steps, a Life may go only together with
    // its body.
    body->GetUserData().pointer = reinterpret_cast<uintptr_t>(&life);
    return {life, body};
}
b2Body& Box2dWordManger::addBodyFor(Box2dSprite& sprite, bool fast) {
    // A sprite has one body at most. With the new one it gets a new tag, so marks that were set
    // for the old tag no longer answer it.
    delBodyFixture(sprite.m_body, sprite.tag);
    sprite.tag = getOnlyInt16();
    b2BodyDef definition;
    definition.type = b2_dynamicBody;
    definition.position = metres(sprite.position);
    definition.bullet = fast;
    definition.allowSleep = false;  // two sleepers that move into one another report no contact
    sprite.m_body = addBody(definition, sprite.tag, &sprite);
    return *sprite.m_body;
}
Link<b2Fixture> Box2dWordManger::createBodyFixture(b2Body& body, float radius, int tag, Point centre) {
    b2CircleShape circle;
    circle.m_radius = radius / perMetre;
    // Measured from the body, so a mark on the middle of a target travels with it.
    circle.m_p = metres(centre);
    const b2FixtureDef definition = sensor(circle, tag);
    b2Fixture* const fixture = body.CreateFixture(&definition);
    return {live(fixture), fixture};
}

static float reach(int rangeClass) {
    constexpr float reaches[] = {230, 290, 430, 520};
    return rangeClass >= 1 && rangeClass <= 4 ? reaches[rangeClass - 1] : 1280;
}
Link<b2Fixture> Box2dWordManger::addBodyForInitSpiite(BaseSprite* unit, int rangeClass) {
    b2Body& body = addBodyFor(*unit, false);  // gives it its tag
    return createBodyFixture(body, reach(rangeClass), unit->tag);
}
Link<b2Fixture> Box2dWordManger::changeBodyForInitSpiite(BaseSprite* unit, int rangeClass) {
    if (!unit->m_body) return {};
    // Only the sensor changes. The tag stays, so marks already set for this unit are felt by the
    // new range, too.
    delFixture(unit->m_rangeFixture);
    return createBodyFixture(*unit->m_body, reach(rangeClass), unit->tag);
}
void Box2dWordManger::addBodyForInitButtle(SkillBullet* bullet, int radius) {
    b2Body& body = addBodyFor(*bullet, true);
    createBodyFixture(body, float(radius), bullet->tag);
}
void Box2dWordManger::addBodyForInitShell(SkillShell* area, int radius) {
    b2Body& body = addBodyFor(*area, true);
    createBodyFixture(body, float(radius), area->tag);
    // A fixture has one group only, so it takes a second circle to feel the walls; the first feels
    // the marks with the area's tag.
    if (endsAtWalls(*area)) createBodyFixture(body, float(radius), wallGroup);
}
Link<b2Body> Box2dWordManger::addBodyForGround(Point place, int radius, int tag) {
    b2BodyDef definition;
    definition.position = metres(place);
    // Static and without a sprite. That is how areaMeets() tells it from a unit.
    const Link<b2Body> body = addBody(definition, tag);
    createBodyFixture(*body, float(radius), tag);
    return body;
}

// Where on the target it is felt.
static bool isMarkedInTheMiddle(const BaseSprite& target, const Box2dSprite& attacker) {
    // A moving area meets the middle point, a standing one the target's position.
    if (const auto* area = as<SkillShell>(&attacker)) return area->m_track.speed != 0;
    if (const auto* bullet = as<SkillBullet>(&attacker)) return bullet->m_aim == Aim::Middle;
    return target.m_resId == LargeBoss;
}
Link<b2Fixture> Box2dWordManger::addSpriteToWorldWithCollision(BaseSprite* target, Box2dSprite* attacker, int radius) {
    // The group is the attacker's tag as it is now, so the attacker must have its body before a
    // mark is set for it.
    if (!target->m_body) return {};
    return createBodyFixture(*target->m_body, float(radius), attacker->tag,
                             isMarkedInTheMiddle(*target, *attacker) ? target->m_middlePoint : Point());
}

void Box2dWordManger::deleteUserData(b2Body* body) {
    // Only the address is looked up, so a null or dead pointer is not followed.
    if (!present() || !present()->m_lives.contains(body)) return;
    present()->m_lives[body]->sprite = {};
    body->SetLinearVelocity({0, 0});
}
void Box2dWordManger::delBodyFixture(b2Body* body, int) {
    if (!present() || !present()->m_lives.contains(body)) return;
    // The lives of the sensors go first, because DestroyBody() frees the list that is walked here.
    // Marks that attackers have set on this body go with it.
    for (b2Fixture* fixture = body->GetFixtureList(); fixture; fixture = fixture->GetNext())
        present()->m_lives.erase(fixture);
    present()->m_lives.erase(body);
    present()->m_world->DestroyBody(body);
}
void Box2dWordManger::delFixture(b2Fixture* fixture) {
    // erase() answers 0 for what is null or gone, and then the fixture is not touched.
    if (present() && present()->m_lives.erase(fixture)) fixture->GetBody()->DestroyFixture(fixture);
}

// --- A frame

namespace {

void ride(b2Body& body, Box2dSprite& sprite) { sprite.position = points(body.GetPosition()); }
// The speed is in points a second: straight up at 160 gives a velocity of (0, 5) metres a second.
void fly(b2Body& body, Point way, int speed) { body.SetLinearVelocity(metres(way * float(speed))); }
// The reverse of ride(): here the sprite leads and the body follows. Without it, a sprite moved by
// an action would jump back at the next ride().
void stay(b2Body& body, const Box2dSprite& sprite) {
    body.SetLinearVelocity({0, 0});
    body.SetTransform(metres(sprite.position), 0);
}

void driveArea(b2Body& body, SkillShell& area) {
    if (area.m_area.kind == SkillArea::Trap) return;
    ride(body, area);
    fly(body, area.m_area.direction, area.m_track.speed);
    if (area.lands()) area.turnTowards(area.m_area.end - area.position);
}
void driveBullet(b2Body& body, SkillBullet& bullet) {
    // A bullet that is not in flight or has lost its target leads its body instead of following
    // it.
    if (!bullet.m_isChasing || !bullet.target()) return stay(body, bullet);
    ride(body, bullet);
    // Reckoned anew in each frame from the place just reached, so the bullet follows a target that
    // moves.
    const Point way = bullet.wayToTarget();
    fly(body, way.unit(), bullet.m_track.speed);
    if (!bullet.keepsHeading()) bullet.turnTowards(way);
}
void driveUnit(b2Body& body, BaseSprite& unit) {
    if (!unit.isFighting()) return;
    const BaseSprite* const target = unit.m_attackTarget;
    const bool chases = unit.m_isChasing && target && target->isFighting() && !unit.m_isPauseState;
    // A chase goes before a walk. A unit that chases a fallen target stands still even if
    // m_isRunning is set; it walks to its move point only when m_isChasing is false.
    if (!chases && (!unit.m_isRunning || unit.m_isChasing)) return stay(body, unit);
    ride(body, unit);
    const Point goal = chases ? target->position : unit.m_moveToPoint;
    fly(body, (goal - unit.position).unit(), unit.m_warData.moveSpeed);
}

void drive(b2Body& body, Box2dSprite& sprite) {
    if (auto* unit = as<BaseSprite>(&sprite)) driveUnit(body, *unit);
    else if (auto* bullet = as<SkillBullet>(&sprite)) driveBullet(body, *bullet);
    else if (auto* area = as<SkillShell>(&sprite)) driveArea(body, *area);
}

// An area meets units, the walls, or the ground where it lands. Who is held out of the fight must not keep the others
// from their turn.
bool areaMeets(SkillShell& area, Box2dSprite* other, const b2Body& otherBody) {
    // A static body without a sprite is a wall or a landing ground, and the area's kind decides
    // which: waves are removed there, landing areas strike without a unit. A unit out of the
    // fight, or a moving body that has lost its sprite, answers false, and the search goes on to
    // the next pair.
    if (auto* unit = as<BaseSprite>(other); unit && unit->isFighting()) area.Attack(unit);
    else if (other || otherBody.GetType() != b2_staticBody) return false;
    else if (endsAtWalls(area)) area.removeFromWar();
    else if (area.lands()) area.Attack(nullptr);
    return true;
}

// Answers whether the other is what the one looks for.
bool meet(Box2dSprite* one, Box2dSprite* other, const b2Body& otherBody) {
    if (auto* area = as<SkillShell>(one)) return areaMeets(*area, other, otherBody);
    const auto* unit = as<BaseSprite>(one);
    const auto* bullet = as<SkillBullet>(one);
    const BaseSprite* const target = unit ? unit->m_attackTarget.get() : bullet ? bullet->target() : nullptr;
    // Touching is not enough: a mark left on an earlier target may still lie in the range, so the
    // other must be the present target and the chase still on.
    if (!target || target != other || !one->m_isChasing) return false;
    // drive() has just set a velocity for the next step, which would carry the attacker on into
    // its target. It is cleared before Attack(), while the body is sure to be there.
    one->m_body->SetLinearVelocity({0, 0});
    one->Attack();
    return true;
}

}  // namespace

// One meeting a frame is told. Who was told stops looking, so the others have their turn in the next frames.
void Box2dWordManger::box2duUdate(float seconds) {
    m_world->Step(seconds, 6, 2);
    const auto spriteOf = [](b2Body& body) {
        const auto* life = reinterpret_cast<const Life*>(body.GetUserData().pointer);
        return life ? life->sprite.get() : nullptr;
    };
    // Comes after the step, so sprites take the places just reached and the meetings below see
    // them there. drive() must not destroy bodies, since GetNext() is read after it.
    for (b2Body* body = m_world->GetBodyList(); body; body = body->GetNext())
        if (Box2dSprite* const sprite = spriteOf(*body)) drive(*body, *sprite);
    for (const auto& [oneFixture, otherFixture] : m_contacts->pairs) {
        // Walls have no user data, so spriteOf() answers null for them as for grounds.
        b2Body &one = *oneFixture->GetBody(), &other = *otherFixture->GetBody();
        Box2dSprite *const first = spriteOf(one), *const second = spriteOf(other);
        // Which of the two is A or B says nothing about who attacks, so both ways are tried.
        if (meet(first, second, other) || meet(second, first, one)) return;  // the list may have changed
    }
}
