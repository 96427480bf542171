// The server as a process of its own, over real sockets.
#include "tests/server/Client.h"

#include "net/client_protocol.h"

#include <gtest/gtest.h>

namespace {

using namespace std::string_literals;
using namespace client_protocol;

// Gives the body of a request that carries nothing but an id. The tests of the killed server and
// of the payment send it with CP_TOWER_ENTER to begin a fight.
std::string idBytes(int tid) {
    Cmd::TemplateIdx_Request request;
    request.set_tid(tid);
    return request.SerializeAsString();
}

TEST(Sockets, AnswersTheExactBytes) {
    ServerProcess server;
    Client client(server.port());
    EXPECT_EQ(client.get("/hotversion?version=1"), "no");
    EXPECT_EQ(client.get("/login?fuid=a%26b&server=901001&version=10002"), "e=2");
    EXPECT_EQ(client.get("/login?fuid=%80%80%80%80%80%80%80%80%80%80%80&server=901001&version=10002"), "e=2") << "no UTF-8";
    EXPECT_EQ(client.get("/login?fuid=alice&server=901001&version=10001"), "e=4");
    EXPECT_EQ(client.get("/login?fuid=alice&fname=qv&server=901001&version=10002"), "e=5") << "a slip of the finger makes no account";
    EXPECT_TRUE(client.get("/login?fuid=alice&server=901001&version=10002").starts_with("e=0&n=alice&u=100001&t="));
    const std::string greeting = client.get("/engine.io/?EIO=3&transport=polling&t=1");
    // The payload frames its packet with a zero byte for text, the length as one byte per decimal
    // digit, here 9 and 7, and 0xff. So 97 bytes follow: the packet type '0' and 96 bytes of JSON,
    // which makes 4 + 97 = 101 in all. The literal needs its s suffix because it begins with a
    // zero byte.
    EXPECT_EQ(greeting.substr(0, 12), "\0\x09\x07\xff\x30{\"sid\":"s.substr(0, 12));
    EXPECT_EQ(greeting.size(), 5u + 96u);

    const std::string token = client.logIn("alice");
    client.connect();
    client.send(CP_TOWER_RESULT, token, "");
    // After the byte 4 come two four-byte numbers, low byte first, and then the token: b8 2d is
    // 0x2db8, or 11704, and e1 2e is 0x2ee1, or 12001.
    EXPECT_EQ(client.readWhole(), "\x04\xb8\x2d\0\0\xe1\x2e\0\0"s + token) << "there is no fight to end";
    client.send(99999, token, "");
    EXPECT_EQ(client.read().status, 102);

    Client stranger(server.port());
    stranger.connect();
    stranger.sendText("b4XSsAADAxMjM0NTY3ODlhYmNkZWYwMTIzNDU2Nzg5YWJjZGVmEicAAA==");  // a token of nobody
    EXPECT_EQ(stranger.readWhole(), "\x04\xfb\x2a\0\0\x0a\0\0\0"s + std::string(32, '\0'));
    EXPECT_TRUE(stranger.isClosed());
}

TEST(Sockets, ASecondLoginEndsTheFirstWithItsFirstFrame) {
    ServerProcess server;
    Client first(server.port()), second(server.port());
    const std::string one = first.logIn("alice");
    first.connect();
    first.send(CP_LOAD_ROLE, one, "");
    first.read();
    const std::string two = second.logIn("alice");
    first.send(CP_LOAD_ITEM, one, "");
    EXPECT_EQ(first.read().command, CP_LOAD_ITEM) << "a login that is not used disturbs nobody";
    second.connect();
    second.send(CP_LOAD_ROLE, two, "");
    EXPECT_EQ(second.read().status, 0);
    // Nothing was sent on the first socket since its last reply, so this read waits for a frame
    // that the server pushes by itself before it closes the connection.
    const ServerFrame out = first.read();
    EXPECT_EQ(out.command, CP_KICKOUT);
    EXPECT_EQ(out.status, 10);
    EXPECT_TRUE(first.isClosed());
}

TEST(Sockets, BadFramesCloseTheSocketOnly) {
    ServerProcess server;
    Client good(server.port());
    const std::string token = good.logIn("alice");
    good.connect();
    good.send(CP_LOAD_ROLE, token, "");
    good.read();
    // The first text is no Base64, the second decodes to 3 bytes, and the 52 letters of the third
    // to 39 zero bytes. Each needs a new client, because its socket is closed afterwards.
    for (const std::string& text : {std::string("b4!!!"), std::string("b4AAAA"), "b4" + std::string(52, 'A')}) {
        Client bad(server.port());
        bad.connect();
        bad.sendText(text);
        EXPECT_TRUE(bad.isClosed()) << text;
    }
    good.send(CP_LOAD_ROLE, token, "");
    EXPECT_EQ(good.read().status, 0);
    const std::string other = good.logIn("bob");
    good.send(CP_LOAD_ROLE, other, "");
    EXPECT_TRUE(good.isClosed()) << "a socket keeps its token";
}

TEST(Sockets, AKilledServerLosesNothingItAnswered) {
    ServerProcess server;
    Client client(server.port());
    const std::string token = client.logIn("alice");
    client.connect();
    client.send(CP_TOWER_ENTER, token, idBytes(400101));
    ASSERT_EQ(client.read().status, 0);
    Cmd::TowerResult_Request won;
    won.set_tid(400101);
    won.set_appraise(3);
    client.send(CP_TOWER_RESULT, token, won.SerializeAsString());
    const ServerFrame paid = client.read();
    ASSERT_EQ(paid.status, 0);
    // The old client's socket ended with the old process, so a new one connects, but it uses the
    // same token without logging in. That works only if the session and the reply already given
    // outlive the process.
    server.restart();
    Client again(server.port());
    again.connect();
    again.send(CP_TOWER_RESULT, token, won.SerializeAsString());
    EXPECT_EQ(again.read().body, paid.body) << "the session lives on, and the same result gets the same reply";
    Cmd::TowerResult_Response reply;
    reply.ParseFromString(paid.body);
    again.send(CP_LOAD_ROLE, token, "");
    Cmd::Role role;
    ASSERT_TRUE(role.ParseFromString(again.read().body));
    EXPECT_EQ(role.gold(), reply.finalgold()) << "paid once";
}

TEST(Sockets, APaymentWaitsForTheCity) {
    ServerProcess server;
    Client client(server.port());
    const std::string token = client.logIn("alice");
    client.connect();
    // Sends a request and gives the command of the very next frame. A pushed CP_RECHARGE that came
    // first would be returned in place of the reply, and that is how the checks below notice a
    // payment at the wrong time.
    const auto next = [&](Client& from, int command, const std::string& body = "") {
        from.send(command, token, body);
        return from.read().command;
    };
    EXPECT_EQ(next(client, CP_LOAD_ROLE), CP_LOAD_ROLE);
    EXPECT_EQ(next(client, CP_LOAD_STATUS), CP_LOAD_STATUS);
    EXPECT_EQ(server.say("pay alice 613000"), "ok");
    EXPECT_EQ(client.read().command, CP_RECHARGE) << "in the city it comes at once";
    EXPECT_EQ(next(client, CP_TOWER_ENTER, idBytes(400101)), CP_TOWER_ENTER);
    // The payment is accepted at once, but the player is in a fight now, so its message is held
    // back until CP_LOAD_STATUS is asked for again.
    EXPECT_EQ(server.say("pay alice 613000"), "ok");
    EXPECT_EQ(next(client, CP_LOAD_ITEM), CP_LOAD_ITEM) << "not in the fight";
    Client again(server.port());  // the connection was lost on the way
    again.connect();
    EXPECT_EQ(next(again, CP_LOAD_STATUS), CP_LOAD_STATUS);
    EXPECT_EQ(again.read().command, CP_RECHARGE);
    EXPECT_EQ(server.say("pay alice 613000"), "ok");
    EXPECT_EQ(again.read().command, CP_RECHARGE);
}

}  // namespace
