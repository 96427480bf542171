/*
 * Stands between the connections and the game. A log-in over HTTP stores a session under the
 * digest of a random token; greet and onUpgrade then lead the client through the Engine.IO
 * handshake to a websocket. Each game frame carries the token, and admit ties the socket to an
 * account before the frame reaches the game. Answers and pushes go out through reply, but pushes
 * that have a writer wait until the account is connected and back in the city.
 */
#include "server/Gate.h"

#include "config/StrSplit.h"
#include "engine/words.h"
#include "server/Names.h"

#include <algorithm>
#include <iostream>
#include <sodium.h>

namespace server {

namespace {

// A request frame has the command in bytes 0 to 3, the token in 4 to 35 and its body from byte 40.
// Bytes 36 to 39 are not read.
constexpr size_t tokenLength = 32, frameHead = 40;
constexpr int pushStatus = 10, cityCommand = CP_LOAD_STATUS;

std::string randomText(size_t length, std::string_view letters) {
    std::string text;
    while (text.size() < length) text += letters[randombytes_uniform(uint32_t(letters.size()))];
    return text;
}

// The store knows sessions by this digest; the token itself is kept only in m_visitors.
std::string digestOf(const std::string& token) {
    std::string digest(crypto_hash_sha256_BYTES, 0);
    crypto_hash_sha256(reinterpret_cast<unsigned char*>(digest.data()),
                       reinterpret_cast<const unsigned char*>(token.data()), token.size());
    return digest;
}

std::optional<std::string> base64Bytes(std::string_view text) {
    std::string bytes(text.size(), 0);
    size_t length = 0;
    const char* end = nullptr;
    // Given an end pointer, libsodium stops at the first foreign character and still reports
    // success. Comparing the end with the whole text refuses such input.
    if (sodium_base642bin(reinterpret_cast<unsigned char*>(bytes.data()), bytes.size(), text.data(), text.size(), nullptr,
                          &length, &end, sodium_base64_VARIANT_ORIGINAL) != 0 || end != text.data() + text.size())
        return {};
    bytes.resize(length);
    return bytes;
}

void addNumber(std::string& out, int value) {
    // Lowest byte first: 10 becomes 0a 00 00 00.
    for (int shift = 0; shift < 32; shift += 8) out += char(unsigned(value) >> shift & 255);
}
// The caller makes sure that four bytes are there. The cast to unsigned char keeps bytes above 127
// from spreading their sign over the higher bits.
int numberAt(const std::string& bytes, size_t at) {
    unsigned value = 0;
    for (size_t i = 0; i < 4; ++i) value |= unsigned(static_cast<unsigned char>(bytes[at + i])) << (8 * i);
    return int(value);
}

std::map<std::string, std::string> valuesOf(const std::string& query) {
    std::map<std::string, std::string> values;
    for (const std::string& pair : StrSplit::split(query, "&")) {
        // Without an equals sign the whole pair is the name and the value stays empty.
        const size_t at = std::min(pair.find('='), pair.size());
        std::string value;
        for (size_t i = at + 1; i < pair.size(); ++i) {
            // Only a percent sign with two hex digits after it is decoded: %41 becomes A, while %4
            // or %zz stays as written.
            const bool coded = pair[i] == '%' && i + 2 < pair.size() && std::isxdigit(static_cast<unsigned char>(pair[i + 1])) &&
                               std::isxdigit(static_cast<unsigned char>(pair[i + 2]));
            value += coded ? char(std::stoi(pair.substr(i + 1, 2), nullptr, 16)) : pair[i];
            if (coded) i += 2;
        }
        // A name that comes twice keeps its last value.
        values[pair.substr(0, at)] = value;
    }
    return values;
}

bool entersFight(int command) {
    static const std::set<int> enters = {CP_TOWER_ENTER,   CP_ENTER_ARENA,     CP_ENTER_LEVEL,   CP_ENTER_PRISON,
                                         CP_REVOLT_PRISON, CP_ENTER_WORLDBOSS, CP_ENTER_DEVIL};
    return enters.contains(command);
}

}  // namespace

Gate::Gate(Game& game, Store& store) : m_game(game), m_store(store), m_wire(*this) {
    // The callback holds this gate, so the game must not use it once the gate is gone.
    m_game.isHere = [this](const std::string& uid) { return !socketsOf(uid).empty(); };
}

void Gate::run() {
    m_wire.readConsole();
    m_wire.run();
}

std::optional<std::string> Gate::onRequest(const std::string& path, const std::string& query) {
    if (path == "/serverstatus") return "901001=1|晨光一区&901002=1|晨光二区";
    if (path == "/loadnotice") return "1&欢迎&今天&晨光谷开门了！首次招募免费，八座岛屿等你来闯。\n";
    if (path == "/hotversion") return "no";
    if (path == "/login") return logIn(query, false);
    if (path == "/register") return logIn(query, true);
    if (path == "/engine.io/") return greet();
    return {};
}

// The answer is read by position: error, name, user id, token, game server, server id.
std::string Gate::logIn(const std::string& query, bool registers) {
    auto values = valuesOf(query);
    std::string name = values["fuid"];
    if (values["version"] != "10002") return "e=4";
    if (registers) {
        // The test for 128 keeps the answer of isalnum from depending on the locale for other
        // bytes.
        const bool plain = std::all_of(name.begin(), name.end(), [](unsigned char c) { return c < 128 && std::isalnum(c); });
        if (!plain || name.size() < 6 || name.size() > 15) return "e=2";
        if (!m_store.uidOf(name).empty()) return "e=3";
    }
    // Only this kind of log-in refuses an unknown name. Otherwise Game::enter makes the account on
    // the way.
    if (!registers && values["fname"] == "qv" && !name.empty() && m_store.uidOf(name).empty()) return "e=5";
    // A client without a name gets a random one, which the answer tells it.
    if (name.empty()) name = randomText(10, "abcdefghijklmnopqrstuvwxyz0123456789");
    if (!mayBeLogin(name)) return "e=2";
    const std::string uid = m_game.enter(name), token = randomText(tokenLength, "0123456789abcdef");
    m_store.addSession(digestOf(token), uid);
    const std::string& asked = values["server"];
    return "e=0&n=" + name + "&u=" + uid + "&t=" + token + "&a=http://127.0.0.1:" + std::to_string(m_port) +
           "&s=" + (asked == "901001" ? asked : "901002");
}

std::string Gate::greet() {
    const std::string sid = randomText(20, "0123456789abcdef");
    // Keeps the set from growing with handshakes that are never finished. Those dropped here must
    // greet again.
    if (m_greeted.size() > 1000) m_greeted.clear();
    m_greeted.insert(sid);
    const std::string json =
        "{\"sid\":\"" + sid + "\",\"upgrades\":[\"websocket\"],\"pingInterval\":25000,\"pingTimeout\":60000}";
    // Engine.IO's binary payload: a 0 byte for text, the length as one byte for each decimal
    // digit, ff, then the packet. The JSON has 96 characters and the packet type 0 makes 97, so
    // the head is 00 09 07 ff.
    std::string body(1, '\0');
    for (const char digit : std::to_string(json.size() + 1)) body += char(digit - '0');
    return body + "\xff" + "0" + json;
}

// Erasing makes each session id good for one upgrade.
bool Gate::onUpgrade(const std::string& query) { return m_greeted.erase(valuesOf(query)["sid"]) > 0; }

void Gate::onMessage(int socket, const std::string& bytes, bool isText) {
    if (!isText) return;
    // Engine.IO pings: 2 asks and 3 answers, with the probe sent while the transport is being
    // changed. A text starting with b4 is a binary message in base64.
    if (bytes == "2probe") return m_wire.send(socket, "3probe", true);
    if (bytes == "2") return m_wire.send(socket, "3", true);
    if (!bytes.starts_with("b4")) return;
    const auto frame = base64Bytes(std::string_view(bytes).substr(2));
    if (!frame || frame->size() < frameHead) return m_wire.close(socket);
    onFrame(socket, *frame);
}

void Gate::reply(int socket, int command, int status, const std::string& token, const std::string& body) {
    // The byte 4 marks an Engine.IO message. Command, status, token and body follow, so the body
    // starts at byte 41.
    std::string out(1, '\x04');
    addNumber(out, command);
    addNumber(out, status);
    m_wire.send(socket, out + token + body, false);
}

void Gate::leave(int socket) {
    m_wire.close(socket);
    m_visitors.erase(socket);
}

void Gate::logOut(int socket, const std::string& token) {
    reply(socket, CP_KICKOUT, pushStatus, token, "");
    leave(socket);
}

std::vector<int> Gate::socketsOf(const std::string& uid) const {
    std::vector<int> sockets;
    for (const auto& [socket, visitor] : m_visitors)
        if (visitor.uid == uid) sockets.push_back(socket);
    return sockets;
}

// The first frame with a token decides whose socket it is, and ends whoever played the account before.
bool Gate::admit(int socket, const std::string& token) {
    const std::string digest = digestOf(token);
    const auto session = m_store.session(digest);
    if (!session) {
        logOut(socket, std::string(tokenLength, '\0'));
        return false;
    }
    // A socket stays with its first token; a frame with another one ends the connection.
    if (const auto known = m_visitors.find(socket); known != m_visitors.end()) {
        if (known->second.token == token) return true;
        leave(socket);
        return false;
    }
    // Only the first use of a session counts as a fresh log-in. A reconnect with the same token
    // keeps its waiting pushes.
    if (!session->used) {
        m_store.useSession(digest, session->uid);
        m_away.insert(session->uid);
        m_waiting.erase(session->uid);  // the log-in loads all of it
    }
    // socketsOf returns a list of its own, so entries may be erased from m_visitors during the
    // loop. The same token means the client has reconnected, and its old socket is closed without
    // notice; another token is told that it is out.
    for (const int other : socketsOf(session->uid)) {
        // A copy, because leave erases the entry it comes from.
        const std::string before = m_visitors[other].token;
        if (before == token) leave(other);
        else logOut(other, before);
    }
    m_visitors[socket] = {token, session->uid};
    return true;
}

void Gate::onFrame(int socket, const std::string& frame) {
    const int command = numberAt(frame, 0);
    const std::string token = frame.substr(4, tokenLength);
    if (!admit(socket, token)) return;
    const std::string uid = m_visitors[socket].uid;
    const Answer answer = m_game.answer(uid, command, frame.substr(frameHead));
    engine::log("command %d length %d status %d", command, frame.size(), answer.status);
    reply(socket, command, answer.status, token, answer.body);
    push(answer.pushes);

    // From a fight begun until the city is loaded again, pushes with a writer are held back.
    if (entersFight(command) && answer.status == 0) m_away.insert(uid);
    if (command == cityCommand) m_away.erase(uid);
    if (m_away.contains(uid)) return;
    // extract empties the queue before sending, so that push can queue anew without touching the
    // list it walks through.
    if (const auto waiting = m_waiting.extract(uid)) push(waiting.mapped());
}

void Gate::push(const std::vector<Push>& pushes) {
    for (const Push& one : pushes) {
        // Only pushes with a writer can wait. One with a ready body goes to whoever is connected
        // now and is otherwise lost.
        if (one.write && (m_away.contains(one.uid) || socketsOf(one.uid).empty())) {
            m_waiting[one.uid].push_back(one);
            continue;
        }
        // Written when it is sent, so a push that waited tells the account's present state, not
        // that of the moment it was queued.
        const std::string body = one.write ? one.write(*m_store.account(one.uid)) : one.body;
        for (const auto& [socket, visitor] : m_visitors)
            if (one.uid.empty() || visitor.uid == one.uid) reply(socket, one.command, pushStatus, visitor.token, body);
    }
}

void Gate::onClosed(int socket) { m_visitors.erase(socket); }

void Gate::onLine(const std::string& line) {
    if (line == "quit") return m_wire.stop();
    std::vector<Push> pushes;
    std::cout << m_game.console(line, pushes) << std::endl;
    // Before the sockets are closed below, or the kicked client would not get its notice.
    push(pushes);
    for (const Push& one : pushes)
        if (one.command == CP_KICKOUT)
            for (const int socket : socketsOf(one.uid)) leave(socket);
}

}  // namespace server
