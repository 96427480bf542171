// Lifetimes and orders.
#include "engine/stage/loop.h"
#include "engine/threads.h"
#include "tests/engine/Screen.h"

#include <thread>

namespace {

// --- the rule of life

TEST_F(Core, AnObjectLivesToTheEndOfTheFrameAndAsLongAsItIsHeld) {
    // A Link only watches its object and a Hold keeps it. So once the frame ends, the object
    // behind `loose` is gone and the one behind `held` is still there.
    Link<Screen> loose = make<Screen>("loose");
    EXPECT_TRUE(loose);
    Hold<Screen> held = make<Screen>("held");
    frames(1);
    EXPECT_FALSE(loose);
    // Taken while the object is still held, so that the link can be seen to turn empty the moment
    // `held` is cleared below.
    const Link<Screen> link = held;
    // A bare pointer neither holds nor notices the end. It may be used after the release only
    // because no frame ends between here and the line that takes the object back.
    Screen* plain = held;
    held = {};
    EXPECT_FALSE(link) << "gone with its last holder, not later";
    plain->tag = 1;  // yet its memory is good until the frame ends,
    held = plain;    // and it can be taken back
    EXPECT_TRUE(link);
    EXPECT_THROW(loose->beat(), Fault) << "an empty pointer says so";
}

// Worked through: rounds 0 to 2 fill the list to three. Round 3 closes the last one, the sweep
// cuts the list to two, and the push makes it three again. Round 4 does the same, so three remain
// in the list and in the scene.
TEST_F(Core, AClosedToastIsNotCountedAnyMore) {  // five shown in one frame: the newest of three gives way
    std::vector<Link<Screen>> toasts;
    // The whole loop runs as one delivery within a single frame. A closed toast must therefore
    // read as empty at once, before the memory of that frame is given back.
    onMainThread([&] {
        for (int i = 0; i < 5; ++i) {
            if (toasts.size() >= 3) toasts.back()->close();
            // The links convert to plain pointers here, and one whose toast was closed a line
            // earlier gives null. If it turned empty only at the end of the frame, the list would
            // grow to five.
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
    // The call is tied to the screen given first and asks for it before each run. The function
    // itself may then be any lambda, even one that knows nothing of its target.
    Call<void(int)> call(screen.get(), [&](int n) {
        called += n;
        screen = {};  // the last holder goes inside the call
    });
    frames(1);
    // The first round adds 1 and lets the screen go. The other two find the target gone and do
    // nothing, so `called` stays at 1.
    for (int i = 0; i < 3; ++i) call(1);
    frames(1);
    // By now a frame has ended since the release, so the call must find out that its target is
    // gone without reading the old object.
    call(1);
    EXPECT_EQ(called, 1);
}

TEST_F(Core, ALinkToAPartEndsWithItsHome) {
    struct World : Object { int body = 7; };
    Hold<World> world = make<World>();
    // An int has no lifetime of its own to watch. The link takes the owner first and the address
    // of the part second: it reads the part, but is empty as soon as the owner is gone.
    const Link<int> body(*world, &world->body);
    frames(1);
    EXPECT_EQ(*body, 7);
    world = {};
    EXPECT_FALSE(body);
}

TEST_F(Core, AScreenClosesItselfInEveryCallThereIs) {
    // Each row gives a screen one way to close itself from inside a call that the engine is making
    // on it, and logs the name once. The loop below then runs the same checks for every row.
    const std::pair<const char*, std::function<void(Screen*)>> ways[] = {
        {"touch", [&](Screen* s) {
            s->touchable = true;
            // The 99 characters are too many to be stored inside the string object, so they lie in
            // memory that the function owns. If clearing `onTouch` destroyed the function while it
            // runs, the comparison below would read freed memory.
            s->onTouch = [s, text = std::string(99, 'x')] {
                s->close();
                s->onTouch = {};  // the running function is still whole
                // A damaged text logs an empty line instead of the name, and the count of "s" at
                // the end fails.
                seen.push_back(text == std::string(99, 'x') ? s->name : "");
            };
            press({5, 5});
        }},
        {"listener", [&](Screen* s) {
            // The listener removes itself in its own call, and the name is read after both the
            // close and the removal. Screen and function must therefore outlast the call.
            s->listen({.began = [s] { s->close(); s->listen({}); seen.push_back(s->name); return true; }});
            press({5, 5});
        }},
        {"action", [](Screen* s) {
            // The close comes in the first of two steps that follow each other without a pause.
            // The sequence has to stop between them, or "never" is logged.
            s->run([s] { s->close(); seen.push_back(s->name); }, [] { seen.push_back("never"); });
        }},
        {"nested action", [](Screen* s) {
            // The repeats are nested and take no time at all, so the close falls in the middle of
            // several loops at once. The name is logged outside the action because the number of
            // closes is not what this row checks.
            s->run(forEver(together(times(3, [s] { s->close(); }), goBy({1, 1}, 0))));
            seen.push_back(s->name);
        }},
        {"keyed timer", [](Screen* s) { s->every(0, {"key", [s] { s->close(); seen.push_back(s->name); }}); }},
        {"timer", [](Screen* s) {
            // `beat` calls `onBeat`, so here the close comes from a timer that was set with a
            // member function instead of a key.
            s->onBeat = [s] { s->close(); seen.push_back(s->name); };
            s->every(0.01f, &Screen::beat);
        }},
        {"delivery", [](Screen* s) { onMainThread([s] { s->close(); seen.push_back(s->name); }); }},
        {"enter hook", [](Screen* s) {
            // Closed first, because the screen is on the stage already and only a new entry runs
            // the hook. Adding it again in the same frame takes it back while its memory is still
            // good.
            s->close();
            s->beforeEnter = [s] { s->close(); };
            Stage::add(s);
            seen.push_back(s->name);
        }},
        {"exit hook", [](Screen* s) {
            // Logged before the close, since the hooks only call `close` again. Those inner calls
            // come while the outer one is still at work and must not start a second exit.
            seen.push_back(s->name);
            s->beforeExit = s->afterExit = [s] { s->close(); };
            s->close();
        }},
    };
    for (const auto& [way, arrange] : ways) {
        SCOPED_TRACE(way);
        // Both are links, so only the tree keeps the two screens alive. The child shows that a
        // closed screen takes what is below it along.
        Link<Screen> screen = open("s"), child = open("child", screen);
        frames(1);
        seen.clear();
        arrange(screen);
        // What was arranged gets its first step in the first frame. The second frame would give a
        // repeating timer or action that outlived the close the chance to log the name again.
        frames(2);
        EXPECT_FALSE(screen || child);
        // Exactly one "~s" means that the screen was destroyed, and not twice.
        EXPECT_EQ(count("~s"), 1);
        EXPECT_EQ(count("s"), 1);
        EXPECT_EQ(count("never"), 0);
    }
}

TEST_F(Core, WhatACallThrowsEndsThatCallOnly) {
    Link<Screen> screen = open("s");
    // Both timers are due in the same frame, the throwing one set first. What it throws is kept
    // until the frame is done and then leaves `frames` as a Fault, so the beat after it is still
    // logged.
    screen->after(0, [] { throw std::runtime_error("table"); });
    screen->after(0, &Screen::beat);
    EXPECT_THROW(frames(1), Fault);
    EXPECT_EQ(count("beat s"), 1);
    screen->beforeExit = [] { throw std::runtime_error("exit"); };
    open("child", screen);
    // `close` itself does not throw although the hook does. The error waits for the next frame,
    // and the exit walk goes on to the child.
    screen->close();
    EXPECT_EQ(count("-child"), 1) << "the children leave all the same";
    EXPECT_THROW(frames(1), Fault);
}

// --- the tree

TEST_F(Core, HooksRunInOrderAndSeeTheTree) {
    // Nothing holds the parent yet. It is good until the frame ends, which is time enough to build
    // the tree and put it on the stage.
    auto& parent = make<Screen>("parent");
    // The parent is not on the stage, so adding the child logs no entry. Its "+child" comes with
    // the parent's entry below.
    auto* child = open("child", &parent);
    child->afterExit = [&] { EXPECT_TRUE(child->parent() == &parent && parent.parent() == Stage::scene()); };
    parent.afterEnter = [] { seen.push_back("after"); };
    Stage::add(parent);
    parent.close();
    // `afterEnter` of the parent waits for its children, hence "after" behind "+child". On the way
    // out the parent again comes before the child.
    EXPECT_EQ(seen, (Lines{"+parent", "+child", "after", "-parent", "-child"}));

    auto* first = open("first");
    open("second")->beforeExit = [&] { EXPECT_EQ(first->parent(), Stage::scene()) << "siblings too are in place"; };
    // All children leave before any is taken out of the scene. If each were detached right after
    // its own exit, `first` would have no parent by the time the hook of `second` looks.
    Stage::scene()->removeAll();
}

TEST_F(Core, ChildrenChangeDuringEnterAndExitWalks) {
    // The children stand in the order a, b, again, c, d. The hooks change this list while the
    // engine walks it, and each node may get at most one entry and one exit for it.
    auto& p = make<Screen>("p");
    auto *a = open("a", &p), *b = open("b", &p), *again = open("again", &p), *c = open("c", &p);
    a->afterEnter = [&] {
        b->close();         // has not entered yet, so it has no exit either
        open("new", &p);    // enters at once, not a second time by the walk
        again->close();
        p.add(again);       // the same
    };
    c->beforeEnter = [&] { p.close(); };  // the whole tree goes in the middle of the walk
    // Last in the row, so the walk is broken off before it gets here. "d" has no entry in the
    // first list and so no exit either.
    open("d", &p);
    Stage::add(p);
    // "new" and "again" were put at the end of the row, behind c, and so they leave last. "b" is
    // missing throughout, as it was closed before its turn.
    EXPECT_EQ(seen, (Lines{"+p", "+a", "+new", "+again", "+c", "-p", "-a", "-c", "-new", "-again"}));

    // Without this the second entry would change the tree once more, and the exits below would
    // start from other children.
    a->afterEnter = c->beforeEnter = nullptr;
    Stage::add(p);
    seen.clear();
    a->beforeExit = [&] { c->close(); open("late", &p); };  // c leaves at once, "late" never enters
    // A second `removeAll` inside the first. It must find nothing left to do, or some of the exits
    // would be logged twice.
    p.afterExit = [] { Stage::scene()->removeAll(); };
    Stage::scene()->removeAll();
    EXPECT_EQ(seen, (Lines{"-p", "-a", "-c", "-d", "-new", "-again"}));
}

TEST_F(Core, ARemovedNodeWorksAgain) {
    Hold<Screen> screen = open("s");
    // Timer, listener and touch function are all set before the removal. Only the timer is lost by
    // it; the other two belong to the node and stay.
    screen->every(0, &Screen::beat);
    screen->listen({.began = [] { seen.push_back("heard"); return false; }});
    screen->touchable = true;
    screen->onTouch = [] { seen.push_back("touched"); };
    player->touch({50, 50});
    // Closed between the touch and the lift. "touched" was logged when the finger came down, and
    // the lift must not reach a node that has left.
    screen->close();
    player->lift();
    EXPECT_EQ(count("touched"), 1) << "it left during its touch";
    screen->touchable = false;
    seen.clear();
    // The Hold has kept the screen since its close, so it can go back with its listener still set.
    Stage::add(screen);
    press({5, 5});
    EXPECT_EQ(count("heard"), 1);
    EXPECT_EQ(count("beat s"), 0) << "its timers ended with the removal";
    // A node has to leave its parent before it can be added elsewhere. The refusal changes nothing
    // in the tree and shows up as a Fault in the next frame.
    open("second", open("first"))->add(screen);  // refused: it has a parent
    EXPECT_EQ(screen->parent(), Stage::scene());
    EXPECT_THROW(frames(1), Fault);
}

TEST_F(Core, AChildOfAClosedScreenMovesOn) {
    Link<Screen> screen = open("screen");
    // Two levels below the screen, so the icon leaves the stage without being closed itself. No
    // one holds it, which is why it has to be taken over in the same frame.
    auto* icon = open("icon", open("panel", screen));
    screen->close();
    Stage::add(icon, 3);
    // Enough frames for the old screen to be given back. The icon now belongs to the scene and
    // must not go with it.
    frames(2);
    EXPECT_FALSE(screen);
    EXPECT_EQ(icon->z, 3);
    EXPECT_EQ(icon->scene(), Stage::scene());
}

// --- the frame

TEST_F(Core, ScenesTakeOverOneAfterTheOther) {
    // `show` only notes the next scene and the change comes with a frame. The test asks twice in
    // one frame, and then once more from inside the change.
    Link<Scene> old = Stage::scene(), dropped = make<Scene>(), next = make<Scene>(), third = make<Scene>();
    open("a")->beforeExit = [&] {
        EXPECT_EQ(Stage::scene(), old);
        Stage::show(*third);                  // comes one frame later
        Stage::add(make<Screen>("toast"));    // never enters
    };
    open("b", next);
    // Scenes that are not on show have no other holder. Without these three they would be gone at
    // the end of the next frame.
    const Hold<Scene> kept[] = {dropped, next, third};
    frames(1);
    Stage::show(*dropped);
    // The later wish replaces the earlier one, so `dropped` never comes on and nothing of it
    // appears in the log.
    Stage::show(*next);
    seen.clear();
    EXPECT_EQ(Stage::scene(), old) << "the caller goes on in the old scene";
    frames(1);
    EXPECT_FALSE(old);
    frames(1);
    // The first frame gives "-a" to "~toast": the old scene leaves, b enters, and the toast that
    // no scene took is freed. The second brings `third`, which makes b leave.
    EXPECT_EQ(seen, (Lines{"-a", "~a", "+b", "~toast", "-b"}));
    EXPECT_EQ(player->logged, Lines{"[ Stage ] toast was added to a scene that leaves"});
    EXPECT_EQ(Stage::scene(), third);
}

TEST_F(Core, OneFrameKeepsItsOrder) {
    auto* s = open("s");
    s->touchable = true;
    // Set up in another order than the one expected below, so that the order of registration
    // cannot make the test pass. The counted timer is set before the one of every frame, yet runs
    // after it.
    s->every(0.01f, {"t", [] { seen.push_back("timer"); }});
    s->every(0, {"u", [] { seen.push_back("every frame"); }});
    s->run(forEver([] { seen.push_back("action"); }));
    s->onTouch = [] { seen.push_back("touch"); };
    onMainThread([] { seen.push_back("delivery"); });
    seen.clear();
    // The touch plays a frame itself, and the whole list comes from that one frame.
    player->touch({1, 1});
    EXPECT_EQ(seen, (Lines{"delivery", "touch", "action", "every frame", "timer"}));
}

TEST_F(Core, WhatStartsInAFrameStepsInTheNext) {
    auto* s = open("s");
    // Each step starts the next from inside a frame: the delivery starts the action, the action a
    // timer, the timer another timer. None may run in the frame that started it, so the four
    // frames log nothing, "action", "timer" and "beat s".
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
    // Joined before the lift, so the delivery is certainly waiting while the stage is frozen. A
    // delivery dropped in that time would be missing after the thaw.
    std::jthread([] { onMainThread([] { seen.push_back("delivery"); }); }).join();
    player->lift();
    EXPECT_EQ(seen, Lines{});
    Stage::thaw();
    frames(1);
    // The touch that was down at the freeze ends with phase 3, not with the 2 of an ordinary lift,
    // so a widget is not left pressed.
    EXPECT_EQ(seen, (Lines{"delivery", "touch 3"}));
}

// --- timers and actions

TEST_F(Core, TimersDoNotDrift) {
    // The calls follow the total time: 180 steps of 1/60 s are 3 s and give 10 calls at 0.3 s.
    // Small rounding errors must not cost a call, while 59 steps are truly too few for 1 s. One
    // step gives one call at most, so three steps of 10.5 s give 3, not 31.
    const struct { float interval; int steps; double step; int calls; } cases[] = {
        {1, 60, 1 / 60., 1}, {1, 59, 1 / 60., 0}, {1, 6000, 1 / 60., 100}, {0.3f, 180, 1 / 60., 10}, {0, 5, 1 / 60., 5},
        {0.001f, 5, 1 / 60., 5}, {1, 3, 10.5, 3}, {0.7f, 10000, 0.007, 100},
    };
    for (const auto& c : cases) {
        auto* s = open("s");
        s->every(c.interval, &Screen::beat);
        seen.clear();
        // Steps the loop directly, because `frames` does not let the test choose the length of a
        // step.
        for (int i = 0; i < c.steps; ++i) loop().step(c.step);
        EXPECT_EQ(count("beat s"), c.calls) << c.interval << " s, " << c.steps << " steps of " << c.step;
        s->close();
    }
}

TEST_F(Core, ATimerIsSetAgainInItsOwnCall) {
    auto* s = open("s");
    // The last number is the count of beats in 60 frames, that is 1 s. The first beat comes at 0.1
    // s; set again to 0.2 s it goes on at 0.3, 0.5, 0.7 and 0.9, which makes 5. For every frame it
    // is frame 6 and then 7 to 60, so 55.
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
        // Runs inside `beat`, while the timer that is being changed is making its call.
        s->onBeat = again;
        s->every(0.1f, &Screen::beat);
        seen.clear();
        frames(60);
        EXPECT_EQ(count("beat s"), expected) << what;
        // Ends whatever the row left running, so that the next one counts from zero.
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
    // The timer is set again after 20 of its 30 frames. `every` keeps those 20 and calls in frame
    // 30, within the 35 played. `after` starts from zero and would need frame 50.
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
    // Neither screen is added to the stage. By default the timers of a node wait for that,
    // `offStage` lifts the rule, and an object that is no node has no stage to wait for.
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
    // `waiting` is a Screen but no Other, so `own` must never be called on it. The interval is far
    // longer than the one frame played, so the Fault comes from setting the timer and not from a
    // call.
    waiting->every(1, &Other::own);
    EXPECT_THROW(frames(1), Fault) << "a member of another class";
}

TEST_F(Core, PauseKeepsTheRemainingTimeAndSparesChildren) {
    auto* s = open("s");
    auto* child = open("child", s);
    // 0.5 s are 30 frames. Screen and action have used 20 when the pause begins and need 10 more
    // afterwards: nothing in the first 9, both in the tenth. The child counts on and beats in its
    // frame 30, during the pause.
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
    // One move of 0.007 s is shorter than a frame, so the time left over must pass on to the next
    // move. The hundred then take 0.7 s, and with 0.3 s more the end comes in frame 60. A new
    // start in each frame would need 100 frames for the moves alone.
    const Action way = s->run(times(100, goBy({1, 0}, 0.007f)), goBy({0, 10}, 0.3f), [] { seen.push_back("end"); });
    frames(59);
    EXPECT_EQ(count("end"), 0);
    frames(1);
    EXPECT_EQ(count("end"), 1) << "0.7 s and 0.3 s: the call comes in the frame in which the move ends";
    EXPECT_NEAR(s->position.x, 100, 1e-3);
    s->run(way);
    frames(30);
    // Thrown back to the start after 30 frames. If the action went on instead, "end" would come
    // within the next 59.
    s->run(way);  // afresh
    frames(59);
    EXPECT_EQ(count("end"), 1);
    // One frame before the end, so the 9 frames that follow would log it if the action were still
    // running.
    s->stop(way);
    frames(9);
    EXPECT_EQ(count("end"), 1);
}

TEST_F(Core, ActionsGoTheirWay) {
    using Facts = std::vector<float>;  // x, y, scale, rotation, opacity, visible
    // Each action takes 1 s from {10, 20}, and its facts are read after 30 and 60 frames.
    // Gathering speed with 2 gives 100 * 0.5 * 0.5 = 25 at half time, so x is 35. The curve is a
    // cubic one: its middle lies 50 to the right and 3/8 * 40 * 2 = 30 up, so at {60, 50}.
    const struct { const char* what; Action action; Facts half, end; } cases[] = {
        {"go to", goTo({110, 20}, 1), {60, 20, 1, 0, 255, 1}, {110, 20, 1, 0, 255, 1}},
        {"gathering speed", gatherSpeed(goBy({100, 0}, 1), 2), {35, 20, 1, 0, 255, 1}, {110, 20, 1, 0, 255, 1}},
        {"hop", hopBy({100, 0}, 40, 1, 1), {60, 60, 1, 0, 255, 1}, {110, 20, 1, 0, 255, 1}},
        {"two hops", hopTo({110, 20}, 40, 2, 1), {60, 20, 1, 0, 255, 1}, {110, 20, 1, 0, 255, 1}},
        {"curve", curveBy({0, 40}, {100, 40}, {100, 0}, 1), {60, 50, 1, 0, 255, 1}, {110, 20, 1, 0, 255, 1}},
        {"grow", growTo(3, 1), {10, 20, 2, 0, 255, 1}, {10, 20, 3, 0, 255, 1}},
        {"turn", turnBy(90, 1), {10, 20, 1, 45, 255, 1}, {10, 20, 1, 90, 255, 1}},
        {"fade", opacityTo(55, 1), {10, 20, 1, 0, 155, 1}, {10, 20, 1, 0, 55, 1}},
        {"flicker", flicker(1, 1.1f), {10, 20, 1, 0, 255, 0}, {10, 20, 1, 0, 255, 1}},
        {"together", together(turnBy(90, 1), goBy({100, 0}, 0.5f)), {110, 20, 1, 45, 255, 1}, {110, 20, 1, 90, 255, 1}},
        {"hide and show", inTurn(hide(), delay(0.7f), show()), {10, 20, 1, 0, 255, 0}, {10, 20, 1, 0, 255, 1}},
        {"times", times(4, goBy({10, 0}, 0.25f)), {30, 20, 1, 0, 255, 1}, {50, 20, 1, 0, 255, 1}},
    };
    for (const auto& c : cases) {
        auto* s = open("s");
        s->position = {10, 20};
        s->run(c.action);
        // The two readings belong to one run: the second pass plays 30 more frames of the same
        // action.
        for (const Facts* expected : {&c.half, &c.end}) {
            frames(30);
            const Facts facts{s->position.x, s->position.y,     s->scale.x,
                              s->rotation,   float(s->opacity), float(s->visible)};
            for (size_t i = 0; i < facts.size(); ++i)
                EXPECT_NEAR(facts[i], (*expected)[i], 0.6f) << c.what << ", fact " << i;
        }
        s->close();
    }
}

TEST_F(Core, ActionsWaitOffStageAndSpeedCountsFromTheNextFrame) {
    // Held, because it spends 30 frames off the stage, where no parent keeps it.
    const Hold<Screen> s = make<Screen>("s");
    s->run(goBy({100, 0}, 1));
    frames(30);
    Stage::add(s);
    EXPECT_EQ(s->position.x, 0);
    onMainThread([] { Stage::setSpeed(2); });
    frames(1);
    // The new speed is set in this very frame, but the frame still counts at the old one: 100 /
    // 60. The next counts double and adds 200 / 60, which makes 300 / 60.
    EXPECT_NEAR(s->position.x, 100 / 60., 0.01);
    frames(1);
    EXPECT_NEAR(s->position.x, 300 / 60., 0.01);
}

// --- members of any class as members of the base

struct Delegate { virtual ~Delegate() = default; long data = 7; };
// Two bases, with the Delegate second and so not at the start of the object. A cast that only took
// over the address would read wrong data there.
struct Popup : Screen, Delegate {
    Popup() : Screen("popup") {}
    virtual void onEvent(std::string) { seen.push_back("popup"); }
};
struct Special : Popup { void onEvent(std::string) override { seen.push_back("special"); } };

TEST_F(Core, MemberFunctionsCompareAndDispatch) {
    using Handler = void (Object::*)(std::string);
    // The base class does not know `onEvent`. The cast is allowed, but the pointer may be called
    // only on objects that really are a Popup.
    const Handler handler = static_cast<Handler>(&Popup::onEvent);
    // The language leaves open how pointers to virtual members compare, so the test pins down that
    // an override counts as the same function.
    EXPECT_TRUE(handler == static_cast<Handler>(&Special::onEvent));
    Object* target = &make<Special>();
    (target->*handler)("name");
    EXPECT_EQ(seen, Lines{"special"});
    // `as` finds the Delegate from an Object, though neither class derives from the other, and
    // gives null for a class that the object does not have.
    EXPECT_TRUE(as<Delegate>(target) && !as<Scene>(target));
}

}  // namespace
