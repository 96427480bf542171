/*
 * Sends requests and hands each reply to the handler filed for its command, or to applyReply if
 * there is none; pushes are ignored.
 */
#include "ui/ServerTalk.h"

#include <algorithm>

void ServerTalk::reciveDataHandler(std::string& body, int cmd, bool isPush) {
    if (isPush) return;
    // Kept before the handler runs, since applyReply and isOutdated read it.
    m_reply = {cmd, body};
    if (const auto reply = m_replies[cmd]) reply(body);
    else applyReply();
}

void ServerTalk::applyReply() const {
    ::applyReply(m_reply.first, m_reply.second, ClientSocketManger::sharedClientSocketManger()->answered());
}

bool ServerTalk::ask(int command, int tid, Within time) {
    Cmd::TemplateIdx_Request request;
    request.set_tid(tid);
    return ask(command, request, time);
}
bool ServerTalk::ask(int command, const google::protobuf::Message& request, Within time) {
    return send(request.SerializeAsString(), command, time);
}

bool ServerTalk::waits(int command, const std::string* request) const {
    const auto& all = ClientSocketManger::sharedClientSocketManger()->getDelegatelist(command);
    return std::ranges::any_of(all, [&](const auto& one) {
        return one == this && !one.isOverdue && (!request || one.request == *request);
    });
}

bool ServerTalk::isOutdated() const {
    const auto& all = ClientSocketManger::sharedClientSocketManger()->getDelegatelist(m_reply.first);
    // Unlike waits, this counts overdue requests too.
    return std::ranges::any_of(all, [this](const auto& one) { return one == this; });
}

bool ServerTalk::send(const std::string& body, int command, Within time) {
    // The same command and body is not sent again while its answer is due, so a double press asks
    // once; the caller then gets false.
    return !waits(command, &body) && ClientSocketManger::sharedClientSocketManger()->send(body, command, this, time.seconds) > 0;
}
