#pragma once

#include "battle/scene/WarScenceLayer.h"
#include "battle/units/BaseSprite.h"
#include "engine/player.h"
#include "net/client_protocol.h"

#include <filesystem>
#include <random>

// Battles with the real tables, without a window and as fast as they go. The server is played in place: it takes every command
// and answers when the test says so.
//     Fight fight;
//     fight.own({1002, 1001});
//     fight.enter(400101, StageWar);
//     fight.untilOver();
class Fight {
public:
    explicit Fight(uint32_t seed = 1);
    ~Fight();

    // Heroes of the player, all of this level, in every line-up.
    void own(const std::vector<int>& cards, int level = 10, int star = 1, int quality = 3);
    void opponent(const std::vector<int>& cards, int level = 10);  // in the arena, the prison and its revolts
    void thrones(const std::vector<int>& cards, int level = 10);   // the player's team for the throne stages

    WarScenceLayer& enter(int id, int warType);
    bool untilOver(float seconds = 400);                           // false: it has not ended by then

    struct Request {
        int command;
        std::string body;
    };
    std::vector<Request> sent;
    void reply(int command, const google::protobuf::Message& message, int status = 0);
    void loseConnection() { player.cutSocket(); }
    void connect();

    static const std::vector<int>& heroes();                       // the cards of players
    static const std::vector<int>& stages();

    // What happened so far: who stands where with how much blood.
    std::string course();

private:
    static Cmd::Hero hero(int card, int level, int star, int quality);
    static std::string folder();

public:
    engine::Player player;
    engine::Link<WarScenceLayer> war;
};
