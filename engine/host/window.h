#pragma once

#include "engine/geometry.h"
#include "engine/paint/canvas.h"

#include <string>

namespace engine {

class Host;

// The window on the display. Without one, nothing here does anything.
struct Window {
    static Size largest(Size shape); // that fits the display, as wide and high as `shape` in proportion
    static bool open(const std::string& title, Size pixels);  // false: there is no display that anybody sees
    static void close();
    static void show(const Pixels& picture, const std::vector<Area>& changed);
    static bool wasLost();           // since the last call: all of the picture has to be shown again
    static void hand(Host& host);    // what has happened at mouse and keyboard
    static void letType(bool open);
};

}  // namespace engine
