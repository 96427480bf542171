/*
 * Moves numbers and texts through one fixed block of bytes, testing the room before the place
 * moves.
 */
#include "spare/SocketBuffer.h"

#include <algorithm>

void SocketBuffer::write(uint32_t value, size_t bytes) {
    // A number is dropped whole, and m_at stays within size, so this subtraction cannot wrap.
    if (bytes > size - m_at) return;
    while (bytes-- > 0) m_bytes[m_at++] = uint8_t(value >> 8 * bytes);
}

uint32_t SocketBuffer::read(size_t bytes) {
    uint32_t value = 0;
    if (bytes > size - m_at) return 0;
    while (bytes-- > 0) value = value << 8 | m_bytes[m_at++];
    return value;
}

void SocketBuffer::writeString(const std::string& text) {
    // Counts the two length bytes as well, so no length is written without its text.
    if (text.empty() || text.size() > UINT16_MAX || text.size() + 2 > size - m_at) return;
    write(uint32_t(text.size()), 2);
    m_at = size_t(std::ranges::copy(text, m_bytes.begin() + long(m_at)).out - m_bytes.begin());
}

std::string SocketBuffer::readString() {
    const size_t length = read(2);
    if (length > size - m_at) return "";
    const std::string text(m_bytes.begin() + long(m_at), m_bytes.begin() + long(m_at + length));
    m_at += length;
    return text.c_str();
}
