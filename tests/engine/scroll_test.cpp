// Views that the player drags: areas, lists and pages.
#include "engine/player.h"
#include "engine/scroll.h"

#include <gtest/gtest.h>

using namespace engine;
using Lines = std::vector<std::string>;

namespace {

constexpr float tick = 1 / 60.f;

// Puts a view of 100 by 100 on the stage and plays fingers, wheel and time against it through the
// Player. What the view reports collects in `seen`, where the tests compare it with the expected
// order. Heights count from below: an inner position of 0 shows the bottom of the content, and the
// view's height less the content's shows the top, where a new view starts.
class Scroll : public testing::Test {
protected:
    ScrollArea& open(Size inner, bool sideways = false) {
        auto& view = make<ScrollArea>(Size{100, 100});
        view.sideways = sideways;
        view.setInnerSize(inner);
        view.onScroll = [this](ScrollArea&, Scrolled how) {
            // Many movements in a row become one "moves", so the lists below do not depend on the
            // number of frames.
            if (how != Scrolled::Moving) seen.push_back(how == Scrolled::ToTop ? "top" : "bottom");
            else if (seen.empty() || seen.back() != "moves") seen.push_back("moves");
        };
        Stage::add(view);
        return view;
    }
    // Lifted straight after the movement, so the finger still has its speed and the view glides
    // on.
    void flick(Point from, Point to) {
        player.touch(from);
        player.drag(to, 0.1f);
        player.lift();
    }
    Player player;
    Lines seen;
};

TEST_F(Scroll, AFlickGlidesOnAndComesToRest) {
    auto& view = open({100, 2000});
    const auto place = [&] { return view.innerPosition().y; };
    // The content starts at 100 - 2000 = -1900. The finger goes 60 up, of which 20 are used up
    // before the view takes over, so 40 remain.
    flick({50, 10}, {50, 70});
    const float lifted = place();
    EXPECT_NEAR(lifted, 40 - 1900, 1) << "20 points were needed to take the touch over";
    player.wait(0.5f);
    const float rests = place();
    EXPECT_GT(rests, lifted + 30);
    player.wait(0.5f);
    // Compared exactly: the glide has to end, not just become too slow to see.
    EXPECT_EQ(place(), rests);

    player.touch({50, 10});
    player.drag({50, 70}, 0.1f);
    player.wait(0.2f);  // the finger rests first
    const float held = place();
    player.lift();
    player.wait(0.5f);
    EXPECT_EQ(place(), held);

    flick({50, 10}, {50, 70});
    player.wait(0.05f);
    player.touch({50, 50});  // stops it
    const float stopped = place();
    player.wait(0.5f);
    EXPECT_EQ(place(), stopped);
    player.lift();
    // A tenth of a wheel step moves the content by 10 points, so a whole one moves it by 100.
    player.host().wheel({50, 50}, 0.1f);
    player.wait(0.5f);
    EXPECT_NEAR(place(), stopped - 10, 0.01) << "the wheel goes on from there";

    seen.clear();
    flick({50, 90}, {50, -400});
    player.wait(0.5f);
    EXPECT_EQ(place(), -1900) << "never past its edge";
    EXPECT_EQ(seen, (Lines{"moves", "top"}));
}

TEST_F(Scroll, ItScrollsByCodeInTime) {
    auto& view = open({100, 300});
    // The target is a percentage from top to bottom. With 300 in a view of 100 the position runs
    // from -200 to 0, so half the time gives -100.
    view.scrollTo(100, 0.5f);
    EXPECT_EQ(seen, Lines{});
    player.wait(0.25f);
    EXPECT_NEAR(view.innerPosition().y, -100, 1);
    player.wait(0.25f);
    EXPECT_EQ(view.innerPosition().y, 0);
    EXPECT_EQ(seen, (Lines{"moves", "bottom"}));
    view.scrollTo(0, 0.5f, Pace::SlowingDown);
    player.wait(0.25f);
    // At an even pace it would be at -100 now. Slowing down means that more than half of the way
    // is done by half time.
    EXPECT_LT(view.innerPosition().y, -140);
    // Not a number counts as the top, and this jump also ends the scroll that was under way. The
    // target of 250 further down is cut to 100.
    view.scrollTo(NAN);
    EXPECT_EQ(view.innerPosition().y, -200);
    player.wait(0.5f);
    EXPECT_EQ(view.innerPosition().y, -200) << "the scroll before has ended";
    view.scrollTo(250);
    EXPECT_EQ(view.innerPosition().y, 0);

    seen.clear();
    view.onScroll = [&](ScrollArea& list, Scrolled how) {  // more rows come as soon as the last is seen
        // The content grows while the view is still reporting that it reached the bottom. The rows
        // in sight stay where they are, so the 300 new points go below them and the position falls
        // from 0 to -300.
        if (how == Scrolled::ToBottom) list.setInnerSize({100, 600});
    };
    view.scrollTo(50);
    view.scrollTo(100);
    EXPECT_EQ(view.innerPosition().y, -300);
}

TEST_F(Scroll, TheWheelScrollsWhatLiesUnderThePointer) {
    auto& view = open({100, 1000});
    auto& inner = make<ScrollArea>(Size{100, 100});  // shows all it has
    // Lies at the top of the content, right under the pointer. It has nothing to scroll itself, so
    // the wheel must go on to the view around it.
    inner.position = {0, 900};
    view.add(inner);
    player.host().wheel({50, 50}, -1);
    player.host().wheel({50, 50}, -1);
    // Beside the view, so it must add nothing to the two steps before, which make 200.
    player.host().wheel({500, 50}, -1);
    player.wait(0.3f);
    EXPECT_EQ(view.innerPosition().y, 200 - 900);
}

TEST_F(Scroll, APressThatDoesNotScrollGoesToTheViewItself) {
    auto& view = open({100, 1000});
    view.onTouch = [this](Widget&, TouchPhase phase) { seen.push_back(std::to_string(int(phase))); };
    // 15 points up are fewer than the 20 needed, so the view gets the whole touch: down, moved,
    // lifted. With 25 the scrolling takes over and the touch ends with 3. Going 40 sideways does
    // not scroll a view that moves up and down.
    const std::pair<Point, Lines> cases[] = {
        {{50, 65}, {"0", "1", "2"}}, {{50, 75}, {"0", "3", "moves"}}, {{90, 50}, {"0", "1", "2"}}};
    for (const auto& [to, expected] : cases) {
        seen.clear();
        player.touch({50, 50});
        player.drag(to, tick);
        player.lift();
        EXPECT_EQ(seen, expected) << to.x << ", " << to.y;
        player.wait(0.5f);
    }
    view.touchable = false;
    auto& slider = make<Slider>();
    slider.setSize({100, 100});
    slider.position = {50, 950};
    view.add(slider);
    // Back to the top, where the slider lies in sight.
    view.scrollTo(0);
    for (bool on : {false, true}) {
        view.touchable = on;
        // Rises by 40, enough for the view to take over any other touch. The finger ends at 20 of
        // the slider's 100 points, hence the 20 per cent.
        flick({50, 50}, {20, 90});
        EXPECT_EQ(view.innerPosition().y, -900) << "a slider keeps its touch";
    }
    EXPECT_EQ(slider.percent, 20);
}

TEST_F(Scroll, AListStacksWhatItHolds) {
    auto& list = make<ItemList>(Size{100, 100});
    list.gap = 10;
    Panel* items[3];
    for (auto& item : items) list.add(item = &make<Panel>(Size{100, 40}));
    Stage::add(list);
    const auto places = [&] { return std::vector{items[0]->position.y, items[1]->position.y, items[2]->position.y}; };
    // Three times 40 and two gaps of 10. The last item stands at 0 and the first on top at 100.
    EXPECT_EQ(list.innerSize().height, 140);
    EXPECT_EQ(places(), (std::vector<float>{100, 50, 0}));
    // The list learns of the new height in the next frame and moves only what stands above: 50 +
    // 80 + 10 = 140 for the first item.
    items[1]->setSize({100, 80});  // its text has grown
    player.wait();
    EXPECT_EQ(places(), (std::vector<float>{140, 50, 0}));
    items[0]->leave();
    // Taking an item out counts at once, without a frame: 80 + 10 + 40 = 130.
    EXPECT_EQ(list.innerSize().height, 130);
    EXPECT_EQ(items[1]->position.y, 50);
}

TEST_F(Scroll, PagesTurnByAQuarterAndTellWhenTheyRest) {
    auto& pages = make<Pages>(Size{100, 100});
    for (int i = 0; i < 3; ++i) pages.add(make<Panel>());
    std::vector<int> turns;
    pages.onTurn = [&](Pages& turned) { turns.push_back(turned.present()); };
    // Called before the pages are on the stage, so there is no movement to see. The turn is
    // reported all the same, but only once frames have run.
    pages.turnTo(1);
    Stage::add(pages);
    EXPECT_EQ(pages.children()[1]->worldBox(), (Box{0, 0, 100, 100})) << "it opens on that page";
    EXPECT_EQ(turns, std::vector<int>{});
    player.wait(2 * tick);
    EXPECT_EQ(turns, std::vector<int>{1});

    // Each row starts from the page the row before has left, the first from page 1. A quarter of
    // the width is 25, so 24 falls back and 30 turns. At the last page -90 has nowhere to go, and
    // 70 turns one page like 30.
    const std::pair<float, int> drags[] = {{-24, 1}, {-30, 2}, {-90, 2}, {30, 1}, {70, 0}};
    for (const auto& [way, page] : drags) {
        turns.clear();
        player.touch({50, 50});
        player.drag({50 + way, 50}, 0.1f);
        // The finger rests before the lift, so only the distance decides and not the speed.
        player.wait(0.5f);
        player.lift();
        EXPECT_EQ(turns, std::vector<int>{}) << "it still turns";
        player.wait(0.5f);
        EXPECT_EQ(turns, std::vector<int>{page}) << way;
        EXPECT_EQ(pages.children()[size_t(page)]->worldBox().x, 0);
    }
    turns.clear();
    player.touch({50, 50});
    player.drag({54, 50}, 0.1f);
    player.drag({72, 50}, 0.1f);
    // The touch ends without a lift after 22 points. The pages must still settle, back on the same
    // one, and report it.
    player.host().touch(TouchPhase::Cancelled, {});  // the window lost its focus
    player.wait(0.5f);
    EXPECT_EQ(turns, std::vector<int>{0});

    turns.clear();
    // A number past the end is cut to the last page, which is 2.
    pages.turnTo(99);
    player.wait(0.5f);
    pages.turnTo(2);
    player.wait(0.5f);
    EXPECT_EQ(turns, (std::vector<int>{2, 2})) << "also when it was shown already";
}

}  // namespace
