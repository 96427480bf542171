/*
 * Turns what the player does into calls on nodes. The take functions only queue; step() runs the
 * queue in the next frame, where dispatch() lets begin() choose the listeners and the widget, and
 * tell() passes later phases to them until the touch is over. In between, letScroll() may hand the
 * touch from the widget to a view that scrolls. follow() records the finger once a frame while a
 * touch lasts, and speed() reads that trail.
 */
#include "engine/scroll.h"
#include "engine/stage/loop.h"

namespace engine {

using inside::Stagehand;

namespace {

constexpr double longPress = 0.5;   // seconds; from then on a widget keeps its touch
constexpr double memory = 0.1;      // seconds over which the finger's speed is taken
constexpr float wheelNotch = 100;  // points

}  // namespace

// --- from the host

void FrameLoop::takeTouch(TouchPhase phase, Point place) {
    if (!frozen) events.push_back({true, [=, this] { dispatch(phase, place); }});
}
void FrameLoop::takeKey(int code, bool down) {
    // Keys are queued while frozen too, unlike touches, and reach the game after the thaw.
    events.push_back({false, [=, this] { hearKey(code, down); }});
}
void FrameLoop::takeWheel(Point place, float notches) {
    if (frozen) return;
    events.push_back({true, [=, this] {
        std::vector<Node*> listeners;
        // The listeners are collected but not told. The wheel goes up from the widget below it to
        // the first scroll area that moves; one notch forward counts as -100 points.
        Node* under = scene ? Stagehand::takers(*scene, {}, place, listeners) : nullptr;
        for (; under; under = under->parent())
            if (auto* view = as<ScrollArea>(under); view && Stagehand::roll(*view, -notches * wheelNotch)) return;
    }});
}

void FrameLoop::freeze() {
    frozen = true;
    // Also removes a cancel queued by an earlier freeze, so a second one does not double it. Keys
    // stay in the queue and come after the cancel.
    std::erase_if(events, [](const Event& event) { return event.isTouch; });
    const auto cancel = [this] { dispatch(TouchPhase::Cancelled, {}); };  // the first thing after the thaw
    if (touched || scrolling || !listening.empty()) events.insert(events.begin(), {true, cancel});
}

// --- touches

void FrameLoop::dispatch(TouchPhase phase, Point place) {
    if (phase == TouchPhase::Began) {
        tell(TouchPhase::Cancelled);  // the end of the touch before got lost, if there is any
        touch = {place, place, place};
        return begin();
    }
    // Each move shifts the current point to `last` before the new one is stored.
    touch.last = touch.point;
    if (phase != TouchPhase::Cancelled) touch.point = place;  // that has none
    // Before tell(), so the view that takes over gets this very move, and the widget gets none
    // after its cancel.
    if (phase == TouchPhase::Moved) letScroll();
    tell(phase);
}

void FrameLoop::begin() {
    rested = 0;
    // A trail that is not empty is the sign for follow() that a touch is on.
    trail = {{0, touch.point}};
    if (!scene) return;
    std::vector<Node*> listeners;
    Widget* const taker = Stagehand::takers(*scene, {}, touch.point, listeners);
    // A touch on anything but the open field closes it and confirms the text.
    if (writing && writing.get() != taker) stopWriting();
    for (Node* node : listeners) {
        // Only listeners that claim the touch hear its later phases. One that swallows it ends the
        // round, and neither the listeners below nor the widget get anything.
        if (!Stagehand::hears(*node, touch, TouchPhase::Began)) continue;
        listening.push_back(node);
        if (node->listener()->swallows) return;
    }
    // A listener's call may have taken the widget off the stage.
    if (!taker || !Stagehand::onStage(*taker)) return;
    touched = taker;
    // All widgets above are told as well, since each of them may take the touch over later.
    for (Node* above = taker; above; above = above->parent())
        if (auto* view = as<Widget>(above)) Stagehand::drag(*view, TouchPhase::Began);
    Stagehand::tell(*taker, touch, TouchPhase::Began);
}

void FrameLoop::tell(TouchPhase phase) {
    // A copy, because a call may make nodes leave, and hasLeft() then shortens the list.
    for (const auto told = listening; Node* node : told)
        if (node) Stagehand::hears(*node, touch, phase);
    if (Widget* widget = touched) Stagehand::tell(*widget, touch, phase);
    if (Widget* view = scrolling) Stagehand::drag(*view, phase);
    if (phase == TouchPhase::Moved) return;
    // Forgotten after the calls, so that a view can still ask for speed() when the finger lifts.
    touched = scrolling = {};
    listening.clear();
    trail.clear();
}

// A view takes the touch from the widget below the finger, which may be the view itself.
void FrameLoop::letScroll() {
    Widget* const below = touched;
    if (!below || !Stagehand::letsScroll(*below)) return;
    const Point way = touch.point - touch.start;
    // During the first half second the search goes up through the parents. After that only the
    // widget itself may start to scroll, so a long press is not lost to a view around it.
    for (Node* node = below; node; node = rested < longPress ? node->parent() : nullptr) {
        auto* const view = as<Widget>(node);
        if (!view || !Stagehand::scrolls(*view, way)) continue;
        Stagehand::tell(*below, touch, TouchPhase::Cancelled);
        touched = {};
        // The cancel above is game code and may have closed the view.
        if (Stagehand::onStage(*view)) scrolling = view;
        return;
    }
}

void FrameLoop::follow(double seconds) {
    if (trail.empty()) return;
    rested += seconds;
    trail.push_back({rested, touch.point});
    // Keeps the last 0.1 seconds. A finger that rests that long leaves equal points only, so its
    // speed is zero.
    std::erase_if(trail, [this](const auto& one) { return one.first < rested - memory; });
}
Point FrameLoop::speed() const {
    const double time = trail.empty() ? 0 : trail.back().first - trail.front().first;
    // From the oldest to the newest point: 50 points in 0.1 seconds give 500 a second. With a
    // single point no time has passed, and the result is zero instead of a division by zero.
    return time > 0 ? (trail.back().second - trail.front().second) * float(1 / time) : Point();
}

// Called before a node's onExit(). From then on the node gets no phase of the touch, not even
// Cancelled.
void FrameLoop::hasLeft(const Node& node) {
    if (touched.get() == &node) touched = {};
    if (scrolling.get() == &node) scrolling = {};
    std::erase_if(listening, [&](Node* one) { return one == &node; });
}

// --- keys

void FrameLoop::hearKey(int code, bool down) {
    if (down && writing && code == KeyListener::back) {
        usedKey = code;  // its release belongs to the keyboard, too
        return stopWriting(false);
    }
    // The release of the key that closed the keyboard is swallowed, or the game would hear a
    // release without its press. Any release clears the mark.
    if (!down && code == std::exchange(usedKey, 0)) return;
    for (const auto told = keyListeners; Node* node : told)
        if (node) Stagehand::hearsKey(*node, code, down);
}

}  // namespace engine
