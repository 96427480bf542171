#include "tests/journeys/Journey.h"

#include "engine/stage.h"

// The road of every day: world map, stage, line-up, battle, victory, back in the city.
class Campaign : public Journey {
protected:
    Campaign() {
        closeNotices();
        enterGame();
    }
    void openStages() {
        press("Button_39");
        player->wait(0.5f);
        picture("campaign/map");
        press("Button_1", 1);
        player->wait(0.5f);
        picture("campaign/stages");
    }
    // Into the chosen stage; the introduction is tapped away.
    void enterStage() {
        press("Button_57");
        until("Button_2");
        player->wait(2);
        picture("campaign/introduction");
        player->touch({360, 400});
        player->lift();
        player->wait(3);
        picture("campaign/battle");
    }
    // As a player fights: whoever can use their skill, uses it.
    void fight(float seconds = 300) {
        for (float time = 0; time < seconds && !player->sees("button2"); time += 0.5f) {
            if (engine::Widget* const card = readyCard(*engine::Stage::scene())) {
                player->touch(card->worldBox().centre());
                player->lift();
            }
            player->wait(0.5f);
        }
    }
    static engine::Widget* readyCard(engine::Node& node) {
        auto* const own = engine::as<engine::Widget>(&node);
        if (own && own->name == "Button_tx" && own->touchable) return own;
        for (engine::Node* child : node.children())
            if (engine::Widget* found = readyCard(*child)) return found;
        return nullptr;
    }
    static int stars(int stage) { return account().getCopyDataWithId(stage).m_stars; }
    static AccountDataManger& account() { return *AccountDataManger::sharedAccountDataManger(); }
};

TEST_F(Campaign, AVictoryBringsItsRewardAndOpensTheNextStage) {
    const int gold = account().m_gold;
    openStages();
    enterStage();
    fight();
    until("button2");
    player->wait(6);
    picture("campaign/victory");
    EXPECT_GE(stars(400101), 1);
    EXPECT_GT(account().m_gold, gold);
    press("button2");
    press("Button_16");  // the first victory raises the player's level
    player->wait(0.5f);
    picture("campaign/back");
    press("Button_58_0", 1);  // the next stage is open
    EXPECT_EQ(player->reads("Label_03_1"), "狼群领地");
    press("Button_back_0");
    press("Button_back_0_1");
    until("Button_39");

    const int goldNow = account().m_gold, starsNow = stars(400101);
    enterAgain();
    EXPECT_EQ(stars(400101), starsNow);
    EXPECT_EQ(account().m_gold, goldNow);
}

TEST_F(Campaign, ABattleCanBeLeft) {
    openStages();
    enterStage();
    press("Button_2");
    player->wait(0.5f);
    picture("campaign/pause");
    press("Button_tc");
    until("Button_57");
    EXPECT_EQ(stars(400101), 0);
}

// Whoever has lost is led to where heroes grow, and can try again.
TEST_F(Campaign, ADefeatShowsTheWaysToGrowStronger) {
    for (const int hero : account().m_ownedHeroIds) account().getHeroWarDataWithID(hero).hp = 1;
    openStages();
    enterStage();
    until("Button_140_0", engine::Player::anyTag, 200);
    player->wait(1);
    picture("campaign/defeat");
    EXPECT_EQ(player->sounds.back(), "sound/Battle_Lose.mp3");
    EXPECT_EQ(stars(400101), 0);
    press("Button_140_3");
    until("Button_39");
    player->wait(1);
    picture("campaign/after-defeat");
}

// The result is sent again as soon as the server is found again; no victory is lost.
TEST_F(Campaign, AVictoryOutlivesTheServer) {
    openStages();
    enterStage();
    server.restart();
    press("Button_qd_0_0");
    fight();
    until("button2");
    EXPECT_GE(stars(400101), 1);
}
