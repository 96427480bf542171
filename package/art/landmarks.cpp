// What stands round the battlefields.
#include <cmath>

#include "fields.h"
#include "iso.h"
#include "kit.h"

using namespace colour;

namespace {

// Draws single props for the battlefields onto a canvas that the caller owns. Most take the point
// where they stand as (x, y), with height going towards negative y. Those with a scale draw round
// (0, 0) inside `at`, so their numbers are independent of place and size. Parts are painted from
// back to front, with the soft shadow first where there is one, and solid bodies are stacked by
// height through `Iso`. The tube used for posts, legs and rails is one curve stroked twice: the
// ink is 4.5 wider, so 2.25 of it shows on each side.
void tube(Art& a, const std::vector<Spot>& line, double width, Ink i) {
    a.curve(line).stroke(ink, width + 4.5), a.curve(line).stroke(i, width);
}

}  // namespace

// The parts stack by height: base 0 to 11, shaft 11 to 11 + h, then the cap. A broken pillar just
// leaves out the cap, so its shaft is as long as that of a whole one. The sum of x and y seeds the
// bush and must not be negative.
void pillar(Art& a, double x, double y, double h, bool broken) {
    a.oval(x + 12, y + 4, 36, 13).soft(Ink(0x1E2A40, 0.5), 6);
    Iso s(a, x, y - 6);
    s.block(-20, -20, 0, 40, 40, 11, Ink(0xC2B6C8));
    s.drum(0, 0, 11, 14, h, Ink(0xDCD1D8));
    if (!broken) s.block(-19, -19, 11 + h, 38, 38, 11, Ink(0xCFC2D0));
    // The moss is measured in shares of `h`, so it stays on the shaft at any height: for 100 it
    // reaches from 20 to 72 above the foot.
    a.blob({{x - 18, y - h * 0.4}, {x - 12, y - h * 0.72}, {x - 4, y - h * 0.5}, {x - 8, y - h * 0.2}}, 0.9)
        .fill(Ink(0x6FAF55, 0.9));
    bush(a, x - 22, y + 12, 20, Ink(0x6CB452), unsigned(x + y));
}

void obelisk(Art& a, double x, double y, double h, bool broken) {
    a.oval(x + 14, y + 4, 36, 13).soft(Ink(0x5A2F2A, 0.5), 6);
    Iso s(a, x, y - 6);
    s.block(-20, -20, 0, 40, 40, 10, Ink(0xC98F62));
    const auto side = [&](double w, double fh) {
        a.box(0, 0, w, fh).fillDown(Ink(0xF0C48A), Ink(0xD0945E));
        for (double k = 14; k < fh - 10; k += 22) {
            a.oval(w / 2, k, 5, 5).stroke(Ink(0x3F9A98), 3);
            a.lines({{5, k + 11}, {w - 5, k + 11}}).stroke(Ink(0xB07040), 2);
        }
    };
    s.walls(-13, -13, 10, 26, 26, h, side, side);
    // Either ending starts at 10 + h, right on top of the walls. The flat one is needed because
    // the walls alone leave the block open above.
    if (broken) s.top(-13, -13, 10 + h, 26, 26, [&](double w, double d) { a.box(0, 0, w, d).fill(Ink(0xB8805A)); });
    else s.pyramid(-13, -13, 10 + h, 26, 26, 22, gold, 2);
}

// All outlines are shares of `s`, but line widths are fixed. At 50 the body ends 43 above the foot
// and the neck spans 42 to 49, so the neck covers the seam.
void jar(Art& a, double x, double y, double s, Ink i) {
    a.oval(x + 5, y, s * 0.6, s * 0.2).soft(Ink(0x5A2F2A, 0.5), 4);
    a.blob({{x - s * 0.22, y}, {x - s * 0.46, y - s * 0.45}, {x - s * 0.2, y - s * 0.86}, {x + s * 0.2, y - s * 0.86},
        {x + s * 0.46, y - s * 0.45}, {x + s * 0.22, y}}, 0.9)
        .solid({.colour = i, .shade = s * 0.14, .light = 2, .edge = 2.4});
    a.box(x - s * 0.26, y - s * 0.98, s * 0.52, s * 0.14, 3).solid({.colour = i, .shade = 1, .light = 1, .edge = 2.2});
    a.curve({{x - s * 0.42, y - s * 0.5}, {x, y - s * 0.42}, {x + s * 0.42, y - s * 0.5}}).stroke(cream, 3);
}

void pool(Art& a, double x, double y, double w, double h, Ink rim, Ink deep, Ink bright) {
    // `w` and `h` are half sizes. The water lies 2 lower than its rim, so 10 of the rim shows
    // behind and 6 in front, which makes the pool look sunk.
    a.oval(x, y, w + 9, h + 8).fill(rim), a.oval(x, y + 2, w, h).fillDown(deep, bright);
    a.oval(x, y + 2, w, h).stroke(darker(rim, 0.4), 2.4);
    // Each pair is the middle of a ripple in shares of the pool's half sizes. With `w` at 100 the
    // first one runs from 58 to 22 left of the centre.
    for (const auto& [dx, dy] : std::vector<Spot>{{-0.4, -0.2}, {0.2, 0.2}, {0.4, -0.3}, {-0.1, 0.5}})
        a.curve({{x + (dx - 0.18) * w, y + dy * h}, {x + dx * w, y + dy * h - 3}, {x + (dx + 0.18) * w, y + dy * h}})
            .stroke(Ink(0xFFFFFF, 0.7), 2.2);
}

void spire(Art& a, double x, double y, double h) {
    a.oval(x + 12, y + 3, 40, 14).soft(Ink(0x1A1030, 0.6), 6);
    a.lines({{x - 36, y + 4}, {x - 30, y - h * 0.5}, {x - 16, y - h * 0.62}, {x - 8, y - h}, {x + 8, y - h * 0.86},
        {x + 18, y - h * 0.5}, {x + 34, y - h * 0.4}, {x + 38, y + 4}}, 4)
        .solid({.colour = Ink(0x6A5A82), .shade = 11, .light = 3, .edge = 2.8});
    // The glowing crack is drawn twice over the same points, wide and faint, then narrow and
    // bright. Change both lists together, or the core leaves its glow.
    a.lines({{x - 12, y - 3}, {x - 6, y - h * 0.26}, {x - 13, y - h * 0.44}, {x - 3, y - h * 0.68}})
        .stroke(Ink(0xFF6A2A, 0.6), 8);
    a.lines({{x - 12, y - 3}, {x - 6, y - h * 0.26}, {x - 13, y - h * 0.44}, {x - 3, y - h * 0.68}})
        .stroke(Ink(0xFFD04A), 3);
}

void ribs(Art& a, double x, double y, double s, double side) {
    // Counting down puts the tallest rib on top. With `s` at 100 the one drawn first is only 64
    // high and stands 72 aside. `side` is 1 or -1 and mirrors the row.
    for (int k = 3; k >= 0; --k) {
        const double bx = x + k * 24 * side, h = s * (1 - k * 0.12);
        const std::vector<Spot> rib{{bx, y + k * 5}, {bx + 16 * side, y - h * 0.55}, {bx - 4 * side, y - h * 0.95},
            {bx - 30 * side, y - h * 1.05}};
        tube(a, rib, 8, Ink(0xF0E2CC)), a.curve(rib).stroke(Ink(0xFFFFFF, 0.5), 2);
    }
}

void lantern(Art& a, double x, double y, Ink flame) {
    a.at(x, y, 0, 1, [&] {
        a.oval(8, 2, 18, 6).soft(Ink(0x1E2A40, 0.45), 4);
        tube(a, {{0, 0}, {-3, -46}, {1, -72}, {18, -76}}, 5.5, Ink(0x8A6248));
        // The light falls on the post, which is already there, but not on the lamp and its roof,
        // which come next and stay clear.
        a.oval(20, -52, 62, 62).fillRound(20, -52, 62, flame.with(0.6), flame.with(0));
        a.box(11, -66, 18, 24, 5).solid(thing(lighter(flame, 0.45), 2));
        a.lines({{7, -64}, {20, -76}, {33, -64}}, 2).solid(thing(Ink(0x6B5B8F), 2));
    });
}

void snowman(Art& a, double x, double y, double scale) {
    a.at(x, y, 0, scale, [&] {
        a.oval(13, 0, 37, 11).soft(Ink(0x2F4A90, 0.5), 5);
        const Solid snow{.colour = Ink(0xEEF5FF), .shade = 8, .light = 2, .edge = 2.6, .outline = Ink(0x3A4A80)};
        a.oval(0, -24, 30, 26).solid(snow);
        for (const double d : {-1.0, 1.0}) a.curve({{d * 23, -37}, {d * 50, -58}}).stroke(ink, 3.4);  // arms
        a.oval(0, -64, 21, 20).solid(snow);
        // The head ends at -44 and the body at -50, so they overlap there. The scarf covers -53 to
        // -43 and hides the seam, and must therefore come after both.
        a.box(-20, -53, 40, 10, 4).solid(thing(red, 2)), a.box(7, -48, 12, 21, 2).solid(thing(red, 2));
        for (const double d : {-8.0, 8.0}) a.oval(d, -68, 2.7, 3.4).fill(ink);
        a.lines({{-1, -65}, {-18, -59}, {-1, -59}}, 1).solid({.colour = amber, .shade = 0, .light = 0, .edge = 2});
        a.lines({{-18, -79}, {-14, -101}, {14, -101}, {18, -79}}, 2).solid(thing(steel));
    });
}

void igloo(Art& a, double x, double y, double scale) {
    const auto dome = [&](double middle, double width, double height) {
        // The arc would be joined by a line to any point left from before, so the path starts
        // empty. A unit half circle is stretched to the dome's size, and the scale is undone
        // before drawing so that outlines keep an even width. With y pointing down, the angles
        // from pi to 2 pi are the upper half.
        cairo_new_path(a);
        cairo_save(a);
        cairo_translate(a, middle, 0);
        cairo_scale(a, width, height);
        cairo_arc(a, 0, 0, 1, M_PI, 2 * M_PI);
        cairo_restore(a);
        cairo_close_path(a);
    };
    const Solid snow{.colour = Ink(0xDCE9FA), .shade = 8, .light = 3, .edge = 2.8, .outline = Ink(0x3A4A80)};
    const Ink joint(0x6F8CC8, 0.8);
    a.at(x, y, 0, scale, [&] {
        a.oval(9, 0, 65, 12).soft(Ink(0x2F4A90, 0.5), 7);
        dome(0, 62, 57), a.solid(snow);
        dome(0, 62, 57), a.inside([&] {
            for (int row = 1; row < 4; ++row) {
                a.curve({{-62, row * -15.0 - 4}, {0, row * -15.0 + 3}, {62, row * -15.0 - 4}}).stroke(joint, 2);
                for (int k = -3; k < 4; ++k) {
                    // Odd rows shift by half a block, so the joints do not line up, and the blocks
                    // narrow upwards: 19.2 in the first row, 16.4 in the second, 13.6 in the
                    // third.
                    const double at = (k + row % 2 * 0.5) * (22 - row * 2.8);
                    a.lines({{at, row * -15.0}, {at + k * 0.6, row * -15.0 + 15}}).stroke(joint, 1.8);
                }
            }
        });
        // The entrance covers the blocks of the main dome. Its dark opening is smaller and sits 3
        // further left, so more of the snow wall shows on the right.
        dome(-26, 26, 35), a.solid(snow);
        dome(-29, 17, 25), a.fillDown(Ink(0x3A3A78), Ink(0xFFB45A));
    });
}

void witchHut(Art& a, double x, double y, double scale) {
    a.at(x, y, 0, scale, [&] {
        a.oval(10, 0, 62, 18).soft(Ink(0x10202E, 0.6), 7);
        // The legs go from the back one to the front one, and before the hut, whose floor hides
        // their tops. The factor 1.1 spreads the outer feet from 42 to 46.2.
        for (const auto& [px, py] : std::vector<Spot>{{0, -30}, {-42, -14}, {42, -14}, {0, 4}})
            tube(a, {{px, py - 44}, {px * 1.1, py}}, 7, Ink(0x6F5448));
        Iso s(a, 0, -66);
        s.block(-30, -30, 0, 60, 60, 7, Ink(0x8A6A50));
        const Ink wall(0x9A765A), roof(0x7A5AA8);
        s.walls(-25, -25, 7, 50, 50, 42,
            [&](double w, double h) { logs(a, w, h, wall), door(a, w / 2 - 9, h, 18, 28, Ink(0x6A4A8A)); },
            [&](double w, double h) { logs(a, w, h, wall), window(a, w / 2 - 8, 9, 16, 19); });
        // The walls end at 7 + 42 = 49. The roof starts at 48, and the overlap of 1 closes the
        // joint.
        s.pyramid(-25, -25, 48, 50, 50, 84, roof, 12);
        tube(a, {{-3, -192}, {4, -208}, {20, -210}}, 7, roof);  // its bent tip
    });
}

void cauldron(Art& a, double x, double y, double scale) {
    const Ink brew(0x8AF06A);
    a.at(x, y, 0, scale, [&] {
        a.oval(0, 0, 50, 15).soft(Ink(0xFF9A3A, 0.8), 9);
        // The flames rise to -26 but the pot reaches down to -5, so the pot, drawn next, stands in
        // the fire.
        for (const double d : {-25.0, 0.0, 25.0})
            a.blob({{d - 10, 3}, {d, -26}, {d + 10, 3}}, 0.8).solid({.colour = Ink(0xFFA83A), .shade = 2, .light = 0, .edge = 2});
        a.blob({{-31, -45}, {-36, -22}, {0, -5}, {36, -22}, {31, -45}}, 0.9).solid(thing(Ink(0x5A5478), 9));
        // The shine of the brew tints the pot, then rim, brew and bubbles are laid over it in
        // clear colours.
        a.oval(0, -50, 53, 37).fillRound(0, -50, 53, brew.with(0.55), brew.with(0));
        a.oval(0, -46, 33, 10).solid(thing(Ink(0x7A74A0), 0)), a.oval(0, -46, 27, 7).fill(brew);
        for (const auto& [bx, by, r] : std::vector<Dot>{{-12, -50, 6}, {9, -52, 8}, {-4, -67, 4.5}, {14, -74, 3}})
            a.oval(bx, by, r, r).solid({.colour = brew, .shade = 1, .light = 1, .edge = 1.8});
    });
}

void lighthouse(Art& a, double x, double y, double scale) {
    a.at(x, y, 0, scale, [&] {
        a.oval(16, 0, 46, 15).soft(Ink(0x0F3F70, 0.55), 7);
        Iso s(a, 0, -18);
        s.drum(0, 0, 0, 28, 12, stone);
        // Four rings of 24 lead from 12 to 108, red first, while the radius shrinks from 22 to 16.
        // The gallery at 108, the lamp at 114 and the roof at 134 each start where the last part
        // ends, so another ring means moving them all.
        for (int k = 0; k < 4; ++k) s.drum(0, 0, 12 + k * 24, 22 - k * 2, 24, k % 2 ? Ink(0xF6EEE4) : red, false);
        s.drum(0, 0, 108, 18, 6, Ink(0x6B5B8F), false);
        const Ink lamp(0xFFE88A);
        // The lamp's middle is at 124, plus the 18 by which the tower is raised: hence -142. Move
        // the glow along with the lamp.
        a.oval(0, -142, 74, 74).fillRound(0, -142, 74, lamp.with(0.8), lamp.with(0));
        s.drum(0, 0, 114, 11, 20, lamp, false);
        s.cone(0, 0, 134, 16, 22, Ink(0xC8403A));
    });
}

void crate(Art& a, double x, double y, double size) {
    a.oval(x + size * 0.3, y, size * 0.95, size * 0.32).soft(Ink(0x1E2A40, 0.5), 5);
    Iso s(a, x, y - size * 0.5);
    const Ink bar(0x8A5A3A);
    const auto side = [&](double w, double h) {
        a.box(0, 0, w, h).fillDown(Ink(0xD8A468), Ink(0xB07C4A));
        // The brace comes before the frame, which covers its ends.
        a.lines({{4, h - 4}, {w - 4, 4}}).stroke(bar, 5), a.box(2, 2, w - 4, h - 4).stroke(bar, 4);
    };
    s.walls(-size / 2, -size / 2, 0, size, size, size, side, side);
    s.top(-size / 2, -size / 2, size, size, size, [&](double w, double d) {
        a.box(0, 0, w, d).fill(Ink(0xE8BC80));
        for (const double k : {0.33, 0.66}) a.lines({{0, d * k}, {w, d * k}}).stroke(bar, 2);
    });
}

void barrel(Art& a, double x, double y, double scale) {
    a.at(x, y, 0, scale, [&] {
        a.oval(8, 0, 19, 6).soft(Ink(0x1E2A40, 0.5), 4);
        a.blob({{-13, -1}, {-16, -19}, {-13, -38}, {13, -38}, {16, -19}, {13, -1}}, 0.7).solid(thing(Ink(0xB87A48)));
        for (const double k : {-10.0, -28.0}) a.curve({{-15, k}, {0, k + 4}, {15, k}}).stroke(Ink(0x5F5478), 4);
        // The lid is centred on the upper edge of the body and as wide, so it hides that straight
        // edge. The hoops sag by 4 in the middle to suit the same view from above.
        a.oval(0, -38, 13, 5).solid(thing(Ink(0xD8A468), 0));
    });
}

void gull(Art& a, double x, double y, double scale) {
    a.at(x, y, 0, scale, [&] {
        a.oval(3, 0, 16, 5).soft(Ink(0x1E2A40, 0.5), 3);
        for (const double d : {-2.0, 4.0}) a.lines({{d, 0}, {d, -9}}).stroke(Ink(0xC8702A), 3);
        a.blob({{-25, -15}, {-6, -23}, {10, -22}, {14, -13}, {2, -6}, {-10, -9}}, 0.9).solid(thing(Ink(0xFFFFFF), 3));
        a.oval(12, -26, 8, 7.5).solid(thing(Ink(0xFFFFFF), 2));
        a.blob({{-27, -17}, {-6, -21}, {5, -17}, {-7, -11}}, 0.9).solid(thing(Ink(0xA8B4D0), 2));
        a.lines({{18, -28}, {28, -24}, {18, -22}}, 1).solid(thing(amber, 0)), a.oval(14, -28, 1.6, 2).fill(ink);
    });
}

void mineCart(Art& a, double x, double y, double scale) {
    // Turns steps along the track and across it into a place: each step away goes 17 left and 10
    // up. Sleepers run from 3 behind to 13 in front, and the last lies 221 right of the cart and
    // 130 below it, so the track needs far more room than the cart.
    const auto rail = [](double far, double aside) { return Spot{-17 * far - 15 * aside, -10 * far + 8 * aside}; };
    a.at(x, y, 0, scale, [&] {
        for (int k = 3; k > -14; --k) tube(a, {rail(k, -1.7), rail(k, 1.7)}, 7, Ink(0x8A6258));
        for (const double d : {-1.0, 1.0}) tube(a, {rail(3.4, d), rail(-14, d)}, 3.4, steel);
        // The crystals stand at -34, behind the cart's front, which begins at -44 and hides their
        // feet. The tall one comes last to lie over its neighbours.
        crystal(a, -16, -34, 30, Ink(0x58C8F0)), crystal(a, 14, -34, 32, Ink(0xF07AC8)), crystal(a, 0, -34, 38, gold);
        a.lines({{-38, -44}, {38, -44}, {27, -6}, {-27, -6}}, 5).solid(thing(Ink(0x6F6A98), 7));
        a.box(-41, -49, 82, 9, 4).solid(thing(Ink(0x9A94C0), 2));
        for (const double d : {-17.0, 17.0}) a.oval(d, -3, 9, 9).solid(thing(bronze, 3));
    });
}

void cloudTower(Art& a, double x, double y, double scale, Ink roof) {
    a.at(x, y, 0, scale, [&] {
        Iso s(a, 0, -14);
        s.drum(0, 0, 0, 27, 14, Ink(0xD8CCE4));
        s.drum(0, 0, 14, 20, 90, Ink(0xF4EAF0));
        window(a, -8, -70, 13, 22);
        s.drum(0, 0, 104, 25, 11, Ink(0xF0C860), false);
        // The roof ends at 115 + 58 = 173, and with the 14 of the raised base the flagpole starts
        // at -187. The clouds come last because they hide the foot.
        s.cone(0, 0, 115, 27, 58, roof);
        a.lines({{0, -187}, {0, -209}}).stroke(ink, 4.5);
        a.blob({{2, -209}, {16, -206}, {30, -208}, {24, -201}, {2, -196}}, 0.7).solid(thing(gold, 2));
        cloud(a, -30, 4, 0.6, 0.95), cloud(a, 32, 8, 0.66, 0.95), cloud(a, 0, 20, 0.8, 0.95);
    });
}

void islet(Art& a, double x, double y, double scale) {
    a.at(x, y, 0, scale, [&] {
        // Here (x, y) is the middle of the grass, and the rock hangs 42 below it. The grass is
        // drawn over the rock's flat upper edge and is just as wide.
        a.lines({{-44, 0}, {-22, 24}, {-4, 42}, {9, 26}, {22, 29}, {44, 0}}, 5).solid(thing(Ink(0xA88FB8), 7));
        a.oval(0, 0, 44, 16).solid(thing(Ink(0x9CD070)));
        leafTree(a, -9, 2, 35, Ink(0xF59AB8), 5), bush(a, 22, 5, 18, Ink(0x6FBF5A), 4);
    });
}

void balloon(Art& a, double x, double y, double scale, Ink i) {
    const std::vector<Spot> bag{{-16, -33}, {-36, -67}, {0, -100}, {36, -67}, {16, -33}};
    a.at(x, y, 0, scale, [&] {
        // The ropes come first, so that basket and bag cover their ends.
        for (const double d : {-1.0, 1.0}) a.lines({{d * 8, -11}, {d * 19, -39}}).stroke(ink, 2.4);
        a.box(-9, -13, 18, 14, 4).solid(thing(Ink(0xC08A50), 3));
        a.blob(bag, 0.95).solid(thing(i, 8));
        a.blob(bag, 0.95).inside([&] {
            // The stripes are longer than the bag and are cut off by its shape. The outer ones are
            // narrower, 9 against 13, which makes it look round. They also cover the inner half of
            // the outline, so that is stroked again afterwards.
            for (const double d : {-34.0, 0.0, 34.0}) a.oval(d, -59, d == 0 ? 13 : 9, 46).fill(cream.with(0.85));
        });
        a.blob(bag, 0.95).stroke(ink, 2.8);
    });
}
