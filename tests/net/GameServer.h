#pragma once

#include "tests/net/TestServer.h"

#include <condition_variable>
#include <deque>
#include <functional>

class SocketReciveDelegate;
namespace engine {
class Player;
}

// A game server in the hands of a test: it lets the game in, keeps what comes, and answers what the test says.
class GameServer {
public:
    // How far a connection comes before the server drops it.
    enum Step { Handshake, HalfHandshake, Upgrade, Probe, Connected, Request, HalfReply, Never };
    std::atomic<Step> dropsAt = Never;
    std::string handshake = binaryPayload(R"({"sid":"5f0c","upgrades":["websocket"],"pingInterval":25000})");
    static std::string binaryPayload(const std::string& json);

    GameServer();
    int port() const { return m_server.port(); }
    int sessions() const { return m_sessions; }  // that are open

    std::string next();                          // of the game's texts, except pings and the upgrade; "" after 5 s
    struct Frame { int cmd = 0, version = 0; std::string token, body; };
    Frame nextFrame();

    static constexpr int push = 10;
    void reply(int cmd, int status = 0, const std::string& body = "", const std::string& token = std::string(32, 't'));
    void say(const std::string& bytes);          // in a binary message
    void cut();

    std::atomic<int> pings = 0;
    std::atomic<bool> upgraded = false;          // the upgrade packet came before anything else

private:
    void serve(TestServer::Guest& guest);
    std::atomic<int> m_sessions = 0;
    std::mutex m_mutex;
    std::condition_variable m_came;
    std::deque<std::string> m_texts;
    TestServer::Guest* m_guest = nullptr;        // the newest
    TestServer m_server;                         // the last: its threads use the others
};
