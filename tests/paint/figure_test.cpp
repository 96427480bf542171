/*
 * Loads a small figure of two bones from files written into an album, stages it and checks the
 * pixels, size and events that come out. The fixture has everything loaded before a test's body
 * runs, so a test only makes a "hero", plays a movement and lets the player's time pass. Expected
 * pixels follow from the description: the body's joint is 10 above the figure's position, and the
 * arm hangs on the body 100 to the right.
 */
#include "album.h"

#include "engine/figure.h"

using namespace engine;

namespace {

constexpr const char* description = R"({"size": [40, 60],
    "bones": [{"name": "body", "parent": "", "at": [0, 10]}, {"name": "arm", "parent": "body", "at": [100, 0]}],
    "shown": [{"bone": "body", "picture": "red", "joint": [20, 0]},
              {"bone": "arm", "picture": "white", "joint": [20, 20]}],
    "movements": [
        {"name": "Stand", "length": 20, "loop": true, "events": [], "tracks": {}},
        {"name": "Hit", "length": 30, "loop": false, "events": [[0, "begin"], [10, "hit"], [30, "end"]],
         "tracks": {"body": [[0, 0, 0, 0, 1, 1, 1], [30, 0, 0, 90, 1, 1, 1]]}}]})";

class FigureTest : public testing::Test {
protected:
    FigureTest() {
        // Red on the left half and white on the right, matching the two frames below, so a pixel's
        // colour tells the body from the arm.
        album.picture("hero0.png", 80, 40, [](int x, int) { return x < 40 ? 0xff0000u : 0xffffffu; });
        album.write(
            "hero0.plist",
            R"({"frames": {"red": {"x": 0, "y": 0, "w": 40, "h": 40}, "white": {"x": 40, "y": 0, "w": 40, "h": 40}}})");
        album.write("hero.ExportJson", description);
        Figure::load("hero0.png", "hero0.plist", "hero.ExportJson");
    }
    const Album album;
    // Built after the album it is made from; both exist before the constructor's body writes and
    // loads the files.
    Player player{of(album)};
};

}  // namespace

TEST_F(FigureTest, StandsOnItsFeetAndKeepsItsPictures) {
    auto& figure = onStage(make<Figure>("hero"), 200, 200);
    figure.anchor = {0.5f, 0.5f};
    // The figure made above keeps its pictures, while one made after the unloading comes out
    // empty.
    Figure::unload("hero.ExportJson");
    EXPECT_TRUE(make<Figure>("hero").empty());
    player.wait();
    const Shot shot;
    EXPECT_EQ(shot.at(200, 211), 0xff0000u);  // its joint is 10 above the feet
    EXPECT_EQ(shot.at(200, 208), 0u);
    EXPECT_EQ(shot.at(300, 211), 0xffffffu);  // the arm
    EXPECT_EQ(figure.size(), (Size{40, 60}));
}

TEST_F(FigureTest, ArmsTurnWithTheBody) {
    auto& figure = onStage(make<Figure>("hero"), 200, 200);
    figure.play("Hit");
    player.wait(1);
    const Shot shot;  // a quarter clockwise: the arm hangs below the joint
    // The arm's joint was 100 to the right of (200, 210) and is now 100 below it, at (200, 110);
    // its old place is empty.
    EXPECT_EQ(shot.at(200, 110), 0xffffffu);
    EXPECT_EQ(shot.at(300, 210), 0u);
}

TEST_F(FigureTest, ALongFrameSkipsNoEvent) {
    auto& figure = onStage(make<Figure>("hero"), 200, 200);
    std::string heard;
    figure.onEvent = [&](const Figure::Event& event) { heard += event.name + " "; };
    figure.play("Hit");
    // A single step longer than the whole movement must still report all three events, in their
    // order.
    player.host().step(5);
    EXPECT_EQ(heard, "begin hit end ");  // the last one stands at the very end
    // Starting at 11 leaves the events at 0 and 10 behind. The 19 left take about 0.63 seconds at
    // 60 a second and half pace: not over after 0.5, over after 0.7.
    figure.playFrom(11);
    figure.pace = 0.5f;
    player.wait(0.5f);
    EXPECT_EQ(heard, "begin hit end ");
    player.wait(0.2f);
    EXPECT_EQ(heard, "begin hit end end ");
}

TEST_F(FigureTest, BrokenDescriptionsAreFaults) {
    for (const char* broken :
         {"", "[]", "{}", R"({"size": [1], "movements": []})", R"({"size": [1, 2], "movements": [{}]})",
          R"({"size": [1, 2], "movements": [], "bones": [{"name": "a", "parent": "b", "at": [0, 0]}], "shown": []})",
          R"({"size": [1, 2], "movements": [], "bones": [], "shown": [{"bone": "", "picture": "red"}]})"}) {
        album.write("broken.ExportJson", broken);
        // Loading itself must not throw; the fault comes out of the wait that follows.
        Figure::load("hero0.png", "hero0.plist", "broken.ExportJson");
        EXPECT_THROW(player.wait(), Fault) << broken;
        EXPECT_TRUE(make<Figure>("broken").empty());
    }
}
