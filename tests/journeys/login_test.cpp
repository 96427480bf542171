/*
 * Plays the way from the login screen into the city and back: first start, registration, second
 * start, and a server that refuses, falls silent, restarts or hands the account to another client.
 * The fixture fills in the forms and can slip an answer of its own into the game. Where a test
 * turns off player->waitsForAnswers to act before an answer arrives, it turns it on again before
 * normal play goes on.
 */
#include "tests/journeys/Journey.h"

#include "engine/files.h"
#include "engine/stage.h"
#include "state/Shorthand.h"

#include <algorithm>

class Login : public Journey {
protected:
    // Text i goes into row i, so two texts fill in a login and three the registration form; rows
    // has no fourth entry.
    void write(const std::vector<const char*>& texts) {  // from the topmost row down
        for (size_t i = 0; i < texts.size(); ++i) {
            const char* const rows[] = {"Image_name", "Image_pasw", "Image_pasw_confirm"};
            player->touch(until(rows[i])->worldPosition());
            player->lift();
            player->type(texts[i]);
            player->closeKeyboard();
            player->wait(0.1f);
        }
    }
    // Stops with the name typed and the head 12403 picked, but nothing sent: the caller presses
    // button2 itself and can hold or restart the server around that press.
    void registerKnight(const char* name) {  // up to the last press
        press("Button_account");
        press("Button_zhuce");
        write({"knight2026", "secret99", "secret99"});
        picture("register");
        press("Button_zhuce");
        press("Button_icon", 12403);
        call(name);
    }
    void call(const char* name) {
        press("TextField");
        player->type(name);
        player->closeKeyboard();
        player->wait(0.1f);
    }
    // As soon as the game waits for this answer, it gets another one.
    void answerInstead(int command, int status, const std::string& body = "") {
        // Hides the fixture's server: this is the game's own socket manager, and the made-up
        // answer goes straight to its handler without crossing the network.
        ClientSocketManger& server = *ClientSocketManger::sharedClientSocketManger();
        player->waitsForAnswers = false;
        // An answer before the game has registered for the command would find no receiver. The
        // loop allows 250 pauses of 4 ms, about a second of real time.
        for (int i = 0; i < 250 && server.getDelegatelist(command).empty(); ++i) {
            ::usleep(4000);
            player->wait();
        }
        ASSERT_FALSE(server.getDelegatelist(command).empty());
        _SocketData answer{command, status, body};
        server.sendHandler(&answer);
        player->wait(0.3f);
    }
};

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

TEST_F(Login, ANewAccountChoosesItsNameAndComesBackWithIt) {
    closeNotices();
    player->wait(0.5f);
    picture("login_button");
    registerKnight("晨风");
    picture("new_role");
    press("button2");
    for (int i = 0; i < 400 && !player->sees("skip"); ++i) player->wait(0.1f);
    press("skip");
    until("Button_39");
    EXPECT_EQ(player->reads("Label_56"), "晨风");
    EXPECT_EQ(account().m_figure, 12403);

    end();
    engine::Settings::clear();  // another phone
    start();
    closeNotices();
    press("Button_account");
    write({"knight2026", "secret99"});
    picture("account");
    press("Button_denglu");
    until("Button_39");
    EXPECT_EQ(player->reads("Label_56"), "晨风");
}

TEST_F(Login, WhoeverWantsATakenNameChoosesAnother) {
    closeNotices();
    registerKnight("赵子龙");  // the first of the arena
    press("button2");
    until("btn_ok");
    player->wait(0.5f);
    picture("taken_name");
    press("btn_ok");
    // The name alone is entered again; the head picked in registerKnight() has to survive the
    // refusal and go out with the second press.
    call("晨风");
    press("button2");
    press("skip");
    until("Button_39");
    EXPECT_EQ(player->reads("Label_56"), "晨风");
    EXPECT_EQ(account().m_figure, 12403) << "the head of the first try";
}

TEST_F(Login, AChosenNameOutlivesTheConnection) {
    closeNotices();
    registerKnight("晨风");
    player->press("button2");
    player->waitsForAnswers = false;
    // Goes on in steps of half a millisecond, for about five seconds at most, and stops once the
    // request has been sent, so that the restart falls between the request and the rest of the
    // login.
    for (int i = 0; i < 10000 && !sent(client_protocol::CP_UPDATE_ROLE); ++i) {
        ::usleep(500);
        player->wait();
    }
    server.restart();
    player->waitsForAnswers = true;
    press("Button_qd_0_0");
    press("skip");
    until("Button_39");
    EXPECT_EQ(player->reads("Label_56"), "晨风");
    EXPECT_EQ(account().m_figure, 12403);
}

TEST_F(Login, AChosenNameStaysWithItsAccount) {
    closeNotices();
    registerKnight("晨风");
    // Held before the press, the server leaves the naming unanswered until the login button is
    // back. Another account enters then, and it must not receive the name.
    server.hold(true);
    player->press("button2");
    player->waitsForAnswers = false;
    until("Button_6");
    server.hold(false);
    player->waitsForAnswers = true;
    QvCommon::setAccountName("squire2026");
    enterGame();
    EXPECT_NE(player->reads("Label_56"), "晨风");
}

TEST_F(Login, ARefusalAndASilentServerGiveTheButtonBack) {
    closeNotices();
    QvCommon::setAccountName("a&b");  // no server takes that name
    press("Button_6");
    until("Label_txt");  // says why
    until("Button_6", engine::Player::anyTag, 3);

    QvCommon::setAccountName("");
    // This port is expected to answer nobody, so the button disappears for the attempt and comes
    // back when that has run out; the limit is therefore 12 here and 3 for the refusal above.
    QvCommon::setCurrentServerIp("127.0.0.1:1");
    press("Button_6");
    player->wait(0.1f);
    EXPECT_FALSE(player->sees("Button_6"));
    until("Button_6", engine::Player::anyTag, 12);
    QvCommon::setCurrentServerIp("127.0.0.1:" + std::to_string(server.port()));
    enterGame();
}

TEST_F(Login, ALoadThatStoppedOnTheWayIsTriedAgain) {
    closeNotices();
    player->press("Button_6");
    answerInstead(client_protocol::CP_LOAD_ITEM, 10003);
    player->press("btn_ok");
    player->wait(0.3f);
    player->press("Button_6");
    // Status 0 reports success, but as a protobuf message the lone byte 0xff is the start of a
    // number that is never finished, so reading the body fails.
    answerInstead(client_protocol::CP_LOAD_ITEM, 0, "\xff");  // cannot be read
    EXPECT_FALSE(player->sees("Button_6"));
    player->wait(10);
    picture("silent");
    player->waitsForAnswers = true;
    enterGame();
}

// Whichever reply was the last one, the dialog connects again and the chain leads into the city.
TEST_F(Login, AServerThatDiesOnTheWayIsFoundAgain) {
    closeNotices();
    enterGame();
    for (const char* reply : {"heave user =", "heroes:", "items:", "team:", "market debugstr", "friends:", "stages:", "arena:",
                              "CP_LOAD_ACHIEVEMENT", "CP_LOAD_PATA", "throne:"}) {
        SCOPED_TRACE(reply);
        end();
        start();
        press("Button_ok");
        player->wait(0.5f);
        player->press("Button_6");
        const auto heard = [&] {
            return std::ranges::any_of(player->logged, [&](const std::string& line) { return line.find(reply) != line.npos; });
        };
        for (int i = 0; i < 4000 && !heard(); ++i) player->wait();
        ASSERT_TRUE(heard());
        server.restart();
        press("Button_qd_0_0");
        until("Button_39");
    }
}

TEST_F(Login, ASecondClientSendsTheFirstBackToTheLogin) {
    closeNotices();
    enterGame();
    Client other(server.port());
    const std::string token = other.logIn(QvCommon::getAccountName());
    other.connect();
    other.send(11101, token, "");
    EXPECT_EQ(other.read().status, 0);
    until("Button_6");
}

// The end of the connection comes in the same frame as the news or in the next one. Nobody offers to connect again.
TEST_F(Login, WhoeverWasSentAwayEntersAgain) {
    closeNotices();
    enterGame();
    // Eight rounds give both orders a chance to occur.
    for (int i = 0; i < 8; ++i) {
        server.say("kick " + QvCommon::getAccountName());
        untilPushed("Button_ok");
        player->wait(0.5f);
        EXPECT_EQ(player->reads("Label_txt"), words(10070)) << "above the notice";
        picture("sent_away");
        ASSERT_FALSE(player->sees("Button_qd_0_0"));
        press("Button_ok");
        player->wait(0.3f);
        enterGame();
    }
}
