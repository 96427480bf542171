// Market, tavern and their dialogs: what things cost, who may buy, what a draw has brought.
#include "screens/dialogs/UIPrompt.h"
#include "screens/pve/UIDevilExchange.h"
#include "screens/shop/UIMarket01.h"
#include "screens/shop/UIMarketBuy.h"
#include "screens/shop/UITavernBuyTen.h"
#include "tests/screens/OwnGame.h"

namespace {

// Covers the market, the tavern and the dialogs that lead to a purchase, without a server. Offers
// are addressed by their row in the table, from which offer() takes the real id, so the tests do
// not depend on particular ids. Prices are changed in the table and money in the account before
// the screen is created; replies are handed in together with the request they answer. Since nobody
// answers, a dialog about the connection may appear, which forgetServer() removes.
class Shop : public OwnGame {
protected:
    // The pictures of items and heroes come from these two sheets, so they are loaded before a
    // screen is created.
    Shop() {
        for (const char* sheet : {"itemIconPlist", "heroIconPlist"}) Pictures::addSheet("plist/" + std::string(sheet) + ".plist");
    }

    static void forgetServer() {  // nobody answers here
        for (Node* child : Stage::scene()->children())
            if (auto* screen = as<BaseUILayer>(child); screen && screen->m_uiName == "UIlianjieshibai") screen->close();
    }

    // Rows of the table of offers, from the first one.
    static Cmd::Market stock(int offers, int refreshes = 0, int first = 0) {
        Cmd::Market market;
        market.set_refresh(refreshes);
        for (int i = 0; i < offers; ++i) market.add_list()->set_tid(offer(first + i));
        return market;
    }
    // The row has to exist, the index is not checked.
    static int offer(int row) { return tables().market_database_sys.ids()[size_t(row)]; }
    static Cmd::TemplateIdx_Request number(int tid) {
        Cmd::TemplateIdx_Request request;
        request.set_tid(tid);
        return request;
    }
    // The parameters hide the functions of the same name, hence Shop::offer. The row is a copy and
    // takes effect when it is stored.
    static void price(int offer, int currency, int price) {
        auto row = tables().getConfigtab_market_database_sysDataST(Shop::offer(offer));
        row.currency_type = currency;
        row.item_price = price;
        tables().market_database_sys.store(row);
    }
    // The offers have to be in the account first, because the screen is built from them.
    UIMarket01& market(const Cmd::Market& market) {
        account().initMarketFromNet(0, market);
        return show(UIMarket01::create());
    }
};

TEST_F(Shop, OnlyWhatThePlayerCanPayCanBeBought) {
    // With currency 0 one coin has to remain, so 500 do not buy what costs 500. The others may be
    // spent to the last. Half of 75 is rounded down to 37, so 37 are enough and 36 are not.
    const struct { int currency, owned, price; bool half; const char* shown; bool enough; } cases[] = {
        {0, 500, 500, false, "500", false}, {0, 501, 500, false, "500", true},  // one coin remains
        {1, 49, 50, false, "50", false},    {1, 50, 50, false, "50", true},
        {1, 36, 75, true, "37", false},     {1, 37, 75, true, "37", true},
        {2, 10, 10, false, "10", true},     {3, 9, 10, false, "10", false},     {4, 10, 10, false, "10", true}};
    for (const auto& [currency, owned, cost, half, shown, enough] : cases) {
        SCOPED_TRACE(formatted("%d of %d for %s", owned, currency, shown));
        price(0, currency, cost);
        account().checkMoney(currency, owned);
        // This activity halves the price. It has to be running before the market is created.
        account().m_openActivities = half ? std::vector{12110} : std::vector<int>();
        UIMarket01& shop = market(stock(1));
        // The list keeps the full price and adds a mark; the reduced one appears in the dialog.
        EXPECT_EQ(player.reads("Label_price"), std::to_string(cost));
        EXPECT_EQ(player.sees("Image_37") != nullptr, half);
        player.press("item", 0);
        EXPECT_EQ(player.reads("text_number_0"), shown);
        EXPECT_EQ(player.sees("btn_sell_0")->enabled, enough);
        shop.close();
        player.wait(0.1f);
    }
}

TEST_F(Shop, NewOffersCostMoreEverySecondTime) {
    // The price is 20 for the first two and rises by 20 with every second one: after 18 it is 20 *
    // (18 / 2 + 1) = 200. There it stops, as 20 would give 220.
    const struct { int refreshes, cost; } cases[] = {{0, 20}, {1, 20}, {2, 40}, {3, 40}, {18, 200}, {20, 200}};
    for (const auto& [refreshes, cost] : cases)
        for (const int owned : {cost - 1, cost}) {
            SCOPED_TRACE(formatted("%d refreshes, %d diamonds", refreshes, owned));
            UIMarket01& shop = market(stock(3, refreshes));
            // Each price is tried with one diamond too few and with exactly enough, which has to
            // suffice.
            account().m_diamond = owned;
            player.press("Button_sx");
            player.press("button2");
            player.wait(0.1f);
            EXPECT_EQ(player.sees("icon_num") != nullptr, owned < cost) << "the dialog of diamonds";
            // With enough diamonds the request goes out and finds no connection. The dialog about
            // that would lie over the next case.
            forgetServer();
            shop.close();
            player.wait(0.1f);
        }
}

TEST_F(Shop, WhatIsFreeIsNamed) {
    account().m_buyEnergyCount = 0;
    show(UIPrompt::create_energy());
    EXPECT_EQ(player.reads("text_middle"), "本次免费购买60点体力");
}

TEST_F(Shop, WhoLacksDiamondsForEnergyIsLedToTheRecharge) {
    account().m_diamond = 0;
    // So many purchases that none is free any more. Without diamonds the first press then leads to
    // the dialog of diamonds, the second to the recharge, and the last comes back.
    account().m_buyEnergyCount = 99;
    Stage::add(UIPrompt::create_energy(), 2001);  // where the connection shows it
    for (const char* next : {"button2", "button2", "back"}) {
        player.wait(0.1f);
        forgetServer();
        player.press(next);
    }
    // find gives 0 when the text begins with these words, so it is the first dialog again and not
    // just one that contains them.
    EXPECT_EQ(player.reads("text_middle").find(words(10264)), 0) << "the first dialog is still there";
}

TEST_F(Shop, APurchaseMarksItsOwnOfferOnly) {
    UIMarket01& shop = market(stock(3));
    Cmd::BuItem bought;
    bought.set_id(1);
    bought.set_final(7);
    // The bought offer is known from the request, not from the reply. The reply brings the
    // diamonds that are left.
    answer(shop, 11602, number(offer(1)), bought);
    player.wait(0.1f);
    EXPECT_EQ(account().m_diamond, 7);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(player.sees("item", i)->enabled, i != 1) << i;

    // The list now holds the rows 3 to 5. The late reply speaks of row 2, which is gone; marking
    // by place instead of by id would lock the third of the new ones.
    answer(shop, 11601, number(0), stock(3, 0, 3));  // new ones, before the reply
    answer(shop, 11602, number(offer(2)), bought);
    player.wait(0.1f);
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(player.sees("item", i)->enabled) << i;
}

TEST_F(Shop, AnOfferIsShownAgainFromItsData) {
    UIMarket01& shop = market(stock(3));
    UIMarketBuy* dialog = UIMarketBuy::create(&shop, 2);
    // Held beyond the life of the dialog, since the next one is built from it. The new dialog has
    // to carry the same offer.
    const Hold<Object> data = dialog->getUIConfData();
    dialog->close();
    shop.add(UIMarketBuy::createFromManger(data));
    EXPECT_EQ(player.sees("btn_fram")->tag, offer(2));
}

TEST_F(Shop, NothingIsPressedWhileWhatWasPaidForIsDue) {
    // The lambdas name their return type so that both fit the same kind of function pointer.
    const struct { BaseUILayer* (*open)(); int command; const char* close; } cases[] = {
        {[]() -> BaseUILayer* { return UIMarket01::create(); }, 11602, "Button_back_0_1_2_0"},
        {[]() -> BaseUILayer* { return UITavernThree::create(); }, 11502, "Button_back_0"}};
    for (const auto& [open, command, close] : cases) {
        BaseUILayer& screen = show(open());
        auto& waiting = ClientSocketManger::sharedClientSocketManger()->getDelegatelist(command);
        // A waiting purchase keeps the screen open, because its result would have nowhere to go.
        // Once it is overdue, the same button works again.
        auto& due = waiting.emplace_back(as<SocketReciveDelegate>(&screen));
        player.press(close);
        EXPECT_TRUE(player.sees(close)) << command;
        due.isOverdue = true;
        player.press(close);
        EXPECT_FALSE(player.sees(close)) << command;
        // The list is shared and would keep a pointer to a screen that is closed.
        waiting.clear();
    }
    UIDevilExchange& exchange = show(UIDevilExchange::create());
    forgetServer();
    // Here the waiting request is just for the list of offers. Nothing has been paid, so the
    // screen may close.
    ClientSocketManger::sharedClientSocketManger()->getDelegatelist(11601).emplace_back(&exchange);
    player.press("Button_2_0");
    EXPECT_FALSE(player.sees("Button_2_0")) << "its first list costs nothing";
}

// --- the tavern

class Tavern : public Shop {
protected:
    static constexpr int knight = 102001, potion = 100101;  // a hero card and an item

    // The bronze countdown belongs to the draw for gold and the silver one to the draw for gems.
    // Both have to be set before the screen is created.
    UITavernThree& open(int used, int goldSeconds, int gemSeconds) {
        account().m_tavernFreeDraws = used;
        account().m_tavernBronzeCountdown = goldSeconds;
        account().m_tavernSilverCountdown = gemSeconds;
        return show(UITavernThree::create());
    }
    // The number is what the player owns after this result, not what was drawn: 3 and then 6
    // potions are two results of 3.
    static void add(Cmd::TavernItem_Response& reply, int item, int total) {
        Cmd::Item& drawn = *reply.add_list();
        drawn.set_id(item);
        drawn.set_tid(item);
        drawn.set_num(total);
    }
};

TEST_F(Tavern, SaysWhenADrawIsFree) {
    const std::string free = words(10337), count = words(10336);
    // A draw for gold needs both a free one left of five and no countdown. When none is left, the
    // line shows 0/5 even while the countdown runs. A negative countdown for gems counts as over.
    const struct { int used, goldSeconds, gemSeconds; std::string gold, goldLine, gem; } cases[] = {
        {0, 0, 0, free, count + "5/5", free},
        {2, 90, 90, "2000", "00:01:30" + words(10339), "100"},
        {5, 0, -4, "2000", count + "0/5", free},
        {5, 90, 1, "2000", count + "0/5", "100"}};
    for (const auto& [used, goldSeconds, gemSeconds, gold, goldLine, gem] : cases) {
        SCOPED_TRACE(formatted("%d used, %d s", used, goldSeconds));
        UITavernThree& tavern = open(used, goldSeconds, gemSeconds);
        EXPECT_EQ(player.reads("Label_01_7_8"), gold);
        EXPECT_EQ(player.reads("Label_01_6"), goldLine);
        EXPECT_EQ(player.sees("Image_32_0_0")->at("Label_01_7").text(), gem);
        // Long enough for one tick: the countdown of 1 ends and the price gives way to the word
        // for free, while 90 stays a price.
        player.wait(1.1f);
        EXPECT_EQ(player.sees("Image_32_0_0")->at("Label_01_7").text(), gemSeconds <= 1 ? free : gem) << "a second later";
        tavern.close();
        player.wait(0.1f);
    }
}

TEST_F(Tavern, ADrawBecomesFreeWhileThePhoneIsAway) {
    constexpr int now = 1'800'000'000;
    player.setClock(now);
    open(0, 90, 90);
    // Ninety seconds pass on the clock but little more than one in frames, so the countdowns have
    // to be taken from the clock.
    player.setClock(now + 90);
    player.wait(1.1f);
    EXPECT_EQ(player.reads("Label_01_7_8"), words(10337));
    EXPECT_EQ(player.sees("Image_32_0_0")->at("Label_01_7").text(), words(10337));
}

// The second card of a hero becomes chips, and each potion counts for itself. What is left to fly flies again when the
// screen is built from its data.
TEST_F(Tavern, ShowsEveryResultByItself) {
    UITavernThree& tavern = open(0, 0, 0);
    Cmd::TavernItem_Response reply;
    add(reply, knight, 1);
    add(reply, potion, 3);
    add(reply, knight, 1);
    add(reply, potion, 6);
    Cmd::Tavern_Request ten;
    // The reply does not say which draw it belongs to; the request tells that ten were bought for
    // gems.
    ten.set_modle(Cmd::Tavern_Request::TEN_SILVER);
    answer(tavern, 11502, ten, reply);
    UITavernBuyTen* const results = as<UITavernBuyTen>(QvCommon::getUiPtrByName("UITavernBuyTen"));
    // Keeps the draw when the first screen closes, so that a second one can be built from the same
    // data.
    const Hold<Object> draw = results->getUIConfData();
    results->close();
    tavern.add(UITavernBuyTen::createFromManger(draw));
    // The two cards of the knight stop the flight one after the other and wait for a press. The
    // first is a new hero, the second shows the chips into which it was changed.
    for (int heroes = 0; heroes < 2; ++heroes) {
        for (int i = 0; i < 50 && !player.sees("button2_0"); ++i) player.wait(0.1f);
        EXPECT_EQ(player.sees("text3_0") != nullptr, heroes == 1) << "chips";
        forgetServer();
        player.press("button2_0");
    }
    // The remaining results arrive by themselves, and then the button for another draw appears.
    player.wait(2);
    EXPECT_TRUE(player.sees("buttonBuy"));
    EXPECT_EQ(player.sees("panelTavern2_0")->at("Label_num").text(), std::to_string(TavernDraw::of(GemTen).charged()));
    const auto counts = [&](int tag) { return player.sees("Button_item", tag)->at("Label_num").text(); };
    // The potions show 3, the size of a single result, and not the total of 6. The second knight
    // is listed as 7 chips under their own id.
    EXPECT_EQ(counts(potion), "3");
    EXPECT_EQ(counts(101001), "7");
}

}  // namespace
