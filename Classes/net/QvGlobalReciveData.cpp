/*
 * Handles server messages that belong to no single screen and sends the friend requests. The
 * object is registered for pushes by ClientSocketManger and is also the receiver of its own
 * requests, so reciveDataHandler() first separates replies from pushes.
 */
#include "net/QvGlobalReciveData.h"

#include "app/QvCommon.h"
#include "engine/words.h"
#include "net/ClientSocketManger.h"

using namespace client_protocol;

QvGlobalReciveData* QvGlobalReciveData::Instance() {
    static auto& one = *new Hold<QvGlobalReciveData>(make<QvGlobalReciveData>());
    return one;
}

void QvGlobalReciveData::reciveDataHandler(std::string& body, int cmd, bool isPush) {
    if (!isPush && cmd == CP_LOAD_TALK) return HandleMsg_CP_LOAD_TALK(body);
    // Replies to the friend requests sent below end here, so they change nothing in the account.
    if (!isPush) return;
    if (cmd == CP_TALK_RESPONSE_BC) return HandleMsg_CP_TALK_RESPONSE_BC(body);
    // A push answers no request, hence the empty last argument.
    if (cmd == CP_FRIEND_APPLY) return applyReply(cmd, body, {});
    if (cmd != CP_KICKOUT) return;
    QvCommon::setSdkLoginStatus(false);
    QvCommon::ShowSceneLogin(QvCommon::GetLGStr(10070));
}

void QvGlobalReciveData::HandleMsg_CP_TALK_RESPONSE_BC(const std::string& body) {
    Cmd::TalkBroad message;
    // A damaged body leaves the chat as it was.
    if (!message.ParseFromString(body)) return log("the chat push cannot be read: %d bytes", body.size());
    QvCommon::HandleChatMsg(message);
    QvCommon::RefreshChatView();
}

void QvGlobalReciveData::HandleMsg_CP_LOAD_TALK(const std::string& body) {
    Cmd::TalkBroad_List list;
    if (!list.ParseFromString(body)) return log("the chat list cannot be read: %d bytes", body.size());
    QvCommon::HandleChatMsg(list, 1);
    QvCommon::RefreshChatView();
}

static bool send(int cmd, const std::string& uid) {
    Cmd::TemplateStr_Request request;
    request.set_id(uid);
    const std::string body = request.SerializeAsString();
    // Both 0, no connection, and -1, still connecting, count as not sent; true says only that the
    // request went out, not that the server accepted it.
    return ClientSocketManger::sharedClientSocketManger()->send(body, cmd, QvGlobalReciveData::Instance()) > 0;
}
bool QvGlobalReciveData::SendMsgAddFriend(const std::string& uid) { return send(CP_ADD_FRIEND, uid); }
bool QvGlobalReciveData::SendMsgDeleteFriend(const std::string& uid) { return send(CP_DELETE_FRIEND, uid); }
