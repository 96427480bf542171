// The rooms of the tower, of the world boss and of the throne. New room: a function, and a line in `writeHalls` in make.cpp.
#include <cmath>

#include "kit.h"
#include "nature.h"
#include "town.h"

using namespace colour;

namespace {

// Paints the scenery of the halls, each room on a canvas of its own, from back to front, so a
// later shape covers an earlier one. The small helpers draw on the canvas they are given and
// return nothing. The tower pieces come back bare, since they are set against each other, while
// the two stages end with the same two steps: first the shade in the corners, then the frame. That
// order keeps the shade off the gold line.
const Ink wall(0x4E4590);

// Scaling by 4 enlarges the bricks, and dividing the size by 4 keeps the covered area at w by h.
// Without the restore, all that is drawn later would be four times too large.
void masonry(Art& a, double w, double h, Ink i, unsigned seed) {  // bricks as large as a head
    cairo_save(a);
    cairo_scale(a, 4, 4);
    bricks(a, w / 4, h / 4, i, seed);
    cairo_restore(a);
}

// One outline is filled four times, each smaller than the last, so the rims are what the next fill
// leaves free: 11 to 7.5 gives 3.5 of ink, 7.5 to 1 gives 6.5 of stone, and 1 to -2 gives 3 of ink
// round the opening. `w` is half the width.
void arch(Art& a, double x, double y, double w, double h, Ink top, Ink bottom) {  // (x, y): the middle of its foot
    const auto shape = [&](double more) {
        a.blob({{x - w - more, y + more}, {x - w - more, y - h * 0.6}, {x - w * 0.6, y - h * 0.94 - more}, {x, y - h - more},
            {x + w * 0.6, y - h * 0.94 - more}, {x + w + more, y - h * 0.6}, {x + w + more, y + more}}, 0.5);
    };
    shape(11), a.fill(ink);
    shape(7.5), a.fillDown(lighter(wall, 0.35), darker(wall, 0.1));
    shape(1), a.fill(ink);
    shape(-2), a.fillDown(top, bottom);
}

void torch(Art& a, double x, double y) {
    // The glow goes first, to lie behind handle and flame. Both its colours are the same but for
    // the alpha, so it fades without a change of hue.
    a.oval(x, y - 12, 96, 96).fillRound(x, y - 12, 96, Ink(0xFFB04A, 0.5), Ink(0xFFB04A, 0));
    a.lines({{x - 7, y}, {x + 7, y}, {x + 3, y + 42}, {x - 3, y + 42}}, 2)
        .solid({.colour = wood, .shade = 2, .light = 1, .edge = 2.6, .outline = ink});
    a.box(x - 12, y - 4, 24, 9, 4).solid({.colour = gold, .shade = 2, .light = 1, .edge = 2.4, .outline = ink});
    a.blob({{x - 10, y - 6}, {x - 11, y - 20}, {x - 4, y - 28}, {x, y - 46}, {x + 8, y - 28}, {x + 11, y - 16}, {x + 9, y - 6}}, 0.9)
        .solid({.colour = Ink(0xFF8A2E), .shade = 3, .light = 0, .edge = 2.4, .outline = ink});
    a.oval(x, y - 15, 5, 10).fill(Ink(0xFFF3A0));
}

void corners(Art& a, int w, int h) {
    a.box(0, 0, w, h).inside([&] {
        // At 400 by 300 the shade starts 135 from the middle and would be full at 275. A corner
        // lies at 250, so it gets about 0.82 of the 0.6 alpha.
        cairo_pattern_t* p = cairo_pattern_create_radial(w / 2.0, h / 2.0, std::min(w, h) * 0.45, w / 2.0, h / 2.0, std::hypot(w, h) * 0.55);
        cairo_pattern_add_color_stop_rgba(p, 0, 0.12, 0.08, 0.32, 0);
        cairo_pattern_add_color_stop_rgba(p, 1, 0.12, 0.08, 0.32, 0.6);
        cairo_set_source(a, p);
        cairo_paint(a);
        cairo_pattern_destroy(p);
    });
}

// Copies the picture into a new canvas of the same size through a rounded box, so the corners
// outside it stay unpainted. The ink line covers 0 to 4 from the edge and the gold one 3.8 to 6.2,
// which leaves no gap between them.
Art framed(Art a) {
    const int w = a.width(), h = a.height();
    Art b(w, h);
    b.box(0, 0, w, h, 18).inside([&] { b.picture(a, 0, 0); });
    b.box(2, 2, w - 4, h - 4, 17).stroke(ink, 4);
    b.box(5, 5, w - 10, h - 10, 14).stroke(lighter(gold, 0.25), 2.4);
    return b;
}

}  // namespace

// One floor high; it goes on above and below.
Art towerWall() {
    Art a(720, 340);
    cairo_save(a);
    cairo_scale(a, 4.25, 4.25);
    bricks(a, 720 / 4.25, 80, wall, 9);
    cairo_restore(a);
    a.box(0, 0, 720, 340).fill(wall.with(0.35));
    for (const double x : {160.0, 560.0}) arch(a, x, 226, 46, 150, Ink(0x7A6AE0), Ink(0xF2A57A));
    torch(a, 360, 120);
    // The ovals are centred at half the height and reach past both ends, so the shade is equal at
    // top and bottom and matches where two floors meet.
    for (const double side : {0.0, 720.0}) a.oval(side, 170, 130, 400).soft(Ink(0x1F1848, 0.5), 40);
    return a;
}

// A ledge with a gap on its right: the ladder from below comes through it.
Art towerFloor() {
    Art a(720, 84);
    const auto slab = [&](double from, double to) {
        a.box(from, 30, to - from, 50, 4).inside([&] { masonry(a, 720, 84, Ink(0x6F64A8), 4); });
        a.box(from, 30, to - from, 50, 4).stroke(ink, 4);
        a.box(from - 4, 6, to - from + 8, 28, 7).fill(ink);
        a.box(from - 2, 9, to - from + 4, 22, 5).fillDown(Ink(0xE8E0F4), Ink(0xA59BCB));
        a.box(from - 2, 24, to - from + 4, 7, 3).fillDown(lighter(gold, 0.3), bronze);
        for (double x = from + 34; x < to - 14; x += 72)
            a.oval(x, 55, 7, 7).solid({.colour = gold, .shade = 2, .light = 1, .edge = 2.4, .outline = ink});
    };
    // The outer ends run 20 past the canvas, which hides their outlines. With the caps' overhang
    // of 4 on each side the gap is 554 to 650, so 96 wide for a ladder of 76.
    slab(-20, 550), slab(654, 740);
    return a;
}

Art towerLadder() {
    Art a(76, 352);
    // The height of 352 is eleven steps of 32: the last rung at 342 is followed 32 lower by the
    // first one of a ladder set below. The rails come afterwards and cover the rung ends.
    for (double y = 22; y < 350; y += 32) {
        a.box(8, y, 60, 13, 5).fill(ink);
        a.box(10, y + 2.5, 56, 8, 4).fillDown(lighter(wood, 0.45), wood);
    }
    for (const double x : {4.0, 58.0}) {
        a.box(x, 0, 14, 352, 6).fill(ink);
        a.box(x + 2.5, 2.5, 9, 347, 4).fillDown(lighter(wood, 0.3), darker(wood, 0.2));
    }
    return a;
}

Art lairStage(int w, int h) {  // where the world boss waits: a cave, lit from below
    Art a(w, h);
    const double foot = h - 70.0, middle = w / 2.0;
    a.box(0, 0, w, h).fillDown(Ink(0x3A2A66), Ink(0xD8603A));
    a.oval(middle, foot - 90, w * 0.46, w * 0.46).fillRound(middle, foot - 90, w * 0.46, Ink(0xFFC06A, 0.8), Ink(0xFFC06A, 0));
    Dice dice(12);
    for (int k = 0; k < 11; ++k) {  // teeth of the cave
        // The teeth stand from edge to edge, and the second term adds 0 in the middle and 60 at
        // the sides, which leaves the view of the boss open.
        const double x = k * w / 10.0, long_ = dice(40, 120) + 60 * std::abs(k - 5) / 5.0;
        a.lines({{x - 40, -8}, {x + 40, -8}, {x + 4, long_}}, 5).solid({.colour = Ink(0x4A3A78), .shade = 7, .light = 2, .edge = 3, .outline = ink});
    }
    // Rocks and crystals come before the ground, which hides their feet. The place serves as seed,
    // so `w` must be above 84: a negative number has no defined value as unsigned.
    for (const double x : {22.0, 84.0, w - 84.0, w - 22.0}) rock(a, x, foot + 10, 86, Ink(0x6A5490), unsigned(x));
    for (const double x : {52.0, w - 56.0}) crystal(a, x, foot + 22, 64, Ink(0xFF7A4A));
    a.box(0, foot + 8, w, h - foot).fillDown(Ink(0x5A3F78), Ink(0x32235A));
    // Each oval sits 1 higher than the one before, so the burning ring is 8 thick in front but
    // only 4 behind.
    a.oval(middle, foot + 16, 196, 40).fill(ink);
    a.oval(middle, foot + 15, 192, 37).fillDown(Ink(0xFFB43A), Ink(0xE0482A));
    a.oval(middle, foot + 13, 176, 31).fill(ink);
    a.oval(middle, foot + 12, 173, 29).fillDown(Ink(0x9A86C0), Ink(0x5F4F8E));
    corners(a, w, h);
    return framed(std::move(a));
}

Art throneStage(int w, int h) {  // the way to the throne: columns and a red carpet
    Art a(w, h);
    const double foot = h - 84.0, middle = w / 2.0;
    masonry(a, w, foot, Ink(0x5F4F9E), 7);
    a.oval(middle, foot - 70, w * 0.42, w * 0.42).fillRound(middle, foot - 70, w * 0.42, Ink(0xFFD98A, 0.75), Ink(0xFFD98A, 0));
    a.box(-4, foot, w + 8, h - foot + 4).fillDown(Ink(0x8A7AC0), Ink(0x52458A));
    a.lines({{middle - 90, foot}, {middle + 90, foot}, {middle + 170, h + 4.0}, {middle - 170, h + 4.0}}).fillDown(Ink(0xE05A5A), Ink(0xA82E4F));
    for (const double side : {-1.0, 1.0}) a.lines({{middle + side * 90, foot}, {middle + side * 170, h + 4.0}}).stroke(gold, 5);
    a.lines({{0, foot}, {double(w), foot}}).stroke(ink, 4);
    for (const double x : {40.0, 150.0, w - 150.0, w - 40.0}) {
        // The shaft ends at foot + 10, inside the gold base that is drawn over it.
        a.box(x - 20, -6, 40, foot + 16, 3).solid({.colour = Ink(0xB8A8E0), .shade = 9, .light = 4, .edge = 3, .outline = ink});
        a.box(x - 28, foot - 4, 56, 20, 5).solid({.colour = gold, .shade = 3, .light = 2, .edge = 3, .outline = ink});
    }
    for (const double x : {95.0, w - 95.0}) banner(a, x - 24, 12, 48, 110, red, mark("crown"));
    corners(a, w, h);
    return framed(std::move(a));
}
