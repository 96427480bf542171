/*
 * Runs the game one frame at a time. The functions of Stage are a thin front on the one FrameLoop,
 * so a scene that is shown waits in `next`, and calls from other threads wait in `deliveries`,
 * until step() comes to them. A step admits new timers, changes the scene, hands over deliveries
 * and input, then advances actions, timers and figures. Sweeping and burying come last, when
 * nothing is being walked any more.
 */
#include "engine/stage/loop.h"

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
        // Rethrows the exception being handled, to learn its type. Outside of a catch block there
        // is none, and the program would end here.
        throw;
    } catch (const std::exception& thrown) {
        fault("%s", thrown.what());
    } catch (...) {
        fault("a call threw something unknown");
    }
}

Scene* Stage::scene() { return loop().scene; }
void Stage::show(Scene& next) { loop().next = next; }
void Stage::add(Node* node) {
    if (scene()) scene()->add(node);
}
void Stage::add(Node* node, int z) {
    if (scene()) scene()->add(node, z);
}
Size Stage::visible() { return loop().visible; }
void Stage::setSpeed(float scale) { loop().timeScale = scale; }
void Stage::freeze() { loop().freeze(); }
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
    // Slow motion reaches actions, timers and figures. follow() gets the real seconds, since the
    // finger is not slowed.
    const double scaled = seconds * timeScale;
    // Before the scene changes: a timer started by the hooks or calls below begins with the next
    // frame.
    updates.admit();
    timers.admit();
    actions.admit();

    swapScene();
    std::vector<std::function<void()>> arrived;
    {
        // Locked for the swap alone: a delivery may call onMainThread() itself, which would
        // otherwise block on this mutex. What it adds waits for the next frame.
        const std::lock_guard lock(mutex);
        arrived.swap(deliveries);
    }
    for (const auto& delivery : arrived) callGame(delivery);
    for (const Event& event : std::exchange(events, {})) event.arrive();
    follow(seconds);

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

}  // namespace engine
