#pragma once

#include "engine/net.h"

#include <string>

class EIOClient;

// A client of engine.io, protocol 3: handshake over HTTP, then a web socket. Text goes out, binary messages come in.
struct EngineIO {
    class EIODelegate {  // an Object
    public:
        virtual void onConnect(EIOClient* client) = 0;
        virtual void onMessage(EIOClient* client, const std::string& data) = 0;
        virtual void onClose(EIOClient* client) = 0;
        virtual void onError(EIOClient* client, const std::string& what) = 0;  // no session, or sent without one

    protected:
        ~EIODelegate() = default;
    };

    // "http://host:port/path"; the session is usable once onConnect has come.
    static EIOClient* connect(const std::string& uri, EIODelegate* delegate);
};

// One session. It lives until its web socket has closed or its handshake has failed, whoever holds it.
class EIOClient : public engine::Object, public engine::WebSocket::Listener {
public:
    EIOClient(const std::string& host, int port, EngineIO::EIODelegate* delegate);

    void send(const std::string& data);
    void disconnect();  // onClose comes at once. Does nothing before onConnect
    bool isConnected() const { return m_isConnected; }

    // --- nothing calls these (spare/UncalledMethods.cpp): one message by HTTP, in place of the web socket
    void Polling();
    void PollResponse(const engine::HttpReply& reply);

private:
    friend struct EngineIO;
    void handshake();
    void handshakeResponse(const engine::HttpReply& reply);
    void fail(const std::string& why);
    void heartbeat();
    std::string address(const std::string& scheme, const std::string& transport);

    void onOpen(engine::WebSocket& socket) override;
    void onMessage(engine::WebSocket& socket, const std::string& bytes, bool isText) override;
    void onClose(engine::WebSocket& socket) override;
    void onError(engine::WebSocket&) override {}

    std::string m_uri, m_sid;  // m_uri: host and port
    int m_requests = 0;
    float m_heartbeat = 0;     // seconds between two pings
    bool m_isProbing = true, m_isConnected = false;
    engine::Link<EngineIO::EIODelegate> m_delegate;
    engine::Hold<engine::WebSocket> m_socket;
    engine::Hold<EIOClient> m_self;
};
