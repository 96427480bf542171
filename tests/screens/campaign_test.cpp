// World map, stages, tips and the two ends of a battle.
#include "battle/scene/UICopyLose.h"
#include "battle/scene/UICopyWin.h"
#include "screens/pve/UICopyMain.h"
#include "screens/pve/UIshijieditu1.h"
#include "state/LineUpData.h"
#include "tests/screens/OwnGame.h"
#include "ui/NewHandManger.h"
#include "ui/UIItemTps.h"

#include <algorithm>

namespace {

class Campaign : public OwnGame {
protected:
    Campaign() { Pictures::addSheet("plist/itemIconPlist.plist"); }
    // Wins every stage up to this one with three stars and forgets earlier victories, so that
    // loops can call it again. With stage 0 the chapter itself stays untouched: winTo(1, 0) wins
    // nothing.
    void winTo(int chapter, int stage) {
        account().m_copyData.clear();
        // Ids are 400000 + chapter * 100 + stage, so winTo(2, 12) ends at 400212. The numbers
        // between chapters, 400113 to 400200, are passed over by the check on the last two digits.
        for (int id = 400101; id <= 400000 + chapter * 100 + stage; ++id)
            if (id % 100 >= 1 && id % 100 <= 12) won(id, 3);
    }
    static std::string nameOf(int stage) { return tables().getConfigtab_checkpoints_sysDataST(stage).checkpoint_name; }
    // Stage 0 asks for no particular stage and leaves the choice to the screen.
    UICopyMain& openStages(int type, int chapter, int stage = 0) {
        UICopyMain* const stages = UICopyMain::create(type, chapter, stage);
        stages->UpdateHeroInfos(LineUpMode::Chapters);
        return show(stages);
    }
};

TEST_F(Campaign, TheMapIsOpenAsFarAsThePlayerHasCome) {
    // `open` is the last chapter that can be touched, `mark` the one with the sign. A finished
    // chapter opens the next, so 2-12 gives 3, but 8-12 stays at 8. Victories in chapter 9 do open
    // it, and the map then starts on its second page.
    const struct { int chapter, stage, open, mark, page; } cases[] = {
        {1, 0, 1, 1, 0}, {3, 5, 3, 3, 0}, {2, 12, 3, 3, 0}, {3, 12, 4, 4, 0}, {8, 5, 8, 8, 0}, {8, 12, 8, 8, 0}, {9, 5, 9, 9, 1}};
    for (const auto& [chapter, stage, open, mark, page] : cases) {
        SCOPED_TRACE(formatted("%d-%d", chapter, stage));
        winTo(chapter, stage);
        won(406801, 3);  // special copies do not count
        UIshijieditu1& map = show(UIshijieditu1::create());
        Widget& layout = *map.child<Widget>("shijieditu1");
        EXPECT_EQ(layout.at<Pages>("PageView_1").present(), page);
        for (int i = 1; i <= 16; ++i) {
            Widget* const button = layout.find("Button_" + std::to_string(i));
            if (!button) continue;
            EXPECT_EQ(button->touchable, i <= open) << i;
            EXPECT_EQ(button->at("Image_26").visible, i == mark) << i;
        }
        map.close();
    }
}

TEST_F(Campaign, AChapterOpensAtItsLevel) {
    winTo(1, 12);
    // The first stage of chapter 2 sets the level for the whole chapter. Chapter 1 is finished, so
    // the missing level is all that holds the player back, and one level more lets the same press
    // through.
    account().m_level = tables().getConfigtab_checkpoints_sysDataST(400201).level_demand - 1;
    show(UIshijieditu1::create());
    player.press("Button_2");
    EXPECT_FALSE(player.sees("ScrollView_26"));
    ++account().m_level;
    player.press("Button_2");
    EXPECT_EQ(player.reads("Label_02"), tables().getConfigtab_checkpoints_sysDataST(400201).chapter_name);
}

// The last victory of a chapter leads to the map, every other one back to the stages.
TEST_F(Campaign, WhoWasBeatenSpeaksWhereThePlayerComesBack) {
    // 400312 splits into chapter 3 and stage 12, 400406 into chapter 4 and stage 6.
    for (const int won : {400312, 400406}) {
        SCOPED_TRACE(won);
        winTo(won / 100 % 100, won % 100);
        // Prepared before the screen is shown, which then has to bring up the dialog by itself.
        NewHandManger::sharedNewHandManger()->CheckOpenStoryDialog(won, 1);
        if (won % 100 == 12) show(UIshijieditu1::create());
        else openStages(UICopyMain::Chapter, won / 100 % 100);
        int lines = 0;
        // Each touch moves the dialog on by one step; the loop ends when its text is gone.
        for (player.wait(1); player.sees("text_story"); player.wait(1)) {
            ++lines;
            player.touch({360, 400});
            player.lift();
        }
        EXPECT_GT(lines, 2);
    }
}

TEST_F(Campaign, StagesOpenOneAfterTheOther) {
    // Four victories open five stages, and twelve open no thirteenth. A wanted stage is chosen if
    // it exists, while 400199 does not and falls back to the first. In the last case stage 8 is
    // won without 5 to 7: six are open, yet the choice stays at 5.
    const struct { int won, wanted, open, chosen, later = 0; } cases[] = {
        {0, 0, 1, 1}, {4, 0, 5, 5}, {12, 0, 12, 12}, {4, 400103, 5, 3}, {4, 400199, 5, 1}, {4, 0, 6, 5, 400108 /* won, too */}};
    for (const auto& [count, wanted, open, chosen, later] : cases) {
        SCOPED_TRACE(formatted("%d won, %d wanted", count, wanted));
        winTo(1, count);
        if (later) won(later, 1);
        UICopyMain& stages = openStages(UICopyMain::Chapter, 1, wanted);
        EXPECT_EQ(player.reads("Label_03_1"), nameOf(400100 + chosen));
        const auto items = stages.child<Widget>("CopyMain")->at("ScrollView_26").children();
        EXPECT_EQ(items.size(), 12);
        // Image_43 lies over the stages that are still closed.
        const auto isOpen = [](Node* item) { return !as<Widget>(item)->at("Image_43").visible; };
        EXPECT_EQ(std::ranges::count_if(items, isOpen), open);
        stages.close();
    }
}

TEST_F(Campaign, ASpecialCopySharesItsTries) {
    // Just enough for the second stage, so the third stays out of reach.
    account().m_level = tables().getConfigtab_checkpoints_sysDataST(406902).level_demand;
    // The one try is noted for the first stage alone, yet the texts of the others must show it
    // too.
    won(406901, 3, 1);
    won(406902, 1);
    openStages(UICopyMain::Training, 1);
    EXPECT_EQ(player.reads("Label_01_2"), words(10049) + "1/2") << "of the third stage";
    player.press("Button_58_0", 1);
    EXPECT_EQ(player.reads("Label_01_2"), words(10049) + "1/2");
    player.press("Button_58_0", 2);
    // The refused press leaves the second stage chosen.
    EXPECT_EQ(player.reads("Label_03_1"), nameOf(406902)) << "the third asks for a higher level";
}

TEST_F(Campaign, TheArrowsChooseAmongTheSavedLineUps) {
    own({{1001, 1}, {1002, 1}});
    mainTeam({"1001", "0", "0", "0", "0"});
    const auto arrows = [&] {
        return std::pair(player.sees("Button_camp_left")->enabled, player.sees("Button_camp_right")->enabled);
    };
    UICopyMain& first = openStages(UICopyMain::Chapter, 1);
    // With a single line-up there is nothing to move to on either side.
    EXPECT_EQ(arrows(), std::pair(false, false));
    EXPECT_EQ(LineUpData::read(0)->heroIds[0], "1001") << "made from the main team";
    EXPECT_TRUE(player.sees("camp01")->at("Image_icon").visible);
    EXPECT_FALSE(player.sees("camp02")->at("Image_icon").visible);
    first.close();

    // Slot 0 is still there from the first screen and slot 3 is left out on purpose. Hero 1002
    // stands in the second place, which tells these line-ups from the first.
    for (int slot : {1, 2, 4}) LineUpData{"", {"0", "1002", "0", "0", "0"}, slot}.Save();
    // The setting holds 100 plus the slot, so this is slot 1, with 0 on its left and 2 on its
    // right.
    Settings::setNumber("rw06", 101);
    openStages(UICopyMain::Chapter, 1);
    EXPECT_EQ(arrows(), std::pair(true, true));
    player.press("Button_camp_right");
    EXPECT_EQ(arrows(), std::pair(true, false)) << "103 is missing, so 104 is never reached";
    EXPECT_EQ(Settings::number("rw06"), 102);
    EXPECT_TRUE(player.sees("camp02")->at("Image_icon").visible);

    // What the editor changes shows at once, and other modes keep their choice.
    player.press("Button_58");
    player.press("0");
    player.press("Button_back");
    // Line-up 0 is chosen now: nothing lies to its left, and slot 1 to its right.
    EXPECT_EQ(arrows(), std::pair(false, true));
}

TEST_F(Campaign, ATipCountsWhatNobodyWears) {
    Cmd::ItemList items;
    const auto add = [&](int id, int tid, int count, int wearer) {
        Cmd::Item& item = *items.add_list();
        item.set_id(id);
        item.set_tid(tid);
        item.set_num(count);
        item.set_htid(wearer);
    };
    // Two stacks of one kind, 5 and 7, must show as 12. Of the two pieces 300001 one is worn by
    // hero 1001, so 1 is left.
    add(1, 100101, 5, 0);
    add(2, 100101, 7, 0);
    add(3, 300001, 1, 1001);
    add(4, 300001, 1, 0);
    account().initItemList(items);
    account().m_gold = 1234;
    // Ids from 300000 on have their price in the equipment table, those below in the item table.
    const auto price = [](int id) {
        return std::to_string(id < 300000 ? tables().getConfigtab_item_base_sysDataST(id).sell_gold_price
                                          : tables().getConfigtab_equipbase_sysDataST(id).equip_sell_price);
    };
    // A "-" stands for a text that is not shown. 100110 counts the account's gold, 1234, and has
    // no price; 100217 is not owned and still shows 0 and its price.
    const struct { int id; std::string count, price; } cases[] = {
        {100101, "12", price(100101)}, {300001, "1", price(300001)}, {100110, "1234", "-"},
        {100217, "0", price(100217)}, {1002, "-", "-"}, {201002, "-", "-"}};
    for (const auto& [id, count, cost] : cases) {
        SCOPED_TRACE(id);
        UIItemTps& tip = show(UIItemTps::create(id));
        const auto shown = [&](const char* text) { return player.sees(text) ? player.reads(text) : "-"; };
        EXPECT_EQ(shown("text1_val1"), count);
        EXPECT_EQ(shown("text1_val2"), cost);
        EXPECT_NE(shown("text_name"), "-");
        tip.leave();
    }
}

TEST_F(Campaign, AFingerOnADropShowsItsTip) {
    openStages(UICopyMain::Chapter, 1);
    // atoi stops at the first character that is no digit, which leaves the first drop of the list.
    const int drop = std::atoi(tables().getConfigtab_checkpoints_sysDataST(400101).drop_show.c_str());
    player.touch("good", drop);
    EXPECT_EQ(player.reads("text_name"), tables().getConfigtab_item_base_sysDataST(drop).item_name);
    player.lift();
    // The tip lasts no longer than the touch.
    EXPECT_FALSE(player.sees("text_name"));
}

TEST_F(Campaign, ATipStandsBesideWhatIsTouched) {
    // Mode 2 puts the tip 316 above the touch, 500 to 816 and 960 to 1276, but at 980 it is only
    // 40 above. Mode 1 puts it 40 below at 400 and above at 300. A touch at x = 700 gives 388 in
    // either mode that is tried.
    const struct { Point touched; int mode; Point place; } cases[] = {
        {{50, 500}, 2, {50, 816}}, {{250, 500}, 2, {130, 816}}, {{350, 980}, 2, {150, 1020}},
        {{700, 960}, 2, {388, 1276}}, {{250, 400}, 1, {130, 360}}, {{250, 300}, 1, {130, 536}},
        {{40, 300}, 1, {40, 398}}, {{700, 1200}, 3, {388, 1516}}};
    for (const auto& [touched, mode, place] : cases) {
        UIItemTps& tip = show(UIItemTps::create(100101));
        tip.initUIWithWorldPoint(touched, 80, mode);
        EXPECT_EQ(tip.position.x, place.x) << touched.x;
        EXPECT_EQ(tip.position.y, place.y) << touched.y;
        Widget* const arrow = player.sees("Image_3");
        EXPECT_EQ(arrow != nullptr, touched.x > 50);
        // The arrow must stand exactly over the touched point, even where the tip itself is
        // shifted. Without an arrow the value is compared with itself.
        EXPECT_EQ(arrow ? arrow->worldPosition().x : touched.x, touched.x);
        tip.leave();
    }
}

TEST_F(Campaign, AVictoryCountsUpWhatWasWon) {
    const int whole = tables().getConfigtab_city_expDataST(8503).hero_up_grade;
    CopyWinData_ST& win = account().m_copyWin;
    win.m_tub = 5;
    win.m_gold = 7;
    win.m_appraise = 2;
    // The third number is the level reached and the seventh the level before. The first hero
    // climbs from 3 to 5, the second gains experience but stays at 3.
    win.m_changedHeroes = {{1001, 1001, 5, whole, 1, 0, 3, 0}, {1002, 1002, 3, whole / 2, 1, 0, 3, whole / 4}};
    win.m_changedHeroes.resize(7, win.m_changedHeroes[1]);  // more than a team
    for (int i = 0; i < 7; ++i) win.m_resultItems.push_back({i, 100101, 1, 0, 0});
    UICopyWin& screen = show(UICopyWin::create(UICopyWin::Level));
    // Long enough for the counting to reach its end; the texts below are final values.
    player.wait(6);

    EXPECT_EQ(player.reads("text1"), "5");
    EXPECT_EQ(player.reads("text2"), "7");
    // An appraisal of 2 lights two of the three pictures.
    EXPECT_TRUE(player.sees("Image_24") && player.sees("Image_25") && !player.sees("Image_26"));
    Widget& layout = *screen.child<Widget>("CopyWin");
    EXPECT_EQ(layout.at("ScrollView").children().size(), 7);
    const auto heroes = layout.at("Panel_team").children();
    // Seven heroes were given, but a team has five places; the seven items above are all listed.
    ASSERT_EQ(heroes.size(), 5);
    std::string levels;
    for (Node* hero : heroes)
        for (Node* part : hero->children())
            if (auto* text = as<Text>(part)) levels += text->text() + " ";
    EXPECT_EQ(levels, "LV5 LV3 LV3 LV3 LV3 ");
    // One sound for each level gained, 3 to 4 and 4 to 5, and none for the other heroes.
    EXPECT_EQ(std::ranges::count(player.sounds, "sound/skillsound/level_up.mp3"), 2);
}

TEST_F(Campaign, EveryEndOfABattleLeadsBackOnce) {
    // Functions rather than finished screens, so that each is created when its turn comes. The
    // return type is spelled out because the lambdas create different classes.
    const struct { BaseUILayer* (*create)(); const char* button; } ends[] = {
        {[]() -> BaseUILayer* { return UICopyWin::create(UICopyWin::Duel); }, "button2"},
        {[]() -> BaseUILayer* { return UICopyLose::create(1); }, "button2"},
        {[]() -> BaseUILayer* { return UICopyLose::create(2); }, "Button_140_0"},
        {[]() -> BaseUILayer* { return UICopyLose::create(1); }, "Button_140_3"}};
    for (const auto& [create, button] : ends) {
        SCOPED_TRACE(button);
        show(create());
        player.press(button);
        player.wait(0.5f);
        EXPECT_EQ(Stage::scene()->tag, SceneMainCity);
        // Every button leads to the city, and Button_140_3 opens the editor there as well. The
        // std::string makes this a comparison of text, not of pointers.
        EXPECT_EQ(player.sees("Btn_onekey") != nullptr, std::string(button) == "Button_140_3") << "the line-up editor";
        // Clears the city away, so that the next end has to bring it back itself.
        Stage::show(make<Scene>());
        player.wait(0.1f);
    }
}

}  // namespace
