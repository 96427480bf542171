// The player's hand in the middle of a fight: heroes arrive and cast, enemies stun and strike, and every order counts.
#include "tests/scene/Fight.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// The parameter seeds both the dice of the test and the fight, so a failing seed can be played
// again.
class Hand : public testing::TestWithParam<uint32_t> {
public:
    Hand() : dice(GetParam()), fight(GetParam()) {
        fight.own({1002, 1001, 1028, 1008, 1018}, 40);
        fight.enter(400112, StageWar);
        fight.player.wait(3);
    }
    BaseSprite* someHero() {  // who can take an order, and has none
        Units heroes = fight.war->getOurHeroVectorNoSpace();
        std::erase_if(heroes, [this](BaseSprite* hero) {
            // Another unit within 15 of the hero could take the touch instead, and the order would
            // then go to the wrong one.
            const auto covers = [&](BaseSprite* one) { return one != hero && one->position.distance(hero->position) < 15; };
            return !hero->m_isCanAction || hero->m_isSummon || hero->m_order.m_isUnderWay ||
                   std::ranges::any_of(fight.war->getOurHeroVectorNoSpace(), covers) ||
                   std::ranges::any_of(fight.war->getEnemyHeroVectorNoSpace(), covers);
        });
        return heroes.empty() ? nullptr : heroes[dice() % heroes.size()].get();
    }
    Point somewhere() { return {80 + float(dice() % 500), 220 + float(dice() % 500)}; }
    bool isOpen(Point place) {  // nobody is meant by a touch there
        for (const Units& side : {fight.war->getOurHeroVectorNoSpace(), fight.war->getEnemyHeroVectorNoSpace()})
            for (BaseSprite* unit : side) {
                // A unit is touched along its whole body, not just at its feet. With a height of
                // 135 the reach is 20 + 67.5 = 87.5 around the body's line: a place 200 above the
                // feet is 65 from its top, so it is not open.
                const float tall = std::max(135.f, unit->m_headPoint.y), up = std::clamp(place.y - unit->position.y, 0.f, tall);
                if ((unit->position + Point{0, up}).distance(place) < 20 + tall / 2) return false;
            }
        return true;
    }
    // Nobody dies, and everybody casts now and then.
    void fightOn(float seconds) {
        for (float time = 0; time < seconds; time += 0.1f) {
            for (const Units& side : {fight.war->getOurHeroVectorNoSpace(), fight.war->getEnemyHeroVectorNoSpace()})
                for (BaseSprite* unit : side) {
                    unit->m_bloodBar->m_hp = unit->m_bloodBar->m_maximum = 1000000;
                    // A unit gets past this once in a hundred steps of 0.1 seconds, about every
                    // ten seconds. Both sides then have full anger, but only our side is told to
                    // cast here.
                    if (dice() % 100) continue;
                    unit->m_angerBar->m_value = 100000;
                    if (unit->m_isOurSide) unit->playSkill(true);
                }
            fight.player.wait(0.1f);
        }
    }
    // Where it ends: there, or where something took hold of the hero.
    void expectToGo(BaseSprite& hero, Point goal) {
        // A goal on top of a unit would mean that unit, and a hero who cannot act takes no order,
        // so neither case is counted.
        if (!hero.m_isCanAction || !isOpen(goal)) return;
        ++orders;
        EXPECT_LT(hero.m_moveToPoint.distance(goal), 1);
        EXPECT_FALSE(hero.m_attackTarget);
        // Up to 120 steps of 0.1 seconds, so twelve seconds to come within 20 of the goal. Losing
        // control on the way or the end of the battle also ends the wait without a failure.
        for (int i = 0; i < 120; ++i) {
            if (fight.war->m_isWarLocked || !hero.m_isCanAction || hero.position.distance(goal) < 20) return;
            fightOn(0.1f);
        }
        ADD_FAILURE() << "it has stopped at a distance of " << hero.position.distance(goal);
    }

    std::mt19937 dice;
    Fight fight;
    int orders = 0;
};

TEST_P(Hand, NoOrderIsLost) {
    for (int i = 0; i < 60 && !fight.war->m_isWarLocked; ++i) {
        fightOn(float(dice() % 20) / 10);
        // The hero may be gone by the time the finger lifts, so the link is tested again before
        // the hero is used.
        const Link<BaseSprite> hero = someHero();
        if (!hero) continue;
        const bool drags = i % 2;
        SCOPED_TRACE(formatted("%s %d", drags ? "drag" : "tap", i));
        const Point goal = somewhere();
        fight.player.touch(hero->position + Point{0, 5});
        if (drags) {
            // The battle goes on while the finger is down, so the order must survive hits and
            // casts in the middle of the gesture.
            fightOn(0.3f);
            fight.player.drag(goal, 0.1f);
            fightOn(0.3f);
        } else {
            fight.player.lift();
            fight.player.wait(0.7f);
            fight.player.touch(goal);
        }
        fight.player.lift();
        if (hero) expectToGo(*hero, goal);
    }
    // Rounds without a suitable hero or with a blocked goal are skipped; without this count a run
    // that skipped them all would pass.
    EXPECT_GT(orders, 5);
}

INSTANTIATE_TEST_SUITE_P(Seeds, Hand, testing::Range(1u, 9u));

}  // namespace
