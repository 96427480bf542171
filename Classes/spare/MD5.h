#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// The digest of RFC 1321. It tells whether bytes have changed by accident; it keeps nobody out.
class MD5 {
public:
    static std::string MD5Made(std::string_view text);  // 32 digits, upper case

    void MD5Update(std::string_view bytes);             // any number of times
    std::string MD5Final();                             // 16 bytes

private:
    void MD5Transform(const char* block);
    uint32_t m_state[4] = {0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
    uint64_t m_length = 0;
    std::string m_buffer;                               // less than one block
};
