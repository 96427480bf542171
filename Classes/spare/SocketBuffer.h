#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Numbers and texts one after another, the highest byte first. Reading and writing share one place, which begins behind four
// bytes for a length. What does not fit is dropped; beyond the end everything reads as 0 or "".
class SocketBuffer {
public:
    static SocketBuffer defaultSocketBuffer() { return {}; }
    void writeShort(int16_t value) { write(uint16_t(value), 2); }
    void writeInt(int32_t value) { write(uint32_t(value), 4); }
    void writeString(const std::string& text);  // its length in two bytes, then its bytes; "" writes nothing
    int16_t readShort() { return int16_t(read(2)); }
    int32_t readInt() { return int32_t(read(4)); }
    int8_t readChar() { return int8_t(read(1)); }
    std::string readString();                   // up to its first zero byte
    uint16_t bufferLen() const { return uint16_t(m_at); }
    void rewind() { m_at = head; }

private:
    static constexpr size_t size = 102'400, head = 4;
    void write(uint32_t value, size_t bytes);
    uint32_t read(size_t bytes);
    std::vector<uint8_t> m_bytes = std::vector<uint8_t>(size);
    size_t m_at = head;
};
