#pragma once

#include "battle/units/BaseSprite.h"
#include "battle/units/skills/Targets.h"
#include "battle/units/Whole.h"
#include "config/rules/EffectKind.h"
#include "engine/clock.h"

#include <algorithm>

// Skills with a course of their own. Each is a class, written in the order in which a player sees it happen: what a
// figure or bullet does next stands inside the call that sends it out. What one cast needs is a captured value, what
// several casts share is a member. SkillRules.cpp says which skill is which class; nothing else includes these files.

// Needs somebody to aim at: without a target nothing happens.
class AtOne : public SkillAction {
protected:
    void deliver(const Units& targets) final {
        if (!targets.empty()) strikeAt(*targets[0]);
    }
    virtual void strikeAt(BaseSprite& target) { SkillAction::deliver({&target}); }
};
