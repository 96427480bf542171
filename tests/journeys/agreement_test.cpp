#include "state/Shorthand.h"
#include "tests/journeys/Journey.h"
#include "ui/UIObjectManger.h"

#include <random>
#include <set>

namespace {

// Somebody who presses around among heroes and belongings, often before the server has answered. At the next log-in
// everything must be as the game has shown it: nothing lost, nothing paid that was not seen. PRESSES and SEED as for Anybody.
class Agreement : public Journey, public testing::WithParamInterface<int> {
protected:
    Agreement() {
        closeNotices();
        enterGame();
        for (const auto& [item, count] : std::map<int, int>{
                 {100110, 90000}, {100102, 50}, {101002, 99}, {101004, 60}, {103001, 70}, {104001, 99}, {104011, 50},
                 {300001, 3}, {300002, 4}, {300003, 2}, {300102, 2}}) give(item, count);
        tell("level 40");
        enterAgain();
        for (int i = 0; i < 5; ++i) ask(client_protocol::CP_TAKE_ENERGY);  // so much that none grows
        dice.seed(uint32_t(given("SEED", 0) + GetParam()));
    }
    void openSomething() {
        NewHandManger::closeAllSenceUI();
        const std::string hero = dice() % 2 ? "1002" : "1001";
        const std::pair<const char*, Object*> screens[] = {
            {"UIHeroDetails", dataOf(hero)}, {"UIHeroSkill", dataOf(hero)}, {"UIWarehouse", dataOf("0")},
            {"UIHeroEquipIntensify", dataOf({"", hero, std::to_string(dice() % 6), "1"})}};
        const auto& [screen, conf] = screens[dice() % std::size(screens)];
        QvCommon::GotoAssignUi(screen, conf, UIObjectManger::sharedUIObjectManger()->m_curMainCity);
        player->wait(0.5f);
    }

    void pressSomething() {
        auto all = pressable();
        if (dice() % 4) std::erase_if(all, [](engine::Widget* one) { return !isUseful(*one); });
        if (all.empty()) return;
        const engine::Widget& widget = *all[all.size() - 1 - dice() % std::min<size_t>(all.size(), 20)];
        if (widget.name == "Button_57") return;  // into a battle
        const engine::Point place = widget.worldBox().centre();
        for (int taps = dice() % 6 ? 1 : 2; taps > 0; --taps) {
            player->touch(place);
            player->lift();
        }
    }

    std::mt19937 dice;
};

TEST_P(Agreement, TheServerKnowsWhatThePlayerSees) {
    for (int i = 0; i < given("PRESSES", 400); ++i) {
        if (i % 15 == 0) openSomething();
        player->waitsForAnswers = dice() % 2;
        pressSomething();
        player->wait(dice() % 2 ? 0.05f : 0.6f);
    }
    player->waitsForAnswers = true;
    for (int i = 0; i < 50; ++i) {  // also the answers that nobody waits for
        ::usleep(2000);
        player->wait(0.05f);
    }
    const std::string seen = books().text();
    enterAgain();
    EXPECT_EQ(seen, books().text());
}
INSTANTIATE_TEST_SUITE_P(Seeds, Agreement, testing::Range(1, 4));

}  // namespace
