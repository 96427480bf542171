#pragma once

#include "engine/figure.h"

#include <string>
#include <vector>

// The monsters of a stage, as its screens show them.
struct Monsters {
    static std::vector<int> cardsOf(const std::string& waves);  // a column such as checkpoint_monsters

    enum Faces { Left, Right };
    // Standing, no larger than the room nor than `most` times its size. Its figure is loaded for the screen.
    static engine::Figure& standing(const std::string& screen, int card, engine::Size room, float most, Faces faces = Left);
};
