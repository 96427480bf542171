#pragma once

#include "battle/scene/WarScenceLayer.h"
#include "battle/units/BaseSprite.h"
#include "battle/units/skills/SkillAction.h"
#include "config/rules/EffectKind.h"
#include "engine/player.h"

#include <gtest/gtest.h>

// A battlefield without a window. A unit takes one line, and so does a blow; whatever is not named has a plain value:
//     Field field;
//     auto& hero = field.ours({.level = 30, .physicsAttack = 800});
//     auto& enemy = field.enemy({.hp = 5000, .armor = 300}, {360, 900});
//     field.effect(hero, enemy, {.skill_demage_type = 1, .skill_effect_type = Damage, .skill_base_damage = 100});
//     field.cast(hero, enemy, {.id = 201019, .target_type = 3, .skill_range = 200});
// Units stand still and look for nobody. They count as summons, so that no death ends the battle.
class Field {
public:
    explicit Field(int warType = ArenaWar, uint32_t seed = 1);
    ~Field();
    BaseSprite& ours(const HeroWarData_ST& values = {}, Point place = {360, 300}) { return unit(true, values, place); }
    BaseSprite& enemy(const HeroWarData_ST& values = {}, Point place = {360, 700}) {
        return unit(false, values, place);
    }

    // The effect reaches the unit, as if the skill had struck from the caster's place.
    void effect(BaseSprite& caster, BaseSprite& unit, const tab_skill_effectDataStruct& row, int level = 1,
                int skillId = 201000);

    // Gives the caster a skill. Its effect is a blow of 10 points, unless others are told.
    SkillAction& give(BaseSprite& caster, int slot, tab_skill_visual_effectDataStruct skill,
                      const std::vector<tab_skill_effectDataStruct>& effects = {tenPoints});
    void cast(BaseSprite& caster, BaseSprite& target, const tab_skill_visual_effectDataStruct& skill);

    void wait(float seconds = 1 / 60.f) { player.wait(seconds); }
    void dice(std::vector<uint32_t> numbers) { player.setRandom(std::move(numbers)); }
    Units enemies() const;                             // in the order of their making
    static char number(const BaseSprite& unit) { return char('0' + unit.m_index - 5); }  // there
    static std::string words(const BaseSprite& unit);  // that rise from its bar now

    static std::string folder();  // that the game may write to
    static const tab_skill_effectDataStruct tenPoints;
    static constexpr int figure = 1002;                // resource of every unit
    Player player;
    Link<WarScenceLayer> layer;

private:
    BaseSprite& unit(bool ours, HeroWarData_ST values, Point place);
    int m_lastRow = 0, m_lastCard = 900;
};
