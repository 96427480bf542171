/*
 * Computes a digest of bytes that may come in several parts. MD5Update() works off whole blocks
 * and keeps the rest in m_buffer; MD5Final() pads that rest, sends it the same way and reads out
 * the state. After that the state is used up, so each digest needs a new object.
 */
#include "spare/MD5.h"

#include "engine/words.h"

#include <bit>
#include <cmath>

constexpr size_t blockSize = 64;

// The lowest byte comes first, as in bytesOf(): 04 03 02 01 gives 0x01020304.
static uint32_t wordAt(const char* bytes) {
    uint32_t word = 0;
    for (int i = 3; i >= 0; --i) word = word << 8 | uint8_t(bytes[i]);
    return word;
}
template <class Number> static std::string bytesOf(Number number) {
    std::string bytes;
    for (size_t i = 0; i < sizeof number; ++i) bytes += char(number >> (8 * i));
    return bytes;
}

std::string MD5::MD5Made(std::string_view text) {
    MD5 digest;
    digest.MD5Update(text);
    std::string digits;
    // Without the cast to uint8_t a negative char would print as eight digits.
    for (const char byte : digest.MD5Final()) digits += engine::formatted("%02X", int(uint8_t(byte)));
    return digits;
}

void MD5::MD5Update(std::string_view bytes) {
    m_length += bytes.size();
    m_buffer += bytes;
    size_t done = 0;
    for (; done + blockSize <= m_buffer.size(); done += blockSize) MD5Transform(m_buffer.data() + done);
    m_buffer.erase(0, done);
}

std::string MD5::MD5Final() {
    // The length must be taken before the padding, because MD5Update() counts that too.
    const uint64_t bits = m_length * 8;
    // Three bytes left take 53 of padding, then 8 of length, and fill one block. With 56 left it
    // takes 64, and there are two.
    std::string padding = "\x80";
    while ((m_buffer.size() + padding.size()) % blockSize != blockSize - 8) padding += '\0';
    MD5Update(padding + bytesOf(bits));
    std::string digest;
    for (const uint32_t word : m_state) digest += bytesOf(word);
    return digest;
}

void MD5::MD5Transform(const char* block) {
    static constexpr int shifts[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
    // These are copies; the old state is needed unchanged for the sum at the end.
    auto [a, b, c, d] = m_state;
    for (int i = 0; i < 64; ++i) {
        const int round = i / 16;
        const uint32_t mixed = round == 0 ? (b & c) | (~b & d) : round == 1 ? (d & b) | (~d & c) : round == 2 ? b ^ c ^ d : c ^ (b | ~d);
        // Step 16 gives 5 * 16 + 1 = 81, and 81 % 16 picks word 1 of the block.
        const int place = round == 0 ? i : round == 1 ? 5 * i + 1 : round == 2 ? 3 * i + 5 : 7 * i;
        const auto sine = uint32_t(std::floor(std::abs(std::sin(double(i + 1))) * 4294967296.0));
        const uint32_t sum = a + mixed + sine + wordAt(block + place % 16 * 4);
        a = d;
        d = c;
        c = b;
        b += std::rotl(sum, shifts[round][i % 4]);
    }
    const uint32_t changed[] = {a, b, c, d};
    for (int i = 0; i < 4; ++i) m_state[i] += changed[i];
}
