/*
 * Frames and unframes the messages exchanged with the game server over one held client, and pairs
 * a reply with the object that asked for it. send() queues the sender under its command number and
 * onMessage() takes the oldest off that queue, so replies to the same command are matched purely
 * by their order. The token in m_token goes out with a sent frame and is replaced by the one in
 * the next accepted frame.
 */
#include "net/netSocketManger.h"

#include "app/QvCommon.h"
#include "engine/files.h"
#include "engine/words.h"

namespace {

// A frame is a head of 40 bytes and the message. Numbers are little-endian.
//     to the server:    0 command, 4 token, 36 version
//     from the server:  0 command, 4 status, 8 token
constexpr size_t headSize = 40, tokenSize = 32;
constexpr int push = 10;

// Shifting the unsigned value gives the low byte first: 7110 is 0x1BC6 and becomes C6 1B 00 00.
std::string bytesOf(int number) {
    std::string bytes;
    for (int i = 0; i < 4; ++i) bytes += char(uint32_t(number) >> 8 * i);
    return bytes;
}
// The bytes pass through uint8_t because a plain char from 0x80 up may be negative and would fill
// the higher bits with ones. The caller makes sure that four bytes exist from at on.
int numberAt(const std::string& bytes, size_t at) {
    uint32_t number = 0;
    for (size_t i = 0; i < 4; ++i) number |= uint32_t(uint8_t(bytes[at + i])) << 8 * i;
    return int(number);
}

Hold<netSocketManger>& instance() {
    static auto& one = *new Hold<netSocketManger>;
    return one;
}

}  // namespace

netSocketManger* netSocketManger::sharednetSocketManger() {
    if (!instance()) instance() = make<netSocketManger>();
    return instance();
}
void netSocketManger::destroyInstance() {
    if (instance()) instance()->endSocket();
    instance() = {};
}

void netSocketManger::setLoginServer(const serverAdress& server) {
    m_loginServer = server;
    Settings::setNumber("key_select_server_id", server.id);
    Settings::setText("ServerName", server.name);
}
serverAdress netSocketManger::getLoginServer() {
    m_loginServer.id = Settings::number("key_select_server_id");
    m_loginServer.name = Settings::text("ServerName");
    return m_loginServer;
}

void netSocketManger::setSessionToken(const std::string& token) {
    m_token = token;
    // Cut or padded with zero bytes to exactly 32, since the version behind it has its fixed place
    // at 36.
    m_token.resize(tokenSize);
}
void netSocketManger::setServerUrl(const std::string& url) { m_url = url; }

void netSocketManger::connectSocket() {
    if (!m_isConnect) m_client = EngineIO::connect(m_url, this);
}

void netSocketManger::endSocket() {
    log("[ netSocketManger::endSocket ]");
    m_isConnect = false;
    m_sendDelegateList.clear();
    // The client is taken out of m_client before it is told to disconnect, so an onClose() that
    // results finds another client held and reports nothing.
    if (const auto ended = std::exchange(m_client, {})) ended->disconnect();
}

int netSocketManger::send(int cmd, const std::string& body, SendDataDelegate* sender) {
    log("[ netSocketManger::send ]: module:%d len:%d", cmd, body.size());
    if (!sender) log("[ netSocketManger::send ]: delegate is null");
    if (!m_isConnect) log("[ netSocketManger::send ]: isConnect is false");
    if (!sender || !m_isConnect) return -1;
    m_sendDelegateList[cmd].push_back(sender);
    m_client->send(bytesOf(cmd) + m_token + bytesOf(QvCommon::getVersionInt()) + body);
    return cmd;
}

void netSocketManger::report(EventType state) {
    if (m_statusDelegate) m_statusDelegate->statusHandler(state);
}

// Only the client that is held counts. One that was let go while it was still connecting may yet come through.
void netSocketManger::onConnect(EIOClient* client) {
    if (client != m_client) return client->disconnect();
    m_isConnect = true;
    report(EventType::Connected);
}
void netSocketManger::onClose(EIOClient* client) {
    if (client != m_client) return;
    m_isConnect = false;
    m_client = {};
    report(EventType::Closed);
}
void netSocketManger::onError(EIOClient* client, const std::string&) {
    if (client != m_client) return;
    m_client = {};
    report(EventType::Failed);
}

void netSocketManger::onMessage(EIOClient* client, const std::string& frame) {
    // This test keeps the reads of the head within the frame. A frame of exactly 40 bytes passes
    // and has an empty body.
    if (client != m_client || frame.size() < headSize) return;
    m_token = frame.substr(8, tokenSize);
    _SocketData data{numberAt(frame, 0), numberAt(frame, 4), frame.substr(headSize)};
    log("--------------------netSocketManger::onMessage cmd: %d", data.cmd);
    // Nobody waits for a push, so it returns before the queues are touched. The data lives on the
    // stack: a delegate may use the pointer only during the call.
    if (data.eno == push) {
        if (m_pushDelegate) m_pushDelegate->pushHandler(&data);
        return;
    }
    // An error is only logged here. The sender still gets the reply and has to look at eno itself.
    if (data.eno != 0) log("服务器返回错误码:%d", data.eno);
    const auto found = m_sendDelegateList.find(data.cmd);
    if (found == m_sendDelegateList.end()) return;
    const auto sender = found->second.front();
    // Taken off before the call, because the handler may send again or end the socket, and both
    // change this list. A sender that has become null still uses up its entry, so the replies
    // after it reach the right objects.
    found->second.pop_front();
    if (found->second.empty()) m_sendDelegateList.erase(found);
    if (sender) sender->sendHandler(&data);
}
