/*
 * Sells, buys and draws in the market and the tavern, collects the daily reward and follows the
 * guide to the first draw, comparing gold, diamonds and goods before and after. The fixture stops
 * in the city, and the tests that pay give themselves the means first. Two tests hold the server
 * back in the middle of a payment; they turn off waitsForAnswers and use untilTrue() to wait for
 * what comes late.
 */
#include "state/ActiveManage.h"
#include "tests/journeys/Journey.h"

// Market and tavern, from the main city and back.
class Shops : public Journey {
protected:
    Shops() {
        closeNotices();
        enterGame();
    }
    static AccountDataManger& account() { return *AccountDataManger::sharedAccountDataManger(); }
    static int owned(int item) { return account().getItemDataWithIntID(item).m_count; }
    // Tags run from 0 without a gap, so the first missing one is the count: nine offers have the
    // tags 0 to 8.
    int cells() {
        int count = 0;
        while (player->sees("item", count)) ++count;
        return count;
    }
};

TEST_F(Shops, TheMarketSellsBuysAndBringsNewOffers) {
    give(100109, 5000);
    give(100105, 3);
    const int gold = account().m_gold;
    press("Button_35");
    until("Button_cs");
    player->wait(0.5f);
    picture("shop/sell");
    press("Button_cs");
    until("item", 0);
    player->wait(2);
    EXPECT_GT(account().m_gold, gold);
    EXPECT_EQ(owned(100105), 0);
    picture("shop/market");

    ASSERT_EQ(cells(), 9);
    press("item", 4);
    player->wait(0.5f);
    picture("shop/offer");
    press("btn_sell_0");
    until("Panel_gm");
    picture("shop/bought");
    EXPECT_FALSE(player->sees("item", 4)->enabled);

    const int diamonds = account().m_diamond;
    press("Button_sx");
    player->wait(0.5f);
    picture("shop/refresh");
    press("button2");
    player->wait(1.5f);
    EXPECT_EQ(account().m_diamond, diamonds - 20);
    EXPECT_TRUE(player->sees("item", 4)->enabled);

    press("Button_hs");
    player->wait(1.5f);
    press("item", 0);
    player->wait(0.5f);
    picture("shop/black_market");
    EXPECT_FALSE(player->sees("btn_sell_0")) << "only for a higher VIP level";
    press("Button_back_0_1_2_0");
    until("Button_39");
}

TEST_F(Shops, ASilentServerHoldsNobodyInTheMarket) {
    constexpr const char* back = "Button_back_0_1_2_0";
    give(100109, 5000);
    const int diamonds = account().m_diamond;
    press("Button_35");
    press("Button_sx");
    until("button2");
    // Held only once the question is open, so that the payment is the request left without an
    // answer.
    server.hold(true);
    player->waitsForAnswers = false;
    press("button2");
    player->press(back);
    EXPECT_TRUE(player->sees(back));
    player->wait(1);
    // The press before this one has no effect while the answer is outstanding; a second later the
    // same press must work although there is still none.
    player->press(back);
    EXPECT_FALSE(player->sees(back));
    server.hold(false);
    untilTrue([&] { return account().m_diamond != diamonds; });
    EXPECT_EQ(account().m_diamond, diamonds - 20) << "what was paid counts all the same";
}

// The server has taken the diamonds; its reply was lost with the connection.
TEST_F(Shops, WhatWasPaidForIsThereAfterAReconnection) {
    give(100109, 5000);
    QvCommon::GotoAssignUi("UITavernThree", nullptr, QvCommon::getUiPtrByName("MainCityScence"));
    until("Button_gms_0_1");
    const int diamonds = account().m_diamond;
    // A draw may bring items or heroes, so both are counted together.
    const size_t owned = account().m_ownedItemIds.size() + account().m_ownedHeroIds.size();
    press("Button_gms_0_1");
    until("button2");
    server.hold(true);
    player->waitsForAnswers = false;
    press("button2");
    // The silence has to last until the dialog offers to connect again; its button is pressed
    // while the server is still held, and the answers may pass after that.
    player->wait(5.5f);
    player->press("Button_qd_0_0");
    server.hold(false);
    untilTrue([&] { return account().m_diamond < diamonds; });
    untilTrue([&] { return account().m_ownedItemIds.size() + account().m_ownedHeroIds.size() > owned; });
}

TEST_F(Shops, TheTavernShowsWhatADrawHasBrought) {
    give(100109, 5000);
    account().m_tavernSilverCountdown = 3600;  // what is stored may be of an earlier hour
    QvCommon::GotoAssignUi("UITavernThree", nullptr, QvCommon::getUiPtrByName("MainCityScence"));
    until("Button_gmy_0");
    player->wait(0.5f);
    picture("shop/tavern");
    const size_t heroes = account().m_ownedHeroIds.size();
    press("Button_gmy_0");  // the first is free, and a hero
    until("button2_0");
    player->wait(1.5f);
    picture("shop/hero");
    press("button2_0");
    until("buttonBack");
    player->wait(0.5f);
    picture("shop/results_one");
    EXPECT_EQ(account().m_ownedHeroIds.size(), heroes + 1);
    press("buttonBack");

    const int diamonds = account().m_diamond;
    press("Button_gms_0_1");
    player->wait(0.5f);
    picture("shop/draw");
    press("button2");
    for (int i = 0; i < 200 && !player->sees("buttonBuy"); ++i) {
        // Each hero is shown by itself and has to be closed. How many there are is not known
        // beforehand, so the loop looks for the results up to 200 times, 40 seconds in all.
        if (player->sees("button2_0")) press("button2_0");
        player->wait(0.2f);
    }
    player->wait(0.5f);
    picture("shop/results_ten");
    // With 5000 diamonds before, 4100 are left at the full price and 4550 at half.
    EXPECT_EQ(account().m_diamond, diamonds - (ActiveManage::shareActiveManage()->IsHaveTavernHalf() ? 450 : 900));
    press("buttonBuy");
    until("button2");
    press("btn_close");
    press("Button_back_0");
    until("Button_39");
}

TEST_F(Shops, EveryDayBringsTheNextReward) {
    const int gold = account().m_gold;
    press("Button_23");
    until("Button_cl_0");
    player->wait(0.5f);
    const auto first = [&] { return player->sees("ScrollView_allItem")->children().front()->worldBox().centre(); };
    for (int again = 0; again < 2; ++again) {
        player->touch(first());
        player->wait(0.3f);
        picture("sign/tip");
        player->lift();
        player->wait(1);
        EXPECT_GT(account().m_gold, gold);
        // The first round earns the reward; the second touches the same day again and must bring
        // none. The gold stays above its first value in both.
        EXPECT_EQ(player->sees("Button_qd_1_0") != nullptr, again == 0) << "once a day";
        picture("sign/reward");
        if (again == 0) press("Button_qd_1_0");
        player->wait(0.2f);
    }
    EXPECT_EQ(player->reads("text2_5_0"), "已签到1次");
    picture("sign/signed");
    press("btn_close_0");
    until("Button_39");
}

// Nothing but the free draw, and then the hero, can be touched.
TEST_F(Shops, TheGuideLeadsToTheFirstDraw) {
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    guide.m_isNewHand = true;
    guide.m_tid = 8728;
    press("Button_40");
    for (const auto& [button, step] : {std::pair("Button_gmy_0", 8729), {"button2_0", 8730}}) {
        engine::Widget& target = *until(button);
        player->wait(1);
        picture("shop/guide_" + std::to_string(step));
        EXPECT_EQ(guide.m_tid, step);
        // The back button stands for what the mask keeps out of reach. The target itself is
        // touched by its position, through the hole.
        EXPECT_THROW(player->press("Button_back_0"), engine::Fault);
        player->touch(target.worldBox().centre());
        player->lift();
    }
    until("buttonBack");
}
