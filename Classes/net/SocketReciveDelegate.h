#pragma once

#include "Cmds.pb.h"

#include <string>

// Takes replies and pushes of the game server. Who implements it is an Object (a screen, a manager); once it is gone,
// nothing reaches it any more, and it need not withdraw.
class SocketReciveDelegate {
public:
    virtual void reciveDataHandler(std::string& body, int cmd, bool isPush) = 0;

protected:
    ~SocketReciveDelegate() = default;
};

// False when the body is damaged: the log says so, and nothing of the message may be applied.
bool readMessage(google::protobuf::Message& message, const std::string& body, int cmd);
