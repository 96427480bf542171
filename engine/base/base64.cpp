/*
 * Turns bytes into padded base64 text of the usual alphabet and back, through libsodium. Text that
 * isn't base64 up to its last character gives no bytes at all.
 */
#include "engine/net.h"

#include <sodium.h>

namespace engine {

std::string base64(const std::string& bytes) {
    std::string text(sodium_base64_ENCODED_LEN(bytes.size(), sodium_base64_VARIANT_ORIGINAL), '\0');
    sodium_bin2base64(text.data(), text.size(), reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(),
                      sodium_base64_VARIANT_ORIGINAL);
    text.pop_back();  // a zero byte
    return text;
}

std::optional<std::string> bytesOfBase64(const std::string& text) {
    // Three bytes for each four characters, and three more for a remainder.
    std::string bytes(text.size() / 4 * 3 + 3, '\0');
    size_t length = 0;
    const char* end = nullptr;
    const int wrong = sodium_base642bin(reinterpret_cast<unsigned char*>(bytes.data()), bytes.size(), text.data(),
                                        text.size(), nullptr, &length, &end, sodium_base64_VARIANT_ORIGINAL);
    // Since `end` is asked for, a foreign character only stops the decoding without an error; the
    // second test catches that.
    if (wrong || end != text.data() + text.size()) return {};
    bytes.resize(length);
    return bytes;
}

}  // namespace engine
