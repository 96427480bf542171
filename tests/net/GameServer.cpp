/*
 * Plays the game's server on top of TestServer: it answers the polling handshake, upgrades the
 * next connection to a web socket and queues the texts that come. The test thread takes them with
 * next() or nextFrame() and answers through the newest guest. dropsAt picks the step at which
 * serve() returns, whereupon TestServer cuts the socket. m_mutex guards the queue and m_guest,
 * which the connection threads share with the test.
 */
#include "tests/net/GameServer.h"

#include "engine/net.h"

using Guest = TestServer::Guest;

namespace {

std::string bytesOf(int number) { return {char(number), char(number >> 8), char(number >> 16), char(number >> 24)}; }
int numberAt(const std::string& bytes, size_t at) {
    // Without uint8_t a byte from 0x80 up would be negative and spoil the higher bytes.
    const auto byte = [&](size_t i) { return int(uint8_t(bytes.at(at + i))); };
    return byte(0) | byte(1) << 8 | byte(2) << 16 | byte(3) << 24;
}

}  // namespace

std::string GameServer::binaryPayload(const std::string& json) {
    std::string length;
    for (char digit : std::to_string(json.size() + 1)) length += char(digit - '0');
    // The length counts the packet type 0 as well, and its digits are raw bytes: 57 characters of
    // JSON give 5, 8.
    return '\0' + length + "\xff" + "0" + json;
}

GameServer::GameServer() : m_server([this](Guest& guest) { serve(guest); }) {}

void GameServer::serve(Guest& guest) {
    if (guest.path.find("transport=polling") != std::string::npos) {
        const std::string head = "HTTP/1.1 200 OK\r\nContent-Length: 96\r\n\r\n";
        // The head promises 96 bytes but only 9 follow before the cut.
        if (dropsAt == HalfHandshake) guest.write(head + handshake.substr(0, 9));
        else if (dropsAt != Handshake) guest.reply(handshake);
        return;
    }
    if (dropsAt == Upgrade) return;
    guest.upgrade();
    if (guest.readText() != "2probe" || dropsAt == Probe) return;
    {
        const std::lock_guard lock(m_mutex);
        m_guest = &guest;
    }
    ++m_sessions;
    guest.say("3probe", true);
    bool first = true;
    while (dropsAt != Connected) {
        const std::string text = guest.readText();
        if (text.empty()) break;
        if (text == "5" && first) upgraded = true;
        first = false;
        if (text == "2") ++pings;
        if (text == "2" || text == "5") continue;
        if (dropsAt == Request) break;
        if (dropsAt == HalfReply) {
            guest.write(Guest::frame(2, std::string(41, '\4')).substr(0, 20));
            break;
        }
        const std::lock_guard lock(m_mutex);
        m_texts.push_back(text);
        m_came.notify_all();
    }
    --m_sessions;
    const std::lock_guard lock(m_mutex);
    // A newer connection may have taken the place already. Its own pointer has to go, since the
    // guest ends with this thread.
    if (m_guest == &guest) m_guest = nullptr;
}

std::string GameServer::next() {
    std::unique_lock lock(m_mutex);
    if (!m_came.wait_for(lock, std::chrono::seconds(5), [this] { return !m_texts.empty(); })) return "";
    const std::string text = m_texts.front();
    m_texts.pop_front();
    return text;
}
GameServer::Frame GameServer::nextFrame() {
    const std::string text = next();
    const std::string frame = text.empty() ? "" : engine::bytesOfBase64(text.substr(2)).value_or("");
    if (frame.size() < 40) return {};
    // Command in bytes 0 to 3, token in 4 to 35, version in 36 to 39, then the body.
    return {numberAt(frame, 0), numberAt(frame, 36), frame.substr(4, 32), frame.substr(40)};
}

void GameServer::reply(int cmd, int status, const std::string& body, const std::string& token) {
    say('\4' + bytesOf(cmd) + bytesOf(status) + token + body);
}
void GameServer::say(const std::string& bytes) {
    const std::lock_guard lock(m_mutex);
    if (m_guest) m_guest->say(bytes);
}
void GameServer::cut() {
    const std::lock_guard lock(m_mutex);
    if (m_guest) m_guest->cut();
}
