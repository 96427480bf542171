/*
 * Measures the widgets and draws each within its own size, in coordinates that start at its lower
 * left corner. The parent's matrix arrives in `place`, already combined with the widget's own, and
 * colour and opacity in `look`. Sizes and drawing share the same picture or text layout, so both
 * change together; where a picture is missing, most widgets draw nothing.
 */
#include "engine/paint/canvas.h"
#include "engine/paint/written.h"
#include "engine/stage/loop.h"

#include <algorithm>

namespace engine {

namespace {

constexpr int pressed = 1;  // the second picture of a button
constexpr int knob = 1;     // of a slider, on its track

Size sizeOf(const Frame* picture) { return picture ? picture->size() : Size(); }
float shownPercent(float percent) { return percent > 0 ? std::min(percent, 100.f) : 0; }  // not a number: 0

}  // namespace

void Panel::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    if (const Frame* ground = picture()) canvas.nineSlice(place, ground->patch, size(), look);
}

Size Image::size() const {
    const Size own = Widget::size();
    // A size that was set wins over the picture's own.
    return own == Size() ? sizeOf(picture()) : own;
}
void Image::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    const Frame* const shown = picture();
    if (!shown) return;
    const Size all = size();
    // Mirroring alone would throw the picture to the other side of zero; the shift brings it back.
    // With a width of 100, x = 0 goes to 100 and 100 to 0.
    const Matrix flipped =
        place * Matrix{flipX ? -1.f : 1.f, 0, 0, flipY ? -1.f : 1.f, flipX ? all.width : 0, flipY ? all.height : 0};
    if (nineSlice) canvas.nineSlice(flipped, shown->patch, all, look);
    else canvas.picture(flipped, shown->patch, all, look);
}

Size Button::size() const {
    const Size own = Widget::size(), natural = sizeOf(picture());
    // The picture decides the size, unless the button is stretched and has a size of its own, or
    // there is no picture.
    return natural == Size() || (nineSlice && own != Size()) ? own : natural;
}
void Button::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    const Frame* shown = inside::Stagehand::isPressed(*this) ? picture(pressed) : nullptr;
    // A button without a second picture shows its first while pressed.
    if (!shown) shown = picture();
    if (!shown) return;
    const Size all = size(), natural = shown->size();
    if (nineSlice) return canvas.nineSlice(place, shown->patch, all, look);
    // size() follows the first picture, so a pressed one of another size is centred: 90 wide in
    // 100 starts at x = 5.
    canvas.picture(place, shown->patch, {(all.width - natural.width) / 2, (all.height - natural.height) / 2}, 1, look);
}

Size Text::textSize() const { return Written::get(text(), font, fontSize, area.width).size; }
Size Text::size() const {
    const Size written = textSize();
    // Each direction goes by itself: a fixed width with height 0 wraps the text and grows downward
    // with its lines.
    return {area.width > 0 ? area.width : written.width, area.height > 0 ? area.height : written.height};
}
void Text::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    // Takes the same four values as textSize(), so it draws the very layout that was measured.
    Written::get(text(), font, fontSize, area.width).draw(canvas, place, size(), alignX, alignY, look, outline);
}

void Bar::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    const Frame* const full = picture();
    if (!full) return;
    const Size all = size();
    // The full picture is cut off, not squeezed, so its left end keeps its shape. At 40 percent of
    // a width of 200, the first 80 show.
    canvas.clip(place, {0, 0, all.width * shownPercent(percent) / 100, all.height});
    canvas.nineSlice(place, full->patch, all, look);
    canvas.unclip();
}

void Slider::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    if (const Frame* track = picture()) canvas.nineSlice(place, track->patch, size(), look);
    if (const Frame* grip = picture(knob)) {
        const Size all = size(), own = grip->size();
        // The grip's way is shorter than the track by its own width, so it stays within: 20 wide
        // on 200, it starts at 90 for 50 percent.
        const float way = all.width - own.width;
        canvas.picture(place, grip->patch, {way * shownPercent(percent) / 100, (all.height - own.height) / 2}, 1, look);
    }
}

void Shade::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    const Size all = size();
    // The hole is cut to the widget: x = -10 with width 30 leaves 0 to 20. The lower bound `left`
    // keeps `right` from falling before it.
    const float left = std::clamp(hole.x, 0.f, all.width), right = std::clamp(hole.x + hole.width, left, all.width);
    const float low = std::clamp(hole.y, 0.f, all.height), high = std::clamp(hole.y + hole.height, low, all.height);
    if (left == right || low == high) return canvas.fill(place, {0, 0, all.width, all.height}, look);
    // Four bands around the hole, below, above, left and right. They don't overlap, since a
    // translucent shade would be darker where two met.
    canvas.fill(place, {0, 0, all.width, low}, look);
    canvas.fill(place, {0, high, all.width, all.height - high}, look);
    canvas.fill(place, {0, low, left, high - low}, look);
    canvas.fill(place, {right, low, all.width - right, high - low}, look);
}

}  // namespace engine
