/*
 * Checks the bag, the sale and the hall of heroes by filling the account and reading what the
 * screens list. Stacks and single pieces get their ids in different ways, and the sale and the
 * marks rely on those ids. Lists are judged by how many cells they have or by the names of their
 * rows, since the order in the hall is part of what is checked.
 */
#include "screens/items/UIListSell.h"
#include "screens/items/UIWarehouse.h"
#include "screens/lineup/UiHeroSet.h"
#include "tests/screens/OwnGame.h"

namespace {

class Belongings : public OwnGame {
protected:
    struct Thing { int id, count; };
    void have(const std::vector<Thing>& things) {
        Cmd::ItemList list;
        for (int piece = 1; const Thing& thing : things) {
            Cmd::Item& item = *list.add_list();
            item.set_tid(thing.id);
            // Stacks use their template as id; pieces from 300000 on are numbered from 1, so that
            // many of the same kind stay apart.
            item.set_id(thing.id < 300000 ? thing.id : piece++);
            item.set_num(thing.count);
        }
        account().initItemList(list);
    }
    int cells(Widget& screen, const char* list) {
        return int(screen.at<ScrollArea>(list).children().size());
    }
};

TEST_F(Belongings, TheBagGrowsWhileThePlayerScrolls) {
    have(std::vector<Thing>(200, {300001, 1}));
    UIWarehouse& bag = show(UIWarehouse::create());
    Widget& layout = *bag.child<Widget>("Warehouse");
    // Cells come in portions of 80: 80, 160, then the remaining 40. The last round shows that
    // scrolling on at the end adds nothing.
    for (const int expected : {80, 160, 200, 200}) {
        EXPECT_EQ(cells(layout, "ScrollView"), expected);
        layout.at<ScrollArea>("ScrollView").scrollTo(50);
        player.wait(0.1f);
        layout.at<ScrollArea>("ScrollView").scrollTo(100);
        player.wait(0.1f);
    }
}

TEST_F(Belongings, EnoughFragmentsAreCombinedTooFewAreExplained) {
    // Twenty fragments make one whole, so 19 and 20 are the two sides of the border.
    for (const auto& [count, opens] : {std::pair(19, "UIWarehouseC01"), std::pair(20, "UIItemCompose")}) {
        have({{103001, count}});
        show(UIWarehouse::create());
        player.press("item_btn", 103001);
        EXPECT_TRUE(QvCommon::getUiPtrByName(opens)) << count;
        QvCommon::CloseAllOpenedUi("");
        player.wait(0.1f);
    }
}

TEST_F(Belongings, MarksStayWhenTheTabChanges) {
    have({{100101, 5}, {300001, 1}});
    show(UIWarehouse::create());
    player.press("Button_36");
    player.press("item_btn", 100101);
    // The marked item is not on this tab, so its mark is out of sight but must not be forgotten.
    player.press("CheckBox_zb");
    EXPECT_FALSE(player.sees("Image_33"));
    player.press("CheckBox_all");
    EXPECT_TRUE(player.sees("Image_33"));
    player.press("Button_99");
    EXPECT_FALSE(player.sees("Image_33"));
}

TEST_F(Belongings, TheSlidersSayHowMuchIsSold) {
    have({{100101, 10}, {300001, 1}});
    // The list takes ids: 100101 is the stack, and 1 is the single piece.
    UIListSell& sale = show(UIListSell::create(std::vector<int>{100101, 1}));
    Widget& layout = *sale.child<Widget>("ListSell");
    EXPECT_EQ(player.reads("text_2"), "200");
    Slider& slider = layout.at<Slider>("bar_btn");
    // 35 percent of 10 is rounded down to 3, and the slider jumps to 30 to match. Seven items
    // fewer take the sum from 200 to 130.
    slider.percent = 35;
    slider.onSlide(slider);
    EXPECT_EQ(layout.at("item_num").text(), "3/10");
    EXPECT_EQ(slider.percent, 30);
    EXPECT_EQ(player.reads("text_2"), "130");

    have({{100101, 28888}});
    Widget& many = *show(UIListSell::create(std::vector<int>{100101})).child<Widget>("ListSell");
    for (const char* count : {"item_num", "sell_num"})
        EXPECT_EQ(many.at(count).size().height, layout.at(count).size().height) << count << " stands in one line";
}

TEST_F(Belongings, TheHallShowsFirstWhoCanBeCalled) {
    own({{1001, 100}, {1002, 100}});
    account().getHeroDataWithStringID(1001).m_star = 2;
    // Ten chips are enough to call hero 1004, nine are too few for 1005.
    have({{101004, 10}, {101005, 9}});
    UiHeroSet& hall = show(UiHeroSet::create());
    player.wait(1);
    std::vector<std::string> names;
    for (Node* item : hall.child<Widget>("HallOfHeroes")->at("ScrollView_26").children()) names.push_back(item->name);
    ASSERT_EQ(names.size(), account().m_allHeroIds.size());
    names.resize(4);
    // A minus marks heroes not owned. First comes the one who can be called, then the own ones
    // with more stars ahead, then the others from the highest id down.
    EXPECT_EQ(names, (std::vector<std::string>{"-1004", "1001", "1002", "-" + std::to_string(std::ranges::max(account().m_allHeroIds))}));
    player.press("Button_yg");
    player.wait(1);
    EXPECT_FALSE(player.sees("Button_panels", 1002));
    EXPECT_TRUE(player.sees("Button_hc", 1004));
}

TEST_F(Belongings, TheHallWritesTheQualityBehindTheName) {
    own({{1001, 100}});
    account().getHeroDataWithStringID(1001).m_quality = 2;
    UiHeroSet& hall = show(UiHeroSet::create());
    player.wait(1);
    Widget& row = *hall.child<Widget>("HallOfHeroes")->at("ScrollView_26").child<Widget>("1001");
    const Text& name = row.at<Text>("Label_type");
    EXPECT_EQ(row.at("Label_add").text(), "+1");
    // Measures the written text, not the box of the label, which may be wider than the name.
    EXPECT_GT(row.at("Label_add").box().x, name.box().x + name.textSize().width);
}

}  // namespace
