#pragma once

#include "engine/paint/pixels.h"

#include <map>
#include <string_view>

namespace engine {

// A font of one picture a letter, in the picture's own size.
struct PictureFont {
    std::map<char32_t, Patch> letters;
    float overlap = 0, height = 0;  // how far the outlines of neighbours lie over each other

    static bool named(std::string_view font) { return font.ends_with(".fnt"); }
    static int number(std::string_view font);  // below 0, for get()
    static const PictureFont& get(int number);
};

}  // namespace engine
