/*
 * Masks bytes by XOR with a 16-byte key and tells by a path's ending whether the file is masked; a
 * second pass restores the data, so both directions share turn().
 */
#include "app/Tea.h"

#include "engine/files.h"

#include <algorithm>
#include <cstring>

bool Tea::m_bOpenEncrpt = false;

Tea::Tea() : Tea(PACKAGE_KEY) {}
Tea::Tea(const char* key) { std::memcpy(m_key, key, sizeof m_key); }

void Tea::turn(unsigned char* data, unsigned size) const {
    for (unsigned i = 0; i < size; ++i) data[i] ^= i % 2 ? m_key[i % 16] : m_key[15 - i % 16];
}

bool Tea::getOpenEncrpt(const std::string& path) {
    static const char* const masked[] = {".png", ".plist", ".jpg", ".xml", ".ExportJson", ".ccz", ".pvr"};
    const size_t dot = path.rfind('.');
    // The settings file is never reported as masked, whatever its ending.
    if (!m_bOpenEncrpt || dot == path.npos || path == engine::Settings::file()) return false;
    return std::find(std::begin(masked), std::end(masked), path.substr(dot)) != std::end(masked);
}
