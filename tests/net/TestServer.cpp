/*
 * Accepts connections on the loopback address, each on a thread of its own that reads the
 * request's head, runs the test's script and cuts the connection when the script returns. Guest
 * writes HTTP and web socket frames by hand, so a script can also send half of something. Sockets
 * are only shut down while threads may use them; the destructor closes them after joining all
 * threads.
 */
#include "tests/net/TestServer.h"

#include "engine/net.h"

#include <arpa/inet.h>
#include <boost/uuid/detail/sha1.hpp>
#include <sys/socket.h>
#include <unistd.h>

using Guest = TestServer::Guest;

TestServer::TestServer(std::function<void(Guest&)> script) : m_script(std::move(script)) {
    m_listener = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in here{};
    here.sin_family = AF_INET;
    here.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof here;
    if (::bind(m_listener, reinterpret_cast<sockaddr*>(&here), size) || ::listen(m_listener, 16)) std::abort();
    ::getsockname(m_listener, reinterpret_cast<sockaddr*>(&here), &size);
    // The port was left at 0 for bind, so the system chose a free one and getsockname tells which.
    m_port = ntohs(here.sin_port);
    m_door = std::thread([this] {
        for (int socket; (socket = ::accept4(m_listener, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;) {
            const std::lock_guard lock(m_mutex);
            m_sockets.push_back(socket);
            m_guests.emplace_back([this, socket] { serve(socket); });
        }
    });
}

TestServer::~TestServer() {
    ::shutdown(m_listener, SHUT_RDWR);
    // The shutdown above makes accept4 fail, which ends this thread. After that nobody adds
    // sockets or guests, and the loops below need no lock.
    m_door.join();
    // Wakes guests that block in recv. Closing already here could hand the descriptor's number to
    // something else while a guest still uses it.
    for (int socket : m_sockets) ::shutdown(socket, SHUT_RDWR);
    for (auto& guest : m_guests) guest.join();
    for (int socket : m_sockets) ::close(socket);
    ::close(m_listener);
}

std::string TestServer::url(const std::string& path, const std::string& scheme) const {
    return scheme + "://127.0.0.1:" + std::to_string(m_port) + path;
}

void TestServer::serve(int socket) {
    Guest guest;
    guest.m_socket = socket;
    // Byte by byte, so that nothing behind the blank line is swallowed: a posted body or the first
    // frame is read later.
    for (std::string one; !guest.m_head.ends_with("\r\n\r\n"); guest.m_head += one)
        if (!guest.read(one, 1)) return;
    const size_t from = guest.m_head.find(' ') + 1;
    // From "GET /a?b=1 HTTP/1.1" this takes "/a?b=1".
    guest.path = guest.m_head.substr(from, guest.m_head.find(' ', from) - from);
    m_script(guest);
    guest.cut();
}

std::string Guest::form() {
    const std::string name = "Content-Length: ";
    const size_t at = m_head.find(name);
    std::string bytes;
    if (at != m_head.npos) read(bytes, std::stoul(m_head.substr(at + name.size())));
    return bytes;
}
void Guest::write(const std::string& bytes) {
    // A client that has gone would otherwise raise SIGPIPE and end the whole test program.
    static_cast<void>(::send(m_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL));
}
void Guest::reply(const std::string& body, int status) {
    const std::string length = "Content-Length: " + std::to_string(body.size());
    write("HTTP/1.1 " + std::to_string(status) + " So\r\n" + length + "\r\n\r\n" + body);
}
void Guest::cut() { ::shutdown(m_socket, SHUT_RDWR); }
void Guest::stay() {
    for (std::string one; read(one, 1);) {}
}

bool Guest::read(std::string& bytes, size_t count) {
    bytes.resize(count);
    // MSG_WAITALL gathers split packets; fewer bytes than asked for mean that the other side has
    // gone or the socket was cut.
    return count == 0 || ::recv(m_socket, bytes.data(), count, MSG_WAITALL) == ssize_t(count);
}

void Guest::upgrade() {
    const std::string name = "Sec-WebSocket-Key: ";
    const size_t from = m_head.find(name) + name.size();
    const std::string key =
        m_head.substr(from, m_head.find("\r\n", from) - from) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
    boost::uuids::detail::sha1 hash;
    hash.process_bytes(key.data(), key.size());
    unsigned words[5];
    hash.get_digest(words);
    std::string digest;
    // The digest comes as five numbers, and the standard wants the highest byte first: 0x01020304
    // becomes 1, 2, 3, 4.
    for (unsigned word : words)
        for (int shift = 24; shift >= 0; shift -= 8) digest += char(word >> shift);
    write("HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Accept: " +
          engine::base64(digest) + "\r\n\r\n");
}

std::string Guest::readText() {
    std::string head, more, mask, bytes;
    // The low four bits are the kind of frame. Anything but text, such as a close, gives "" and so
    // ends the loop in GameServer::serve().
    if (!read(head, 2) || (head[0] & 15) != 1) return "";
    size_t length = head[1] & 127;
    if (length == 126) {
        if (!read(more, 2)) return "";
        length = size_t(uint8_t(more[0])) << 8 | uint8_t(more[1]);
    }
    // A client masks each frame it sends, so four mask bytes stand before the content.
    if (!read(mask, 4) || !read(bytes, length)) return "";
    for (size_t i = 0; i < length; ++i) bytes[i] = char(bytes[i] ^ mask[i % 4]);
    return bytes;
}

std::string Guest::frame(int kind, const std::string& bytes) {
    // 0x80 marks a complete message. The second byte is the length up to 125; 300 bytes give 126,
    // then 1 and 44.
    std::string all{char(0x80 | kind), char(std::min<size_t>(bytes.size(), 126))};
    if (bytes.size() >= 126) all += {char(bytes.size() >> 8), char(bytes.size())};
    return all + bytes;
}
void Guest::say(const std::string& bytes, bool isText) { write(frame(isText ? 1 : 2, bytes)); }
