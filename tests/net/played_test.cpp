// A session on a network that the test plays.
#include "tests/net/Session.h"

using namespace engine;

TEST_F(Session, RunsOnAPlayedNetwork) {
    std::vector<std::string> asked, sent;
    // Every request gets the handshake, so connecting needs no real server.
    player.answerHttp = [&](const std::string& url) {
        asked.push_back(url);
        HttpReply reply;
        reply.body = server.handshake;
        return reply;
    };
    player.onSocketText = [&](const std::string& text) {
        sent.push_back(text);
        // Engine.IO tries out a new web socket with this pair of texts before it moves over to it.
        if (text == "2probe") player.socketSays("3probe");
    };
    // The clock is fixed because the time is part of the URL: 1000 becomes t=1000-0.
    player.setClock(1000);
    net().setServerUrl("far.away:7000/x");

    ASSERT_TRUE(connect());
    EXPECT_EQ(asked, Heard{"http://far.away:7000/engine.io/?EIO=3&transport=polling&t=1000-0"});
    Hold<Receiver> receiver = make<Receiver>();
    front().send("", 11101, receiver);
    EXPECT_EQ(sent.size(), 3u);
    // The length 8 has to be given, since the literal would otherwise end at its first zero byte,
    // after two bytes.
    player.socketSays('\4' + std::string("\x5d\x2b\0\0\0\0\0\0", 8) + std::string(32, 't') + "role");
    ASSERT_TRUE(hears(*receiver, 1));
    EXPECT_EQ(receiver->heard, Heard{"11101 role"});
    player.cutSocket();
    EXPECT_TRUE(reaches(13));
}
