// The sign-in calendar: which days are signed, which one is due, and what a day brings.
#include "screens/social/UIRegister.h"
#include "screens/social/UIRegisterOK.h"
#include "tests/paint/album.h"
#include "tests/screens/OwnGame.h"

namespace {

class SignIn : public OwnGame {
protected:
    // Touches leave their dialogs open, so a test compares the count before and after a touch
    // instead of expecting exactly one.
    static int dialogs() {  // without a server every request opens one
        return int(std::ranges::count_if(Stage::scene()->children(), [](const Hold<Node>& child) {
            const auto* const screen = as<BaseUILayer>(child.get());
            return screen && screen->m_uiName == "UIlianjieshibai";
        }));
    }
};

TEST_F(SignIn, OnlyTheDayThatIsDueCanBeSigned) {
    // Here done is how many days from the first carry the mark, and due is the position, counted
    // from 0, of the one day whose touch sends a request, or -1 for none. Day 3 in state 0 has two
    // days marked and position 2 due. In state 1 the third is marked as well and nothing is due.
    // Day 32 lies past the 31 shown, so all are marked and none is left.
    const struct { int index, state, done, due; } cases[] = {{3, 0, 2, 2}, {3, 1, 3, -1}, {0, 0, 0, -1}, {31, 0, 30, 30}, {32, 0, 31, -1}};
    for (const auto& [index, state, done, due] : cases) {
        SCOPED_TRACE(formatted("day %d, state %d", index, state));
        Cmd::Sign sign;
        sign.set_index(index);
        sign.set_state(state);
        account().initSignRecord(sign);
        UIRegister& calendar = show(UIRegister::create());
        const auto days = player.sees("ScrollView_allItem")->children();
        ASSERT_EQ(days.size(), 31u);
        for (int i = 0; i < 31; ++i) {
            Widget& day = *as<Widget>(days[size_t(i)].get());
            EXPECT_EQ(day.at("Image_66").visible, i < done) << i;
            const int before = dialogs();
            calendar.onWidgetTouchEnd(day);
            EXPECT_EQ(dialogs() > before, i == due) << i;
        }
        calendar.close();
    }
}

TEST_F(SignIn, TheRewardGrowsWithTheVipLevel) {
    // This is a copy, so the edits below count only once the day is stored again, which must
    // happen before the popup is made.
    auto day = tables().getConfigtab_sign_data_sysDataST(610100);
    day.gold_reward = 500;
    day.vip_level = 3;
    day.vip_multiple = 2;
    tables().sign_data_sys.store(day);
    // Level 2 is just below the required 3 and gets the plain 500, while level 3 reaches it and
    // gets 500 × 2 = 1000. The hint below reads the same for both.
    for (const int vip : {2, 3}) {
        account().m_vipLevel = vip;
        UIRegisterOK& reward = show(UIRegisterOK::create(610100));
        EXPECT_EQ(player.reads("text_story_1_1"), vip == 3 ? "金币×1000" : "金币×500");
        EXPECT_EQ(player.reads("text1_0"), "VIP3及以上可得二倍奖励");
        reward.close();
        player.wait(0.1f);
    }
}

// The calendar names the gold of a day that brings several things, the popup what the server tells of it.
TEST_F(SignIn, ADayOfSeveralThingsIsToldAsItIsPaid) {
    auto day = tables().getConfigtab_sign_data_sysDataST(610100);
    day.gold_reward = 500;
    day.diamond_reward = 50;
    for (const char* sheet : {"plist/itemIconPlist.plist", "uiplist/fram0.plist"}) Pictures::addSheet(sheet);
    // With -1 there is no item and the diamonds are told. Item 100102 is told by name and number
    // instead, and 999999 has no name, so only the number remains. The 500 gold is told in none of
    // them.
    for (const auto& [item, told] : {std::pair(-1, "钻石×50"), {100102, "中瓶经验药水×2"}, {999999, "×2"}}) {
        day.item_reward_id = item;
        day.item_num = 2;
        tables().sign_data_sys.store(day);
        UIRegisterOK& reward = show(UIRegisterOK::create(610100));
        EXPECT_EQ(player.reads("text_story_1_1"), told);
        player.wait(0.2f);
        const Shot shot;
        // The two points may have the same colour only when no item picture lies on the frame, so
        // the comparison must hold for 999999 and fail for the others.
        EXPECT_EQ(shot.at(360, 734) == shot.at(280, 734), item == 999999) << "of unknown goods only the frame is seen";
        reward.close();
        player.wait(0.1f);
    }
}

}  // namespace
