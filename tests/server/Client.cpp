/*
 * Starts the real server program as a child process and talks to it over plain sockets, so tests
 * can check the protocol down to its bytes. The server's first console line tells whether it got
 * its port, and later lines carry commands and their answers. A client fetches a token over HTTP,
 * each request on a connection of its own. It must then connect before it can send or read frames,
 * as only that opens the lasting web socket. What fails on the way is mostly thrown as a runtime
 * error, which ends the test.
 */
#include "tests/server/Client.h"

#include <arpa/inet.h>
#include <csignal>
#include <filesystem>
#include <netinet/in.h>
#include <sodium.h>
#include <sstream>
#include <stdexcept>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

// The first port tried comes from the process id, so that tests running side by side rarely meet:
// id 25000 gives 10000 + 5000 = 15000. Each failed start moves on by one, and above 32000 it gives
// up.
ServerProcess::ServerProcess(const std::string& options) : m_options(options) {
    std::string folder = std::filesystem::temp_directory_path() / "server-XXXXXX";
    m_folder = ::mkdtemp(folder.data());
    // Below the ports that the system gives to connections: they would be in the way of a restart.
    for (m_port = 10000 + ::getpid() % 20000; !start(); ++m_port)
        if (m_port > 32000) throw std::runtime_error("the server does not start");
}
ServerProcess::~ServerProcess() {
    // The process must be gone before its folder is removed, or it could still write there.
    kill();
    std::filesystem::remove_all(m_folder);
}

bool ServerProcess::start() {
    int in[2], out[2];
    if (::pipe(in) || ::pipe(out)) throw std::runtime_error("no pipes");
    std::vector<std::string> words = {SERVER_PROGRAM, "--port", std::to_string(m_port), "--package", PACKAGE_FOLDER,
                                      "--save", m_folder + "/save"};
    // The options are split at white space, so a single option cannot contain a blank.
    std::istringstream more(m_options);
    for (std::string word; more >> word;) words.push_back(word);
    // The pointers lead into the strings of words, so they are taken only after the last word was
    // added; a growing vector would move the strings. The list must end with a null pointer for
    // execv.
    std::vector<char*> pointers;
    for (std::string& word : words) pointers.push_back(word.data());
    pointers.push_back(nullptr);
    m_process = ::fork();
    if (m_process == 0) {
        ::dup2(in[0], 0);
        ::dup2(out[1], 1);
        // The copies on 0 and 1 remain. If the child kept the writing end of its own input, it
        // would never see that input end.
        for (int file : {in[0], in[1], out[0], out[1]}) ::close(file);
        ::execv(pointers[0], pointers.data());
        ::_exit(127);
    }
    ::close(in[0]), ::close(out[1]);
    m_in = in[1], m_out = out[0];
    // If the program ends early, for instance because the port is taken, the pipe closes and the
    // line comes back empty, which also counts as a failed start.
    if (readLine().starts_with("listening 127.0.0.1:")) return true;
    kill();
    return false;
}

// SIGKILL cannot be caught and also ends a process that is being held. Waiting for it clears the
// dead child and makes sure that its port and save file are free before a restart.
void ServerProcess::kill() {
    ::kill(m_process, SIGKILL);
    ::waitpid(m_process, nullptr, 0);
    ::close(m_in), ::close(m_out);
}
// The system still accepts connections and stores incoming bytes while the process is stopped, so
// what was sent meanwhile is handled once it goes on.
void ServerProcess::hold(bool still) { ::kill(m_process, still ? SIGSTOP : SIGCONT); }
// Keeps the port, because clients were given it, and throws if it cannot be had again instead of
// moving on as the constructor does.
void ServerProcess::restart() {
    kill();
    if (!start()) throw std::runtime_error("the server did not start again");
}

// Reads single bytes so that nothing of a following line is swallowed. The end of the pipe ends
// the line too.
std::string ServerProcess::readLine() {
    std::string line;
    for (char letter; ::read(m_out, &letter, 1) == 1 && letter != '\n';) line += letter;
    return line;
}
// Reads exactly one line back. If a command answered with two, the second would be taken for the
// answer to the next command.
std::string ServerProcess::say(const std::string& line) {
    const std::string whole = line + "\n";
    if (::write(m_in, whole.data(), whole.size()) < 0) return "";
    return readLine();
}

Client::~Client() {
    if (m_socket >= 0) ::close(m_socket);
}

int Client::open() {
    const int made = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(uint16_t(m_port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    if (::connect(made, reinterpret_cast<sockaddr*>(&address), sizeof address)) throw std::runtime_error("no server");
    // After five seconds of silence recv fails with EAGAIN. This keeps a test from hanging, and
    // isClosed relies on it to tell a quiet connection from a closed one.
    const timeval patience{5, 0};
    ::setsockopt(made, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    return made;
}

static void writeAll(int socket, const std::string& bytes) {
    // Without MSG_NOSIGNAL, writing to a connection the server has closed would kill the whole
    // test program by a signal instead of giving an error.
    if (::send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL) != ssize_t(bytes.size())) throw std::runtime_error("cannot send");
}

std::string Client::get(const std::string& path) {
    const int socket = open();
    writeAll(socket, "GET " + path + " HTTP/1.1\r\nHost: 127.0.0.1\r\n\r\n");
    std::string reply;
    char some[4096];
    // Reads until the server closes the connection or stays silent for five seconds; the length
    // header is not looked at.
    for (ssize_t got; (got = ::recv(socket, some, sizeof some, 0)) > 0;) reply.append(some, size_t(got));
    ::close(socket);
    const size_t end = reply.find("\r\n\r\n");
    return end == reply.npos ? "" : reply.substr(end + 4);
}

std::string Client::logIn(const std::string& name) {
    const std::string answer = get("/login?fuid=" + name + "&fname=&server=901002&version=10002");
    const size_t at = answer.find("&t=");
    if (at == answer.npos) throw std::runtime_error("refused: " + answer);
    // The token is the 32 characters behind "&t=", the same length that read cuts from a frame.
    return answer.substr(at + 3, 32);
}

void Client::connect() {
    const std::string greeting = get("/engine.io/?EIO=3&transport=polling&t=1");
    // The searched text is 7 characters long, so this points at the first character of the id,
    // which runs up to the next quote.
    const size_t at = greeting.find("\"sid\":\"") + 7;
    const std::string sid = greeting.substr(at, greeting.find('"', at) - at);
    m_socket = open();
    writeAll(m_socket, "GET /engine.io/?EIO=3&transport=websocket&t=2&sid=" + sid +
                           " HTTP/1.1\r\nHost: 127.0.0.1\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
                           "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13\r\n\r\n");
    // The head is read byte by byte up to the blank line, since web socket frames may follow
    // directly and would otherwise be lost.
    std::string head;
    for (char letter; !head.ends_with("\r\n\r\n") && readBytes(&letter, 1);) head += letter;
    if (!head.starts_with("HTTP/1.1 101")) throw std::runtime_error("no web socket: " + head);
    // This is the engine.io upgrade: a ping with "probe" must be answered by a pong with the same
    // word, and only the "5" then moves the session to the web socket.
    sendText("2probe");
    std::string answer;
    int kind = 0;
    if (!readMessage(answer, kind) || answer != "3probe") throw std::runtime_error("no answer to the probe");
    sendText("5");
}

void Client::sendText(const std::string& text) {
    // 0x81 marks a whole text message in one frame. The length follows with the mask bit set: 5
    // becomes 0x85, while 300 becomes 0xFE and then the bytes 1 and 44. Two length bytes are the
    // widest form written here, so a text may have at most 65535 bytes.
    std::string frame = "\x81";
    if (text.size() < 126) frame += char(0x80 | text.size());
    else frame += std::string{char(0x80 | 126), char(text.size() >> 8), char(text.size())};
    writeAll(m_socket, frame + std::string(4, '\0') + text);  // masked with zeros
}

void Client::send(int command, const std::string& token, const std::string& body) {
    std::string frame;
    const auto number = [&](int value) {
        // The lowest byte goes first: 10002 is 0x2712 and is sent as 12 27 00 00.
        for (int shift = 0; shift < 32; shift += 8) frame += char(unsigned(value) >> shift & 255);
    };
    number(command);
    frame += token;
    number(10002);
    frame += body;
    // The size that sodium gives includes a closing zero, which is cut off again below. The "b4"
    // put in front marks a binary message sent as base64 in engine.io 3.
    std::string text(sodium_base64_ENCODED_LEN(frame.size(), sodium_base64_VARIANT_ORIGINAL), 0);
    sodium_bin2base64(text.data(), text.size(), reinterpret_cast<const unsigned char*>(frame.data()), frame.size(),
                      sodium_base64_VARIANT_ORIGINAL);
    sendText("b4" + text.substr(0, text.size() - 1));
}

// One recv may bring fewer bytes than asked for, so it goes on until all are there. False means
// closed, failed or silent for too long, and part of the bytes may then already be written.
bool Client::readBytes(char* to, size_t count) {
    for (ssize_t got; count > 0; to += got, count -= size_t(got))
        if ((got = ::recv(m_socket, to, count, 0)) <= 0) return false;
    return true;
}

bool Client::readMessage(std::string& message, int& kind) {
    unsigned char head[2], more[8];
    if (!readBytes(reinterpret_cast<char*>(head), 2)) return false;
    kind = head[0] & 15;
    size_t length = head[1] & 127;
    // A length of 126 or 127 is only a sign that the real one follows in 2 or 8 bytes, highest
    // first: 1 and 44 give 1 × 256 + 44 = 300.
    if (const size_t wide = length == 126 ? 2 : length == 127 ? 8 : 0) {
        if (!readBytes(reinterpret_cast<char*>(more), wide)) return false;
        length = 0;
        for (size_t i = 0; i < wide; ++i) length = length << 8 | more[i];
    }
    message.assign(length, 0);
    return readBytes(message.data(), length);
}

std::string Client::readWhole() {
    std::string message;
    // Kind 2 is a binary message. Texts and control frames that come in between are dropped.
    for (int kind = 0; readMessage(message, kind);)
        if (kind == 2) return message;
    throw std::runtime_error("no frame came");
}

ServerFrame Client::read() {
    const std::string message = readWhole();
    // 41 is the size of a frame with an empty body: one leading byte, two numbers of 4 bytes and
    // the token of 32.
    if (message.size() < 41) throw std::runtime_error("half a frame came");
    const auto number = [&](size_t at) {
        unsigned value = 0;
        // Without the cast to unsigned, a byte above 127 could turn negative and fill the higher
        // bytes with ones.
        for (size_t i = 0; i < 4; ++i) value |= unsigned(static_cast<unsigned char>(message[at + i])) << (8 * i);
        return int(value);
    };
    return {number(1), number(5), message.substr(9, 32), message.substr(41)};
}

// Messages still on their way are read and thrown away, so nothing useful can be read afterwards.
// Kind 8 is the closing frame. EAGAIN means that the wait ran out while the connection was still
// open.
bool Client::isClosed() {
    std::string message;
    for (int kind = 0; readMessage(message, kind);)
        if (kind == 8) return true;
    return errno != EAGAIN;
}
