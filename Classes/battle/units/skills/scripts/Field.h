#pragma once

#include "battle/units/skills/scripts/Script.h"

// --- Blows: a figure plays on the field, and its strike reaches whom it finds then

class BlowAtTarget : public AtOne {
    void strikeAt(BaseSprite& target) override {
        playOnField({data().skill_middle, target.targetPoint()}, [this](Figure& blow) {
            playShockEffect();
            strike(around(*this, blow.position));
        });
    }
};

class BlowAtWeakest : public AtOne {
    void strikeAt(BaseSprite& target) override {
        playOnField({data().skill_middle, target.targetPoint(), OnGround}, [this](Figure& blow) {
            strike(around(*this, blow.position));
        });
    }
};

class BlowOnTarget : public AtOne {  // and on nobody else
    void strikeAt(BaseSprite& target) override {
        playOnField({data().skill_middle, target.targetPoint()}, [this, targets = Units{target}](Figure&) mutable {
            strike(std::exchange(targets, {}));  // only once
        });
    }
};

class BlowAtMidfield : public SkillAction {  // on the targets of the cast, wherever they are by now
    void deliver(const Units& targets) override {
        playOnField({data().skill_middle, {360, 740}}, [this, targets = Units(targets)](Figure&) mutable {
            playShockEffect();
            strike(std::exchange(targets, {}));  // only once
        });
    }
};

class BurstAtCaster : public SkillAction {
    void deliver(const Units&) override {
        playOnField({data().skill_middle, caster().position}, [this](Figure&) {
            playShockEffect();
            strike(rowNearest(*this));
        });
        SkillAction::deliver({});
    }
};

class WaveFromEdge : public SkillAction {
    void deliver(const Units&) override {
        const bool ours = caster().m_isOurSide;
        playOnField({.name = data().skill_middle, .place = {360, ours ? 0.f : 1280.f}, .rotation = ours ? 0.f : 180.f},
                    [this](Figure&) {
                        playShockEffect();
                        strike(rowNearest(*this));
                    });
    }
};

class SplashingBullet : public AtOne {
    void strikeAt(BaseSprite& target) override {
        createBullet(&target, [this](BaseSprite* unit) {
            playOnField({data().skill_middle, unit->targetPoint(), OnGround}, [this](Figure& splash) {
                strike(around(*this, splash.position));
            });
            playHitedSkillAction(unit);
        });
    }
};

class BurstingBullet : public AtOne {  // hits only by its burst
    void strikeAt(BaseSprite& target) override {
        createBullet(&target, [this](BaseSprite* unit) {
            playOnField({data().skill_middle, unit->targetPoint()}, [this](Figure& burst) {
                playShockEffect();
                strike(around(*this, burst.position));
            });
        });
    }
};

class BulletsAtFeet : public SkillAction {
    void deliver(const Units& targets) override {
        for (BaseSprite* unit : targets) createBullet(unit, {}, Aim::Feet);
    }
};

// --- Strikes from above

// Finds a place of a grid in the middle of the field that keeps away from all others. After many tries it answers
// false; the place is then the last one tried.
inline bool findPlace(const std::vector<Point>& taken, Point& place) {
    for (int draws = 0; draws < 51; ++draws) {
        place = {float(randomNumber() % 3 + 2) * 144 - 72, float(randomNumber() % 3 + 3) * 168 - 84};
        if (std::ranges::all_of(taken, [&](Point other) { return whole(place.distance(other)) >= 144; })) return true;
    }
    return false;
}

// Three rocks fall, half a second apart, each on somebody who is chosen at that moment.
class FallingRocks : public SkillAction {
    void deliver(const Units&) override {
        every(0.5f, &FallingRocks::fall, {.calls = 2});
        fall();
    }
    void fall() {
        const Units target = anyone(*this);
        if (target.empty()) return cancel(&FallingRocks::fall);
        const Point ground = target[0]->targetPoint(), up = Point{1, 0}.rotated(float(M_PI) / 3);
        createShell({SkillArea::Falling, up * -1, ground + up * 400, ground}, [this](Point place) {
            playShockEffect();
            playOnField({data().skill_hit_resource, place, OnGround}, [this](Figure& crater) {
                land(around(*this, crater.position), crater.position);
            });
        });
    }
};

class ThrownArea : public AtOne {
    void strikeAt(BaseSprite& target) override {
        createShell({.kind = SkillArea::Thrown, .end = target.targetPoint()}, [this](Point place) {
            playShockEffect();
            playOnField({data().skill_middle, place, OnGround}, [this](Figure& burst) {
                land(around(*this, burst.position), burst.position);
            });
        });
    }
};

// Strikes at random places. The effects land on the caster and make of the place what they can: a summons appears
// there.
class FourFromTheSky : public SkillAction {
protected:
    void deliver(const Units&) override { fall(4); }
    void fall(int count) {
        for (; count > 0; --count) {
            const Point place{float(110 + randomNumber() % 500), float(240 + randomNumber() % 800)};
            playOnField({data().skill_hit_resource, place, OnGround}, [this](Figure& figure) {
                playSkillEffect(&caster(), figure.position);
            });
        }
    }
};
class TwoFromTheSky : public FourFromTheSky {
    void deliver(const Units&) override {
        fall(2);
        SkillAction::deliver({});
    }
};

// One bomb for each opponent, the rest of them at free places of the field. Each falls first and bursts then.
class Bombardment : public SkillAction {
    void deliver(const Units&) override {
        std::vector<Point> places;
        int bombs = data().skill_range;
        for (BaseSprite* unit : theirSide(*this))
            if (bombs-- > 0) places.push_back(unit->targetPoint());
        while (bombs-- > 0)
            if (Point place; findPlace(places, place)) places.push_back(place);
        for (Point place : places)
            createShell({.kind = SkillArea::Thrown, .end = place}, [this](Point ground) { fall(ground); });
    }
    void fall(Point place) {
        const auto track = tables().getConfigtab_skill_trajectoryDataST(data().track_id);
        const FieldPicture falling{.name = track.bullet_texture, .place = place, .z = OnGround, .movement = "play2"};
        playOnField(falling, [this](Figure& bomb) {
            removeSkillArm(bomb);
            playOnField({data().skill_hit_resource, bomb.position}, [this](Figure& burst) {
                Units near;
                for (BaseSprite* unit : theirSide(*this))
                    if (unit->targetPoint().distance(burst.position) <= 144) near.push_back(unit);
                land(near, burst.position);
            });
        });
    }
};

// --- Across the field

// A band over the whole width. It hits whoever is in it when it strikes.
class Band : public SkillAction {
protected:
    void strikeAcross(float y) {
        playOnField({data().skill_middle, {360, y}}, [this, y](Figure&) {
            playShockEffect();
            hitEach(within(*this, band(*this, y)));
        });
    }
};
class BandAtTarget : public Band {
    void deliver(const Units& targets) override {
        if (!targets.empty()) strikeAcross(targets[0]->targetPoint().y);
    }
};
class BandAtCaster : public Band {
    void deliver(const Units&) override { strikeAcross(caster().middle().y); }
};

// Sweeps a band in three strikes from left to right and, while somebody lives, another one back.
class Sweep : public AtOne {
    void strikeAt(BaseSprite& target) override { sweep(target, false); }

    void sweep(BaseSprite& target, bool back) {
        const auto struck = [this, back, strike = 0](Figure& blade) mutable {
            const int height = data().skill_range, column = back ? 2 - strike : strike;
            const Box area{float(column) * 240, blade.position.y - float(height / 2), 240, float(height)};
            ++strike;
            playShockEffect();
            for (BaseSprite* unit : theirSide(*this))
                if (area.contains(unit->middle())) playHitedSkillAction(unit);
        };
        const auto ended = [this, back] {
            const Units next = back ? Units() : anyone(*this);
            if (!next.empty()) sweep(*next[0], true);
        };
        playOnField({.name = data().skill_middle, .place = {360, target.middle().y}, .mirrored = back}, struck, ended);
    }
};

// A wide wave to the right at somebody's height, and 1.2 s later one back at somebody else's.
class TwoWaves : public AtOne {
    void strikeAt(BaseSprite& target) override {
        const float y = target.middle().y;
        createShell({SkillArea::WideWave, {1, 0}, {-50, y}, {820, y}});
        after(1.2f, &TwoWaves::waveBack);
    }
    void waveBack() {
        const Units target = anyone(*this);
        if (target.empty()) return;
        const float y = target[0]->middle().y;
        createShell({SkillArea::WideWave, {-1, 0}, {770, y}, {-100, y}});
    }
};

// Three waves from the caster, spread over a quarter: upwards where most opponents are above it, else downwards.
class Fan : public SkillAction {
    void deliver(const Units&) override {
        const Units units = theirSide(*this);
        const auto isAbove = [this](BaseSprite* unit) { return unit->position.y > caster().position.y; };
        const auto above = std::ranges::count_if(units, isAbove), below = std::ssize(units) - above;
        const bool up = above > below || (above == below && caster().m_isOurSide);
        for (int turn : {1, 2, 3}) {
            const float angle = float(turn + (up ? 0 : 4)) * float(M_PI) / 4;
            createShell({.kind = SkillArea::Wave, .direction = Point{1, 0}.rotated(angle)});
        }
    }
};

// --- Traps

// One trap for each point of its range, on free places in the middle of the field.
class StandingTraps : public SkillAction {
    void deliver(const Units&) override {
        std::vector<Point> places;
        for (int i = 0; i < data().skill_range; ++i) {
            Point place;
            if (findPlace(places, place)) places.push_back(place);
            createShell({.kind = SkillArea::Trap, .start = place});
        }
    }
};

// Snaps shut and then hits whoever stands in it, five times.
class SnappingTrap : public AtOne {
    void strikeAt(BaseSprite& target) override {
        const Point place = target.targetPoint();
        const Box area{place.x - 180, place.y - 50, 360, 100};
        m_strikesLeft = 5;
        playOnField({.name = data().skill_middle, .place = place, .z = OnGround, .movement = "play01",
                     .stays = [this] { return m_strikesLeft > 0; }},
                    [this, area, shut = false](Figure& trap) mutable {
                        if (!std::exchange(shut, true)) return trap.play("play02");
                        --m_strikesLeft;
                        hitEach(within(*this, area));
                    });
    }
    int m_strikesLeft = 0;
};

// --- Effects at a place

class Summoning : public SkillAction {
    void deliver(const Units& targets) override {
        const Point place = placeNear(*this, caster().position);
        playOnField({data().skill_hit_resource, place, OnGround});
        land(targets, place);
    }
};

class PlaceNearAnyone : public AtOne {
    void strikeAt(BaseSprite& target) override { land(rowNearest(*this), placeNear(*this, target.position)); }
};
class PlaceNearFarthest : public AtOne {
    void strikeAt(BaseSprite& target) override { land(rowNearest(*this), placeNear(*this, target.targetPoint())); }
};
