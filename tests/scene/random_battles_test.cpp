// Battles by chance: teams, levels, stages, and a player who taps, drags, casts, pauses and loses the connection. Each
// must come to a result, and nobody may stand still for good. BATTLES=1000 plays more, SEED=17 only that one.
#include "tests/scene/Fight.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// One seed decides the teams, the kind of battle and what the player does; an object plays a
// single battle.
class RandomBattle {
public:
    explicit RandomBattle(uint32_t seed) : dice(seed), fight(seed) {}

    void play() {
        fight.own(team(5), level());
        fight.opponent(team(5), level());
        fight.throneTeam(team(5), level());
        account().setUserLeve(int(below(12)) + 1);
        const std::vector<int> stages = tables().checkpoints_sys.ids();
        // StageWar fills three of the six entries and so comes up half of the time; the other
        // kinds are entered with stage 0.
        const int types[] = {StageWar, StageWar, StageWar, ArenaWar, PrisonWar, RevoltWar};
        const int type = types[below(6)];
        const int id = type == StageWar ? stages[below(stages.size())] : 0;
        SCOPED_TRACE(formatted("type %d stage %d", type, id));
        fight.enter(id, type);
        // Allows 420 seconds of battle in steps of 0.1. One step in ten brings an act of the
        // player, about one a second, and a failure ends the battle at once.
        for (float time = 0; time < 420 && !fight.isOver(); time += 0.1f) {
            if (below(10) == 0) act();
            fight.player.wait(0.1f);
            watch();
            if (testing::Test::HasFailure()) return;
        }
        ASSERT_TRUE(fight.isOver()) << "no result: " << fight.course();
        leave();
    }

private:
    size_t below(size_t count) { return dice() % count; }
    int level() { return 1 + int(below(60)); }
    std::vector<int> team(size_t places) {
        std::vector<int> cards = Fight::heroes();
        std::shuffle(cards.begin(), cards.end(), dice);
        cards.resize(places);
        // Starts at 1, so the first place keeps its card and no team is empty; each other place is
        // vacated one time in four.
        for (size_t i = 1; i < places; ++i)
            if (below(4) == 0) cards[i] = 0;
        return cards;
    }

    // The server answers, or refuses, or the connection is lost and made again.
    void leave() {
        // 0 is a refusal, 1 a lost connection, and 2 to 4 a plain reply.
        const size_t end = below(5);
        while (fight.player.sees("Button_qd_0_0")) {  // lost at the last moment
            tap("Button_qd_0_0");
            fight.player.wait(1);
        }
        // A battle that has sent no result has nothing to wait for and must leave by itself.
        if (!fight.result()) {
            EXPECT_TRUE(fight.leaves());
            return;
        }
        const int command = fight.result()->command;
        if (end == 0) {
            // After a refusal the message is confirmed, and the player gets out through the menu
            // instead.
            fight.reply(command, Cmd::TowerResult_Response(), 106);
            fight.player.wait(0.5f);
            tap("btn_ok");
            fight.player.wait(6);
            giveUp();
        } else {
            if (end == 1) {
                fight.player.cutSocket();
                fight.player.wait(1);
                // Cleared before the connection is made again, so a result found afterwards can
                // only be a new one and not the message sent before the cut.
                fight.sent.clear();
                tap("Button_qd_0_0");
                fight.player.wait(1);
                ASSERT_TRUE(fight.result()) << "the result was not sent again";
            }
            fight.reply(command, Cmd::TowerResult_Response());
        }
        if (!fight.leaves()) giveUp();  // the reply was lost with its connection
        EXPECT_FALSE(fight.war) << "there is no way out, end " << end;
    }
    void giveUp() {
        tap("Button_2");
        fight.player.wait(0.5f);
        tap("Button_tc");
        fight.player.wait(0.5f);
    }

    void act() {
        Player& player = fight.player;
        const Point place{float(below(720)), float(below(1100))};
        // Open dialogs are answered first, since a player cannot reach the battle behind them and
        // a paused one would use up the time.
        if (player.sees("Button_qd_0_0")) return tap("Button_qd_0_0");
        if (player.sees("Button_jx")) return tap("Button_jx");
        if (below(100) == 0) return fight.player.cutSocket();
        const Units own = fight.war->getOurHeroVectorNoSpace();
        switch (below(8)) {
        case 0: player.touch(place); return player.lift();
        case 1:
        case 2:
            if (own.empty()) return;
            player.touch(own[below(own.size())]->position + Point{0, 40});
            // Half of these touches become a drag to a chance place, the rest stay taps on the
            // hero.
            if (below(2)) player.drag(place, 0.2f);
            return player.lift();
        case 3:
        case 4:
            if (own.empty()) return;
            if (Widget* button = own[below(own.size())]->m_skillButton) {
                player.touch(button->worldBox().centre());
                player.lift();
            }
            return;
        case 5: return tap("Button_2");
        case 6: return tap("Button_37");
        default: return tap("Button_18");
        }
    }
    void tap(const char* button) {
        // A button that is absent or disabled is passed over, so act() may name buttons that a
        // battle does not show at the moment.
        if (Widget* seen = fight.player.sees(button); seen && seen->touchable) {
            fight.player.touch(seen->worldBox().centre());
            fight.player.lift();
        }
    }

    // A unit does something every few seconds: it walks, strikes, is hit.
    void watch() {
        // Paused or locked time is not counted, as standing still is right then; the counts resume
        // where they were.
        if (!fight.war || fight.war->m_isWarLocked || fight.war->paused) return;
        for (const Units& side : {fight.war->getOurHeroVectorNoSpace(), fight.war->getEnemyHeroVectorNoSpace()})
            for (BaseSprite* unit : side) {
                const std::string now = formatted("%d %d %.0f %.0f", unit->m_actionState, unit->m_curSkillIndex,
                                                  unit->position.x, unit->position.y);
                auto& [before, since] = seen[unit];
                // The count restarts when the action, the skill or the rounded position changes.
                // At one look per 0.1 seconds, 200 equal looks mean twenty seconds without a sign
                // of life.
                since = now == before ? since + 1 : 0;
                before = now;
                EXPECT_LT(since, 200) << unit->m_cardId << " stands still: " << now << " at " << fight.course();
            }
    }

    std::mt19937 dice;
    Fight fight;
    std::map<BaseSprite*, std::pair<std::string, int>> seen;
};

TEST(RandomBattles, ComeToAResult) {
    const char *count = std::getenv("BATTLES"), *seed = std::getenv("SEED");
    // Without settings seeds 1 to 8 are played. SEED=17 alone plays one battle; with BATTLES=3 it
    // plays 17, 18 and 19.
    const uint32_t first = seed ? uint32_t(std::atoi(seed)) : 1, battles = count  ? uint32_t(std::atoi(count))
                                                                           : seed ? 1
                                                                                  : 8;
    for (uint32_t i = first; i < first + battles && !HasFailure(); ++i) {
        // Names the seed in a failure message, ready to be passed back as SEED.
        SCOPED_TRACE(formatted("SEED=%d", i));
        RandomBattle(i).play();
    }
}

}  // namespace
