// Touches, and the widgets that answer them.
#include "engine/copies.h"
#include "engine/host/view.h"
#include "engine/mixed_line.h"
#include "engine/scroll.h"
#include "engine/typing.h"
#include "tests/engine/Screen.h"

namespace {

class Widgets : public Core {};

TEST_F(Widgets, ATouchGoesToTheTopmostTaker) {
    const auto taker = [&](const char* name, int z) {
        auto* s = open(name);
        s->z = z;
        s->touchable = true;
        s->onTouch = [name](Widget&, TouchPhase phase) { if (phase == TouchPhase::Began) seen.push_back(name); };
        return s;
    };
    auto* low = taker("low", 0);
    auto* high = taker("high", 1);
    // Highest of all, but without width no point can hit it. The next one shares z 0 with low and
    // wins by being opened later.
    taker("flat", 2)->scale = {0, 1};
    taker("later", 0)->position = {20, 0};
    high->position = {100, 0};
    high->rotation = 90;  // clockwise: its box now lies to the right of and below its position
    // This listener is asked before low's own onTouch: above y 50 it takes the touch, otherwise it
    // declines and low gets it, as {10, 60} and {10, 40} show.
    low->listen({.began = [](Node&, const Touch& touch) { seen.push_back("listener"); return touch.point.y > 50; }});
    const std::pair<Point, Lines> cases[] = {{{50, 40}, {"later"}},
                                             {{150, -50}, {"high"}},
                                             {{10, 40}, {"listener", "low"}},
                                             {{10, 60}, {"listener"}},
                                             {{150, 150}, {"listener"}}};
    for (const auto& [point, expected] : cases) {
        seen.clear();
        press(point);
        EXPECT_EQ(seen, expected) << point.x << ", " << point.y;
    }
}

TEST_F(Widgets, AScrollingViewTakesTheTouchOver) {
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
    // The content is 300 high in a view of 100, so 200 is the farthest it can scroll, and a pull
    // of 450 stops at the bottom. The button gets 0 and then 3 without any 1, as the view has
    // taken the touch from it.
    player->drag({50, 500}, tick);
    player->lift();
    EXPECT_EQ(seen, (Lines{"0", "3", "bottom"}));
    EXPECT_EQ(view.sliderPercent(), 100);
    // At the bottom the content lies at y 0 with its top at 300. Grown to 500, it must move to 300
    // - 500 = -200 for that top to stay where it is.
    view.setInnerSize({100, 500});
    EXPECT_EQ(view.innerPosition().y, -200) << "a grown list stands still";
    view.setInnerSize({100, 300});
    view.scrollTo(0);
    seen.clear();
    player->touch({50, 50});
    // After 0.6 seconds at rest the drag belongs to the button, which gets phase 1 instead of 3.
    player->wait(0.6f);
    player->drag({50, 90}, tick);
    EXPECT_EQ(seen, (Lines{"0", "1"})) << "the finger rested first";
}

TEST_F(Widgets, ATouchStaysWithItsWidget) {
    auto* s = open("s");
    s->touchable = true;
    s->onTouch = [](Widget& sender, TouchPhase phase) {
        const Touch& touch = sender.touch();
        seen.push_back(formatted("%d at %.0f after %.0f", int(phase), touch.point.x, touch.last.x));
    };
    player->touch({10, 10});
    open("above")->touchable = true;
    player->drag({150, 10}, tick);
    player->lift();
    EXPECT_EQ(seen, (Lines{"+s", "0 at 10 after 10", "+above", "1 at 150 after 10", "3 at 150 after 150"}));

    Stage::scene()->remove("above");
    frames(1);
    seen.clear();
    player->touch({10, 10});
    // A new touch without a lift first ends the old one, so 3 at 10 comes before 0 at 20.
    player->touch({20, 10});  // the end of the first got lost
    const Hold<Screen> held = s;
    s->close();
    Stage::add(held);  // on stage again, but the touch is over for it
    player->lift();
    EXPECT_EQ(seen, (Lines{"0 at 10 after 10", "3 at 10 after 10", "0 at 20 after 20", "-s", "+s"}));
}

TEST_F(Widgets, ListenersThatDoNotSwallowShareTheTouch) {
    const auto listen = [](const char* name, bool swallows) {
        auto* s = open(name);
        const auto hears = [name](const char* phase) { return [=] { seen.push_back(name + std::string(phase)); }; };
        s->listen({.began = [] { return true; }, .moved = hears(" moved"), .ended = hears(" ended"),
                   .swallows = swallows});
        return s;
    };
    // Touches go from the top down: high hears and lets them pass, off is skipped although it
    // would swallow, low takes them, and nothing is left for never.
    listen("never", true);
    listen("low", true);
    auto* off = listen("off", true);
    off->listener()->on = false;
    listen("high", false);
    seen.clear();
    player->touch({10, 10});
    player->drag({20, 10}, tick);
    player->lift();
    EXPECT_EQ(seen, (Lines{"high moved", "low moved", "high ended", "low ended"}));
}

// What is painted on the black stage.
Box inked() {
    Pixels picture;
    view().paint(picture);
    // The bounds start inside out, so the first painted pixel sets all four. right and low lie one
    // past the last pixel, which makes the differences a width and a height.
    int left = picture.width, right = 0, top = picture.height, low = 0;
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) {
            if ((picture.row(y)[x] & 0xffffff) == 0) continue;
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), low = std::max(low, y + 1);
        }
    // Rows are counted from the top but y from the bottom, so the lower edge is picture.height -
    // low.
    return {float(left), float(picture.height - low), float(right - left), float(low - top)};
}

TEST_F(Widgets, AMixedLineLiesWhereItsAnchorSays) {
    // The assignment alone would build the new player while the old one still exists.
    player.reset();
    player = std::make_unique<Player>(HostOptions{.packageFolder = PACKAGE_FOLDER});
    auto& line = make<MixedLine>();
    for (int i = 0; i < 3; ++i) line.append({.text = "HHHH", .fontSize = 40});
    line.position = {200, 600};
    Stage::add(line);
    // An empty size leaves the three pieces on one line; a width of 200 breaks them into two. At
    // font size 40 one line stays under 50 in height, so taller ink means a second line.
    const struct { Size size; Point anchor; float left; int lines; } cases[] = {
        {{}, {0, 0.5f}, 200, 1}, {{200, 30}, {0.25f, 0.5f}, 200, 2}, {{200, 300}, {0, 0.5f}, 300, 2}};
    for (const auto& c : cases) {
        line.setSize(c.size);
        line.anchor = c.anchor;
        const Box ink = inked();
        EXPECT_NEAR(ink.x, c.left, 6);
        EXPECT_NEAR(ink.centre().y, 600, 6);
        EXPECT_EQ(ink.height > 50, c.lines > 1);
    }
}

TEST_F(Widgets, ACopyIsOfTheSameKind) {
    auto& line = make<MixedLine>();
    line.append({.widget = make<Button>()});
    Widget* const kinds[] = {&make<Widget>(), &make<Panel>(), &make<Image>(), &make<Button>(), &make<Text>(),
                             &make<Bar>(), &make<Slider>(), &make<ScrollArea>(), &make<ItemList>(), &make<Pages>(),
                             &make<TypeField>(), &make<AskField>(), &line};
    for (Widget* original : kinds) {
        // typeid of a reference gives the type of the object itself, so a kind whose copy() fell
        // back to its base would show here.
        const Widget& copy = original->copy();
        EXPECT_EQ(typeid(copy), typeid(*original));
    }
    const Widget* copied = as<MixedLine>(&line.copy())->pieces().front().widget;
    EXPECT_TRUE(as<Button>(copied) && copied != line.pieces().front().widget.get());
}

TEST_F(Widgets, ASliderTellsOnlyOfThePlayer) {
    auto& slider = make<Slider>();
    slider.setSize({100, 20});
    slider.position = {50, 50};
    slider.onSlide = [](Slider& moved) {
        seen.push_back(std::to_string(int(moved.percent)));
        moved.percent = 15;
    };
    Stage::add(slider);
    slider.percent = 70;
    player->touch({50, 50});
    // The slider is 100 wide about x 50, so it spans 0 to 100: x 80.5 gives 80 percent, and 400 is
    // held to 100. Setting percent by code, to 70 or to 15, does not call onSlide.
    player->drag({80.5f, 50}, tick);
    player->drag({400, 50}, tick);
    EXPECT_EQ(slider.percent, 15);
    player->lift();
    EXPECT_EQ(seen, (Lines{"80", "100"}));
}

TEST_F(Widgets, ACopyIsTheSameWidgetOnceMore) {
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
    // Three rows of 50 need only 150, but the content is kept as high as the list, 200. Rows fill
    // from the top, so the first lies at 200 - 50 = 150.
    EXPECT_EQ(list.innerSize().height, 200);
    EXPECT_EQ(rows[0].position.y, 150);
    EXPECT_EQ(rows[2].children().size(), 1u);
    EXPECT_EQ(rows[2].at("label").text(), "3");
    EXPECT_EQ(rows[2].at<Text>("label").fontSize, 30);
    EXPECT_EQ(rows[2].at("label").colour, red);
    EXPECT_TRUE(rows[2].visible && rows[2].onTouch);
    EXPECT_EQ(label.text(), "one");
    // An unknown name still gives something that can be written to; the Fault waits until the next
    // frame.
    rows[0].at("Label").setText("goes nowhere");
    EXPECT_THROW(frames(1), Fault) << "no such widget";
}

TEST(Words, Format) {
    // The length is given because a bare literal would end at the NUL; %s must carry all three
    // bytes.
    const std::string name("a\0b", 3);
    EXPECT_EQ(formatted("[%s] %d %02d:%02d 5%% %.2f %X", name, 5, 3, 4, 2.5f, 255),
              "[" + name + "] 5 03:04 5% 2.50 FF");
    EXPECT_EQ(formatted("plain 100%%"), "plain 100%");
}

}  // namespace
