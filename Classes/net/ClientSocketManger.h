#pragma once

#include "engine/object.h"
#include "net/client_protocol.h"
#include "net/netSocketManger.h"
#include "net/SocketReciveDelegate.h"

#include <list>
#include <map>
#include <vector>

// The one door to the game server:
//     ClientSocketManger::sharedClientSocketManger()->send(request.SerializeAsString(), CP_LOAD_MARKET, this);
//
// Each request has one answer, and those of one command come in their order. A reply goes to its receiver once; when that has
// gone, what the reply changes in the account is applied all the same. An error status opens its dialog instead. Every state of
// the connection is posted as the event "netstate" with its number (EventType).
class ClientSocketManger : public engine::Object,
                           public PushDataDelegate,
                           public SendDataDelegate,
                           public SocketStatusDelegate {
public:
    static ClientSocketManger* sharedClientSocketManger();
    static void destroyInstance();

    // The command when it went out; 0 without a connection, after opening the dialog; -1 while one is being made. After so
    // many seconds without an answer the receiver hears unanswered(), as after a refusal; when nothing went out, in the next
    // frame. Without a receiver the reply goes to the account alone.
    int send(const std::string& body, int cmd, SocketReciveDelegate* receiver = nullptr, float seconds = 5);

    // The request whose reply is being handed over.
    const std::string& answered() const { return m_answered; }

    void registerFromServerPushDataCallBack(SocketReciveDelegate* receiver);
    void unregisterFromServerPushDataCallBack(SocketReciveDelegate* receiver);

    void connectSocket();
    int endSocket();              // opens no dialog, and forgets whoever waits
    void reconnect();             // what waits for a connection to come back is sent again

    // What the player sees of it (screens/dialogs/ConnectionDialogs.cpp).
    void showJiaZaiAction();      // the overlay that waits for the network
    void removeJiaZaiAction();

    // Who waits for a command, the longest first. One that has gone reads null and keeps its place: its reply comes.
    struct Waiting : engine::Link<SocketReciveDelegate> {
        explicit Waiting(SocketReciveDelegate* receiver, std::string request = {}) : Link(receiver), request(std::move(request)) {}
        std::string request;
        int number = 0;
        bool isOverdue = false;
    };
    std::list<Waiting>& getDelegatelist(int cmd);
    bool isAnswerDue() const;     // a connection is being made, or somebody's reply is to come

    // Called by netSocketManger.
    void sendHandler(_SocketData* reply) override;
    void pushHandler(_SocketData* push) override;
    void statusHandler(EventType state) override;

private:
    void init();
    int sendNow(const std::string& body, int cmd);
    void deliver(const _SocketData& reply);
    void giveUp(int cmd, int number);
    void restore();
    static void showError(int eno);
    void showLost();
    void showState(bool isBack);
    bool isRegistered(SocketReciveDelegate* receiver) const;

    std::map<int, std::list<Waiting>> m_waiting;
    std::string m_answered;
    int m_requests = 0;
    std::vector<engine::Link<SocketReciveDelegate>> m_pushReceivers;
    EventType m_state{};          // the last that was reported
    bool m_reconnects = false;    // the connection was lost, or could not be made
};
