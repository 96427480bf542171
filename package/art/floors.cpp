// Floors of the battlefields.
#include <algorithm>
#include <cmath>

#include "fields.h"

using namespace colour;

namespace {

// Paints the battlefield floors on a page of 720 by 1280 round `middle`. This helper turns a share
// of the floor's radii and an angle into a point: share 1 is the rim, angle 0 points right, and
// angles grow clockwise since y points down. A floor is built from below: shadow, side, top, then
// stones, cracks and growth held inside the outline, and at last the sign in the middle. Later
// layers hide the rough edges of earlier ones, so their order matters. Random values come from one
// `Dice` per function, so an added draw shifts those after it.
Spot on(double share, double angle) { return {middle.x + rx * share * std::cos(angle),
    middle.y + ry * share * std::sin(angle)}; }

// A star stretched by `ry / rx` to fit the floor. Long and short rays take turns, so `points` must
// be even or two long ones meet at the top.
std::vector<Spot> star(double r, int points, double inner) {
    std::vector<Spot> p;
    for (int k = 0; k < points * 2; ++k) {
        // For `star(120, 8, 0.42)` the radii run 120, 50.4, 86.4, 50.4 and then repeat. The first
        // ray points up.
        const double t = k * M_PI / points - M_PI / 2, q = k % 2 ? r * inner : k % 4 ? r * 0.72 : r;
        p.push_back({middle.x + q * std::cos(t), middle.y + q * std::sin(t) * ry / rx});
    }
    return p;
}

// The start is picked in a rectangle whose corners lie outside the floor's ellipse, so callers use
// this inside the floor's outline.
void cracks(Art& a, Dice& dice, Ink i, int count) {
    for (int k = 0; k < count; ++k) {
        double x = middle.x + dice(-250, 250), y = middle.y + dice(-280, 280);
        std::vector<Spot> line{{x, y}};
        // `x` and `y` walk on from spot to spot, always downwards. Braces evaluate from left to
        // right, so the draw for x comes before the one for y.
        for (int n = 0; n < 4; ++n) line.push_back({x += dice(-18, 18), y += dice(4, 18)});
        a.curve(line).stroke(i, 2.2);
    }
}

// `from` is the inner limit, as a share of the radii. Patches may sit as far out as 1.02, so the
// caller's outline has to cut them.
void creep(Art& a, Dice& dice, Ink i, int count, double from) {  // the land takes the rim back
    for (int k = 0; k < count; ++k) {
        const Spot s = on(dice(from, 1.02), dice(0, 2 * M_PI));
        const double r = dice(10, 34);
        a.oval(s.x, s.y, r, r * 0.6).soft(i, 5);
    }
}

// The joint is stroked along the stone's own edge, so neighbours paint their joints over each
// other and leave no gap between.
void slab(Art& a, const std::vector<Spot>& shape, double round, Ink i, Ink joint, double width) {
    a.lines(shape, round).fill(i), a.lines(shape, round).stroke(joint, width);
}

// Irregular plates: neighbours share their corners.
void plates(double r, const std::function<void(const std::vector<Spot>&)>& draw) {
    // The shift depends on the corner's place alone. Corners that neighbours share are thus moved
    // alike and still meet; a random shift per plate would tear the pattern open.
    const auto bent = [r](double x, double y) {
        const double u = x * 2.7 / r, v = y * 1.8 / r;
        return Spot{x + 0.27 * r * std::sin(u + v), y + 0.24 * r * std::sin(u * 0.7 - v * 1.6)};
    };
    // Hexagons in rows 1.4 `r` apart, odd rows moved by half a width. The side corners lie 0.4675
    // `r` from the middle and the tips 0.935 `r`, which add up to about 1.4, so rows interlock.
    // The pattern covers the whole page with a margin, whatever part is wanted, and the caller
    // cuts it. With `r` = 62 there are 16 rows.
    for (int row = 0; row * r * 1.4 < 1280 + r; ++row)
        for (double x = r * (row % 2 ? -0.866 : -1.732), y = row * r * 1.4; x < 720 + r; x += r * 1.732) {
            std::vector<Spot> plate;
            for (int k = 0; k < 6; ++k)
                plate.push_back(bent(x + r * std::sin(k * M_PI / 3), y - r * 0.935 * std::cos(k * M_PI / 3)));
            draw(plate);
        }
}

void sparkle(Art& a, double x, double y, double r, Ink i) {
    std::vector<Spot> points;
    // Radii `r` and 0.3 `r` by turns give four thin rays, the first one upwards.
    for (int k = 0; k < 8; ++k) {
        const double far = k % 2 ? r * 0.3 : r;
        points.push_back({x + far * std::sin(k * M_PI / 4), y - far * std::cos(k * M_PI / 4)});
    }
    a.lines(points, 1).fill(i);
}

}  // namespace

void court(Art& a) {
    a.oval(middle.x, middle.y + 10, rx + 10, ry + 8).soft(Ink(0x2E3A2A, 0.5), 12);
    a.oval(middle.x, middle.y + 7, rx + 3, ry + 2).fill(Ink(0x7F6C7E));
    a.oval(middle.x, middle.y, rx, ry).fillDown(Ink(0xF0E0C4), Ink(0xD6C2B6));
    Dice dice(8);
    a.oval(middle.x, middle.y, rx, ry).inside([&] {
        // From the outside in: the inner edge of a stone is straight, and the next smaller ring
        // covers it with its rounder outer edge.
        for (int ring = 9; ring > 0; --ring) {
            const double k = ring / 9.0, k0 = (ring - 1) / 9.0;
            // Fewer stones further in keep them of like size: 51 in ring 9, 11 in ring 1.
            const int n = 6 + ring * 5;
            for (int i = 0; i < n; ++i) {
                // The half step per ring keeps the joints of neighbouring rings from starting on
                // one line.
                const double t0 = (i + ring * 0.5) / n * 2 * M_PI, t1 = t0 + 2 * M_PI / n;
                Ink stone = ring == 7 || ring == 4 ? Ink(0xB9A3C2) : Ink(0xDFD0BE);
                stone = mix(stone, dice(0, 1) < 0.5 ? Ink(0xF4E8D2) : Ink(0xB3A3A8), dice(0, 0.4));
                // The middle spot bends the outer edge along the ring. In ring 1 `k0` is 0, so
                // both inner corners fall on the centre and the stone becomes a wedge.
                const std::vector<Spot> shape{on(k, t0), on(k, (t0 + t1) / 2), on(k, t1), on(k0, t1), on(k0, t0)};
                slab(a, shape, 3, stone, Ink(0x7F6C84, 0.75), 2.2);
            }
        }
        cracks(a, dice, Ink(0x6B5A78, 0.7), 14);
        creep(a, dice, Ink(0x7DB45A, 0.85), 42, 0.86);
    });
    // A wide dark line, a clear gold filling and a narrow light line together look like metal set
    // into the stone. The circle round it does the same with two lines.
    a.lines(star(120, 8, 0.42)).stroke(Ink(0x8A6A4A, 0.8), 6);
    a.lines(star(120, 8, 0.42)).fill(Ink(0xF1C96B, 0.4));
    a.lines(star(120, 8, 0.42)).stroke(Ink(0xF6DA8C, 0.9), 2.5);
    a.oval(middle.x, middle.y, 132, 147).stroke(Ink(0x8A6A4A, 0.55), 5);
    a.oval(middle.x, middle.y, 132, 147).stroke(Ink(0xF6DA8C, 0.8), 2);
}

void temple(Art& a) {
    std::vector<Spot> edge;
    // The half step puts corners at 22.5 degrees and so on, so that flat sides face the top and
    // bottom of the page.
    for (int k = 0; k < 8; ++k) edge.push_back(on(1.06, (k + 0.5) * M_PI / 4));
    a.lines(edge, 30).soft(Ink(0x6A3F3A, 0.5), 12, 0, 10);
    a.lines(edge, 30).fill(Ink(0xA8705A));
    // The top is painted 8 higher than the side just filled, which leaves a strip of the side in
    // view below. The save must keep its restore further down.
    cairo_save(a);
    cairo_translate(a, 0, -8);
    a.lines(edge, 30).fillDown(Ink(0xFBE8C0), Ink(0xE8C898));
    Dice dice(21);
    a.lines(edge, 30).inside([&] {
        const double w = 62, h = 52;
        for (int row = -8; row < 9; ++row)
            for (int col = -7; col < 8; ++col) {  // slabs in a slanted bond, turquoise at the crossings
                // Rows are 52 / 1.3 = 40 apart, half the height of a slab, so slanted edges meet.
                // `row % 2` is -1 for negative odd rows, which still counts as true, so the shift
                // works above the middle as well.
                const double x = middle.x + (col + (row % 2 ? 0.5 : 0)) * w, y = middle.y + row * h / 1.3;
                const Ink stone = mix(Ink(0xF2DCB0), dice(0, 1) < 0.5 ? Ink(0xFFF2D4) : Ink(0xD9AC80), dice(0, 0.5));
                const std::vector<Spot> diamond{{x, y - h * 0.77}, {x + w / 2, y}, {x, y + h * 0.77}, {x - w / 2, y}};
                slab(a, diamond, 3, stone, Ink(0xB07F5E, 0.7), 2.2);
                // True in even rows alone: for row 0 at even columns, for row 2 at odd ones.
                // Comparing with 0 keeps this right for negative values.
                if ((row + col * 2) % 4 == 0)
                    a.lines({{x, y - 10}, {x + 11, y}, {x, y + 10}, {x - 11, y}}, 1).fill(Ink(0x5FB8B0, 0.8));
            }
        cracks(a, dice, Ink(0x9A6A4E, 0.7), 12);
        creep(a, dice, Ink(0xEBCB8C, 0.95), 60, 0.84);
    });
    a.lines(edge, 30).stroke(Ink(0xB8805E), 9), a.lines(edge, 30).stroke(Ink(0xF8DCA8), 4.5);
    a.oval(middle.x, middle.y, 126, 140).fill(Ink(0xF8E4BC));
    a.oval(middle.x, middle.y, 126, 140).stroke(Ink(0x5FA8A0, 0.9), 7);
    a.oval(middle.x, middle.y, 113, 126).stroke(Ink(0xB07F5E, 0.6), 2);
    for (int k = 0; k < 12; ++k) {
        const double t = k * M_PI / 6, s = 0.1;
        // A point on the sun's circle, turned from the middle of ray `t`. A ray's foot lies at
        // radius 58, 0.16 radians to either side, and its tip at 104.
        const auto ray = [&](double r, double turn) {
            return Spot{middle.x + r * std::cos(t + turn), middle.y + r * std::sin(t + turn) * ry / rx};
        };
        a.lines({ray(58, -s * 1.6), ray(104, 0), ray(58, s * 1.6)}, 2).fill(Ink(k % 2 ? 0xE09A4A : 0xD9704A, 0.75));
    }
    a.oval(middle.x, middle.y, 48, 53).fill(Ink(0xE8A84A, 0.85));
    a.oval(middle.x, middle.y, 48, 53).stroke(Ink(0xB8703A, 0.8), 3);
    // Ends the lift by 8, so the drifts are placed in page coordinates. They come last to lie over
    // the rim.
    cairo_restore(a);
    // drifts
    for (const auto& [x, y, w] : std::vector<Dot>{{140, 860, 120}, {590, 420, 110}, {560, 900, 90},
        {170, 400, 80}})
        a.oval(x, y, w, w * 0.34).soft(Ink(0xF0D296, 0.95), 16);
}

void basalt(Art& a) {
    a.oval(middle.x, middle.y + 8, rx + 22, ry + 18).soft(Ink(0xFF6A2A, 0.85), 26);
    a.oval(middle.x, middle.y + 6, rx + 8, ry + 6).fill(Ink(0x3A2A4A));
    a.oval(middle.x, middle.y, rx + 2, ry + 2).inside([&] {
        // The fire is a plain sheet under the columns; it is seen where they leave gaps.
        a.box(0, 0, 720, 1280).fill(Ink(0xFF8A2E));
        Dice dice(5);
        // `r` is the full cell of a hexagon flattened to 0.9. With these steps, 57.2 across and
        // 44.6 down, the cells touch, so all space between stones comes from `gap`.
        const double r = 33, w = r * 1.732, h = r * 1.5 * 0.9;
        for (int row = -9; row < 10; ++row)
            for (int col = -7; col < 8; ++col) {
                const double x = middle.x + (col + (row % 2 ? 0.5 : 0)) * w, y = middle.y + row * h;
                // 0 in the middle and 1 on the rim, whatever the direction. It sets the gap: 1
                // inside 0.74, then up to 5.5, and from 0.93 on up to 11, where a column shrinks
                // from 33 to 22.
                const double far = std::hypot((x - middle.x) / rx, (y - middle.y) / ry);
                // the fire shows at the rim only
                const double gap = far > 0.93 ? dice(5, 11) : far > 0.74 ? dice(1.5, 5.5) : 1;
                std::vector<Spot> six;
                for (int k = 0; k < 6; ++k)
                    six.push_back({x + (r - gap) * std::sin(k * M_PI / 3),
                        y - (r - gap) * 0.9 * std::cos(k * M_PI / 3)});
                // Columns darken outwards from 0.35 on. The clamp keeps the share from going
                // negative nearer the middle.
                const Ink stone = mix(mix(Ink(0xD8CEDC), Ink(0x9A8AA8), std::max(0.0, far - 0.35)),
                    dice(0, 1) < 0.5 ? Ink(0xEAE0EA) : Ink(0xA898B4), dice(0, 0.4));
                // The darker copy stays in place while the same corners move up by 2.5 for the
                // top, so a thin lower side shows.
                a.lines(six, 4).fill(darker(stone, 0.45));
                for (Spot& s : six) s.y -= 2.5;
                slab(a, six, 4, stone, far > 0.74 ? Ink(0x5A3F5E, 0.9) : Ink(0x7A6A8A, 0.75), 2);
            }
    });
    a.oval(middle.x, middle.y, 128, 142).stroke(Ink(0xA8405A, 0.5), 9);
    a.oval(middle.x, middle.y, 128, 142).stroke(Ink(0xF0B0A0, 0.7), 2.4);
    // Three flames from one outline; `d` moves them sideways and leans the outer two away from the
    // middle.
    for (const double d : {-1.0, 0.0, 1.0})
        a.blob({{middle.x + d * 34 - 9, middle.y + 62}, {middle.x + d * 52 - 10, middle.y - 10},
            {middle.x + d * 40, middle.y - 92}, {middle.x + d * 52 + 14, middle.y - 8},
            {middle.x + d * 34 + 9, middle.y + 62}}, 0.8).fill(Ink(0xA8405A, 0.5));
}

void frozenLake(Art& a) {
    Dice dice(14);
    // The bays are drawn once and kept, so each call of `shore` gives the same coast at another
    // size. Fresh draws would let the layers cross.
    std::vector<double> bays;
    for (int k = 0; k < 20; ++k) bays.push_back(dice(-0.025, 0.025));
    const auto shore = [&](double share) {
        std::vector<Spot> line;
        for (int k = 0; k < 20; ++k) line.push_back(on(share + bays[size_t(k)], k * M_PI / 10));
        return line;
    };
    a.blob(shore(1.1)).soft(Ink(0x4F68B0, 0.5), 14, 0, 12);
    // The banks reach in to 0.99 of the rim; the ice, painted after them, cuts their inner side
    // along the shore.
    for (int k = 0; k < 70; ++k) {  // banks of snow
        const Spot s = on(dice(0.99, 1.1), dice(0, 2 * M_PI));
        const double r = dice(20, 56);
        a.oval(s.x, s.y + 5, r, r * 0.66).fill(Ink(0x9FB8E6)), a.oval(s.x, s.y, r, r * 0.62).fill(Ink(0xF6FAFF));
    }
    a.blob(shore(1.01)).fill(Ink(0x6F98D0));
    a.blob(shore(0.99)).inside([&] {
        // Moves what follows in this block down by 8, but not the outline that bounds it. The
        // plates start above the page, so no bare strip opens at the top.
        cairo_translate(a, 0, 8);
        plates(62, [&](const std::vector<Spot>& floe) {
            const Ink ice = mix(Ink(0xA8D0E9), dice(0, 1) < 0.5 ? Ink(0xC6E3F2) : Ink(0x86B8E0), dice(0, 0.7));
            slab(a, floe, 3, ice, Ink(0x6F9CCB, 0.75), 3.4), a.lines(floe, 3).stroke(Ink(0xEAF8FF, 0.9), 1.5);
        });
        cracks(a, dice, Ink(0xF4FCFF, 0.8), 12);
        // Slanted bands with a little white in them; the one that starts at 430 is 70 wide, the
        // others 34.
        for (const double x : {120.0, 190.0, 430.0})  // the sky in the ice
            a.lines({{x, 280}, {x + (x > 400 ? 70 : 34), 280}, {x - 130, 1000}, {x - 200, 1000}}).fill(Ink(0xFFFFFF, 0.16));
        creep(a, dice, Ink(0xEEF5FF, 0.95), 40, 0.92);
    });
    // Called twice: a wide dark flake 2.5 lower, then a narrower light one, which makes the lines
    // look raised.
    const auto flake = [&](Ink i, double width, double down) {
        for (int k = 0; k < 6; ++k)
            a.at(middle.x, middle.y + down, k * 60, 1, [&] {
                a.lines({{0, 0}, {0, -112}, {0, 0}}).stroke(i, width);
                // Here a `Spot` holds a height on the arm and the reach of a twig. For -40 and 22
                // the twig runs from (-22, -53.6) through (0, -40) to (22, -53.6), open outwards.
                for (const auto& [y, s] : std::vector<Spot>{{-40, 22}, {-68, 26}, {-94, 15}})
                    a.curve({{-s, y - s * 0.62}, {0, y}, {s, y - s * 0.62}}).stroke(i, width * 0.8);
            });
        a.oval(middle.x, middle.y + down, 132, 147).stroke(i, width * 0.7);
    };
    flake(Ink(0x5F8FC8, 0.5), 8, 2.5), flake(Ink(0xF6FCFF, 0.95), 5, 0);
}

void giantStump(Art& a) {
    // The wave stays between -1 and 1, so a ring strays from its share by 3.5 percent at most. Its
    // whole multiples of `t` make the line close, and since it does not depend on `share`, the
    // rings lie within each other without crossing.
    const auto ring = [](double share, double down = 0) {  // as wood grows: never quite round
        std::vector<Spot> line;
        for (int k = 0; k < 28; ++k) {
            const double t = k * M_PI / 14, wave = std::sin(3 * t + 1) * 0.5 + std::sin(5 * t + 2.3) * 0.5;
            line.push_back(on(share * (1 + 0.035 * wave), t));
            line.back().y += down;
        }
        return line;
    };
    Dice dice(9);
    for (const double side : {-1.0, 1.0})  // firm ground, where both sides walk in
        a.blob({{220, 640 + side * 280}, {500, 640 + side * 280}, {540, 640 + side * 400}, {360, 640 + side * 440},
            {180, 640 + side * 400}}, 0.8).soft(Ink(side < 0 ? 0xA3A970 : 0x6F8F66), 12);
    a.blob(ring(1.12)).soft(Ink(0x14283A, 0.65), 20, 0, 26);
    const Ink bark(0x76604F);
    // The angles leave the top and bottom free, where the ground for walking in lies. The roots
    // start at 0.9, under the trunk painted later, so their inner ends are hidden. `bend` sways
    // the outer part and `far` sets the length.
    for (const double t : {0.08, 0.5, 0.9, 2.2, 2.62, 3.1, 3.6, 5.75}) {  // roots
        const double bend = dice(-0.05, 0.05), far = dice(1.22, 1.34);
        a.blob({on(0.9, t - 0.2), on(1.06, t - 0.13), on(1.15, t - 0.06 + bend), on(far, t - 0.035 - bend),
            on(far + 0.02, t + 0.02 - bend), on(1.16, t + 0.06 + bend), on(1.06, t + 0.13), on(0.9, t + 0.2)})
            .solid({.colour = bark, .shade = 7, .light = 3, .edge = 3});
    }
    // The same ring 20 lower and darker is the side of the stump; the next one covers all but its
    // lower edge.
    a.blob(ring(1.04, 20)).solid({.colour = darker(bark, 0.3), .shade = 0, .light = 0, .edge = 3});
    a.blob(ring(1.04)).solid({.colour = bark, .shade = 0, .light = 4, .edge = 3});
    a.blob(ring(0.975)).inside([&] {
        a.box(0, 300, 720, 680).fillDown(Ink(0xF0E4BE), Ink(0xD2C6A0));
        // Clear layers from large to small pile up towards the middle. Every third ring is darker
        // in filling and line.
        for (int k = 21; k > 0; --k) {
            const double share = k / 22.0;
            a.blob(ring(share)).fill(k % 3 ? Ink(0xF2E6C2, 0.35) : Ink(0xC0AC84, 0.38));
            a.blob(ring(share)).stroke(Ink(0x8F7858, k % 3 ? 0.3 : 0.55), dice(1.4, 2.6));
        }
        // A split is a wedge with its tip at `from`; it opens to a share of 1.05, beyond the cut
        // at 0.975, so it always reaches the edge.
        for (const double t : {0.4, 1.3, 2.5, 3.7, 5.0, 5.7}) {  // split as it dried
            const double from = dice(0.5, 0.66);
            a.lines({on(from, t), on(1.05, t - 0.022), on(1.05, t + 0.022)}).fill(Ink(0x6A5444, 0.8));
        }
        cracks(a, dice, Ink(0x7A6450, 0.6), 9);
        creep(a, dice, Ink(0x86AE62, 0.9), 40, 0.9);
    });
    a.blob(ring(0.975)).stroke(Ink(0x4F3F3A, 0.8), 2.6);
    const Ink stain(0x6F55A8, 0.5);
    a.oval(middle.x, middle.y, 132, 147).stroke(stain, 6), a.oval(middle.x, middle.y, 118, 132).stroke(stain, 2);
    a.at(middle.x, middle.y, 0, 1, [&] {
        cairo_new_path(a);
        // A crescent open to the right: the big arc goes round by the left, the smaller one comes
        // back against it. They end near (49, 53) and (51, 53), so closing the path adds a short
        // line. The new path before keeps earlier points out of it.
        cairo_arc(a, -8, 0, 78, 0.75, 2 * M_PI - 0.75);
        cairo_arc_negative(a, 24, 0, 60, 2 * M_PI - 1.1, 1.1);
        cairo_close_path(a);
        a.fill(stain);
        sparkle(a, 40, -6, 24, stain), sparkle(a, 78, -48, 11, stain), sparkle(a, 74, 46, 11, stain);
    });
}

void pier(Art& a) {
    Dice dice(33);
    const std::vector<Spot> beach{{-60, 1090}, {60, 1064}, {190, 1086}, {360, 1110}, {530, 1088}, {650, 1060}, {780, 1092}};
    // The beach runs from left to right, so the two upper corners are added right one first, to go
    // round without crossing.
    std::vector<Spot> sea = beach;
    sea.push_back({780, 150}), sea.push_back({-60, 150});
    a.blob(sea, 0.5).stroke(Ink(0xD8A870, 0.8), 30);
    a.blob(sea, 0.5).inside([&] {
        a.box(0, 150, 720, 970).fillDown(Ink(0x2F9CC4), Ink(0x58CCD4));
        for (int k = 0; k < 16; ++k)
            a.oval(dice(0, 720), dice(240, 1100), dice(40, 110), dice(16, 40)).soft(Ink(0x9AF0E4, 0.4), 14);
        for (int k = 0; k < 90; ++k) wave(a, dice(0, 720), dice(250, 1050), dice(8, 15));
        // The beach line is used again, so the foam follows the edge of the water.
        a.curve(beach).stroke(Ink(0xFFFFFF, 0.85), 16), a.curve(beach).stroke(Ink(0xA8F0E8, 0.6), 34);
    });
    const Ink joint(0x8F7F90);
    a.box(-4, 200, 728, 42).fillDown(joint, Ink(0x5F5880));  // the quay
    for (double x = 0; x < 720; x += 48) a.lines({{x, 208}, {x, 240}}).stroke(Ink(0x4F4870, 0.6), 2.4);
    // The plates would fill the page; this box keeps them on the quay.
    a.box(0, 0, 720, 204).inside([&] {
        plates(32, [&](const std::vector<Spot>& flag) {
            slab(a, flag, 5, mix(Ink(0xDCCCBE), Ink(0xBBAAB4), dice(0, 1)), joint, 3);
        });
    });

    // Mirrored about x = 360: 150 pairs with 570 and 64 with 656. It goes clockwise from the upper
    // left: narrow, wide for the fight, narrow again.
    const std::vector<Spot> edge{{150, 202}, {570, 202}, {570, 288}, {604, 304}, {656, 356}, {656, 924}, {604, 976}, {570, 992},
        {570, 1140}, {150, 1140}, {150, 992}, {116, 976}, {64, 924}, {64, 356}, {116, 304}, {150, 288}};
    const Ink beam(0x8A6248);
    a.lines(edge, 8).soft(Ink(0x0F3F70, 0.6), 12, 10, 30);
    // The piles come before the deck, which hides their tops. The white oval is the foam where
    // they enter the water.
    for (const auto& [x, y] : std::vector<Spot>{{76, 940}, {118, 990}, {158, 1030}, {602, 990}, {644, 940}, {562, 1030}}) {
        a.oval(x, y + 40, 24, 9).fill(Ink(0xFFFFFF, 0.75));
        a.box(x - 10, y - 20, 20, 60, 6).solid({.colour = beam, .shade = 5, .light = 2, .edge = 2.6});
    }
    // The deck's thickness: the same outline 16 lower, mostly covered by the planks.
    a.at(0, 16, 0, 1, [&] { a.lines(edge, 8).solid({.colour = beam, .shade = 0, .light = 0, .edge = 3}); });
    a.lines(edge, 8).inside([&] {
        a.box(0, 0, 720, 1280).fill(Ink(0x94704F));
        // Boards are 28 high in rows of 31, so 3 of the dark ground shows as a joint. The first
        // row starts above the deck and is cut.
        for (double y = 177; y < 1140; y += 31)
            for (double x = dice(-160, 0), w; x < 720; x += w) {
                // The width is drawn in the body but also moves the loop on, so it must be set
                // before anything uses it, and stay above 0. The random start left of the page
                // keeps the ends of boards in different places.
                w = dice(150, 290);
                const Ink plank = mix(Ink(0xEDD8AE), dice(0, 1) < 0.5 ? Ink(0xFBEBCB) : Ink(0xD2B48C), dice(0, 0.65));
                a.box(x + 1.5, y + 1.5, w - 3, 28, 3).fillDown(lighter(plank, 0.15), plank);
                for (int k = 0; k < 3; ++k) {
                    // A grain line is at most 60 long and starts no later than 70 before the end,
                    // so it stays on its board.
                    const double gx = x + dice(10, w - 70), gy = y + dice(6, 25);
                    a.curve({{gx, gy}, {gx + 26, gy + dice(-2, 2)}, {gx + dice(40, 60), gy}}).stroke(Ink(0xB08E68, 0.5), 1.5);
                }
                for (const double nail : {x + 8, x + w - 8}) a.oval(nail, y + 15, 2, 2).fill(Ink(0x7A5640, 0.7));
            }
    });
    a.lines(edge, 8).stroke(Ink(0x5F4238), 3);
    // The kerb and the sand below come after the deck and cover the seams at both its ends.
    a.box(-4, 196, 728, 13, 3).solid({.colour = Ink(0xE8DACC), .shade = 2, .light = 1, .edge = 2.6});
    a.blob({{120, 1150}, {190, 1126}, {280, 1140}, {370, 1122}, {470, 1139}, {550, 1124}, {610, 1152}, {560, 1190},
        {360, 1200}, {160, 1190}}).soft(Ink(0xE4C088), 4);  // sand

    const Ink paint(0x3F86B0, 0.62);
    a.at(middle.x, middle.y, 0, 1, [&] {  // an anchor
        a.oval(0, 0, 128, 142).stroke(Ink(0xFFF8E4, 0.7), 17), a.oval(0, 0, 128, 142).stroke(paint, 9);
        a.oval(0, -76, 13, 13).stroke(paint, 8);
        a.lines({{0, -62}, {0, 82}}).stroke(paint, 15), a.lines({{-36, -38}, {36, -38}}).stroke(paint, 12);
        a.curve({{-78, 26}, {-52, 70}, {0, 86}, {52, 70}, {78, 26}}).stroke(paint, 15);
        for (const double d : {-1.0, 1.0}) a.lines({{d * 86, 2}, {d * 98, 44}, {d * 56, 34}}, 3).fill(paint);
    });
}

void brilliant(Art& a) {
    // Counts round the gem in eighths of a turn, with 0 at 22.5 degrees; halves fall between the
    // main corners.
    const auto corner = [](double share, double eighths) { return on(share, (eighths + 0.5) * M_PI / 4); };
    std::vector<Spot> girdle, table;
    for (int k = 0; k < 16; ++k) girdle.push_back(corner(1.03, k / 2.0));
    for (int k = 0; k < 8; ++k) table.push_back(corner(0.46, k));
    a.lines(girdle, 4).soft(Ink(0xE07AF0, 0.75), 30);
    a.at(0, 20, 0, 1, [&] { a.lines(girdle, 4).solid({.colour = Ink(0x7A5AC8), .shade = 0, .light = 0, .edge = 3}); });
    // One face of the gem. `turn` is its direction in eighths and sets both hue and light; `shine`
    // is how strongly the light acts.
    const auto facet = [&](const std::vector<Spot>& shape, double turn, double shine) {
        const Ink tints[] = {0xC9C2F2, 0xE6C4EE, 0xF4CFE2, 0xD4D0F6, 0xBEDDF4, 0xC4EAEC};
        // Eight eighths times 0.75 make six tints, once round. Adding 12 keeps the value above 0.
        // A turn of 5.5 gives 4.125: tint 4 with an eighth of tint 5. After the last tint, the
        // remainder leads back to the first.
        const double place = std::fmod(turn * 0.75 + 12, 6);
        const Ink hue = mix(tints[int(place)], tints[(int(place) + 1) % 6], place - int(place));
        // Its sign picks white or violet, its size how much is mixed in: at `shine` 0.5, half at
        // most.
        const double lit = shine * std::cos((turn - 4.8) * M_PI / 4);  // from the upper left
        slab(a, shape, 1, mix(hue, lit > 0 ? Ink(0xFFFFFF) : Ink(0x9C8CDC), std::abs(lit)), Ink(0x8F7CCB, 0.7), 3);
        a.lines(shape, 1).stroke(Ink(0xFFFFFF, 0.75), 1.4);
    };
    // Each eighth is four faces round the point `star`: two at the rim, a kite on the main corner
    // and a triangle at the table. They share their corners exactly; the kite takes its other side
    // from the `star` before, at k - 0.5.
    for (int k = 0; k < 8; ++k) {
        const Spot star = corner(0.73, k + 0.5);
        facet({star, corner(1.03, k), corner(1.03, k + 0.5)}, k + 0.25, 0.42);
        facet({star, corner(1.03, k + 0.5), corner(1.03, k + 1)}, k + 0.75, 0.3);
        facet({corner(0.46, k), corner(0.73, k - 0.5), corner(1.03, k), star}, k, 0.5);
        facet({corner(0.46, k), star, corner(0.46, k + 1)}, k + 0.5, 0.35);
    }
    a.lines(table, 2).fillDown(Ink(0xF6ECFC), Ink(0xD8CDF2));
    a.lines(table, 2).inside([&] {
        // Kites meet in the middle and reach the corners of the table, in two tints by turns.
        for (int k = 0; k < 8; ++k)  // the lower half shines through
            a.lines({middle, corner(0.22, k - 0.5), corner(0.46, k), corner(0.22, k + 0.5)}, 1)
                .fill(k % 2 ? Ink(0xF2C2E4, 0.55) : Ink(0xBCD9F6, 0.6));
        a.lines({{250, 480}, {300, 480}, {400, 800}, {330, 800}}).fill(Ink(0xFFFFFF, 0.4));
    });
    a.lines(table, 2).stroke(Ink(0x8F7CCB, 0.8), 5), a.lines(table, 2).stroke(Ink(0xFFFFFF, 0.95), 2.4);
    a.lines(girdle, 4).stroke(Ink(0x6A50B0), 3.4);
    for (const auto& [x, y, r] : std::vector<Dot>{{146, 402, 30}, {182, 440, 12}, {640, 770, 24}, {478, 326, 16}, {244, 952, 18}})
        sparkle(a, x, y, r, Ink(0xFFFFFF, 0.95));
}

void terrace(Art& a) {
    Dice dice(3);
    // From top to bottom, so nearer clouds cover those behind.
    for (double y = -20; y < 1330; y += 25) cloud(a, dice(0, 720), y, dice(0.5, 1.2), dice(-0.9, -0.2));  // far below
    a.box(126, -10, 468, 1300).soft(Ink(0x3A4AA0, 0.45), 12, 10, 14);
    a.box(126, -10, 468, 1300).inside([&] {  // the bridge
        plates(36, [&](const std::vector<Spot>& flag) {
            slab(a, flag, 4, mix(Ink(0xF8EEEA), Ink(0xDCD2EC), dice(0, 1)), Ink(0xB4A6D0), 2.4);
        });
    });
    a.box(300, -10, 120, 1300).fill(Ink(0x8FB8EA, 0.75));
    for (const double x : {306.0, 414.0}) a.lines({{x, -10}, {x, 1290}}).stroke(Ink(0xF8DC98), 3);
    for (const double x : {129.0, 591.0})
        for (double y = -20; y < 1300; y += 58) {
            // Posts of 60 stand every 58, so they overlap by 2 and form an unbroken rail; the gold
            // knob then sits on its own post.
            a.box(x - 8, y, 16, 60).solid({.colour = Ink(0xEADFF0), .shade = 3, .light = 2, .edge = 2.4});
            a.oval(x, y + 4, 12, 10).solid({.colour = gold, .shade = 3, .light = 2, .edge = 2.4});
        }

    // The rim of a flower: the radius swings between `share` * (1 - `depth`) and `share`, and the
    // absolute value makes sharp notches. With 1.06 and 0.05 it runs from 1.007 to 1.06. Eight
    // spots per petal keep the curve even.
    const auto flower = [](double share, int petals, double depth, double turn = 0) {
        std::vector<Spot> line;
        for (int k = 0; k < petals * 8; ++k) {
            const double t = k * M_PI / (petals * 4);
            line.push_back(on(share * (1 - depth + depth * std::abs(std::sin((t + turn) * petals / 2))), t));
        }
        return line;
    };
    const std::vector<Spot> edge = flower(1.06, 12, 0.05), inner = flower(1.02, 12, 0.05);
    a.lines(edge).soft(Ink(0x3A4AA0, 0.5), 16, 0, 34);
    // From the lowest layer up, so each leaves the lower edge of the one before in view.
    for (const auto& [down, i] : std::vector<std::pair<double, Ink>>{{30, 0x9A8FC8}, {12, 0xC9BEE0}, {0, gold}})
        a.at(0, down, 0, 1, [&] { a.lines(edge).solid({.colour = i, .shade = 0, .light = 3, .edge = 3}); });
    a.lines(inner).inside([&] {
        const Ink joint(0xA898C4, 0.6), gilt(0xD8B06A, 0.7);
        // A ring of tiles. The middle spots on both long edges let a tile follow the circle. An
        // even `count` is needed, or two tiles of one colour meet where the ring closes.
        const auto circle = [&](double from, double to, int count, Ink one, Ink other) {
            for (int k = 0; k < count; ++k) {
                const double t0 = k * 2 * M_PI / count, t1 = t0 + 2 * M_PI / count, t = (t0 + t1) / 2;
                slab(a, {on(from, t0), on(to, t0), on(to, t), on(to, t1), on(from, t1), on(from, t)}, 2,
                    mix(k % 2 ? one : other, Ink(0xFFFFFF), dice(0, 0.3)), joint, 2);
            }
        };
        // This ring goes out to 1.05, past the inner flower's 1.02, so that the outline cuts the
        // tiles and no gap is left.
        circle(0.86, 1.05, 48, Ink(0xF6E9DC), Ink(0xEADCE6));
        circle(0.8, 0.86, 72, Ink(0x9CC4EA), Ink(0xB8D8F2));
        circle(0.45, 0.8, 24, Ink(0xF8EDDE), Ink(0xF1E2E2));
        for (int k = 0; k < 12; ++k) {
            const double t = (k + 0.5) * M_PI / 6;
            // The petals stay between 0.47 and 0.78, within the pale ring from 0.45 to 0.8.
            const std::vector<Spot> petal{on(0.47, t), on(0.62, t - 0.17), on(0.78, t), on(0.62, t + 0.17)};
            a.blob(petal, 0.8).fill(Ink(0xA9CDEE, 0.75)), a.blob(petal, 0.8).stroke(gilt, 2.4);
        }
        cracks(a, dice, joint, 6);
        a.oval(middle.x, middle.y, 132, 147).fill(Ink(0xFBF1E0));
        a.oval(middle.x, middle.y, 132, 147).stroke(Ink(0xC8963F, 0.8), 7);
        a.oval(middle.x, middle.y, 132, 147).stroke(Ink(0xFFE3A0), 3);
        slab(a, flower(0.37, 8, 0.5), 0, Ink(0xB4D4F0), gilt, 3);
        // A petal of eight is pi / 4 wide, so a turn of pi / 8 sets these between the larger ones
        // below.
        slab(a, flower(0.24, 8, 0.5, M_PI / 8), 0, Ink(0xFFF6E6), gilt, 2.4);
        a.oval(middle.x, middle.y, 22, 24).fill(Ink(0xF6CE74));
    });
}
