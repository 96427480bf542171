/*
 * Enters the tower, a stage, the world boss, the throne and a special copy from the city, wins a
 * battle in each and compares what the account holds with what was paid or earned. The fixture
 * brings the game into the city with a raised level and tickets; each test then opens its own mode
 * and goes through fight(), which ends by leaving the result of the battle. The heroes are made
 * strong in the game's memory, so a test with a second battle has to call strengthen() again.
 */
#include "tests/journeys/Journey.h"

#include "state/Shorthand.h"

namespace {

// Against the monsters of the other modes: from the city into each, through a battle, and back to where it began.
class Pve : public Journey {
protected:
    Pve() {
        closeNotices();
        enterGame();
        // These lines change the account on the server, and logging in again loads the result.
        // strengthen() has to follow that, since it writes to the loaded heroes.
        for (const char* line : {"level 30", "give 100107 10", "pay 613005"}) tell(line);
        enterAgain();
        strengthen();
    }
    void strengthen() {  // enough for everybody, until the next victory
        for (const int hero : account().m_ownedHeroIds) {
            // The battle values are worked out from the level, so it is set first.
            account().getHeroDataWithStringID(hero).m_level = 200;
            account().updateHeroWarData(hero);
        }
    }
    // out is both the sign that the battle is over and the button that leaves its result; the boss
    // has another one than the rest.
    void fight(const char* name, const char* out = "button2") {
        until("Button_2");
        player->wait(2);
        player->touch({360, 400});  // some stages are introduced
        player->lift();
        player->wait(5);
        picture(std::string("pve/") + name + "_battle");
        until(out, engine::Player::anyTag, 300);
        player->wait(5);
        picture(std::string("pve/") + name + "_end");
        press(out);
    }
    void goDown() {  // to the buildings at the foot of the city
        player->touch({360, 560});
        player->drag({360, 1200});
        player->lift();
        player->wait(1);
    }
    void look(const char* name) {
        player->wait(1);
        picture(std::string("pve/") + name);
    }
};

TEST_F(Pve, TheTowerIsClimbedFloorByFloor) {
    press("Button_38");
    look("tower");
    press("Panel_1", 405601);
    fight("tower");
    until("Panel_1", 405602);
    look("tower_second");
    EXPECT_EQ(account().getTowerData().m_curLevel, 405602);

    const int coins = account().m_towerCoin;
    press("Button_23", 405601);
    look("tower_box");
    EXPECT_GT(account().m_towerCoin, coins);
    press("Button_qd_0");

    // With 1000 diamonds, the first return to the bottom must leave 1000 and the second 950.
    for (const bool isPaid : {false, true}) {  // from the bottom again, with all its boxes
        SCOPED_TRACE(isPaid);
        const int diamonds = account().m_diamond;
        // Cleared first, so that finding it set below can be traced to this return.
        account().m_hasMail = false;
        press("Button_cz");
        press("button2");
        player->wait(1);
        EXPECT_TRUE(account().m_hasMail) << "the city looks for what lay in the boxes";
        strengthen();
        press("Panel_1", 405601);
        EXPECT_EQ(account().m_diamond, isPaid ? diamonds - 50 : diamonds);
        fight("tower_again");
        const int before = account().m_towerCoin;
        press("Button_23", 405601);
        until("Button_qd_0");
        EXPECT_GT(account().m_towerCoin, before);
        press("Button_qd_0");
    }

    give(100112, 500);
    press("Button_dh");
    look("exchange");
    press("item", 0);
    look("exchange_buy");
    const int money = account().m_towerCoin;
    press("btn_sell_0");
    look("exchange_sold");
    EXPECT_LT(account().m_towerCoin, money);
    EXPECT_EQ(player->reads("item_red_num"), std::to_string(account().m_towerCoin));
}

TEST_F(Pve, AStageThatIsWonWellCanBeSwept) {
    press("Button_39");
    press("Button_1", 1);
    press("Button_57");
    fight("stage");
    until("Button_57");
    press("Button_58_0", 0);
    const int tickets = account().getItemDataWithIntID(100107).m_count, energy = account().getUserEnergy();
    press("Button_56");
    look("sweep_count");
    press("Button_25");
    press("Button_20");
    press("button2");
    until("button2_0_0_0");
    look("sweep_results");
    // Two passes cost a ticket each: ten tickets become eight, and the label must agree with the
    // account.
    EXPECT_EQ(account().getItemDataWithIntID(100107).m_count, tickets - 2);
    EXPECT_LT(account().getUserEnergy(), energy);
    press("button2_0_0_0");
    look("sweep_done");
    EXPECT_EQ(player->reads("Label_01"), std::to_string(tickets - 2));

    // Whoever closes the results pays for no more passes than those that are on their way.
    press("Button_56");
    press("button2");
    until("button2_0_0");
    press("buttonClose");
    player->wait(5);
    // Two tickets went in the first sweep and at most two may go in this one, so of ten at least
    // six must be left.
    EXPECT_GE(account().getItemDataWithIntID(100107).m_count, tickets - 4);
}

TEST_F(Pve, TheWorldBossIsFoughtAndRests) {
    goDown();
    press("Button_31_0");
    look("boss");
    press("Button_01_0");
    fight("boss", "Button_16");
    until("Label_cd");
    look("boss_rests");
    EXPECT_GT(account().getWorldBossData().m_damage, 0);
    EXPECT_EQ(until("Label_covermsg_0_0_2")->at("Label_10_0_1").text(), "2/3");
    press("Button_01");
    look("boss_ranking");
    press("buttonClose");

    // The reset has to bring back the used try, from 2/3 to 3/3, and end the rest as well, since
    // the next battle is entered without waiting.
    press("Button_01_3");
    press("button2");
    look("boss_reset");
    EXPECT_EQ(until("Label_covermsg_0_0_2")->at("Label_10_0_1").text(), "3/3");
    press("Button_01_0");
    until("Button_2");  // the next fight
}

TEST_F(Pve, ATeamWithHiredHeroesTakesTheNextThrone) {
    press("Button_31_0_1");
    look("throne");
    press("Button_dz", 0);
    press("Button_tx", account().m_ownedHeroIds[0]);
    look("throne_leader");
    press("btn_ok_0");
    press("Button_dz", 2);
    until("text_mingcheng");
    look("throne_hire");
    press("Button_tx", 1);
    look("throne_hired");
    const int gold = account().m_gold, price = std::atoi(player->reads("text2_4_1").c_str());
    // atoi gives 0 for a text without a number, and a price of 0 would let the comparison of the
    // gold pass although nothing was paid.
    EXPECT_GT(price, 0);
    press("btn_ok_0");
    look("throne_team");
    press("Btn_onekey_0");
    player->wait(1);
    EXPECT_EQ(account().m_gold, gold - price);
    fight("throne");
    until("xieling");
    look("throne_higher");
    EXPECT_EQ(player->reads("xieling"), "见习骑士");

    press("Button_ok_0");
    look("throne_ranking");
    press("buttonClose");
    press("Button_ok_0_0");
    until("Button_95_0");
    look("throne_income");
}

TEST_F(Pve, ASpecialCopyHasItsOwnStages) {
    goDown();
    press("Button_37");
    look("copies");
    press("Button_02");
    look("copy_stages");
    press("Button_57");
    fight("copy");
    until("Button_57");
    // How many stars the battle earns is left open; one is enough to show that the victory was
    // recorded.
    EXPECT_GE(account().getCopyDataWithId(406901).m_stars, 1);
    press("Button_back_0");
    press("Button_back_0_1_0");
    until("Button_39");
}

}  // namespace
