#pragma once

#include <condition_variable>
#include <functional>
#include <mutex>
#include <string>
#include <thread>

// The local server as a child of the game: on a free port, and it ends when the game does, however that ends. When it ends
// by itself it is started again on its port, every few seconds until that succeeds.
class LocalServer {
public:
    // `failed` hears why it could not be started again, on another thread.
    LocalServer(const std::string& program, const std::string& package, const std::string& saveFile,
                std::function<void(const std::string& why)> failed = {});
    ~LocalServer();
    LocalServer(const LocalServer&) = delete;

    const std::string& address() const { return m_address; }  // "127.0.0.1:<port>"; empty: it did not start
    void command(const std::string& line);                    // to its console

private:
    void keep(const std::string& program, const std::string& package, const std::string& saveFile);
    int start(const std::string& program, const std::string& package, const std::string& saveFile, const std::string& port);
    void bury();
    bool waits(std::chrono::milliseconds time);  // false: it shall end

    std::string m_address;
    std::function<void(const std::string&)> m_failed;
    std::mutex m_mutex;
    std::condition_variable m_changed;
    bool m_begun = false, m_ends = false, m_gone = false;
    int m_child = -1, m_console = -1;  // process, and the write end of its standard input
    std::thread m_keeper;              // starts it, and takes what it says into the log
};
