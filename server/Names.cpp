/*
 * Judges whether text can be shown or used as a login: it must be well-formed UTF-8 without
 * control bytes, and a login must also be short and free of separators.
 */
#include "server/Names.h"

#include <algorithm>
#include <cstdint>

namespace server {

namespace {

// The bytes of the character that begins there; 0: no UTF-8.
size_t lengthAt(const std::string& text, size_t at) {
    // A place past the end reads as 0, which is no continuation byte, so a character cut off at
    // the end is refused.
    const auto byte = [&](size_t i) { return at + i < text.size() ? uint8_t(text[at + i]) : uint8_t(0); };
    const uint8_t first = byte(0), second = byte(1);
    if (first < 0x80) return 1;
    const size_t length = first < 0xc2 ? 0 : first < 0xe0 ? 2 : first < 0xf0 ? 3 : first < 0xf5 ? 4 : 0;
    for (size_t i = 1; i < length; ++i)
        if ((byte(i) & 0xc0) != 0x80) return 0;
    const bool longForm = (first == 0xe0 && second < 0xa0) || (first == 0xf0 && second < 0x90);
    const bool noCharacter = (first == 0xed && second >= 0xa0) || (first == 0xf4 && second >= 0x90);
    return longForm || noCharacter ? 0 : length;
}

}  // namespace

bool isPlain(const std::string& text) {
    for (size_t at = 0, length = 0; at < text.size(); at += length)
        if ((length = lengthAt(text, at)) == 0) return false;
    return std::ranges::none_of(text, [](unsigned char byte) { return byte < 32 || byte == 127; });
}

bool mayBeLogin(const std::string& name) {
    // The 64 counts bytes, so 21 characters of three bytes fit.
    return !name.empty() && name.size() <= 64 && isPlain(name) && name.find_first_of("&=|") == name.npos;
}

}  // namespace server
