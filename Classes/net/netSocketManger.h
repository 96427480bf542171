#pragma once

#include "engine/object.h"
#include "net/EngineIO.h"

#include <list>
#include <map>
#include <string>
#include <vector>

enum class EventType { Connected = 11, Failed = 12, Closed = 13 };

struct _SocketData {  // one frame of the server
    int cmd = 0;
    int eno = 0;      // status: 0 and 10001 are success, 10 is a push, all else an error
    std::string body;
};

// Interfaces of Objects.
class SendDataDelegate {
public:
    virtual void sendHandler(_SocketData* reply) = 0;

protected:
    ~SendDataDelegate() = default;
};
class PushDataDelegate {
public:
    virtual void pushHandler(_SocketData* push) = 0;

protected:
    ~PushDataDelegate() = default;
};
class SocketStatusDelegate {
public:
    virtual void statusHandler(EventType state) = 0;

protected:
    ~SocketStatusDelegate() = default;
};

struct serverAdress {
    std::string name;
    int id = 0;
    int state = 0;    // 1: open
};

// The connection to the game server: where it is, the session token, and the frames of the game. Screens do not send
// through it but through ClientSocketManger.
class netSocketManger : public engine::Object, public EngineIO::EIODelegate {
public:
    static netSocketManger* sharednetSocketManger();
    static void destroyInstance();

    // The servers to choose from, and the chosen one, which is remembered.
    std::vector<serverAdress> m_serverList;
    void AddServerData(const serverAdress& server) { m_serverList.push_back(server); }
    void setLoginServer(const serverAdress& server);
    serverAdress getLoginServer();

    // From the log-in's reply, before connectSocket(). The token has 32 bytes; each frame that comes brings the next.
    void setSessionToken(const std::string& token);
    void setServerUrl(const std::string& url);  // "http://host:port" or "host:port"

    void connectSocket();
    void endSocket();           // is not reported
    bool isConnecting() const { return m_client && !m_isConnect; }

    // The command, or -1: no connection or no sender.
    int send(int cmd, const std::string& body, SendDataDelegate* sender);
    void setPushDelegate(PushDataDelegate* receiver) { m_pushDelegate = receiver; }
    void setStatusDelegate(SocketStatusDelegate* receiver) { m_statusDelegate = receiver; }

    void onConnect(EIOClient* client) override;
    void onMessage(EIOClient* client, const std::string& frame) override;
    void onClose(EIOClient* client) override;
    void onError(EIOClient* client, const std::string& what) override;

private:
    void report(EventType state);

    serverAdress m_loginServer;
    std::string m_url = "http://127.0.0.1:7110", m_token = std::string(32, '\0');
    engine::Hold<EIOClient> m_client;
    bool m_isConnect = false;
    std::map<int, std::list<engine::Link<SendDataDelegate>>> m_sendDelegateList;
    engine::Link<PushDataDelegate> m_pushDelegate;
    engine::Link<SocketStatusDelegate> m_statusDelegate;
};
