#pragma once

#include <string>
#include <thread>

// The local server as a child of the game: on a free port, and it ends when the game does, however that ends.
class LocalServer {
public:
    LocalServer(const std::string& program, const std::string& package, const std::string& saveFile);
    ~LocalServer();
    LocalServer(const LocalServer&) = delete;

    const std::string& address() const { return m_address; }  // "127.0.0.1:<port>"; empty: it did not start
    void command(const std::string& line);                    // to its console

private:
    void end();
    std::string m_address;
    int m_child = -1, m_console = -1;  // process, and the write end of its standard input
    std::thread m_listener;            // takes what it answers into the log
};
