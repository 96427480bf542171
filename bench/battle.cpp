// A battle of one minute, five against five, without drawing.
#include "engine/stage.h"
#include "tests/scene/Fight.h"

#include <chrono>
#include <cstdio>

// Times a minute of game time in ten battles with seeds 1 to 10. The heroes are the same ten each
// time, so only the seed makes the battles differ.
void benchBattle() {
    double least = 1e9, sum = 0;
    constexpr int battles = 10;
    for (int i = 0; i < battles; ++i) {
        Fight fight{uint32_t(i) + 1};
        const std::vector<int> cards = Fight::heroes();
        fight.own({cards.begin(), cards.begin() + 5}, 30);
        fight.opponent({cards.begin() + 5, cards.begin() + 10}, 30);
        fight.enter(0, PrisonWar);
        const auto fighters = [&](int hp) {  // nobody may die before the minute is over
            for (const Units& side : {fight.war->getOurHeroVector(), fight.war->getEnemyHeroVector()})
                for (BaseSprite* unit : side)
                    if (unit) unit->m_bloodBar->m_hp = unit->m_bloodBar->m_maximum = hp;
        };
        fighters(1000000);
        // The clock starts after the set-up, so that making the fight and entering it do not
        // count.
        const auto from = std::chrono::steady_clock::now();
        fight.player.wait(60);
        const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - from).count();
        // Other work on the machine can only lengthen a run, which makes the fastest the steadier
        // figure to compare.
        least = std::min(least, seconds);
        sum += seconds;
    }
    std::printf("a minute of battle, undrawn: %.3f s on average, %.3f s the fastest (under 0.25)\n", sum / battles,
                least);
}
