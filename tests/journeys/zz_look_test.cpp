/*
 * Plays one game with a fixed seed and clock through a market offer and the gift of a reward,
 * saving pictures on the way and printing the price shown beside what was paid.
 */
#include "state/ActiveManage.h"
#include "tests/journeys/Journey.h"
class Look : public Journey {
protected:
    Look() : Journey("--seed 7 --now 1700300000") { closeNotices(); enterGame(); }
};
TEST_F(Look, Saturday) {
    AccountDataManger& me = *AccountDataManger::sharedAccountDataManger();
    std::cout << "name " << me.m_name << std::endl;
    give(100109, 5000);
    press("Button_35");
    until("item", 0);
    player->wait(1);
    picture("look/market");
    press("item", 4);
    player->wait(0.5f);
    picture("look/offer");
    // Copies, as me refers to the live account: if gold falls from 500 to 300, the line below
    // prints 200 or 0.
    const int gold = me.m_gold, diamonds = me.m_diamond;
    const std::string price = player->reads("text_number_0");
    press("btn_sell_0");
    player->wait(1.5f);
    std::cout << "shown " << price << " paid " << gold - me.m_gold << " or " << diamonds - me.m_diamond << std::endl;
    press("Button_back_0_1_2_0");
    until("Button_39");
    tell("give 300002 1");
    tell("give 300002 2");
    untilPushed("RewardItem");
    player->wait(0.5f);
    picture("look/piece");
}
