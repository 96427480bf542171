// One hero's screen, what makes the hero grow, and what celebrates it.
#include "app/TableTypeUtil.h"
#include "screens/hero/UIHeroAscending.h"
#include "screens/hero/UIHeroAscendingOK.h"
#include "screens/hero/UIHeroDetails.h"
#include "screens/hero/UIHeroStarUpOK2.h"
#include "tests/screens/OwnGame.h"

namespace {

// The chip belongs to hero 1002, and the stone is what the next quality asks for.
constexpr int chip = 101002, stone = 104001;

// Gold is plentiful here, so it is never what is missing unless a test takes it away. All tests
// look at hero 1002; 1001 is there as the other one.
class Heroes : public OwnGame {
protected:
    Heroes() {
        own({{1001, 100}, {1002, 100}});
        account().m_gold = 1'000'000;
    }
    // Item and template share one number, so a test can look up an item by its template. Whoever
    // is not named as a wearer leaves the item free.
    void bag(const std::map<int, int>& counts, const std::map<int, int>& wearers = {}) {
        Cmd::ItemList list;
        for (const auto& [id, count] : counts) {
            Cmd::Item& item = *list.add_list();
            item.set_id(id);
            item.set_tid(id);
            item.set_num(count);
            if (const auto worn = wearers.find(id); worn != wearers.end()) item.set_htid(worn->second);
        }
        account().initItemList(list);
    }
    // Hands out the account's own record and not a copy, so that what a test writes is what the
    // screens read.
    static AccountHero_ST& hero() { return account().getHeroDataWithStringID(1002); }
    UIHeroDetails& open() { return show(UIHeroDetails::create(1002)); }
    // Empty when no message is shown, which lets a case expect silence.
    std::string toast() { return player.sees("Label_txt") ? player.reads("Label_txt") : ""; }
};

TEST_F(Heroes, TrainingTakesNoMoreThanTheNextLevelNeeds) {
    // The test stores its own worths, so the sums below don't depend on the values in the game's
    // tables.
    const int worth[] = {30, 100, 500};
    for (int i = 0; i < 3; ++i) {
        auto item = tables().getConfigtab_item_base_sysDataST(100101 + i);
        item.item_use_effect = worth[i];
        tables().item_base_sys.store(item);
    }
    // Smaller items go first and the last one may overshoot: 4 * 30 = 120 for a need of 100. With
    // 500 needed, ten small ones give 300 and two of 100 fill the rest. If the bag holds too
    // little, everything is taken. With nothing left to gain, as at 100 of 100, one item is still
    // asked for.
    const struct { int need, exp; std::map<int, int> bag; std::string taken; } cases[] = {
        {100, 0, {{100101, 10}}, "100101x4 "},
        {100, 90, {{100101, 10}}, "100101x1 "},
        {100, 100, {{100102, 10}}, "100102x1 "},
        {150, 0, {{100102, 5}}, "100102x2 "},
        {500, 0, {{100101, 2}, {100102, 1}}, "100101x2 100102x1 "},
        {500, 0, {{100101, 10}, {100102, 5}}, "100101x10 100102x2 "},
        {700, 0, {{100101, 1}, {100102, 1}, {100103, 9}}, "100101x1 100102x1 100103x2 "},
        {100, 0, {}, ""}};
    for (const auto& [need, exp, items, taken] : cases) {
        // The row of a level is 8499 + level, so level 1 is found at 8500.
        auto level = tables().getConfigtab_city_expDataST(8499 + hero().m_level);
        level.hero_up_grade = need;
        tables().city_exp.store(level);
        bag(items);
        hero().m_exp = exp;
        std::string asked;
        const auto request = UIHeroDetails::trainingFor(hero());
        for (const Cmd::SimpleItem& item : request.list()) asked += formatted("%dx%d ", item.tid(), item.num());
        EXPECT_EQ(asked, taken) << need << " - " << exp;
    }
}

TEST_F(Heroes, AStarNeedsTheChipsOfItsStep) {
    // Each star has its own price in chips: 20, then 50, and 150 for the fourth. The bar stops at
    // 100 percent for 25 of 20. After star 4 the need and the gold are 0, the bar is full and the
    // button is shut.
    const struct { int star, chips; const char* count; int percent, gold; bool open; } cases[] = {
        {0, 25, "25/20", 100, 1000, true}, {0, 5, "5/20", 25, 1000, true}, {3, 75, "75/150", 50, 60000, true},
        {4, 75, "75/0", 100, 0, false}, {1, 0, "0/50", 0, 5000, true}};
    // Puts one chip in the bag so that there is a record whose count the loop can overwrite.
    bag({{chip, 1}});
    UIHeroDetails& screen = open();
    for (const auto& [star, chips, count, percent, gold, isOpen] : cases) {
        SCOPED_TRACE(star);
        hero().m_star = star;
        account().getItemDataWithIntID(chip).m_count = chips;
        screen.refreshUI();
        EXPECT_EQ(player.reads("txt_spcount"), count);
        EXPECT_EQ(int(player.sees("loadbar")->percent), percent);
        EXPECT_EQ(screen.m_starUpGold, gold);
        EXPECT_EQ(player.sees("Button_sx")->enabled, isOpen);
        EXPECT_EQ(player.sees("Button_sx")->grey, !isOpen);
        EXPECT_EQ(player.sees("image_star1") != nullptr, star >= 1);
    }
    // The last row has left the hero at star 1 with no chips, so the button is open but the press
    // ends in a message.
    player.press("Button_sx");
    EXPECT_EQ(toast(), words(10160));
}

TEST_F(Heroes, WhatIsMissingForTheNextQualityIsSaid) {
    // The limits are level 3, 2 stones and 500 gold, and the rows go just below one of them at a
    // time. Missing gold opens a window, while missing stones or levels are only told in a
    // message, which leaves opens null.
    const struct {
        const char* what;
        int quality, level, stones, gold;
        std::string said;
        const char* opens;
    } cases[] = {
        {"everything is there", 0, 3, 28888, 500, "", "button2"},
        {"gold", 0, 3, 2, 499, "", "text_middle"},
        {"materials", 0, 3, 1, 500, words(10158), nullptr},
        {"level", 0, 2, 2, 500, words(10158) + words(10159), nullptr},
        {"the last quality", 13, 60, 9, 500, words(10157), nullptr}};
    for (const auto& [what, quality, level, stones, gold, said, opens] : cases) {
        SCOPED_TRACE(what);
        hero().m_quality = quality;
        hero().m_level = level;
        bag({{stone, stones}});
        account().m_gold = gold;
        UIHeroDetails& screen = open();
        // The counts are compared only in the rows that lead to a window; the first has 28888
        // stones, the number most likely to break into two lines.
        if (opens) {
            EXPECT_EQ(player.sees("txt_heave")->size().height, player.sees("txt_need")->size().height) << "stands in one line";
        }
        player.press("Button_sj");
        EXPECT_EQ(toast(), said);
        EXPECT_TRUE(!opens || player.sees(opens));
        screen.close();
    }
}

TEST_F(Heroes, AQuestionThatComesBackAsksForTheHeroOnScreen) {
    const auto comeBack = [&] {
        // Built the way a window is restored from saved words, with no hero given, so it has to
        // ask the open hero screen. The link shows later that the window is really gone.
        const Link<BaseUILayer> question = show(UIHeroAscending::createFromManger(dataOf({"UIHeroDetails", std::to_string(1)})));
        const auto parts = question->child<Widget>("HeroAscending")->children();
        // The line with the price is what tells a real question from an empty window.
        const bool asks = std::ranges::any_of(parts, [](Node* part) { return as<MixedLine>(part) != nullptr; });
        player.press("button2");
        EXPECT_FALSE(question);
        return asks;
    };
    EXPECT_FALSE(comeBack()) << "nobody is on screen";
    open();
    // Now there is a hero screen to ask, so the line must be there.
    EXPECT_TRUE(comeBack());
}

TEST_F(Heroes, TheNameStaysInTheMiddleOfItsPlate) {
    hero().m_quality = 2;
    UIHeroDetails& screen = open();
    const Widget& name = *player.sees("txt_name");
    const float middle = player.sees("mingzi_01")->worldBox().centre().x;
    // The second round comes after a refresh, which must neither add another suffix nor push the
    // name aside.
    for (int i = 0; i < 2; ++i) {
        const Widget* const suffix = player.sees("HeroQuaAdd");
        ASSERT_TRUE(suffix);
        EXPECT_EQ(suffix->text(), "+1");
        // Name and suffix are centred together: the middle lies halfway between the left edge of
        // the name and the right edge of the suffix.
        EXPECT_NEAR((name.worldBox().x + suffix->worldBox().x + suffix->worldBox().width) / 2, middle, 2);
        screen.refreshUI();
    }
    // Quality 2 is written as +1, and quality 1 has no suffix, so the name alone must move back to
    // the middle.
    hero().m_quality = 1;
    screen.refreshUI();
    EXPECT_FALSE(player.sees("HeroQuaAdd"));
    EXPECT_NEAR(name.worldBox().centre().x, middle, 1);
}

TEST_F(Heroes, ATappedHeroSpeaksThenShowsItsSkills) {
    UIHeroDetails& screen = open();
    Figure* figure = nullptr;
    for (Node* part : screen.child<Widget>("HeroDetails")->children())
        if (auto* found = as<Figure>(part)) figure = found;
    ASSERT_TRUE(figure);
    std::string ends;
    // The old handler is copied into the new one before it is replaced, and each event is passed
    // on to it. Without that the figure would no longer go from one movement to the next as the
    // screen wants.
    figure->onEvent = [&ends, act = figure->onEvent](const Figure::Event& event) {
        if (event.name.ends_with("End")) ends += event.name + " ";
        act(event);
    };
    const auto tap = [&](float seconds) {
        // Aims a little above the figure's origin, to touch the body.
        player.touch(figure->toWorld({0, 60}));
        player.lift();
        player.wait(seconds);
    };
    // Whatever was heard while the screen opened must not count as the hero's voice.
    player.sounds.clear();
    tap(3);
    EXPECT_EQ(player.sounds.size(), 1);
    EXPECT_EQ(ends, "") << "it only speaks";
    tap(0.2f);
    tap(0.2f);                     // too early
    screen.refreshUI();            // news from the server in the middle of a skill
    player.wait(2.9f);
    tap(1);                        // just before the hero would begin anew
    tap(1);
    EXPECT_EQ(ends, "playEnd magic01End attackEnd attackEnd ");
}

TEST_F(Heroes, AnEmptyPlaceTellsOfSomethingToWear) {
    // Place 0 is filled by the hero's own piece, and place 1 has a free one waiting. For place 2
    // there is only 300003, which hero 1001 wears, so no sign may invite to it.
    bag({{300001, 1}, {300002, 1}, {300011, 1}, {300003, 1}}, {{300003, 1001}, {300001, 1002}});
    open();
    const auto slot = [&](int i) { return player.sees("panel_equip_" + std::to_string(i)); };
    EXPECT_TRUE(slot(0)->at("Image_cbg").visible) << "worn";
    EXPECT_FALSE(slot(0)->at("image_add").visible);
    EXPECT_TRUE(slot(1)->at("image_add").visible) << "nobody wears it";
    EXPECT_FALSE(slot(1)->at("Image_cbg").visible);
    EXPECT_FALSE(slot(2)->at("image_add").visible) << "another hero wears it";
}

TEST_F(Heroes, ANewQualityListsWhatItAdds) {
    hero().m_quality = 3;
    // The key is made of the hero and the quality: 1000000 + 1002 * 100 + 3 = 1100203.
    auto row = tables().getConfigtab_card_quality_sysDataST(1000000 + 100200 + 3);
    // Nine entries are more than fit: seven lines are shown, three of them in the right column. An
    // empty text must give no line.
    const struct { const char* text; int lines, right; } cases[] = {
        {"3;5;7|9", 3, 0}, {"1;2;3;4;5;6;7;8;9", 7, 3}, {"", 0, 0}};
    for (const auto& [text, lines, right] : cases) {
        SCOPED_TRACE(text);
        row.puality_addtion = text;
        tables().card_quality_sys.store(row);
        UIHeroStarUpOK2& screen = show(UIHeroStarUpOK2::create(1002, 100));
        int shown[2] = {};
        // All lines of a column have the same name, txt_name3 on the left and txt_name4 on the
        // right, so the visible ones are counted.
        for (Node* part : screen.child<Widget>("HeroAscendingOK1")->children())
            for (int i : {0, 1}) shown[i] += part->visible && part->name == formatted("txt_name%d", 3 + i);
        EXPECT_EQ(shown[0] + shown[1], lines);
        EXPECT_EQ(shown[1], right);
        screen.close();
    }
}

TEST_F(Heroes, AnAdvancedPieceShowsItsValuesBeforeAndNow) {
    // The attribute list names the columns to show, and a column holds the base value and the
    // growth per level.
    const auto change = [](int id, const char* attributes, const char* attack) {
        auto row = tables().getConfigtab_equipbase_sysDataST(id);
        row.equip_attribute = attributes;
        row.equip_4 = attack;
        row.equip_8 = "10,4";
        tables().equipbase_sys.store(row);
    };
    change(300001, "4", "100,5.5");
    change(300101, "4", "150,8");
    bag({{300101, 1}});
    // Both values are worked out with the level of the piece now owned: 100 + 5.5 * 10 = 155
    // before and 150 + 8 * 10 = 230 after.
    account().getItemDataWithIntID(300101).m_level = 10;
    UIHeroAscendingOK& one = show(UIHeroAscendingOK::create(300001, 300101));
    EXPECT_EQ(player.reads("txt_val0"), "155");
    EXPECT_EQ(player.reads("txt_val00"), "230");
    // The first window must be gone, or the texts read below could be its own.
    one.close();

    change(300101, "4;8", "150,2.5");
    account().getItemDataWithIntID(300101).m_level = 3;
    show(UIHeroAscendingOK::create(300001, 300101));
    EXPECT_EQ(player.reads("txt_val0"), "+10");
    EXPECT_EQ(player.reads("txt_val1"), "+16");
}

}  // namespace
