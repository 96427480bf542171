#include "tests/journeys/Journey.h"

#include "ui/Shorthand.h"
#include "ui/UIObjectManger.h"

namespace {

// A hero grows in every way that its screen offers.
class Heroes : public Journey {
protected:
    Heroes() {
        closeNotices();
        enterGame();
    }
    void give(int item, int count) {
        const std::string line = formatted("give %s %d %d", QvCommon::getAccountName(), item, count);
        EXPECT_EQ(server.say(line), "ok") << line;
    }
    static const AccountHero_ST& hero() { return account().getHeroDataWithStringID(1002); }
};

TEST_F(Heroes, GrowInLevelQualityAndStars) {
    give(100102, 5);
    give(101002, 20);
    player->wait(1);
    QvCommon::GotoAssignUi("UIHeroDetails", dataOf(1002), UIObjectManger::sharedUIObjectManger()->m_curMainCity);
    until("Button_sj_0");
    player->wait(0.5f);
    picture("hero/details");
    const int power = account().getHeroWarDataWithID(1002).power;

    for (int level = 2; level <= 3; ++level) {
        press("Button_sj_0");
        player->wait(0.5f);
        EXPECT_EQ(hero().m_level, level);
    }
    EXPECT_EQ(player->reads("txt_jleve"), "3/3");

    const int gold = account().getUserGold();
    press("Button_sj");
    player->wait(0.5f);
    picture("hero/ask_quality");
    press("button2");
    until("Button_18");
    player->wait(3);
    picture("hero/new_quality");
    EXPECT_EQ(hero().m_quality, 1);
    EXPECT_EQ(account().getUserGold(), gold - 500);
    EXPECT_GT(account().getHeroWarDataWithID(1002).power, power);
    press("Button_18");

    press("Button_sx");
    player->wait(0.5f);
    picture("hero/ask_star");
    press("button2");
    until("Button_18_0");
    player->wait(3);
    picture("hero/new_star");
    EXPECT_EQ(hero().m_star, 1);
    press("Button_18_0");
    player->wait(0.5f);
    picture("hero/grown");
    EXPECT_EQ(player->reads("txt_spcount"), "0/50");
    press("btn_back");
    until("Button_39");
}

}  // namespace
