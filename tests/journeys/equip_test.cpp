#include "tests/journeys/Journey.h"

#include "ui/Shorthand.h"
#include "ui/UIObjectManger.h"

namespace {

// A hero puts equipment on, makes it stronger, and learns.
class Equipment : public Journey {
protected:
    Equipment() {
        closeNotices();
        enterGame();
        for (const auto& [item, count] : std::map<int, int>{{100110, 100000}, {300002, 4}, {300001, 1}, {300005, 1}, {100101, 30}}) {
            const std::string line = formatted("give %s %d %d", QvCommon::getAccountName(), item, count);
            EXPECT_EQ(server.say(line), "ok") << line;
        }
        player->wait(1);
    }
    void open(const std::string& screen, Object* conf) {
        QvCommon::GotoAssignUi(screen, conf, UIObjectManger::sharedUIObjectManger()->m_curMainCity);
        player->wait(0.5f);
    }
    static const AccountHero_ST& hero() { return account().getHeroDataWithStringID(1002); }
    static int level(int slot) { return account().getItemDataWithIntID(hero().m_equip[slot]).m_level; }
};

TEST_F(Equipment, IsWornStrengthenedAndTakenOff) {
    const int power = account().getHeroWarDataWithID(1002).power;
    open("UIHeroEquipIntensify", dataOf({"", "1002", "1", "1"}));
    picture("equip/wear");
    press("panel_item");
    player->wait(0.5f);
    EXPECT_GT(hero().m_equip[1], 0);
    press("Button_qh");
    player->wait(0.5f);
    picture("equip/strengthen");
    const int gold = account().m_gold;
    press("btn_qh");
    player->wait(0.5f);
    picture("equip/strengthened");
    EXPECT_EQ(level(1), 2);
    EXPECT_EQ(account().m_gold, gold - 100);
    EXPECT_GT(account().getHeroWarDataWithID(1002).power, power);

    for (const int slot : {0, 4}) {
        press("Button_fram", slot);
        press("panel_item");
        player->wait(0.5f);
    }
    press("Button_qh");
    press("btn_qh_all");
    player->wait(3);
    for (const int slot : {0, 1, 4}) EXPECT_EQ(level(slot), account().m_equipStrengthLimit) << slot;
    picture("equip/all");
    press("Button_sj");
    player->wait(0.5f);
    picture("equip/advance");
    press("Button_th");
    press("Button_xx");
    player->wait(0.5f);
    EXPECT_EQ(hero().m_equip[4], 0);
    picture("equip/taken_off");
    press("btn_back");
    until("Button_39");
}

}  // namespace
