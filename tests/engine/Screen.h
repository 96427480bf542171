/*
 * Lets tests check the order in which nodes enter, leave and are destroyed. Each Screen writes its
 * events into one shared list and runs the function a test has set for that moment, and Core
 * supplies a fresh player and an empty list for each test.
 */
#pragma once

#include "engine/player.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace engine;
using Lines = std::vector<std::string>;

inline constexpr float tick = 1 / 60.f;
inline Lines seen;
inline int count(const std::string& line) { return int(std::ranges::count(seen, line)); }

// Writes down what happens to it, and does in its hooks what a test asks for.
class Screen : public Panel {
public:
    explicit Screen(const std::string& called) : Panel({100, 100}) { name = called; }
    ~Screen() override { seen.push_back("~" + name); }
    // The line is written before any hook runs, so whatever a hook causes comes after it. The two
    // hooks lie on either side of the panel's own work, so a test can step in before or after it.
    void onEnter() override {
        seen.push_back("+" + name);
        if (beforeEnter) beforeEnter();
        Panel::onEnter();
        if (afterEnter) afterEnter();
    }
    void onExit() override {
        seen.push_back("-" + name);
        if (beforeExit) beforeExit();
        Panel::onExit();
        if (afterExit) afterExit();
    }
    // Does not run by itself: a test has to schedule or call it.
    void beat() {
        seen.push_back("beat " + name);
        if (onBeat) onBeat();
    }
    void close() { leave(); }

    std::function<void()> beforeEnter, afterEnter, beforeExit, afterExit, onBeat;
};

class Core : public testing::Test {  // each test leaves nothing behind
protected:
    void SetUp() override { seen.clear(); }
    // The player goes first and takes its scene along. A node that still lives after that is held
    // by something else, and the test fails.
    void TearDown() override {
        player.reset();
        EXPECT_EQ(Player::livingNodes(), 0);
    }
    // Without a parent the screen goes into the current scene. The pointer does not keep it alive,
    // so it must not be used once the screen is gone.
    static Screen* open(const std::string& name, Node* parent = nullptr) {
        auto& screen = make<Screen>(name);
        (parent ? parent : Stage::scene())->add(screen);
        return &screen;
    }
    void frames(int number) { player->wait(float(number) * tick); }
    // Touches and lifts with no frame in between.
    void press(Point place) {
        player->touch(place);
        player->lift();
    }
    std::unique_ptr<Player> player = std::make_unique<Player>();
};
