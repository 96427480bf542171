#pragma once

#include <optional>
#include <string>
#include <vector>

// What engine.io, protocol 3, sends: a number for the kind, and its data.
struct Packet {
    enum Type { Open, Close, Ping, Pong, Message, Upgrade, Noop } type;
    std::string data;

    // Those in the body of an HTTP answer, up to the first that is malformed. The length stands before each: either after a
    // byte for the kind of payload, in bytes of the values 0 to 9 up to a byte 255, or as text up to a colon.
    static std::vector<Packet> DecodePayload(const std::string& body);
    static std::optional<Packet> DecodePacket(const std::string& text);  // as the two below write it

    // --- nothing calls these (spare/UncalledMethods.cpp)
    std::string Encode() const;                                          // "4data"
    std::string EncodeBase64Packet() const;                              // "b4ZGF0YQ=="
    std::string Generate() const;                                        // as it stands in a payload of bytes
    static std::string EncodePayload(const std::vector<Packet>& packets);
};
