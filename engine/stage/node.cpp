/*
 * Keeps the tree of nodes, brings nodes on and off the stage, computes their places and finds out
 * what a touch falls on. Entering and leaving spread from a node to its children through onEnter()
 * and onExit(), which are game code and may change the tree meanwhile. The loops therefore check a
 * child's parent again before going on, and flags stop a node from being left or removed twice at
 * once. Touches, keys and actions pass through here between the FrameLoop and the single node.
 */
#include "engine/stage/drawn.h"
#include "engine/stage/loop.h"

#include <algorithm>
#include <numbers>

namespace engine {

using inside::Keeper;
using inside::Stagehand;

int inside::Stand::living = 0;
struct inside::Listeners {
    TouchListener touch;
    KeyListener keys;
};

Node::Node() = default;
Node::Node(const Node&) = default;
Node::~Node() {
    // A child that is held elsewhere outlives this node, and its plain parent pointer would
    // dangle.
    for (Node* child : m_stand.children) child->m_stand.parent = nullptr;
}

// --- the tree

Node& Stagehand::top(const Node& node) {
    const Node* top = &node;
    while (top->m_stand.parent) top = top->m_stand.parent;
    return const_cast<Node&>(*top);
}

void Node::add(Node* child) {
    if (!child) return;
    // A child still hanging in a tree whose top is over is taken out of it first. Otherwise its
    // old parent would make the check below refuse it.
    if (child->parent() && Keeper::life(Stagehand::top(*child)).over()) child->leave();
    bool refused = child->parent() || as<Scene>(child);
    // Walks from this node to the top. Meeting the child there means a cycle, which would make
    // top() run forever; adding a node to itself is caught in the first round.
    for (Node* above = this; above && !refused; above = above->parent()) refused = above == child;
    if (refused) return fault("%s cannot be added to %s: it has a parent, or is above it", child->name, name);
    child->m_stand.parent = this;
    m_stand.children.push_back(child);
    childrenChanged();
    // Off the stage the child just waits: it enters when this node does, by Node::onEnter().
    if (Stagehand::onStage(*this)) return Stagehand::enter(*child);
    if (const Node& top = Stagehand::top(*this); top.m_stand.leaving && as<Scene>(&top))
        log("[ Stage ] %s was added to a scene that leaves", child->name);
}

void Node::add(Node* child, int layer) {
    // Set before the add, so that childrenChanged() and the child's onEnter() find the layer in
    // place. It stays set even when the add is refused.
    if (child) child->z = layer;
    add(child);
}

void Node::leave() {
    if (parent()) Stagehand::remove(*parent(), *this);
}
void Node::remove(std::string_view child) {
    if (Node* found = childNamed(child)) found->leave();
}
void Node::removeAll() {
    // A copy, since leave() takes children out of the list. The parent is compared each time
    // because a hook may have moved a child elsewhere.
    const auto all = children();
    for (Node* child : all) if (child->parent() == this) Stagehand::leave(*child);  // while their siblings are in place
    for (Node* child : all) if (child->parent() == this) child->leave();
}

void Stagehand::remove(Node& parent, Node& child) {
    if (child.m_stand.detaching) return;
    // The child's onExit() may ask to be removed again; the flag turns that into nothing. The
    // parent stays set until the hook is through, and cleanUp() follows the hook so that it also
    // ends what the hook started.
    child.m_stand.detaching = true;
    leave(child);
    cleanUp(child);
    child.m_stand.parent = nullptr;
    child.m_stand.detaching = false;
    Keeper::life(child).fresh = false;  // gone now, unless somebody else holds it
    // The last step that concerns the child: the list may have held it for the last time, so it
    // must not be used afterwards.
    std::erase_if(parent.m_stand.children, [&](Node* one) { return one == &child; });
    parent.childrenChanged();
}

void Stagehand::enter(Node& node) {
    // Set before the hook, so that a child added within onEnter() enters at once. Children already
    // there enter through Node::onEnter(), so an override has to call the base.
    Keeper::life(node).onStage = true;
    callGame([&] { node.onEnter(); });
}

void Node::onEnter() {
    for (Node* child : children()) {
        if (!Stagehand::onStage(*this)) return;  // closed by a child's hook
        // An earlier hook may have removed this child, or brought it on stage already; it must not
        // enter twice.
        if (child->parent() == this && !Stagehand::onStage(*child)) Stagehand::enter(*child);
    }
}

void Stagehand::leave(Node& node) {
    // `leaving` keeps a hook from starting the same exit again. It also lets add() recognise a
    // scene on its way out.
    if (!onStage(node) || node.m_stand.leaving) return;
    node.m_stand.leaving = true;
    // Before the hook, so that the touch has let go of the node when game code runs.
    loop().hasLeft(node);
    loop().someLeft |= node.m_stand.shown;
    callGame([&] { node.onExit(); });
    // onStage is cleared by Node::onExit(), so finding it still set shows that the base never ran.
    // Without this the children would stay on stage.
    if (onStage(node)) node.Node::onExit();  // the hook threw before it called the base
    node.m_stand.leaving = false;
}

void Node::onExit() {
    Keeper::life(*this).onStage = false;  // first, so that what the children's hooks add here does not enter
    for (Node* child : children())
        if (child->parent() == this) Stagehand::leave(*child);
}

void Stagehand::cleanUp(Node& node) {
    // The count saves the search through the loop's lists for a node that has nothing running. The
    // children are visited either way.
    if (Keeper::life(node).errands) {
        node.stopActions();
        node.cancelTimers();
    }
    for (Node* child : node.m_stand.children) cleanUp(*child);
}

Scene* Node::scene() const { return Stagehand::onStage(*this) ? as<Scene>(&Stagehand::top(*this)) : nullptr; }

Node* Node::childNamed(std::string_view wanted) const {
    const auto found = std::ranges::find_if(m_stand.children, [&](Node* child) { return child->name == wanted; });
    return found == m_stand.children.end() ? nullptr : found->get();
}
Node* Node::childTagged(int wanted) const {
    const auto found = std::ranges::find_if(m_stand.children, [&](Node* child) { return child->tag == wanted; });
    return found == m_stand.children.end() ? nullptr : found->get();
}

// --- places

Matrix Stagehand::toParent(const Node& node) {
    // Degrees to radians, with the sign turned. A rotation of 90 gives sin -1 and cos 0, so at
    // scale 1 the point (1, 0) turns to (0, -1).
    const float angle = node.rotation * -std::numbers::pi_v<float> / 180;
    const float sin = angle == 0 ? 0 : std::sin(angle), cos = angle == 0 ? 1 : std::cos(angle);
    const Size size = node.size();
    const float a = cos * node.scale.x, b = sin * node.scale.x, c = -sin * node.scale.y, d = cos * node.scale.y;
    const float x = node.anchor.x * size.width, y = node.anchor.y * size.height;
    // The shift puts the anchor, not the corner, on `position`. With size 100 x 40, anchor (0.5,
    // 0.5), position (200, 300) and neither turn nor scale, it is (150, 280), and the inner point
    // (50, 20) lands on (200, 300).
    return {a, b, c, d, node.position.x - a * x - c * y, node.position.y - b * x - d * y};
}

Matrix Stagehand::toWorld(const Node& node) {
    Matrix world = toParent(node);
    // childOffset() moves what is inside a node but not the node itself, so it is applied for the
    // nodes above and not for the first one.
    for (const Node* above = node.parent(); above; above = above->parent())
        world = toParent(*above).moved(above->childOffset()) * world;
    return world;
}

Point Node::toWorld(Point inside) const { return Stagehand::toWorld(*this)(inside); }
Point Node::toLocal(Point onStage) const { return Stagehand::toWorld(*this).inverse()(onStage); }
Point Node::worldPosition() const { return toWorld({size().width * anchor.x, size().height * anchor.y}); }

// The smallest upright box around the four placed corners. A node of 100 x 40 turned by 90 degrees
// gets a box of 40 x 100.
static Box around(const Matrix& place, Size size) {
    const auto [width, height] = size;
    const Point corners[] = {place({}), place({width, 0}), place({0, height}), place({width, height})};
    const auto [left, right] = std::ranges::minmax(corners, {}, &Point::x);
    const auto [low, high] = std::ranges::minmax(corners, {}, &Point::y);
    return {left.x, low.y, right.x - left.x, high.y - low.y};
}
Box Node::box() const { return around(Stagehand::toParent(*this), size()); }
Box Node::worldBox() const { return around(Stagehand::toWorld(*this), size()); }

// --- drawing and touching

Widget* Stagehand::takers(Node& node, const Matrix& parent, Point point, std::vector<Node*>& listeners) {
    if (!node.visible) return nullptr;
    const Matrix own = parent * toParent(node), inner = own.moved(node.childOffset());
    const Point inside = own.inverse()(point);
    // Clipping shuts out the children only; the node itself is still asked below.
    const bool open = !node.clipsAway(inside);
    // Goes through the drawing order backwards: children from `front` to the end lie above the
    // node, those before `front` lie behind it. The first taker ends the search, so `listeners`
    // gets no node that lies below the taker.
    const Drawn children(node.m_stand.children);
    const auto front = children.front();
    for (auto child = children.end(); open && child != front;)
        if (Widget* taker = takers(**--child, inner, point, listeners)) return taker;
    // Noted before takes() is asked, so a widget that takes the touch is also among the listeners
    // if it has one.
    if (node.m_stand.listeners) listeners.push_back(&node);
    // The cast is unchecked: takes() may be true for widgets only.
    if (node.takes(inside)) return static_cast<Widget*>(&node);
    for (auto child = front; open && child != children.begin();)
        if (Widget* taker = takers(**--child, inner, point, listeners)) return taker;
    return nullptr;
}

// Touch and key listeners share one object, so each of the two setters carries the other half over
// into the new one.
void Node::listen(TouchListener listener) {
    auto listeners = std::make_shared<inside::Listeners>();  // a new one: the old may be running
    if (m_stand.listeners) listeners->keys = m_stand.listeners->keys;
    listeners->touch = std::move(listener);
    m_stand.listeners = std::move(listeners);
}
void Node::listenKeys(KeyListener listener) {
    auto listeners = std::make_shared<inside::Listeners>();
    if (m_stand.listeners) listeners->touch = m_stand.listeners->touch;
    listeners->keys = std::move(listener);
    m_stand.listeners = std::move(listeners);
    auto& all = loop().keyListeners;
    // Drops links that have gone null and an older entry of this node. It would otherwise hear
    // each key twice; now it moves to the end of the order.
    std::erase_if(all, [this](Node* one) { return !one || one == this; });
    all.push_back(*this);
}
TouchListener* Node::listener() const { return m_stand.listeners ? &m_stand.listeners->touch : nullptr; }

bool Stagehand::hears(Node& node, const Touch& touch, TouchPhase phase) {
    // This copy keeps the listeners alive while they run, even if the call replaces them or takes
    // the node away.
    const auto held = node.m_stand.listeners;
    if (!held || !held->touch.on || !onStage(node) || node.paused) return false;
    // Only Began can set it. If the listener throws it stays false, and the node hears nothing
    // more of this touch.
    bool claimed = false;
    callGame([&] {
        switch (phase) {
        case TouchPhase::Began: claimed = held->touch.began(node, touch); break;
        case TouchPhase::Moved: held->touch.moved(node, touch); break;
        case TouchPhase::Ended: held->touch.ended(node, touch); break;
        case TouchPhase::Cancelled: held->touch.cancelled(node, touch); break;
        }
    });
    return claimed;
}

void Stagehand::hearsKey(Node& node, int code, bool down) {
    const auto held = node.m_stand.listeners;
    if (!held || !onStage(node) || node.paused) return;
    callGame([&] { (down ? held->keys.pressed : held->keys.released)(code); });
}

// --- actions

Action Node::start(const Action& action, int layer) {
    loop().actions.start(*this, action, layer);
    // Handed back so that the caller can keep it for stop().
    return action;
}
void Node::stop(const Action& action) { loop().actions.stop(*this, action); }
void Node::stopTagged(int wanted) { loop().actions.stop(*this, wanted); }
void Node::stopActions() { loop().actions.stopAll(*this); }

Shade::Shade(Colour c, int o, Size s) {
    colour = c;
    opacity = o;
    setSize(s);
}

}  // namespace engine
