/*
 * Covers the screen with a panel that swallows touches and leaves one hole, over a button or a
 * given box. The create functions set the fields first, because init() derives the hole, the dark
 * and the pointer from them. Touches in the hole pass through onTouchEvent() to tell(), which
 * calls back if the button is still on the stage. All masks share one rising z order.
 */
#include "ui/UIMaskLayer.h"

#include "engine/stage.h"
#include "state/Shorthand.h"
#include "ui/Dark.h"

// Raised before use, so the first mask gets 2001 if nothing else has counted up; lifting the
// finger raises it once more.
int UIMaskLayer::m_s_zOrder = 2000;

static UIMaskLayer* ready(UIMaskLayer& mask) { return mask.init() ? &mask : nullptr; }

UIMaskLayer* UIMaskLayer::createWithButton(Widget* button, TouchCallback callback, bool handMode) {
    auto& mask = make<UIMaskLayer>();
    mask.m_button = button;
    mask.m_callback = callback;
    mask.m_isHandMode = handMode;
    return ready(mask);
}
UIMaskLayer* UIMaskLayer::createWithButtonNoAll(Widget* button, TouchCallback callback, bool noAll) {
    auto& mask = make<UIMaskLayer>();
    mask.m_button = button;
    mask.m_callback = callback;
    mask.m_isNoAll = noAll;
    return ready(mask);
}
UIMaskLayer* UIMaskLayer::createWithButtonNoMask(Widget* button, TouchCallback callback) {
    return createWithButton(button, callback, true);
}
UIMaskLayer* UIMaskLayer::createWithRect(const Box& hole, TouchCallback callback, bool handMode) {
    auto& mask = make<UIMaskLayer>();
    mask.m_holeRect = hole;
    // The design lies in the middle of a wider screen: at a width of 800 the box moves 40 to the
    // right.
    mask.m_holeRect.x += (Stage::visible().width - 720) / 2;
    mask.m_callback = callback;
    mask.m_isHandMode = handMode;
    return ready(mask);
}

Figure& UIMaskLayer::pointer(const char* name, Point place) {
    const std::string path = std::string("ui/tx/") + name + "/" + name;
    Figure::load(path + "0.png", path + "0.plist", path + ".ExportJson");
    auto& figure = make<Figure>(name);
    figure.position = place;
    return figure;
}

bool UIMaskLayer::init() {
    m_uiName = "UIMaskLayer";
    if (!BaseUILayer::init(nullptr)) return false;
    z = ++m_s_zOrder;
    // Taken once: a button that moves afterwards leaves the hole behind.
    if (m_button) m_holeRect = m_button->worldBox();

    const Size all{std::max(720.f, Stage::visible().width), 1280};
    auto& rest = make<Panel>(all);  // keeps touches from everything else
    rest.touchable = true;
    add(rest);
    if (!m_isNoAll) {
        auto& dark = make<Dark>(128);
        dark.hole = m_holeRect;
        add(dark);
    }
    // Lies at 1, over the panel at 0 that would otherwise take the touch.
    auto& hole = make<Panel>(Size{m_holeRect.width, m_holeRect.height});
    hole.name = "pm";
    hole.position = {m_holeRect.x, m_holeRect.y};
    hole.touchable = true;
    hole.onTouch = {this, &UIMaskLayer::onTouchEvent};
    add(hole, 1);
    if (m_isNoAll) return true;

    const Point centre = m_holeRect.centre();
    // The hand points at the centre of the hole, the arrow stands on its upper edge. The circle
    // below belongs to the arrow alone, which is why a touch has to test for it.
    auto& shown = m_isHandMode ? pointer("tx_shouzihdj", centre) : pointer("tx_jiantoudj", {centre.x, m_holeRect.y + m_holeRect.height});
    add(shown, 2);
    shown.play(m_isHandMode ? "play02" : "play");
    if (m_isHandMode) return true;
    m_circle = pointer("tx_guangquandj", centre);
    m_circle->visible = false;
    add(m_circle, 2);
    return true;
}

void UIMaskLayer::onTouchEvent(Widget& hole, TouchPhase phase) {
    switch (phase) {
    case TouchPhase::Began:
        m_isTouchInside = true;
        if (m_circle) {
            m_circle->visible = true;
            m_circle->play("play");
        }
        return tell(hole, phase);
    case TouchPhase::Moved:
        // Leaving the hole is told once. Coming back in does not count as inside again until the
        // next touch begins.
        if (!m_isTouchInside || m_holeRect.contains(hole.touch().point)) return;
        m_isTouchInside = false;
        return tell(hole, phase);
    case TouchPhase::Ended:
        m_isTouchInside = false;
        ++m_s_zOrder;
        close();  // before the call, which may show the next one
        return tell(hole, phase);
    // The mask stays and the callback hears nothing, so the player can try again.
    case TouchPhase::Cancelled: return;
    }
}

void UIMaskLayer::tell(Widget& hole, TouchPhase phase) {
    // The button is held and so exists still, but its screen may have gone or the scene changed;
    // then the callback is dropped. A mask made from a box has no button and passes the hole
    // itself.
    const bool there = !m_button || (m_button->scene() && m_button->scene() == Stage::scene());
    if (there) m_callback(m_button ? m_button.get() : &hole, phase);
}
