#pragma once

#include "engine/object.h"
#include "net/SocketReciveDelegate.h"

// Takes what must be heard whatever screen is open: the log-out, chat, applications of friends.
class QvGlobalReciveData : public engine::Object, public SocketReciveDelegate {
public:
    static QvGlobalReciveData* Instance();
    void reciveDataHandler(std::string& body, int cmd, bool isPush) override;

    static bool SendMsgAddFriend(const std::string& uid);  // false: it could not be sent
    static bool SendMsgDeleteFriend(const std::string& uid);

private:
    void HandleMsg_CP_TALK_RESPONSE_BC(const std::string& body);
    void HandleMsg_CP_LOAD_TALK(const std::string& body);
};
