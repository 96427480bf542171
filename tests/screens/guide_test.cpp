/*
 * Checks how new players are led: the question whether to skip, the lessons, and the layers that
 * darken, mask, hint or speak. The place in the guide is kept in m_tid of one shared manager, so
 * the first fixture destroys that manager around each test, while the second runs a whole journey,
 * with the game entered before a lesson begins. A small screen made for the purpose brings its own
 * steps and counts its presses, which shows what touches a mask lets through.
 */
#include "app/ObserverManger.h"
#include "tests/journeys/Journey.h"
#include "tests/screens/OwnGame.h"
#include "ui/Dark.h"
#include "ui/NewHandManger.h"
#include "ui/UIBreadGuide.h"
#include "ui/UIIgnoreNewHand.h"
#include "ui/UIMaskLayer.h"
#include "ui/UITouchMoveLayer.h"
#include "ui/UIduihuazuo.h"

namespace {

// A screen with a lesson of two steps, and one that begins later.
class Taught : public Screen<Taught> {
public:
    bool init() override {
        if (!openLayout("GamePause", {.comesBack = false})) return false;
        // Two counters, so that a touch on the wrong button can be told from one that reached
        // nothing.
        press("Button_jx", [this] { ++pressed; });
        press("Button_tc", [this] { ++wrong; });
        return true;
    }
    int pressed = 0, wrong = 0;

private:
    std::span<const GuideStep> guideSteps() const override {
        // The array is static because the span only points to it and has to stay valid after the
        // return. The first step names no widget and leads on to 8783, which teaches Button_jx.
        static constexpr GuideStep steps[] = {{8782, {}, 8783}, {8783, "Button_jx"}, {8787, {}}};
        return steps;
    }
};

struct Guide : OwnGame {
    Guide() { NewHandManger::destroyInstance(); }
    ~Guide() override { NewHandManger::destroyInstance(); }
    // Fetch the manager anew each time: a reference kept across destroyInstance would point to a
    // dead object.
    static NewHandManger& guide() { return *NewHandManger::sharedNewHandManger(); }
};

TEST_F(Guide, TheAnswerToTheQuestionLasts) {
    for (const bool skip : {true, false}) {
        show(UIIgnoreNewHand::create());
        player.press(skip ? "Button_qd_1" : "Button_qx_2");
        player.wait(0.1f);
        EXPECT_FALSE(player.sees("Button_qd_1"));
        EXPECT_EQ(guide().m_tid, skip ? 0 : 8700) << "whoever has left in the middle of the story is led, too";
        // A new manager has to know the answer, so it must be kept outside the object.
        NewHandManger::destroyInstance();
        EXPECT_EQ(guide().getIgnoreForceGuide(), skip);
    }
}

TEST_F(Guide, TeachesEveryAccountFromItsOwnPlace) {
    // Each round ends with the place set to 8781. The same account finds it again at its next
    // login, but the second account must begin at 0 although the manager still holds the other's
    // place.
    const struct { const char* uid; int step; } logins[] = {{"first", 0}, {"first", 8781}, {"second", 0}};
    for (const auto& [uid, step] : logins) {
        account().m_uid = uid;
        Settings::setNumber(account().m_uid + "_loginCount", 1);  // has seen the story
        guide().GotoMainCity();
        player.wait(0.1f);
        EXPECT_EQ(guide().m_tid, step) << uid;
        guide().m_tid = 8781;
    }
}

TEST_F(Guide, ALessonThatWasDoneStaysDone) {
    constexpr int feature = 2;
    const int stage = tables().getConfigtab_system_open_sysDataST(8100 + feature).open_num;
    for (const bool done : {false, true}) {
        guide().setNewHandCompleteType(feature, done);
        // The place is put back to 0, so that anything else after the event shows that a lesson
        // has begun.
        guide().m_tid = 0;
        ObserverManger::shareObserverManger()->callBackEvent("copywin", dataOf(stage));
        EXPECT_EQ(guide().m_tid != 0, !done) << "begins when the stage is won";
        EXPECT_EQ(guide().getNewHandOpenCondition(feature), !done);
    }
}

TEST_F(Guide, NothingFlashesBetweenTwoDarkScreens) {
    // Returns one opacity per shade, so comparing with a list of one value checks both the
    // darkness and that shades don't pile up.
    const auto shades = [] {
        std::vector<int> all;
        for (Node* one : Stage::scene()->children())
            if (as<Shade>(one)) all.push_back(one->opacity);
        return all;
    };
    auto& first = make<Dark>();
    Stage::add(first);
    player.wait(1);
    const int dark = shades().front();
    first.leave();
    // Two frames after leaving, the shade must still be there and have lost less than a third of
    // its darkness. That is the gap in which a following screen can take it over.
    player.wait(2 / 60.f);
    ASSERT_EQ(shades().size(), 1);
    EXPECT_GT(shades().front(), dark * 2 / 3);

    auto &second = make<Dark>(), &third = make<Dark>();
    // Added while the old shade is still fading: there must be one shade at full darkness, not two
    // half ones.
    Stage::add(second);
    EXPECT_EQ(shades(), std::vector{dark}) << "takes over";
    Stage::add(third);
    second.leave();
    EXPECT_EQ(shades(), std::vector{dark}) << "the next one was there before";
    third.leave();
    player.wait(0.2f);
    EXPECT_TRUE(shades().empty());
}

TEST_F(Guide, TheDragHintTellsEveryTouch) {
    std::vector<std::pair<Point, TouchPhase>> told;
    // The touch starts at neither end of the hinted path, and it still has to be reported.
    UITouchMoveLayer& hint = show(UITouchMoveLayer::create({100, 200}, {500, 800}, [&](Point place, TouchPhase phase) { told.push_back({place, phase}); }));
    player.wait(3);
    player.touch({300, 300});
    player.drag({400, 700});
    player.lift();
    // Has to stop the test here, since front and back may not be called on an empty list. Three is
    // the least: began, moved, ended.
    ASSERT_GE(told.size(), 3u);
    EXPECT_EQ(told.front(), std::pair(Point(300, 300), TouchPhase::Began));
    EXPECT_EQ(told.back(), std::pair(Point(400, 700), TouchPhase::Ended));
    // The callback holds a reference to the local list, so the hint goes while the list still
    // exists.
    hint.close();
}

TEST_F(Guide, AMaskOutlivesItsButtonButCallsNobody) {
    int told = 0;
    // In the first round the button lives and the touch is counted. In the second its screen is
    // closed under the mask, and the count must stay at 1.
    for (const bool closes : {false, true}) {
        Taught& screen = show(Taught::create());
        Widget& button = *player.sees("Button_jx");
        // Worked out before the screen may close, because the button goes with it.
        const Point place = button.worldBox().centre();
        show(UIMaskLayer::createWithButton(&button, NewHandManger::TouchCallback([&](Widget*, TouchPhase phase) {
            told += phase == TouchPhase::Ended;
        }), true));
        if (closes) screen.close();
        player.wait(0.1f);
        player.touch(place);
        player.lift();
        player.wait(0.1f);
        EXPECT_EQ(told, 1);
        EXPECT_FALSE(player.sees("pm"));
        if (!closes) screen.close();
    }
}

TEST_F(Guide, ALineIsTappedAwayOnceAndAllScreensTakeItAlong) {
    int told = 0;
    const UIduihuazuo::Callback count([&](int) { ++told; });
    show(UIduihuazuo::create(8773, count));
    player.touch({360, 700});
    player.lift();
    player.wait(0.1f);
    EXPECT_EQ(told, 1);
    EXPECT_FALSE(player.sees("text_name"));

    show(UIduihuazuo::create(8773, count));
    show(UIMaskLayer::createWithRect({100, 100, 50, 50}, NewHandManger::TouchCallback([](Widget*, TouchPhase) {}), true));
    // Closing from outside is not a tap: the line and the mask go, but the callback of the line
    // must not run, so the count stays at 1.
    NewHandManger::closeAllSenceUI();
    player.wait(0.1f);
    EXPECT_FALSE(player.sees("text_name") || player.sees("pm"));
    EXPECT_EQ(told, 1);
}

TEST_F(Guide, TheTrainingGroundOpensAtItsLevel) {
    const int level = tables().getConfigtab_checkpoints_sysDataST(406901).level_demand;
    // Tries both sides of the border: one level below, the note about the lock is there; at the
    // level itself it is gone.
    for (const int own : {level - 1, level}) {
        account().setUserLeve(own);
        UIBreadGuide& ways = show(UIBreadGuide::create());
        EXPECT_EQ(bool(player.sees("text3_0")), own < level);
        ways.close();
    }
}

// Each step is told to the server.
struct Lessons : Journey {
    // The reference to the manager is bound before this body runs, so tests here must not destroy
    // the manager.
    Lessons() {
        closeNotices();
        enterGame();
        guide.m_isNewHand = true;
    }
    void tap(Point place) {
        player->touch(place);
        player->lift();
        player->wait(0.4f);
    }
    // Waits for the widget and then touches the point where it stands, so a mask above it can
    // catch the touch.
    void tap(std::string_view widget) { tap(until(widget)->worldBox().centre()); }
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
};

TEST_F(Lessons, AScreenTeachesItsStepsWhenTheirTimeHasCome) {
    Taught& screen = *Taught::create();
    Stage::add(screen, 1000);
    player->wait(0.3f);
    EXPECT_FALSE(player->sees("text_story"));
    guide.m_tid = 8782;  // in the middle of a lesson: the step before leads on, not the screen
    screen.showNewHandUI();
    EXPECT_EQ(guide.m_tid, 8782);

    // 8781 is the place right before the screen's first step, so now the screen may begin.
    guide.m_tid = 8781;
    screen.showNewHandUI();
    EXPECT_EQ(until("text_story")->text(), tables().getConfigtab_pupilguide_dataDataST(8782).guide_dialogue);
    tap({360, 900});
    EXPECT_EQ(guide.m_tid, 8783);
    until("pm");
    tap("Button_tc");
    EXPECT_EQ(screen.wrong, 0) << "only the taught button can be touched";
    // The mask for 8783 is already up; asking for it again must not lay a second one over the
    // button.
    screen.gotoNextNewHandStep(8783);
    player->wait(0.1f);
    tap("Button_jx");
    EXPECT_EQ(screen.pressed, 1);
    EXPECT_FALSE(player->sees("pm")) << "asked for twice, the mask is there once";
}

}  // namespace
