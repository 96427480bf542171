/*
 * Gives the widgets their defaults, pictures, touch handling and copies. A touch passes through
 * Stagehand, which first lets the widget react and then calls its onTouch handler. Copying goes
 * down the tree: each class duplicates its own fields and then adds copies of the widgets inside.
 * Copies builds on this, turning one pattern widget into many and laying them out in rows, for
 * which a pattern must have been taken first.
 */
#include "engine/stage/loop.h"
#include "engine/copies.h"
#include "engine/mixed_line.h"
#include "engine/scroll.h"
#include "engine/typing.h"

#include <algorithm>

namespace engine {

namespace {

// The left and lower edges belong to the widget, the right and upper ones do not: at width 100, x
// = 0 is inside and x = 100 is outside.
bool covers(Size size, Point p) { return p.x >= 0 && p.y >= 0 && p.x < size.width && p.y < size.height; }

// The compiler has copied all fields; the widgets inside follow.
template <class Kind> Kind& withChildren(Kind* copy, const Widget& original) {
    inside::Keeper::list(*copy);
    // Children that are no widgets are left out of the copy.
    for (Node* child : original.children())
        if (auto* widget = as<Widget>(child)) copy->add(widget->copy());
    return *copy;
}

}  // namespace

Widget::Widget() { opacityToChildren = true; }
bool Widget::takes(Point inside) const { return touchable && enabled && covers(size(), inside); }
void Widget::setPictures(std::initializer_list<std::string_view> pictures) {
    // The place in the list is the state: the first picture goes to state 0, the second to state
    // 1.
    for (int state = 0; const auto picture : pictures) inside::Stagehand::dress(*this, state++, picture);
}
void inside::Stagehand::dress(Widget& widget, int state, std::string_view picture) {
    // A name that is not found leaves the state with the picture it had.
    if (Frame* const found = Pictures::find(picture)) widget.m_pictures[state] = found;
}

Panel::Panel(Size size) { setSize(size); }
bool Panel::clipsAway(Point inside) const { return clips && !covers(size(), inside); }

Image::Image(std::string_view picture) {
    anchor = {0.5f, 0.5f};
    setPicture(picture);
}
Button::Button(std::string_view picture) {
    anchor = {0.5f, 0.5f};
    touchable = true;
    setPicture(picture);
}
void Button::setPictures(std::string_view normal, std::string_view pressed) {
    Widget::setPictures({normal, pressed});
}
Bar::Bar(std::string_view picture) {
    anchor = {0.5f, 0.5f};
    setPicture(picture);
}

Text::Text(std::string_view text, float fontSize, std::string_view font) : font(font), fontSize(fontSize) {
    anchor = {0.5f, 0.5f};
    setText(text);
}
Slider::Slider() {
    anchor = {0.5f, 0.5f};
    touchable = true;
}
void Slider::react(TouchPhase phase) {
    if (phase != TouchPhase::Moved || size().width <= 0) return;
    // Whole percents, cut and not rounded: at width 200, x = 51 gives 25.5 and so 25. A finger
    // beyond either end is held at 0 or 100.
    percent = std::clamp(std::trunc(toLocal(touch().point).x * 100 / size().width), 0.f, 100.f);
    onSlide(*this);
}

void inside::Stagehand::tell(Widget& widget, const Touch& touch, TouchPhase phase) {
    if (!onStage(widget)) return;
    // Only the end of a touch depends on the place. Lifted outside the widget it arrives as
    // Cancelled, so handlers can take Ended as a real tap.
    const bool isOver = phase != TouchPhase::Ended || covers(widget.size(), widget.toLocal(touch.point));
    if (!isOver) phase = TouchPhase::Cancelled;  // lifted elsewhere
    // Stored before the calls, since react() reads it through touch(), as Slider does.
    widget.m_touch = touch;
    callGame([&] { widget.react(phase); });
    callGame([&] { widget.onTouch(widget, phase); });
}

void inside::Stagehand::drag(Widget& widget, TouchPhase phase) {
    if (onStage(widget)) callGame([&] { widget.drag(phase); });
}

bool inside::Stagehand::isPressed(const Widget& widget) {
    return loop().touched.get() == &widget && covers(widget.size(), widget.toLocal(loop().touch.point));
}

// Goes down level by level, so the match nearest to `top` wins, and within a level the first in
// order. `top` itself is not tested. A node with the right name that does not fit is passed over,
// but its children are still searched.
Widget* inside::search(const Node& top, std::string_view name, bool (*fits)(const Object&)) {
    std::vector<Hold<Node>> level = top.children();
    while (!level.empty()) {
        std::vector<Hold<Node>> below;
        for (Node* node : level) {
            if (node->name == name && fits(*node))
                if (auto* widget = as<Widget>(node)) return widget;
            const auto children = node->children();
            below.insert(below.end(), children.begin(), children.end());
        }
        level = std::move(below);
    }
    return nullptr;
}

Widget& Widget::copy() const { return withChildren(new Widget(*this), *this); }
Panel& Panel::copy() const { return withChildren(new Panel(*this), *this); }
Image& Image::copy() const { return withChildren(new Image(*this), *this); }
Button& Button::copy() const { return withChildren(new Button(*this), *this); }
Text& Text::copy() const { return withChildren(new Text(*this), *this); }
Bar& Bar::copy() const { return withChildren(new Bar(*this), *this); }
Slider& Slider::copy() const { return withChildren(new Slider(*this), *this); }
ScrollArea& ScrollArea::copy() const { return withChildren(new ScrollArea(*this), *this); }
ItemList& ItemList::copy() const { return withChildren(new ItemList(*this), *this); }
Pages& Pages::copy() const { return withChildren(new Pages(*this), *this); }
TypeField& TypeField::copy() const { return withChildren(new TypeField(*this), *this); }
AskField& AskField::copy() const { return withChildren(new AskField(*this), *this); }
MixedLine& MixedLine::copy() const {
    auto& line = withChildren(new MixedLine(*this), *this);
    // The copied pieces still point at the widgets of the original, so each one gets a copy of its
    // own. Pieces without a widget stay as they are.
    for (Piece& piece : line.m_pieces)
        if (piece.widget) piece.widget = piece.widget->copy();
    return line;
}

void Copies::takePattern(Widget& widget) {
    m_pattern = widget;
    widget.leave();
}
Widget& Copies::addTo(Node& parent) {
    Widget& copy = pattern().copy();
    // The copy takes over the pattern's fields, so a hidden pattern would otherwise give hidden
    // copies.
    copy.visible = true;
    m_copies.push_back(copy);
    parent.add(copy);
    return copy;
}
void Copies::placeInRows(int columns, Size gap) {
    const Size size = m_pattern->size(), step{size.width + gap.width, size.height + gap.height};
    // Rounded up, so a row begun counts in full: 7 copies in 3 columns give (7 + 2) / 3 = 3 rows.
    // `columns` must be at least 1.
    const int rows = (count() + columns - 1) / columns;
    Point first = m_pattern->position;
    if (auto* const area = count() ? as<ScrollArea>(m_copies[0]->parent()) : nullptr) {
        const Size view = area->size();
        // The room between the top of the view and the top of the pattern: view 400, y 350, height
        // 80 and anchor 0.5 give 400 - 350 - 40 = 10. It is kept above the first row.
        const float above = view.height - first.y - size.height * (1 - m_pattern->anchor.y);
        area->setInnerSize({view.width, above + float(rows) * step.height});
        // Heights count from the lower edge, so the first row has to rise by as much as the inner
        // area is higher than the view.
        first.y += area->innerSize().height - view.height;
    }
    // With 3 columns, copy 4 stands in column 1 of row 1: one step to the right and one down from
    // the first.
    for (int i = 0; i < count(); ++i)
        m_copies[size_t(i)]->position = first + Point{float(i % columns) * step.width, -float(i / columns) * step.height};
}

void Copies::clear() {
    // The list is emptied before the first copy leaves, so whatever leaving sets off already finds
    // no copies here.
    for (Widget* copy : std::exchange(m_copies, {})) copy->leave();
}

}  // namespace engine
