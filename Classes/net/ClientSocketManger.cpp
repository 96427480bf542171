/*
 * Pairs requests to the game server with their replies and spreads pushes among the registered
 * receivers. send() queues a Waiting under its command once the request is out, and sendHandler()
 * takes the front of that queue when a reply comes, so the pairing rests on order alone. Receivers
 * may send, register or end the connection while they are called, so entries or lists are copied
 * or detached first. sendNow() lets nothing out unless statusHandler() last heard Connected.
 */
#include "net/ClientSocketManger.h"

#include "app/ObserverManger.h"
#include "app/QvCommon.h"
#include "engine/data.h"
#include "net/QvGlobalReciveData.h"

#include <algorithm>

namespace {

// The Hold itself is never freed, so it stays usable during static destruction; destroyInstance()
// only empties it.
Hold<ClientSocketManger>& instance() {
    static auto& one = *new Hold<ClientSocketManger>;
    return one;
}

void post(const char* event, Object* data) { ObserverManger::shareObserverManger()->callBackEvent(event, data); }

// Calls a receiver; false: it threw.
bool hand(SocketReciveDelegate& receiver, const _SocketData& data, bool isPush) {
    try {
        // Receivers get the body by mutable reference; the copy keeps the original intact for the
        // next one.
        std::string body = data.body;
        receiver.reciveDataHandler(body, data.cmd, isPush);
        return true;
    } catch (const std::exception& thrown) {
        fault("the receiver of cmd:%d threw: %s", data.cmd, thrown.what());
    } catch (...) {
        fault("the receiver of cmd:%d threw", data.cmd);
    }
    return false;
}

}  // namespace

ClientSocketManger* ClientSocketManger::sharedClientSocketManger() {
    if (!instance()) {
        instance() = make<ClientSocketManger>();
        instance()->init();  // what it creates asks for the instance
    }
    return instance();
}
void ClientSocketManger::destroyInstance() { instance() = {}; }

void ClientSocketManger::init() {
    netSocketManger::sharednetSocketManger()->setPushDelegate(this);
    netSocketManger::sharednetSocketManger()->setStatusDelegate(this);
    registerFromServerPushDataCallBack(QvGlobalReciveData::Instance());
}

// --- requests

int ClientSocketManger::sendNow(const std::string& body, int cmd) {
    showJiaZaiAction();
    if (m_state != EventType::Connected) {
        showLost();
        return 0;
    }
    log("[ ClientSocketManger::send ] cmd:%d len:%d", cmd, body.size());
    return netSocketManger::sharednetSocketManger()->send(cmd, body, this);
}

int ClientSocketManger::send(const std::string& body, int cmd, SocketReciveDelegate* receiver, float seconds) {
    const int result = sendNow(body, cmd);
    if (result <= 0) {
        // Deferred so that unanswered() does not run inside the asker's own call to send().
        after(0, [asker = Link<SocketReciveDelegate>(receiver), cmd] {
            if (asker) asker->unanswered(cmd);
        });
        return result;
    }
    // Queued even without a receiver, or the reply would be matched with a later request of the
    // same command.
    const int number = m_waiting[cmd].emplace_back(receiver, body).number = ++m_requests;
    after(seconds, [this, cmd, number] { giveUp(cmd, number); });
    return result;
}

// Marks the entry but leaves it queued, because a late reply still takes the front place. If the
// reply came first, the number is not found and nothing happens. The loop ends right after
// unanswered(), which may change the list.
void ClientSocketManger::giveUp(int cmd, int number) {
    for (Waiting& one : m_waiting[cmd]) {
        if (one.number != number) continue;
        one.isOverdue = true;
        if (SocketReciveDelegate* const receiver = one) receiver->unanswered(cmd);
        return;
    }
}

void ClientSocketManger::sendHandler(_SocketData* reply) {
    log("[ ClientSocketManger::sendHandler ] cmd:%d eno:%d", reply->cmd, reply->eno);
    removeJiaZaiAction();
    if (reply->eno == 0 || reply->eno == 10001) return deliver(*reply);
    showError(reply->eno);
    auto& all = m_waiting[reply->cmd];
    if (all.empty()) return;
    // Copied because pop_front() destroys the entry, and removed before the call so that refused()
    // may send the same command again.
    const Waiting asker = all.front();
    all.pop_front();
    if (asker) asker->refused(reply->cmd);
}

// A receiver that throws leaves the reply to the next one.
void ClientSocketManger::deliver(const _SocketData& reply) {
    // Looked up again on each round: a receiver that ends the connection replaces the contents of
    // m_waiting, and the old pointer would dangle.
    for (auto* all = &m_waiting[reply.cmd]; !all->empty(); all = &m_waiting[reply.cmd]) {
        const Waiting next = all->front();
        all->pop_front();
        m_answered = next.request;
        if (!next) return applyReply(reply.cmd, reply.body, next.request);
        if (hand(*next, reply, false)) return;
    }
}

std::list<ClientSocketManger::Waiting>& ClientSocketManger::getDelegatelist(int cmd) { return m_waiting[cmd]; }

bool ClientSocketManger::isAnswerDue() const {
    if (netSocketManger::sharednetSocketManger()->isConnecting()) return true;
    for (const auto& [cmd, all] : m_waiting)
        for (const Waiting& one : all)
            if (!one.isOverdue) return true;
    return false;
}

// --- pushes

bool ClientSocketManger::isRegistered(SocketReciveDelegate* receiver) const {
    return std::find(m_pushReceivers.begin(), m_pushReceivers.end(), receiver) != m_pushReceivers.end();
}
void ClientSocketManger::registerFromServerPushDataCallBack(SocketReciveDelegate* receiver) {
    if (!isRegistered(receiver)) m_pushReceivers.push_back(receiver);
}
void ClientSocketManger::unregisterFromServerPushDataCallBack(SocketReciveDelegate* receiver) {
    std::erase_if(m_pushReceivers, [&](SocketReciveDelegate* one) { return !one || one == receiver; });
}

void ClientSocketManger::pushHandler(_SocketData* push) {
    removeJiaZaiAction();
    // Walks a copy, so that registering during a push cannot invalidate the loop; whoever is added
    // meanwhile first hears the next push.
    for (const auto all = m_pushReceivers; SocketReciveDelegate* one : all)
        if (one && isRegistered(one)) hand(*one, *push, true);  // they come and go meanwhile
}

// --- the connection

void ClientSocketManger::connectSocket() {
    log("[ ClientSocketManger::connectSocket ]..");
    netSocketManger::sharednetSocketManger()->connectSocket();
}
int ClientSocketManger::endSocket() {
    log("[ ClientSocketManger::endSocket ]..");
    netSocketManger::sharednetSocketManger()->endSocket();
    // Detached first, so that a receiver which sends from unanswered() queues into the fresh map.
    // Overdue ones have already been told.
    for (const auto lost = std::exchange(m_waiting, {}); const auto& [cmd, all] : lost)
        for (const Waiting& one : all)
            if (one && !one.isOverdue) one->unanswered(cmd);
    return 0;
}
void ClientSocketManger::reconnect() {
    m_reconnects = true;
    endSocket();
    connectSocket();
}

void ClientSocketManger::statusHandler(EventType state) {
    m_state = state;
    log("[ ClientSocketManger::statusHandler ] eventType:%d", int(state));
    post("netstate", dataOf(int(state)));

    const bool connected = state == EventType::Connected;
    // The exchange stands on the left so that it runs in every state. A loss stores true and
    // yields false; the Connected after it stores false and yields true. A Connected with no other
    // state before it finds false, so nothing is restored.
    const bool isBack = std::exchange(m_reconnects, !connected) && connected;
    if (isBack) after(0, &ClientSocketManger::restore);
    showState(isBack);
}

// After a reconnection, in the next frame.
void ClientSocketManger::restore() {
    QvCommon::SendMsgWhenConnectSuccess();
    post("sendWarResult", this);
}
