// The way into the game, against the local server itself.
#include "net/HttpManager.h"
#include "tests/net/Session.h"
#include "tests/server/Client.cpp"  // ServerProcess

using namespace engine;
using namespace client_protocol;

TEST_F(Session, LogsInAtTheLocalServerAndSurvivesItsRestart) {
    ServerProcess program;
    const std::string url = "http://127.0.0.1:" + std::to_string(program.port()) +
                            "/register?fuid=tester&fname=qv&server=901002&version=10002";
    std::vector<std::string> fields;  // of the log-in's reply: e, n, u, t, a, s
    struct Login : Object {};
    Hold<Login> login = make<Login>();
    // Keeps the values in the order of the reply: "e=0&n=x" gives "0", "x". For a pair without '='
    // find() returns npos, which plus one is 0, so the whole pair is kept and the places of the
    // others do not move.
    const auto read = [&](const std::string& body) {
        std::istringstream pairs(body);
        for (std::string pair; std::getline(pairs, pair, '&');) fields.push_back(pair.substr(pair.find('=') + 1));
    };
    HttpManager::shareHttpManager()->sendGetRequest(url, "login_http", {login.get(), read});
    ASSERT_TRUE(until([&] { return !fields.empty(); }));
    // Index 3 is t and index 4 is a, so the number of fields has to be certain before either is
    // read.
    ASSERT_GE(fields.size(), 6u);
    net().setSessionToken(fields[3]);
    net().setServerUrl(fields[4]);
    ASSERT_TRUE(connect());

    // Each command of the chain goes out from the reply to the one before.
    struct Chain : Object, SocketReciveDelegate {
        const std::vector<int> commands = {
            CP_LOAD_ROLE, CP_LOAD_HERO, CP_LOAD_ITEM, CP_LOAD_TEAM, CP_LOAD_SIGN, CP_LOAD_FRIEND, CP_LOAD_TOWER,
            CP_LOAD_ARENA, CP_LOAD_TASK, CP_LOAD_ACHIEVEMENT, CP_LOAD_PATA, CP_LOAD_DEVIL, CP_LOAD_TAVERN};
        std::vector<int> answered;
        Cmd::Role role;
        Cmd::HeroList heroes;
        std::vector<int> pushes;
        // The number of answers is also the index of the next command: after two answers
        // CP_LOAD_ITEM goes out, and after the last one nothing does.
        void ask() {
            if (answered.size() < commands.size()) front().send("", commands[answered.size()], this);
        }
        // A push leaves before it is counted, otherwise it would move the chain on without an
        // answer. The answer has to be added before ask(), which would send the same command
        // again.
        void reciveDataHandler(std::string& body, int cmd, bool isPush) override {
            if (isPush) return pushes.push_back(cmd);
            if (cmd == CP_LOAD_ROLE) readMessage(role, body, cmd);
            if (cmd == CP_LOAD_HERO) readMessage(heroes, body, cmd);
            answered.push_back(cmd);
            ask();
        }
    };
    Hold<Chain> chain = make<Chain>();
    front().registerFromServerPushDataCallBack(chain);
    chain->ask();
    ASSERT_TRUE(until([&] { return chain->answered.size() == chain->commands.size(); }));
    EXPECT_EQ(chain->answered, chain->commands);
    EXPECT_GT(chain->role.mclv(), 0);
    EXPECT_GT(chain->heroes.list_size(), 0);

    EXPECT_EQ(program.say("say hello"), "ok");
    EXPECT_TRUE(until([&] { return chain->pushes == std::vector<int>{CP_TALK_RESPONSE_BC}; }));
    // A body that is no proper message for this command: the refusal shows as one error dialog.
    front().send("damaged", CP_STAR_HERO, chain);
    EXPECT_TRUE(until([&] { return shown("UIerroMsg") == 1; }));

    program.restart();
    ASSERT_TRUE(reaches(13));
    ASSERT_TRUE(connect());
    // With the old answers left in place ask() would send nothing, and the wait below would be
    // over at once.
    chain->answered.clear();
    chain->ask();
    EXPECT_TRUE(until([&] { return chain->answered.size() == chain->commands.size(); }));
}
