#pragma once

#include "battle/units/skills/SkillAction.h"

// Whom a skill aims at: living units in the order in which they are served. "Their side" is the one that the skill's
// target_type names. Distances count from the caster to BaseSprite::targetPoint(); of equals the first in the line-up
// wins.

Units nobody(SkillAction& skill);

// What the skill's row asks for in target_type and skill_range (0 all, -1 one, up to 10 a number, else a radius):
Units rowNearest(SkillAction& skill);     // the nearest; the radius is around the caster
Units rowRandom(SkillAction& skill);      // any; the radius is around the nearest
Units rowRandomCount(SkillAction& skill); // any, 1 to the number; the radius is around the nearest

// One of their side
Units anyone(SkillAction& skill);
Units nearest(SkillAction& skill);
Units farthest(SkillAction& skill);
Units weakest(SkillAction& skill);        // by share of blood
Units anyHindered(SkillAction& skill);    // held by a harmful effect; where nobody is, anyone

// Of the opponents, whatever target_type says
Units anyOpponent(SkillAction& skill);
Units farthestOpponent(SkillAction& skill);

// All of their side within an area. Bands cross the whole field and are skill_range high
std::function<Units(SkillAction&)> ahead(float width, float height);  // in front of the caster
Units bandAtFeet(SkillAction& skill);
Units bandAtFeetPlain(SkillAction& skill);  // measured from where units stand, not from where they are aimed at
Units bandAtMiddle(SkillAction& skill);

// For scripts
Units theirSide(const SkillAction& skill);
Units within(const SkillAction& skill, const Box& area);
Box band(const SkillAction& skill, float y);                 // that height is its middle
Units around(const SkillAction& skill, Point centre);        // skill_range wide
Point placeNear(const SkillAction& skill, Point centre);     // a step away, inside the caster's battlefield
