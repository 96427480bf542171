// The Player itself: other tests rely on it.
#include "engine/clock.h"
#include "engine/player.h"
#include "engine/sound.h"
#include "engine/threads.h"

#include <chrono>
#include <gtest/gtest.h>
#include <thread>

using namespace engine;

namespace {

// The reference stays good after the return because the stage holds the button from here on.
Button& button(const char* name, Point place) {
    auto& made = make<Button>();
    made.setSize({50, 50});
    made.position = place;
    made.name = name;
    Stage::add(made);
    return made;
}

TEST(Player, PressesOnlyWhatAFingerCouldPress) {
    Player player;
    int pressed = 0;
    // Counts finished touches only, so one press adds 1 whatever other phases it goes through.
    button("a", {100, 100}).onTouch = [&](Widget&, TouchPhase phase) { pressed += phase == TouchPhase::Ended; };
    player.press("a");
    EXPECT_EQ(pressed, 1);
    // Set 10 points from the first with a size of 50, so it lies over most of it. A press on "a"
    // would land on "b" and is refused, without any touch being sent.
    auto& cover = button("b", {110, 110});
    for (const char* name : {"a", "nobody"}) EXPECT_THROW(player.press(name), Fault);
    EXPECT_EQ(pressed, 1);
    cover.visible = false;
    // 50 wide and 100 to the left of the edge, so no part of it can be reached.
    button("far", {-100, 0});
    EXPECT_THROW(player.press("far"), Fault);
    EXPECT_FALSE(player.sees("b"));
    EXPECT_THROW(player.reads("b"), Fault);
    player.press("a");
    EXPECT_EQ(pressed, 2);
}

TEST(Player, GameTimeStandsStillWhileAnAnswerIsDue) {
    Player player;
    player.setClock(1000);
    float seconds = 0;
    bool answered = false;
    Stage::scene()->every(0, {"clock", [&](float passed) { seconds += passed; }});
    // The answer takes 50 ms of real time, three times the 1/60 s of game time asked for. `wait`
    // must hold the game until it is there, and must not count that time.
    startWorker("answer", [&answered] {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        onMainThread([&answered] { answered = true; });
    });
    player.wait(1 / 60.f);
    EXPECT_TRUE(answered);
    EXPECT_LT(seconds, 0.02f);

    int questions = 0;
    // Says 19 times that an answer is still due. All these questions together may add only the one
    // frame that is asked for.
    player.answerDue = [&] { return ++questions < 20; };
    player.wait(1 / 60.f);
    EXPECT_GE(questions, 20);
    EXPECT_NEAR(seconds, 2 / 60.f, 0.001f);
    player.waitsForAnswers = false;
    questions = 0;
    player.wait(1);
    EXPECT_EQ(questions, 0);
    // 1000 s at the start, two frames of 1/60 s and one second: 1001.033 s.
    EXPECT_EQ(Clock::milliseconds(), 1001033);
}

TEST(Player, TheWorldOutsideIsPlayed) {
    Player player;
    std::string got;
    player.answerHttp = [](const std::string& url) {
        HttpReply reply;
        reply.body = "from " + url;
        return reply;
    };
    Http::get("http://x/a", "", {Stage::scene(), [&](const HttpReply& reply) { got = reply.body; }});
    // The answer is at hand at once but is still delivered in a later frame, as a real one would
    // be.
    EXPECT_EQ(got, "");
    player.wait();
    EXPECT_EQ(got, "from http://x/a");

    player.setRandom({7, 8});
    // The given numbers start over when they run out. The braces guarantee that the three calls
    // are made from left to right.
    EXPECT_EQ((std::vector{randomNumber(), randomNumber(), randomNumber()}), (std::vector<uint32_t>{7, 8, 7}));
    player.seed(5);
    const uint32_t first = randomNumber();
    player.seed(5);
    EXPECT_EQ(randomNumber(), first);

    Sound::play("sound/none.wav");
    EXPECT_EQ(player.sounds, std::vector<std::string>{"sound/none.wav"});
}

TEST(PlayerDeathTest, NoFaultIsOverlooked) {
    // The Player ends with a fault that no `wait` has taken, and this ends the process. The check
    // therefore runs in a process of its own.
    EXPECT_DEATH({ Player player; fault("nobody looks"); }, "nobody looks");
    struct Faulty : Application {
        bool launched() override { fault("at the start"); return true; }
        void wentToBackground() override {}
        void comesToForeground() override {}
    } game;
    // A fault during the launch does not leave the constructor. It is kept for the first `wait`,
    // which has to take it before the Player goes.
    Player player({}, &game);
    EXPECT_THROW(player.wait(), Fault);
}

}  // namespace
