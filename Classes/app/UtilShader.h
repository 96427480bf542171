#pragma once

#include "engine/figure.h"
#include "engine/widget.h"

// Things that cannot be used are grey. No call counts: one call back makes them coloured again.
struct UtilShader {
    static void addNodeGray(engine::Node* node) { setNode(*node, true); }        // with all that stands in it
    static void removeNodeGray(engine::Node* node) { setNode(*node, false); }
    static void addWigetGray(engine::Widget* widget) { setWidget(*widget, true); }  // with the widgets in it, not with plain nodes
    static void removeWidgetGray(engine::Widget* widget) { setWidget(*widget, false); }
    static void addArmatureGray(engine::Figure* figure) { figure->grey = true; }
    static void removeArmatureGray(engine::Figure* figure) { figure->grey = false; }

private:
    static void setNode(engine::Node& node, bool grey) {
        node.grey = grey;
        for (engine::Node* child : node.children()) setNode(*child, grey);
    }
    static void setWidget(engine::Widget& widget, bool grey) {
        widget.grey = grey;
        for (engine::Node* child : widget.children())
            if (auto* below = engine::as<engine::Widget>(child)) setWidget(*below, grey);
    }
};
