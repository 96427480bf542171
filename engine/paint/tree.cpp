#include "engine/stage/drawn.h"
#include "engine/stage/loop.h"

namespace engine {

using inside::Stagehand;

void Stagehand::draw(const Node& node, Canvas& canvas, const Matrix& parent, float opacity) {
    if (!node.visible) return;
    constexpr float whole = 1 / 255.f;
    opacity *= float(node.opacity) * whole;
    const Colour colour = node.colour;
    const Look look{colour.red * whole, colour.green * whole, colour.blue * whole, opacity, node.grey};
    const Matrix own = parent * toParent(node);
    if (node.m_stand.children.empty()) return node.draw(canvas, own, look);

    const Matrix inner = shifted(own, node.childOffset());
    const float below = node.opacityToChildren ? opacity : 1;
    const Drawn children(node.m_stand.children);
    auto child = children.begin();
    for (; child != children.end() && (*child)->z < 0; ++child) draw(**child, canvas, inner, below);
    node.draw(canvas, own, look);
    for (; child != children.end(); ++child) draw(**child, canvas, inner, below);
}

}  // namespace engine
