/*
 * Lays a dark shade and, when the topmost one leaves, puts in its place a copy that fades out in
 * 0.12 seconds, unless a new Dark on the same or a higher layer takes over first.
 */
#include "ui/Dark.h"

#include "engine/stage.h"
#include "state/Shorthand.h"

#include <algorithm>

static Link<Dark> s_top;
static Link<Shade> s_rest;  // of the last one

static int layerOf(const Node& node) {  // in its scene
    const Node* at = &node;
    while (at->parent() && !as<Scene>(at->parent())) at = at->parent();
    return at->z;
}

Dark::Dark(int opacity) : Shade(black, opacity, {std::max(720.f, Stage::visible().width), 1280}) {}

void Dark::onEnter() {
    Shade::onEnter();
    s_top = this;
    if (s_rest && layerOf(*s_rest) <= layerOf(*this)) s_rest->leave();
}

void Dark::onExit() {
    const int layer = layerOf(*this);
    Shade::onExit();
    // Another Dark has entered since and still darkens the screen.
    if (s_top && s_top != this) return;
    s_top = {};
    if (!Stage::scene()->scene()) return;  // the scene itself goes
    if (s_rest) s_rest->leave();
    auto& rest = make<Shade>(black, opacity, size());
    rest.run(opacityTo(0, 0.12f), leaveParent());
    Stage::add(rest, layer);
    s_rest = rest;
}
