// What the package's files say arrives at the widgets.
#include "engine/layout.h"
#include "engine/player.h"
#include "engine/scroll.h"
#include "engine/typing.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

using namespace engine;

namespace {

// Writes layouts and maps into a temporary folder and reads them back through a Player that takes
// this folder for its package. The tests share the folder, which goes only after the last of them,
// while each gets a Player of its own. A loader never throws at its caller: it returns null or an
// empty list, and the Fault comes out of the next `wait`. The last test reads the real package
// instead and needs no folder.
class Layout : public testing::Test {
protected:
    // The stream is a temporary, closed at the end of the line, so the file is complete when a
    // loader opens it right after.
    static void write(const std::string& name, const std::string& bytes) { std::ofstream(folder + name) << bytes; }
    static inline const std::string folder = [] {
        // `mkdtemp` replaces the six X in place and so needs a buffer it may write to. A path of
        // its own for each run keeps two runs from sharing files.
        std::string made = std::filesystem::temp_directory_path() / "layoutXXXXXX";
        return std::string(mkdtemp(made.data())) + "/";
    }();
    static void TearDownTestSuite() { std::filesystem::remove_all(folder); }
    Player player{{.packageFolder = folder}};
};

TEST_F(Layout, EveryPropertyArrives) {
    // The values differ from what a widget would likely have anyway, so that a key which is not
    // read shows up. Some widgets leave out "touch" to show what they do by default.
    write("all", R"({"kind": "panel", "name": "all", "w": 720, "h": 1280, "touch": true, "clips": true, "children": [
        {"kind": "text", "name": "text", "x": 5, "y": 6, "w": 80, "h": 0, "text": "a", "font": "title.ttf",
         "fontSize": 36, "outline": 3, "colour": "FF8001", "alignX": 0, "alignY": 0.5, "tag": 7, "z": -1,
         "opacity": 200, "visible": false},
        {"kind": "list", "name": "list", "w": 100, "h": 100, "gap": 10, "touch": false, "children": [
            {"kind": "panel", "w": 100, "h": 60}, {"kind": "panel", "w": 100, "h": 60}]},
        {"kind": "scroll", "name": "strip", "w": 100, "h": 100, "sideways": true, "inner": [300, 100]},
        {"kind": "button", "name": "button", "w": 50, "h": 40, "nineSlice": true, "growsWhenPressed": true,
         "enabled": false, "scale": 0.5, "rotation": 90, "note": "n"},
        {"kind": "image", "name": "image", "flipX": true, "grey": true, "nineSlice": true},
        {"kind": "bar", "name": "bar", "w": 9, "h": 9, "percent": 40},
        {"kind": "slider", "name": "slider"}, {"kind": "field", "name": "field"},
        {"kind": "pages", "name": "pages", "w": 100, "h": 50, "children": [{"kind": "panel"}, {"kind": "panel"}]}]})");
    const Hold<Widget> all = loadLayout("all");
    // Stops the test here, since the lines below would go through a null pointer.
    ASSERT_TRUE(all);
    EXPECT_TRUE(all->touchable && as<Panel>(all)->clips);
    const auto& text = all->at<Text>("text");
    EXPECT_EQ(text.position, (Point{5, 6}));
    EXPECT_EQ(text.area, (Size{80, 0}));
    // Joined to check both in one line: the text "a" and the font "title.ttf".
    EXPECT_EQ(text.text() + text.font, "atitle.ttf");
    EXPECT_TRUE(text.fontSize == 36 && text.outline == 3 && text.alignX == 0 && text.alignY == 0.5f);
    // Two hex digits for each part: FF is 255, 80 is 128, 01 is 1.
    EXPECT_EQ(text.colour, (Colour{255, 128, 1}));
    EXPECT_TRUE(text.tag == 7 && text.z == -1 && text.opacity == 200 && !text.visible);
    // The list works out its inner height from its items: 60 + 10 + 60 = 130.
    EXPECT_EQ(all->at<ItemList>("list").innerSize().height, 130);
    // Switched off by the file. The strip below has no such key and can be touched, and so can the
    // button, although it is not enabled.
    EXPECT_FALSE(all->at("list").touchable);
    const auto& strip = all->at<ScrollArea>("strip");
    EXPECT_TRUE(strip.sideways && strip.touchable && strip.innerSize().width == 300);
    const auto& button = all->at<Button>("button");
    EXPECT_TRUE(button.nineSlice && button.growsWhenPressed && !button.enabled && button.touchable);
    EXPECT_TRUE(button.scale == Scale(0.5f) && button.rotation == 90 && button.note == "n");
    const auto& image = all->at<Image>("image");
    EXPECT_TRUE(image.flipX && image.grey && image.nineSlice);
    EXPECT_EQ(all->at<Bar>("bar").percent, 40);
    EXPECT_TRUE(all->find<TypeField>("field") && all->find<Slider>("slider"));
    // Pages stand side by side, each as wide as the view, so the second begins at 100.
    EXPECT_EQ(all->at("pages").children()[1]->position.x, 100);
    EXPECT_EQ(namesIn("all").front(), "all");
}

TEST_F(Layout, ABrokenOneIsNullAndAFault) {
    // The rows break at different depths: no file at all, text that ends too early, an unknown
    // kind in a child, a word where a number belongs, and a list where an object belongs. One bad
    // child makes the whole layout null.
    write("cut", R"({"kind": "panel", "children": [)");
    write("kind", R"({"kind": "panel", "children": [{"kind": "carpet"}]})");
    write("type", R"({"kind": "panel", "x": "left"})");
    write("list", "[]");
    for (const char* name : {"missing", "cut", "kind", "type", "list"}) {
        EXPECT_FALSE(loadLayout(name)) << name;
        // Each `wait` takes the Fault of its own row. Without it the next row could pass on the
        // Fault of the one before.
        EXPECT_THROW(player.wait(), Fault) << name;
    }
}

TEST_F(Layout, AMapGivesThePlacesOfAGroup) {
    // The text begins right after the bracket because an XML declaration must be the very first
    // thing in its file.
    write("map", R"(<?xml version="1.0"?><map><objectgroup name="ob1"><object x="1" y="2"/></objectgroup>
                    <objectgroup name="ob2"><object x="-3" y="4"/><object x="5"/></objectgroup></map>)");
    write("broken", "<map><objectgroup");
    // Only the places of the named group come, in the order of the file. The second object has no
    // y, which counts as 0.
    EXPECT_EQ(mapPlaces("map", "ob2"), (std::vector<Point>{{-3, 4}, {5, 0}}));
    EXPECT_TRUE(mapPlaces("map", "ob3").empty());
    EXPECT_TRUE(mapPlaces("broken", "ob1").empty());
    EXPECT_THROW(player.wait(), Fault);
}

TEST(Package, AllLayoutsCanBeRead) {
    Player player({.packageFolder = PACKAGE_FOLDER});
    int read = 0;
    for (const auto& file : std::filesystem::directory_iterator(std::string(PACKAGE_FOLDER) + "/ui")) {
        if (file.path().extension() != ".ExportJson") continue;
        const std::string name = "ui/" + file.path().filename().string();
        EXPECT_TRUE(loadLayout(name)) << name;
        // The loader returns before its faults are seen, so each file is waited for by itself and
        // a failure names the right one.
        EXPECT_NO_THROW(player.wait()) << name;
        ++read;
    }
    // With no file of this kind in the folder the loop would check nothing and the test would
    // pass.
    EXPECT_GT(read, 0);
}

}  // namespace
