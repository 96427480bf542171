// Friends and chat.
#include "server/Commands.h"
#include "server/People.h"

namespace server {

namespace {

Cmd::Simple_RoleList loadFriends(Turn& turn) {
    Cmd::Simple_RoleList list;
    for (const std::string& uid : turn.see().friends())
        if (const auto one = person(turn, uid)) *list.add_list() = simpleRole(*one);
    return list;
}

Cmd::TalkBroad_List loadTalk(Turn& turn, int) {
    Cmd::TalkBroad_List list;
    *list.mutable_list() = turn.realm().talk();
    return list;
}

}  // namespace

const std::vector<Command> socialCommands = {{12601, run<loadTalk>}, {23001, run<loadFriends>}};

}  // namespace server
