#pragma once

#include "server/Game.h"
#include "server/Wire.h"

namespace server {

// Who may speak, and how: log-in over HTTP, the session behind a socket, the frames of the game.
class Gate : public Wire::Listener {
public:
    Gate(Game& game, Store& store);
    int open(int port) { return m_port = m_wire.listen(port); }
    void run();

private:
    std::optional<std::string> onRequest(const std::string& path, const std::string& query) override;
    bool onUpgrade(const std::string& query) override;
    void onMessage(int socket, const std::string& bytes, bool isText) override;
    void onClosed(int socket) override;
    void onLine(const std::string& line) override;

    struct Visitor {
        std::string token, uid;
    };
    std::string logIn(const std::string& query, bool registers);
    std::string greet();
    void onFrame(int socket, const std::string& frame);
    bool admit(int socket, const std::string& token);
    std::vector<int> socketsOf(const std::string& uid) const;
    void reply(int socket, int command, int status, const std::string& token, const std::string& body);
    void push(const std::vector<Push>& pushes);
    void logOut(int socket, const std::string& token);
    void leave(int socket);

    Game& m_game;
    Store& m_store;
    Wire m_wire;
    int m_port = 0;
    std::set<std::string> m_greeted;  // session ids of the handshake that nobody has used yet
    std::map<int, Visitor> m_visitors;  // by socket, once a frame has come
    // Some pushes are read only by the city: they wait for accounts that are on their way to it.
    std::set<std::string> m_away;
    std::map<std::string, std::vector<Push>> m_waiting;
};

}  // namespace server
