#pragma once

#include "Cmds.pb.h"

#include <memory>
#include <string>

// What came back, cut from its frame.
struct ServerFrame {
    int command = 0, status = 0;
    std::string token, body;
};

// The server program on a port of its own, with an empty save file; it ends with this object.
class ServerProcess {
public:
    explicit ServerProcess(const std::string& options = "--seed 7");
    ~ServerProcess();
    int port() const { return m_port; }
    void hold(bool still);                     // it neither hears nor answers
    void restart();                            // killed, without a chance to save, and started again on the same file
    std::string say(const std::string& line);  // on its console; answers its answer

private:
    bool start();  // false: the port is taken
    void kill();
    std::string readLine();
    std::string m_options, m_folder;
    int m_process = 0, m_in = -1, m_out = -1, m_port = 0;
};

// A client that speaks the protocol byte by byte.
class Client {
public:
    explicit Client(int port) : m_port(port) {}
    ~Client();
    std::string get(const std::string& path);       // the body
    std::string logIn(const std::string& name);     // the token
    void connect();                                 // handshake, web socket, probe
    void sendText(const std::string& text);
    void send(int command, const std::string& token, const std::string& body);
    std::string readWhole();                        // the next binary message, as it came
    ServerFrame read();                             // the same, cut into its parts
    bool isClosed();                                // within five seconds

private:
    int open();
    bool readBytes(char* to, size_t count);
    bool readMessage(std::string& message, int& kind);
    int m_port, m_socket = -1;
};
