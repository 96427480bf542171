#pragma once

#include "engine/geometry.h"
#include "engine/inside/look.h"
#include "engine/paint/pixels.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Canvas;

// A text laid out in lines, without drawing. Its size is known at once.
struct Written {
    struct Line {
        size_t first, end;  // its letters
        float width;
    };
    struct Letter {
        char32_t code;
        float x;  // of the pen, from the line's left end
    };
    std::vector<Letter> letters;
    std::vector<Line> lines;  // at least one
    Size size;
    float lineHeight = 0;
    int font = 0, fontSize = 0;  // font below 0: a picture font

    // Wraps at the width; 0: only where the text does. The first line begins `indent` further in, and may stay empty.
    // The answer is kept; use it before you ask for another.
    static const Written& get(std::string_view text, std::string_view font, float fontSize, float width,
                              float indent = 0);

    // The lines stand in an area whose lower left corner is the origin of `place`.
    void draw(Canvas& canvas, const Matrix& place, Size area, float alignX, float alignY, const Look& look,
              float edge) const;
    // One line, whose left end and lower edge are given.
    void drawLine(Canvas& canvas, const Matrix& place, const Line& line, Point low, const Look& look,
                  int edge = 0) const;
};

}  // namespace engine
