/*
 * Lets the game meet a second player whom the test plays itself over the network protocol, first
 * in the chat and as a friend, then in the arena. The constructor brings the game into the city
 * before the other one logs in, connects and sends 11101 with his token. ask() and hear() read his
 * connection one frame after the other, while untilTrue() keeps the game running until what he did
 * has reached it.
 */
#include "tests/journeys/Journey.h"

#include "state/Shorthand.h"

namespace {

// Two players who meet in the chat: the game, and somebody who speaks the protocol.
class Meeting : public Journey {
protected:
    Meeting() : other(server.port()) {
        closeNotices();
        enterGame();
        token = other.logIn("somebody");
        other.connect();
        ask(11101);
    }
    std::string ask(int command, const std::string& body = {}) {
        other.send(command, token, body);
        return hear(command);
    }
    // Frames with another command are dropped, not kept, so a test has to listen in the order in
    // which the server tells things. After 40 frames it gives up.
    std::string hear(int command) {  // what else the server tells goes by
        for (int i = 0; i < 40; ++i)
            if (const ServerFrame frame = other.read(); frame.command == command) return frame.body;
        throw std::runtime_error("not heard");
    }
    static std::string text(const std::string& id) {
        Cmd::TemplateStr_Request request;
        request.set_id(id);
        return request.SerializeAsString();
    }
    void untilTrue(const std::function<bool()>& holds) {  // what the other player does comes in real time
        // At most 500 pauses of 10 ms, about five seconds, each followed by a step in which the
        // game can take in what has arrived.
        for (int i = 0; i < 500 && !holds(); ++i) {
            ::usleep(10000);
            player->wait();
        }
        EXPECT_TRUE(holds());
        player->wait(0.3f);
    }
    Client other;
    std::string token;
};

TEST_F(Meeting, TwoPlayersTalkAndBecomeFriends) {
    press("Button_34");
    press("TextField_41");
    player->type("hello");
    press("Button_19");
    player->wait(0.3f);
    picture("social/faces");
    press("Image_22", 3);
    // The face is written as @3@, so the text has 5 + 3 = 8 characters and 144 - 8 = 136 are free.
    EXPECT_EQ(player->reads("Label_10"), "136/144");
    press("Button_18");
    Cmd::TalkBroad heard;
    ASSERT_TRUE(heard.ParseFromString(hear(12604)));
    EXPECT_EQ(heard.text(), "hello@3@");
    // After 3 seconds the press is refused and the text stays; 2 more complete the pause, the text
    // goes out and the field is empty.
    for (const auto& [wait, left] : {std::pair(3.f, "again"), {2.f, ""}}) {  // five seconds after the last
        player->wait(wait);
        player->sees("TextField_41")->setText("again");
        player->press("Button_18");
        EXPECT_EQ(player->reads("TextField_41"), left);
    }

    Cmd::Talk_Request talk;
    talk.set_type(1);
    talk.set_text("nice to meet you @5@");
    other.send(12603, token, talk.SerializeAsString());
    const auto& said = account().getChatData(1);
    const auto answer = [&] { return std::ranges::find(said, "nice to meet you @5@", &Cmd::TalkBroad::text); };
    untilTrue([&] { return answer() != said.end(); });
    picture("social/chat");
    const std::string uid = answer()->uid();
    // The rows are told apart by the note of the head, which is compared with the uid of the
    // speaker; with several rows of his the last one is taken.
    Widget* head = nullptr;
    for (const auto& row : until("_scrollview_world")->children())
        if (Widget& one = as<Widget>(row.get())->at("Button_head"); one.note == uid) head = &one;
    ASSERT_TRUE(head);
    player->touch(head->worldBox().centre());
    player->lift();
    until("text1_0_0");
    player->wait(0.5f);
    picture("social/card");
    press("Button_30");

    // Applications may come from others too, so they are read until one carries the uid of this
    // account.
    Cmd::Simple_Role applicant;
    while (applicant.uid() != account().m_uid) ASSERT_TRUE(applicant.ParseFromString(hear(23003)));
    ask(23006, text(applicant.uid()));
    press("buttonClose");
    press("Button_friend");
    const auto friends = [&] { return std::ranges::count(account().m_friends, uid, &Cmd::Simple_Role::uid); };
    untilTrue([&] { return friends() == 1; });
    picture("social/friends");
    const int last = int(account().m_friends.size()) - 1;
    press("btn_delete", last);
    press("button2");
    EXPECT_EQ(friends(), 0);
    EXPECT_FALSE(player->sees("btn_delete", last)) << "its row goes at once";
    player->wait(0.5f);  // until the server knows

    other.send(23002, token, text(account().m_uid));  // and now the other way round
    const auto applied = [&] { return QvCommon::GetFiendApllyStringFromFile().find(uid) != std::string::npos; };
    untilTrue(applied);
    press("Button_hysq");
    until("Button_86");
    picture("social/applications");
    Cmd::Simple_RoleList waiting;  // a made-up player may be among them
    waiting.ParseFromString(QvCommon::GetFiendApllyStringFromFile());
    for (int i = 0; i < waiting.list_size(); ++i)
        if (waiting.list(i).uid() == uid) press("Button_86", i);
    player->wait(0.5f);
    EXPECT_FALSE(applied());
    press("Button_hylb");
    untilTrue([&] { return friends() == 1; });
    press("Button_back");
}

TEST_F(Meeting, WhoeverLosesHisPlaceSeesItWithTheNextOpponents) {
    server.say("level somebody 30");
    tell("level 30");
    enterAgain();
    press("Button_31");
    until("Button_rf");
    const int place = account().m_arenaRank;
    Cmd::ResultArena_Request won;
    won.set_uid(account().m_uid);
    won.set_result(1);
    // Asks for opponents until this player is among them, and then reports the fight: entering
    // first, the result second.
    while (ask(client_protocol::CP_LOAD_ARENAROLE).find(account().m_uid) == std::string::npos) {}
    ask(client_protocol::CP_ENTER_ARENA, text(account().m_uid));
    ask(client_protocol::CP_RESULT_ARENA, won.SerializeAsString());
    press("Button_rf");
    player->wait(0.5f);
    // The loser moves back by one place, from 5 to 6 for example.
    EXPECT_EQ(player->reads("Label_ownerc"), std::to_string(place + 1));
}

}  // namespace
