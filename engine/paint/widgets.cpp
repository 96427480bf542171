#include "engine/inside/look.h"
#include "engine/mixed_line.h"
#include "engine/widget.h"

namespace engine {

Size Text::textSize() const {  // stands in for the fonts
    const float length = fontSize * float(characters(text())), line = fontSize * 1.25f;
    if (area.width <= 0 || length <= area.width) return {length, line};
    return {area.width, line * std::ceil(length / area.width)};
}
Size Text::size() const {
    const Size written = textSize();
    return {area.width > 0 ? area.width : written.width, area.height > 0 ? area.height : written.height};
}
Size Image::size() const { return Widget::size(); }
Size Button::size() const { return Widget::size(); }
bool Image::hasPicture() const { return false; }
void Panel::draw(Canvas&, const Matrix&, const Look&) const {}
void Image::draw(Canvas&, const Matrix&, const Look&) const {}
void Button::draw(Canvas&, const Matrix&, const Look&) const {}
void Text::draw(Canvas&, const Matrix&, const Look&) const {}
void Bar::draw(Canvas&, const Matrix&, const Look&) const {}
void Slider::draw(Canvas&, const Matrix&, const Look&) const {}
void TickBox::draw(Canvas&, const Matrix&, const Look&) const {}
void Shade::draw(Canvas&, const Matrix&, const Look&) const {}
void MixedLine::draw(Canvas&, const Matrix&, const Look&) const {}

}  // namespace engine
