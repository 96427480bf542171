#pragma once

#include <memory>
#include <optional>
#include <string>

namespace server {

// One port on this machine, one thread: HTTP, web sockets and the console. It knows bytes; what they mean stands in Gate.
class Wire {
public:
    class Listener {
    public:
        virtual std::optional<std::string> onRequest(const std::string& path, const std::string& query) = 0;  // none: 404
        virtual bool onUpgrade(const std::string& query) = 0;  // false: 400
        virtual void onMessage(int socket, const std::string& bytes, bool isText) = 0;
        virtual void onClosed(int socket) = 0;
        virtual void onLine(const std::string& line) = 0;      // of the console

    protected:
        ~Listener() = default;
    };

    explicit Wire(Listener& listener);
    ~Wire();
    int listen(int port);  // 0: any free one. Answers the port, or 0 when it cannot be had
    void readConsole();
    void run();            // until stop()
    void stop();

    // A socket that has gone takes and does nothing.
    void send(int socket, const std::string& bytes, bool isText);
    void close(int socket);  // after what was sent before

private:
    struct Own;
    std::shared_ptr<Own> m_own;
};

}  // namespace server
