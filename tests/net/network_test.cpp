// HTTP requests and web sockets over real connections.
#include "engine/net.h"
#include "engine/player.h"
#include "tests/net/TestServer.h"

#include <gtest/gtest.h>

using namespace engine;
using Guest = TestServer::Guest;

namespace {

// Frames, until it has come true: for at most five seconds.
bool until(Player& player, const std::function<bool()>& condition) {
    // The condition is asked once more after the last round, so that what the last frame brought
    // still counts.
    for (int i = 0; i < 5000 && !condition(); ++i) {
        player.wait();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return condition();
}

// Collects replies in the order of their arrival, which the tests below compare with the order of
// asking.
struct Asker : Object {
    std::vector<HttpReply> replies;
    void answered(const HttpReply& reply) { replies.push_back(reply); }
    void get(const std::string& url, const std::string& tag = "") { Http::get(url, tag, {this, &Asker::answered}); }
};

// The read time-out is set for Http as a whole and not for one request, so TearDown puts it back
// for the tests that follow.
struct Network : testing::Test {
    Player player;
    Hold<Asker> asker = make<Asker>();
    void TearDown() override { Http::setReadTimeout(60); }
    bool hasReplies(size_t count) {
        return until(player, [&] { return asker->replies.size() >= count; });
    }
};

// Paths that the handler does not know, such as /silent, get no answer at all. A 404 keeps its
// status and body but counts as not succeeded, while a broken or missing answer has status 0 and
// no body.
TEST_F(Network, TellsHowARequestEnded) {
    const TestServer server([](Guest& guest) {
        if (guest.path == "/found?a=1") guest.reply("body");
        if (guest.path == "/lost") guest.reply("nothing here", 404);
        // Neither a length nor chunks are announced here, so only the end of the connection ends
        // the body.
        if (guest.path == "/open") guest.write("HTTP/1.0 200 OK\r\n\r\nup to the end");
        if (guest.path == "/pieces")
            guest.write("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n3\r\nabc\r\n2\r\nde\r\n0\r\n\r\n");
        // Nine bytes are promised and four come, so the request fails and "half" is not handed on.
        if (guest.path == "/short") guest.write("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhalf");
        if (guest.path == "/noise") guest.write("what?\r\n\r\n");
    });
    // The server is gone at the end of the block, which leaves a port where nobody listens.
    int closedPort;
    {
        const TestServer gone([](Guest&) {});
        closedPort = gone.port();
    }
    const struct {
        std::string url;
        bool succeeded;
        int status;
        std::string body;
    } cases[] = {
        {server.url("/found?a=1"), true, 200, "body"},
        {"http://localhost:" + std::to_string(server.port()) + "/found?a=1", true, 200, "body"},
        {server.url("/lost"), false, 404, "nothing here"},
        {server.url("/open"), true, 200, "up to the end"},
        {server.url("/pieces"), true, 200, "abcde"},
        {server.url("/short"), false, 0, ""},
        {server.url("/noise"), false, 0, ""},
        {server.url("/silent"), false, 0, ""},
        {"http://127.0.0.1:" + std::to_string(closedPort), false, 0, ""},
        {"http://", false, 0, ""},
        {server.url("/found?a=1 HTTP/1.1\r\nX: y"), false, 0, ""},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.url);
        // Each case starts from an empty list, so that replies[0] is its own reply. The list must
        // still be empty straight after get(): a reply comes with a later frame and not inside the
        // call.
        asker->replies.clear();
        asker->get(one.url, "tag");
        EXPECT_TRUE(asker->replies.empty()) << "answered inside the call";
        ASSERT_TRUE(hasReplies(1));
        const HttpReply& reply = asker->replies[0];
        EXPECT_EQ(reply.url, one.url);
        EXPECT_EQ(reply.tag, "tag");
        EXPECT_EQ(reply.succeeded, one.succeeded);
        EXPECT_EQ(reply.status, one.status);
        EXPECT_EQ(reply.body, one.body);
        // The error text is filled in exactly when the request did not succeed, so also for a 404
        // that has a body.
        EXPECT_EQ(reply.error.empty(), one.succeeded);
    }
}

// The time-out counts silence and not the whole duration. With 0.5 seconds allowed, /hangs ends at
// about 0.5, while /drips takes 8 times 0.1, about 0.8 seconds, and completes because no pause is
// longer than 0.1. Hence the order quick, hangs, drips.
TEST_F(Network, AHangingRequestHoldsUpNoOtherAndTimesOut) {
    const TestServer server([](Guest& guest) {
        if (guest.path == "/hangs") return guest.stay();
        if (guest.path == "/drips") {  // longer than the time-out, but never silent for so long
            guest.write("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\n");
            for (int i = 0; i < 8; ++i) {
                std::this_thread::sleep_for(std::chrono::milliseconds(100));
                guest.write("x");
            }
        } else {
            guest.reply("quick");
        }
    });
    player.waitsForAnswers = false;
    Http::setReadTimeout(0.5f);
    asker->get(server.url("/hangs"), "hangs");
    asker->get(server.url("/drips"), "drips");
    asker->get(server.url("/"), "quick");
    ASSERT_TRUE(hasReplies(3));
    EXPECT_EQ(asker->replies[0].tag, "quick");
    EXPECT_EQ(asker->replies[1].tag, "hangs");
    EXPECT_EQ(asker->replies[1].error, "timed out");
    EXPECT_EQ(asker->replies[2].body, "xxxxxxxx");
}

// Writes down what it hears, and may do something at one of the words.
struct Ear : Object, WebSocket::Listener {
    std::string heard;
    Hold<WebSocket> socket;
    std::map<char, std::function<void()>> at;
    // The word is added before the action runs, so the action finds it in heard. The first letter
    // chooses the action: 'o' stands for "open ". Calling a copy keeps the function alive even if
    // it changes the table while it runs.
    void hear(const std::string& what) {
        heard += what;
        if (const auto act = at[what[0]]) act();
    }
    void onOpen(WebSocket&) override { hear("open "); }
    void onMessage(WebSocket&, const std::string& bytes, bool isText) override {
        hear((isText ? "text:" : "bytes:") + bytes + " ");
    }
    void onClose(WebSocket&) override { hear("closed "); }
    void onError(WebSocket&) override { hear("error "); }
};

struct Sockets : Network {
    Hold<Ear> ear = make<Ear>();
    // Forgets what the last socket said and replaces it. The result is false if WebSocket::open
    // gave no socket.
    bool open(const TestServer& server, const std::string& path = "/") {
        ear->heard.clear();
        ear->socket = WebSocket::open(server.url(path, "ws"), *ear);
        return ear->socket;
    }
    // Looks only at the end of the text. Tests compare the whole of heard afterwards, to find
    // words that should not have come.
    bool hears(const std::string& last) {
        return until(player, [&] { return ear->heard.ends_with(last); });
    }
};

TEST_F(Sockets, CarriesTextsOutAndMessagesIn) {
    const TestServer server([](Guest& guest) {
        guest.upgrade();
        // Each text comes back twice, first as text and then as bytes; an empty one ends the loop.
        for (std::string text; !(text = guest.readText()).empty();) {
            guest.say(text, true);
            guest.say(text);
        }
    });
    ASSERT_TRUE(open(server));
    // Sent before the line is open, this text is dropped: the comparison at the end has no echo of
    // it.
    ear->socket->send("too early");
    EXPECT_FALSE(ear->socket->isOpen());
    ASSERT_TRUE(hears("open "));
    // Longer than the 125 bytes that the short length field of a web socket frame can hold, so the
    // longer form is used in both directions.
    const std::string large(40000, 'x');
    ear->socket->send("one");
    ear->socket->send(large);
    ASSERT_TRUE(hears("bytes:" + large + " "));
    EXPECT_EQ(ear->heard, "open text:one bytes:one text:" + large + " bytes:" + large + " ");
}

// Whatever the cause, "closed " comes once and last. An error is told before it, and "open " is
// missing if the upgrade never took place. An end that the server announces with a close frame is
// no error.
TEST_F(Sockets, IsClosedOnceWhateverEndedIt) {
    TestServer server([](Guest& guest) {
        if (guest.path == "/refuses") return guest.reply("no", 400);
        if (guest.path == "/cuts") return;
        guest.upgrade();
        if (guest.path == "/ends") guest.write(Guest::frame(8, ""));
        // Four bytes are fewer than the payload alone, so the connection ends in the middle of a
        // frame.
        if (guest.path == "/breaksoff") guest.write(Guest::frame(2, "whole").substr(0, 4));
        if (guest.path == "/damaged") guest.write("\xff\xff\xff\xff");
        if (guest.path == "/toolarge") guest.write(std::string("\x82\x7f\x7f\xff\xff\xff\xff\xff\xff\xff", 10));
        if (guest.path == "/says") {
            guest.say("last", true);
            // Both frames go out in one write, so the text may already have arrived when the close
            // frame is handled; it must not be heard all the same.
            guest.write(Guest::frame(8, "") + Guest::frame(1, "after the end"));
        }
    });
    const std::pair<std::string, std::string> cases[] = {
        {"/refuses", "error closed "},        {"/cuts", "error closed "},
        {"/ends", "open closed "},            {"/breaksoff", "open error closed "},
        {"/damaged", "open error closed "},   {"/toolarge", "open error closed "},
        {"/says", "open text:last closed "},
    };
    for (const auto& [path, heard] : cases) {
        SCOPED_TRACE(path);
        ASSERT_TRUE(open(server, path));
        ASSERT_TRUE(hears("closed "));
        // Closing what is closed already must add no second "closed "; the wait gives a late one
        // time to show up.
        ear->socket->close();
        player.wait(0.1f);
        EXPECT_EQ(ear->heard, heard);
    }
    // Only the scheme is wrong here, and the result is no socket at all instead of one that
    // reports an error.
    EXPECT_EQ(WebSocket::open("http://127.0.0.1/", *ear), nullptr);
}

TEST_F(Sockets, ClosesAtOnceAfterWhatWasSent) {
    // Stands outside the block, so that it is read only after the server, whose handler writes to
    // it, has gone.
    std::string last;
    {
        const TestServer server([&](Guest& guest) {
            guest.upgrade();
            for (std::string text; !(text = guest.readText()).empty();) last = text;
        });
        ear->at['o'] = [&] {
            // Sends 501 texts, "0" to "500", and closes with no frame in between. The server must
            // still read the last one, so closing may not throw away what is waiting to go out.
            for (int i = 0; i <= 500; ++i) ear->socket->send(std::to_string(i));
            ear->socket->close();
            // onClose runs inside close(), so the word is there before the call returns.
            EXPECT_EQ(ear->heard, "open closed ");
            ear->socket = nullptr;
        };
        ASSERT_TRUE(open(server));
        ASSERT_TRUE(hears("closed "));
        player.wait(0.2f);
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
    }
    EXPECT_EQ(last, "500");
    EXPECT_EQ(ear->heard, "open closed ");
}

TEST_F(Sockets, TellsNobodyWhoHasGone) {
    // Atomic because the handler counts while the test reads. Together the test makes three
    // guests: two web sockets and one plain request.
    std::atomic<int> began = 0, ended = 0;
    const TestServer server([&](Guest& guest) {
        ++began;
        guest.upgrade();
        guest.say("hello", true);
        guest.readText();
        ++ended;
    });
    // The listener lets the socket go inside the call: the line ends, and nothing is heard any more.
    ear->at['o'] = [&] { ear->socket = nullptr; };
    ASSERT_TRUE(open(server));
    // The guest waits in readText() until the line ends, so this count shows that dropping the
    // socket really ended the connection.
    ASSERT_TRUE(until(player, [&] { return ended == 1; }));
    EXPECT_EQ(ear->heard.find("closed"), std::string::npos);

    // The listener itself dies, with its socket.
    ASSERT_TRUE(open(server));
    asker->get(server.url());
    while (began < 3) std::this_thread::yield();
    // The loop above plays no frame: both guests have begun, and then listener and asker go while
    // their connections are in use. The frames after this must reach neither of them.
    ear = nullptr;
    asker = nullptr;
    ASSERT_TRUE(until(player, [&] { return ended == 3; }));
}

}  // namespace
