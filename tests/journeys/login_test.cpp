#include "tests/journeys/Journey.h"

using Login = Journey;

TEST_F(Login, ANewPlayerReachesTheCityAndComesBack) {
    until("Button_ok");
    player->wait(0.5f);
    picture("notice");
    press("Button_ok");
    player->wait(0.5f);
    picture("servers");
    press("serverItem", 1);
    player->wait(0.5f);
    picture("login");
    enterGame();
    picture("city");
    EXPECT_EQ(player->reads("Label_58_0"), "1");
    const std::string name = player->reads("Label_56");
    end();

    start();
    press("Button_ok");
    EXPECT_FALSE(player->sees("serverItem"));
    enterGame();
    EXPECT_EQ(player->reads("Label_56"), name) << "the same account";
}
