#include "engine/paint/canvas.h"
#include "engine/paint/pressed.h"
#include "engine/paint/written.h"
#include "engine/pictures.h"
#include "engine/widget.h"

#include <algorithm>

namespace engine {

namespace {

// The pictures of a widget by place. Buttons:
constexpr int normal = 0, pressed = 1, disabled = 2;
constexpr int marked = 1;  // a ticked box
constexpr int knob = 1;    // of a slider, on its track

// Works as soon as widgets hold their pictures (Hold<Frame>, from Pictures::find) and give them to the painter:
//     protected: Frame* picture(int state = 0) const;
struct Shown : Widget {
    template <class Own = Shown> static Frame* of(const Widget& widget, int state) {
        if constexpr (requires { &Own::picture; }) return (widget.*(&Own::picture))(state);
        else return nullptr;
    }
};
Frame* pictureOf(const Widget& widget, int state = normal) { return Shown::of(widget, state); }

Size sizeOf(const Frame* picture) { return picture ? picture->size() : Size(); }
float shownPercent(float percent) { return percent > 0 ? std::min(percent, 100.f) : 0; }  // not a number: 0

}  // namespace

void Panel::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    if (const Frame* ground = pictureOf(*this)) canvas.nineSlice(place, ground->patch, size(), look);
}

bool Image::hasPicture() const { return pictureOf(*this); }
Size Image::size() const {
    const Size own = Widget::size();
    return own == Size() ? sizeOf(pictureOf(*this)) : own;
}
void Image::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    const Frame* const shown = pictureOf(*this);
    if (!shown) return;
    const Size all = size();
    const Matrix flipped = place * Matrix{flipX ? -1.f : 1.f, 0, 0, flipY ? -1.f : 1.f, flipX ? all.width : 0, flipY ? all.height : 0};
    if (nineSlice) canvas.nineSlice(flipped, shown->patch, all, look);
    else canvas.picture(flipped, shown->patch, all, look);
}

Size Button::size() const {
    const Size own = Widget::size(), picture = sizeOf(pictureOf(*this));
    return picture == Size() || (nineSlice && own != Size()) ? own : picture;
}
void Button::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    const Frame* shown = pictureOf(*this, !enabled ? disabled : isPressed(*this) ? pressed : normal);
    if (!shown) shown = pictureOf(*this);
    if (!shown) return;
    const Size all = size(), picture = shown->size();
    if (nineSlice) canvas.nineSlice(place, shown->patch, all, look);
    else canvas.picture(place, shown->patch, {(all.width - picture.width) / 2, (all.height - picture.height) / 2}, 1, look);
}

Size Text::textSize() const { return Written::get(text(), font, fontSize, area.width).size; }
Size Text::size() const {
    const Size written = textSize();
    return {area.width > 0 ? area.width : written.width, area.height > 0 ? area.height : written.height};
}
void Text::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    Written::get(text(), font, fontSize, area.width).draw(canvas, place, size(), alignX, alignY, look, outline);
}

void Bar::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    const Frame* const full = pictureOf(*this);
    if (!full) return;
    const Size own = size(), all = own == Size() ? full->size() : own;
    canvas.clip(place, {0, 0, all.width * shownPercent(percent) / 100, all.height});
    canvas.nineSlice(place, full->patch, all, look);
    canvas.unclip();
}

void Slider::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    if (const Frame* track = pictureOf(*this)) canvas.nineSlice(place, track->patch, size(), look);
    if (const Frame* grip = pictureOf(*this, knob)) {
        const Size all = size(), own = grip->size();
        const float way = all.width - own.width;
        canvas.picture(place, grip->patch, {way * shownPercent(percent) / 100, (all.height - own.height) / 2}, 1, look);
    }
}

void TickBox::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    const Frame* shown = pictureOf(*this, ticked ? marked : normal);
    if (!shown) shown = pictureOf(*this);
    if (shown) canvas.picture(place, shown->patch, size(), look);
}

void Shade::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    const Size all = size();
    const float left = std::clamp(hole.x, 0.f, all.width), right = std::clamp(hole.x + hole.width, left, all.width);
    const float low = std::clamp(hole.y, 0.f, all.height), high = std::clamp(hole.y + hole.height, low, all.height);
    if (left == right || low == high) return canvas.fill(place, {0, 0, all.width, all.height}, look);
    canvas.fill(place, {0, 0, all.width, low}, look);
    canvas.fill(place, {0, high, all.width, all.height - high}, look);
    canvas.fill(place, {0, low, left, high - low}, look);
    canvas.fill(place, {right, low, all.width - right, high - low}, look);
}

}  // namespace engine
