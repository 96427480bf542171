#pragma once

#include "engine/paint/canvas.h"
#include "engine/stage.h"

#include <string>

namespace engine {

// How the design lies on the pixels of the device. There is one.
struct View {
    Size design{720, 1280};
    Fit fit = Fit::Whole;
    Size pixels{720, 1280};
    std::string title;
    bool headless = false;
    bool opened = false;  // by the game

    float scale() const;   // pixels of a design point
    Size visible() const;
    Point corner() const;  // what lies in the lower left pixel; below 0 beside bars
    Point toDesign(float x, float y) const;  // of a pixel, counted from the upper left

    // The stage as it stands. With tiles, for the window, it never waits for a picture; false: the last frame stays.
    bool paint(Pixels& target, Tiles* tiles = nullptr) const;
};
View& view();

}  // namespace engine
