/*
 * Splits an engine.io payload into packets, handing each length-prefixed piece to DecodePacket()
 * and keeping what was read before a malformed one.
 */
#include "net/Packet.h"

#include "engine/net.h"

// "4hi" and "b4aGk=" both give a Message with the data "hi".
std::optional<Packet> Packet::DecodePacket(const std::string& text) {
    const bool isCoded = text.starts_with('b');
    const size_t at = isCoded ? 1 : 0;
    if (text.size() <= at || text[at] < '0' || text[at] > '6') return {};
    const auto data = isCoded ? engine::bytesOfBase64(text.substr(2)) : text.substr(1);
    if (!data) return {};
    return Packet{Type(text[at] - '0'), *data};
}

std::vector<Packet> Packet::DecodePayload(const std::string& body) {
    std::vector<Packet> packets;
    const bool isText = !body.empty() && body[0] >= '0' && body[0] <= '9';
    const char zero = isText ? '0' : 0, end = isText ? ':' : '\xff';
    for (size_t at = 0; at < body.size();) {
        size_t length = 0;
        for (at += isText ? 0 : 1; at < body.size() && body[at] != end; ++at) {
            if (body[at] < zero || body[at] > zero + 9) return packets;
            length = length * 10 + size_t(body[at] - zero);
            // Also keeps a long run of digits from overflowing the length.
            if (length > body.size()) return packets;
        }
        // Steps over the end mark. For "3:4hi" the length is 3 and the packet "4hi"; a missing
        // mark or a cut-off body fails here.
        if (length == 0 || ++at + length > body.size()) return packets;
        const auto packet = DecodePacket(body.substr(at, length));
        if (!packet) return packets;
        packets.push_back(*packet);
        at += length;
    }
    return packets;
}
