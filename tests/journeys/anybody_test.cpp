#include "engine/stage.h"
#include "tests/journeys/Journey.h"

#include <random>

namespace {

// Somebody who knows nothing about the game and presses whatever there is. Sometimes a call comes in, sometimes the
// server goes down. Nothing may fault, and there is always a way on. PRESSES says for how long, SEED where to begin.
class Anybody : public Journey, public testing::WithParamInterface<int> {
protected:
    static int given(const char* name, int otherwise) {
        const char* const text = std::getenv(name);
        return text ? std::atoi(text) : otherwise;
    }

    static void collect(engine::Node& node, std::vector<engine::Widget*>& all) {
        if (!node.visible) return;
        const engine::Box view{0, 0, engine::Stage::visible().width, 1280};
        if (auto* widget = engine::as<engine::Widget>(&node); widget && widget->touchable && widget->enabled)
            if (view.contains(widget->worldBox().centre())) all.push_back(widget);
        for (engine::Node* child : node.children()) collect(*child, all);
    }
    static std::vector<engine::Widget*> pressable() {
        std::vector<engine::Widget*> all;
        if (engine::Stage::scene()) collect(*engine::Stage::scene(), all);
        return all;
    }

    void doSomething() {
        const int what = int(dice() % 100);
        if (what == 0) return did("server restarts"), server.restart();
        if (what == 1) {
            did("background");
            player->host().toBackground();
            player->wait(float(dice() % 20));
            player->host().toForeground();
            return;
        }
        if (what == 2) return did("leaves the phone lying"), player->wait(60);
        const auto all = pressable();
        if (all.empty()) return;
        // Half of the time what opened last, which lies on top.
        const size_t last = dice() % 2 ? std::min<size_t>(all.size(), 12) : all.size();
        engine::Widget& widget = *all[all.size() - 1 - dice() % last];
        const engine::Point place = widget.worldBox().centre();
        did(widget.name + " " + std::to_string(widget.tag));
        player->touch(place);
        if (what < 10) player->drag({float(dice() % 720), float(dice() % 1280)});
        if (what % 4 == 0) player->wait(0.5f);
        player->lift();
    }
    void did(const std::string& what) {
        history.push_back(what);
        if (history.size() > 25) history.erase(history.begin());
    }

    std::mt19937 dice;
    std::vector<std::string> history;
};

TEST_P(Anybody, AlwaysFindsAWayOn) {
    dice.seed(uint32_t(given("SEED", 0) + GetParam()));
    player->seed(uint32_t(dice()));
    const auto told = [&] {
        std::string text = "seed " + std::to_string(GetParam()) + ":";
        for (const auto& one : history) text += "\n  " + one;
        return text;
    };
    float nothing = 0;
    try {
        for (int i = given("PRESSES", 120); i > 0; --i) {
            doSomething();
            const float pause = dice() % 3 ? 0.2f : 2;
            player->wait(pause);
            nothing = pressable().empty() ? nothing + pause : 0;
            if (nothing > 30) {
                picture("stuck");
                FAIL() << "nothing left to press\n" << told();
            }
        }
    } catch (const std::exception& fault) {
        picture("fault");
        FAIL() << fault.what() << '\n' << told();
    }
}
INSTANTIATE_TEST_SUITE_P(Seeds, Anybody, testing::Range(1, 4));

}  // namespace
