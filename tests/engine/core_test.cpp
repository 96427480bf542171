// Lifetimes and orders.
#include "engine/stage/loop.h"
#include "engine/copies.h"
#include "engine/figure.h"
#include "engine/player.h"
#include "engine/scroll.h"
#include "engine/threads.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <thread>

using namespace engine;
using Lines = std::vector<std::string>;

namespace {

constexpr float tick = 1 / 60.f;
Lines seen;
int count(const std::string& line) { return int(std::ranges::count(seen, line)); }

class Screen : public Panel {
public:
    explicit Screen(const std::string& called) : Panel({100, 100}) { name = called; }
    ~Screen() override { seen.push_back("~" + name); }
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
    void TearDown() override {
        player.reset();
        EXPECT_EQ(Player::livingNodes(), 0);
    }
    static Screen* open(const std::string& name, Node* parent = nullptr) {
        auto& screen = make<Screen>(name);
        (parent ? parent : Stage::scene())->add(screen);
        return &screen;
    }
    void frames(int number) { player->wait(float(number) * tick); }
    void press(Point place) {
        player->touch(place);
        player->lift();
    }
    std::unique_ptr<Player> player = std::make_unique<Player>();
};

// --- the rule of life

TEST_F(Core, AnObjectLivesToTheEndOfTheFrameAndAsLongAsItIsHeld) {
    Link<Screen> loose = make<Screen>("loose");
    EXPECT_TRUE(loose);
    Hold<Screen> held = make<Screen>("held");
    frames(1);
    EXPECT_FALSE(loose);
    const Link<Screen> link = held;
    Screen* plain = held;
    held = {};
    EXPECT_FALSE(link) << "gone with its last holder, not later";
    plain->tag = 1;  // yet its memory is good until the frame ends,
    held = plain;    // and it can be taken back
    EXPECT_TRUE(link);
    EXPECT_THROW(loose->beat(), Fault) << "an empty pointer says so";
}

TEST_F(Core, AClosedToastIsNotCountedAnyMore) {  // five shown in one frame: the newest of three gives way
    std::vector<Link<Screen>> toasts;
    onMainThread([&] {
        for (int i = 0; i < 5; ++i) {
            if (toasts.size() >= 3) toasts.back()->close();
            std::erase_if(toasts, [](Screen* toast) { return !toast; });
            toasts.push_back(open("toast " + std::to_string(toasts.size())));
        }
    });
    frames(1);
    EXPECT_EQ(toasts.size(), 3u);
    EXPECT_EQ(Stage::scene()->children().size(), 3u);
}

TEST_F(Core, ACallIsDroppedWithItsTarget) {
    Hold<Screen> screen = make<Screen>("s");
    int called = 0;
    Call<void(int)> call(screen.get(), [&](int n) {
        called += n;
        screen = {};  // the last holder goes inside the call
    });
    frames(1);
    for (int i = 0; i < 3; ++i) call(1);
    frames(1);
    call(1);
    EXPECT_EQ(called, 1);
}

TEST_F(Core, ALinkToAPartEndsWithItsHome) {
    struct World : Object { int body = 7; };
    Hold<World> world = make<World>();
    const Link<int> body(*world, &world->body);
    frames(1);
    EXPECT_EQ(*body, 7);
    world = {};
    EXPECT_FALSE(body);
}

TEST_F(Core, AScreenClosesItselfInEveryCallThereIs) {
    const std::pair<const char*, std::function<void(Screen*)>> ways[] = {
        {"touch", [&](Screen* s) {
            s->touchable = true;
            s->onTouch = [s, text = std::string(99, 'x')] {
                s->close();
                s->onTouch = {};  // the running function is still whole
                seen.push_back(text == std::string(99, 'x') ? s->name : "");
            };
            press({5, 5});
        }},
        {"listener", [&](Screen* s) {
            s->listen({.began = [s] { s->close(); s->listen({}); seen.push_back(s->name); return true; }});
            press({5, 5});
        }},
        {"action", [](Screen* s) { s->run([s] { s->close(); seen.push_back(s->name); }, [] { seen.push_back("never"); }); }},
        {"nested action", [](Screen* s) {
            s->run(forEver(together(times(3, [s] { s->close(); }), goBy({1, 1}, 0))));
            seen.push_back(s->name);
        }},
        {"keyed timer", [](Screen* s) { s->every(0, {"key", [s] { s->close(); seen.push_back(s->name); }}); }},
        {"timer", [](Screen* s) {
            s->onBeat = [s] { s->close(); seen.push_back(s->name); };
            s->every(0.01f, &Screen::beat);
        }},
        {"delivery", [](Screen* s) { onMainThread([s] { s->close(); seen.push_back(s->name); }); }},
        {"enter hook", [](Screen* s) {
            s->close();
            s->beforeEnter = [s] { s->close(); };
            Stage::add(s);
            seen.push_back(s->name);
        }},
        {"exit hook", [](Screen* s) {
            seen.push_back(s->name);
            s->beforeExit = s->afterExit = [s] { s->close(); };
            s->close();
        }},
    };
    for (const auto& [way, arrange] : ways) {
        SCOPED_TRACE(way);
        Link<Screen> screen = open("s"), child = open("child", screen);
        frames(1);
        seen.clear();
        arrange(screen);
        frames(2);
        EXPECT_FALSE(screen || child);
        EXPECT_EQ(count("~s"), 1);
        EXPECT_EQ(count("s"), 1);
        EXPECT_EQ(count("never"), 0);
    }
}

TEST_F(Core, WhatACallThrowsEndsThatCallOnly) {
    Link<Screen> screen = open("s");
    screen->after(0, [] { throw std::runtime_error("table"); });
    screen->after(0, &Screen::beat);
    EXPECT_THROW(frames(1), Fault);
    EXPECT_EQ(count("beat s"), 1);
    screen->beforeExit = [] { throw std::runtime_error("exit"); };
    open("child", screen);
    screen->close();
    EXPECT_EQ(count("-child"), 1) << "the children leave all the same";
    EXPECT_THROW(frames(1), Fault);
}

// --- the tree

TEST_F(Core, HooksRunInOrderAndSeeTheTree) {
    auto& parent = make<Screen>("parent");
    auto* child = open("child", &parent);
    child->afterExit = [&] { EXPECT_TRUE(child->parent() == &parent && parent.parent() == Stage::scene()); };
    parent.afterEnter = [] { seen.push_back("after"); };
    Stage::add(parent);
    parent.close();
    EXPECT_EQ(seen, (Lines{"+parent", "+child", "after", "-parent", "-child"}));

    auto* first = open("first");
    open("second")->beforeExit = [&] { EXPECT_EQ(first->parent(), Stage::scene()) << "siblings too are in place"; };
    Stage::scene()->removeAll();
}

TEST_F(Core, ChildrenChangeDuringEnterAndExitWalks) {
    auto& p = make<Screen>("p");
    auto *a = open("a", &p), *b = open("b", &p), *again = open("again", &p), *c = open("c", &p);
    a->afterEnter = [&] {
        b->close();         // has not entered yet, so it has no exit either
        open("new", &p);    // enters at once, not a second time by the walk
        again->close();
        p.add(again);       // the same
    };
    c->beforeEnter = [&] { p.close(); };  // the whole tree goes in the middle of the walk
    open("d", &p);
    Stage::add(p);
    EXPECT_EQ(seen, (Lines{"+p", "+a", "+new", "+again", "+c", "-p", "-a", "-c", "-new", "-again"}));

    a->afterEnter = c->beforeEnter = nullptr;
    Stage::add(p);
    seen.clear();
    a->beforeExit = [&] { c->close(); open("late", &p); };  // c leaves at once, "late" never enters
    p.afterExit = [] { Stage::scene()->removeAll(); };
    Stage::scene()->removeAll();
    EXPECT_EQ(seen, (Lines{"-p", "-a", "-c", "-d", "-new", "-again"}));
}

TEST_F(Core, ARemovedNodeWorksAgain) {
    Hold<Screen> screen = open("s");
    screen->every(0, &Screen::beat);
    screen->listen({.began = [] { seen.push_back("heard"); return false; }});
    screen->touchable = true;
    screen->onTouch = [] { seen.push_back("touched"); };
    player->touch({50, 50});
    screen->close();
    player->lift();
    EXPECT_EQ(count("touched"), 1) << "it left during its touch";
    screen->touchable = false;
    seen.clear();
    Stage::add(screen);
    press({5, 5});
    EXPECT_EQ(count("heard"), 1);
    EXPECT_EQ(count("beat s"), 0) << "its timers ended with the removal";
    open("second", open("first"))->add(screen);  // refused: it has a parent
    EXPECT_EQ(screen->parent(), Stage::scene());
    EXPECT_THROW(frames(1), Fault);
}

TEST_F(Core, AChildOfAClosedScreenMovesOn) {
    Link<Screen> screen = open("screen");
    auto* icon = open("icon", open("panel", screen));
    screen->close();
    Stage::add(icon);
    frames(2);
    EXPECT_FALSE(screen);
    EXPECT_EQ(icon->scene(), Stage::scene());
}

// --- the frame

TEST_F(Core, ScenesTakeOverOneAfterTheOther) {
    Link<Scene> old = Stage::scene(), dropped = make<Scene>(), next = make<Scene>(), third = make<Scene>();
    open("a")->beforeExit = [&] {
        EXPECT_EQ(Stage::scene(), old);
        Stage::show(*third);                  // comes one frame later
        Stage::add(make<Screen>("toast"));    // never enters
    };
    open("b", next);
    const Hold<Scene> kept[] = {dropped, next, third};
    frames(1);
    Stage::show(*dropped);
    Stage::show(*next);
    seen.clear();
    EXPECT_EQ(Stage::scene(), old) << "the caller goes on in the old scene";
    frames(1);
    EXPECT_FALSE(old);
    frames(1);
    EXPECT_EQ(seen, (Lines{"-a", "~a", "+b", "~toast", "-b"}));
    EXPECT_EQ(Stage::scene(), third);
}

TEST_F(Core, OneFrameKeepsItsOrder) {
    auto* s = open("s");
    s->touchable = true;
    s->every(0.01f, {"t", [] { seen.push_back("timer"); }});
    s->every(0, {"u", [] { seen.push_back("every frame"); }});
    s->run(forEver([] { seen.push_back("action"); }));
    s->onTouch = [] { seen.push_back("touch"); };
    onMainThread([] { seen.push_back("delivery"); });
    seen.clear();
    player->touch({1, 1});
    EXPECT_EQ(seen, (Lines{"delivery", "touch", "action", "every frame", "timer"}));
}

TEST_F(Core, WhatStartsInAFrameStepsInTheNext) {
    auto* s = open("s");
    onMainThread([s] {
        s->run([s] {
            seen.push_back("action");
            s->every(0, {"t", [s] { seen.push_back("timer"); s->cancel("t"); s->after(0.01f, &Screen::beat); }});
        });
    });
    for (const auto& expected : {Lines{}, Lines{"action"}, Lines{"timer"}, Lines{"beat s"}}) {
        seen.clear();
        frames(1);
        EXPECT_EQ(seen, expected);
    }
}

TEST_F(Core, AFrozenStageKeepsDeliveriesButNoTouches) {
    auto* s = open("s");
    s->touchable = true;
    s->onTouch = [](Widget&, TouchPhase phase) { seen.push_back("touch " + std::to_string(int(phase))); };
    player->touch({1, 1});
    seen.clear();
    Stage::freeze();
    std::jthread([] { onMainThread([] { seen.push_back("delivery"); }); }).join();
    player->lift();
    EXPECT_EQ(seen, Lines{});
    Stage::thaw();
    frames(1);
    EXPECT_EQ(seen, (Lines{"delivery", "touch 3"}));
}

// --- timers and actions

TEST_F(Core, TimersDoNotDrift) {
    const struct { float interval; int steps; double step; int calls; } cases[] = {
        {1, 60, 1 / 60., 1}, {1, 59, 1 / 60., 0}, {1, 6000, 1 / 60., 100}, {0.3f, 180, 1 / 60., 10}, {0, 5, 1 / 60., 5},
        {0.001f, 5, 1 / 60., 5}, {1, 3, 10.5, 3}, {0.7f, 10000, 0.007, 100},
    };
    for (const auto& c : cases) {
        auto* s = open("s");
        s->every(c.interval, &Screen::beat);
        seen.clear();
        for (int i = 0; i < c.steps; ++i) loop().step(c.step);
        EXPECT_EQ(count("beat s"), c.calls) << c.interval << " s, " << c.steps << " steps of " << c.step;
        s->close();
    }
}

TEST_F(Core, ATimerIsSetAgainInItsOwnCall) {
    auto* s = open("s");
    const std::tuple<const char*, std::function<void()>, int> cases[] = {
        {"another interval", [s] { s->every(0.2f, &Screen::beat); }, 5},
        {"every frame", [s] { s->every(0, &Screen::beat); }, 55},
        {"cancelled and started", [s] { s->cancel(&Screen::beat); s->every(0.2f, &Screen::beat); }, 5},
        {"once more", [s] { s->after(0.2f, &Screen::beat); }, 5},
        {"with a plan", [s] { s->every(9, &Screen::beat, {.first = 0.2f}); }, 5},
        {"left alone", [] {}, 10},
        {"cancelled", [s] { s->cancel(&Screen::beat); }, 1},
    };
    for (const auto& [what, again, expected] : cases) {
        s->onBeat = again;
        s->every(0.1f, &Screen::beat);
        seen.clear();
        frames(60);
        EXPECT_EQ(count("beat s"), expected) << what;
        s->cancel(&Screen::beat);
    }
    seen.clear();
    s->onBeat = [s] { s->every(0.2f, &Screen::beat); };
    s->after(0.1f, &Screen::beat);
    frames(60);
    EXPECT_EQ(count("beat s"), 5) << "the last call of one that ends makes it go on";
}

TEST_F(Core, EveryKeepsTheTimeCountedAndAfterDoesNot) {
    auto* s = open("s");
    for (bool afresh : {false, true}) {
        seen.clear();
        s->every(0.5f, &Screen::beat);
        frames(20);
        if (afresh) s->after(0.5f, &Screen::beat);
        else s->every(0.5f, &Screen::beat);
        frames(15);
        EXPECT_EQ(count("beat s"), afresh ? 0 : 1);
        s->cancel(&Screen::beat);
    }
}

TEST_F(Core, TimersOffStageAndOfOtherObjects) {
    struct Plain : Object { void beat() { seen.push_back("plain"); } };
    Hold<Screen> waiting = make<Screen>("waiting"), anywhere = make<Screen>("anywhere");
    Hold<Plain> plain = make<Plain>();
    waiting->every(0, &Screen::beat);
    anywhere->every(0, &Screen::beat, {.offStage = true});
    plain->every(0, &Plain::beat);
    frames(1);
    EXPECT_EQ(seen, (Lines{"beat anywhere", "plain"}));
    anywhere->paused = true;
    plain = {};
    seen.clear();
    frames(1);
    EXPECT_EQ(seen, Lines{});
    class Other : public Screen { public: using Screen::Screen; void own() {} };
    waiting->every(1, &Other::own);
    EXPECT_THROW(frames(1), Fault) << "a member of another class";
}

TEST_F(Core, PauseKeepsTheRemainingTimeAndSparesChildren) {
    auto* s = open("s");
    auto* child = open("child", s);
    s->every(0.5f, &Screen::beat);
    s->run(delay(0.5f), [] { seen.push_back("action"); });
    child->every(0.5f, &Screen::beat);
    frames(20);
    s->paused = true;
    seen.clear();
    frames(20);
    EXPECT_EQ(seen, Lines{"beat child"});
    s->paused = false;
    frames(9);
    EXPECT_EQ(count("beat s") + count("action"), 0);
    frames(1);
    EXPECT_EQ(count("beat s") + count("action"), 2);
}

TEST_F(Core, ActionsFollowWithoutAGapAndRunAgain) {
    auto* s = open("s");
    const Action way = s->run(times(100, goBy({1, 0}, 0.007f)), goBy({0, 10}, 0.3f), [] { seen.push_back("end"); });
    frames(59);
    EXPECT_EQ(count("end"), 0);
    frames(1);
    EXPECT_EQ(count("end"), 1) << "0.7 s and 0.3 s: the call comes in the frame in which the move ends";
    EXPECT_NEAR(s->position.x, 100, 1e-3);
    s->run(way);
    frames(30);
    s->run(way);  // afresh
    frames(59);
    EXPECT_EQ(count("end"), 1);
    s->stop(way);
    frames(9);
    EXPECT_EQ(count("end"), 1);
}

// --- touches and widgets

TEST_F(Core, ATouchGoesToTheTopmostTaker) {
    const auto taker = [&](const char* name, int z) {
        auto* s = open(name);
        s->z = z;
        s->touchable = true;
        s->onTouch = [name](Widget&, TouchPhase phase) { if (phase == TouchPhase::Began) seen.push_back(name); };
        return s;
    };
    auto* low = taker("low", 0);
    auto* high = taker("high", 1);
    taker("flat", 2)->scale = {0, 1};
    taker("later", 0)->position = {20, 0};
    high->position = {100, 0};
    high->rotation = 90;  // clockwise: its box now lies to the right of and below its position
    low->listen({.began = [](Node&, const Touch& touch) { seen.push_back("listener"); return touch.point.y > 50; }});
    const std::pair<Point, Lines> cases[] = {{{50, 40}, {"later"}}, {{150, -50}, {"high"}}, {{10, 40}, {"listener", "low"}},
                                             {{10, 60}, {"listener"}}, {{150, 150}, {"listener"}}};
    for (const auto& [point, expected] : cases) {
        seen.clear();
        press(point);
        EXPECT_EQ(seen, expected) << point.x << ", " << point.y;
    }
}

TEST_F(Core, AScrollingViewTakesTheTouchOver) {
    auto& view = make<ScrollArea>(Size{100, 100});
    view.setInnerSize({100, 300});
    auto& button = make<Button>();
    button.setSize({100, 100});
    button.position = {50, 250};
    button.onTouch = [](Widget&, TouchPhase phase) { seen.push_back(std::to_string(int(phase))); };
    view.add(button);
    view.onScroll = [](ScrollArea&, Scrolled how) {
        if (how != Scrolled::Moving) seen.push_back(how == Scrolled::ToTop ? "top" : "bottom");
    };
    Stage::add(view);
    EXPECT_EQ(view.sliderPercent(), 0);
    player->touch({50, 50});
    player->drag({50, 500}, tick);
    player->lift();
    EXPECT_EQ(seen, (Lines{"0", "3", "bottom"}));
    EXPECT_EQ(view.sliderPercent(), 100);
    view.setInnerSize({100, 500});
    EXPECT_EQ(view.innerPosition().y, -200) << "a grown list stands still";
    view.setInnerSize({100, 300});
    view.scrollTo(0);
    seen.clear();
    player->touch({50, 50});
    player->wait(0.6f);
    player->drag({50, 90}, tick);
    EXPECT_EQ(seen, (Lines{"0", "1"})) << "the finger rested first";
}

TEST_F(Core, ACopyIsTheSameWidgetOnceMore) {
    auto& row = make<Panel>(Size{100, 50});
    auto& label = make<Text>("one", 30.f);
    label.name = "label";
    label.colour = red;
    row.add(label);
    row.add(make<Node>());  // no widget: stays behind
    row.visible = false;
    row.onTouch = [] { seen.push_back("pressed"); };
    Copies rows;
    rows.takePattern(row);
    auto& list = make<ItemList>(Size{100, 200});
    rows.fill(list, std::vector{1, 2, 3}, [](Widget& copy, int value, int) { copy.at("label").setText(value); });
    EXPECT_EQ(list.innerSize().height, 200);
    EXPECT_EQ(rows[0].position.y, 150);
    EXPECT_EQ(rows[2].children().size(), 1u);
    EXPECT_EQ(rows[2].at("label").text(), "3");
    EXPECT_EQ(rows[2].at<Text>("label").fontSize, 30);
    EXPECT_EQ(rows[2].at("label").colour, red);
    EXPECT_TRUE(rows[2].visible && rows[2].onTouch);
    EXPECT_EQ(label.text(), "one");
    rows[0].at("Label").setText("goes nowhere");
    EXPECT_THROW(frames(1), Fault) << "no such widget";
}

TEST(Words, Format) {
    const std::string name("a\0b", 3);
    EXPECT_EQ(formatted("[%s] %d %02d:%02d 5%% %.2f %x", name, 5, 3, 4, 2.5f, 255), "[" + name + "] 5 03:04 5% 2.50 ff");
    EXPECT_EQ(formatted("plain 100%%"), "plain 100%");
}

// --- members of any class as members of the base

struct Delegate { virtual ~Delegate() = default; long data = 7; };
struct Popup : Screen, Delegate {
    Popup() : Screen("popup") {}
    virtual void onEvent(std::string) { seen.push_back("popup"); }
};
struct Special : Popup { void onEvent(std::string) override { seen.push_back("special"); } };

TEST_F(Core, MemberFunctionsCompareAndDispatch) {
    using Handler = void (Object::*)(std::string);
    const Handler handler = static_cast<Handler>(&Popup::onEvent);
    EXPECT_TRUE(handler == static_cast<Handler>(&Special::onEvent));
    Object* target = &make<Special>();
    (target->*handler)("name");
    EXPECT_EQ(seen, Lines{"special"});
    EXPECT_TRUE(as<Delegate>(target) && !as<Scene>(target));
}

}  // namespace
