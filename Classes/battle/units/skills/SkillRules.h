#pragma once

#include "battle/units/skills/SkillAction.h"

// How a skill is cast: whom it aims at, and the class that reaches them.
struct SkillRule {
    std::vector<int> skills;
    std::function<Units(SkillAction&)> whom;
    std::function<SkillAction&()> skill;
};

const SkillRule& skillRule(int skillId);
