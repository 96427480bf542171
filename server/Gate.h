#pragma once

#include "server/Game.h"
#include "server/Wire.h"

namespace server {

// Who may speak, and how: log-in over HTTP, the session behind a socket, the frames of the game.
class Gate : public Wire::Listener {
public:
    Gate(Game& game, Store& store) : m_game(game), m_store(store), m_wire(*this) {}
    int open(int port) { return m_port = m_wire.listen(port); }
    void run();

private:
    std::optional<std::string> onRequest(const std::string& path, const std::string& query) override;
    bool onUpgrade(const std::string& query) override;
    void onMessage(int socket, const std::string& bytes, bool isText) override;
    void onClosed(int socket) override;
    void onLine(const std::string& line) override;

    struct Visitor {
        std::string token, uid;   // once a frame has come
        bool inCity = false;
        std::vector<Push> later;  // pushes that only the city reads
    };
    std::string logIn(const std::string& query, bool registers);
    std::string greet();
    void onFrame(int socket, const std::string& frame);
    bool admit(int socket, const std::string& token);
    void reply(int socket, int command, int status, const std::string& token, const std::string& body);
    void push(const std::vector<Push>& pushes);
    void logOut(int socket, const std::string& token);

    Game& m_game;
    Store& m_store;
    Wire m_wire;
    int m_port = 0;
    std::set<std::string> m_greeted;      // session ids of the handshake that nobody has used yet
    std::map<int, Visitor> m_visitors;
};

}  // namespace server
