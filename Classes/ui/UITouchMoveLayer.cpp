/*
 * Lays a wide panel that hands touches to the owner's callback, while a hand above it goes from
 * one point to the other in a loop. create() stores both points and the callback before init(),
 * which places the figures by them and starts the loop.
 */
#include "ui/UITouchMoveLayer.h"

#include "engine/stage.h"
#include "ui/UIMaskLayer.h"

UITouchMoveLayer* UITouchMoveLayer::create(Point from, Point to, Callback callback) {
    auto& layer = make<UITouchMoveLayer>();
    layer.m_startPos = from;
    layer.m_endPos = to;
    layer.m_callback = callback;
    return layer.init() ? &layer : nullptr;
}

bool UITouchMoveLayer::init() {
    if (!BaseUILayer::init(nullptr)) return false;
    auto& panel = make<Panel>(Size{std::max(720.f, Stage::visible().width), 1280});
    panel.touchable = true;
    panel.onTouch = [this](Widget& sender, TouchPhase phase) {
        // Moves and lifts are reported where the finger is now, the other phases where the touch
        // began.
        const bool ownPlace = phase == TouchPhase::Moved || phase == TouchPhase::Ended;
        m_callback(ownPlace ? sender.touch().point : sender.touch().start, phase);
    };
    add(panel);
    m_circle = UIMaskLayer::pointer("tx_guangquandj", m_startPos);
    m_circle->visible = false;
    m_circle->onEvent = [](const Figure::Event& event) {
        if (event.name == "attackEnd") event.figure.visible = false;
    };
    m_hand = UIMaskLayer::pointer("tx_shouzihdj", m_startPos);
    add(m_circle, 2);
    add(m_hand, 2);
    runHandAction();
    return true;
}

void UITouchMoveLayer::runHandAction() {
    m_hand->play("play");
    const auto touches = [this] {
        m_circle->visible = true;
        m_circle->play("play");
    };
    // Each round starts with the hand back in place and enlarged, so that its shrinking to 1 looks
    // like a press.
    const auto starts = [this] {
        m_hand->position = m_startPos;
        m_hand->scale = 1.2f;
    };
    m_hand->run(forEver(starts, delay(0.1f), together(growTo(1, 0.2f), touches), goTo(m_endPos, 1)));
}
