#include "engine/stage/loop.h"

#include "engine/scroll.h"
#include "engine/threads.h"

namespace engine {

using inside::Stagehand;

FrameLoop& loop() {
    static FrameLoop& one = [] () -> FrameLoop& {
        inside::endErrands = [](const Object& object) {
            loop().actions.stopAll(object);
            Timers::cancelAll(object);
        };
        return *new FrameLoop;
    }();
    return one;
}

void reportThrown() {
    try {
        throw;
    } catch (const std::exception& thrown) {
        fault("%s", thrown.what());
    } catch (...) {
        fault("a call threw something unknown");
    }
}

Scene* Stage::scene() { return loop().scene; }
void Stage::show(Scene& next) { loop().next = next; }
void Stage::add(Node* node, int z) {
    if (scene()) scene()->add(node, z);
}
Size Stage::visible() { return loop().visible; }
void Stage::setSpeed(float scale) { loop().timeScale = scale; }
void Stage::freeze() {
    loop().frozen = true;
    loop().fingers.assign(loop().touched ? 1 : 0, {TouchPhase::Cancelled, loop().touch.point});  // first after the thaw
}
void Stage::thaw() { loop().frozen = false; }
void Stage::quit() { loop().ended = true; }

void onMainThread(std::function<void()> call) {
    const std::lock_guard lock(loop().mutex);
    loop().deliveries.push_back(std::move(call));
}

void FrameLoop::swapScene() {
    if (!next) return;
    const Hold<Scene> entering = std::exchange(next, {});  // a scene shown by the hooks below waits for the next frame
    if (scene) {
        Stagehand::leave(*scene);
        Stagehand::cleanUp(*scene);
        scene = {};
        inside::Keeper::buryTheDead(false);
    }
    scene = entering;
    Stagehand::enter(*scene);
}

void FrameLoop::step(double seconds) {
    if (frozen || stepping) return;  // a frame never runs inside a frame
    stepping = true;
    updates.admit();
    timers.admit();
    actions.admit();

    swapScene();
    std::vector<std::function<void()>> arrived;
    {
        const std::lock_guard lock(mutex);
        arrived.swap(deliveries);
    }
    for (const auto& delivery : arrived) callGame(delivery);
    for (const Finger& finger : std::exchange(fingers, {})) dispatch(finger);
    rested += seconds;

    const double scaled = seconds * timeScale;
    actions.step(scaled);
    updates.step(scaled);
    timers.step(scaled);
    for (const auto playing = figures; Figure* figure : playing)
        if (figure) Stagehand::step(*figure, float(scaled));
    std::erase_if(figures, [](Figure* figure) { return !figure; });

    actions.sweep();
    updates.sweep();
    timers.sweep();
    inside::Keeper::buryTheDead(true);
    stepping = false;
}

// --- touches

void FrameLoop::dispatch(Finger finger) {
    touch.last = finger.phase == TouchPhase::Began ? finger.point : touch.point;
    touch.point = finger.point;
    if (finger.phase == TouchPhase::Began) return begin();
    if (finger.phase == TouchPhase::Moved && takenOver()) return;
    tell(finger.phase);
    if (finger.phase == TouchPhase::Moved) return;
    touched = {};
    listening.clear();
}

void FrameLoop::begin() {
    touch.start = touch.point;
    rested = 0;
    touched = {};
    listening.clear();
    if (!scene) return;
    std::vector<Node*> listeners;
    Widget* const taker = Stagehand::takers(*scene, {}, touch.point, listeners);
    for (Node* node : listeners) {
        if (!Stagehand::hears(*node, touch, TouchPhase::Began)) continue;
        listening.push_back(node);
        if (node->listener()->swallows) return;
    }
    if (!taker || !Stagehand::onStage(*taker)) return;
    touched = taker;
    Stagehand::tell(*taker, touch, TouchPhase::Began);
}

void FrameLoop::tell(TouchPhase phase) {
    if (Widget* widget = touched) Stagehand::tell(*widget, touch, phase);
    for (const auto told = listening; Node* node : told)
        if (node) Stagehand::hears(*node, touch, phase);
}

bool FrameLoop::takenOver() {
    if (!touched || rested >= 0.5 || !Stagehand::letsScroll(*touched)) return false;
    const Point way = touch.point - touch.start;
    for (Node* above = touched->parent(); above; above = above->parent()) {
        auto* area = as<ScrollArea>(above);
        if (!area) continue;
        const Size inner = area->innerSize(), view = area->size();
        const float along = area->sideways ? way.x : way.y;
        const float room = area->sideways ? inner.width - view.width : inner.height - view.height;
        if (std::abs(along) <= 20 || room <= 0) continue;
        Stagehand::tell(*touched, touch, TouchPhase::Cancelled);
        touched = area;
        Stagehand::tell(*area, touch, TouchPhase::Moved);
        return true;
    }
    return false;
}

}  // namespace engine
