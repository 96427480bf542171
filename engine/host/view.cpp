/*
 * Maps the game's design onto the device's pixels and paints the current scene through that
 * mapping. scale(), visible() and corner() are worked out anew from design, fit and pixels at each
 * call. The loop keeps its own copy of visible(), so whoever changes one of the three has to
 * refresh it, as openWindow() and setDesign() do.
 */
#include "engine/host/view.h"

#include "engine/host/window.h"
#include "engine/stage/loop.h"

#include <algorithm>

namespace engine {

View& view() {
    static View one;
    return one;
}

float View::scale() const {
    // For a design of 720 x 1280 on 1080 x 2400 pixels, width allows 1.5 and height 1.875.
    // Fit::Whole takes 1.5; otherwise it is 1.875 and 576 design points are visible across.
    const float up = pixels.height / design.height;
    return fit == Fit::Whole ? std::min(pixels.width / design.width, up) : up;
}
Size View::visible() const {
    return fit == Fit::Whole ? design : Size{design.height * pixels.width / pixels.height, design.height};
}
Point View::corner() const {
    // In that example Fit::Whole shows 2400 / 1.5 = 1600 points in height, so the corner is at
    // (1280 - 1600) / 2 = -160.
    const Size seen = visible();
    return {(seen.width - pixels.width / scale()) / 2, (seen.height - pixels.height / scale()) / 2};
}
Point View::toDesign(float x, float y) const {
    // Pixels count downwards and the design upwards, hence the flip.
    return corner() + Point{x, pixels.height - y} * (1 / scale());
}

// While a scene changes, or what takes the place of something else lacks a picture, the last frame stays. What only comes to
// the rest appears when it is complete.
bool View::paint(Pixels& target, Tiles* tiles) const {
    if (tiles) tiles->painted.clear();
    if (tiles && loop().next) return false;
    static Canvas& canvas = *new Canvas(0, 0);
    canvas.clear();
    canvas.width = int(pixels.width), canvas.height = int(pixels.height);
    canvas.scale = scale();
    canvas.corner = corner();
    canvas.hurries = tiles;
    const Matrix root = canvas.root();
    const Size seen = visible();
    // Keeps what the scene draws beyond the design out of the bars.
    canvas.clip(root, {0, 0, seen.width, seen.height});
    if (Stage::scene()) inside::Stagehand::draw(*Stage::scene(), canvas, root);
    canvas.unclip();
    if (tiles && canvas.leftOut && loop().someLeft) return false;
    if (tiles) loop().someLeft = false;

    if (target.width != canvas.width || target.height != canvas.height) {
        target = Pixels(canvas.width, canvas.height);
        // The new target is blank, so marks of the old one no longer tell what it shows.
        if (tiles) tiles->marks.clear();
    }
    constexpr int usual = 720 * 1280;
    engine::paint(canvas, target, canvas.width * canvas.height > usual ? 4 : 1, tiles);
    return true;
}

bool Stage::hasWindow() { return view().opened; }
void Stage::openWindow(const std::string& title, Size pixels) {
    if (view().opened) return;
    view().opened = true;
    if (view().title.empty()) view().title = title;
    // A size given by the host wins over the game's. A headless view takes the game's size without
    // asking for a display.
    if (view().pixels == Size()) view().pixels = view().headless ? pixels : Window::largest(pixels);
    loop().visible = view().visible();
}
Size Stage::window() { return view().pixels; }
void Stage::setDesign(Size size, Fit fit) {
    view().design = size;
    view().fit = fit;
    loop().visible = view().visible();
}

}  // namespace engine
