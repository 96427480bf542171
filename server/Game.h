#pragma once

#include "server/Turn.h"

namespace server {

struct Answer {
    int status = 0;
    std::string body;
    std::vector<Push> pushes;
};

// The rules of the game: every command of an account, and the lines of the console.
class Game {
public:
    explicit Game(Store& store) : m_store(store) {}

    Answer answer(const std::string& uid, int command, const std::string& request);
    std::string enter(const std::string& login);  // the user id of an account, which is made when it is new
    // "ok", or "error: why".
    std::string console(const std::string& line, std::vector<Push>& pushes);

    Presence isHere = [](const std::string&) { return false; };  // whoever holds the connections knows better

private:
    Store& m_store;
};

}  // namespace server
