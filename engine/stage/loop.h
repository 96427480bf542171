#pragma once

#include "engine/stage/actions.h"
#include "engine/stage/timers.h"
#include "engine/figure.h"
#include "engine/inside/look.h"
#include "engine/stage.h"
#include "engine/typing.h"

#include <algorithm>
#include <iterator>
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

// Takes the ended ones out of a list of timers or actions. They are destroyed last: that may run code which comes back here.
template <class One, class GoesOn> void dropEnded(std::vector<One>& all, GoesOn goesOn) {
    const auto over = std::ranges::stable_partition(all, goesOn);
    const std::vector<One> ended(std::move_iterator(over.begin()), std::move_iterator(over.end()));
    all.erase(over.begin(), over.end());
}

class ScrollArea;

// The running scene and all that moves it. Never destroyed, since objects in static variables outlive every other
// static.
struct FrameLoop {
    Hold<Scene> scene, next;
    bool frozen = false, stepping = false, ended = false;
    bool someLeft = false;  // something that was seen, since the last picture
    float timeScale = 1;
    Size visible{720, 1280};
    Timers updates, timers;
    Actions actions;
    std::vector<Link<Figure>> figures;

    std::mutex mutex;
    std::vector<std::function<void()>> deliveries;

    void step(double seconds);  // exactly one frame

    // For the host, on the main thread: what the player does. It reaches the game in the next frame, in this order.
    void takeTouch(TouchPhase phase, Point place);
    void takeKey(int code, bool down);
    void takeText(const std::string& text);  // a confirmed piece, for the open field
    void takeDelete();                       // of the character before
    void takeKeyboardClosed();               // and what was typed is confirmed
    void takeWheel(Point place, float notches);
    std::function<void(bool open)> onKeyboard;

    Touch touch;
    Link<Widget> touched;     // the widget that the touch began on
    Link<TypedLine> writing;  // the field that is open
    std::vector<Link<Node>> keyListeners;

    Point speed() const;                     // of the finger, in points a second
    void write(TypedLine& field);            // opens it
    void stopWriting(bool confirmed = true);
    void freeze();
    void hasLeft(const Node& node);          // the stage

private:
    struct Event {
        bool isTouch;
        std::function<void()> arrive;
    };
    std::vector<Event> events;
    std::vector<Link<Node>> listening;  // listeners that took the touch
    Link<Widget> scrolling;             // the view that took it over
    double rested = 0;                  // seconds since it began
    std::vector<std::pair<double, Point>> trail;  // where it was lately, by `rested`
    int usedKey = 0;

    void swapScene();
    void follow(double seconds);
    void dispatch(TouchPhase phase, Point place);
    void begin();
    void tell(TouchPhase phase);
    void letScroll();
    void hearKey(int code, bool down);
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
    static void drawNow(const Node& node, Canvas& canvas, const Matrix& parent, float opacity);

    // The widget that takes a touch at the point, and the listeners above it, the topmost first. Runs no game code.
    static Widget* takers(Node& node, const Matrix& parent, Point point, std::vector<Node*>& listeners);
    static bool hears(Node& node, const Touch& touch, TouchPhase phase);
    static void hearsKey(Node& node, int code, bool down);
    static void tell(Widget& widget, const Touch& touch, TouchPhase phase);
    static void drag(Widget& widget, TouchPhase phase);
    static bool isPressed(const Widget& widget);  // the finger that began on it is on it now
    static void dress(Widget& widget, int state, std::string_view picture);  // an unknown one changes nothing
    static bool letsScroll(const Widget& widget) { return widget.letsScroll(); }
    static bool scrolls(const Widget& widget, Point way) { return widget.scrolls(way); }
    static bool roll(ScrollArea& view, float way);  // false: it does not scroll

    static void step(Figure& figure, float seconds);
};

}  // namespace engine
