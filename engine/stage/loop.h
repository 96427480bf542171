#pragma once

#include "engine/stage/actions.h"
#include "engine/stage/timers.h"
#include "engine/figure.h"
#include "engine/inside/look.h"
#include "engine/stage.h"
#include "engine/widget.h"

#include <mutex>

namespace engine {

// The one door from the engine into the game: what a call throws ends that call only.
void reportThrown();
template <class Game> void callGame(Game&& game) {
    try {
        game();
    } catch (...) {
        reportThrown();
    }
}

// The running scene and all that moves it. Never destroyed, since objects in static variables outlive every other static.
struct FrameLoop {
    Hold<Scene> scene, next;
    bool frozen = false, stepping = false, ended = false;
    float timeScale = 1;
    Size visible{720, 1280};
    Timers updates, timers;
    Actions actions;
    std::vector<Link<Figure>> figures;

    std::mutex mutex;
    std::vector<std::function<void()>> deliveries;

    struct Finger { TouchPhase phase; Point point; };
    std::vector<Finger> fingers;
    Touch touch;
    double rested = 0;                 // seconds since the touch began
    Link<Widget> touched;
    std::vector<Link<Node>> listening;

    void step(double seconds);         // exactly one frame

private:
    void swapScene();
    void dispatch(Finger finger);
    void begin();
    void tell(TouchPhase phase);
    bool takenOver();                  // by a scrolling view
};
FrameLoop& loop();

// The engine's own way into nodes and widgets.
struct inside::Stagehand {
    static void enter(Node& node);
    static void leave(Node& node);
    static void cleanUp(Node& node);  // ends all timers and actions in the subtree
    static void remove(Node& parent, Node& child);
    static Node& top(const Node& node);
    static bool onStage(const Node& node) { return Keeper::life(node).onStage; }

    static Matrix toParent(const Node& node);
    static Matrix toWorld(const Node& node);
    static void draw(const Node& node, Canvas& canvas, const Matrix& parent, float opacity = 1);

    // The widget that takes a touch at the point, and the listeners above it, the topmost first. Runs no game code.
    static Widget* takers(Node& node, const Matrix& parent, Point point, std::vector<Node*>& listeners);
    static bool hears(Node& node, const Touch& touch, TouchPhase phase);
    static void tell(Widget& widget, const Touch& touch, TouchPhase phase);
    static bool letsScroll(const Widget& widget) { return widget.letsScroll(); }

    static void step(Figure& figure, float seconds);
};

}  // namespace engine
