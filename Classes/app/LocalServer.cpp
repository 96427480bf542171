#include "app/LocalServer.h"

#include "engine/words.h"

#include <chrono>
#include <csignal>
#include <cstdio>
#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

LocalServer::LocalServer(const std::string& program, const std::string& package, const std::string& saveFile) {
    int console[2], output[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, console) != 0) return;
    if (pipe2(output, O_CLOEXEC) != 0) {
        close(console[0]);
        close(console[1]);
        return;
    }
    const char* const arguments[] = {program.c_str(), "--port",         "0",    "--package", package.c_str(),
                                     "--save",        saveFile.c_str(), nullptr};
    const int game = getpid();
    m_child = fork();
    if (m_child == 0) {  // only calls that are safe after a fork
        prctl(PR_SET_PDEATHSIG, SIGTERM);
        if (getppid() != game) _exit(1);  // the game has gone already
        dup2(console[0], STDIN_FILENO);
        dup2(output[1], STDOUT_FILENO);
        execv(program.c_str(), const_cast<char* const*>(arguments));
        _exit(127);
    }
    close(console[0]);
    close(output[1]);
    m_console = console[1];
    FILE* const lines = fdopen(output[0], "r");
    const auto readLine = [lines] {
        std::string line;
        for (int letter; (letter = std::fgetc(lines)) != EOF && letter != '\n';) line += char(letter);
        return line;
    };
    const std::string first = readLine();  // it says this as soon as it can be asked, or ends
    m_listener = std::thread([lines, readLine] {
        while (!std::feof(lines))
            if (const std::string line = readLine(); !line.empty()) engine::log("[ LocalServer ] %s", line);
        std::fclose(lines);
    });
    if (first.starts_with("listening ")) {
        m_address = first.substr(10);
    } else {
        engine::log("[ LocalServer ] %s did not start", program);
        end();
    }
}

LocalServer::~LocalServer() { end(); }

void LocalServer::end() {
    if (m_child <= 0) return;
    command("quit");
    for (int i = 0; i < 100; ++i) {
        if (waitpid(m_child, nullptr, WNOHANG) != 0) break;
        if (i == 60) kill(m_child, SIGTERM);
        if (i == 99) {
            kill(m_child, SIGKILL);
            waitpid(m_child, nullptr, 0);
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
    m_listener.join();
    close(m_console);
    m_child = m_console = -1;
}

void LocalServer::command(const std::string& line) {
    const std::string one = line.substr(0, line.find_first_of("\r\n")) + "\n";
    if (m_console >= 0) send(m_console, one.data(), one.size(), MSG_NOSIGNAL);
}
