// Sizes of texts, without a picture drawn. Han letters are as wide as the font is high.
#include "album.h"

using namespace engine;

TEST(Text, WrapsWhereAReaderWould) {
    constexpr float any = -1;
    const struct { const char* text; float width; Size written; } cases[] = {
        {"今天天气", 0, {80, 25}},
        {"", 0, {0, 25}},
        {"今天\n天气好", 0, {60, 50}},
        {"今天天气好", 60, {60, 50}},
        {"今天天气", 60, {40, 50}},                 // no letter stands alone in the last line...
        {"今天\n好", 60, {40, 50}},                  // ...but where the text says so
        {"今天天气好，走吧", 100, {80, 50}},       // the comma takes the letter before it along
        {"今天天 1234567", 100, {any, 50}},           // a number stays whole...
        {"今", 5, {20, 25}},                        // ...but there is no line without a letter
        {"今天   ", 40, {any, 25}},                  // spaces at the end need no line of their own
        {"\xff\xe4\xbb" "今", 0, {any, 25}},
    };
    Player player;
    for (const auto& one : cases) {
        auto& text = make<Text>(one.text, 20);
        text.area = {one.width, 0};
        EXPECT_EQ(one.written.width == any ? any : text.textSize().width, one.written.width) << one.text;
        EXPECT_EQ(text.textSize().height, one.written.height) << one.text;
        EXPECT_EQ(text.size().width, one.width > 0 ? one.width : text.textSize().width) << one.text;
    }
}

TEST(Text, ChangesCountAtOnce) {
    Player player;
    auto& text = make<Text>("今天", 20);
    EXPECT_EQ(text.size().width, 40);
    text.setText("今天天气");
    EXPECT_EQ(text.size().width, 80);
    text.fontSize = 40;
    EXPECT_EQ(text.size(), (Size{160, 50}));
    text.font = "missing.ttf";  // the default font stands in
    EXPECT_EQ(text.size(), (Size{160, 50}));
}

TEST(Text, LongTextsDoNotGrowTheMemoryForEver) {  // and what is shown stays right while others come and go
    Player player;
    auto& kept = make<Text>("今天", 20);
    for (int i = 0; i < 5000; ++i) {
        make<Text>(std::to_string(i), 20).size();
        ASSERT_EQ(kept.size().width, 40);
    }
}

TEST(Text, PictureFontOverlapsItsOutlines) {
    const Album album;
    album.plain("f.png", 44, 30, 0xff0000);
    album.write(
        "f.sheet",
        R"({"frames": {"one": {"x": 0, "y": 0, "w": 20, "h": 30}, "two": {"x": 22, "y": 0, "w": 22, "h": 28}}})");
    album.write("f.fnt", R"({"sheet": "f.sheet", "page": "f.png", "overlap": 7, "letters": {"1": "one", "2": "two"}})");
    Player player(of(album));
    EXPECT_EQ(make<Text>("12?1", 20, "f.fnt").size(), (Size{13 + 15 + 20, 30}));  // what the font lacks is left out
    auto& shown = onStage(make<Text>("12", 20, "f.fnt"), 100, 100);
    shown.colour = black;
    shown.opacity = 0;
    EXPECT_EQ(make<Text>("12", 20, "missing.fnt").size().width, 0);
    player.wait();
}
