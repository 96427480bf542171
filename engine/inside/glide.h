#pragma once

#include "engine/geometry.h"

namespace engine::inside {

// A way that takes a while: evenly with power 1, ever more slowly with a higher one.
struct Glide {
    Point to{};
    float left = 0;  // seconds
    float power = 1;

    Point step(Point from, float seconds) {
        if (seconds + 1e-4f >= left) {
            left = 0;
            return to;
        }
        const float rest = std::pow(1 - seconds / left, power);
        left -= seconds;
        return to - (to - from) * rest;
    }
};

}  // namespace engine::inside
