/*
 * Sends requests whose answers come late or get lost, and compares the open screen with the same
 * screen opened anew. A case walks to its screen, makes its last press while the server holds its
 * answers back, and reconnects; then the texts are noted, everything is closed, the same way is
 * walked again and the texts must agree. Holding the server and telling the player not to wait go
 * together, and both are undone before ordinary presses go on. Cases within a test share one
 * account, so what one of them spends is spent for those that follow.
 */
#include "tests/journeys/Journey.h"

#include "scenes/maincity/MainCityScence.h"
#include "state/Shorthand.h"

namespace {

// The connection is lost while the server answers. Once it is back, every screen must show what it would show if it were
// opened again.
class LostAnswers : public Journey {
protected:
    LostAnswers() {
        closeNotices();
        enterGame();
        for (const char* line : {"level 30", "heroes 20", "give 100109 9000", "give 100110 90000", "give 100111 900", "pay 613005"})
            tell(line);
        enterAgain();
        give(101004, 10);
        tell("apply ");
    }
    struct Step {
        // Not explicit, so that a plain string in a list becomes a step with any tag, while
        // {"Button_fchl", 12107} names one particular button.
        Step(const char* widget, int tag = engine::Player::anyTag) : widget(widget), tag(tag) {}
        const char* widget;
        int tag;
    };
    using Way = std::vector<Step>;

    // The server hears what is asked, and its answer goes with the connection.
    void loseAnswer(const std::function<void()>& ask) {
        server.hold(true);
        // Switched off before asking, because the answer is being held back and waiting for it
        // would lead nowhere.
        player->waitsForAnswers = false;
        ask();
        player->wait(0.7f);
        ::usleep(50000);
        // Reconnecting comes before the release. In the other order the held answer would still
        // arrive over the old connection, and nothing would be lost.
        ClientSocketManger::sharedClientSocketManger()->reconnect();
        server.hold(false);
        player->waitsForAnswers = true;
        EXPECT_EQ(until("Label_txt")->text(), "网络已经恢复。");
        player->wait(2.5f);
    }
    void pressAll(const Way& way) {
        for (const auto& [widget, tag] : way) press(widget, tag);
        player->wait(1);
    }
    void open(const char* building, const Way& way = {}) {
        as<MainCityScence>(QvCommon::getUiPtrByName("MainCityScence"))->openUI(building);  // some lie below the view
        player->wait(0.5f);
        pressAll(way);
    }
    void expectAsOpenedAgain(const char* building, const Way& way = {}) {
        // Noted before anything closes, as this is the state after the loss. An empty string from
        // differences means that both lists of texts agree. The screen is left open again at the
        // end.
        const auto now = allTexts();
        QvCommon::CloseAllOpenedUi("");
        player->wait(0.5f);
        open(building, way);
        EXPECT_EQ(differences(now, allTexts()), "");
    }
};

TEST_F(LostAnswers, LeaveEveryScreenAsTheServerHasIt) {
    // way leads to the screen, the last step of ask is the one whose answer is lost, and look
    // opens what shows the outcome. For "arena reset", Button_rf_0 is pressed normally, button2
    // loses its answer, and Button_rf_0 is pressed once more so that the prompt is compared too.
    const struct { const char *name, *building; Way way, ask, look; } cases[] = {
        {"calendar", "Button_23", {}, {}, {}},
        {"tasks", "Button_29", {}, {"Button_finish"}, {}},
        {"activities", "Button_41", {"Button_right", "Button_right", {"Button_fchl", 12107}}, {"Button_finish"}, {}},
        {"free draw", "Button_40", {}, {"Button_gmy_0"}, {}},
        {"arena reset", "Button_31", {}, {"Button_rf_0", "button2"}, {"Button_rf_0"}},
        {"exchange", "Button_31", {"Button_46"}, {"Button_sx_0", "button2"}, {"Button_sx_0"}},
        {"boss reset", "Button_31_0", {}, {"Button_01_3", "button2"}, {"Button_01_3"}},
        {"throne reset", "Button_31_0_1", {}, {"Button_40_0", "button2"}, {"Button_40_0"}},
        {"stage reset", "Button_39", {"Button_1"}, {"Button_40", "button2"}, {"Button_40"}},
        {"tower reset", "Button_38", {}, {"Button_cz", "button2"}, {"Button_cz"}},
        {"gold", "jingbi", {}, {"btn_ok", "button2"}, {"btn_ok"}},
        {"market", "Button_35", {}, {"Button_sx", "button2"}, {"Button_sx"}},
        {"mail", "Button_30", {}, {"Button_detail", "Button_close"}, {}},
        {"friends", "Button_34", {"Button_friend", "Button_hysq"}, {"Button_86"}, {}},
        {"new hero", "Button_26", {}, {{"Button_hc", 1004}}, {}},
        {"skills", "Button_26", {{"Button_panels", 1002}, "Button_jn"}, {{"btn_lvup", 0}}, {}},
        {"hero", "Button_26", {{"Button_panels", 1002}}, {"Button_sj_0"}, {}},
    };
    for (const auto& [name, building, way, ask, look] : cases) {
        SCOPED_TRACE(name);
        open(building, way);
        // All steps but the last: {"Button_rf_0", "button2"} gives one press, {"Button_finish"}
        // none. An empty list has no last step to leave out, and end() - 1 would be undefined
        // there.
        pressAll({ask.begin(), ask.empty() ? ask.end() : ask.end() - 1});
        loseAnswer([&] {
            if (!ask.empty()) return player->press(ask.back().widget, ask.back().tag);
            // The calendar alone has an empty ask; its first entry is touched by its place instead
            // of by a name.
            player->touch(player->sees("ScrollView_allItem")->children().front()->worldBox().centre());
            player->lift();
        });
        pressAll(look);
        picture(std::string("connection/") + name);
        Way again = way;
        again.insert(again.end(), look.begin(), look.end());
        expectAsOpenedAgain(building, again);
        QvCommon::CloseAllOpenedUi("");
        player->wait(0.3f);
    }
}

TEST_F(LostAnswers, BringTheOffersOfTheBlackMarketAfterAll) {
    press("Button_35");
    until("Button_hs");
    loseAnswer([&] { player->press("Button_hs"); });
    EXPECT_TRUE(player->sees("item", 8));
    EXPECT_FALSE(player->sees("Button_hs")->enabled) << "the tab stays";
}

// The program slept; what is open comes right when it wakes.
TEST_F(LostAnswers, ANewDayReachesTheScreensThatAreOpen) {
    for (const char* building : {"Button_35", "Button_40", "Button_36", "Button_23"}) {
        SCOPED_TRACE(building);
        open(building);
        // Seven steps of 86400 seconds pass through every day of the week. The server's clock is
        // not set back between the buildings, so the next one goes on from the day reached.
        for (int day = 0; day < 7; ++day) {
            SCOPED_TRACE(day);
            ASSERT_EQ(server.say("time +86400"), "ok");
            QvCommon::UpdateDataWhenTimeout();
            player->wait(2);
            expectAsOpenedAgain(building);
        }
        QvCommon::CloseAllOpenedUi("");
        player->wait(0.3f);
    }
}

// The player does not wait for the answer, and goes on.
TEST_F(LostAnswers, ALateOneKeepsTheMailsApart) {
    open("Button_30");
    // A reference, so that the size asked for below follows the list as the answer shortens it.
    const auto& all = account().m_mails;
    const auto gifts = std::ranges::find_if(all, [](const MailItem_ST& mail) { return mail.m_type != 0; });
    const size_t mails = all.size();
    // The tag of a button is the mail's place in the list, hence the distance from the beginning.
    pressAll({{"Button_detail", int(gifts - all.begin())}});
    server.hold(true);
    player->waitsForAnswers = false;
    player->press("button_receive");
    player->press("buttonClose_0");
    player->wait(0.5f);
    server.hold(false);
    untilTrue([&] { return all.size() < mails; });
    player->waitsForAnswers = true;
    const std::string title = all.back().m_title;
    // With five mails and the gift at place 2, four remain, and the button with tag 3 must open
    // the one now at place 3. A late answer that left the buttons with their old places would show
    // another title.
    press("Button_detail", int(all.size()) - 1);
    EXPECT_EQ(player->reads("Label_9"), title);
}

}  // namespace
