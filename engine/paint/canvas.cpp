/*
 * Turns what a frame draws into a list of convex pieces with their corners in screen pixels.
 * Pictures of every kind go through part(), which prefers straight(), where edges lie on whole
 * pixels and a resized copy may stand in for the page, and otherwise hands the painter a matrix.
 * Fills and both picture paths end in add(), which drops what is outside and cuts the rest by the
 * innermost clip. That clip already contains the ones around it, so a clip has to be opened before
 * the drawing it limits.
 */
#include "engine/paint/canvas.h"

#include <algorithm>

namespace engine {

namespace {

// The order matters: add() takes corner 1 minus corner 0 as the way across and corner 3 minus
// corner 0 as the way up.
std::array<Point, 4> cornersOf(const Matrix& place, Box box) {
    const float right = box.x + box.width, top = box.y + box.height;
    return {place({box.x, box.y}), place({right, box.y}), place({right, top}), place({box.x, top})};
}

// Halves go up on both sides of zero: 2.5 becomes 3 and -2.5 becomes -2. So a length between two
// edges does not change when both move by whole pixels.
float whole(float length) { return std::floor(length + 0.5f); }

struct Bounds {
    float left = 1e9f, top = 1e9f, right = -1e9f, bottom = -1e9f;
    explicit Bounds(std::span<const Point> shape) {
        for (Point p : shape) {
            left = std::min(left, p.x), right = std::max(right, p.x);
            top = std::min(top, p.y), bottom = std::max(bottom, p.y);
        }
    }
};

// The part of a convex shape for which `inside` is not below 0; it must change evenly over the plane.
template <class Inside> void cut(std::vector<Point>& shape, Inside inside) {
    // Swapped with the shape at the end, so the memory of both is used again.
    static thread_local std::vector<Point> kept;
    kept.clear();
    for (size_t i = 0; i < shape.size(); ++i) {
        const Point p = shape[i], q = shape[i + 1 == shape.size() ? 0 : i + 1];
        const float atP = inside(p), atQ = inside(q);
        if (atP >= 0) kept.push_back(p);
        // The edge crosses the line here: with 3 at p and -1 at q, the new corner lies 3/4 of the
        // way to q. A corner at exactly 0 was kept above and must not be added twice.
        if ((atP > 0 && atQ < 0) || (atP < 0 && atQ > 0)) kept.push_back(p + (q - p) * (atP / (atP - atQ)));
    }
    // Fewer than three corners enclose nothing.
    if (kept.size() < 3) kept.clear();
    shape.swap(kept);
}

}  // namespace

void Canvas::clear() {
    pieces.clear();
    corners.clear();
    m_clips.clear();
    hurries = isNew = lacksPicture = leftOut = false;
    m_resized.nextFrame();
}

void Canvas::add(const Four& shape, const Piece& piece) {
    const Bounds own(shape);
    const auto store = [&](std::span<const Point> whole) {
        pieces.push_back(piece);
        pieces.back().first = uint32_t(corners.size());
        pieces.back().count = uint32_t(whole.size());
        corners.insert(corners.end(), whole.begin(), whole.end());
    };
    if (!(own.right > 0 && own.bottom > 0 && own.left < float(width) && own.top < float(height))) return;
    // Without a clip a shape that sticks out of the screen is stored whole.
    if (m_clips.empty()) return store(shape);
    const Clip& clip = m_clips.back();
    if (own.right <= clip.left || own.left >= clip.right || own.bottom <= clip.top || own.top >= clip.bottom) return;
    const bool whole =
        own.left >= clip.left && own.right <= clip.right && own.top >= clip.top && own.bottom <= clip.bottom;
    if (whole && clip.turned.empty()) return store(shape);

    static thread_local std::vector<Point> rest;
    rest.assign(shape.begin(), shape.end());
    // Only the sides that the shape crosses cost a cut. The value is the distance to that side,
    // positive within.
    if (own.left < clip.left) cut(rest, [&](Point p) { return p.x - clip.left; });
    if (own.right > clip.right) cut(rest, [&](Point p) { return clip.right - p.x; });
    if (own.top < clip.top) cut(rest, [&](Point p) { return p.y - clip.top; });
    if (own.bottom > clip.bottom) cut(rest, [&](Point p) { return clip.bottom - p.y; });
    for (const Four& box : clip.turned) {
        const Point across = box[1] - box[0], up = box[3] - box[0];
        // root() turns y over, so a box placed through it that is not mirrored already gives -1
        // here.
        const float side = across.x * up.y - across.y * up.x < 0 ? -1.f : 1.f;  // mirrored: the other way round
        for (size_t i = 0; i < 4 && !rest.empty(); ++i) {
            const Point a = box[i], way = box[(i + 1) % 4] - a;
            // The cross product of the edge with the way to p: it grows evenly with the distance
            // from the edge, as cut() demands, and side makes it positive within the box.
            cut(rest, [&](Point p) { return side * (way.x * (p.y - a.y) - way.y * (p.x - a.x)); });
        }
    }
    if (!rest.empty()) store(rest);
}

// What stands outside needs no picture.
bool Canvas::ready(const Pixels& page, const Four& shape) {
    const Bounds own(shape);
    const Clip all{0, 0, float(width), float(height), {}};
    const Clip& clip = m_clips.empty() ? all : m_clips.back();
    if (own.right <= clip.left || own.left >= clip.right || own.bottom <= clip.top || own.top >= clip.bottom) return false;
    // What is new is not waited for: the lack is noted and part() draws nothing. Otherwise the
    // frame stands still until the page is read.
    if (isNew) lacksPicture = true;
    else page.reading->finish();
    return !isNew;
}

void Canvas::part(const Matrix& place, const Patch& picture, Box from, Box to, const Look& look) {
    if (!picture || to.width <= 0 || to.height <= 0 || from.width <= 0 || from.height <= 0 || look.opacity <= 0) return;
    if (!picture.page->ready() && !ready(*picture.page, cornersOf(place, to))) return;
    // With from 10 wide and to 20 wide, across is 2. The matrix below puts the first column of
    // onPage at to.x and its first row at the upper edge of to, because up is negated there.
    const float across = to.width / from.width, up = to.height / from.height;
    const Box onPage{float(picture.x) + from.x, float(picture.y) + from.y, from.width, from.height};
    // From a page's pixels, whose rows run downward, to the screen.
    Matrix toScreen = place * Matrix{across, 0, 0, -up, to.x - onPage.x * across, to.y + to.height + onPage.y * up};
    if (toScreen.b == 0 && toScreen.c == 0 && straight(toScreen, picture, onPage, look)) return;
    const Matrix toPage = toScreen.inverse();
    // How many page pixels one screen pixel steps over, summed over both axes: an upright picture
    // shrunk 600 times each way gives 600 + 600 and is left out.
    const float steps = std::abs(toPage.a) + std::abs(toPage.b) + std::abs(toPage.c) + std::abs(toPage.d);
    if (steps > 0 && steps < 1000)  // neither flat nor too small to see
        add(cornersOf(place, to), {picture.page.get(), look, toPage, 0, 0, picture.opaque() && look.opacity >= 1});
}

// On whole pixels: sharp and fast. False: it has to be resized while it is painted.
bool Canvas::straight(const Matrix& toScreen, const Patch& picture, Box onPage, const Look& look) {
    const float x = toScreen.a * onPage.x + toScreen.left, y = toScreen.d * onPage.y + toScreen.up;
    const float endX = x + toScreen.a * onPage.width, endY = y + toScreen.d * onPage.height;
    const float left = whole(std::min(x, endX)), right = whole(std::max(x, endX));
    const float top = whole(std::min(y, endY)), bottom = whole(std::max(y, endY));
    // A side that rounds to nothing or reaches 4096 pixels goes back to part() and its matrix. The
    // limit also keeps the casts below in range.
    if (!(right > left && bottom > top && right - left < 4096 && bottom - top < 4096)) return false;
    // A negative size asks for a mirrored copy. As it differs from the size on the page, a
    // mirrored picture does not take the page itself.
    const int width = toScreen.a < 0 ? int(left - right) : int(right - left);
    const int height = toScreen.d < 0 ? int(top - bottom) : int(bottom - top);
    // The casts lose nothing as long as onPage lies on whole pixels; nineSlice() rounds its thirds
    // down for that.
    const Resized::Wanted wanted{int(onPage.x), int(onPage.y), int(onPage.width), int(onPage.height), width, height};
    const Pixels* page = picture.page.get();
    Point from{onPage.x, onPage.y};
    bool opaque = picture.opaque();
    if (width != wanted.width || height != wanted.height) {
        const Resized::Made& made = m_resized.get(picture, wanted);
        page = made.pixels.get();
        opaque = made.opaque;  // the middle of a panel is, though its corners are not
        // The copy holds just the wanted part, so it begins at its own corner and not at onPage.
        from = {};
    }
    if (!page) return false;
    // Screen and page now differ by a shift alone: with left 100 and from.x 8, screen column 100
    // reads column 8.
    add({Point{left, top}, {right, top}, {right, bottom}, {left, bottom}},
        {page, look, {1, 0, 0, 1, from.x - left, from.y - top}, 0, 0, opaque && look.opacity >= 1});
    return true;
}

Matrix Canvas::snapped(Matrix place) const {
    // Compared without the sign, so a mirrored place is brought onto whole pixels too.
    if (place.b != 0 || place.c != 0 || std::abs(place.a) != scale || std::abs(place.d) != scale) return place;
    place.left = whole(place.left), place.up = whole(place.up);
    return place;
}

void Canvas::picture(const Matrix& place, const Patch& picture, Point low, float zoom, const Look& look) {
    const float wide = float(picture.width), high = float(picture.height);
    part(place, picture, {0, 0, wide, high}, {low.x, low.y, wide * zoom, high * zoom}, look);
}
void Canvas::picture(const Matrix& place, const Patch& picture, Size size, const Look& look) {
    part(place, picture, {0, 0, float(picture.width), float(picture.height)}, {0, 0, size.width, size.height}, look);
}

void Canvas::nineSlice(const Matrix& place, const Patch& picture, Size size, const Look& look) {
    Matrix map = snapped(place);
    size = {whole(size.width), whole(size.height)};
    const float wide = float(picture.width), high = float(picture.height);
    // A picture 31 wide is split into 10, 11 and 10. At a size of 100 the outer parts stay 10 and
    // the middle grows to 80; at a size of 12 they shrink to 6 each, and part() skips the middle,
    // which has no width left.
    const float sideX = std::floor(wide / 3), sideY = std::floor(high / 3);
    const float edgeX = std::min(sideX, size.width / 2), edgeY = std::min(sideY, size.height / 2);  // may shrink
    const float fromX[] = {0, sideX, wide - sideX, wide}, fromY[] = {0, sideY, high - sideY, high};
    float toX[] = {0, edgeX, size.width - edgeX, size.width};
    // From the top down, since the picture's rows run downward while the box's y runs upward.
    float toY[] = {size.height, size.height - edgeY, edgeY, 0};
    if (map.b == 0 && map.c == 0) {  // neighbours share each edge: it is brought onto whole pixels once, for both
        const float right = map.a < 0 ? -1.f : 1.f, up = map.d < 0 ? -1.f : 1.f;
        // The edges are rounded on the screen, and the sign that map applies again keeps them
        // ascending. With map.a -2 and map.left 100, x of 0 and 10 lands on 100 and 80, kept as
        // -100 and -80, so the width stays positive.
        for (float& x : toX) x = right * whole(map.a * x + map.left);
        for (float& y : toY) y = up * whole(map.d * y + map.up);
        map = {right, 0, 0, up, 0, 0};
    }
    for (int j = 0; j < 3; ++j)
        for (int i = 0; i < 3; ++i)
            part(map, picture, {fromX[i], fromY[j], fromX[i + 1] - fromX[i], fromY[j + 1] - fromY[j]},
                 {toX[i], toY[j + 1], toX[i + 1] - toX[i], toY[j] - toY[j + 1]}, look);
}

void Canvas::fill(const Matrix& place, Box box, const Look& look) {
    if (look.opacity > 0 && box.width > 0 && box.height > 0)
        add(cornersOf(place, box), {nullptr, look, {}, 0, 0, look.opacity >= 1});
}

void Canvas::clip(const Matrix& place, Box box) {
    // Starts from the clip that is open, so an inner clip can only make it smaller.
    Clip clip = m_clips.empty() ? Clip{0, 0, float(width), float(height), {}} : m_clips.back();
    const Four shape = cornersOf(place, box);
    const Bounds own(shape);
    clip.left = std::max(clip.left, own.left), clip.right = std::min(clip.right, own.right);
    clip.top = std::max(clip.top, own.top), clip.bottom = std::min(clip.bottom, own.bottom);
    // closed() compares left and right alone, so a clip without height has to lose its width as
    // well.
    if (clip.top >= clip.bottom || !(clip.left < clip.right)) clip.left = clip.right = 0;
    // For a turned box the bounds are merely a first, wider limit; add() cuts by its real edges.
    if (place.b != 0 || place.c != 0) clip.turned.push_back(shape);
    // Pushed even when nothing is left, because unclip() takes one off for each clip().
    m_clips.push_back(std::move(clip));
}

}  // namespace engine
