#pragma once

#include "engine/inside/look.h"
#include "engine/paint/pixels.h"
#include "engine/paint/resized.h"

#include <array>
#include <span>
#include <vector>

namespace engine {

// What one frame draws: a list of convex pieces, cut by the clips that were open. Another way of drawing is a function
// that adds pieces; it then works with every clip, tint and painter. Pages must live until the canvas is painted.
class Canvas {
public:
    struct Piece {
        const Pixels* page;     // null: plain colour
        Look look;
        Matrix toPage;          // from a pixel on the screen to one on the page
        uint32_t first, count;  // its corners
        bool opaque;
    };

    Canvas(int width, int height, float scale = 1) : width(width), height(height), scale(scale) {}
    void clear();  // for the next frame
    Matrix root() const { return {scale, 0, 0, -scale, -corner.x * scale, float(height) + corner.y * scale}; }

    void picture(const Matrix& place, const Patch& picture, Point low, float zoom, const Look& look);
    void picture(const Matrix& place, const Patch& picture, Size size, const Look& look);    // stretched to the size
    void nineSlice(const Matrix& place, const Patch& picture, Size size, const Look& look);  // not its outer thirds
    void fill(const Matrix& place, Box box, const Look& look);

    Matrix snapped(Matrix place) const;       // onto whole pixels, unless it is scaled or turned

    void clip(const Matrix& place, Box box);  // nothing is drawn outside until unclip()
    void unclip() { m_clips.pop_back(); }
    bool closed() const { return !m_clips.empty() && m_clips.back().left >= m_clips.back().right; }  // nothing is seen

    // A picture that is still being read is waited for, unless this frame hurries: then what is new on the stage is left
    // out as a whole until it has all its pictures.
    bool hurries = false, isNew = false, lacksPicture = false, leftOut = false;

    int width, height;  // in pixels
    float scale;        // pixels of a design point
    Point corner;       // of the stage, in the lower left
    std::vector<Piece> pieces;
    std::vector<Point> corners;

private:
    using Four = std::array<Point, 4>;
    struct Clip {
        float left, top, right, bottom;
        std::vector<Four> turned;  // boxes that do not stand straight
    };
    void part(const Matrix& place, const Patch& picture, Box from, Box to, const Look& look);  // from: rows downward
    bool straight(const Matrix& toScreen, const Patch& picture, Box onPage, const Look& look);
    void add(const Four& shape, const Piece& piece);
    bool ready(const Pixels& page, const Four& shape);

    Resized m_resized;

    std::vector<Clip> m_clips;
};

struct Area {
    int left, top, right, bottom;  // in pixels
};

// What a target shows, tile by tile, so that the next frame paints only where it looks different.
struct Tiles {
    std::vector<uint64_t> marks;  // cleared: everything is painted
    std::vector<Area> painted;    // in this frame
};

// On the processor, the same everywhere; in bands over that many threads. What no piece covers is black.
void paint(const Canvas& canvas, Pixels& target, int threads = 1, Tiles* tiles = nullptr);

}  // namespace engine
