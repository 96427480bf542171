/*
 * Fights other players in the arena and the prison and follows what a victory changes, such as
 * rank, tries and prisoners. The fixture enters the game at level 30 and then writes high battle
 * values into the loaded heroes, so fight() can count on winning and simply waits for the button
 * of the result. Tests read a number before an action and compare the account or a label with it
 * afterwards. The guide is put into a step by hand instead of being played from its beginning.
 */
#include "tests/journeys/Journey.h"

#include "battle/scene/WarScenceLayer.h"
#include "screens/pvp/UICompetitive.h"
#include "state/Shorthand.h"
#include "ui/UIObjectManger.h"

namespace {

// Against other players: from the city into the arena or the prison, through a fight, and back.
class Pvp : public Journey {
protected:
    Pvp() {
        closeNotices();
        enterGame();
        tell("level 30");
        enterAgain();
        for (const int hero : account().m_ownedHeroIds) {  // strong enough for everybody
            HeroWarData_ST& values = account().getHeroWarDataWithID(hero);
            values.hp = 500'000;
            values.physicsAttack = values.magicStrength = 50'000;
        }
    }
    void fight() {
        player->wait(7);
        picture("pvp/fight");
        until("button2", engine::Player::anyTag, 300);
        player->wait(4);
        picture("pvp/victory");
        press("button2");
    }
    void show(const char* widget, const char* name, const char* back) {
        press(widget);
        player->wait(0.8f);
        picture(std::string("pvp/") + name);
        press(back);
    }
};

TEST_F(Pvp, AWonFightBringsABetterPlaceInTheArena) {
    press("Button_31");
    until("Button_2");
    player->wait(0.5f);
    picture("pvp/arena");
    const int place = account().m_arenaRank, better = account().m_arenaOpponents[0].m_rank;
    // A smaller rank is a better place. If the first opponent were not ahead, the victory could
    // not move the player and the check below would prove nothing.
    ASSERT_LT(better, place);
    press("Button_2");
    player->wait(0.5f);
    picture("pvp/challenge");
    press("btn_ok");
    fight();

    until("Label_daynum");
    player->wait(1);
    EXPECT_EQ(account().m_arenaRank, better);
    EXPECT_EQ(player->reads("Label_ownerc"), std::to_string(better));
    EXPECT_EQ(player->reads("Label_daynum"), "4/5");
    EXPECT_EQ(account().m_arenaOpponents.size(), 3);
    press("Button_rf_0");
    press("button2");
    player->wait(1);
    EXPECT_EQ(player->reads("Label_daynum"), "5/5");
    show("Button_tzjl", "records", "buttonClose");
    show("Button_phb", "ranking", "buttonClose");
    show("Button_pmjl", "rewards", "Button_qd");
    press("Button_back");
    until("Button_39");
}

// Through the hole of its mask, "pm".
TEST_F(Pvp, TheGuideLeadsToTheTeamAndIntoTheFirstFight) {
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    guide.m_isNewHand = true;
    // Set before the arena opens, so that the guide goes on from this step; the way through the
    // team screen must have moved it to 8882.
    guide.m_tid = 8881;
    press("Button_31");
    press("pm");
    until("Btn_onekey");
    for (const char* name : {"pvp/guide_team", "pvp/guide_back"}) {
        until("pm");
        player->wait(0.5f);
        picture(name);
        press("pm");
    }
    until("pm");
    EXPECT_FALSE(player->sees("Btn_onekey"));
    EXPECT_EQ(guide.m_tid, 8882);
    player->wait(0.5f);
    picture("pvp/guide");
    const auto& all = account().m_arenaOpponents;
    // The guide points at the opponent with the least power. If he is the third in the list, the
    // index is 2 and the picture Image_72; among equals the first counts.
    const int weakest = int(std::ranges::min_element(all, {}, &ArenaOpponentST::m_power) - all.begin());
    EXPECT_TRUE(until(formatted("Image_7%d", weakest))->worldBox().contains(until("pm")->worldBox().centre()));
    press("pm");
    guide.m_isNewHand = false;
    fight();
    until("Label_daynum");
}

TEST_F(Pvp, ADoublePressFightsWhoeverWasPressedFirst) {
    press("Button_31");
    until("Button_2");
    auto& arena = *as<UICompetitive>(QvCommon::getUiPtrByName("UICompetitive"));
    // Called directly, without a frame in between, as two very quick presses would be. Choice 1
    // must win, which m_mapID shows once the battle is there.
    arena.onStartChoose(1);
    arena.onStartChoose(0);
    const auto war = [] { return as<WarScenceLayer>(UIObjectManger::sharedUIObjectManger()->m_curWarLayer); };
    for (int i = 0; i < 50 && !war(); ++i) player->wait(0.1f);
    ASSERT_TRUE(war());
    EXPECT_EQ(war()->m_mapID, 1);
}

TEST_F(Pvp, HonourBuysGoodsInTheArena) {
    give(100111, 500);
    press("Button_31");
    press("Button_46");
    until("item", 0);
    player->wait(0.5f);
    picture("pvp/shop");
    const int price = std::atoi(player->sees("item", 0)->at("Label_price").text().c_str());
    press("item", 0);
    press("btn_sell_0");
    player->wait(1.5f);
    // This counts on an account without honour before the gift. At a price of 100, 400 are left
    // here and 380 after the new offers below, which cost 20.
    EXPECT_EQ(account().m_honor, 500 - price);
    EXPECT_EQ(player->reads("item_red_num"), std::to_string(500 - price));
    EXPECT_FALSE(player->sees("item", 0)->enabled);
    press("Button_sx_0");
    press("button2");
    player->wait(1.5f);
    EXPECT_EQ(account().m_honor, 480 - price);
    EXPECT_TRUE(player->sees("item", 0)->enabled);
    press("Button_2_0");
    press("Button_back");

    // Opened straight from the city and not from the arena, the shop must still lead there through
    // Button_hs.
    QvCommon::GotoAssignUi("UICompExchange", nullptr, UIObjectManger::sharedUIObjectManger()->m_curMainCity);
    press("Button_hs");  // where a list of sources has led to the shop
    player->wait(0.5f);
    EXPECT_FALSE(player->sees("Label_pvpnum"));
    EXPECT_TRUE(player->sees("Label_daynum"));
}

TEST_F(Pvp, WhoeverIsDefeatedSitsInACell) {
    // Empties the second place of the line-up and remembers who stood there; opening the prison
    // must put him back. Had the place been empty already, the comparison below would hold with 0
    // on both sides.
    const int second = std::exchange(account().m_fightLineup[1], 0);  // as if he had come to the main team since the log-in
    ASSERT_TRUE(second);
    QvCommon::GotoAssignUi("UIPrison", nullptr, UIObjectManger::sharedUIObjectManger()->m_curMainCity);
    until("Button_17");
    player->wait(0.5f);
    picture("pvp/prison");
    EXPECT_EQ(account().m_fightLineup[1], second);
    press("Button_17");  // against the master
    fight();
    until("Button_sswj");
    player->wait(1);
    EXPECT_FALSE(player->sees("Panel_21"));

    press("Button_sswj");
    until("Panel_94");
    player->wait(0.5f);
    picture("pvp/target");
    // Read before the battle, while the opponent is on the screen, to recognise him in the cell
    // afterwards.
    const std::string name = player->reads("Label_15");
    press("Panel_94");
    fight();
    until("Button_47");
    player->wait(1);
    picture("pvp/cell");
    EXPECT_EQ(player->reads("Label_name"), name);
    EXPECT_EQ(account().getPrisonRealCount(), 1);
    show("Button_yzjl", "prison_records", "buttonClose");

    press("Button_47");
    player->wait(0.5f);
    picture("pvp/release");
    press("button2");
    player->wait(1);
    EXPECT_FALSE(player->sees("Button_47"));
    EXPECT_EQ(account().getPrisonRealCount(), 0);
    press("Button_back");
    until("Button_39");
}

}  // namespace
