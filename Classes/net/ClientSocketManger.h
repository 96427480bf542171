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
// Each request has one reply, which goes to its receiver once; of several requests of one command the replies come in
// their order. An error status opens its dialog instead, and nobody who waits for that command is called. Every state
// of the connection is posted as the event "netstate" with its number (EventType).
class ClientSocketManger : public engine::Object,
                           public PushDataDelegate,
                           public SendDataDelegate,
                           public SocketStatusDelegate {
public:
    static ClientSocketManger* sharedClientSocketManger();
    static void destroyInstance();

    // The command when it went out; 0 without a connection, after opening the dialog; -1 while one is being made.
    int send(const std::string& body, int cmd, SocketReciveDelegate* receiver);

    void registerFromServerPushDataCallBack(SocketReciveDelegate* receiver);
    void unregisterFromServerPushDataCallBack(SocketReciveDelegate* receiver);

    void connectSocket();
    int endSocket();              // opens no dialog, and forgets whoever waits

    // What the player sees of it (screens/dialogs/ConnectionDialogs.cpp).
    void showJiaZaiAction();      // the overlay that waits for the network
    void removeJiaZaiAction();

    // Who waits for a command, the longest first. One that has gone reads null and keeps its place: its reply comes.
    struct Waiting : engine::Link<SocketReciveDelegate> {
        using Link::Link;
        bool sent = false;
    };
    std::list<Waiting>& getDelegatelist(int cmd) { return m_waiting[cmd]; }
    bool isAnswerDue() const;     // a connection is being made, or somebody's reply is to come

    // Called by netSocketManger.
    void sendHandler(_SocketData* reply) override;
    void pushHandler(_SocketData* push) override;
    void statusHandler(EventType state) override;

private:
    void init();
    void deliver(const _SocketData& reply);
    void restore();
    static void showError(int eno);
    void showLost();
    void showState();
    bool isRegistered(SocketReciveDelegate* receiver) const;

    std::map<int, std::list<Waiting>> m_waiting;
    std::vector<engine::Link<SocketReciveDelegate>> m_pushReceivers;
    EventType m_state{};          // the last that was reported
    bool m_reconnects = false;    // the connection was lost, or could not be made
    bool m_showsWaiting = false;
};
