#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace engine {

// Premultiplied pixels (0xAARRGGBB), top row first. Around every picture on a page lies one more pixel on each side, a
// copy of its edge, so the painter may read a neighbour without asking where the picture ends.
struct Pixels {
    int width = 0, height = 0;
    std::vector<uint32_t> data;

    Pixels() = default;
    Pixels(int width, int height) : width(width), height(height), data(size_t(width) * size_t(height)) {}
    uint32_t* row(int y) { return data.data() + size_t(y) * size_t(width); }
    const uint32_t* row(int y) const { return data.data() + size_t(y) * size_t(width); }
};

// A part of a page. It keeps the page.
struct Patch {
    std::shared_ptr<const Pixels> page{};
    int x = 0, y = 0, width = 0, height = 0;
    bool opaque = false;

    explicit operator bool() const { return page != nullptr; }
};

}  // namespace engine
