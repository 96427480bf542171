#pragma once

#include "server/Holdings.h"

namespace server {

// One row for each command of the game. The function takes what the request says and answers the reply:
//     {CP_TOWER_ENTER, run<enterStage>}      Cmd::EnterTower_Response enterStage(Turn& turn, int stage)
using Answering = std::string (*)(Turn& turn, const std::string& request);
struct Command {
    int id;
    Answering answer;
    bool endsFight = false;  // the same result once more gets the same reply and pays nothing
};

template <class Reply> std::string written(const Reply& reply) { return reply.SerializeAsString(); }

template <class Asked> Asked readRequest(const std::string& bytes) {
    if constexpr (std::is_same_v<Asked, int>) return readRequest<Cmd::TemplateIdx_Request>(bytes).tid();
    else if constexpr (std::is_same_v<Asked, std::string>) return readRequest<Cmd::TemplateStr_Request>(bytes).id();
    else {
        Asked request;
        require(request.ParseFromString(bytes), Malformed);
        return request;
    }
}

template <class Reply> std::string call(Reply (*act)(Turn&), Turn& turn, const std::string&) {
    if constexpr (std::is_void_v<Reply>) return act(turn), "";
    else return written(act(turn));
}
template <class Reply, class Asked>
std::string call(Reply (*act)(Turn&, Asked), Turn& turn, const std::string& bytes) {
    const auto request = readRequest<std::remove_cvref_t<Asked>>(bytes);
    if constexpr (std::is_void_v<Reply>) return act(turn, request), "";
    else return written(act(turn, request));
}
template <auto act> std::string run(Turn& turn, const std::string& bytes) { return call(act, turn, bytes); }

// By area, each in a file of commands/.
extern const std::vector<Command> roleCommands, heroCommands, itemCommands, campaignCommands, towerCommands, dailyCommands,
    goalCommands, shopCommands, arenaCommands, prisonCommands, throneCommands, bossCommands, socialCommands;

}  // namespace server
