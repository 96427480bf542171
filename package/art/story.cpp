// The opening comic: five pages, and what is laid on them. New page or picture: a function, and its name in storyPage or
// storyPictures.
#include <array>
#include <cmath>

#include "kit.h"
#include "nature.h"
#include "town.h"

using namespace colour;

namespace {

// The size of a page. The helpers below paint to it, so the pages are created with the same 720 x
// 1280.
const double W = 720, H = 1280;

void house(Art& a, const char* name, double x, double foot, double scale) {
    const Art& p = town()[name];
    a.picture(p, x - p.width() * scale / 2, foot - p.height() * scale, scale);
}

void hero(Art& a, int id, double x, double foot, double scale, bool left = false) {
    const Art half = halfPicture(figure(id));
    // The origin goes to the feet before the scale is applied. A negative x scale then mirrors the
    // figure about its own middle, and it stays at x; without the restore, later drawing would be
    // moved and mirrored too.
    cairo_save(a);
    cairo_translate(a, x, foot);
    cairo_scale(a, left ? -scale : scale, scale);
    a.picture(half, -half.width() / 2.0, -half.height());
    cairo_restore(a);
}

void halo(Art& a, double x, double y, double r, Ink i) { a.oval(x, y, r, r).fillRound(x, y, r, i, i.with(0)); }

void peaks(Art& a, double foot, double height, Ink top, Ink bottom, unsigned seed) {
    Dice dice(seed);
    std::vector<Spot> line{{-40, foot + 400}, {-40, foot - height * 0.4}};
    // A point every 74: odd ones are summits at 0.7 to 1 of the height, even ones valleys at 0.2
    // to 0.45. With foot 880 and height 330, summits lie between y 550 and 649, valleys between
    // 731.5 and 814. The shape goes on 400 below foot, where a hill painted later has to cover it.
    for (double x = 0; x < W + 40; x += 74)
        line.push_back({x + dice(-14, 14), foot - height * (int(x / 74) % 2 ? dice(0.7, 1) : dice(0.2, 0.45))});
    line.push_back({W + 40, foot - height * 0.4}), line.push_back({W + 40, foot + 400});
    a.lines(line, 8).fillDown(top, bottom);
}

void hill(Art& a, double left, double middle, double right, const Soil& soil, unsigned seed) {
    // Three heights make the ridge; the points between them lie 12 and 10 above the mean, so the
    // slopes bulge. For 960, 900, 950 they are at 918 and 915. The sides end 60 outside the page,
    // so their bends stay out of sight.
    const std::vector<Spot> edge{{-60, left}, {180, (left + middle) / 2 - 12}, {360, middle},
        {560, (middle + right) / 2 - 10}, {W + 60, right}, {W + 60, H + 200}, {-60, H + 200}};
    a.blob(edge, 0.8).soft(Ink(0x1E1440, 0.4), 10, 0, -4);
    a.blob(edge, 0.8).inside([&] { land(a, std::min({left, middle, right}) - 30, H, soil, seed); });
}

void stars(Art& a, double bottom, unsigned seed) {
    Dice dice(seed);
    for (int k = 0; k < 110; ++k) {
        const double x = dice(0, W), y = dice(0, bottom), r = dice(0.8, 2.6);
        if (r > 2.2) halo(a, x, y, 12, Ink(0xE8E4FF, 0.5));
        a.oval(x, y, r, r).fill(Ink(0xFFFBE8, 1 - y / bottom * 0.6));
    }
}

void flame(Art& a, double x, double y, double s) {
    halo(a, x, y - s * 0.5, s * 1.3, Ink(0xFFA03C, 0.5));
    a.blob({{x - s * 0.34, y}, {x - s * 0.4, y - s * 0.42}, {x - s * 0.14, y - s * 0.62}, {x - s * 0.04, y - s * 1.15},
        {x + s * 0.2, y - s * 0.66}, {x + s * 0.4, y - s * 0.34}, {x + s * 0.32, y}}, 0.9)
        .solid({.colour = Ink(0xFF7A2E), .shade = 4, .light = 2, .edge = 2.6});
    a.blob({{x - s * 0.17, y - 2}, {x - s * 0.16, y - s * 0.3}, {x + s * 0.02, y - s * 0.66}, {x + s * 0.2,
        y - s * 0.28},
        {x + s * 0.15, y - 2}}, 0.9).fillDown(Ink(0xFFF6B0), Ink(0xFFC23C));
}

void smoke(Art& a, double x, double y, double s, unsigned seed) {
    Dice dice(seed);
    for (int k = 0; k < 9; ++k) {
        // The puffs grow from 0.35 to 1.07 of s while they rise by 0.42 s a step, drift to the
        // right and thin out from 0.42 to 0.14 opacity.
        const double r = s * (0.35 + k * 0.09);
        a.oval(x + dice(-0.3, 0.3) * s + k * s * 0.12, y - k * s * 0.42, r, r * 0.85).soft(Ink(0x3A2A4E,
            0.42 - k * 0.035), 9);
    }
}

// Darkens what is painted already, so things that should shine, such as lit houses, come after it.
void dusk(Art& a, double from, double depth) {  // over the land, deepest at the lower edge
    a.box(0, from, W, H - from).fillDown(Ink(0x2B1B4D, 0), Ink(0x2B1B4D, depth));
}

// A dragon before the light, seen from below; wings of three fingers.
void flyingDragon(Art& a, double x, double y, double s, Ink top, Ink bottom) {
    // The body is written in units about (x, y) and at() scales them, so a change of s keeps the
    // shape. At 1.02 the wing tips reach 343 to both sides, which just fits a page with x at 360.
    const auto at = [&](double px, double py) { return Spot{x + px * s, y + py * s}; };
    for (const double d : {-1.0, 1.0}) {
        const std::vector<Spot> wing{at(d * 16, -6), at(d * 70, -92), at(d * 128, -118), at(d * 246, -96), at(d * 336,
            -18),
            at(d * 276, -20), at(d * 238, 34), at(d * 196, 4), at(d * 146, 62), at(d * 112, 18), at(d * 56, 62),
                at(d * 14, 30)};
        a.lines(wing, 3).fillDown(top, bottom);
        // The three fingers end on points of the wing's lower edge, which are written out again
        // here; they must move together with the outline above. The middle point lies 8 above the
        // straight line, so the finger bows.
        for (const auto& [ex, ey] : std::vector<Spot>{{276, -20}, {196, 4}, {112, 18}})
            a.curve({at(d * 128, -116), at(d * (128 + ex) / 2, (ey - 120) / 2 - 6), at(d * ex,
                ey)}).stroke(lighter(top, 0.14), 2.4);
    }
    a.blob({at(0, -92), at(20, -66), at(26, 0), at(16, 64), at(26, 128), at(4, 186), at(34, 240), at(-8, 200), at(-16,
        128),
        at(-20, 60), at(-26, 0), at(-20, -66)}, 0.9).fillDown(top, bottom);
    a.blob({at(0, -158), at(17, -128), at(22, -96), at(0, -80), at(-22, -96), at(-17, -128)}, 0.9).fill(top);
    for (const double d : {-1.0, 1.0}) {
        a.lines({at(d * 12, -104), at(d * 34, -78), at(d * 22, -92)}, 1).fill(top);
        halo(a, at(d * 9, -124).x, at(d * 9, -124).y, 15 * s, Ink(0xFF8A3A, 0.9));
        a.oval(at(d * 9, -124).x, at(d * 9, -124).y, 3.4 * s, 4.6 * s).fill(Ink(0xFFF0A0));
    }
}

Art sleep() {  // of the kingdom
    Art a(720, 1280);
    a.box(0, 0, W, H).fillDown(Ink(0x1D1650), Ink(0x7A62B8));
    stars(a, 760, 3);
    halo(a, 566, 152, 230, Ink(0xFFF2C8, 0.5));
    a.oval(566, 152, 62, 62).fillDown(Ink(0xFFFCEA), Ink(0xFFE9B0));
    for (const auto& [x, y, r] : std::vector<Dot>{{548, 136, 12}, {588, 166, 9}, {572, 186, 6}}) a.oval(x, y, r,
        r * 0.9).fill(Ink(0xE8CF98, 0.7));
    // From here the land is stacked from far to near: a later hill covers the lower part of the
    // one before.
    peaks(a, 880, 330, Ink(0x4A3F8E), Ink(0x6A5CB0), 5), peaks(a, 960, 200, Ink(0x3A3277), Ink(0x4A4190), 8);
    hill(a, 960, 900, 950, grass, 4);
    house(a, "tower", 604, 1010, 1.1), house(a, "gate", 132, 1020, 1.05);
    hill(a, 1090, 1060, 1040, grass, 9);
    house(a, "tavern", 606, 1180, 1.1), house(a, "lodge", 380, 1136, 0.95), house(a, "market", 140, 1200, 1.05);
    for (int k = 0; k < 9; ++k) bush(a, 10 + k * 88, 1290 - k % 2 * 14, 120, Ink(0x4A9E5C), unsigned(k + 1));
    dusk(a, 820, 0.64);
    dusk(a, 560, 0.3);
    // Lights for the five houses above, placed by hand: the tavern at x 606 has its glow at 604.
    // Move a house and its light must follow. They come after dusk so that it does not dim them.
    for (const auto& [x, y, r] : std::vector<Dot>{{604, 1120, 88}, {382, 1086, 70}, {142, 1136, 84}, {604, 800, 60},
        {132, 876, 80}})
        halo(a, x, y, r, Ink(0xFFC45A, 0.42));
    return a;
}

Art shadow() {  // something large passes before the sunset
    Art a(720, 1280);
    a.box(0, 0, W, H).fillDown(Ink(0x3A1F5E), Ink(0xFF9A4A));
    halo(a, 360, 560, 520, Ink(0xFFD27A, 0.9));
    a.oval(360, 560, 150, 150).fillDown(Ink(0xFFF3C0), Ink(0xFFB84A));
    for (const auto& [x, y, w] : std::vector<Dot>{{110, 150, 210}, {600, 110, 240}, {660, 300, 170}, {70, 380, 190},
        {380, 690, 330}})
        a.oval(x, y, w, w * 0.1).soft(Ink(0xFFC48A, 0.5), 9);
    peaks(a, 820, 220, Ink(0x7A3A6A), Ink(0x5A2F62), 12);
    flyingDragon(a, 360, 420, 1.02, Ink(0x2A1238), Ink(0x4A1A40));
    hill(a, 850, 800, 860, ash, 6);
    // x is the seed as well, so moving a tree sideways may also change its shape.
    for (const auto& [x, y, s] : std::vector<Dot>{{70, 900, 78}, {172, 868, 60}, {640, 890, 84}, {548, 850,
        56}}) deadTree(a, x, y, s, Ink(0x5A4766), unsigned(x));
    house(a, "gate", 330, 940, 0.8), house(a, "lodge", 500, 960, 0.75), house(a, "tavern", 150, 1010, 0.85);
    hill(a, 1080, 1040, 1100, ash, 11);
    for (const auto& [x, y, s] : std::vector<Dot>{{60, 1180, 130}, {664, 1200, 140}, {250, 1250, 110}, {470, 1262,
        120}}) deadTree(a, x, y, s, Ink(0x4A3A5A), unsigned(x));
    dusk(a, 780, 0.62);
    return a;
}

Art fire() {  // the village burns
    Art a(720, 1280);
    a.box(0, 0, W, H).fillDown(Ink(0x2A1640), Ink(0xE8602E));
    halo(a, 360, 760, 620, Ink(0xFFB04A, 0.75));
    peaks(a, 700, 200, Ink(0x5A2A55), Ink(0x7A3550), 21);
    hill(a, 760, 730, 770, ash, 14);
    house(a, "gate", 590, 900, 1.05);
    smoke(a, 590, 640, 90, 4);
    house(a, "tavern", 170, 930, 1.15), house(a, "guild", 372, 850, 0.9);
    smoke(a, 160, 720, 100, 2), smoke(a, 372, 650, 76, 9);
    for (const auto& [x, y, s] : std::vector<Dot>{{120, 770, 84}, {206, 800, 66}, {372, 700, 74}, {420, 760, 52},
        {560, 690, 80},
             {628, 760, 62}, {248, 930, 46}, {80, 936, 54}, {480, 900, 42}, {668, 914, 56}}) flame(a, x, y, s);
    hill(a, 1010, 1060, 1000, ash, 7);
    house(a, "market", 560, 1150, 1.05);
    for (const auto& [x, y, s] : std::vector<Dot>{{520, 1010, 74}, {606, 1040, 56}, {690, 1160, 50}, {440, 1166,
        44}}) flame(a, x, y, s);
    Dice dice(7);
    for (int k = 0; k < 90; ++k) {  // sparks
        const double x = dice(0, W), y = dice(200, 1200), r = dice(1.5, 4);
        a.oval(x, y, r, r).fill(Ink(dice(0, 1) < 0.5 ? 0xFFD25E : 0xFF8A3C, 0.85));
    }
    dusk(a, 900, 0.5);
    return a;
}

Art gathering() {  // from everywhere they come
    Art a(720, 1280);
    a.box(0, 0, W, H).fillDown(Ink(0x3F9CE8), Ink(0xFFE7BE));
    halo(a, 360, 560, 520, Ink(0xFFF8DC, 1));
    for (int k = 0; k < 18; ++k) {
        const double t = k * M_PI / 9, u = t + 0.17;
        a.lines({{360, 560}, {360 + 1100 * std::cos(t), 560 + 1100 * std::sin(t)}, {360 + 1100 * std::cos(u),
            560 + 1100 * std::sin(u)}})
            .fill(Ink(0xFFF6DC, 0.26));
    }
    cloud(a, 110, 330, 1, 0.9), cloud(a, 610, 390, 1.1, 0.9);
    peaks(a, 800, 210, Ink(0x8FAEEB), Ink(0xC8D6F4), 2);
    hill(a, 800, 740, 810, grass, 8);
    const auto row = [&](std::vector<std::array<double, 4>> all) {
        // The id travels as a double beside the other numbers and comes back whole, as small
        // integers are exact. Figures right of x 400 are mirrored, so the two sides face opposite
        // ways.
        for (const auto& [id, x, foot, scale] : all) hero(a, int(id), x, foot, scale, x > 400);
    };
    row({{1008, 96, 900, 0.66}, {1026, 250, 880, 0.68}, {1020, 480, 880, 0.64}, {1023, 636, 900, 0.68}});
    for (int k = 0; k < 8; ++k) bush(a, 20 + k * 98, 925 - std::abs(k - 3.5) * 2, 96, Ink(0x6DB84F), unsigned(k + 4));
    row({{1001, 130, 1096, 0.88}, {1018, 598, 1096, 0.88}, {1002, 366, 1140, 1.06}});
    for (int k = 0; k < 8; ++k) bush(a, 0 + k * 104, 1176 - std::abs(k - 3.5) * 8, 130,
        Ink(k % 2 ? 0x69B552 : 0x5AA54C), unsigned(k + 9));
    hill(a, 1150, 1190, 1150, grass, 3);
    for (int k = 0; k < 14; ++k) flowers(a, 30 + k * 51, 1200 + k * 37 % 60, k % 2 ? Ink(0xFFFFFF) : Ink(0xFFD04F),
        unsigned(k + 2));
    return a;
}

Art dawn() {  // the road lies open
    Art a(720, 1280);
    a.box(0, 0, W, H).fillDown(Ink(0x5AA8E8), Ink(0xFFDCA0));
    halo(a, 360, 520, 480, Ink(0xFFF4C8, 1));
    a.oval(360, 520, 84, 84).fill(Ink(0xFFFCEB));
    cloud(a, 150, 190, 1.2, 0.95), cloud(a, 580, 130, 1, 0.9), cloud(a, 640, 350, 0.8, 0.85);
    peaks(a, 640, 190, Ink(0x8FAEEB), Ink(0xD3E0F7), 15);
    hill(a, 650, 600, 650, grass, 2);
    house(a, "gate", 360, 650, 0.62), house(a, "tower", 226, 640, 0.5), house(a, "guild", 500, 646, 0.5);
    // the road widens towards the one who sets out
    const auto way = [&](double grow, Ink i) {
        std::vector<Spot> left, right;
        // The limit lies a little over 1 because twenty steps of 0.05 may add up to slightly more
        // than 1, and the road would then stop short of the lower edge.
        for (double t = 0; t <= 1.001; t += 0.05) {
            const double y = 640 + 660 * t, x = 360 + 120 * std::sin(t * 5.2) * t,
                w = 12 + 190 * t * t + grow * (0.2 + t);
            left.push_back({x - w, y}), right.push_back({x + w, y});
        }
        // Down the left side, then up the right one backwards; in forward order the outline would
        // cross itself.
        left.insert(left.end(), right.rbegin(), right.rend());
        a.blob(left, 0.7).fill(i);
    };
    // From the widest to the narrowest, so that a later strip covers the middle of the one before.
    // At the far end, -14 still leaves a half width of 12 - 2.8 = 9.2.
    way(16, Ink(0x4F7F3F, 0.55)), way(8, Ink(0xB98B5E)), way(0, Ink(0xF0D6A4)), way(-14, Ink(0xFBE8C0, 0.8));
    Dice dice(6);
    std::vector<Thing> things;
    for (int k = 0; k < 60; ++k) {
        // The middle of the road is computed as in way(), and the two formulas must agree. With
        // the dice at 0 a plant still stands 36 + 230 * t * t from it, while the widest strip
        // reaches 15.2 + 16 * t + 190 * t * t; at t = 0.2 that is 45.2 against 26, so the road
        // stays free of trunks.
        const double t = dice(0.04, 1), y = 640 + 660 * t, off = (36 + 230 * t * t + dice(0,
            300) * (0.4 + t)) * (k % 2 ? 1 : -1),
                     x = 360 + 120 * std::sin(t * 5.2) * t + off, s = 24 + 74 * t;
        const unsigned seed = unsigned(k + 1);
        // The drawing is put off until drawInOrder, when the loop is over, so its values are
        // captured by copy; the page outlives the list and goes by reference.
        if (k % 3 == 0) things.push_back({y, [&a, x, y, s, seed] { leafTree(a, x, y, s,
            Ink(seed % 2 ? 0x5FB04F : 0xF7A8BE), seed); }});
        else if (k % 3 == 1) things.push_back({y, [&a, x, y, s] { pineTree(a, x, y, s, Ink(0x3E9068)); }});
        else things.push_back({y, [&a, x, y, s, seed] { bush(a, x, y, s * 0.6, Ink(0x69B552), seed); }});
    }
    drawInOrder(things);
    light(a, 360, 300);
    return a;
}

// A piece torn from a comic: `draw` paints inside, in a space of w x h.
void torn(Art& a, double x, double y, double w, double h, double tilt, unsigned seed,
    const std::function<void()>& draw) {
    Dice dice(seed);
    std::vector<Spot> edge;
    const auto side = [&](Spot from, Spot to) {
        // (nx, ny) stands at right angles to the side and has length 1. A point every 13 is pushed
        // along it by up to 4.5 either way, which makes the tear. The end of a side is left out,
        // as the next one starts there.
        const double length = std::hypot(to.x - from.x, to.y - from.y), nx = -(to.y - from.y) / length,
            ny = (to.x - from.x) / length;
        for (double t = 0; t < length; t += 13) {
            const double off = dice(-4.5, 4.5);
            edge.push_back({from.x + (to.x - from.x) * t / length + nx * off,
                from.y + (to.y - from.y) * t / length + ny * off});
        }
    };
    side({0, 14}, {w, 0}), side({w, 0}, {w - 8, h}), side({w - 8, h}, {6, h - 14}), side({6, h - 14}, {0, 14});
    a.at(x, y, tilt, 1, [&] {
        // The origin moves to the upper left corner after the turn, so the piece tilts about its
        // middle and draw counts from that corner.
        cairo_translate(a, -w / 2, -h / 2);
        a.lines(edge).soft(Ink(0x140C30, 0.75), 9, 4, 8);
        a.lines(edge).fill(Ink(0xFFF8EA)), a.lines(edge).stroke(ink, 2.4);
        // The clip leaves a rim of paper: in a piece of 330 x 730, draw shows from x 11 to 315 and
        // y 19 to 709. The stroke after it covers the cut edge.
        a.box(11, 19, w - 26, h - 40, 4).inside([&] { draw(); });
        a.box(11, 19, w - 26, h - 40, 4).stroke(ink, 4);
    });
}

void speedLines(Art& a, double x, double y, Ink i) {  // towards what matters
    Dice dice(9);
    for (int k = 0; k < 46; ++k) {
        // The wedges start 120 to 190 from the centre, which leaves the middle open for the
        // figure, and widen to their far end at 900.
        const double t = k * 2 * M_PI / 46 + dice(-0.05, 0.05), r = dice(120, 190), w = dice(0.01, 0.035);
        a.lines({{x + r * std::cos(t), y + r * std::sin(t)}, {x + 900 * std::cos(t - w), y + 900 * std::sin(t - w)},
            {x + 900 * std::cos(t + w), y + 900 * std::sin(t + w)}}).fill(i);
    }
}

Art dragonWakes() {
    Art a(360, 760);
    torn(a, 180, 380, 330, 730, 0, 3, [&] {
        a.box(0, 0, 340, 740).fillDown(Ink(0x2A1238), Ink(0xFF6A2A));
        halo(a, 170, 560, 330, Ink(0xFFC45A, 0.8));
        speedLines(a, 190, 330, Ink(0xFFB04A, 0.22));
        crystal(a, 50, 700, 120, Ink(0xFF8A4A)), crystal(a, 300, 716, 100, Ink(0xC86AF0));
        hero(a, 1506, -14, 690, 1.7);
        a.box(0, 600, 340, 140).fillDown(Ink(0x8A1F2E, 0), Ink(0x8A1F2E, 0.9));
        for (const auto& [x, y, s] : std::vector<Dot>{{46, 734, 96}, {130, 746, 74}, {214, 742, 104}, {296, 740,
            84}}) flame(a, x, y, s);
        a.box(0, 0, 340, 130).fillDown(Ink(0x1A0A28, 0.9), Ink(0x1A0A28, 0));
    });
    return a;
}

// The side pieces fill only their outer upper or lower quarter: the page sets all of them round the middle of a side.
Art sidePiece(bool left, bool upper, int who, Ink top, Ink bottom, const std::function<void(Art&)>& behind) {
    Art a(420, 1120);
    // Upper left and lower right tilt by -5, the two others by 5. The rest of the picture stays
    // empty, and the centres at 236 and 870 lie on both sides of its middle, 560.
    torn(a, left ? 122 : 298, upper ? 236 : 870, 226, 400, (left == upper ? -5 : 5), unsigned(who), [&] {
        a.box(0, 0, 240, 420).fillDown(top, bottom);
        behind(a);
        hero(a, who, who == 1502 ? 130 : 112, 396, who == 1502 ? 1.1 : 0.86, !left);
    });
    return a;
}

// Figures before a burst, cut out like a sticker.
Art burst(int width, int height, Ink inner, Ink outer, const std::vector<std::array<double, 4>>& who) {
    Art a(width, height);
    const double x = width / 2.0, y = height / 2.0;
    const auto star = [&](double size) {
        std::vector<Spot> p;
        for (int k = 0; k < 32; ++k) {
            // Odd points go in to 0.8, even ones out to 0.98, 1 or 1.02, so that the rays differ.
            // The 6 taken off is the margin: in a width of 420 a tip reaches at most 204 * 1.02 =
            // 208 of 210.
            const double t = k * M_PI / 16, r = (k % 2 ? 0.8 : 0.98 + 0.02 * (k % 3)) * size;
            p.push_back({x + (x - 6) * r * std::cos(t), y + (y - 6) * r * std::sin(t)});
        }
        return p;
    };
    // Stars of falling size leave an ink edge, a cream rim and an ink line; the picture is clipped
    // to the smallest.
    a.lines(star(1), 2).fill(ink), a.lines(star(0.965), 2).fill(cream), a.lines(star(0.9), 2).fill(ink);
    a.lines(star(0.87), 2).inside([&] {
        a.box(0, 0, width, height).fillRound(x, y, x, inner, outer);
        speedLines(a, x, y, Ink(0xFFFFFF, 0.2));
        for (const auto& [id, px, foot, scale] : who) hero(a, int(id), px, foot, scale, px > x + 20);
    });
    return a;
}

Art scroll() {  // a text runs over its dark middle
    Art a(560, 110);
    a.box(26, 16, 508, 78, 6).fill(ink);
    a.box(26, 19, 508, 72, 4).fillDown(Ink(0x37306B), Ink(0x241B48));
    a.box(34, 25, 492, 60, 3).stroke(lighter(gold, 0.1).with(0.75), 2.2);
    for (const double x : {8.0, 524.0}) {
        a.box(x, 5, 28, 100, 12).solid({.colour = sand, .shade = 5, .light = 3, .edge = 3, .outline = ink});
        for (const double y : {8.0, 90.0}) a.box(x - 3, y - 3, 34, 15, 6).solid({.colour = gold, .shade = 3,
            .light = 2, .edge = 2.6, .outline = ink});
    }
    return a;
}

Art seal(const char* const (&letters)[4]) {  // pressed by hand: worn here and there
    Art a(260, 260);
    const Ink i(0xD9302E);
    a.at(130, 130, -8, 1, [&] {
        a.box(-104, -104, 208, 208, 24).stroke(i, 13);
        a.box(-88, -88, 176, 176, 14).fill(i);
        const double x[] = {42, 42, -42, -42}, y[] = {-42, 42, -42, 42};  // from the upper right down
        for (int k = 0; k < 4; ++k) a.glyph(font::title, letters[k], x[k], y[k], 84).fill(Ink(0xFFF6E4));
    });
    cairo_save(a);
    // This operator takes away what is there by the opacity of the new paint, whose colour plays
    // no part: 0.9 leaves a tenth. The restore below ends it; drawing after that would otherwise
    // erase too.
    cairo_set_operator(a, CAIRO_OPERATOR_DEST_OUT);
    Dice dice(17);
    for (int k = 0; k < 260; ++k) {
        const double r = dice(0.6, 2.6);
        a.oval(dice(10, 250), dice(10, 250), r, r * dice(0.5, 1.4)).fill(Ink(0, dice(0.3, 0.9)));
    }
    cairo_restore(a);
    return a;
}

Art skipButton() {
    Art a(150, 60);
    a.box(2, 4, 146, 54, 27).fill(ink.with(0.9));
    a.box(5, 6, 140, 47, 23.5).fillDown(Ink(0x6A5FC0, 0.95), Ink(0x3F3780, 0.95));
    a.box(14, 9, 122, 10, 5).fill(Ink(0xFFFFFF, 0.18));
    // Centred at 60, not at 75, to leave room for the two arrows from x 104.
    a.glyph(font::title, "跳过", 60, 30, 34).stroke(ink, 5), a.glyph(font::title, "跳过", 60, 30, 34).fill(cream);
    for (const double x : {104.0, 118.0})
        a.lines({{x, 19}, {x + 15, 30}, {x, 41}}, 2).solid({.colour = gold, .shade = 2, .light = 1, .edge = 2.4,
            .outline = ink});
    return a;
}

}  // namespace

Art storyPage(int page) {
    // page is used directly as an index, so it must be 0 (sleep) to 4 (dawn). The table holds
    // functions, not pictures, so just the page asked for is painted.
    Art (*const pages[])() = {sleep, shadow, fire, gathering, dawn};
    return pages[page]();
}

std::vector<std::pair<std::string, Art>> storyPictures() {
    std::vector<std::pair<std::string, Art>> all;
    const auto add = [&](const char* name, Art a) { all.emplace_back(name, std::move(a)); };
    add("01a_03", dragonWakes());
    // The last argument runs between the sky and the hero, and counts from the corner of the torn
    // piece, not of the whole picture.
    add("01a_02", sidePiece(true, true, 1001, Ink(0x2E2A78), Ink(0x8A6AC0), [](Art& a) { halo(a, 170, 90, 110,
        Ink(0xFFF2C8, 0.8)), a.oval(170, 90, 26, 26).fill(Ink(0xFFFCEA)); }));
    add("01a_01", sidePiece(true, false, 1008, Ink(0x1D1650), Ink(0x4FA8C8), [](Art& a) { stars(a, 400, 5); }));
    add("01a_05", sidePiece(false, true, 1502, Ink(0x3A1F4E), Ink(0xC0503C), [](Art& a) { pineTree(a, 40, 380, 150,
        Ink(0x3A5A5A)), pineTree(a, 206, 360, 130, Ink(0x3A5A5A)); }));
    add("01a_04", sidePiece(false, false, 1015, Ink(0xE8703C), Ink(0xFFD27A), [](Art& a) { house(a, "lodge", 60, 330,
        0.9), flame(a, 70, 220, 70), flame(a, 120, 250, 46); }));
    add("02a_02", burst(420, 420, Ink(0xFF9A4A), Ink(0x8A1F3A), {{1531, 214, 360, 0.72}, {1502, 104, 420, 0.74},
        {1519, 318, 420, 0.56}}));
    add("03a_02", burst(460, 420, Ink(0xBFE8FF), Ink(0x2E5FC0), {{1001, 108, 392, 0.66}, {1018, 356, 392, 0.66},
        {1002, 232, 404, 0.8}}));
    add("04a_01", scroll());
    add("zhang", seal({"冒", "险", "开", "始"}));
    add("ui_tiaoguojq", skipButton());
    return all;
}
