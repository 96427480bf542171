/*
 * Pays through the server's console, claims the rewards on the activity screen and compares gold
 * and diamonds with what was there before. The fixture logs in first, so that tell() has an
 * account to name. choose() starts from the city, so the test leaves the screen with Button_back
 * before it chooses again.
 */
#include "state/Shorthand.h"
#include "tests/journeys/Journey.h"

// From a payment to its rewards.
class Activities : public Journey {
protected:
    Activities() {
        closeNotices();
        enterGame();
    }
    void choose(int activity) {
        press("Button_41");
        // Without a tag any entry will do: it shows that the list is there before the pages are
        // turned.
        until("Button_fchl");
        for (int page = 0; page < 2; ++page) press("Button_right");
        player->wait(0.5f);
        press("Button_fchl", activity);
        player->wait(0.5f);
    }
};

TEST_F(Activities, EveryReachedGoalIsClaimedOnce) {
    constexpr int paidToday = 12107, throne = 12109;
    const auto isMarked = [&] { return until("Button_fchl", paidToday)->at("img_red").visible; };
    tell("pay 613001");
    choose(throne);
    EXPECT_EQ(player->reads("Label_3"), "宝座之争");
    EXPECT_FALSE(player->sees("Button_finish"));
    press("Button_fchl", paidToday);
    player->wait(0.5f);
    EXPECT_EQ(player->reads("Label_3"), "首充大礼");
    picture("activity/reached");
    player->touch("Image_1", 100110);
    player->wait(0.3f);
    picture("activity/tip");
    player->lift();

    const int gold = account().m_gold, diamonds = account().m_diamond;
    EXPECT_TRUE(isMarked());
    player->waitsForAnswers = false;  // all at once
    std::vector<int> goals;  // an early answer makes new rows
    // Tags are kept rather than widgets, as a pointer to a row would not outlast its replacement.
    for (const auto& row : until("ListView_38")->children()) goals.push_back(as<Widget>(row.get())->at("Button_finish").tag);
    for (const int goal : goals) player->press("Button_finish", goal);
    player->waitsForAnswers = true;
    player->wait(0.5f);
    EXPECT_FALSE(player->sees("Button_finish"));
    picture("activity/claimed");
    EXPECT_FALSE(isMarked());
    EXPECT_EQ(account().m_gold, gold + 20000);
    EXPECT_EQ(account().m_diamond, diamonds + 50);
    press("Button_back");
    player->wait(0.5f);

    choose(paidToday);  // the server has kept it
    EXPECT_FALSE(player->sees("Button_finish"));
    EXPECT_TRUE(player->sees("Image_36"));
}
