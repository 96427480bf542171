#pragma once

#include "engine/words.h"
#include "net/ClientSocketManger.h"

#include <functional>
#include <map>

struct Within {  // how long a request waits for its answer
    float seconds = 5;
};

// For screens that talk with the game server:
//     reply<Cmd::BuItem>(CP_BUY_MARKET, "bought:\n%s", [this](const Cmd::BuItem&) { showOffers(); });
//     ask(CP_BUY_MARKET, offerId);
class ServerTalk : public SocketReciveDelegate {
public:
    // Hands each reply to its function; one without goes to the account alone. Pushes are for those who override this.
    void reciveDataHandler(std::string& body, int cmd, bool isPush) override;

    // Nothing came, whether it was refused, took too long or did not even go out (then in the next frame). A screen that has
    // shown anything ahead of the answer shows here again what the account holds, and takes presses.
    void unanswered(int) override {}

protected:
    // The body is empty, one number, or a message. False: nothing went out, for want of a connection, or because the very
    // same request waits already.
    bool ask(int command, Within time = {}) { return send("", command, time); }
    bool ask(int command, int tid, Within time = {});
    bool ask(int command, const google::protobuf::Message& request, Within time = {});
    bool isWaitingFor(int command) const { return waits(command, nullptr); }

    // The reply as a message, also in the log at the format's %s. The account has already what it changes there, and all screens
    // have heard of it. One that is damaged changes nothing.
    template <class Message, class Then> void reply(int command, engine::Format<std::string> logged, Then then) {
        compare<Message>(command, logged, [this, then](const Message& message) {
            applyReply();
            then(message);
        });
    }
    // For whoever looks at the account before as well: here `then` calls applyReply() itself.
    template <class Message, class Then> void compare(int command, engine::Format<std::string> logged, Then then) {
        m_replies[command] = [command, logged, then](const std::string& body) {
            Message message;
            if (!readMessage(message, body, command)) return;
            engine::log(logged, message.DebugString());
            then(message);
        };
    }
    void applyReply() const;

    // Inside such a function: the request that is answered.
    template <class Request = Cmd::TemplateIdx_Request> Request asked() const {
        Request request;
        request.ParseFromString(ClientSocketManger::sharedClientSocketManger()->answered());
        return request;
    }

    // Inside such a function: the command went out again since. What the server has begun for this one is replaced by then.
    bool isOutdated() const;

private:
    bool waits(int command, const std::string* request) const;  // null: any
    bool send(const std::string& body, int command, Within time);

    std::map<int, std::function<void(const std::string& body)>> m_replies;
    std::pair<int, std::string> m_reply;
};
