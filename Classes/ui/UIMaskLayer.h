#pragma once

#include "engine/figure.h"
#include "ui/NewHandManger.h"
#include "ui/BaseUILayer.h"

// Lets the player press one thing only: the screen is dark but for a hole over it, where a hand or an arrow points. What is
// touched in the hole goes to the callback; lifted there, the mask closes.
class UIMaskLayer : public BaseUILayer {
public:
    using TouchCallback = NewHandManger::TouchCallback;
    static UIMaskLayer* createWithButton(Widget* button, TouchCallback callback, bool handMode);
    static UIMaskLayer* createWithButtonNoAll(Widget* button, TouchCallback callback, bool noAll);  // noAll: neither dark nor hand
    static UIMaskLayer* createWithButtonNoMask(Widget* button, TouchCallback callback);
    static UIMaskLayer* createWithRect(const Box& hole, TouchCallback callback, bool handMode);     // in the design's 720 points
    static Figure& pointer(const char* name, Point place);  // the hand, the arrow or the circle of the guide

    bool init() override;

    static int m_s_zOrder;  // the guide's masks and dialogues stand above one another

private:
    void onTouchEvent(Widget& hole, TouchPhase phase);
    void tell(Widget& hole, TouchPhase phase);

    Hold<Widget> m_button;
    Box m_holeRect;
    TouchCallback m_callback;
    bool m_isHandMode = false, m_isNoAll = false, m_isTouchInside = false;
    Link<Figure> m_circle;
};
