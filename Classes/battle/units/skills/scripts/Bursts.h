#pragma once

#include "battle/units/skills/scripts/Script.h"

// Shots one after the other, each at one of the targets by chance, shared out evenly.
class Burst : public SkillAction {
public:
    Burst(int shots, float interval, float first = 0) : m_shots(shots), m_interval(interval), m_first(first) {}

protected:
    void deliver(const Units& targets) override {
        if (targets.empty()) return;  // shots of the cast before may still be due
        m_targets.clear();
        for (BaseSprite* unit : targets) m_targets.push_back({unit, 0});
        m_shot = 0;
        every(m_interval, &Burst::updateIntervalBullet, {.first = m_first, .calls = m_shots});
    }
    virtual void shoot(BaseSprite& target, int) { createBullet(&target); }

private:
    void updateIntervalBullet() {
        const int count = int(m_targets.size()), most = (m_shots + count - 1) / count;
        for (int draws = 0; draws < 51; ++draws) {
            auto& [unit, shots] = m_targets[randomNumber() % m_targets.size()];
            if (shots >= most) continue;
            ++shots;
            if (unit) shoot(*unit, m_shot);
            ++m_shot;
            return;
        }
    }
    const int m_shots;
    const float m_interval, m_first;
    std::vector<std::pair<Link<BaseSprite>, int>> m_targets;  // with the shots that each has had
    int m_shot = 0;
};

// Seven explosions around the targets. Their effects land once, with the last one.
class Explosions : public Burst {
public:
    Explosions() : Burst(count, 0.1f) {}

private:
    static constexpr int count = 7;
    void deliver(const Units& targets) override {
        m_left = count;
        Burst::deliver(targets);
    }
    void shoot(BaseSprite& target, int) override {
        createShell({.kind = SkillArea::Thrown, .end = target.targetPoint()}, [this](Point place) {
            playShockEffect();
            playOnField({data().skill_middle, place, OnGround}, [this](Figure&) {
                if (--m_left == 0) land(rowNearest(*this), {});
            });
        });
    }
    int m_left = 0;
};

// Three flames appear over the caster and fly off one by one.
class Flames : public Burst {
public:
    Flames() : Burst(3, 0.1f, 0.5f) {}

private:
    void deliver(const Units& targets) override {
        const auto track = tables().getConfigtab_skill_trajectoryDataST(data().track_id);
        removeExtras();
        for (Point place : {Point{172, 161}, Point{-3, 288}, Point{-160, 165}}) {
            auto& flame = make<Figure>(track.bullet_texture);
            flame.position = place;
            flame.rotation = 90;
            caster().add(flame);
            flame.play("play2");
            m_extras.push_back(flame);
        }
        m_origin = caster().position;
        Burst::deliver(targets);
    }
    void shoot(BaseSprite& target, int shot) override {
        Node* const flame = size_t(shot) < m_extras.size() ? m_extras[size_t(shot)].get() : nullptr;
        if (!flame) return;
        const Point place = flame->position;
        createBullet(&target, {}, Aim::Middle, m_origin + Point{caster().m_isFaceRight ? place.x : -place.x, place.y});
        flame->leave();
    }
    Point m_origin;
};
