/*
 * Plays hero 1002 through levels, quality and a star by pressing the buttons of the hero's screen,
 * then walks through three of the guide's lessons on that screen. The fixture enters the game;
 * each test gives the needed items itself before it opens anything. The first test reaches the
 * screen through the hall and compares the account, and some texts on the screen, after each kind
 * of growth. The second jumps to the screen directly and compares the guide's step after each
 * lesson.
 */
#include "tests/journeys/Journey.h"

#include "state/Shorthand.h"
#include "ui/UIObjectManger.h"

namespace {

// A hero grows in every way that its screen offers.
class Heroes : public Journey {
protected:
    Heroes() {
        closeNotices();
        enterGame();
    }
    // Opens the screen over the present city without going through the hall, and returns once its
    // level button is there.
    void open() {
        QvCommon::GotoAssignUi("UIHeroDetails", dataOf(1002), UIObjectManger::sharedUIObjectManger()->m_curMainCity);
        until("Button_sj_0");
    }
    static const AccountHero_ST& hero() { return account().getHeroDataWithStringID(1002); }
};

TEST_F(Heroes, GrowInLevelQualityAndStars) {
    give(100102, 5);
    give(101002, 20);
    press("Button_26");
    press("Button_panels", 1002);
    until("Button_sj_0");
    player->wait(0.5f);
    picture("hero/details");
    for (const char* door : {"Button_jn", "Button_shx", "Button_jia"}) {
        press(door);
        picture(formatted("hero/%s", door));
        press("btn_close");
    }
    press("btn_fram", 1);
    until("Button_th");
    press("btn_back");
    // Read before the first level is gained, so the comparison further down covers the levels and
    // the quality together.
    const int power = account().getHeroWarDataWithID(1002).power;

    // One press is one level, from 1 to 3, where the text below must read "3/3" before the quality
    // is raised.
    for (int level = 2; level <= 3; ++level) {
        press("Button_sj_0");
        player->wait(0.5f);
        EXPECT_EQ(hero().m_level, level);
    }
    EXPECT_EQ(player->reads("txt_jleve"), "3/3");

    // Taken after the levels, so the difference of 500 is the price of the quality alone.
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
    press("Button_back_0_0");
    until("Button_39");
}

// Each lesson begins on another screen; here the player does what the hand points at, and reads what is said.
TEST_F(Heroes, LessonsLeadThroughTheScreen) {
    give(100102, 5);
    give(101002, 20);
    open();
    press("Button_sj_0");
    press("btn_back");
    // The guide is switched on only now, after a level has been gained and the screen left, so
    // those presses do not move its step.
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    guide.m_isNewHand = true;
    const struct { int from, to; std::vector<const char*> presses; } lessons[] = {
        {8780, 8784, {"Button_sj_0", "", "btn_back"}},
        {8804, 8810, {"Button_sj", "button2", "Button_18", "", ""}},
        {8849, 8856, {"", "", "", "Button_sx", "button2", "Button_18_0", ""}}};
    for (const auto& lesson : lessons) {
        SCOPED_TRACE(lesson.from);
        guide.m_tid = lesson.from;
        open();
        int number = 0;
        for (const char* widget : lesson.presses) {
            player->wait(1);
            picture(formatted("lesson/%d_%d", lesson.from, number++));
            // A named widget is waited for and touched at its centre; an entry without a name is a
            // tap on a fixed place, to go on past what is said.
            player->touch(*widget ? until(widget)->worldBox().centre() : Point{360, 300});
            player->lift();
        }
        player->wait(1);
        EXPECT_EQ(guide.m_tid, lesson.to);
        // The next lesson opens the screen afresh, so everything has to be closed first.
        NewHandManger::closeAllSenceUI();
        player->wait(0.5f);
    }
}

}  // namespace
