/*
 * Drives HttpManager from a Player, whose frames have to run before a callback hears its reply.
 * The first test answers every request inside the process through answerHttp and follows which
 * callback still hears something after a tag is asked again, is removed or loses its target. The
 * second goes over a real connection to a TestServer, then checks where a reply may be written as
 * a file.
 */
#include "engine/files.h"
#include "engine/player.h"
#include "net/HttpManager.h"
#include "tests/net/TestServer.h"
#include "tests/OwnFolder.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(HttpManager, AsksOneQuestionForEachTag) {
    Player player;
    // The body repeats the URL, so what a callback writes down names both who heard and which
    // request was answered, as in "register:two ".
    player.answerHttp = [](const std::string& url) {
        HttpReply reply;
        reply.body = url;
        if (url == "bad") reply.status = 500;
        return reply;
    };
    auto& manager = *HttpManager::shareHttpManager();
    struct Screen : Object { std::string heard; };
    Hold<Screen> screen = make<Screen>(), closed = make<Screen>();
    const auto hear = [&](const std::string& as) {
        return HttpManager::CallBack{screen.get(), [&heard = screen->heard, as](const std::string& body) {
            heard += as + ":" + body + " ";
        }};
    };
    // Emptying the text on each call makes every check see only what came since the one before.
    const auto heard = [&] {
        player.wait(0.1f);
        return std::exchange(screen->heard, "");
    };

    manager.sendGetRequest("one", "login_http", hear("login"));
    manager.sendGetRequest("two", "login_http", hear("register"));
    EXPECT_EQ(heard(), "register:two ") << "the answer to the first belongs to nobody any more";

    manager.sendGetRequest("bad", "login_http", hear("login"));
    EXPECT_EQ(heard(), "");

    manager.sendGetRequest("one", "a", hear("a"));
    manager.removeTagCallBack("a");
    EXPECT_EQ(heard(), "");

    // Asks again under its own tag.
    manager.sendGetRequest("one", "a", {screen.get(), [&] { manager.sendGetRequest("two", "a", hear("again")); }});
    EXPECT_EQ(heard(), "again:two ");

    bool called = false;
    manager.sendGetRequest("one", "a", {closed.get(), [&] { called = true; }});
    // No frame has run since the request, so its target goes while the answer is still to come.
    closed = nullptr;
    heard();
    EXPECT_FALSE(called);
}

TEST(HttpManager, PostsAndWritesWhatCameIntoItsOwnFolder) {
    TestServer server([](TestServer::Guest& guest) { guest.reply("posted " + guest.form()); });
    Player player({.writableFolder = ownFolder()});
    struct Screen : Object { std::string heard; };
    const Hold<Screen> screen = make<Screen>();
    const auto hear = [&heard = screen->heard](const std::string& body) { heard = body; };
    HttpManager::shareHttpManager()->sendPostRequest(server.url(), {"first", "a=1"}, "post", {screen.get(), hear});
    player.wait(0.1f);
    EXPECT_EQ(screen->heard, "posted a=1");

    HttpReply reply;
    reply.body = "all of it";
    EXPECT_TRUE(HttpManager::writeFileFromRequest(reply, "new.txt"));
    EXPECT_EQ(Files::read(ownFolder() + "new.txt"), reply.body);
    // One name climbs out of the folder, one is absolute, and one needs new.txt to be a folder
    // although it has just been written as a file.
    for (const char* name : {"../new.txt", "/tmp/new.txt", "new.txt/below"}) EXPECT_FALSE(HttpManager::writeFileFromRequest(reply, name)) << name;
}
