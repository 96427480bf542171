#pragma once

#include <atomic>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// A server on a free port of this machine that does, byte by byte, what the test says.
//     TestServer server([](TestServer::Guest& guest) { guest.write("HTTP/1.1 200 OK\r\n\r\nhello"); });
class TestServer {
public:
    // One connection. Reading answers "" once the other side has gone.
    class Guest {
    public:
        std::string path;                       // of the request that it began with, with its query
        std::string form();                     // what it posted
        void write(const std::string& bytes);
        void reply(const std::string& body, int status = 200);
        void cut();                             // without a word
        void stay();                            // does nothing until the other side goes, or the test ends

        void upgrade();                         // to a web socket
        std::string readText();
        void say(const std::string& bytes, bool isText = false);
        static std::string frame(int kind, const std::string& bytes);  // 1 text, 2 binary, 8 close

    private:
        friend class TestServer;
        bool read(std::string& bytes, size_t count);
        int m_socket = -1;
        std::string m_head;
    };

    explicit TestServer(std::function<void(Guest& guest)> script);  // called for each connection on a thread of its own
    ~TestServer();                                                  // cuts them all
    int port() const { return m_port; }
    std::string url(const std::string& path = "/", const std::string& scheme = "http") const;

private:
    void serve(int socket);
    const std::function<void(Guest&)> m_script;
    int m_listener = -1, m_port = 0;
    std::thread m_door;
    std::mutex m_mutex;
    std::vector<int> m_sockets;
    std::vector<std::thread> m_guests;
};
