#pragma once

#include "engine/paint/pixels.h"

#include <array>
#include <unordered_map>

namespace engine {

// Pictures in the size in which they are shown. Resizing while painting costs five times as much as copying, and looks
// worse below the picture's own size; so whatever is asked for in the same size frame after frame is resized once and
// kept.
class Resized {
public:
    struct Wanted {
        int x, y, width, height;    // the part of the picture's page
        int toWidth, toHeight;      // below 0: mirrored
    };
    struct Made {
        std::unique_ptr<const Pixels> pixels;
        bool opaque = false;
    };
    const Made& get(const Patch& picture, const Wanted& wanted);  // without pixels: not worth it, or not yet
    void nextFrame();

private:
    using Key = std::array<int, 6>;
    struct Hash {
        size_t operator()(const std::pair<const Pixels*, Key>& key) const;
    };
    struct Work;
    struct Kept {
        std::shared_ptr<const Pixels> source;  // so that its address stays its own
        std::shared_ptr<Work> work;
        int firstSeen, lastSeen;
    };
    std::unordered_map<std::pair<const Pixels*, Key>, Kept, Hash> m_kept;
    int m_frame = 0;
};

}  // namespace engine
