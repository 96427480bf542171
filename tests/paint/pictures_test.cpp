/*
 * Checks how pictures are found by file or frame name, what stays when a sheet is removed, which
 * files are refused, and what a window shows while a picture is still unread. The fixture writes
 * two sheets that share a frame name but does not add them, so each test chooses which are known
 * and in what order.
 */
#include "album.h"

#include "engine/paint/ahead.h"
#include "engine/pictures.h"

#include <SDL_image.h>
#include <latch>

using namespace engine;

namespace {

class PicturesTest : public testing::Test {
protected:
    PicturesTest() {
        album.plain("a.png", 40, 20, 0xff0000);
        // "shared" is 10 wide here and 30 wide in the other sheet, so its size tells which sheet
        // it came from.
        album.write("a.plist", R"({"frames": {"shared": {"x": 0, "y": 0, "w": 10, "h": 10},
                                              "own": {"x": 20, "y": 0, "w": 20, "h": 20}}})");
        album.plain("b.png", 40, 20, 0x0000ff);
        // "outside" would reach from 30 to 50 in a picture 40 wide, so it must not become a frame.
        album.write("b.plist", R"({"frames": {"shared": {"x": 0, "y": 0, "w": 30, "h": 10},
                                              "outside": {"x": 30, "y": 0, "w": 20, "h": 10}}})");
    }
    const Album album;
    Player player{of(album)};
};

}  // namespace

TEST_F(PicturesTest, FirstOfEqualNamesStaysUntilItsSheetGoes) {
    Pictures::addSheet("a.plist");
    Pictures::addSheet("b.plist");
    EXPECT_EQ(Pictures::frame("shared")->size(), (Size{10, 10}));
    EXPECT_EQ(Pictures::frame("outside"), nullptr);
    Pictures::removeSheet("a.plist");
    // Removing a sheet a second time must not disturb the other one, whose "shared" comes forward
    // now.
    Pictures::removeSheet("a.plist");
    EXPECT_EQ(Pictures::frame("shared")->size(), (Size{30, 10}));
    EXPECT_EQ(Pictures::frame("own"), nullptr);
    Pictures::addSheet("a.plist");
    EXPECT_EQ(Pictures::frame("own")->size(), (Size{20, 20}));
}

TEST_F(PicturesTest, WhatIsShownOutlivesItsSheet) {
    Pictures::addSheet("a.plist");
    auto& image = onStage(make<Image>("own"), 100, 100);
    Pictures::removeSheet("a.plist");
    player.wait();
    EXPECT_EQ(Shot().at(100, 100), 0xff0000u);
    // Neither an unknown name nor an empty one replaces the picture: the size stays 20 by 20.
    image.setPicture("no such picture");
    image.setPicture("");
    EXPECT_EQ(image.size(), (Size{20, 20}));
    EXPECT_EQ(make<Image>("no such picture").size(), Size());
}

TEST_F(PicturesTest, ContentTellsTheFormat) {
    SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormat(0, 16, 16, 24, SDL_PIXELFORMAT_RGB24);
    SDL_FillRect(surface, nullptr, SDL_MapRGB(surface->format, 0, 255, 0));
    // A JPEG under the name of another format; it has to be recognised by its bytes.
    ASSERT_EQ(IMG_SaveJPG(surface, (album.folder / "c.pvr.ccz").c_str(), 95), 0);
    SDL_FreeSurface(surface);
    album.write("c.plist", R"({"frames": {"green": {"x": 0, "y": 0, "w": 16, "h": 16}}})");
    Pictures::addSheet("c.plist");
    onStage(make<Image>("green"), 100, 100);
    // JPEG loses a little colour, so the green part is held against a limit and not an exact
    // value.
    EXPECT_GT(Shot().at(100, 100) >> 8 & 255, 240u);
}

TEST_F(PicturesTest, BrokenFilesAreNoPictures) {
    album.write("broken.png", "no picture");
    album.write("broken.plist", "{\"frames\": [1, 2");
    // Neither entry describes a frame: "x" is a number, and "y" has text where a number belongs.
    // The picture beside it is sound, so only the description can be the reason.
    album.write("odd.plist", R"({"frames": {"x": 5, "y": {"x": "far"}}})");
    album.plain("odd.png", 4, 4, 0);
    for (const char* sheet : {"broken.plist", "odd.plist", "missing.plist"}) Pictures::addSheet(sheet);
    Pictures::addTexture("broken.png");
    EXPECT_EQ(Pictures::find("broken.png"), nullptr);
    EXPECT_EQ(Pictures::frame("x"), nullptr);
    // Names come in alphabetical order, not the file's, and the sheet need not have been added.
    EXPECT_EQ(Pictures::framesOf("a.plist"), (std::vector<std::string>{"own", "shared"}));
}

TEST_F(PicturesTest, NoFileTakesAnyAmountOfMemory) {
    // 8192 is the longest side accepted and 8193 the first refused, tried as height for PNG and as
    // width for JPEG.
    for (const int side : {8192, 8193}) {
        const std::string name = std::to_string(side);
        album.plain(name + ".png", 1, side, 0);
        SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormat(0, side, 1, 24, SDL_PIXELFORMAT_RGB24);
        ASSERT_EQ(IMG_SaveJPG(surface, (album.folder / (name + ".jpg")).c_str(), 95), 0);
        SDL_FreeSurface(surface);
        for (const char* kind : {".png", ".jpg"}) EXPECT_EQ(Pictures::find(name + kind) != nullptr, side == 8192) << name << kind;
    }
}

// While the helpers are busy, nothing that is asked for is read.
struct NothingIsRead {
    // Four arrivals open begun: three tasks and the constructor. It thus returns only when all
    // three tasks run and are stuck at over.
    std::latch begun{4}, over{1};
    std::vector<std::shared_ptr<Ahead>> work;
    NothingIsRead() {
        for (int i = 0; i < 3; ++i) {
            // The tasks use this object's latches, so it must stay in place until end() has
            // finished them.
            work.push_back(std::make_shared<Ahead>([this] {
                begun.count_down();
                over.wait();
            }));
            Ahead::begin(work.back());
        }
        begun.arrive_and_wait();
    }
    void end() {
        over.count_down();
        for (const auto& one : work) one->finish();
    }
};

TEST_F(PicturesTest, AFrameOfTheWindowWaitsForNoNewPicture) {
    album.plain("c.png", 40, 20, 0x00ff00);
    Pixels shown;
    Tiles tiles;
    // Paints a frame as the window does, with tiles, and gives the colour at height 100 without
    // its alpha; rows count from the top.
    const auto colour = [&](float x) {
        view().paint(shown, &tiles);
        return shown.row(1280 - 100)[int(x)] & 0xffffff;
    };
    auto& ground = onStage(make<Image>("a.png"), 100, 100);
    // The shot comes first so that a.png is read before the helpers are held up.
    EXPECT_EQ((static_cast<void>(Shot()), colour(100)), 0xff0000u);

    NothingIsRead still;
    auto& screen = onStage(make<Panel>(Size{100, 100}), 50, 50);
    placed(screen, make<Shade>(white, 255, Size{100, 100}), 0, 0);
    auto& picture = placed(screen, make<Image>("b.png"), 50, 50);
    EXPECT_EQ(colour(100), 0xff0000u) << "none of the screen, before all of it can be seen";
    ground.leave();
    EXPECT_EQ(colour(100), 0xff0000u) << "nothing takes its place yet";
    EXPECT_TRUE(tiles.painted.empty());
    // The shot gets b.png although the helpers are still held, and from then on the window can
    // show it too.
    EXPECT_EQ(Shot().at(100, 100), 0x0000ffu) << "a picture for a file is complete";
    EXPECT_EQ(colour(100), 0x0000ffu);
    // Nothing has asked for c.png yet, but this image is already visible, so the frame has to wait
    // for the new picture rather than leave a gap.
    picture.setPicture("c.png");
    EXPECT_EQ(colour(100), 0x00ff00u) << "what is on show never goes";
    still.end();
}
