#pragma once

#include "engine/paint/ahead.h"

#include <atomic>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

namespace engine {

// Memory that nobody has to clear first.
template <class T> struct Bare : std::allocator<T> {
    template <class Other> struct rebind { using other = Bare<Other>; };
    template <class Other> void construct(Other* at) noexcept { ::new (static_cast<void*>(at)) Other; }
    template <class Other, class... Given> void construct(Other* at, Given&&... given) {
        ::new (static_cast<void*>(at)) Other(std::forward<Given>(given)...);
    }
};

// Premultiplied pixels (0xAARRGGBB), top row first. Around every picture on a page lies one more pixel on each side, a
// copy of its edge, so the painter may read a neighbour without asking where the picture ends.
struct Pixels {
    int width = 0, height = 0;
    std::vector<uint32_t, Bare<uint32_t>> data;  // whatever was there before
    uint32_t number = 0;                         // no other page has it, not even a later one at the same address
    std::shared_ptr<Ahead> reading{};            // fills it. Null: it is full

    Pixels() = default;
    Pixels(int width, int height) : width(width), height(height), data(size_t(width) * size_t(height)) {
        static std::atomic<uint32_t> last{0};
        number = ++last;
    }
    bool ready() const { return !reading || reading->done(); }
    uint32_t* row(int y) { return data.data() + size_t(y) * size_t(width); }
    const uint32_t* row(int y) const { return data.data() + size_t(y) * size_t(width); }
};

// A part of a page. It keeps the page.
struct Patch {
    std::shared_ptr<const Pixels> page{};
    int x = 0, y = 0, width = 0, height = 0;
    mutable std::optional<bool> solid{};  // what opaque() found

    explicit operator bool() const { return page != nullptr; }
    bool opaque() const;  // the page must be ready
};

}  // namespace engine
