// What screens and the real server say to each other.
#include "engine/stage.h"
#include "screens/lineup/UiCamp.h"
#include "state/Shorthand.h"
#include "tests/journeys/Journey.h"
#include "ui/UIObjectManger.h"

namespace {

// Plays against a running server and checks that both sides agree afterwards. The constructor
// closes the notices and enters the game, so a test begins in the main city. Replies take real
// time, so after a press the tests wait for a widget, a scene or a closed screen before they read
// the account.
class Talk : public Journey {
protected:
    Talk() {
        closeNotices();
        enterGame();
    }
    void openFirstStage() {
        press("Button_39");
        press("Button_1");
        until("Button_57");
    }
};

TEST_F(Talk, TheServerKeepsTheMainTeam) {
    // The editor is put straight into the main city instead of being reached through the menus.
    // The link tells when it has closed.
    const Link<UiCamp> editor = UiCamp::create();
    editor->setCamp(LineUpMode::MainTeam);
    UIObjectManger::sharedUIObjectManger()->m_curMainCity->add(editor);
    press("1002");  // goes home
    press("Button_back");
    // Gives the server up to five seconds. In this mode the editor closes after the team has been
    // confirmed.
    for (int i = 0; i < 50 && editor; ++i) player->wait(0.1f);
    ASSERT_FALSE(editor);
    const std::vector<std::string> team = account().getNomalLineupVector();
    EXPECT_EQ(std::ranges::count(team, "0"), 4);
    // The program is ended and started again, so the team that is compared below has to come from
    // the server.
    end();

    start();
    press("Button_ok");
    enterGame();
    EXPECT_EQ(account().getNomalLineupVector(), team);
}

TEST_F(Talk, AStageIsEnteredOnceAndItsTriesAreReset) {
    openFirstStage();
    constexpr int price = 50;
    const int free = vipRow().free_reset_elite_checkpoints_times, diamonds = account().m_diamond;
    // One round more than there are free resets: those cost nothing, and the last one costs 50.
    // With two paid rounds the comparison with diamonds - price would fail.
    for (int resets = 1; resets <= free + 1; ++resets) {
        tell("won 400101");
        // Uses up the tries on this side, so that there is something to reset.
        account().updateCopyCountWithId(400101, 10);
        press("Button_40");
        press("button2");
        player->wait(0.5f);
        EXPECT_EQ(account().getCopyDataWithId(400101).m_reset, resets);
        EXPECT_EQ(account().getCopyDataWithId(400101).m_count, 0);
        EXPECT_EQ(account().m_diamond, resets > free ? diamonds - price : diamonds);
    }
    EXPECT_EQ(player->reads("Label_01_2"), words(10048) + "10/10");

    press("Button_57");
    // Entering needs a reply and a change of scene, for which there are up to five seconds.
    for (int i = 0; i < 50 && Stage::scene()->tag != SceneWar; ++i) player->wait(0.1f);
    EXPECT_EQ(Stage::scene()->tag, SceneWar);
    EXPECT_FALSE(account().m_copyRooms.empty());
    EXPECT_FALSE(account().m_skipStageIntro);
}

// Who runs out of gold there is led to the stages.
TEST_F(Talk, TheTavernKnowsItsFreeDrawsAfterABattle) {
    press("Button_40");
    until("Button_gmy_0");
    account().m_tavernSilverCountdown = 3600;  // as it was before the battle
    // The open screens are saved and built again with the city, as on the way back from a battle.
    // The tavern then has to show a free draw, although the account still held an hour to wait.
    UIOpenManager::shareUIOpenManager()->BackupUiData();
    QvCommon::ShowSceneMaincity(true);
    player->wait(0.5f);
    EXPECT_EQ(until("Image_32_0_0")->at("Label_01_7").text(), words(10337));
}

}  // namespace
