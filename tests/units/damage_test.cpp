// What a blow does, to the last point.
#include "tests/units/Field.h"


// The dice lie on both sides of each limit: 3156 is critical and 3157 is not, 8018 hits and 8019
// misses. A miss costs no blood, brings no anger and raises a word. In the other two cases the
// anger is a tenth of the blood lost, 40 for 400 and 57 for 570.
TEST(Damage, PassesThroughEveryRule) {
    struct Case { const char* name; std::vector<uint32_t> dice; int hp, anger; std::string words; };
    const Case cases[] = {  // dice: critical below 3157, hit below 8019
        {"plain", {3157, 8018}, 4600, 40, ""},
        {"critical", {3156, 8018}, 4430, 57, ""},
        {"missed", {3157, 8019}, 5000, 0, "shanbi "},
    };
    for (const auto& [name, dice, hp, anger, words] : cases) {
        SCOPED_TRACE(name);
        Field field;
        auto& hero = field.ours({.cardId = 1003, .level = 30, .physicsAttack = 800, .crit = 120, .evade = 60});
        hero.m_ownData.passives[rules::WhomItStrikes].armor = 40;
        // The passive was put in after the unit was made, so the values have to be reckoned again
        // before the blow.
        hero.reckonValues();
        auto& enemy = field.enemy({.cardId = 1010, .hp = 5000, .armor = 340, .crit = 90, .evade = 40});
        field.effect(hero, enemy,
                     {.skill_effect_type = LessDamage, .skill_effect_time = 9000, .self_act_parameter = 0.3f});
        enemy.m_shieldValue = 200;
        field.wait(1);

        // Set right before the blow, so that neither the effect laid above nor the second of
        // waiting can use up the numbers.
        field.dice(dice);
        field.effect(hero, enemy,
                     {.skill_demage_type = 1, .skill_effect_type = Damage, .skill_base_damage = 100,
                      .self_act_parameter = 0.75f, .skill_add_parameter = 1.5f, .skill_upgrade_effect = 20},
                     5, 200003);
        EXPECT_EQ(enemy.m_bloodBar->m_hp, hp);
        EXPECT_EQ(enemy.m_angerBar->m_value, anger);
        EXPECT_EQ(Field::words(enemy), words);
    }
}

// The results fit v * v / (v + defence / 2), rounded up, where v is the base, plus the upgrade
// times the level, plus the share of the attack. In the first row v is 100 + 10 * 5 = 150, and
// 22500 / 200 = 112.5 becomes 113. A result below zero counts as 0: with armour of -300 it would
// be 10000 / -50.
TEST(Damage, ValueOfARow) {
    struct Case {
        HeroWarData_ST attacker, hit;
        tab_skill_effectDataStruct row;
        int level;
        float damage;
    };
    const Case cases[] = {
        {{}, {.armor = 100},
         {.skill_demage_type = 1, .skill_base_damage = 100, .skill_add_parameter = 1, .skill_upgrade_effect = 10}, 5, 113},
        {{}, {.armor = 0}, {.skill_demage_type = 1, .skill_base_damage = 100, .skill_add_parameter = 1}, 1, 100},
        {{}, {}, {.skill_demage_type = 3, .skill_base_damage = 100, .skill_add_parameter = 1}, 1, 0},
        {{}, {}, {.skill_demage_type = 1}, 1, 0},  // 0 / 0
        {{}, {.armor = 10},  // a skill of a lower level than it needs
         {.skill_demage_type = 1, .skill_add_parameter = 1, .skill_upgrade_effect = 100}, -1, 0},
        {{}, {.armor = -300}, {.skill_demage_type = 1, .skill_base_damage = 100, .skill_add_parameter = 1}, 1, 0},
        {{}, {.armor = 519},  // in double precision 3842
         {.skill_demage_type = 1, .skill_base_damage = 4085, .skill_add_parameter = 1}, 1, 3841},
        {{.magicStrength = 509999}, {.magicResist = 120},  // the square does not fit into 32 bits
         {.skill_demage_type = 2, .skill_base_damage = 200, .self_act_parameter = 1, .skill_add_parameter = 1}, 1, 510139},
    };
    Field field;
    for (const auto& [attacker, hit, row, level, damage] : cases)
        EXPECT_EQ(field.enemy(hit).getAttackValue(attacker, row, level), damage);
}

TEST(Damage, ChanceToHit) {
    struct Case { int attacker, hit; uint32_t chance; };
    Field field;
    // The chance is the first roll that misses. For evade 60 against 40 a roll of 8018 hits and
    // 8019 does not, while at 10000 both rolls hit.
    for (const auto& [attacker, hit, chance] : {Case{60, 40, 8019}, {40, 60, 8679}, {0, 500, 10000}, {500, 0, 6673}}) {
        auto& unit = field.enemy({.evade = hit});
        field.dice({chance - 1, chance});
        EXPECT_TRUE(unit.isMingZhong({.evade = attacker}, 200001));
        EXPECT_EQ(unit.isMingZhong({.evade = attacker}, 200001), chance == 10000);
        EXPECT_TRUE(unit.isMingZhong({.evade = attacker}, 201502)) << "only normal attacks miss";
    }
}

TEST(Damage, ChanceOfAnEffect) {
    struct Case { int probability, level; uint32_t last; };
    Field field;
    // Here the limit itself still passes: with 4000 a roll of 4000 works and 4001 does not. A
    // probability of 0 still lets a roll of 0 through, and -1 gives 2500 at level 11.
    for (const auto& [probability, level, last] : {Case{0, 2, 0}, {-1, 11, 2500}, {4000, 30, 4000}}) {
        auto& unit = field.enemy({.level = level});
        field.dice({last, last + 1});
        EXPECT_TRUE(unit.isPlaySkillEffect(probability, 1));
        EXPECT_FALSE(unit.isPlaySkillEffect(probability, 1));
    }
}

TEST(Damage, ShieldAndImmunity) {
    Field field;
    auto& hero = field.ours();
    struct Case { int shield, damage, left, shieldLeft; };
    for (const auto& [shield, damage, left, shieldLeft] :
         {Case{50, 80, 30, 0}, {50, 50, 0, 0}, {50, 20, 0, 30}, {0, 20, 20, 0}}) {
        auto& unit = field.enemy();
        unit.m_shieldValue = shield;
        // Returns what the shield lets through and shortens the shield by what it took: 80 against
        // 50 leaves 30 and no shield, 20 against 50 leaves nothing and a shield of 30.
        EXPECT_EQ(unit.getOffsetAttackSub(damage), left);
        EXPECT_EQ(unit.m_shieldValue, shieldLeft);
    }
    for (int kind : {NoPhysicalDamage, NeverPhysicalDamage, NoMagicDamage, NeverMagicDamage}) {
        // A new unit for each kind, or an immunity that does not end would spoil the cases after
        // it.
        auto& unit = field.enemy();
        field.effect(hero, unit, {.skill_effect_type = kind, .skill_effect_time = 1000});
        const bool physical = kind == NoPhysicalDamage || kind == NeverPhysicalDamage;
        EXPECT_EQ(unit.isNoAttack(1), physical);
        EXPECT_EQ(unit.isNoAttack(2), !physical);
        field.wait(1.1f);
        // The two lasting kinds ignore the 1000 ms of their row, and the other two are over by
        // now.
        EXPECT_EQ(unit.isNoAttack(physical ? 1 : 2), kind == NeverPhysicalDamage || kind == NeverMagicDamage);
    }
}
