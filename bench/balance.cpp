// The campaign, played by teams as they are after winning each stage before once: how often they win, and with how many stars.
#include "tests/scene/Fight.h"

#include <cstdio>

namespace {

constexpr int battles = 10;

struct Team {
    std::vector<int> cards;
    int level, quality;

    void join() const {
        Cmd::HeroList list;
        std::vector<std::string> lineup;
        for (const int card : cards) {
            Cmd::Hero& hero = *list.add_list();
            hero.set_id(card);
            hero.set_tid(card);
            hero.set_level(level);
            hero.set_advlv(0);
            hero.set_qualv(quality);
            for (int skill = 0; skill < 6; ++skill) hero.add_list()->set_level(skill < 2 ? std::max(1, level / 2) : 1);
            lineup.push_back(std::to_string(card));
        }
        lineup.resize(5, "0");
        account().initHeroList(list);
        account().setNomalLineup(lineup);
    }
};

void play(int stage, const Team& team) {
    int wins = 0, stars = 0, unfinished = 0;
    double length = 0;
    for (int seed = 1; seed <= battles; ++seed) {
        Fight fight{uint32_t(seed)};
        team.join();
        fight.enter(stage, StageWar);
        float time = 0;
        for (; time < 400 && !fight.isOver(); time += 0.5f) {
            if (fight.war) fight.war->m_isAutoFight = true;
            if (fight.player.sees("text_story")) {  // a conversation holds the battle up
                fight.player.touch({360, 400});
                fight.player.lift();
            }
            fight.player.wait(0.5f);
        }
        length += time / battles;
        unfinished += time > 175;
        if (const auto* won = fight.result()) {
            Cmd::TowerResult_Request result;
            result.ParseFromString(won->body);
            ++wins;
            stars += result.appraise();
        }
    }
    std::printf("%d  %zu heroes of level %2d: %3d of 100 won, %.1f stars, %3.0f s%s\n", stage, team.cards.size(), team.level,
                wins * 100 / battles, wins ? double(stars) / wins : 0.0, length, unfinished ? "  ran into the countdown" : "");
}

}  // namespace

void benchBalance() {
    std::vector<int> stages;
    {
        Fight tablesOnly;
        for (const int id : tables().checkpoints_sys.ids())
            if (id > 400100 && id < 400400) stages.push_back(id);
    }
    const std::vector<int> order = {1002, 1001, 1018, 1004, 1005};  // as they join
    int experience = 0, level = 1;
    for (const int stage : stages) {
        const int won = stage % 100 - 1, chapter = stage / 100 % 100;
        const size_t size = chapter > 1 || won > 6 ? 5 : won > 3 ? 4 : won > 0 ? 3 : 2;
        play(stage, {{order.begin(), order.begin() + int(size)}, level, chapter - 1});
        experience += tables().getConfigtab_checkpoints_sysDataST(stage).hero_exp_reward;
        for (int need; (need = tables().getConfigtab_city_expDataST(8499 + level).hero_up_grade) > 0 && experience >= need; ++level)
            experience -= need;
    }
}
