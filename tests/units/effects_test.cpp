// Effects over time: what they change, when they end, and what ends them.
#include "tests/units/Field.h"


namespace {
// The value 3 marks a harm and 4 a benefit. A row that names neither has 0, and MayStayLowered
// below depends on that.
constexpr int harm = 3, benefit = 4;  // skill_sub_type
}

// Follows the two callbacks of a state. undo runs however the state ends. freed runs after it, but
// only when the time is up or the harms are lifted, not when everything is lifted or another state
// takes its place.
TEST(EffectStates, AlwaysUndoneAndSometimesFreed) {
    constexpr int kind = 12;
    Field field;
    // Made after the field, so it goes before the layer it was given, even with a state still laid
    // at the end.
    EffectStates states(*field.layer);
    std::string told;
    const auto lay = [&] {
        told.clear();
        states.lay(kind, EffectStates::Harm, 1,
                   {.undo = [&] { told += "undone "; }, .freed = [&] { told += "freed "; }});
    };
    lay();
    field.wait(1.1f);
    EXPECT_EQ(told, "undone freed ");
    lay();
    states.freeFromHarms();
    EXPECT_EQ(told, "undone freed ");
    lay();
    states.liftAll();
    // Waits past the second that the state had, to show that its end does not come again after
    // liftAll().
    field.wait(1.1f);
    EXPECT_EQ(told, "undone ");
    lay();
    states.lay(kind, EffectStates::Benefit, 1);  // takes its place
    EXPECT_EQ(told, "undone ");
    EXPECT_EQ(states[kind], EffectStates::Benefit);
}

// A quarter off 199 leaves 149.25, cut to 149. The second blow reckons from 199 again and not from
// 149, which would give 111. It only starts the five seconds anew.
TEST(Values, ChangeForATimeAndNeverAddUp) {
    Field field;
    auto& hero = field.ours();
    auto& enemy = field.enemy({.armor = 199});
    const tab_skill_effectDataStruct weakens{
        .skill_sub_type = harm, .skill_effect_type = Armour, .skill_effect_time = 5000, .self_act_parameter = 0.25f};
    field.effect(hero, enemy, weakens);
    EXPECT_EQ(enemy.m_warData.armor, 149);
    field.wait(2);
    field.effect(hero, enemy, weakens);
    EXPECT_EQ(enemy.m_warData.armor, 149);
    // Now 6.9 seconds after the first blow and 4.9 after the second: the first would have ended
    // long ago. The next 0.2 seconds pass the end of the second.
    field.wait(4.9f);
    EXPECT_EQ(enemy.m_warData.armor, 149) << "the time starts again";
    field.wait(0.2f);
    EXPECT_EQ(enemy.m_warData.armor, 199);
}

// Unless the table calls it neither benefit nor harm.
TEST(Values, MayStayLowered) {
    Field field;
    auto& enemy = field.enemy({.armor = 200});
    // Each blow takes a quarter of what it finds: 200 becomes 150, and 150 becomes 112.5, cut to
    // 112. When the time is up, only the second loss is given back, so the armour stays at 150.
    for (const int armour : {150, 112}) {
        field.effect(field.ours(), enemy, {.skill_effect_type = Armour, .skill_effect_time = 1000, .self_act_parameter = 0.25f});
        EXPECT_EQ(enemy.m_warData.armor, armour);
    }
    field.wait(1.1f);
    EXPECT_EQ(enemy.m_warData.armor, 150);
}

// Lays one effect on a unit with known values and looks at the one value it should change, at the
// state, at the word over the unit and, after the time, at the value once more. In each row either
// real or value is set and the other is null, as hitRate is a float and the others are whole
// numbers.
TEST(Values, EachKindChangesItsOwn) {
    struct Case {
        int kind, type;
        float share;
        float HeroWarData_ST::*real;
        int HeroWarData_ST::*value;
        float after;
        const char* words;
    };
    constexpr auto none = nullptr;
    const Case cases[] = {
        {Evade, benefit, 0.5f, none, &HeroWarData_ST::evade, 150, ""},
        {HitRate, harm, 0.25f, &HeroWarData_ST::hitRate, none, 0.75f, ""},
        {MagicResist, harm, 0.5f, none, &HeroWarData_ST::magicResist, 50, "jianfang "},
        {Armour, benefit, 0.5f, none, &HeroWarData_ST::armor, 150, "jiafang "},
        {PhysicalAttack, harm, 0.5f, none, &HeroWarData_ST::physicsAttack, 50, "jiangong "},
        {MagicStrength, benefit, 0.5f, none, &HeroWarData_ST::magicStrength, 150, "jiagong "},
        {MoveSpeed, harm, 0.5f, none, &HeroWarData_ST::moveSpeed, 50, "jiansu "},
        {AttackSpeed, benefit, 0.15f, none, &HeroWarData_ST::attackInterval, 1105, ""},  // faster: a shorter interval
    };
    for (const auto& [kind, type, share, real, value, after, words] : cases) {
        SCOPED_TRACE(kind);
        Field field;
        // A speed or interval of 0 would be replaced by Field::unit(), so both are given. The
        // interval of 1300 makes the last case easy to follow: 15 percent less is 1105.
        const HeroWarData_ST before{.physicsAttack = 100, .armor = 100, .magicStrength = 100, .magicResist = 100,
                                    .evade = 100, .moveSpeed = 100, .attackInterval = 1300};
        auto& unit = field.enemy(before);
        field.effect(field.ours(), unit, {.skill_sub_type = type, .skill_effect_type = kind, .skill_effect_time = 1000,
                                          .self_act_parameter = share});
        EXPECT_EQ(real ? unit.m_warData.*real : float(unit.m_warData.*value), after);
        EXPECT_EQ(unit.m_skillEffectState[kind], type == harm ? EffectStates::Harm : EffectStates::Benefit);
        EXPECT_EQ(Field::words(unit), words);
        field.wait(1.1f);
        EXPECT_EQ(real ? unit.m_warData.*real : float(unit.m_warData.*value),
                  real ? before.*real : float(before.*value));
    }
}

// The first hit falls when the effect is laid, the next after each interval. The counts cannot be
// had by plain division: 2100 by 300 gives 6 hits, not 7, while 1000 by 1000 gives 2. With an
// interval of 0 there is only the first.
TEST(Ticks, HitAtOnceAndThenEachInterval) {
    struct Case { int time, interval, hits; };
    for (const auto& [time, interval, hits] :
         {Case{5000, 1000, 5}, {1000, 1000, 2}, {2100, 300, 6}, {900, 300, 2}, {1000, 0, 1}}) {
        SCOPED_TRACE(time);
        Field field;
        auto& enemy = field.enemy();
        field.effect(field.ours(), enemy,
                     {.skill_demage_type = 1, .skill_effect_type = Poison, .skill_base_damage = 10,
                      .skill_effect_time = time, .skill_effect_interval = interval, .skill_add_parameter = 1});
        EXPECT_EQ(enemy.m_bloodBar->m_hp, 990);
        for (int hit = 2; hit <= hits; ++hit) {
            // Looks 0.05 seconds before a hit is due and again when it is. The two waits add up to
            // one interval, so the check keeps step with the hits however many there are.
            field.wait(float(interval) / 1000 - 0.05f);
            EXPECT_EQ(enemy.m_bloodBar->m_hp, 1000 - 10 * (hit - 1)) << "too early";
            field.wait(0.05f);
            EXPECT_EQ(enemy.m_bloodBar->m_hp, 1000 - 10 * hit);
        }
        // Three more seconds, long enough for several intervals of 300 ms and for two of 1000,
        // show that nothing follows the last hit.
        field.wait(3);
        EXPECT_EQ(enemy.m_bloodBar->m_hp, 1000 - 10 * hits);
        EXPECT_EQ(enemy.m_skillEffectState[Poison], EffectStates::None);
    }
}

// The first hit takes all 10 points and kills. Were the poison to go on, hits at 0.5 and 1 second
// would reach a dead unit, and the killer's anger might grow beyond the 300 for this death.
TEST(Ticks, StopWithTheUnit) {
    Field field;
    auto& hero = field.ours();
    auto& enemy = field.enemy({.hp = 10});
    field.enemy();  // the battle goes on
    field.effect(hero, enemy, {.skill_demage_type = 1, .skill_effect_type = Poison, .skill_base_damage = 10,
                               .skill_effect_time = 3000, .skill_effect_interval = 500, .skill_add_parameter = 1});
    EXPECT_FALSE(enemy.isFighting());
    field.wait(1);
    EXPECT_EQ(hero.m_angerBar->m_value, 300) << "for one death";
}

TEST(Purify, EndsHarmsOnly) {
    Field field;
    auto& hero = field.ours({.armor = 100, .magicResist = 100});
    // The hero is both caster and target, and one row serves all kinds, which take from it the
    // fields they use. The effects last nine seconds, so none can run out by itself during this
    // test.
    const auto lay = [&](int kind, int type) {
        field.effect(hero, hero,
                     {.skill_demage_type = 1, .skill_sub_type = type, .skill_effect_type = kind,
                      .skill_base_damage = 7, .skill_effect_time = 9000, .skill_effect_interval = 1000,
                      .self_act_parameter = 0.5f, .skill_add_parameter = 1});
    };
    for (int kind : {Armour, NoMagicDamage, Shield, Heal}) lay(kind, benefit);
    for (int kind : {MagicResist, Poison, Silence, Stun}) lay(kind, harm);
    EXPECT_FALSE(hero.m_isCanAction);
    field.effect(hero, hero, {.skill_effect_type = Purify});

    // Armour keeps its half more, 150, while the resistance returns from 50 to 100. The stun is
    // gone as well, so the hero can act.
    EXPECT_EQ(hero.m_warData.armor, 150);
    EXPECT_EQ(hero.m_warData.magicResist, 100);
    EXPECT_TRUE(hero.m_isCanAction);
    for (int kind : {Armour, NoMagicDamage, Shield, Heal})
        EXPECT_EQ(hero.m_skillEffectState[kind], EffectStates::Benefit);
    EXPECT_FALSE(hero.m_skillEffectState.hindered());

    // This call ends the benefits too: the armour falls back to 100, the shield is emptied and
    // magic hurts again.
    hero.cleanUnusualState(false);
    EXPECT_EQ(hero.m_warData.armor, 100);
    EXPECT_EQ(hero.m_shieldValue, 0);
    EXPECT_FALSE(hero.isNoAttack(2));
}

TEST(Execute, TakesHalfOrTheRest) {
    // Of 1000 points, 300 are few enough to be taken whole, while 310 are only halved to 155.
    for (const auto& [hp, left] : {std::pair{310, 155}, {300, 0}, {1000, 500}}) {
        Field field;
        auto& enemy = field.enemy();
        field.enemy();
        // Set directly, without a blow, so that the unit has exactly this much blood and no
        // shield, armour or roll plays a part.
        enemy.m_bloodBar->m_hp = hp;
        field.effect(field.ours(), enemy, {.skill_effect_type = Execute});
        EXPECT_EQ(enemy.m_bloodBar->m_hp, left);
        EXPECT_EQ(enemy.isFighting(), left > 0);
    }
}

// The push goes straight away from the caster. In the first case 50 would lead from 105 to 55, but
// the field ends at 65. In the second the full 60 fit. In the third the way leads further out, so
// the unit stays where it is.
TEST(KnockBack, EndsInsideTheField) {
    struct Case { Point unit, blow, end; int distance; };
    for (const auto& [unit, blow, end, distance] :
         {Case{{105, 500}, {300, 500}, {65, 500}, 50},
          {{360, 500}, {300, 500}, {420, 500}, 60},
          {{300, 160}, {300, 300}, {300, 160}, 20}}) {  // stands outside itself
        Field field;
        auto& enemy = field.enemy({}, unit);
        field.effect(field.ours({}, blow), enemy, {.skill_effect_type = KnockBack, .skill_base_damage = distance});
        field.wait(0.2f);
        EXPECT_NEAR(enemy.position.distance(end), 0, 0.01f);
        // A unit that was pushed loses the state once it arrives. One that did not move is
        // expected to have it still.
        EXPECT_EQ(enemy.m_skillEffectState[KnockBack], end == unit ? EffectStates::Harm : EffectStates::None);
    }
}

TEST(Control, HoldsForItsTimeAndOnlyOneAtATime) {
    Field field;
    auto& hero = field.ours();
    auto& enemy = field.enemy();
    const auto lay = [&](int kind, int ms) {
        field.effect(hero, enemy, {.skill_effect_type = kind, .skill_effect_time = ms});
    };

    lay(Fear, 1300);  // three steps of half a second
    // The row says 1.3 seconds, but three whole steps take 1.5. So the fear is still there at 1.45
    // and gone at 1.55.
    field.wait(1.45f);
    EXPECT_TRUE(enemy.m_skillEffectState[Fear]);
    EXPECT_NE(enemy.position, Point(360, 700));
    field.wait(0.1f);
    EXPECT_FALSE(enemy.m_skillEffectState[Fear]);

    lay(Petrify, 1000);
    // Both states stop the figure and only Petrify turns it grey, which is how the checks tell
    // them apart.
    EXPECT_TRUE(enemy.m_armature->grey && enemy.m_armature->paused);
    lay(Freeze, 2000);  // replaces it
    EXPECT_TRUE(!enemy.m_armature->grey && enemy.m_armature->paused);
    // Petrify would have ended by now. That the figure is still paused shows that the end of a
    // replaced state does not loosen the one after it.
    field.wait(1.5f);
    EXPECT_TRUE(enemy.m_armature->paused);
    lay(Stun, 500);
    // The stun has put an end to Freeze, so the figure moves again although the unit cannot act.
    EXPECT_FALSE(enemy.m_armature->paused);
    EXPECT_FALSE(enemy.m_isCanAction);
    field.wait(0.6f);
    EXPECT_TRUE(enemy.m_isCanAction);

    enemy.m_attackState = BaseSprite::Landed;  // too late for all of them
    for (int kind : {Stun, Silence, Freeze, Fear, Banishment, Petrify, KnockBack}) {
        lay(kind, 1000);
        EXPECT_FALSE(enemy.m_skillEffectState[kind]) << kind;
    }
}

// A stun during a cast breaks it for both sizes, and the same word rises. Only the action differs:
// an ordinary unit is thrown into Hited, a large boss goes back to Stand.
TEST(Control, BreaksACast) {
    for (const bool large : {false, true}) {
        Field field;
        auto& enemy = field.enemy();
        enemy.m_isSummon = false;
        // Fills the bar, as the card made by Field::unit() has a pool of 1000.
        enemy.m_angerBar->m_value = 1000;
        field.give(enemy, 0, {.id = 201002});
        if (large) enemy.m_resId = LargeBoss;
        enemy.playSkill(false);
        field.effect(field.ours(), enemy, {.skill_effect_type = Stun, .skill_effect_time = 500});
        EXPECT_EQ(Field::words(enemy), "jinengdd ");
        EXPECT_EQ(enemy.m_actionState, large ? BaseSprite::Stand : BaseSprite::Hited);
    }
}

TEST(Banishment, HidesFromAllButEffects) {
    Field field;
    auto& hero = field.ours();
    auto& enemy = field.enemy();
    field.enemy();
    // Laid twice on purpose: the second must not take the hidden state for the usual one, or the
    // unit would not come back when the time is up.
    for (int i = 0; i < 2; ++i) field.effect(hero, enemy, {.skill_effect_type = Banishment, .skill_effect_time = 1000});
    EXPECT_FALSE(enemy.m_isCanAction);
    // One of the two enemies is left in the list without empty places. An effect aimed straight at
    // the banished unit still reaches it.
    EXPECT_EQ(field.layer->getEnemyHeroVectorNoSpace().size(), 1u);
    field.effect(hero, enemy, Field::tenPoints);
    EXPECT_EQ(enemy.m_bloodBar->m_hp, 990);
    field.wait(1.1f);
    EXPECT_TRUE(enemy.isFighting() && enemy.m_armature->visible);

    field.effect(hero, enemy, {.skill_effect_type = Banishment, .skill_effect_time = 1000});
    // Dies while hidden. The end of the banishment, due during the next wait, must not put a dead
    // unit back on the field.
    enemy.m_bloodBar->attackBloodSub(2000, false);
    field.wait(1.1f);
    EXPECT_FALSE(enemy.isFighting()) << "who dies while banished stays dead";
}

// The heal comes from skill 202009 and is worth 2 * 100 = 200, but the blood stays at 400 until
// the unit rises, and then it is 600. Relive lays the unit down first, for one second. If its
// blood is declared empty in that time, it does not rise.
TEST(Relive, ComesBackOnceUnlessKilled) {
    for (bool killed : {false, true}) {
        Field field;
        auto& enemy = field.enemy({.physicsAttack = 100});
        field.enemy();
        enemy.m_bloodBar->m_hp = 400;
        field.effect(enemy, enemy, {.skill_demage_type = 1, .skill_effect_type = Heal, .self_act_parameter = 2}, 1,
                     202009);
        EXPECT_EQ(enemy.m_bloodBar->m_hp, 400) << "kept for later";
        field.effect(enemy, enemy, {.skill_effect_type = Relive, .skill_effect_time = 1000});
        EXPECT_FALSE(enemy.isFighting());
        if (killed) enemy.warBloodEmpty();
        field.wait(1.1f);
        EXPECT_EQ(enemy.isFighting(), !killed);
        EXPECT_EQ(enemy.m_bloodBar->m_hp, killed ? 400 : 600);
    }
}

// Half the blood stays half: 500 of 1000 becomes 1500 of 3000, and 500 again at the end. Changing
// a second time must not take the share once more, nor mistake the borrowed figure for the unit's
// own.
TEST(ChangeBody, KeepsTheShareOfBlood) {
    Field field;
    auto& hero = field.ours({.hp = 1000, .physicsAttack = 100});
    hero.m_bloodBar->m_hp = 500;
    tables().card_attribute_sys.store({.id = 1501, .hero_resources = 1501, .hero_hp = 3000, .voice_resource = "-1"});
    const Link<Figure> own = hero.m_armature;
    for (int twice : {1, 2}) {
        field.effect(hero, hero,
                     {.skill_effect_type = ChangeBody, .skill_base_damage = 1501, .skill_effect_time = 1000});
        EXPECT_TRUE(hero.m_isChangeBody && hero.m_armature->madeAs() == "1501" && !own->visible) << twice;
        EXPECT_EQ(hero.m_bloodBar->m_hp, 1500);
        field.wait(0.5f);
    }
    // 1.1 seconds after the second change and 1.6 after the first, so the later one has run out as
    // well.
    field.wait(0.6f);
    EXPECT_TRUE(!hero.m_isChangeBody && hero.m_armature == own && own->visible);
    EXPECT_EQ(hero.m_bloodBar->m_hp, 500);
    EXPECT_EQ(hero.m_warData.physicsAttack, 100);
}

// To cast it becomes itself again. What weakens it takes its share of whatever it is.
TEST(ChangeBody, StaysWeakenedAsLongAsItWas) {
    Field field;
    auto& hero = field.ours({.physicsAttack = 100});
    tables().card_attribute_sys.store({.id = 1501, .hero_resources = 1501, .hero_hp = 3000, .physics_act = 60,
                                       .voice_resource = "-1"});
    field.effect(hero, hero, {.skill_effect_type = ChangeBody, .skill_base_damage = 1501, .skill_effect_time = 9000});
    EXPECT_EQ(hero.m_warData.physicsAttack, 60);
    field.effect(field.enemy(), hero, {.skill_sub_type = harm, .skill_effect_type = PhysicalAttack, .skill_effect_time = 1000,
                                       .self_act_parameter = 0.5f});
    // The weakness is kept as a share and not as an amount: half of the body's 60 is 30, and after
    // the change back half of its own 100 is 50. Taking off a fixed 30 would leave 70.
    EXPECT_EQ(hero.m_warData.physicsAttack, 30);
    hero.playMagic01Action();
    EXPECT_FALSE(hero.m_isChangeBody);
    EXPECT_EQ(hero.m_warData.physicsAttack, 50);
    field.wait(1.1f);
    EXPECT_EQ(hero.m_warData.physicsAttack, 100);

    // It has struck. The end of the cast, due on the figure that it leaves, does not free it from a stun.
    field.effect(hero, hero, {.skill_effect_type = ChangeBody, .skill_base_damage = 1501, .skill_effect_time = 9000});
    field.effect(field.enemy(), hero, {.skill_effect_type = Stun, .skill_effect_time = 2000});
    // Counted from the start of the cast this reaches 2.1 seconds. That is past magic01End, at 104
    // in the movement or about 1.7 seconds at 60 a second, while the stun of two seconds still
    // holds.
    field.wait(1);
    EXPECT_FALSE(hero.m_isCanAction);
}

TEST(TimedBlows, FallWithTheFigure) {
    Field field;
    auto& enemy = field.enemy();
    field.effect(field.ours(), enemy,
                 {.skill_demage_type = 1, .skill_effect_type = TimedBlows, .skill_base_damage = 10,
                  .skill_effect_time = 1000, .skill_effect_interval = 1000, .skill_add_parameter = 1,
                  .specil_effect_resource = "aura"});
    EXPECT_EQ(enemy.m_bloodBar->m_hp, 1000);
    // The blow falls at the attackStart of the figure "aura" and not when the effect is laid. The
    // state is gone after 0.8 seconds in all, although the row says 1000 ms, because it ends with
    // the figure.
    field.wait(0.2f);
    EXPECT_EQ(enemy.m_bloodBar->m_hp, 990);
    field.wait(0.6f);
    EXPECT_FALSE(enemy.m_skillEffectState[TimedBlows]);
}

TEST(Summon, OfTheBroodMotherTakesTurns) {
    Field field;
    auto& enemy = field.enemy();
    // With this resource id, a Summon row that names no card still brings units. The two cards
    // take turns in pairs, 1501 twice, then 1508 twice, so the fifth is 1501 again.
    enemy.m_resId = 1519;
    for (int card : {1501, 1508})
        tables().card_attribute_sys.store({.id = card, .hero_resources = Field::figure, .voice_resource = "-1"});
    for (int i = 0; i < 5; ++i) field.effect(enemy, enemy, {.skill_effect_type = Summon});
    std::string summoned;
    for (BaseSprite* unit : field.layer->getEnemyHeroVector())
        if (unit && unit != &enemy) summoned += std::to_string(unit->m_cardId) + " ";
    EXPECT_EQ(summoned, "1501 1501 1508 1508 1501 ");
}
