// The chat and the friends: what a message shows, how much may be written, and who waits for an answer.
#include "config/rules/Talk.h"
#include "screens/social/UIChatscreen.h"
#include "screens/social/UIGoodfriend.h"
#include "tests/screens/OwnGame.h"

namespace {

class Social : public OwnGame {
protected:
    // Joins the runs with a bar and puts a picture's number in brackets, so "hello@5@you" comes
    // out as "hello|[5]|you" and a case can check order and kind in one string.
    static std::string shownBy(const std::string& text) {  // words, and the pictures by their number
        std::string all;
        for (const RichTextDat_ST& run : UIChatscreen::getRichDatasDataByText(text))
            all += (all.empty() ? "" : "|") + (run.kind == RichTextDat_ST::Words ? run.text : "[" + run.node->note + "]");
        return all;
    }
    static void apply(std::initializer_list<const char*> uids) {
        Cmd::Simple_RoleList list;
        for (const char* uid : uids) list.add_list()->set_uid(uid);
        QvCommon::SetFiendApllyStringToFile(list.SerializeAsString());
    }
    // The uids are joined without a separator, so a test should use uids of one letter: "a" and
    // "c" give "ac".
    static std::string applicants() {
        Cmd::Simple_RoleList list;
        list.ParseFromString(QvCommon::GetFiendApllyStringFromFile());
        std::string all;
        for (const Cmd::Simple_Role& one : list.list()) all += one.uid();
        return all;
    }
};

TEST_F(Social, FacesStandAmongTheWords) {
    // 61 still gives a picture, while 62 stays as words without its signs. Leading zeros fall
    // away, so 007 is picture 7. A number too long for an integer must stay words too. The closing
    // sign may be missing, as in "@5", and a sign with no number beside it merely splits the
    // words.
    const std::pair<const char*, const char*> cases[] = {
        {"hello@5@you", "hello|[5]|you"}, {"@62@", "62"}, {"@007@", "[7]"}, {"@000@", "[0]"}, {"a@b", "a|b"}, {"@5", "[5]"},
        {"@@@", ""}, {"@61@@20@", "[61]|[20]"}, {"@99999999999999999999@", "99999999999999999999"}};
    for (const auto& [text, shown] : cases) EXPECT_EQ(shownBy(text), shown) << text;
}

TEST_F(Social, ACharacterCountsWhole) {
    // A plain letter counts one, and a Chinese character of three bytes or a face of four counts
    // two. Broken text must not stop the count: the two stray bytes between a and z add two, which
    // makes 4, and a character cut after two bytes gives 2.
    const std::pair<const char*, int> cases[] = {{"ab", 2}, {"好a", 3}, {"\xf0\x9f\x98\x80", 2}, {"a\x80\x80z", 4}, {"\xe5\xa5", 2}};
    for (const auto& [text, units] : cases) EXPECT_EQ(rules::unitsOf(text), units) << text;
}

TEST_F(Social, WhatIsWrittenIsCountedAndStaysUntilItWasSent) {
    account().setChatData({{}}, 1);
    UIChatscreen& chat = show(UIChatscreen::create());
    player.press("TextField_41");
    player.type("好的");
    // Two Chinese characters take 2 × 2 = 4 of the 144 units.
    EXPECT_EQ(player.reads("Label_10"), "140/144");
    player.type(std::string(150, 'a'));
    // Now 4 + 150 = 154 units are written, ten too many. The display stops at 0 instead of going
    // negative, and the text itself is not cut, as the next check shows.
    EXPECT_EQ(player.reads("Label_10"), "0/144");
    player.press("Button_19");
    player.press("Image_22", 5);
    EXPECT_EQ(player.reads("TextField_41"), "好的" + std::string(150, 'a')) << "no room for a face";
    // Number 20 is no face here: it takes away the last character, and it has to work even when
    // the text is over the limit.
    player.press("Image_22", 20);
    EXPECT_EQ(player.reads("TextField_41"), "好的" + std::string(149, 'a'));

    const std::string written = player.reads("TextField_41");
    chat.onWidgetTouchEnd(*player.sees("Button_18"));  // there is no connection
    EXPECT_EQ(player.reads("TextField_41"), written);
}

TEST_F(Social, TheNewestMessageStandsAtTheTopAndNoneOverlap) {
    std::vector<Cmd::TalkBroad> talk(3);
    // The texts are 1, 71 and 141 letters long, so the rows cannot pass by all having one height.
    // The uid tells later which message a row shows.
    for (int i = 0; i < 3; ++i) talk[size_t(i)].set_uid(std::to_string(i)), talk[size_t(i)].set_text(std::string(size_t(1 + 70 * i), 'W'));
    account().setChatData(talk, 1);
    show(UIChatscreen::create());
    // Heights grow upwards. Each bubble's upper edge may at most touch the lower edge of the
    // bubble before it, and the huge start value lets the first one pass.
    float top = 1e9f;
    const auto rows = player.sees("_scrollview_world")->children();
    ASSERT_EQ(rows.size(), 3u);
    for (int i = 2; const auto& row : rows) {
        EXPECT_EQ(as<Widget>(row.get())->at("Button_head").note, std::to_string(i--));
        const Box bubble = as<Widget>(row.get())->at("dialog").worldBox();
        EXPECT_LE(bubble.y + bubble.height, top);
        top = bubble.y;
    }
}

TEST_F(Social, ARefusedApplicationGoesAndTheOthersStay) {
    apply({"a", "b", "c"});
    show(UIChatscreen::create());
    EXPECT_TRUE(player.sees("red_01"));
    UIGoodfriend& friends = show(UIGoodfriend::create());
    // A bare widget is enough, because the screen tells the button by its name and the applicant
    // by its note.
    Widget& refuse = make<Widget>();
    refuse.name = "Button_87";
    // The steps share one list and depend on their order: abc loses b, stays ac for the unknown x,
    // then loses c and at last a.
    for (const auto& [uid, left] : {std::pair("b", "ac"), {"x", "ac"}, {"c", "a"}, {"a", ""}}) {
        refuse.note = uid;
        friends.onWidgetTouchEnd(refuse);
        EXPECT_EQ(applicants(), left);
    }
    // A list without entries serialises to no bytes, so the stored text itself must be empty here,
    // not merely name nobody.
    EXPECT_EQ(QvCommon::GetFiendApllyStringFromFile(), "");
    friends.close();
    EXPECT_FALSE(player.sees("red_01"));
}

TEST_F(Social, AnApplicationIsKeptUntilTheServerWasTold) {
    apply({"a", "b"});
    UIGoodfriend& friends = show(UIGoodfriend::create());
    Widget& agree = make<Widget>();
    agree.name = "Button_86";
    agree.note = "a";
    friends.onWidgetTouchEnd(agree);
    // No server has confirmed the agreement, so a must still be stored. A refusal, in contrast, is
    // taken out at once.
    EXPECT_EQ(applicants(), "ab");
}

}  // namespace
