// The panels of the main city against the real server: what is bought, typed and chosen there is kept.
#include "app/U8SDKInterface.h"
#include "engine/stage.h"
#include "screens/dialogs/UIPrompt.h"
#include "screens/pve/UIDevilTower.h"
#include "screens/pvp/UICompetitive.h"
#include "screens/shop/UIGemForGold.h"
#include "state/Shorthand.h"
#include "tests/journeys/Journey.h"
#include "ui/UIOpenManager.h"

#include <algorithm>

class CityPanels : public Journey {
protected:
    CityPanels() {
        closeNotices();
        enterGame();
    }
    void look(const char* name) {
        player->wait(0.5f);
        picture(std::string("city/") + name);
    }
    // Both taps call the widget's own handler directly, with no frame between them, so the second
    // reaches it even when something opened by the first already covers it. The message UIerroMsg
    // must be missing a second later, which is how a second request that was refused would show.
    void tapTwice(const char* name) {  // before the server can answer
        Widget& widget = *until(name);
        for (int i = 0; i < 2; ++i) widget.onTouch(widget, TouchPhase::Ended);
        player->wait(1);
        EXPECT_FALSE(QvCommon::getUiPtrByName("UIerroMsg")) << name;
    }
};

TEST_F(CityPanels, APaymentBringsDiamondsAndTheNextVipLevel) {
    // Stands in for the shop of the platform: the order is passed straight to the server, which
    // books the product for this account.
    U8SDKInterface::getInstance()->onPay = [this](const U8PayParams& order) {
        server.say("pay " + QvCommon::getAccountName() + " " + order.productId);
    };
    const int before = account().m_diamond;
    press("Button_24");
    look("recharge");
    press("Image_item", 613001);
    untilPushed("Label_txt");
    // The callback captures the fixture, which ends with the test, while the interface is reached
    // through a static getInstance. Emptying it keeps a later payment from calling into a
    // destroyed object.
    U8SDKInterface::getInstance()->onPay = {};
    look("recharged");
    EXPECT_EQ(account().m_diamond, before + 600);
    EXPECT_EQ(player->reads("bit_vipleve"), "2");
    EXPECT_EQ(until("Image_item", 613001)->at("item_str").text(), "额外赠送40钻石");
    press("btn_vip");
    look("vip");
    EXPECT_EQ(player->reads("BitmapLabel_25"), "2");
    press("Button_y");
    press("Button_y");
    look("vip4");
    EXPECT_EQ(player->reads("BitmapLabel_25"), "4");
    // Two presses have turned the pages from level 2 to level 4. Back on the screen before, the
    // player's own level must still read 2, as leafing through the levels buys nothing.
    press("Button_back_0");
    EXPECT_EQ(player->reads("BitmapLabel_3"), "2");
}

TEST_F(CityPanels, NameAndHeadAreKept) {
    const auto call = [this](const char* name) {
        press("Button_17");
        press("TextField_0");
        // Clears the name already in the field; anything longer than eight characters would leave
        // its beginning in front of the new one.
        for (int i = 0; i < 8; ++i) player->host().deleteBackward();
        player->type(name);
        player->closeKeyboard();
    };
    call("赵子龙");  // the first of the arena
    press("Button_ghtx");
    press("Button_icon", 12405);
    press("btn_sure");
    look("profile");
    press("buttonClose");
    press("btn_ok");
    call("晨风");
    press("buttonClose");
    player->wait(0.5f);
    // Read before and after entering again: first what the running city shows, then what comes
    // back with newly loaded data.
    EXPECT_EQ(player->reads("Label_56"), "晨风");
    enterAgain();
    EXPECT_EQ(player->reads("Label_56"), "晨风");
    EXPECT_EQ(account().m_figure, 12405);
}

TEST_F(CityPanels, AGiftCodeWorksOnce) {
    const int gold = account().m_gold;
    // The gold is noted before the loop and not between the rounds, so both compare with the same
    // sum: from 500 it must be 10500 after the first code and still 10500 after the second.
    for (const bool first : {true, false}) {
        press("Button_17");
        press("Button_dhm");
        press("TextField");
        player->type("WELCOME");
        player->closeKeyboard();
        press("Button_qd");
        look(first ? "gifts" : "refused");
        EXPECT_EQ(account().m_gold, gold + 10000);
        if (first) {
            EXPECT_EQ(until("RewardItem", 100109)->at("Label_num").text(), "100");
        }
        enterAgain();
    }
}

TEST_F(CityPanels, TheEndOfAChapterLeadsToTheMapOnce) {
    // Set a single time, before the loop. The first loading of the city must use the flag up, or
    // the second would open the map again.
    UIOpenManager::shareUIOpenManager()->m_isOpenWorldMap = true;
    for (const bool opens : {true, false}) {
        QvCommon::LoadingScene(SceneMainCity, 0, 0, true);
        until("Button_39");
        player->wait(1);
        EXPECT_EQ(player->sees("PageView_1") != nullptr, opens);
        if (opens) press("Button_back_0_1");
    }
}

// On a slow line nothing stops the second finger.
TEST_F(CityPanels, ADoubleTapCountsOnce) {
    tapTwice("Button_30");
    press("Button_detail", 0);
    const int gold = account().m_gold;
    tapTwice("button_receive");
    // 1000 and not 2000: the mail pays once although its button was tapped twice.
    EXPECT_EQ(account().m_gold, gold + 1000);
    // One press closes one mailbox. If the double tap had opened two, the button of the other
    // would still be there.
    press("Button_back_0");
    player->wait(0.5f);
    EXPECT_FALSE(player->sees("Button_back_0")) << "two mailboxes";

    const int bought = account().m_buyEnergyCount;
    Stage::add(UIPrompt::create_energy());
    tapTwice("button2");
    EXPECT_EQ(account().m_buyEnergyCount, bought + 1);

    press("Button_17");
    press("Button_dhm");
    press("TextField");
    player->type("WELCOME");
    player->closeKeyboard();
    // No sum is compared for the code; the check inside tapTwice, that no error message appears,
    // is the one that counts here.
    tapTwice("Button_qd");
}

TEST_F(CityPanels, AHeroWhoIsGivenForTheFirstTimeIsNew) {
    for (const bool isNew : {true, false}) {
        tell("give 102005 1");
        untilPushed("RewardItem");
        // The label text3_0 belongs to the second gift of the same hero, so its absence marks the
        // hero as new.
        EXPECT_EQ(player->sees("text3_0") == nullptr, isNew);
        press("button2_0");
        look(isNew ? "hero" : "hero_again");
        press("Button_qd_0");
        player->wait(0.5f);
    }
}

TEST_F(CityPanels, WhatTheServerGrantsIsShown) {
    tell("give 100101 3");
    untilPushed("RewardItem");
    look("granted");
    EXPECT_EQ(until("RewardItem", 100101)->at("Label_num").text(), "3");
}

TEST_F(CityPanels, DiamondsTurnIntoGold) {
    Stage::scene()->add(UIGemForGold::create(), 100);
    const int gold = account().m_gold, diamonds = account().m_diamond;
    for (int times = 1; times <= 3; ++times) {  // two are free
        press("btn_ok");
        look("alchemy");
        press("button2");
        player->wait(0.5f);
        EXPECT_EQ(account().m_alchemyCount, times);
    }
    EXPECT_GT(account().m_gold, gold + 9000);
    // Three rounds cost ten diamonds together, all of them in the third. The bound for the gold
    // above is likewise for the three rounds together.
    EXPECT_EQ(account().m_diamond, diamonds - 10);
    look("gold");
    press("Button_copy");
    until("Button_back_0_1");  // the world map
}

TEST_F(CityPanels, ARewardCountsThoughTheListHasClosed) {
    tell("level 5");
    enterAgain();
    // Noted after entering again, so that whatever came with the new level is not taken for the
    // reward.
    const int gold = account().m_gold, diamonds = account().m_diamond;
    press("Button_29");
    until("Button_finish", 15101);
    player->wait(0.5f);
    player->press("Button_finish", 15101);
    // Closed right after the press, with no wait between. The outcome is therefore read from the
    // account and from a newly opened list, not from the one that asked.
    QvCommon::CloseAllOpenedUi("");
    press("Button_29");
    player->wait(1);
    EXPECT_FALSE(player->sees("Button_finish", 15101)) << "it is claimed";
    EXPECT_GT(account().m_gold, gold);
    EXPECT_GT(account().m_diamond, diamonds);
}

TEST_F(CityPanels, WhoeverTapsTwiceGetsItOnce) {
    Node& city = *QvCommon::getUiPtrByName("MainCityScence");
    for (const char* building : {"Button_30", "Button_40"}) {
        tapTwice(building);
        // Counts the screens that hang directly under the city; a second tap that got through
        // would make it two. Closing everything afterwards lets the next building start from none.
        EXPECT_EQ(std::ranges::count_if(city.children(), [](Node* one) { return as<BaseUILayer>(one); }), 1) << building;
        QvCommon::CloseAllOpenedUi("");
    }

    city.add(UIPrompt::create_energy());
    player->wait(0.2f);
    tapTwice("button2");
    enterAgain();
    EXPECT_EQ(account().m_buyEnergyCount, 1);

    press("Button_40");
    player->wait(0.5f);
    tapTwice("Button_gmy_0");
    EXPECT_FALSE(player->sees("btn_ok")) << "a second free draw is refused";
}

// Hours later the day's data are loaded again, and the connection is usually gone.
TEST_F(CityPanels, TheNextMorningBeginsAtOnce) {
    player->host().toBackground();
    // The clock jumps nine hours and the server restarts while the program is in the background,
    // so on its return it meets the new day and the lost connection together. Done after
    // toForeground, they would arrive one by one.
    player->setClock(std::time(nullptr) + ahead + 9 * 3600);
    server.restart();
    player->host().toForeground();
    press("Button_qd_0_0");
    player->wait(2);
    press("Button_17");  // nothing covers the city
    until("Button_ghtx");
}

// Several screens offer a reset that costs diamonds, and all of them hear the same confirmation.
TEST_F(CityPanels, AConfirmationPaysForOneScreenOnly) {
    Node& city = *QvCommon::getUiPtrByName("MainCityScence");
    city.add(UIDevilTower::create());
    UICompetitive* const arena = UICompetitive::create();
    city.add(arena);
    player->wait(0.5f);
    // The prompt hangs under the arena while the tower stays open beside it. One request for the
    // arena and none for the tower show that the confirmation went to the screen that had asked.
    arena->add(UIPrompt::create_arena_reset(0));
    player->wait(0.2f);
    // Emptied just before the press, so that the log holds nothing but what the confirmation
    // causes.
    player->logged.clear();
    press("button2");
    player->wait(0.5f);
    EXPECT_EQ(sent(client_protocol::CP_RESET_ARENA), 1);
    EXPECT_EQ(sent(client_protocol::CP_RESET_PATA), 0);
}
