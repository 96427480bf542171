// Skill effects by element: for each element four pictures (hit, shot, ground, aura) from one particle. So a new element
// is one row and one case in `particle`, and serves every skill of its kind. effect_sets.cpp makes them move.
#include <cmath>

#include "kit.h"

using namespace colour;

namespace {

// Paints the effect pictures of the skills and adds them to the sheet under names such as
// "fx_fire_hit". `addElements` walks the table and, for each row, gives `hit`, `shot`, `ground`
// and `aura` a fresh canvas of the size that painter expects. The four lay down a glow in the
// row's ink and then set copies of `particle` over it, so the switch on the form stands in one
// place. Nothing is shared between pictures but the constant table.
enum class Form { fire, ice, storm, leaf, water, shadow, star, stone };
// `glow` colours the halos and, darkened, the outlines; `body` fills the forms drawn with `look`.
struct Element { const char* name; Form form; Ink glow, body; };
const Element elements[] = {
    {"fire", Form::fire, 0xFF8A2E, 0xFFC23A},     {"ice", Form::ice, 0x7AD8FF, 0xC8F4FF},
    {"storm", Form::storm, 0x8A7AFF, 0xFFEE5A}, {"leaf", Form::leaf, 0x8CE05A, 0x6FCF4B},
    {"water", Form::water, 0x4FA8F5, 0x6FD0FF},   {"shadow", Form::shadow, 0x8A3FD0, 0x5A2F8A},
    {"light", Form::star, 0xFFE88A, 0xFFF6C0},  {"stone", Form::stone, 0xD9A86A, 0xB8936A},
};

// One flame, shard, drop... of `s` points, its tip to the upper side.
void particle(Art& a, const Element& e, double x, double y, double s, double turn) {
    // The shapes below are drawn round (0, 0) for a size of 30, so `s` = 15 halves them. `turn` is
    // in degrees; at 90 the tip points right.
    a.at(x, y, turn, s / 30, [&] {
        const Solid look{.colour = e.body, .shade = 3, .light = 1.5, .edge = 2.6,
            .outline = darker(e.glow, 0.6).with(1)};
        switch (e.form) {
            case Form::fire:
                a.blob({{-8, 14}, {-11, 2}, {-4, -8}, {1, -24}, {8, -6}, {11, 4}, {7, 14}}, 0.9)
                    .solid({.colour = e.glow, .shade = 2, .light = 0, .edge = 2.6, .outline = Ink(0xA8321E)});
                a.blob({{-4, 12}, {-6, 4}, {0, -9}, {6, 4}, {4, 12}}, 0.9).fill(Ink(0xFFE26A));
                return;
            case Form::ice:
                a.lines({{0, -26}, {8, -6}, {5, 16}, {-5, 16}, {-8, -6}}, 1).solid(look);
                a.lines({{-2, -18}, {-2, 10}}).stroke(Ink(0xFFFFFF), 2.4);
                return;
            // `bolt` is given no ink, so a change to the storm row leaves the bolt itself as it
            // is.
            case Form::storm: bolt(a, 0, 0, 24); return;
            case Form::leaf:
                a.blob({{0, -24}, {11, -8}, {8, 8}, {0, 17}, {-8, 8}, {-11, -8}}, 0.9).solid(look);
                a.curve({{0, -16}, {1, 0}, {0, 14}}).stroke(lighter(e.body, 0.7), 2.2);
                return;
            case Form::water:
                a.blob({{0, -24}, {7, -8}, {11, 5}, {0, 16}, {-11, 5}, {-7, -8}}, 0.9).solid(look);
                a.oval(-4, 3, 2.6, 4).fill(Ink(0xFFFFFF, 0.9));
                return;
            case Form::shadow:
                a.blob({{2, -24}, {-4, -12}, {10, -2}, {11, 9}, {0, 16}, {-11, 9}, {-10, -6}}, 0.9).solid(look);
                for (const double d : {-4.0, 4.0}) a.oval(d, 5, 2.2, 3).fill(Ink(0xF0A8FF));
                return;
            case Form::star: {
                std::vector<Spot> p;
                // Radii of 22 and 6 take turns every 45 degrees: (0, -22), (4.2, -4.2), (22, 0)
                // and so on, which gives four long rays.
                for (int k = 0; k < 8; ++k)
                    p.push_back({(k % 2 ? 6 : 22) * std::sin(k * M_PI / 4),
                        -(k % 2 ? 6 : 22) * std::cos(k * M_PI / 4)});
                a.lines(p, 1).solid({.colour = Ink(0xFFFFF4), .shade = 0, .light = 0, .edge = 2.6,
                    .outline = Ink(0xD9982E)});
                return;
            }
            case Form::stone: a.lines({{-13, 9}, {-9, -12}, {4, -18}, {14, -5}, {10, 13}}, 3).solid(look); return;
        }
    });
}

void hit(Art& a, const Element& e) {
    a.oval(95, 95, 90, 90).fillRound(95, 95, 90, e.glow.with(0.9), e.glow.with(0));
    std::vector<Spot> burst;
    // Sixteen corners, 48 and 24 from the middle by turns, make a burst of eight rays.
    for (int k = 0; k < 16; ++k)
        burst.push_back({95 + (k % 2 ? 24 : 48) * std::cos(k * M_PI / 8),
            95 + (k % 2 ? 24 : 48) * std::sin(k * M_PI / 8)});
    a.lines(burst, 2).fill(lighter(e.glow, 0.75));
    a.oval(95, 95, 22, 22).fill(Ink(0xFFFFFF));
    // Big particles stand at 66 and small ones at 54. Adding 90 to the angle turns the tip, which
    // starts upwards, away from the middle. An ice tip lies 26 * 32 / 30 = 27.7 further out, at
    // 93.7 of the 95 to the edge, so there is little room to grow.
    for (int k = 0; k < 8; ++k) {
        const double t = k * M_PI / 4 + 0.3, r = k % 2 ? 54 : 66;
        particle(a, e, 95 + r * std::cos(t), 95 + r * std::sin(t), k % 2 ? 22 : 32, t * 180 / M_PI + 90);
    }
}

void shot(Art& a, const Element& e) {  // flies to the right
    a.blob({{6, 40}, {80, 18}, {132, 14}, {152, 40}, {132, 66}, {80, 62}}, 0.9).soft(e.glow.with(0.9), 9);
    a.blob({{12, 40}, {84, 25}, {128, 21}, {146, 40}, {128, 59}, {84, 55}}, 0.9).fillDown(lighter(e.glow, 0.6), e.glow);
    // The trail grows towards the head, which is painted last to lie on top.
    for (const auto& [x, y, s] : std::vector<Dot>{{38, 34, 13}, {62, 48, 18}, {88, 34, 22}})
        particle(a, e, x, y, s, 90);
    particle(a, e, 122, 40, 44, 90);
}

void ground(Art& a, const Element& e) {  // lies under those it reaches
    a.oval(130, 62, 122, 56).fillRound(130, 62, 122, e.glow.with(0.15), e.glow.with(0.75));
    // The pairs are a share of the radii and a line width, not places.
    for (const auto& [k, w] : std::vector<Spot>{{1, 5}, {0.9, 2}, {0.5, 2.6}})
        a.oval(130, 62, 120 * k, 54 * k).stroke(lighter(e.glow, 0.7), w);
    for (int k = 0; k < 10; ++k) {  // the farther ones first
        // The integer division is needed: k = 0, 1, 2, 3, 4 give steps of 0, 1, -1, 2, -2, so the
        // angles spread from the far point to both sides in turn and end at the near one. In
        // doubles the steps would be uneven.
        const double t = -M_PI / 2 + (k % 2 ? 1 : -1) * (k + 1) / 2 * M_PI / 5;
        // Size follows depth, from 13 at the back to 27 in front.
        particle(a, e, 130 + 94 * std::cos(t), 58 + 40 * std::sin(t), 20 + 7 * std::sin(t), 0);
    }
}

void aura(Art& a, const Element& e) {  // rises round a unit
    a.lines({{26, 164}, {124, 164}, {106, 20}, {44, 20}}, 30).soft(e.glow.with(0.4), 10);
    a.oval(75, 160, 60, 18).fillRound(75, 160, 60, lighter(e.glow, 0.5).with(0.9), e.glow.with(0));
    for (const auto& [x, y, s] : std::vector<Dot>{{38, 66, 18}, {110, 48, 22}, {72, 100, 24},
        {32, 134, 20}, {116, 122, 18}, {74, 32, 15}})
        particle(a, e, x, y, s, 0);
}

}  // namespace

void addElements(Sheet& sheet) {
    for (const Element& e : elements) {
        const auto add = [&](const char* kind, int w, int h, void (*draw)(Art&, const Element&)) {
            Art a(w, h);
            draw(a, e);
            sheet.add(std::string("fx_") + e.name + "_" + kind, std::move(a));
        };
        // The sizes belong to the fixed middles in the painters, such as (95, 95) for 190 by 190
        // and (130, 62) for 260 by 124. Change both together.
        add("hit", 190, 190, hit);
        add("shot", 160, 80, shot);
        add("ground", 260, 124, ground);
        add("aura", 150, 180, aura);
    }
}
