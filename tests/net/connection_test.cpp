// How a session with the game server begins, lives and ends.
#include "tests/net/Session.h"

using namespace engine;
using Connection = Session;

TEST_F(Connection, SpeaksTheProtocolByteForByte) {
    Hold<Receiver> receiver = make<Receiver>();
    // Registered before connect(), so it sends its command while the state is still being told.
    // That is the earliest moment for a command to overtake the upgrade packet.
    struct AtOnce : Object {  // a command sent in the very call that tells of the connection
        Receiver* receiver;
        void onState(std::string, Object* state) {
            if (numberOf(state) == 11) front().send("", 11101, receiver);
        }
    };
    Hold<AtOnce> login = make<AtOnce>();
    login->receiver = receiver;
    ObserverManger::shareObserverManger()->registerCallBackEvent("netstate", login.get(), &AtOnce::onState);
    ASSERT_TRUE(connect());
    // After b4 comes, in base64, the layout that nextFrame() takes apart: command 11101, the token
    // set by Session, the version and an empty body.
    EXPECT_EQ(server.next(), "b4XSsAADAxMjM0NTY3ODlhYmNkZWYwMTIzNDU2Nzg5YWJjZGVmEicAAA==");
    EXPECT_TRUE(server.upgraded) << "a command came before the upgrade";

    // Each frame of the server brings the next token, also an error; one that is too short brings nothing.
    server.say(std::string("\4\xB8\x2D\0\0\xFC\x2A\0\0", 9) + std::string(32, 'n'));
    // 40 bytes, one less than the 41 that reply() puts before a body.
    server.say('\4' + std::string(39, 'x'));
    // Long enough, but it begins with 5 where reply() puts 4. Its token must not be taken either,
    // as the check of frame.token shows.
    server.say(std::string(60, '\5'));
    // The token is given because reply() would otherwise send 32 times t, and the next command
    // would carry that.
    server.reply(11101, 0, "role", std::string(32, 'n'));
    ASSERT_TRUE(hears(*receiver, 1));
    EXPECT_EQ(receiver->heard, Heard{"11101 role"});
    front().send("body", 11704, receiver);
    const auto frame = server.nextFrame();
    EXPECT_EQ(frame.cmd, 11704);
    EXPECT_EQ(frame.version, 10002);
    EXPECT_EQ(frame.token, std::string(32, 'n'));
    EXPECT_EQ(frame.body, "body");
}

TEST_F(Connection, TakesBothFormsOfTheHandshakeAndNoOther) {
    const std::string good = R"({"sid":"a","upgrades":["websocket"],"pingInterval":25000})";
    // The length counts the packet type too: good has 57 characters, so text("0" + good) begins
    // with "58:0".
    const auto text = [](const std::string& packet) { return std::to_string(packet.size()) + ":" + packet; };
    // Each payload with the state it must lead to: 11 is a connection, 12 a failed handshake. A
    // second packet after the first does no harm, while wrong or missing lengths, a cut payload,
    // another packet type, broken JSON, an empty or odd sid and a missing websocket upgrade all
    // fail.
    const std::pair<std::string, int> cases[] = {
        {GameServer::binaryPayload(good), 11},
        {text("0" + good), 11},
        {text("0" + good) + "1:6", 11},
        {"", 12},
        {std::string(1, '\0'), 12},
        {GameServer::binaryPayload(good).substr(0, 40), 12},
        {text("0" + good).substr(0, 40), 12},
        {std::string("\0\5\7", 3) + "0" + good, 12},
        {std::string("\0\xFF", 2) + "0" + good, 12},
        {std::string("\0\x0b\xFF", 3) + "0" + good, 12},
        {"99999999999999999999999999:0" + good, 12},
        {"0:0" + good, 12},
        {text("4" + good), 12},
        {text("0{\"sid\":"), 12},
        {text(R"(0{"sid":"","upgrades":["websocket"]})"), 12},
        {text(R"(0{"sid":"a","upgrades":[]})"), 12},
        {text(R"(0{"sid":"a b\r\n","upgrades":["websocket"]})"), 12},
    };
    for (const auto& [payload, state] : cases) {
        SCOPED_TRACE(testing::PrintToString(payload));
        server.handshake = payload;
        // Several cases in a row expect the same state, so the one before must be forgotten.
        events->states.clear();
        front().endSocket();
        front().connectSocket();
        EXPECT_TRUE(reaches(state));
    }
}

TEST_F(Connection, PingsAsOftenAsTheServerAsks) {
    // The seconds are three quarters of the interval's whole seconds: 10500 ms count as 10 s and
    // give 7.5. 900 ms hold no whole second and are treated like 25000.
    const std::pair<int, float> cases[] = {{10500, 7.5f}, {19999, 14.25f}, {900, 18.75f}, {25000, 18.75f}};
    for (const auto& [interval, seconds] : cases) {
        SCOPED_TRACE(interval);
        server.handshake = GameServer::binaryPayload(
            formatted(R"({"sid":"a","upgrades":["websocket"],"pingInterval":%d})", interval));
        server.pings = 0;
        ASSERT_TRUE(connect());
        // Half a second more than four pings need and less than a fifth: for 7.5 that is 30.5,
        // with the fifth due at 37.5.
        player.wait(4 * seconds + 0.5f);
        // The server counts on its own thread, so the last ping may still be on its way.
        for (int i = 0; i < 5000 && server.pings < 4; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        EXPECT_EQ(server.pings, 4);
    }
}

TEST_F(Connection, SurvivesADropAtEveryStep) {
    Hold<Receiver> receiver = make<Receiver>();
    // A drop during the polling handshake tells 12, a later one 13. From Connected on the probe
    // has been answered, so 11 comes first.
    const std::pair<GameServer::Step, Heard> cases[] = {
        {GameServer::Handshake, {"12"}}, {GameServer::HalfHandshake, {"12"}},   {GameServer::Upgrade, {"13"}},
        {GameServer::Probe, {"13"}},     {GameServer::Connected, {"11", "13"}}, {GameServer::Request, {"11", "13"}},
        {GameServer::HalfReply, {"11", "13"}},
    };
    for (const auto& [step, states] : cases) {
        SCOPED_TRACE(step);
        const int dialogs = shown("UIlianjieshibai");
        server.dropsAt = step;
        events->states.clear();
        front().endSocket();
        front().connectSocket();
        ASSERT_TRUE(until([&] { return !events->states.empty(); }));
        // At these two steps the server drops only when a command has come, so one has to be sent.
        if (step >= GameServer::Request) front().send("", 11201, receiver);
        ASSERT_TRUE(until([&] { return events->states.back() != 11; }));
        // Some more frames, in which a state or dialog told twice would show up.
        player.wait(0.2f);
        Heard seen;
        for (int state : events->states) seen.push_back(std::to_string(state));
        EXPECT_EQ(seen, states);
        EXPECT_EQ(shown("UIlianjieshibai"), dialogs + 1);

        // The player presses the button of that dialog, and goes on.
        server.dropsAt = GameServer::Never;
        events->resends = 0;
        player.press("Button_qd_0_0");
        ASSERT_TRUE(reaches(11));
        ASSERT_TRUE(until([&] { return events->resends == 1; }));
        // The 11201 from above is not in the queue, because serve() leaves before it stores it. So
        // this is the first frame of the new connection.
        EXPECT_EQ(server.nextFrame().cmd, 12601) << "the chat since then";
        // The receiver serves all cases and still holds what the earlier ones left.
        receiver->heard.clear();
        front().send("", 11101, receiver);
        EXPECT_EQ(server.nextFrame().cmd, 11101);
        server.reply(11101);
        ASSERT_TRUE(hears(*receiver, 1));
        EXPECT_EQ(receiver->heard, Heard{"11101 "});
    }
}

// The server is there but says nothing: the overlay offers to connect anew, and what waits is told again.
TEST_F(Connection, ASilentServerIsAskedAgainAfterTheDialog) {
    Hold<Receiver> receiver = make<Receiver>();
    ASSERT_TRUE(connect());
    front().send("", 11704, receiver);
    // Nobody replies to 11704, and by then the dialog with the button must be there.
    player.wait(5.2f);
    events->resends = 0;
    player.press("Button_qd_0_0");
    ASSERT_TRUE(until([&] { return events->resends == 1; }));
    // This line comes from unanswered(): the sender learns that no answer will come and can ask
    // again.
    EXPECT_EQ(receiver->heard, Heard{"nothing for 11704"});
}

// Pressed twice, the buttons of two dialogs lying on each other.
TEST_F(Connection, OfTwoAttemptsOneSessionRemains) {
    front().endSocket();
    front().connectSocket();
    front().endSocket();
    front().connectSocket();
    ASSERT_TRUE(reaches(11));
    // Gives the abandoned first attempt time to report itself, which the check of the states would
    // notice.
    player.wait(0.2f);
    // The server lowers its count only when its thread sees the socket go, so this has to be
    // waited for.
    EXPECT_TRUE(until([&] { return server.sessions() == 1; }));
    EXPECT_EQ(events->states, std::vector<int>{11});

    // And one that is ended while it connects does not come back.
    front().endSocket();
    front().connectSocket();
    player.wait();
    front().endSocket();
    player.wait(0.2f);
    EXPECT_TRUE(until([&] { return server.sessions() == 0; }));
    // The list was not cleared since the first half, so its single 11 shows that the ended attempt
    // told nothing.
    EXPECT_EQ(events->states, std::vector<int>{11});
}
