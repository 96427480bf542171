#pragma once

#include "engine/paint/pixels.h"

#include <string>
#include <string_view>

namespace engine {

// The letters of all fonts, white, as pictures on shared pages. They are made on first use and kept.
struct Letter {
    Patch picture{};
    float left = 0, low = 0;  // from the pen on the base line to the picture's lower left corner
};

// A font is known by a number; 0 is the default font. It also stands in for files that cannot be read and for single
// letters that a font lacks.
struct Letters {
    static int font(std::string_view file);
    static float advance(int font, int size, char32_t letter);
    static float rise(int font, int size);    // from the base line to the top
    static float height(int font, int size);  // from the lowest to the highest
    static const Letter& get(int font, int size, int edge, char32_t letter);
};

// UTF-8 to characters. A broken or zero byte becomes U+FFFD.
std::u32string readUtf8(std::string_view text);

}  // namespace engine
