#include "engine/stage.h"
#include "engine/typing.h"
#include "state/Shorthand.h"
#include "tests/journeys/Journey.h"

#include <fstream>
#include <random>

namespace {

// Somebody who knows nothing about the game and presses whatever there is. Sometimes a call comes in, sometimes the
// server goes down. Nothing may fault, no picture or screen may be missing, nothing may stay behind, and there is always a
// way on. PRESSES says for how long, SEED where to begin; LOG names a file for what the game logs.
class Anybody : public Journey, public testing::WithParamInterface<int> {
protected:
    void wait(float seconds) {  // the server's clock moves along
        player->wait(seconds);
        lived += seconds;
        if (lived < 10) return;
        later(int(lived));
        lived = 0;
    }

    void doSomething() {
        const int what = int(dice() % 100);
        if (what == 0) return did("server restarts"), server.restart();
        if (what == 1) {
            did("background");
            player->host().toBackground();
            wait(float(dice() % 20));
            player->host().toForeground();
            return;
        }
        if (what == 2) return did("leaves the phone lying"), wait(60);
        if (what < 7) return openByName();
        if (what == 7) return hearFromServer();
        const bool fights = !QvCommon::getUiPtrByName("MainCityScence") && player->sees("Button_37");
        if (fights && what < 40) return did("watches the battle"), wait(30);
        const auto all = pressable();
        if (all.empty()) return;
        // Half of the time what opened last, which lies on top.
        const size_t last = dice() % 2 ? std::min<size_t>(all.size(), 12) : all.size();
        engine::Widget& widget = *all[all.size() - 1 - dice() % last];
        const engine::Point place = widget.worldBox().centre();
        const bool isField = engine::as<engine::AskField>(&widget);
        did(widget.name + " " + std::to_string(widget.tag));
        player->touch(place);
        if (what < 12) player->drag({float(dice() % 720), float(dice() % 1280)});
        if (what % 4 == 0) wait(0.5f);
        player->lift();
        if (what % 10 == 9) player->touch(place), player->lift();  // twice, as the impatient do
        if (isField) write();
    }
    void write() {
        const char* const texts[] = {"", "晨风", "WELCOME", "a b\n<>;%s%d", "1234567890123456789012345678901234567890"};
        try {
            player->type(texts[dice() % std::size(texts)]);
            player->closeKeyboard();
        } catch (const std::exception&) {}  // something lay over the field
    }
    void hearFromServer() {
        if (!QvCommon::getUiPtrByName("MainCityScence") && !player->sees("Button_37")) return;
        const char* const lines[] = {"kick ", "tell 你好", "apply ", "pay 613000", "give 100101 1", "give 300001 1", "give 102014 1"};
        std::string line = lines[dice() % std::size(lines)];
        did(line);
        if (dice() % 10 == 0) server.say("time +86400");
        else tell(line);
    }

    // In the city: everything closes, and half of the time a screen opens to which others lead.
    void openByName() {
        const auto city = [] { return QvCommon::getUiPtrByName("MainCityScence"); };
        if (!city()) return;
        did("closes everything");
        NewHandManger::closeAllSenceUI();
        wait(3);
        if (!city()) return;
        for (const char* notice : {"TaskReward", "lianjieshibai"})  // of several, only the last has closed
            if (player->sees(notice)) return;
        const int living = engine::Player::livingNodes();
        if (alone == 0) alone = living;
        EXPECT_LT(living, alone + 60) << "something stays behind\n" << told();
        if (dice() % 2 || !isRich) return;
        const Place& one = places()[dice() % places().size()];
        did(std::string("opens ") + one.screen);
        open(one);
    }

    void did(const std::string& what) {
        history.push_back(what);
        if (history.size() > 25) history.erase(history.begin());
    }
    std::string told() const {
        std::string text = "seed " + std::to_string(given("SEED", 0) + GetParam()) + ":";
        for (const auto& one : history) text += "\n  " + one;
        return text;
    }

    // What the log says when something is missing.
    void readLog() {
        ++idle;
        static std::ofstream file(std::getenv("LOG") ? std::getenv("LOG") : "/dev/null");
        for (const std::string& line : std::exchange(player->logged, {})) {
            file << line << '\n';
            if (line.find(" onE") != line.npos || line.find(" cmd:") != line.npos) idle = 0;
            for (const char* complaint : {"[ Pictures ]", "[ Text ]", "[ Sound ]", "cannot be read", " has no ", " is null"})
                if (line.find(complaint) != line.npos) ADD_FAILURE() << line << '\n' << told();
        }
    }

    void roam() {
        dice.seed(uint32_t(given("SEED", 0) + GetParam()));
        player->seed(uint32_t(dice()));
        float nothing = 0;
        try {
            for (int i = given("PRESSES", 120); i > 0; --i) {
                doSomething();
                const float pause = dice() % 3 ? 0.2f : 2;
                wait(pause);
                readLog();
                nothing = pressable().empty() ? nothing + pause : 0;
                if (nothing > 30 || idle > 150) {
                    picture("stuck");
                    FAIL() << "no press leads on\n" << told();
                }
            }
        } catch (const std::exception& fault) {
            picture("fault");
            FAIL() << fault.what() << '\n' << told();
        }
    }

    bool isRich = false;  // for whom everything is open
    int idle = 0;  // presses since the last screen or message
    float lived = 0;  // since the server last heard of it
    int alone = 0;  // the nodes of the city without any screen
    std::mt19937 dice;
    std::vector<std::string> history;
};

TEST_P(Anybody, AlwaysFindsAWayOn) { roam(); }

// The same in a city where everything is open.
TEST_P(Anybody, GetsAlongWithRiches) {
    isRich = true;
    growRich();
    roam();
}
INSTANTIATE_TEST_SUITE_P(Seeds, Anybody, testing::Range(1, 4));

}  // namespace
