/*
 * Plays the teaching battles from the player's side, with the guide's step number as the measure
 * of progress. The guide is a shared instance, so each test drops it before and after, and a step
 * must be set before the battle that starts from it is entered. From there until() alternates
 * between tapping speech away and letting time pass, while the tests check what the player may do
 * at a step and which step the end of a battle leaves behind.
 */
#include "tests/scene/Fight.h"
#include "ui/NewHandManger.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// The battles that teach the new player.
struct Lesson : testing::Test {
    Lesson() { NewHandManger::destroyInstance(); }
    ~Lesson() override { NewHandManger::destroyInstance(); }
    // Returns a reference, so the tests can set the step as well as read it.
    static int& step() { return NewHandManger::sharedNewHandManger()->m_tid; }
    void tap(Point place) {
        fight.player.touch(place);
        fight.player.lift();
    }
    // Taps through what is said until the condition holds.
    template <class Condition> bool until(Condition condition, float seconds = 120) {
        // The condition is asked before each tap, so a speech that belongs to the awaited moment
        // is not tapped away. It is asked once more at the end and must bear repeated calls.
        for (float time = 0; time < seconds && !condition(); time += 0.2f) {
            if (fight.player.sees("text_story")) tap({360, 900});
            fight.player.wait(0.2f);
        }
        return condition();
    }
    void drag(Point from, Point to) {
        fight.player.touch(from);
        fight.player.drag(to);
        fight.player.lift();
        fight.player.wait(0.2f);
    }
    Fight fight;
};

struct FirstBattle : Lesson {
    FirstBattle() {
        fight.own({1001, 1002, 0, 0, 0}, 1);
        step() = 8706;
        fight.enter(400101, StageWar);
    }
    // This list keeps its empty slots, so a slot number stays valid; the NoSpace lists leave them
    // out and suit loops.
    BaseSprite& hero(size_t slot) { return *fight.war->getOurHeroVector()[slot]; }
};

TEST_F(FirstBattle, TeachesToWalkAndToCast) {
    ASSERT_TRUE(until([] { return step() == 8712; }));
    fight.player.wait(1);
    const Point before = hero(0).m_moveToPoint;
    drag(hero(0).position, {200, 200});
    EXPECT_EQ(hero(0).m_moveToPoint, before) << "no orders yet";
    ASSERT_TRUE(until([&] { return step() == 8714 && !fight.player.sees("text_story") && fight.war->paused; }));
    fight.player.wait(0.5f);
    EXPECT_TRUE(hero(0).m_isHold);
    // The enemies must outlive the lesson, or the battle would be over before both heroes have
    // cast.
    for (BaseSprite* enemy : fight.war->getEnemyHeroVectorNoSpace())
        enemy->m_bloodBar->m_hp = enemy->m_bloodBar->m_maximum = 1000000;

    const Point goal = fight.war->getEnemyHeroVectorNoSpace().back()->position - Point{0, 80};
    // Releases 200 below and 151 beside the goal are refused, and the battle stays paused for
    // another try.
    for (const Point beside : {Point{0, -200}, {151, 0}}) {
        drag(hero(0).position, goal + beside);
        EXPECT_TRUE(fight.war->paused) << "too far: once more";
    }
    // The goal is 80 below the enemy, so this point is 100 above the enemy's feet. It is about 187
    // from the goal and still counts, while 151 sideways did not; the hero is sent to the goal
    // itself.
    drag(hero(0).position, goal + Point{50, 180});  // on the enemy's face
    EXPECT_FALSE(fight.war->paused);
    EXPECT_LT(hero(0).m_moveToPoint.distance(goal), 1);

    // The second hero casts first. Anger must be full when the pointer appears and not before,
    // else the player could cast out of turn.
    for (const size_t slot : {1u, 0u}) {
        EXPECT_FALSE(hero(slot).m_angerBar->isFull());
        ASSERT_TRUE(until([&] { return fight.player.sees("pm"); }));
        EXPECT_TRUE(hero(slot).m_angerBar->isFull());
        tap(fight.player.sees("pm")->worldBox().centre());
        fight.player.wait(0.1f);
        EXPECT_TRUE(hero(slot).isPlayingMagicSkill());
    }
    EXPECT_EQ(step(), 8720);
    fight.player.wait(3);
    EXPECT_FALSE(hero(0).m_isHold);
    EXPECT_TRUE(until([&] { return hero(0).m_actionState == BaseSprite::AttackPlaying; }, 10)) << "it fights on";
    for (BaseSprite* enemy : fight.war->getEnemyHeroVectorNoSpace()) enemy->warBloodEmpty();
    EXPECT_TRUE(fight.untilResult());
}

// However the battle ends, the guide goes on: after the lesson, or with the same battle once more.
TEST_F(FirstBattle, EndsItsLessonWithIt) {
    for (const bool win : {true, false}) {
        step() = 8706;
        fight.enter(400101, StageWar);
        ASSERT_TRUE(until([] { return step() == 8712; }));
        for (BaseSprite* unit : win ? fight.war->getEnemyHeroVectorNoSpace() : fight.war->getOurHeroVectorNoSpace()) unit->warBloodEmpty();
        // A win puts the guide behind the lesson. A loss puts it at 8705, one before the step this
        // battle starts with, so it can be taught again.
        EXPECT_EQ(step(), win ? 8720 : 8705);
        fight.player.wait(5);
        EXPECT_FALSE(fight.player.sees("text_story"));
    }
}

TEST_F(Lesson, TheTutorialBattleAlwaysEndsInTheCity) {
    // Seeds 1 and 2 play undisturbed; with 3 and 4 the second hero falls at step 8887, and the
    // lesson must end without his cast.
    for (const uint32_t seed : {1u, 2u, 3u, 4u}) {
        SCOPED_TRACE(seed);
        fight.player.seed(seed);
        step() = 0;
        fight.enter(1, StoryWar);
        std::vector<int> steps;
        const auto isOver = [&] {
            // Notes a step when it differs from the last one. Neighbours in the list therefore
            // differ, and a sorted list proves that no step came back.
            if (steps.empty() || steps.back() != step()) steps.push_back(step());
            // The battle is gone once the city takes over, so this must come before the teams are
            // read.
            if (!fight.war) return true;
            const Units own = fight.war->getOurHeroVector(), enemies = fight.war->getEnemyHeroVector();
            if (seed > 2 && step() == 8887 && own[1]) own[1]->warBloodEmpty();  // the next who should cast
            if (step() == 8900 && enemies[4]) {
                EXPECT_EQ(enemies[4]->m_bloodBar->m_hp, enemies[4]->m_bloodBar->m_maximum) << "nobody fights the dragon";
            }
            return false;
        };
        EXPECT_TRUE(until(isOver, 200));
        EXPECT_EQ(std::ranges::count(steps, 8883), 1);
        if (seed <= 2) {
            EXPECT_EQ(std::ranges::count(steps, 8900), 1) << "the dragon comes";
        }
        EXPECT_EQ(steps.back(), 8901);
        EXPECT_TRUE(std::ranges::is_sorted(steps)) << "nothing comes twice";
    }
}

}  // namespace
