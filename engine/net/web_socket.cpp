/*
 * Gives the game its web sockets, over the network thread's wire::Socket or, while a test has set
 * onSocketText, over a played one without a line. Events of either kind are posted to the main
 * thread, where Own::take() moves the state on and calls the listener. close() goes to take()
 * directly, so the listener hears onClose() before close() returns.
 */
#include "engine/base/due.h"
#include "engine/net/played.h"
#include "engine/net/wire.h"
#include "engine/threads.h"
#include "engine/words.h"

namespace engine {

// One span for finding the host, connecting and the handshake together.
static constexpr float connectSeconds = 30;

struct WebSocket::Own {
    Link<Listener> listener;
    std::shared_ptr<wire::Socket> line;  // null: played
    enum { Opening, Open, Closed } state = Opening;

    void take(WebSocket& socket, wire::Event event, const std::string& bytes, bool isText) {
        // Events posted before close() may still arrive after it. They end here, so onClose() is
        // not told twice.
        if (state == Closed) return;
        if (event == wire::Event::Opened) state = Open;
        if (event == wire::Event::Closed) state = Closed;
        // The state has moved on by now: isOpen() is already true within onOpen() and false within
        // onClose().
        Listener* const told = listener;
        if (!told) return;
        switch (event) {
        case wire::Event::Opened: return told->onOpen(socket);
        case wire::Event::Message: return told->onMessage(socket, bytes, isText);
        case wire::Event::Failed: return told->onError(socket);
        case wire::Event::Closed: return told->onClose(socket);
        }
    }
    // Hands on what happens in the next frame, unless the socket is gone by then.
    static void post(const Link<WebSocket>& socket, wire::Event event, std::string bytes = {}, bool isText = false) {
        onMainThread([socket, event, bytes = std::move(bytes), isText] {
            if (WebSocket* one = socket) one->m_own->take(*one, event, bytes, isText);
        });
    }
};

WebSocket::WebSocket(std::unique_ptr<Own> own) : m_own(std::move(own)) {}
WebSocket::~WebSocket() {
    if (m_own->line) m_own->line->close();
}

WebSocket* WebSocket::open(const std::string& url, Listener& listener) {
    const auto address = wire::parse(url, "ws");
    if (!address) return nullptr;
    auto& socket = make<WebSocket>(std::make_unique<Own>());
    socket.m_own->listener = listener;
    auto& played = inside::playedNetwork();
    if (played.onSocketText && *played.onSocketText) {
        played.socket = socket;
        Own::post(socket, wire::Event::Opened);
    } else {
        const Link<WebSocket> link = socket;
        socket.m_own->line = wire::Socket::open(*address, connectSeconds,
            [link, due = std::make_optional<inside::Due>()](wire::Event event, std::string bytes, bool isText) mutable {
                // Posted before due is reset: once no answer is due the next frame may begin, and
                // the event has to be waiting for it. Failed leaves due in place because Closed
                // follows at once.
                Own::post(link, event, std::move(bytes), isText);
                if (event != wire::Event::Failed) due.reset();
            });
    }
    return &socket;
}

bool WebSocket::isOpen() const { return m_own->state == Own::Open; }

void WebSocket::send(const std::string& text) {
    if (!isOpen()) return;
    if (m_own->line) return m_own->line->send(text);
    const auto* hears = inside::playedNetwork().onSocketText;
    if (hears && *hears) (*hears)(text);
}

void WebSocket::close() {
    if (m_own->line) m_own->line->close();
    m_own->take(*this, wire::Event::Closed, {}, false);
}

inside::PlayedNetwork& inside::playedNetwork() {
    static auto& one = *new PlayedNetwork;
    return one;
}
void inside::PlayedNetwork::socketSays(const std::string& bytes) {
    if (!socket) return fault("no socket that could say anything");
    // Unsigned, so that a text beginning with a byte from 0x80 on, such as the 0xC3 of an é, does
    // not count as below a space.
    const bool isText = bytes.empty() || uint8_t(bytes[0]) >= ' ';
    WebSocket::Own::post(socket, wire::Event::Message, bytes, isText);
}
void inside::PlayedNetwork::cutSocket() { WebSocket::Own::post(socket, wire::Event::Closed); }

}  // namespace engine
