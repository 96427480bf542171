// The server as a process of its own, over real sockets.
#include "tests/server/Client.h"

#include <gtest/gtest.h>

namespace {

TEST(Sockets, AnswersTheExactBytes) {
    ServerProcess server;
    Client client(server.port());
    const std::string token = client.logIn("alice");
    client.connect();
    client.send(11101, token, "");
    const ServerFrame role = client.read();
    EXPECT_EQ(role.command, 11101);
    EXPECT_EQ(role.status, 0);
    EXPECT_EQ(role.token, token);
    client.send(99999, token, "");
    const ServerFrame unknown = client.read();
    EXPECT_EQ(unknown.status, 102);
    EXPECT_TRUE(unknown.body.empty());
}

TEST(Sockets, ASecondLoginEndsTheFirstWithItsFirstFrame) {
    ServerProcess server;
    Client first(server.port()), second(server.port());
    const std::string one = first.logIn("alice");
    first.connect();
    first.send(11101, one, "");
    first.read();
    const std::string two = second.logIn("alice");
    first.send(11401, one, "");
    EXPECT_EQ(first.read().command, 11401) << "a login that is not used disturbs nobody";
    second.connect();
    second.send(11101, two, "");
    EXPECT_EQ(second.read().status, 0);
    const ServerFrame out = first.read();
    EXPECT_EQ(out.command, 11003);
    EXPECT_EQ(out.status, 10);
    EXPECT_TRUE(first.isClosed());
}

TEST(Sockets, BadFramesCloseTheSocketOnly) {
    ServerProcess server;
    Client good(server.port());
    const std::string token = good.logIn("alice");
    good.connect();
    good.send(11101, token, "");
    good.read();
    for (const std::string& text : {std::string("b4!!!"), std::string("b4AAAA"), "b4" + std::string(52, 'A')}) {
        Client bad(server.port());
        bad.connect();
        bad.sendText(text);
        EXPECT_TRUE(bad.isClosed()) << text;
    }
    Client other(server.port());
    other.connect();
    other.send(11101, std::string(32, 'f'), "");
    EXPECT_EQ(other.read().command, 11003) << "an unknown token";
    EXPECT_TRUE(other.isClosed());
    good.send(11101, token, "");
    EXPECT_EQ(good.read().status, 0);
}

TEST(Sockets, AKilledServerLosesNothingItAnswered) {
    ServerProcess server;
    Client client(server.port());
    const std::string token = client.logIn("alice");
    client.connect();
    Cmd::Newbies guide;
    guide.set_newbies(8700);
    client.send(11106, token, guide.SerializeAsString());
    client.read();
    server.restart();
    Client again(server.port());
    again.connect();
    again.send(11101, token, "");
    Cmd::Role role;
    ASSERT_TRUE(role.ParseFromString(again.read().body)) << "the session lives on, too";
    EXPECT_EQ(role.newbies(), 8700);
}

}  // namespace
