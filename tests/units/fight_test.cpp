// How a unit fights: whom it seeks, where it stands, what stops it and what outlives it.
#include "battle/scene/AStarMap6SideManger.h"
#include "battle/scene/Box2dWordManger.h"
#include "tests/units/Field.h"

namespace {

// Lets the unit fight by itself, with a normal attack of one effect.
void fights(Field& field, BaseSprite& unit, int range = 1) {
    // Slot 1 takes the normal attack. Tests that need a cast paid by anger fill slot 0 as well.
    field.give(unit, 1,
               {.id = 200001, .skill_animation_resource = "Attack", .target_type = 3, .skill_attact_distance = range,
                .skill_range = -1});
    unit.m_attackRangeType = range;
    // The skill, the range type and the fixture all get the same range, so that the reach known to
    // the physics world agrees with that of the attack.
    unit.m_rangeFixture = Box2dWordManger::sharedBox2dWordManger()->changeBodyForInitSpiite(&unit, range);
    // The hold is lifted before Attack, so that the search for a target starts with a unit that is
    // free to act.
    unit.m_isHold = false;
    unit.Attack();  // without a target it looks for one
}

}  // namespace

TEST(Fight, SeeksTheNearestAndOfEqualsTheFirst) {
    Field field;
    auto& hero = field.ours({}, {360, 300});
    // The order of creation gives the index in enemies(). From the hero the first is 600 away, the
    // other two both about 412 (100 aside, 400 up), so index 1 must win the tie.
    for (Point place : {Point{360, 900}, {260, 700}, {460, 700}}) field.enemy({}, place);
    fights(field, hero);
    EXPECT_EQ(hero.m_attackTarget, field.enemies()[1]);
    // With the first of the equals dead, index 2 at 412 is still nearer than index 0 at 600.
    field.enemies()[1]->warBloodEmpty();
    field.wait(1.1f);
    EXPECT_EQ(hero.m_attackTarget, field.enemies()[2]);
}

// As after a death. Alone, the banished one is waited for.
TEST(Fight, RunsOnFromWhoIsBanished) {
    // Both cases share one course of time: banished at 0.5 s for 3000 ms, looked at 1.5 s later
    // while it is still away, and again after 3 more seconds, when it is back.
    for (const bool others : {true, false}) {
        Field field;
        auto& hero = field.ours({}, {360, 200});
        auto& near = field.enemy({}, {360, 800});
        if (others) field.enemy({}, {360, 900});
        fights(field, hero);
        field.wait(0.5f);
        EXPECT_EQ(hero.m_attackTarget, &near);
        field.effect(hero, near, {.skill_effect_type = Banishment, .skill_effect_time = 3000});
        field.wait(1.5f);
        // With another enemy at hand the hero turns to it and runs. Alone it drops its target and
        // stands, instead of chasing someone who is away.
        EXPECT_EQ(hero.m_attackTarget, others ? field.enemies()[1].get() : nullptr);
        EXPECT_EQ(hero.m_actionState, others ? BaseSprite::Run : BaseSprite::Stand);
        // Whoever had the banished one in reach must be struck from its list, or a fixture would
        // go on counting it as present.
        EXPECT_TRUE(near.m_attackerFixtures.empty());
        field.wait(3);
        // The return does not pull the hero off its new target, though the old one is nearer (600
        // against 700 at the start). Without a new target it takes up the old one again.
        EXPECT_EQ(hero.m_attackTarget, others ? field.enemies()[1].get() : &near);
    }
}

TEST(Fight, TheDeathOfItsTargetWakesNobody) {
    // All three effects take the power to act from the hero. Losing its target makes it look for
    // the next one, and that search must not end the effect early.
    for (const int held : {Stun, Freeze, Fear}) {
        SCOPED_TRACE(held);
        Field field;
        auto& hero = field.ours({}, {360, 300});
        auto& enemy = field.enemy({}, {360, 400});
        auto& next = field.enemy({}, {260, 400});
        fights(field, hero);
        field.wait(0.1f);
        // The first argument is the one who causes the effect, the second the one who bears it.
        // The enemy dies right after, yet its effect has to last the full 4000 ms.
        field.effect(enemy, hero, {.skill_effect_type = held, .skill_effect_time = 4000});
        enemy.warBloodEmpty();
        // After 3.5 of 4 seconds the hero must still be held, so the neighbour is unhurt. The next
        // 3 seconds leave about 2.5 free, enough for a blow.
        field.wait(3.5f);
        EXPECT_EQ(next.m_bloodBar->m_hp, 1000);
        field.wait(3);
        EXPECT_LT(next.m_bloodBar->m_hp, 1000);
    }
}

TEST(Fight, AttackersOfOneTargetStandApart) {
    Field field;
    // So much blood keeps the target alive for the whole test, so nobody has a reason to leave his
    // place.
    auto& enemy = field.enemy({.hp = 100000}, {360, 760});
    // They start in a row at x = 80, 220, 360, 500 and 640, so their straight ways to the target
    // at x = 360 run together.
    for (int i = 0; i < 5; ++i) fights(field, field.ours({}, {80 + 140 * float(i), 200}));
    field.wait(8);
    // Four blows of 10 for each of five heroes make 200. The sum is what counts here: keeping
    // apart must not keep them from striking.
    EXPECT_LE(enemy.m_bloodBar->m_hp, 100000 - 5 * 4 * 10);
    std::vector<Point> places;
    for (BaseSprite* hero : field.layer->getOurHeroVectorNoSpace()) {
        // Each hero is compared with those before him, which covers each pair once. The limit of
        // 300 below makes sure that they part around the target and not by staying away from it.
        for (Point taken : places) EXPECT_GT(hero->position.distance(taken), 20);
        places.push_back(hero->position);
        EXPECT_LT(hero->position.distance(enemy.position), 300);
    }
}

TEST(Fight, NobodyStandsOnTheEdgeOfTheView) {
    Field field;
    field.enemy({.hp = 100000}, {630, 760});
    // The hero starts at 660, only 5 short of the limit, and its target at 630 is close to the
    // edge too. A place to strike from on the outer side would take it past 665.
    auto& hero = field.ours({}, {660, 200});
    fights(field, hero);
    field.wait(8);
    EXPECT_LE(hero.position.x, 665);
}

TEST(Fight, OrdersMoveAndAim) {
    Field field;
    auto& hero = field.ours({.moveSpeed = 400}, {360, 300});
    auto& near = field.enemy({}, {360, 560});
    auto& far = field.enemy({}, {360, 900});
    // From 95, ten steps of 10 lead to 195. Repeating the order must give the same place each time
    // and not shift the hero a little further.
    for (int i = 0; i < 5; ++i) {  // however often it is told
        hero.touchMoveToPosition({360, 95});  // 95 below its field: back in steps of 10
        field.wait(1);
        EXPECT_NEAR(hero.position.y, 195, 5);
    }
    field.layer->m_isAutoFight = true;
    // The goal is only 40 from the near enemy, and the fight runs by itself, yet an order to a
    // place must leave the hero without a target.
    hero.touchMoveToPosition({360, 600});
    EXPECT_EQ(hero.m_attackTarget, nullptr);
    field.layer->m_isAutoFight = false;
    hero.touchMoveToSprite(&far);
    // The short wait gives the hero time to choose anew. The near enemy is about 365 away and the
    // far one about 705, so a search of its own would replace the ordered target.
    field.wait(0.1f);
    EXPECT_EQ(hero.m_attackTarget, &far) << "not the nearest one";
    EXPECT_NE(hero.m_attackTarget, &near);
}

TEST(Fight, NobodyRunsOnWhereItHasArrived) {
    for (const int change : {3, 4}) {  // slower, faster, for a part of the way
        SCOPED_TRACE(change);
        Field field;
        auto& hero = field.ours({}, {100, 300});
        // The effect is there before the order, so the run begins at the changed speed and goes
        // back to the usual one on the way. An arrival reckoned once at the start would be wrong
        // in both cases.
        field.effect(field.enemy(), hero, {.skill_sub_type = change, .skill_effect_type = MoveSpeed, .skill_effect_time = 500,
                                           .self_act_parameter = 0.5f});
        hero.touchMoveToPosition({500, 300});
        while (hero.position.x < 490) field.wait();
        // Time for the last 10 of the 400. After that the order must count as done, whatever the
        // speed was in between.
        field.wait(0.2f);
        EXPECT_FALSE(hero.m_order.m_isUnderWay);
    }
}

TEST(Fight, StrikesWhomItIsSentAgainstAgainAndAgain) {
    Field field;
    auto& hero = field.ours({}, {360, 300});
    auto& enemy = field.enemy({}, {360, 400});
    fights(field, hero);
    // Twenty orders, one each 0.3 s, make 6 seconds. If each order began the attack afresh, blows
    // would be cut off again and again; 970 asks for at least three of them.
    for (int i = 0; i < 20; ++i) {
        hero.touchMoveToSprite(&enemy);
        field.wait(0.3f);
    }
    EXPECT_LE(enemy.m_bloodBar->m_hp, 970);
}

// The physics world must not forget who stands still.
TEST(Fight, StrikesWhomItCannotWalkTo) {
    Field field;
    auto& enemy = field.enemy({}, {360, 500});
    auto& hero = field.ours({}, {360, 300});
    // The speed is changed in the unit's own values, and reckonValues carries it over into those
    // it fights with. Without that call the order below would still find the old speed.
    enemy.m_ownData.moveSpeed = 0;
    enemy.reckonValues();
    enemy.touchMoveToPosition({360, 700});
    field.wait(1);
    EXPECT_FALSE(enemy.m_order.m_isUnderWay) << "it stays, and fights from there";
    // With speed 0 the enemy cannot shorten the 200 between them, so the hero has to be found from
    // where the enemy stands.
    fights(field, enemy);
    field.wait(2);
    EXPECT_LT(hero.m_bloodBar->m_hp, 1000);
}

TEST(Fight, TrapsCatchWhoIsThrownIntoThem) {
    Field field;
    auto& enemy = field.enemy({}, {100, 1000});
    // The skill below names this record by its track_id, so it has to be stored before the cast.
    tables().skill_trajectory.store({.id = 2, .track_sub_type = 1, .bullet_texture = "bullet_arrow.png"});
    field.cast(field.ours(), enemy, {.id = 202013, .track_id = 2, .target_type = 3, .skill_range = 1});
    field.wait(1);
    // The enemy is set right onto a trap instead of walking there. If there are several, the last
    // one in the list decides.
    for (Node* node : field.layer->children())
        if (const auto* trap = as<SkillShell>(node)) enemy.position = trap->position;
    field.wait(0.2f);
    // Exactly one blow of 10: nothing may strike it before it is put on the trap, and the trap may
    // not strike twice within the 0.2 s.
    EXPECT_EQ(enemy.m_bloodBar->m_hp, 990);
}

TEST(Fight, TheAimRingGoesWithTheOrder) {
    // Three ways for an order to end. The lambdas capture nothing, so they fit one plain function
    // type. The first needs time for the way of 600; the other two must take the ring away at
    // once, as nothing waits after them.
    const std::pair<const char*, void (*)(Field&, BaseSprite&)> ends[] = {
        {"arrives", [](Field& field, BaseSprite&) { field.wait(4); }},
        {"casts", [](Field&, BaseSprite& hero) {
            hero.m_isSummon = false;
            hero.m_angerBar->m_value = 1000;
            hero.playSkill(true);
            hero.m_isSummon = true;  // or its death would end the battle
        }},
        {"dies", [](Field&, BaseSprite& hero) { hero.warBloodEmpty(); }}};
    for (const auto& [name, end] : ends) {
        SCOPED_TRACE(name);
        Field field;
        auto& hero = field.ours({}, {360, 300});
        auto& enemy = field.enemy({}, {360, 900});
        field.give(hero, 0, {.id = 201002, .target_type = 3, .skill_range = 1});
        // A ring that is still a child but hidden counts as gone, so the unit may keep the figure
        // for the next order.
        const auto aimedAt = [&] {
            return std::ranges::any_of(enemy.children(), [](Node* node) {
                const auto* figure = as<Figure>(node);
                return figure && figure->madeAs() == "tx_miaozhunl" && figure->visible;
            });
        };
        // The order is given as a player does it: a touch on the hero, then one on the enemy, each
        // followed by lifting the finger.
        for (BaseSprite* unit : {&hero, &enemy}) {
            field.player.touch(unit->position + Point{0, 20});
            field.player.lift();
        }
        field.wait(0.2f);
        EXPECT_TRUE(aimedAt());
        end(field, hero);
        EXPECT_FALSE(aimedAt());
    }
}

TEST(Fight, NoHeroVanishesBehindAnOpponent) {
    Field field;
    auto& hero = field.ours({}, {360, 560});
    auto& enemy = field.enemy({}, {360, 500});
    // A greater y is further back. At 560 the hero stands 60 behind the enemy, which turns
    // translucent; at 440 he is in front, at 800 too far behind. The later places also prove that
    // the enemy becomes opaque again.
    for (const auto& [place, isSeenThrough] : {std::pair(Point{360, 560}, true), {{360, 440}, false}, {{360, 800}, false}}) {
        hero.position = place;
        field.wait(1);
        EXPECT_EQ(enemy.m_armature->opacity < 255, isSeenThrough) << place.y;
    }
}

TEST(Fight, OpensOnceThenRepeatsItsOrder) {
    Field field;
    for (int id : {200001, 200002, 200003})
        tables().skill_visual_effect.store({.id = id, .skill_animation_resource = "Attack",
                                            .skill_attact_distance = 4, .skill_sound_effect = "-1",
                                            .skill_hit_sound = "-1"});
    // In the rule a number n means slot n - 1, filled from hero_skill_id of that n. What stands
    // before the semicolon is played once, the rest in a circle: "4,2" gives 3, 1 and "2,2,3"
    // gives 1, 1, 2.
    tables().card_attribute_sys.store({.id = 801, .hero_resources = Field::figure, .hero_faceto = 1,
                                       .hero_skill_id2 = 200001, .hero_skill_id3 = 200002, .hero_skill_id4 = 200003,
                                       .hero_skillrelease_rule = "4,2;2,2,3", .energy_pool = 100, .hero_hp = 100,
                                       .move_speed = 900, .attact_interval = 100, .voice_resource = "-1"});
    field.ours({}, {360, 1000});
    auto& monster = *BaseSprite::createWithID(801, field.layer, false, 0, {.level = 1});
    monster.position = {360, 1300};
    field.layer->add(monster);
    monster.warStart();
    std::string slots;
    for (int before = 0; slots.size() < 9; field.wait()) {
        // Only the step into the state is noted, so an attack lasting many frames counts once.
        // This needs the unit to leave the state between two attacks.
        if (monster.m_actionState == BaseSprite::AttackPlaying && before != monster.m_actionState)
            slots += std::to_string(monster.m_curSkillIndex);
        before = monster.m_actionState;
    }
    // The opening 31, then 112, 112 and the first 1 of the third round.
    EXPECT_EQ(slots, "311121121");
}

TEST(Anger, FillsByBlowsAndIsSpentByTheCast) {
    Field field;
    auto& enemy = field.enemy();
    enemy.m_isSummon = false;
    auto& hero = field.ours({}, {360, 560});
    field.give(enemy, 0, {.id = 201002, .target_type = 3, .skill_range = -1});
    fights(field, enemy);
    // One blow short of full: the first that lands brings it to 1000.
    enemy.m_angerBar->m_value = 900;
    field.wait(0.6f);
    EXPECT_EQ(enemy.m_angerBar->m_value, 1000);
    // Noted after the first blow, which has cost blood already, so that from here on any loss
    // would come from a later one.
    const int before = hero.m_bloodBar->m_hp;
    field.wait(1.2f);
    EXPECT_EQ(enemy.m_actionState, BaseSprite::Magic);
    // The anger is spent when the cast begins. Breaking it off below saves the hero but comes too
    // late for the bar.
    EXPECT_EQ(enemy.m_angerBar->m_value, 0);
    field.effect(hero, enemy, {.skill_effect_type = Silence, .skill_effect_time = 9000});  // breaks it
    field.wait(1);
    EXPECT_EQ(hero.m_bloodBar->m_hp, before);
}

TEST(Anger, IsHeldBackUntilTheGuideGivesIt) {
    Field field;
    AngerBar& anger = *field.ours().m_angerBar;
    auto& slider = make<Bar>("bar/ourbloodbar.png");
    field.layer->add(slider);
    anger.setAngerSlider(&slider);
    std::vector<float> heard;
    anger.setNewHandAngerBarTest({&slider, [&](float share) { heard.push_back(share); }});
    anger.m_isHeldBack = true;
    // A kill gives 300 of 1000. The listener hears 0.3, 0.6 and 0.9; the fourth kill would pass
    // the top, so the value stops at 999, and neither it nor the fifth is told.
    for (int kills = 0; kills < 5; ++kills) anger.addAngerWhenKill();
    EXPECT_EQ(slider.percent, 90) << "as long as it waits";
    EXPECT_EQ(anger.m_value, 999);
    // This fills the bar in spite of the hold, and the listener hears 2 instead of a share.
    anger.addAngerWithNewHandFull();
    EXPECT_EQ(slider.percent, 100);
    EXPECT_EQ(heard, (std::vector<float>{0.3f, 0.6f, 0.9f, 2}));
}

TEST(Anger, WaitsForTheEndOfSilence) {
    Field field;
    auto& enemy = field.enemy();
    enemy.m_isSummon = false;
    field.give(enemy, 0, {.id = 201002, .target_type = 3, .skill_range = -1});
    field.effect(field.ours(), enemy, {.skill_effect_type = Silence, .skill_effect_time = 1000});
    // Filled once for both tries: the first falls into the silence, the second comes 1.1 s later,
    // after its 1000 ms.
    enemy.m_angerBar->m_value = 1000;
    for (const bool casts : {false, true}) {
        enemy.playSkill(true);
        EXPECT_EQ(enemy.m_actionState == BaseSprite::Magic, casts);
        field.wait(1.1f);
    }
}

TEST(Death, IsToldOnceAndTakesSummonsAlong) {
    Field field;
    struct Witness : Object {
        void died(const std::string&, Object*) { ++deaths; }
        int deaths = 0;
    };
    const Hold<Witness> witness = make<Witness>();
    auto& owner = field.enemy();
    // The owner summons its own card: the base damage serves as the blood of the summoned one, and
    // 60 seconds keep its time from running out during the test.
    field.effect(owner, owner,
                 {.skill_demage_type = 1, .skill_effect_type = Summon, .skill_base_damage = 50,
                  .skill_effect_time = 60000, .skill_add_parameter = 1, .skill_buff_position = owner.m_cardId});
    // A link does not keep the unit alive and turns to null when it is gone, which the last check
    // relies on.
    const Link<BaseSprite> summoned = field.enemies().back();
    EXPECT_EQ(summoned->m_bloodBar->m_hp, 50);
    for (BaseSprite* unit : {&owner, summoned.get()}) {
        // Registered twice on purpose: the same listener must still hear of each death once.
        unit->registerBloodEmptyEventListen(witness.get(), &Witness::died);
        unit->registerBloodEmptyEventListen(witness.get(), &Witness::died);
    }
    // The blow takes more than the 1000 it has and kills it, and the next call reports the same
    // death again. With the summoned one that makes two deaths, not three.
    owner.m_bloodBar->attackBloodSub(5000, false);
    owner.warBloodEmpty();
    EXPECT_FALSE(summoned->isFighting());
    EXPECT_EQ(witness->deaths, 2);
    field.wait(3);
    EXPECT_EQ(summoned, nullptr) << "the corpses are gone";
}

TEST(Bullets, DieWithTheirCaster) {
    Field field;
    auto& hero = field.ours();
    auto& enemy = field.enemy({}, {360, 1000});
    field.cast(hero, enemy, {.id = 200001, .track_id = 1, .target_type = 3, .skill_range = -1});
    // Long enough for the shot to be under way, too short to arrive: a hit before the death would
    // show in the blood below.
    field.wait(0.3f);
    hero.warBloodEmpty();
    field.wait(2);
    EXPECT_EQ(enemy.m_bloodBar->m_hp, 1000);
    EXPECT_TRUE(enemy.m_attackerFixtures.empty());
    for (Node* node : field.layer->children()) EXPECT_EQ(as<SkillBullet>(node), nullptr);
}

TEST(Areas, LeaveNoMarkOnWhoWasAwayWhenTheyEnded) {
    Field field;
    auto& hero = field.ours();
    auto& enemy = field.enemy({}, {100, 1000});
    field.cast(hero, enemy, {.id = 203005, .track_id = 1, .target_type = 3});
    // The three waves have marked the enemy already. Its 5 seconds away outlast the 4 waited, so
    // the areas end while it is gone and must still clear their marks.
    field.effect(hero, enemy, {.skill_effect_type = Banishment, .skill_effect_time = 5000});
    EXPECT_EQ(enemy.m_attackerFixtures.size(), 3u);
    field.wait(4);
    EXPECT_TRUE(enemy.m_attackerFixtures.empty());
}

TEST(Numbers, NeverCoverOneAnother) {
    Field field;
    for (const float height : {500.f, 800.f, 1130.f}) {
        auto& enemy = field.enemy({}, {360, height});
        // Ten rounds of a number and a word put twenty lines into half a second. The blood lost is
        // 100 in all, so the unit lives on.
        for (int i = 0; i < 10; ++i) {
            enemy.m_bloodBar->attackBloodSub(10, i % 2);
            enemy.m_bloodBar->showText("hudun");
            field.wait(0.05f);
        }
        field.wait(0.3f);
        std::vector<float> lines;
        // An empty place counts as height 0. Two of them would have no gap between them, so at
        // most one may be empty when this is measured.
        for (Node* line : enemy.m_bloodBar->m_lines) lines.push_back(line ? line->position.y : 0);
        std::ranges::sort(lines);
        for (size_t i = 1; i < lines.size(); ++i) EXPECT_GT(lines[i] - lines[i - 1], 40);
        // The unit at 1130 stands above this limit itself, so its lines have to be moved down and
        // still keep their distance.
        EXPECT_LT(lines.back(), 1095) << "the damage to the world boss is counted there";
    }
}

TEST(Areas, HitEachOpponentOnTheirWayOnce) {
    Field field;
    auto& hero = field.ours({}, {360, 300});
    for (Point place : {Point{360, 500}, {360, 800}, {100, 800}}) field.enemy({}, place);
    field.cast(hero, *field.enemies()[0],
               {.id = 203005, .track_id = 1, .target_type = 3});  // three waves, the middle one straight up
    field.wait(2);
    std::string blood;
    for (BaseSprite* unit : field.enemies()) blood += std::to_string(unit->m_bloodBar->m_hp) + " ";
    // The middle wave passes through the first two, at x = 360, and takes 10 from each, once. The
    // third stands aside at x = 100 and keeps its 1000.
    EXPECT_EQ(blood, "990 990 1000 ");
}

TEST(Pause, StopsEverythingOrOnlyTheField) {
    Field field;
    auto& hero = field.ours();
    auto& enemy = field.enemy();
    const auto stun = [&] { field.effect(hero, enemy, {.skill_effect_type = Stun, .skill_effect_time = 500}); };
    stun();
    // With 0 everything about the unit stops: the stun of 500 ms is still there after a second and
    // needs its full time after resuming.
    enemy.pauseHero(0);
    field.wait(1);
    EXPECT_FALSE(enemy.m_isCanAction) << "its time stands still, too";
    enemy.resumeHero();
    field.wait(0.6f);
    EXPECT_TRUE(enemy.m_isCanAction);

    stun();
    // Both get the same call with the hero's card. The one whose card it is moves on; the other is
    // darkened and its figure stops.
    for (BaseSprite* unit : {&hero, &enemy}) unit->pauseHero(hero.m_cardId);
    EXPECT_EQ(enemy.m_armature->colour, (Colour{120, 120, 120}));
    EXPECT_TRUE(enemy.m_armature->paused && !hero.m_armature->paused);
    field.wait(0.6f);
    EXPECT_TRUE(enemy.m_isCanAction) << "effects run out meanwhile";
    // Two reasons to stand still now overlap. Resuming takes away the pause and its dark colour,
    // but the figure may not move before the freeze ends.
    field.effect(hero, enemy, {.skill_effect_type = Freeze, .skill_effect_time = 1000});
    enemy.resumeHero();
    EXPECT_TRUE(enemy.m_armature->paused) << "frozen all the same";
    EXPECT_EQ(enemy.m_armature->colour, white);
}

TEST(CutIn, EndsWithTheBlowOrWithTheCast) {
    for (const bool killed : {false, true}) {
        Field field(StageWar);
        auto& hero = field.ours();
        auto& enemy = field.enemy();
        field.give(hero, 0, {.id = 201002, .target_type = 3, .skill_range = 1});
        hero.m_isSummon = false;
        hero.m_angerBar->m_value = 1000;
        hero.playSkill(true);
        // While the cast is shown, the field and the enemy's figure stand still and the caster
        // alone moves.
        EXPECT_TRUE(field.layer->paused && enemy.m_armature->paused && !hero.m_armature->paused);
        hero.m_isSummon = true;  // or its death would end the battle
        // The death must free the field at once, without waiting, and before the blow has fallen:
        // the enemy keeps its 1000. Otherwise the blow takes 10 within the second.
        if (killed) hero.warBloodEmpty();
        else field.wait(1);
        EXPECT_FALSE(field.layer->paused);
        EXPECT_FALSE(enemy.m_armature->paused);
        EXPECT_EQ(enemy.m_bloodBar->m_hp, killed ? 1000 : 990);
    }
}
