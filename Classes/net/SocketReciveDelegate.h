#pragma once

#include "Cmds.pb.h"

#include <string>

// Takes replies and pushes of the game server. Who implements it is an Object (a screen, a manager); once it is gone,
// nothing reaches it any more, and it need not withdraw.
class SocketReciveDelegate {
public:
    virtual void reciveDataHandler(std::string& body, int cmd, bool isPush) = 0;

    // A request was refused, or has been out for too long; then its reply may still come.
    virtual void unanswered(int) {}
    virtual void refused(int cmd) { unanswered(cmd); }  // for whom it makes a difference

protected:
    ~SocketReciveDelegate() = default;
};

// False when the body is damaged: the log says so, and nothing of the message may be applied.
bool readMessage(google::protobuf::Message& message, const std::string& body, int cmd);

// What the reply to a command changes in the account, all of it (state/Replies.cpp). Commands that change nothing there do
// nothing here.
void applyReply(int cmd, const std::string& body, const std::string& request);
