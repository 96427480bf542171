#include "net/ClientSocketManger.h"

#include "app/ObserverManger.h"
#include "app/QvCommon.h"
#include "app/QvGlobalReciveData.h"
#include "engine/stage.h"
#include "screens/hero/UIHeroSkill.h"
#include "state/LateReplies.h"
#include "ui/UIerroMsg.h"
#include "ui/UIJiaZaiEmpty.h"
#include "ui/UIlianjieshibai.h"
#include "ui/UIPrompt.h"
#include "ui/UIShowMsg.h"

#include <algorithm>

namespace {

constexpr int errorZ = 2001, waitingZ = 3000, failedZ = 3001, reconnectedZ = 3002;
constexpr const char* waitingName = "UIJiaZaiEmpty";

Hold<ClientSocketManger>& instance() {
    static auto& one = *new Hold<ClientSocketManger>;
    return one;
}

BaseUILayer* dialogOf(int eno) {
    switch (eno) {
    case 11002:
        UIHeroSkill::ActionWhenCoinError();
        return UIPrompt::create_coin();
    case 11003: return UIPrompt::create_diamond();
    case 11004: return UIPrompt::create_energy();
    case 11501: return UIPrompt::create_mop_up();
    default: return UIerroMsg::create(eno);
    }
}

void toast(int text, int z) { Stage::add(UIShowMsg::showMsg(QvCommon::GetLGStr(text), 1.5f), z); }

void post(const char* event, Object* data) { ObserverManger::shareObserverManger()->callBackEvent(event, data); }

// Calls a receiver; false: it threw.
bool hand(SocketReciveDelegate& receiver, const _SocketData& data, bool isPush) {
    try {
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

int ClientSocketManger::send(const std::string& body, int cmd, SocketReciveDelegate* receiver) {
    showJiaZaiAction();
    if (m_state != EventType::Connected) {
        if (Stage::scene()) Stage::add(UIlianjieshibai::create(0), failedZ);
        return 0;
    }
    auto& waiting = m_waiting[cmd].emplace_back(receiver);
    log("[ ClientSocketManger::send ] cmd:%d len:%d", cmd, body.size());
    const int result = netSocketManger::sharednetSocketManger()->send(cmd, body, this);
    waiting.sent = result != -1;
    return result;
}

void ClientSocketManger::sendHandler(_SocketData* reply) {
    log("[ ClientSocketManger::sendHandler ] cmd:%d eno:%d", reply->cmd, reply->eno);
    removeJiaZaiAction();
    if (reply->eno == 0 || reply->eno == 10001) return deliver(*reply);
    if (Stage::scene()) Stage::add(dialogOf(reply->eno), errorZ);
    auto& all = m_waiting[reply->cmd];
    if (!all.empty()) all.pop_front();
    for (Waiting& one : all) static_cast<engine::Link<SocketReciveDelegate>&>(one) = {};
}

// A receiver that throws leaves the reply to the next one.
void ClientSocketManger::deliver(const _SocketData& reply) {
    for (auto* all = &m_waiting[reply.cmd]; !all->empty(); all = &m_waiting[reply.cmd]) {
        const Waiting next = all->front();
        all->pop_front();
        if (next) {
            if (hand(*next, reply, false)) return;
        } else if (next.sent) {
            return takeLateReply(reply.body, reply.cmd);
        }
    }
}

bool ClientSocketManger::isAnswerDue() const {
    if (netSocketManger::sharednetSocketManger()->isConnecting()) return true;
    for (const auto& [cmd, all] : m_waiting)
        for (const Waiting& one : all)
            if (one && one.sent) return true;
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
    m_waiting.clear();
    return 0;
}

void ClientSocketManger::statusHandler(EventType state) {
    m_state = state;
    log("[ ClientSocketManger::statusHandler ] eventType:%d", int(state));
    post("netstate", dataOf(int(state)));

    if (state == EventType::Connected) {
        if (Stage::scene())
            for (Node* one : Stage::scene()->children())  // pressed now, they would cut the new connection
                if (auto* dialog = as<UIlianjieshibai>(one)) dialog->close();
        if (std::exchange(m_reconnects, false)) after(0, &ClientSocketManger::restore);
        if (std::exchange(m_showsWaiting, false) && Stage::scene()) toast(10394, reconnectedZ);
        return removeJiaZaiAction();
    }
    m_reconnects = true;
    if (!Stage::scene()) return;
    Stage::add(UIlianjieshibai::create(0), failedZ);
    if (state == EventType::Failed) toast(10393, failedZ);
}

// After a reconnection, in the next frame.
void ClientSocketManger::restore() {
    QvCommon::SendMsgWhenConnectSuccess();
    post("sendWarResult", this);
}

// --- the waiting overlay

void ClientSocketManger::showJiaZaiAction() {
    Scene* const scene = Stage::scene();
    if (!scene) return log("[ ClientSocketManger::showJiaZaiAction ]error : no runningScene..");
    m_showsWaiting = true;
    if (scene->child(waitingName)) return;
    BaseUILayer* const overlay = UIJiaZaiEmpty::create(0.5f, false);
    if (overlay) overlay->name = waitingName;
    scene->add(overlay, waitingZ);
}
void ClientSocketManger::removeJiaZaiAction() {
    Scene* const scene = Stage::scene();
    if (!scene) return log("[ ClientSocketManger::removeJiaZaiAction ]error : no runningScene..");
    auto* const overlay = scene->child<BaseUILayer>(waitingName);
    if (!overlay) return;
    overlay->close();
    m_showsWaiting = false;
}
