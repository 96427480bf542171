// What the stage shows, read from the painted picture.
#include "album.h"

#include "engine/mixed_line.h"

using namespace engine;

namespace {

// The album stands before the player because members are made in this order and destroyed in
// reverse: the folder exists when the player gets its path, and is removed only after the player
// has gone. The pictures are written in the constructor's body, when both exist already.
class Drawing : public testing::Test {
protected:
    Drawing() {
        album.plain("red.png", 40, 40, 0xff0000);
        album.plain("white.png", 40, 40, 0xffffff);
        album.picture("halves.png", 40, 40, [](int x, int) { return x < 20 ? 0xff0000u : 0x0000ffu; });
        // A green square of 10 in the upper left, a red border 10 wide around the rest and a blue
        // middle from 10 to 19. Here y counts downwards, while points on the stage count upwards.
        album.picture("framed.png", 30, 30, [](int x, int y) {
            return x < 10 && y < 10 ? 0x00ff00u : std::min({x, y, 29 - x, 29 - y}) < 10 ? 0xff0000u : 0x0000ffu;
        });
    }
    const Album album;
    Player player{of(album)};
};

// All channels within a few steps: opacity and resizing round.
testing::AssertionResult near(uint32_t seen, uint32_t wanted) {
    // Shifts of 0, 8 and 16 pick blue, green and red. Each channel may be off by up to 3, so 0x80
    // matches 0x7d to 0x83.
    for (int shift : {0, 8, 16})
        if (std::abs(int(seen >> shift & 255) - int(wanted >> shift & 255)) > 3)
            return testing::AssertionFailure() << std::hex << seen << " instead of " << wanted;
    return testing::AssertionSuccess();
}

}  // namespace

TEST_F(Drawing, OpacityGoesDownTheTreeTintAndGreyDoNot) {
    auto& window = onStage(make<Panel>(Size{200, 200}), 0, 0);
    auto& plain = placed(window, make<Node>(), 0, 0);  // passes on what it is given, not its own
    plain.opacity = 0;
    placed(plain, make<Image>("white.png"), 100, 100);
    window.opacity = 128;
    window.grey = true;
    window.colour = red;
    // White at 128 of 255 over black gives 0x80. The result would be black if the zero opacity of
    // the node between counted, and reddish if the window's tint reached the picture.
    EXPECT_TRUE(near(Shot().at(100, 100), 0x808080));
}

TEST_F(Drawing, GreyIsHalfTheBrightness) {
    onStage(make<Image>("white.png"), 50, 50).grey = true;
    onStage(make<Image>("red.png"), 150, 50).grey = true;
    const Shot shot;
    EXPECT_TRUE(near(shot.at(50, 50), 0x808080));
    // Red counts for about 0.3 of the brightness: 255 * 0.299 / 2 is 38, or 0x26. White gives half
    // of 255.
    EXPECT_TRUE(near(shot.at(150, 50), 0x262626));
}

TEST_F(Drawing, NothingIsSeenOutsideAClip) {
    auto& outer = onStage(make<Panel>(Size{100, 100}), 100, 100);
    auto& inner = placed(outer, make<Panel>(Size{100, 100}), 50, 50);
    outer.clips = inner.clips = true;
    auto& image = placed(inner, make<Image>("white.png"), 50, 50);
    // Centred on (200, 200), the picture reaches from 0 to 400 and would cover each point read
    // below if nothing clipped it. The outer panel spans 100 to 200 and the inner one 150 to 250,
    // so only 150 to 200 stays visible.
    image.setSize({400, 400});
    const Shot shot;
    EXPECT_EQ(shot.at(175, 175), 0xffffffu);  // in both
    for (Point outside : {Point{125, 125}, {205, 175}, {175, 205}, {245, 245}})
        EXPECT_EQ(shot.at(outside.x, outside.y), 0u) << outside.x << ", " << outside.y;

    inner.rotation = 45;  // its corner stays at (150, 150) and it now opens to the right
    const Shot turned;
    // The turned panel is a wedge around the line y = 150. (190, 150) lies in it and in the outer
    // panel, (160, 190) lies above the wedge, and (205, 150) is in the wedge but beyond the outer
    // panel's edge at 200.
    EXPECT_EQ(turned.at(190, 150), 0xffffffu);
    EXPECT_EQ(turned.at(160, 190), 0u);
    EXPECT_EQ(turned.at(205, 150), 0u);
}

TEST_F(Drawing, AHoleInAShadeShowsWhatIsBelow) {
    onStage(make<Image>("white.png"), 360, 640).setSize({720, 1280});
    // The hole is given as corner and size, so it reaches from (100, 200) to (400, 600). The
    // points below lie one unit inside and outside its edges.
    onStage(make<Shade>(black, 255, Size{720, 1280}), 0, 0).hole = {100, 200, 300, 400};
    const Shot shot;
    for (Point inside : {Point{101, 201}, {399, 599}}) EXPECT_EQ(shot.at(inside.x, inside.y), 0xffffffu);
    for (Point outside : {Point{99, 300}, {401, 300}, {200, 199}, {200, 601}, {0, 0}, {719, 1279}})
        EXPECT_EQ(shot.at(outside.x, outside.y), 0u) << outside.x << ", " << outside.y;
}

TEST_F(Drawing, ABarIsCutNotSqueezed) {
    auto& bar = onStage(make<Bar>("halves.png"), 100, 100);
    bar.setSize({40, 40});
    // The bar covers 80 to 120 and its picture turns from red to blue at 100. At 75 percent it
    // ends at 110, so 105 is still blue; at 40 it ends at 96 and 105 is empty. Negative values and
    // NAN show nothing, and more than 100 shows the whole bar.
    for (const auto& [percent, left, right] : {std::tuple{75.f, 0xff0000u, 0x0000ffu},
                                               {40.f, 0xff0000u, 0u},
                                               {0.f, 0u, 0u},
                                               {-5.f, 0u, 0u},
                                               {NAN, 0u, 0u},
                                               {500.f, 0xff0000u, 0x0000ffu}}) {
        bar.percent = percent;
        const Shot shot;
        EXPECT_EQ(shot.at(85, 100), left) << percent;
        EXPECT_EQ(shot.at(105, 100), right) << percent;
    }
}

TEST_F(Drawing, NineSliceKeepsItsCorners) {
    auto& image = onStage(make<Image>("framed.png"), 100.5f, 100.5f);  // between pixels: no seam, no soft corner
    image.nineSlice = true;
    // Around (100.5, 100.5) this size covers 50 to 151 across and 70 to 131 upwards, so the edges
    // fall on whole numbers. The green corner is expected at its upper left, and 49 is just
    // outside.
    image.setSize({101, 61});
    for (int frame = 0; frame < 3; ++frame) {  // first resized while painted, then kept
        const Shot shot;
        EXPECT_EQ(shot.at(51, 130), 0x00ff00u);
        EXPECT_EQ(shot.at(58, 123), 0x00ff00u);
        EXPECT_EQ(shot.at(100, 129), 0xff0000u);
        EXPECT_EQ(shot.at(100, 100), 0x0000ffu);
        EXPECT_EQ(shot.at(49, 100), 0u);
    }
}

// On no display does what lies behind shine through where its nine pieces meet.
TEST(NineSlice, IsOneSurfaceAtEveryScale) {
    // Not a test of the fixture, since each window size needs a player of its own. The album
    // outlives them all.
    const Album album;
    album.plain("panel.png", 72, 72, 0xffffff);
    // These windows have the shape of the design, so only the scale differs: 0.5625, 0.775,
    // 0.8125, 1.0625 and 1.65 pixels to a unit.
    for (const Size window : {Size{405, 720}, {558, 992}, {585, 1040}, {765, 1360}, {1188, 2112}}) {
        SCOPED_TRACE(window.height);
        Player player{{.packageFolder = album.folder, .window = window, .headless = true}};
        Stage::setDesign({720, 1280}, Fit::Height);
        std::vector<Image*> panels;
        for (int i = 0; i < 96; ++i) {
            // Eight columns and twelve rows; `i / 8` has to stay a whole-number division to give
            // the row.
            auto& panel = onStage(make<Image>("panel.png"), float(45 + i % 8 * 90), float(60 + i / 8 * 100));
            panel.nineSlice = true;
            panel.setSize({float(50 + i % 30), float(85 - i % 31)});
            // A quarter of the panels are mirrored and a little flattened, another quarter turned
            // by 2 to 94 degrees.
            if (i % 4 == 1) panel.scale = {-1, 0.9f};
            if (i % 4 == 2) panel.rotation = float(i);
            panels.push_back(&panel);
        }
        const Shot shot;
        // Design units to one window pixel, about 1.78 at a width of 405. Steps of this size along
        // both middle lines of a panel meet its joints without leaving pixels out.
        const float pixel = 720 / window.width;
        int open = 0;
        for (const Image* panel : panels) {
            const auto [width, height] = panel->size();
            const auto isOpen = [&](Point inside) {
                // Points are given in the panel's own coordinates, so that the walk follows its
                // mirroring and turning. Black there means that the empty stage shows through.
                const Point there = panel->toWorld(inside);
                return !shot.at(there.x, there.y);
            };
            for (float x = 2; x < width - 2; x += pixel) open += isOpen({x, height / 2});
            for (float y = 2; y < height - 2; y += pixel) open += isOpen({width / 2, y});
        }
        EXPECT_EQ(open, 0);
    }
}

TEST_F(Drawing, AMixedLineWrapsAndStandsBesideItsPosition) {
    auto& line = make<MixedLine>();
    line.setSize({100, 30});
    // Red and white take 80 of the width of 100, and the third piece would reach 120, so it goes
    // to a second row.
    for (const char* piece : {"red.png", "white.png", "red.png"}) line.append({.picture = piece});
    // A quarter of anchor moves the line by 50, half of its width, where a plain box would move by
    // 25.
    for (const auto& [anchor, left] : {std::pair{0.25f, 200.f}, {0.f, 250.f}}) {
        auto& copy = onStage(line.copy(), 200, 300);
        copy.anchor = {anchor, 0.5f};
        const Shot shot;  // two rows of 40, centred on 300
        // The rows fill 260 to 340, so 338 lies in the upper one and 262 in the lower, which holds
        // just one piece.
        EXPECT_EQ(shot.at(left + 1, 338), 0xff0000u);
        EXPECT_EQ(shot.at(left + 41, 338), 0xffffffu);
        EXPECT_EQ(shot.at(left + 1, 262), 0xff0000u);
        EXPECT_EQ(shot.at(left + 41, 262), 0u);
        EXPECT_EQ(shot.at(left - 1, 300), 0u);
        // Takes the copy off the stage, or it would still be seen when the next one is painted.
        copy.leave();
    }
}

TEST_F(Drawing, MirroredPicturesStayInPlace) {
    auto& flipped = onStage(make<Image>("halves.png"), 100, 100);
    flipped.flipX = true;
    auto& mirrored = onStage(make<Image>("halves.png"), 200, 100);
    mirrored.scale = {-1, 1};
    // flipX and a negative scale must both swap the halves about the centre. The pictures are 40
    // wide, so 15 to either side is inside and 21 outside.
    for (int frame = 0; frame < 3; ++frame) {
        const Shot shot;
        for (float x : {100.f, 200.f}) {
            EXPECT_TRUE(near(shot.at(x - 15, 100), 0x0000ff)) << frame;
            EXPECT_TRUE(near(shot.at(x + 15, 100), 0xff0000)) << frame;
            EXPECT_EQ(shot.at(x - 21, 100), 0u);
            EXPECT_EQ(shot.at(x + 21, 100), 0u);
        }
    }
}

TEST_F(Drawing, APressedButtonShowsItAndGrows) {
    auto& button = onStage(make<Button>("red.png"), 100, 100);
    button.setPictures("", "white.png");
    button.growsWhenPressed = true;
    // The button ends at 120, so this point shows something only once it has grown.
    EXPECT_EQ(Shot().at(121, 100), 0u);
    player.touch(Point{100, 100});
    EXPECT_EQ(Shot().at(121, 100), 0xffffffu);
    player.drag({300, 300});  // off the button
    // With the finger off the button its ordinary red picture is back, though the touch has not
    // ended.
    EXPECT_EQ(Shot().at(100, 100), 0xff0000u);
}

TEST_F(Drawing, ExtremeScalesAreHarmless) {
    auto& image = onStage(make<Image>("halves.png"), 360, 640);
    for (float scale : {0.f, 1e-7f, 1e-3f, 0.01f, 5000.f, -1e6f})
        for (float turn : {0.f, 33.f}) {
            image.scale = scale;
            image.rotation = turn;
            // Nothing is compared: the test passes when each painting comes to an end, with the
            // scale at zero, tiny, huge or negative. Each setting is painted twice, so that an
            // unchanged picture is covered as well as a changed one.
            for (int frame = 0; frame < 2; ++frame) Shot();
        }
}
