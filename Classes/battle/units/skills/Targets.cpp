/*
 * Chooses the units a skill acts on by filtering, sorting or drawing from one side's line-up. The
 * selectors start from theirSide or sideOf and narrow the list with least, allOf or oneOf; byRow
 * picks among them by the skill's row. An empty list means that nobody is hit. Each call reads the
 * battle as it stands, and only chosen also changes something: it may turn the caster.
 */
#include "battle/units/skills/Targets.h"

#include "battle/units/BaseSprite.h"
#include "engine/clock.h"

#include <algorithm>

namespace {

enum TargetType { Self = 1, OwnSide, Opponents };
constexpr float fieldWidth = 720, reachStep = 170, cell = 144;
constexpr int draws = 51;  // after so many the dice give up

Units sideOf(const SkillAction& skill, bool opponents) {
    const BaseSprite& caster = skill.caster();
    // The comparison swaps the sides for an enemy caster: its opponents give false != true, so our
    // line-up is returned, while our own caster gives true != true and gets the enemy's.
    return caster.m_isOurSide != opponents ? caster.m_warLayer->getOurHeroVectorNoSpace()
                                           : caster.m_warLayer->getEnemyHeroVectorNoSpace();
}

float distance(const SkillAction& skill, const BaseSprite& unit) {
    return skill.caster().position.distance(unit.targetPoint());
}

template <class Worth> Units least(const Units& units, Worth worth) {
    const auto found = std::ranges::min_element(units, {}, [&](const Link<BaseSprite>& unit) { return worth(*unit); });
    return found == units.end() ? Units() : Units{*found};
}

Units farthestOf(const SkillAction& skill, const Units& units) {
    // Negated distances let least find the farthest: 100 and 300 become -100 and -300, and -300
    // wins.
    return least(units, [&](const BaseSprite& unit) { return -distance(skill, unit); });
}

template <class Fits> Units allOf(Units units, Fits fits) {
    std::erase_if(units, [&](const Link<BaseSprite>& unit) { return !fits(*unit); });
    return units;
}

Units oneOf(const Units& units) { return units.empty() ? Units() : Units{units[randomNumber() % units.size()]}; }

Units nearestOnes(const SkillAction& skill, size_t count) {
    Units units = theirSide(skill);
    // Stable sorting keeps line-up order among equal distances, so a count of 1 gives the same
    // unit as nearest().
    std::ranges::stable_sort(units, {}, [&](const Link<BaseSprite>& unit) { return distance(skill, *unit); });
    if (units.size() > count) units.resize(count);
    return units;
}

Units anyOnes(const SkillAction& skill, size_t count) {
    const Units units = theirSide(skill);
    if (units.size() <= count) return units;
    Units drawn;
    // A unit drawn twice is skipped but still uses up a draw, so the result can, rarely, be
    // shorter than count. The limit keeps the loop from running on.
    for (int i = 0; i < draws && drawn.size() < count; ++i) {
        BaseSprite* unit = units[randomNumber() % units.size()];
        if (std::ranges::find(drawn, unit, &Link<BaseSprite>::get) == drawn.end()) drawn.push_back(unit);
    }
    return drawn;
}

// The one whom the caster fights. Its anger skill reaches only so far and else takes the nearest.
Units chosen(SkillAction& skill) {
    BaseSprite& caster = skill.caster();
    BaseSprite* const target = skill.target();
    const bool angerSkill = skill.data().id == caster.m_cardData.hero_skill_id1;
    const float reach = float(caster.m_attackRangeType) * reachStep;
    // Other skills keep their target at any distance, even if it no longer fights. The anger skill
    // checks both: with a range type of 2 the reach is 340, so a target at 300 stays and one at
    // 400 is replaced by the nearest.
    if (!angerSkill) return target ? Units{target} : Units();
    if (target && target->isFighting() && distance(skill, *target) <= reach) return {target};

    const Units next = nearest(skill);
    // Too far a nearest unit is given up only when hero_attack_type is 0; with any other value it
    // is taken regardless of reach.
    if (next.empty() || (distance(skill, *next[0]) > reach && !caster.m_cardData.hero_attack_type)) return {};
    caster.setFaceByX(next[0]->position.x);
    return next;
}

Units byRow(SkillAction& skill, bool nearestFirst, bool fixedCount) {
    const int range = skill.data().skill_range, type = skill.data().target_type;
    if (range == 0 && type == Opponents) return sideOf(skill, true);
    if (range == 0 && type == OwnSide) return sideOf(skill, false);
    if (range == -1 && type == Self) return {&skill.caster()};
    if (range == -1 && type == Opponents) return chosen(skill);
    // Pairs not handled above, such as the own side with a range of -1, select nobody. From here
    // on the range is at least 1 and the side is the opponents.
    if (range < 1 || type != Opponents) return {};

    if (range <= 10) {
        // The remainder runs from 0 to range - 1, so adding 1 gives 1, 2 or 3 for a range of 3.
        const size_t count = fixedCount ? size_t(range) : randomNumber() % size_t(range) + 1;
        return nearestFirst ? nearestOnes(skill, count) : anyOnes(skill, count);
    }
    if (nearestFirst) return around(skill, skill.caster().position);
    const Units centre = nearest(skill);
    return centre.empty() ? Units() : around(skill, centre[0]->targetPoint());
}

}  // namespace

Units theirSide(const SkillAction& skill) { return sideOf(skill, skill.data().target_type == Opponents); }

Units nobody(SkillAction&) { return {}; }
Units rowNearest(SkillAction& skill) { return byRow(skill, true, true); }
Units rowRandom(SkillAction& skill) { return byRow(skill, false, true); }
Units rowRandomCount(SkillAction& skill) { return byRow(skill, false, false); }

Units anyone(SkillAction& skill) { return oneOf(theirSide(skill)); }
Units nearest(SkillAction& skill) {
    return least(theirSide(skill), [&](const BaseSprite& unit) { return distance(skill, unit); });
}
Units farthest(SkillAction& skill) { return farthestOf(skill, theirSide(skill)); }
Units farthestOpponent(SkillAction& skill) { return farthestOf(skill, sideOf(skill, true)); }
Units anyOpponent(SkillAction& skill) { return oneOf(sideOf(skill, true)); }
Units weakest(SkillAction& skill) {
    return least(theirSide(skill), [](const BaseSprite& unit) { return unit.m_bloodBar->fraction(); });
}
Units anyHindered(SkillAction& skill) {
    const auto isHindered = [](const BaseSprite& unit) { return unit.m_skillEffectState.hindered(); };
    const Units hindered = allOf(theirSide(skill), isHindered);
    return hindered.empty() ? anyone(skill) : oneOf(hindered);
}

Box band(const SkillAction& skill, float y) {
    const int height = skill.data().skill_range;
    // The half is a whole-number division, so an odd height reaches one further up: 145 around y =
    // 500 spans 428 to 573.
    return {0, y - float(height / 2), fieldWidth, float(height)};
}
Units within(const SkillAction& skill, const Box& area) {
    return allOf(theirSide(skill), [&](const BaseSprite& unit) { return area.contains(unit.targetPoint()); });
}
Units around(const SkillAction& skill, Point centre) {
    const float range = float(skill.data().skill_range);
    return allOf(theirSide(skill),
                 [&](const BaseSprite& unit) { return unit.targetPoint().distance(centre) <= range; });
}

std::function<Units(SkillAction&)> ahead(float width, float height) {
    // Width and height are captured by value because the returned function outlives this call;
    // position and facing are read only when it runs.
    return [=](SkillAction& skill) {
        const BaseSprite& caster = skill.caster();
        // The box always extends rightwards from its left edge, so facing left it must begin a
        // full width before the caster: at x = 400 with width 300 it covers 100 to 400.
        const float left = caster.m_isFaceRight ? caster.position.x : caster.position.x - width;
        return within(skill, {left, caster.position.y - height / 2, width, height});
    };
}
Units bandAtFeet(SkillAction& skill) { return within(skill, band(skill, skill.caster().position.y)); }
Units bandAtMiddle(SkillAction& skill) { return within(skill, band(skill, skill.caster().middle().y)); }
Units bandAtFeetPlain(SkillAction& skill) {
    const Box area = band(skill, skill.caster().position.y);
    return allOf(theirSide(skill), [&](const BaseSprite& unit) { return area.contains(unit.position); });
}

Point placeNear(const SkillAction& skill, Point centre) {
    for (int i = 0; i < draws; ++i) {
        // One of six directions, 60 degrees apart; the first gives an offset of about (72, 125). A
        // place outside the battlefield is drawn again, and if every draw fails the centre itself
        // is returned, without being checked.
        const float angle = float(randomNumber() % 6 + 1) / 3 * float(M_PI);
        const Point place = centre + Point{std::cos(angle), std::sin(angle)} * cell;
        if (skill.caster().m_warRect.contains(place)) return place;
    }
    return centre;
}
