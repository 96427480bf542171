#pragma once

#include "engine/words.h"
#include "net/ClientSocketManger.h"

#include <functional>
#include <map>

// For screens that talk with the game server:
//     reply<Cmd::Market>(11601, "market:\n%s", [this](const Cmd::Market& market) { show(market); });
//     ask(11601, shopKind);
class ServerTalk : public SocketReciveDelegate {
public:
    // Hands each reply to its function. Pushes are for those who override this.
    void reciveDataHandler(std::string& body, int cmd, bool isPush) override {
        if (const auto reply = isPush ? nullptr : m_replies[cmd]) reply(body);
    }

protected:
    // The body is empty, one number, or a message. 0 or below: it could not be sent.
    int ask(int command) { return send("", command); }
    int ask(int command, int tid) {
        Cmd::TemplateIdx_Request request;
        request.set_tid(tid);
        return ask(command, request);
    }
    int ask(int command, const google::protobuf::Message& request) { return send(request.SerializeAsString(), command); }
    bool isWaitingFor(int command) {
        const auto& waiting = ClientSocketManger::sharedClientSocketManger()->getDelegatelist(command);
        return std::find(waiting.begin(), waiting.end(), this) != waiting.end();
    }

    // The reply as a message, also in the log at the format's %s, or as it came. One that is damaged changes nothing.
    template <class Message, class Then> void reply(int command, engine::Format<std::string> logged, Then then) {
        m_replies[command] = [command, logged, then](std::string& body) {
            Message message;
            if (!message.ParseFromString(body)) return engine::log("the reply to %d cannot be read: %d bytes", command, body.size());
            engine::log(logged, message.DebugString());
            then(message);
        };
    }
    void reply(int command, std::function<void(std::string& body)> then) { m_replies[command] = std::move(then); }

private:
    int send(const std::string& body, int command) {
        return ClientSocketManger::sharedClientSocketManger()->send(body, command, this);
    }
    std::map<int, std::function<void(std::string& body)>> m_replies;
};
