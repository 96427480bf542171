/*
 * Opens an engine.io session and carries messages over it. connect() starts an HTTP handshake,
 * whose answer gives the session id, the transport and the ping interval; then the web socket
 * opens, probes, and upgrades before onConnect is reported. Until that moment send() reports an
 * error and disconnect() does nothing. The session holds itself through m_self from the handshake
 * until fail() or onClose() lets go.
 */
#include "net/EngineIO.h"

#include "engine/clock.h"
#include "engine/json.h"
#include "engine/words.h"
#include "net/Packet.h"

#include <cmath>

using namespace engine;

static constexpr float usualHeartbeat = 18.75f;

EIOClient* EngineIO::connect(const std::string& uri, EIODelegate* delegate) {
    const size_t scheme = uri.find("//");
    const std::string place = scheme == std::string::npos ? uri : uri.substr(scheme + 2);
    const size_t colon = place.find(':');
    const std::string host = place.substr(0, std::min(colon, place.find('/')));
    const int port = colon == std::string::npos ? 0 : std::atoi(place.c_str() + colon + 1);
    auto& client = make<EIOClient>(host, port, delegate);
    client.handshake();
    return &client;
}

EIOClient::EIOClient(const std::string& host, int port, EngineIO::EIODelegate* delegate)
    : m_uri(formatted("%s:%d", host, port)), m_delegate(delegate) {}

std::string EIOClient::address(const std::string& scheme, const std::string& transport) {
    // The counter keeps two addresses made within the same second distinct.
    return formatted("%s://%s/engine.io/?EIO=3&transport=%s&t=%d-%d", scheme, m_uri, transport, Clock::seconds(),
                     m_requests++);
}

void EIOClient::handshake() {
    m_self = this;
    Http::setReadTimeout(60);
    Http::get(address("http", "polling"), "handshake", {this, &EIOClient::handshakeResponse});
}

void EIOClient::handshakeResponse(const HttpReply& reply) {
    if (!reply.succeeded) return fail(reply.error);
    const auto packets = Packet::DecodePayload(reply.body);
    const Json answer(!packets.empty() && packets[0].type == Packet::Open ? packets[0].data : "");
    const auto upgrades = answer.texts("upgrades");
    m_sid = answer.text("sid");
    if (m_sid.empty() || upgrades.empty()) return fail("no handshake");

    // An interval of 25000 ms gives 25 seconds and a ping every 18.75, ahead of the interval; less
    // than one second falls back to the usual value.
    const double seconds = std::floor(answer.number("pingInterval") / 1000);
    m_heartbeat = seconds >= 1 ? float(seconds * 0.75) : usualHeartbeat;
    Http::setReadTimeout(2);
    m_socket = WebSocket::open(address("ws", upgrades[0]) + "&sid=" + m_sid, *this);
    if (!m_socket) fail("no web socket");
}

void EIOClient::fail(const std::string& why) {
    if (m_delegate) m_delegate->onError(this, why);
    // Last, since letting go may destroy this object; the same holds in onClose().
    m_self = {};
}

void EIOClient::onOpen(WebSocket& socket) {
    socket.send("2probe");
    every(m_heartbeat, &EIOClient::heartbeat);
}
void EIOClient::heartbeat() { m_socket->send("2"); }

void EIOClient::onMessage(WebSocket& socket, const std::string& bytes, bool) {
    if (m_isProbing && bytes == "3probe") {
        m_isProbing = false;
        m_isConnected = true;
        socket.send("5");  // before onConnect, which may send: a server may close on a command that comes first
        if (m_delegate) m_delegate->onConnect(this);
    } else if (bytes.starts_with('\4') && m_delegate) {
        m_delegate->onMessage(this, bytes.substr(1));
    }
}

void EIOClient::send(const std::string& data) {
    // The "b" marks base64 text and the "4" a message; incoming binary messages start with the
    // byte 4 instead.
    if (m_isConnected) m_socket->send("b4" + base64(data));
    else if (m_delegate) m_delegate->onError(this, "Client not yet connected");
}

void EIOClient::disconnect() {
    if (m_isConnected) m_socket->close();
}

void EIOClient::onClose(WebSocket&) {
    m_isConnected = false;
    cancel(&EIOClient::heartbeat);
    if (m_delegate) m_delegate->onClose(this);
    m_self = {};
}
