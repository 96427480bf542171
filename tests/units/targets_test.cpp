// Whom skills reach, by their ids, and the courses of scripted skills.
#include "battle/units/skills/SkillRules.h"
#include "tests/units/Field.h"


namespace {

// Checks which units the rule of a skill picks, and at what moments the hits of timed skills land.
// Units stand in the expected texts as line-up numbers counted from 0, so "120" fixes both the
// choice and its order. The first tests run a skill on a small field and then ask its rule through
// chosen(). The Scripts tests go through Course, which casts at the first enemy, steps the field
// frame by frame and turns lost blood into text. Rolls come from the dice a test hands to the
// field, set before the rolls they are to decide.
constexpr int self = 1, ownSide = 2, opponents = 3;  // target_type

// The line-up numbers of those whom the skill chooses, in order.
std::string chosen(SkillAction& skill) {
    // Keeps the order in which whom() returns the units, so a nearest-first or rolled choice can
    // be told from plain line-up order. Nobody chosen gives an empty text.
    std::string numbers;
    for (BaseSprite* unit : skillRule(skill.data().id).whom(skill)) numbers += Field::number(*unit);
    return numbers;
}

}  // namespace

TEST(Targets, ByRowAndRule) {
    struct Case { int skill, type, range; std::vector<uint32_t> dice; std::string chosen; };
    // With 201001 and a range of 3 the dice {3, 3, 0, 1} give 3, pass over the second 3 because
    // that enemy is already chosen, then give 0 and 1: "301".
    const Case cases[] = {
        {200001, opponents, 0, {0}, "01234"},
        {200001, ownSide, 0, {0}, "01"},       // with the caster
        {200001, self, -1, {0}, "0"},
        {200001, opponents, -1, {0}, "4"},     // the one it fights
        {200001, opponents, 3, {0}, "120"},    // the nearest; equals in the order of the line-up
        {200001, opponents, 300, {0}, "012"},  // within a radius, its edge included
        {200001, opponents, -2, {0}, ""},
        {201001, opponents, 3, {3, 3, 0, 1}, "301"},
        {201001, opponents, 250, {0}, "012"},  // around the nearest
        {200507, opponents, 3, {1, 4, 2}, "42"},
        {201006, opponents, 0, {0}, "12"},     // 288 ahead, 216 up and down
        {201025, opponents, 0, {7}, "2"},
        {201026, opponents, 500, {0}, "12"},   // 250 up and down, over the whole width
        {202003, opponents, 0, {0}, "3"},
        {202017, opponents, 0, {0}, "4"},
        {202024, opponents, 0, {0}, "1"},
        {203018, opponents, 0, {0}, "4"},
        {200007, opponents, 0, {0}, ""},       // no rule
    };
    // Seen from the hero at (360, 400), the enemies are 300, 141, 141, 564 and 780 away. Enemy 0
    // thus lies exactly on the radius of 300, and 1 and 2 are a tie. Moving one unit can change
    // several rows of the table.
    Field field;
    auto& hero = field.ours({}, {360, 400});
    field.ours({}, {100, 200});
    for (Point place : {Point{360, 700}, {460, 500}, {460, 500}, {100, 900}}) field.enemy({}, place);
    auto& dragon = field.enemy({}, {360, 1180});
    dragon.m_resId = 1506;
    // Index 3 is the fourth enemy, at (100, 900). It alone is brought down to 10 points, and the
    // dragon alone is silenced.
    BaseSprite& third = *field.enemies()[3];
    third.m_bloodBar->m_hp = 10;
    field.effect(hero, dragon, {.skill_effect_type = Silence, .skill_effect_time = 1000});

    for (const auto& [id, type, range, dice, numbers] : cases) {
        SCOPED_TRACE(std::to_string(id) + " range " + std::to_string(range));
        SkillAction& skill = field.give(hero, 1, {.id = id, .target_type = type, .skill_range = range},
                                        {{.skill_effect_type = 100}});  // does nothing
        skill.runSkill(&dragon);                                        // it fights the dragon
        skill.removeAllArm();
        // Set only after runSkill(), so that no roll made during the run uses up numbers meant for
        // the choice checked below.
        field.dice(dice);
        EXPECT_EQ(chosen(skill), numbers);
    }
}

TEST(Targets, AngerSkillReachesOnlySoFar) {
    struct Case { float way; int attackType; const char* chosen; };
    // The second enemy stands 300 from the hero, nearer than the target in each case. At 340 the
    // target is still chosen; at 341, or at 600 with attack type 1, the choice falls to the other
    // one.
    for (const auto& [way, attackType, numbers] : {Case{340, 0, "0"}, {341, 0, "1"}, {600, 1, "1"}}) {
        Field field;
        auto& hero = field.ours({}, {360, 200});
        hero.m_attackRangeType = 2;
        hero.m_cardData.hero_skill_id1 = 201002;
        hero.m_cardData.hero_attack_type = attackType;
        auto& target = field.enemy({}, {360, 200 + way});
        field.enemy({}, {360, 500});
        SkillAction& skill = field.give(hero, 0, {.id = 201002, .target_type = opponents, .skill_range = -1});
        skill.runSkill(&target);
        EXPECT_EQ(chosen(skill), numbers);
    }
}

TEST(Cast, LandsTheLastEffectFirstAndItsOwnOnTheCaster) {
    Field field;
    auto& hero = field.ours();
    auto& enemy = field.enemy();
    field.give(hero, 0, {.id = 201002, .target_type = opponents, .skill_range = 1},
               {{.skill_sub_type = 3, .skill_effect_type = Armour},
                {.skill_sub_type = 4, .skill_effect_type = PhysicalAttack},
                {.skill_sub_type = 3, .skill_effect_type = MoveSpeed}}).runSkill(&enemy);
    // The effects are given as armour, attack, speed. Sub type 4 goes to the caster, and the
    // remaining two reach the enemy in reverse, speed before armour.
    EXPECT_EQ(Field::words(enemy), "jiansu jianfang ");
    EXPECT_EQ(Field::words(hero), "jiagong ");
}

// --- Courses: which enemy is hit when. Each hit takes 10 points

namespace {

struct Course {
    Course(std::vector<Point> places) {
        for (Point place : places) field.enemy({}, place);
    }

    // "0.1:0 0.6:12": after 0.1 s the first enemy is hit, after 0.6 s both others.
    std::string cast(int id, int range, float seconds, const char* figure = "field") {
        field.cast(hero, *field.enemies()[0],
                   {.id = id, .skill_middle = figure, .skill_hit_resource = hitPicture, .track_id = track,
                    .target_type = opponents, .skill_range = range});
        std::string told;
        for (int frame = 1; frame <= int(seconds * 60); ++frame) {
            field.wait();
            std::string who;
            for (BaseSprite* unit : field.enemies())
                for (; unit->m_bloodBar->m_hp < 1000; unit->m_bloodBar->m_hp += 10) who += Field::number(*unit);
            if (!who.empty()) told += formatted("%s%.1f:%s", told.empty() ? "" : " ", float(frame) / 60, who);
        }
        return told;
    }

    // Must stay declared before hero, whose initialiser calls field.ours(); members are
    // initialised in the order of declaration.
    Field field;
    BaseSprite& hero = field.ours();
    int track = 1;
    std::string hitPicture = "";
};

}  // namespace

TEST(Scripts, SweepGoesThereAndBack) {
    Course course({{100, 700}, {360, 700}, {600, 700}, {600, 900}});
    course.field.dice({0});
    // Enemy 3 stands 200 beyond the row being swept and is never hit.
    EXPECT_EQ(course.cast(201019, 200, 3, "blade"), "0.2:0 0.4:1 0.6:2 1.0:2 1.2:1 1.4:0");
}
TEST(Scripts, DashHitsEachOnceAndReturns) {
    Course course({{360, 500}, {360, 900}, {360, 700}});
    // Half a second ends in mid-dash, hence the paused armature. Enemy 2 at 700 is met before
    // enemy 1 at 900, whatever their line-up order.
    EXPECT_EQ(course.cast(201022, 0, 0.5f), "0.1:0 0.4:2");
    EXPECT_TRUE(course.hero.m_armature->paused);
    course.field.wait(2);
    EXPECT_EQ(course.hero.position, Point(360, 300));
    EXPECT_FALSE(course.hero.m_armature->paused);
}
TEST(Scripts, DashThatIsStoppedLeavesNothingBehind) {
    // The dash is broken off after 12 frames, once by a move order and once by a stun; both must
    // clean up alike.
    for (const bool ordered : {false, true}) {
        SCOPED_TRACE(ordered);
        Course course({{360, 500}, {360, 900}});
        const auto before = course.hero.children().size();
        course.cast(201022, 0, 0.2f);
        if (ordered) course.hero.touchMoveToPosition({360, 200});
        else course.field.effect(*course.field.enemies()[0], course.hero, {.skill_effect_type = Stun, .skill_effect_time = 100});
        EXPECT_FALSE(course.hero.m_armature->paused);
        EXPECT_EQ(course.hero.children().size(), before + 1);  // the skill
        EXPECT_EQ(course.cast(201022, 0, 0), "");
    }
}
TEST(Scripts, ThornsGrowWhereTheDragonIsAimedAt) {
    Course course({{360, 1150}});
    course.field.enemies()[0]->m_resId = 1506;
    EXPECT_EQ(course.cast(202023, 150, 1), "0.1:0");
}
TEST(Scripts, ExplosionsLandOnceWithTheLast) {
    Course course({{260, 700}, {460, 700}});
    // Each number appears once, so an enemy loses 10 points in all, not 10 for each explosion.
    EXPECT_EQ(course.cast(201027, 5, 3), "1.1:01");
}
TEST(Scripts, ComboBlinksHitsTwiceAndReturns) {
    Course course({{360, 900}});
    course.track = 0;
    std::string way;
    // Each cast plays one step: blink to 900, two hits there, return to 300, then a hit from 300.
    // After the longer wait of 3.1 s the sixth cast blinks again.
    for (float pause : {1.f, 1.f, 1.f, 1.f, 3.1f, 1.f}) {
        way += course.cast(202028, 1, pause);
        way += formatted("/%d ", int(course.hero.position.y));
    }
    EXPECT_EQ(way, "/900 0.0:0/900 0.0:0/900 /300 0.0:0/300 /900 ");
}
TEST(Scripts, TrapSnapsFiveTimes) {
    Course course({{360, 900}, {400, 920}, {600, 900}});
    course.field.dice({0});
    // The run lasts 5 s to show that no sixth snap follows. Enemy 2, 240 away from the first, is
    // spared.
    EXPECT_EQ(course.cast(203027, 0, 5), "0.3:01 0.8:01 1.3:01 1.8:01 2.3:01");
}
TEST(Scripts, RocksFallEachHalfSecond) {
    Course course({{360, 900}, {400, 920}, {600, 900}});
    course.field.dice({0});
    course.hitPicture = "field";
    EXPECT_EQ(course.cast(201004, 100, 5), "0.5:01 1.0:01 1.5:01");
}
TEST(Scripts, BurstIsSharedOut) {
    Course course({{360, 700}, {360, 800}, {360, 900}, {360, 1000}});
    course.field.dice({0});  // always the first: of nine shots at four it takes three
    EXPECT_EQ(course.cast(201013, 4, 3), "0.5:0 0.6:0 0.7:0");
}
TEST(Scripts, BurstOutlivesACastThatFindsNobody) {
    Course course({{360, 700}});
    // Stops in the middle of the burst, so shots are still due when the enemy falls and the second
    // cast begins. No value is compared: the test passes if the remaining two seconds run through.
    course.cast(201013, 4, 0.55f);
    BaseSprite& enemy = *course.field.enemies()[0];
    enemy.warBloodEmpty();
    course.field.cast(course.hero, enemy, {.id = 201013});
    course.field.wait(2);
}
TEST(Scripts, FlamesFlyOffOneByOne) {
    // All stand on one spot, so the flights are equally long and the 0.1 s between hits comes from
    // the starts.
    Course course({{360, 900}, {360, 900}, {360, 900}});
    course.field.dice({2, 0, 1});
    EXPECT_EQ(course.cast(203004, 3, 5), "1.0:0 1.1:2 1.2:1");
}
TEST(Scripts, BombsFallOnAllAndOnFreePlaces) {
    Course course({{360, 756}, {400, 920}, {600, 900}});
    course.field.dice({0, 0, 2, 0});
    course.hitPicture = "field";
    // The two entries at 0.9 are different frames rounded to the same tenth; hits in one frame
    // would read "0.9:12".
    EXPECT_EQ(course.cast(201517, 5, 5), "0.7:0 0.9:1 0.9:2");
}
