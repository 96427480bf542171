// Whom the replies and pushes of the game server reach.
#include "tests/net/Session.h"

using namespace engine;

struct Requests : Session {
    Hold<Receiver> first = make<Receiver>(), second = make<Receiver>(), third = make<Receiver>();
    void SetUp() override { ASSERT_TRUE(connect()); }

    // After everything that the server has said until now.
    void settle() {
        // Replies are handled in the order in which they were sent. Once this last one is heard,
        // all earlier ones have been dealt with, so a test can also check that somebody heard
        // nothing.
        Hold<Receiver> last = make<Receiver>();
        front().send("", 23001, last);
        server.reply(23001);
        ASSERT_TRUE(hears(*last, 1));
    }
};

TEST_F(Requests, EachReplyGoesToWhoAskedForIt) {
    // For 11601 the line of those waiting is first, second, first, so "1" and "3" go to first and
    // "2" to second. The fourth reply finds nobody and is dropped. Other commands have their own
    // line, which is why 11901 may be answered earlier.
    front().send("", 11601, first);
    front().send("", 11601, second);
    front().send("", 11901, first);
    front().send("", 11601, first);
    EXPECT_TRUE(Session::front().isAnswerDue());
    server.reply(11901, 10001, "tasks");
    server.reply(11601, 0, "1");
    // A push in between must not use up anyone's place in the line.
    server.reply(12604, GameServer::push, "");
    server.reply(11601, 0, "2");
    server.reply(11601, 0, "3");
    server.reply(11601, 0, "nobody asked");
    settle();
    EXPECT_EQ(first->heard, (Heard{"11901 tasks", "11601 1", "11601 3"}));
    EXPECT_EQ(second->heard, Heard{"11601 2"});
    EXPECT_FALSE(Session::front().isAnswerDue());
}

// The reply to a screen that has closed must not fill the next one, which waits for its own.
TEST_F(Requests, WhoHasGoneTakesItsRepliesAlong) {
    front().send("shop 0", 11601, first);
    front().send("", 11201, first);
    front().send("shop 1", 11601, second);
    // The place of the receiver that has gone still has to take one reply. If it simply vanished,
    // "goods of 0" would go to second.
    first = nullptr;
    player.wait();
    server.reply(11601, 0, "goods of 0");
    server.reply(11201);
    server.reply(11601, 0, "goods of 1");
    settle();
    EXPECT_EQ(second->heard, Heard{"11601 goods of 1"});
}

// An answer names no request: each, a refusal too, is for whoever has waited longest.
TEST_F(Requests, AnErrorOpensItsDialogAndEndsTheOldestWaiting) {
    front().send("", 11204, first);
    front().send("", 11204, second);
    EXPECT_EQ(shown("UIJiaZaiEmpty"), 1);
    // The code 106 makes this a refusal. It opens the dialog and ends the waiting of first, who
    // hears "nothing for"; second keeps its place and gets the next reply.
    server.reply(11204, 106, "not for anyone");
    server.reply(11204, 0, "second's");
    settle();
    EXPECT_EQ(shown("UIerroMsg"), 1);
    // Two requests share one waiting picture, which goes only when no answer is due any more.
    EXPECT_EQ(shown("UIJiaZaiEmpty"), 0);
    EXPECT_EQ(first->heard, Heard{"nothing for 11204"});
    EXPECT_EQ(second->heard, Heard{"11204 second's"});
}

TEST_F(Requests, ALateReplyStillComes) {
    front().send("", 11204, first, 0.2f);
    // The 0.2 seconds allowed are over: first is told that nothing came, and no answer counts as
    // due. The reply that comes afterwards is still delivered, so a receiver can hear twice about
    // one request.
    player.wait(0.3f);
    EXPECT_FALSE(front().isAnswerDue());
    server.reply(11204, 0, "late");
    ASSERT_TRUE(hears(*first, 2));
    EXPECT_EQ(first->heard, (Heard{"nothing for 11204", "11204 late"}));
}

TEST_F(Requests, AReplyMayChangeEverything) {
    // Sends on, as the log-in does.
    first->then = [&] {
        // Called with one entry heard it sends 11201, with two 11301, and with three nothing more.
        if (first->heard.size() < 3) Session::front().send("", 11101 + 100 * int(first->heard.size()), first);
    };
    front().send("", 11101, first);
    for (int cmd : {11101, 11201, 11301}) {
        EXPECT_EQ(server.nextFrame().cmd, cmd);
        server.reply(cmd);
        // The hundreds digit is the number of replies heard so far: 11301 / 100 is 113, and its
        // last digit 3.
        ASSERT_TRUE(hears(*first, size_t(cmd / 100 % 10)));
    }
    // Ends the connection, and so the waiting of all others.
    front().send("", 11501, second);
    front().send("", 11501, third);
    // Ends the socket from inside the delivery of a reply. The second reply is already on its way,
    // yet third must hear that nothing comes.
    second->then = [&] { Session::front().endSocket(); };
    server.reply(11501);
    server.reply(11501);
    ASSERT_TRUE(hears(*second, 1));
    player.wait(0.2f);
    EXPECT_EQ(third->heard, Heard{"nothing for 11501"});
    EXPECT_EQ(events->states, std::vector<int>{11}) << "a wanted end is reported";
    // After a wanted end send() returns -1, whereas after a lost connection it returns 0, as the
    // last test shows.
    EXPECT_EQ(front().send("", 11501, third), -1);
}

TEST_F(Requests, AReceiverThatThrowsLeavesTheReplyToTheNext) {
    front().send("", 11601, first);
    front().send("", 11601, second);
    first->then = [] { throw std::runtime_error("broken row"); };
    server.reply(11601, 0, "goods");
    // The exception of the receiver comes out of the frames as a Fault. The one reply then reaches
    // second, who is next in line.
    EXPECT_THROW(until([&] { return !second->heard.empty(); }), Fault);
    EXPECT_EQ(second->heard, Heard{"11601 goods"});
}

TEST_F(Requests, PushesReachAllWhoAreRegisteredJustThen) {
    // first is registered twice on purpose, and must still hear each push once.
    for (Receiver* one : {first.get(), second.get(), third.get(), first.get()})
        front().registerFromServerPushDataCallBack(one);
    // Changes the list while the push is being delivered. Neither second, taken off it, nor third,
    // which no longer exists, may be called after this.
    first->then = [&] {
        Session::front().unregisterFromServerPushDataCallBack(first);
        Session::front().unregisterFromServerPushDataCallBack(second);
        third = nullptr;
    };
    Hold<Receiver> asks = make<Receiver>();
    front().send("", 22001, asks);
    server.reply(22001, GameServer::push, "paid");
    ASSERT_TRUE(hears(*first, 1));
    // By now nobody is registered. The request of asks for the same command is not answered by a
    // push either, only by the reply "own".
    server.reply(22001, GameServer::push, "again");
    server.reply(22001, 0, "own");
    ASSERT_TRUE(hears(*asks, 1));
    EXPECT_EQ(first->heard, Heard{"push 22001 paid"});
    EXPECT_EQ(second->heard, Heard{});
    EXPECT_EQ(asks->heard, Heard{"22001 own"});
}

TEST_F(Requests, WithoutAConnectionNothingIsSent) {
    server.cut();
    ASSERT_TRUE(reaches(13));
    EXPECT_EQ(front().send("", 11201, first), 0);
    EXPECT_EQ(shown("UIlianjieshibai"), 2);
    // What could not be sent must leave nobody waiting, or a later reply to the same command would
    // go to the wrong receiver.
    EXPECT_TRUE(front().getDelegatelist(11201).empty());
}
