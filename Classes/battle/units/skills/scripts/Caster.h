#pragma once

#include "app/TimeUtil.h"
#include "battle/units/skills/scripts/Script.h"

#include <set>

// --- The caster moves

// Dashes from opponent to opponent, strikes each once and returns, with four shadows behind.
class Dash : public SkillAction {
    static constexpr float speed = 2000, pause = 0.18f;

    void deliver(const Units&) override {
        caster().m_isDash = caster().m_armature->paused = true;
        m_home = caster().position;
        hop({});
    }

    // `struck` are places in the row of the living, as it is at each hop.
    void hop(std::set<size_t> struck) {
        const Units living = theirSide(*this);
        size_t next = living.size();
        float nearest = 0;
        for (size_t i = 0; i < living.size(); ++i) {
            const float way = caster().position.distance(living[i]->targetPoint());
            if (struck.contains(i) || (next < living.size() && way >= nearest)) continue;
            next = i;
            nearest = way;
        }
        if (next == living.size()) return goHome();
        struck.insert(next);
        const Link<BaseSprite> target = living[next];
        caster().runTagged(BaseSprite::Walk, flyTo(target->targetPoint()), [this, target] { hitEach({target}); },
                           delay(pause), [this, struck] { hop(struck); });
    }
    void goHome() {
        caster().runTagged(BaseSprite::Walk, flyTo(m_home), [this] { wakeUp(); }, delay(pause),
                           [this] { removeExtras(); });
    }

    Action flyTo(Point place) {
        const Point from = caster().position;
        const float seconds = from.distance(place) / speed;
        place.x >= from.x ? caster().setFaceRight() : caster().setFaceLeft();
        showShadows();
        Point back = (from - place).unit();
        if (place.x < from.x) back.x = -back.x;  // the caster is mirrored
        for (size_t i = 0; i < m_extras.size(); ++i) {
            const float stretch = std::min(seconds, pause);
            const Point way = back * (50 * float(i + 1));
            m_extras[i]->z = back.y < 0 ? int(i) + 1 : -int(i) - 1;
            m_extras[i]->run(goBy(way, stretch), delay(seconds - stretch), goBy(way * -1, pause));
        }
        return goTo(place, seconds);
    }

    void showShadows() {
        if (!m_extras.empty()) return;
        for (int opacity : {255, 180, 105, 30}) {
            auto& shadow = make<Image>("1022_xuying.png");
            shadow.scale = caster().m_scale * 1.2f;
            shadow.opacity = opacity;
            shadow.position = caster().m_middlePoint + Point{-15, 5};
            caster().add(shadow);
            m_extras.push_back(shadow);
        }
    }

    void wakeUp() {
        if (std::exchange(caster().m_isDash, false)) caster().m_armature->paused = caster().isHeldStill();
    }
    void removeExtras() override {  // also when something stops the dash
        wakeUp();
        SkillAction::removeExtras();
    }

    Point m_home;
};

// Casts in quick succession: the first blinks to the target, two strike there, the fourth goes home.
class BlinkCombo : public SkillAction {
    void deliver(const Units& targets) override {
        const int64_t now = TimeUtil::getCurrentTime();
        const bool anew = now - std::exchange(m_lastCast, now) > 3000;
        m_casts = anew ? 1 : m_casts + 1;
        if (anew) {
            m_home = caster().position;
            if (target() && target()->isFighting()) caster().position = target()->targetPoint();
        } else if (m_casts == 4) caster().position = m_home;
        SkillAction::deliver(anew || m_casts == 4 ? Units() : targets);
    }
    int m_casts = 0;
    int64_t m_lastCast = -3001;  // ms
    Point m_home;
};

// --- Skills that keep something

// Adds up what it will do to all its targets, for effects that live on that sum.
class SumOfDamage : public SkillAction {
    void deliver(const Units& targets) override {
        for (int id : m_targetEffects) {
            const auto row = tables().getConfigtab_skill_effectDataST(id);
            if (row.skill_effect_type != Damage) continue;
            for (BaseSprite* unit : targets) {
                const int damage = whole(unit->getAttackValue(caster().m_warData, row, m_skillLevel));
                if (!unit->isNoAttack(row.skill_demage_type)) m_damageSum += std::max(0, damage - unit->m_shieldValue);
            }
            break;
        }
        SkillAction::deliver(targets);
    }
};

// Its hit picture stays on the target until the caster leaves the battle.
class LastingHit : public SkillAction {
    void onExit() override {
        if (m_lastHit) m_lastHit->leave();
        SkillAction::onExit();
    }
};

// Lightning from the caster to its target, drawn of single pieces that flicker once.
class Lightning : public SkillAction {
    void deliver(const Units& targets) override {
        if (!target()) return;
        const Point start = launchPoint(), way = target()->middle() - start;
        const float piece = Image("1030_dian01.png").size().height;
        for (int i = 0, count = whole(way.length() / piece + 0.5f); i < count; ++i) {
            auto& part = make<Image>(i % 2 ? "1030_dian01.png" : "1030_dian02.png");
            part.anchor = {0.5f, 0};
            part.rotation = 90 - std::atan2(way.y, way.x) * 180 / float(M_PI);
            part.position = start + way.unit() * (float(i) * piece);
            m_layer->add(part, AboveAll);
            m_extras.push_back(part);
        }
        const auto flicker = [this] {
            for (Node* part : m_extras)
                if (auto* image = as<Image>(part)) image->flipX = image->flipY = true;
        };
        caster().run(delay(0.1f), flicker, delay(0.1f), [this] { removeExtras(); });
        SkillAction::deliver(targets);
    }
};
