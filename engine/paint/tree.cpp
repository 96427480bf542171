/*
 * Draws the node tree onto the canvas and passes matrix and opacity down from parent to child.
 * draw() decides whether a node appears, and drawNow() places it and calls draw() for its
 * children, some behind the node's own picture and the rest before it. While the canvas hurries, a
 * subtree not shown before that lacks a picture is taken off again as a whole.
 */
#include "engine/paint/canvas.h"
#include "engine/stage/drawn.h"
#include "engine/stage/loop.h"

namespace engine {

using inside::Stagehand;

// A pressed button grows with all that stands on it.
static Matrix grown(const Node& node, const Matrix& own) {
    const auto* button = as<Button>(&node);
    if (!button || !button->growsWhenPressed || !Stagehand::isPressed(*button)) return own;
    constexpr float larger = 1.1f;
    const Size size = node.size();
    // Scales about the middle: a width of 100 shifts by -5 and then spans -5 to 105.
    return own * Matrix{larger, 0, 0, larger, size.width * (1 - larger) / 2, size.height * (1 - larger) / 2};
}

void Stagehand::draw(const Node& node, Canvas& canvas, const Matrix& parent, float opacity) {
    if (!node.visible) return;
    if (!canvas.hurries || node.m_stand.shown) return drawNow(node, canvas, parent, opacity);
    // Only the outermost new node may undo the drawing; new nodes inside it leave that to it.
    const bool outermost = !std::exchange(canvas.isNew, true);
    const size_t pieces = canvas.pieces.size(), corners = canvas.corners.size();
    drawNow(node, canvas, parent, opacity);
    // lacksPicture stays set until the outermost node resets it, so new nodes finished after the
    // gap don't count as shown either.
    node.m_stand.shown = !canvas.lacksPicture && canvas.pieces.size() > pieces;
    if (!outermost) return;
    canvas.isNew = false;
    if (!std::exchange(canvas.lacksPicture, false)) return;
    // Pieces and corners go back together to their counts from before this node.
    canvas.pieces.erase(canvas.pieces.begin() + long(pieces), canvas.pieces.end());
    canvas.corners.resize(corners);
    canvas.leftOut = true;
}

void Stagehand::drawNow(const Node& node, Canvas& canvas, const Matrix& parent, float opacity) {
    constexpr float whole = 1 / 255.f;
    const float seen = opacity * float(node.opacity) * whole;
    const Colour colour = node.colour;
    const Look look{colour.red * whole, colour.green * whole, colour.blue * whole, seen, node.grey};
    Matrix own = parent * toParent(node);
    if (loop().touched.get() == &node) own = grown(node, own);
    if (node.m_stand.children.empty()) return node.draw(canvas, own, look);

    const Matrix inner = own.moved(node.childOffset());
    // If the node keeps its opacity to itself, its children get what it was given.
    const float below = node.opacityToChildren ? seen : opacity;
    const auto* panel = as<Panel>(&node);
    const auto drawRow = [&](auto child, auto end) {
        if (child == end) return;
        const bool clips = panel && panel->clips;
        // Each row is clipped by itself, because the node's own picture is drawn between the two
        // and must not be clipped by it.
        if (clips) canvas.clip(own, {0, 0, node.size().width, node.size().height});
        for (; child != end && !canvas.closed(); ++child) draw(**child, canvas, inner, below);
        if (clips) canvas.unclip();
    };
    const Drawn children(node.m_stand.children);
    const auto front = children.front();
    drawRow(children.begin(), front);
    node.draw(canvas, own, look);
    drawRow(front, children.end());
}

}  // namespace engine
