#pragma once

#include "engine/figure.h"
#include "ui/BaseUILayer.h"

// Shows a drag again and again: a hand goes from one point to another. It keeps every touch and tells its owner, who closes
// it when the player has made the drag.
class UITouchMoveLayer : public BaseUILayer {
public:
    using Callback = Handler<void(Point place, TouchPhase phase)>;
    static UITouchMoveLayer* create(Point from, Point to, Callback callback);
    bool init() override;

private:
    void runHandAction();

    Point m_startPos, m_endPos;
    Callback m_callback;
    Link<Figure> m_hand, m_circle;
};
