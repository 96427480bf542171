#pragma once

#include "ui/Screen.h"

// The small tip that a screen shows while a finger is on an item, a piece of equipment, a hero card, a skill or an
// offer of a shop. LayoutScreen::tipOn() does it all; by hand:
//     UIItemTps* const tip = UIItemTps::create(configId);
//     tip->name = "taps";
//     tip->initUIWithWorldPoint(widget.worldPosition(), widget.size().height, 2);
//     add(tip, 10);
class UIItemTps : public Screen<UIItemTps> {
public:
    bool init() override;

    // Beside a widget of that height whose middle is the point. Mode 2: above it, unless it stands at the top of the
    // screen; mode 1: below it, unless it stands at the bottom; else above.
    void initUIWithWorldPoint(Point point, float height, int mode);

private:
    void InitUIWithWorldPoint(Point edge, int mode);
};
