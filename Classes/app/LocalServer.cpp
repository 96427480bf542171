/*
 * Runs the server program as a child process and looks after it from a thread of its own. That
 * thread loops in keep(): start() forks the child, its output is read until it ends, and bury()
 * collects it before the next round. The constructor returns once the first start has succeeded or
 * failed. m_mutex guards the child's number and console, which command() and the destructor use
 * from other threads.
 */
#include "app/LocalServer.h"

#include "engine/words.h"

#include <csignal>
#include <cstdio>
#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace std::chrono_literals;

LocalServer::LocalServer(const std::string& program, const std::string& package, const std::string& saveFile,
                         std::function<void(const std::string&)> failed)
    : m_failed(std::move(failed)), m_keeper([=, this] { keep(program, package, saveFile); }) {
    std::unique_lock lock(m_mutex);
    m_changed.wait(lock, [this] { return m_begun; });
}

LocalServer::~LocalServer() {
    command("quit");
    std::unique_lock lock(m_mutex);
    m_ends = true;
    m_changed.notify_all();
    // Up to 3 s for the quit line to work, then SIGTERM and 3 s more, then SIGKILL. The wait gives
    // up the lock meanwhile, which keep() needs to set m_gone.
    for (const int signal : {SIGTERM, SIGKILL})
        if (!m_changed.wait_for(lock, 3s, [this] { return m_gone; }) && m_child > 0) kill(m_child, signal);
    lock.unlock();
    m_keeper.join();
}

void LocalServer::command(const std::string& line) {
    const std::string one = line.substr(0, line.find_first_of("\r\n")) + "\n";
    const std::lock_guard lock(m_mutex);
    // MSG_NOSIGNAL, because writing to a child that has ended would otherwise raise SIGPIPE in the
    // game.
    if (m_console >= 0) send(m_console, one.data(), one.size(), MSG_NOSIGNAL);
}

bool LocalServer::waits(std::chrono::milliseconds time) {
    std::unique_lock lock(m_mutex);
    return !m_changed.wait_for(lock, time, [this] { return m_ends; });
}

void LocalServer::keep(const std::string& program, const std::string& package, const std::string& saveFile) {
    bool listened;
    do {
        listened = false;
        std::string last = program + " cannot be run";
        const auto port = m_address.substr(m_address.find(':') + 1);
        if (FILE* const lines = fdopen(start(program, package, saveFile, port.empty() ? "0" : port), "r")) {
            char line[4096];
            while (std::fgets(line, sizeof line, lines)) {
                std::string said = line;
                said.erase(said.find_last_not_of('\n') + 1);
                if (!listened && said.starts_with("listening ")) {  // it says this as soon as it can be asked
                    listened = true;
                    const std::lock_guard lock(m_mutex);
                    if (!m_begun) m_address = said.substr(10);
                    m_begun = true;
                    m_changed.notify_all();
                } else if (!said.empty()) {
                    engine::log("[ LocalServer ] %s", last = said);
                }
            }
            std::fclose(lines);
        }
        bury();
        if (!listened) engine::log("[ LocalServer ] did not start: %s", last);
        // m_begun is still false when the very first start fails: that shows as an empty address
        // instead, and the loop ends without a retry.
        if (!listened && m_begun && m_failed) m_failed(last);
    } while (m_begun && waits(listened ? 100ms : 5000ms));
    const std::lock_guard lock(m_mutex);
    m_begun = m_gone = true;
    m_changed.notify_all();
}

// Answers the read end of what it says, or -1.
int LocalServer::start(const std::string& program, const std::string& package, const std::string& saveFile, const std::string& port) {
    int console[2], output[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, console) != 0) return -1;
    if (pipe2(output, O_CLOEXEC) != 0) {
        close(console[0]);
        close(console[1]);
        return -1;
    }
    const char* const arguments[] = {program.c_str(), "--port", port.c_str(),     "--package", package.c_str(),
                                     "--save",        saveFile.c_str(), nullptr};
    const int game = getpid(), child = fork();
    if (child == 0) {                         // only calls that are safe after a fork
        prctl(PR_SET_PDEATHSIG, SIGTERM);     // when the thread that started it has gone: it stays until bury()
        if (getppid() != game) _exit(1);      // the game has gone already
        dup2(console[0], STDIN_FILENO);
        dup2(output[1], STDOUT_FILENO);
        dup2(output[1], STDERR_FILENO);
        execv(program.c_str(), const_cast<char* const*>(arguments));
        _exit(127);
    }
    close(console[0]);
    // While the game held this end open, the reader would never see the end of the output.
    close(output[1]);
    const std::lock_guard lock(m_mutex);
    m_child = child;
    m_console = console[1];
    // The destructor may have sent its quit line before this console existed, so the child is told
    // to end here.
    if (m_ends && child > 0) kill(child, SIGTERM);
    return output[0];
}

void LocalServer::bury() {
    siginfo_t none;
    // Waits without the lock, so that the destructor can still signal the child.
    if (m_child > 0) waitid(P_PID, id_t(m_child), &none, WEXITED | WNOWAIT);  // its number stays its own until the lock is held
    const std::lock_guard lock(m_mutex);
    if (m_child > 0) waitpid(m_child, nullptr, 0);
    if (m_console >= 0) close(m_console);
    m_child = m_console = -1;
}
