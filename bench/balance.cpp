// How hard the game is: the campaign, played by teams as they are after winning each stage before once, and what opens
// by the player's level, played by teams as such players have them.
#include "bench/balance.h"

#include <cstdio>

namespace {

// Empty seats are null; play() counts a battle as won when no enemy is left here.
int standing(const Units& side) {
    return int(std::ranges::count_if(side, [](BaseSprite* unit) { return unit != nullptr; }));
}

bool bossCasts(const Units& enemies) {
    return std::ranges::any_of(enemies, [](BaseSprite* unit) { return unit && unit->m_isBoss && unit->isPlayingMagicSkill(); });
}

// Fights the stage once for each seed from 1 to `battles`, so that a run can be repeated, and
// prints one row of averages. `wanted` is only printed beside the result, not compared with it.
void play(Fight& fight, int stage, const Team& team, int battles, const char* wanted) {
    int wins = 0, stars = 0, unfinished = 0, great = 0;
    double length = 0;
    for (int seed = 1; seed <= battles; ++seed) {
        fight.player.seed(uint32_t(seed));
        fight.sent.clear();
        team.join();
        fight.enter(stage, StageWar);
        float time = 0;
        bool cast = false;
        // Advances by half a second of game time and stops at 400, so that a battle without an end
        // cannot hold up the bench.
        for (; time < 400 && !fight.isOver(); time += 0.5f) {
            fight.war->m_isAutoFight = true;
            if (fight.player.sees("text_story")) {  // a conversation holds the battle up
                fight.player.touch({360, 400});
                fight.player.lift();
            }
            fight.player.wait(0.5f);
            cast = cast || (fight.war && bossCasts(fight.war->getEnemyHeroVector()));
        }
        great += cast;
        length += time / battles;
        unfinished += time > 175;
        if (standing(fight.war->getEnemyHeroVector())) continue;
        ++wins;
        // Three stars less one for each hero lost, but at least one: of 5 heroes 4 left give 3 - 5
        // + 4 = 2, and 2 left give 0, raised to 1.
        stars += std::max(1, 3 - int(team.cards.size()) + standing(fight.war->getOurHeroVector()));
    }
    std::printf("%d  %zu heroes of level %2d: %3d of %3d won, %.2f stars, %3.0f s, great skill of the boss in %d%s%s\n", stage,
                team.cards.size(), team.level, wins, battles, wins ? double(stars) / wins : 0.0, length, great, wanted,
                unfinished ? "  ran into the countdown" : "");
    std::fflush(stdout);
}

// Whom a player has in the fourth chapter and those after it, where one victory after the other is not enough.
const Team grown[] = {{joining, 26, 4, 14, 1}, {joining, 30, 5, 15, 1}, {joining, 36, 7, 17, 1}, {joining, 50, 10, 25, 2},
                      {joining, 60, 13, 41, 3}};

void playCampaign(Fight& fight) {
    int experience = 0, level = 1;
    std::vector<int> stages = tables().checkpoints_sys.ids();
    std::erase_if(stages, [](int id) { return tables().getConfigtab_checkpoints_sysDataST(id).checkpoint_type != 1; });
    for (const int stage : stages) {
        const auto row = tables().getConfigtab_checkpoints_sysDataST(stage);
        // The last two digits number the stage within its chapter, the two before them are the
        // chapter: an id ending in 0305 means chapter 3 with 4 victories before.
        const int won = stage % 100 - 1, chapter = stage / 100 % 100;
        // In the first chapter the team grows from 2 heroes to 3 after one victory, 4 after four
        // and 5 after seven.
        const size_t size = chapter > 1 || won > 6 ? 5 : won > 3 ? 4 : won > 0 ? 3 : 2;
        Team team{{joining.begin(), joining.begin() + int(size)}, level, chapter - 1};
        // Chapter 4 takes grown[0]. The table has five rows, so it reaches to chapter 8; a ninth
        // would need another row.
        if (chapter > 3) team = grown[chapter - 4];
        const bool first = stage == stages.front(), last = stage == stages.back();
        play(fight, stage, team, first || last ? 100 : 20, first ? " (always, 3 stars)" : last ? " (about 40)" : "");
        experience += row.hero_exp_reward;
        // Level 1 reads row 8500. One reward may lift several levels, with the rest carried over,
        // and a need of 0 or less ends the climb.
        for (int need; (need = tables().getConfigtab_city_expDataST(8499 + level).hero_up_grade) > 0 && experience >= need; ++level)
            experience -= need;
    }
}

}  // namespace

void benchBalance() {
    Fight fight;  // one for all: the pictures stay
    playCampaign(fight);
    const struct { int stage, player; const char* wanted; } others[] = {
        {406801, 8, " special copy (nearly always)"}, {406903, 16, " special copy (nearly always)"},
        {407005, 24, " special copy (nearly always)"}, {405601, 12, " tower (always)"},
        {405605, 24, " tower (nearly always)"}, {405607, 33, " tower (about half)"},
        {408002, 27, " throne, with the first two friends (nearly always)"}, {408020, 40, " throne (about half)"}};
    for (const auto& [stage, player, wanted] : others) {
        Team team = Team::ofPlayer(player);
        // Leaves the first three of the five cards.
        if (stage == 408002) team.cards.resize(3);
        play(fight, stage, team, 40, wanted);
    }
}
