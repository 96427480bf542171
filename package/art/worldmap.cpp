// The world map: the sea of each page, and a small island for each chapter, open or still closed. New chapter: a row in
// `places`.
#include <algorithm>
#include <cmath>

#include "fields.h"
#include "kit.h"
#include "nature.h"
#include "town.h"

using namespace colour;

namespace {

// The scale comes from the wanted height alone, so the width follows in proportion; the picture
// stands centred on x with its lower edge at `foot`.
void house(Art& a, const char* name, double x, double foot, double height) {
    const Art& p = town()[name];
    const double scale = height / p.height();
    a.picture(p, x - p.width() * scale / 2, foot - height, scale);
}

// The foot is 2 * w wide and the flat top 0.4 * w. The cap goes over the finished body, its side
// corners just inside the slope: with w 44 and h 58 the slope is 15.8 from the middle at 0.8 of
// the height, the cap's corner 15.
void cone(Art& a, double x, double y, double w, double h, Ink i, Ink cap) {  // a mountain; cap: snow or fire
    a.lines({{x - w, y}, {x - w * 0.2, y - h}, {x + w * 0.2, y - h}, {x + w, y}}, 3)
        .solid({.colour = i, .shade = 6, .light = 3, .edge = 2.4});
    a.lines({{x - w * 0.34, y - h * 0.8}, {x - w * 0.2, y - h}, {x + w * 0.2, y - h}, {x + w * 0.34, y - h * 0.8},
        {x + w * 0.1, y - h * 0.68},
        {x - w * 0.06, y - h * 0.84}, {x - w * 0.2, y - h * 0.66}}, 1.5).fill(cap);
}

// `draw` is a plain function pointer, so the lambdas in the table can't capture anything; whatever
// a place needs comes from its `Art` or is written into the lambda.
struct Place {
    Ink land, rock;
    void (*draw)(Art&);  // on a disc round (75, 70), 118 x 46
};

// The order is the order of the chapters: chapter n takes row n - 1, and each page takes eight
// rows. A row put in between therefore moves the pictures of all later chapters. Within a row the
// calls paint from back to front.
const Place places[] = {
    {0x8ACB5E, 0xA98567, [](Art& a) {  // the whispering wood
         leafTree(a, 42, 72, 44, Ink(0x4FA356), 2), pineTree(a, 104, 70, 50, Ink(0x37835F));
         leafTree(a, 76, 84, 54, Ink(0x6DB84F), 5);
     }},
    {0xF2D596, 0xC98A5A, [](Art& a) {  // the temple in the sand
         a.lines({{36, 78}, {75, 22}, {114, 78}}, 2).solid({.colour = Ink(0xF0C070), .shade = 0, .light = 3,
             .edge = 2.8});
         // The shaded side of the pyramid, a pixel or two within its outline so that the edge
         // stays whole; at 0.4 the sand colour shows through.
         a.lines({{75, 24}, {112, 77}, {78, 77}}, 1).fill(Ink(0xB8703A, 0.4));
         a.oval(75, 54, 8, 8).solid({.colour = Ink(0x5FB8B0), .shade = 2, .light = 0, .edge = 2});
         palm(a, 34, 86, 40, Ink(0x5FA84F)), cactus(a, 118, 88, 26, Ink(0x5FA868));
     }},
    {0x7A6A86, 0x4F4468, [](Art& a) {  // basalt and fire
         cone(a, 75, 80, 44, 58, Ink(0x6A5A82), Ink(0xFF8A2E));
         // The top of the cone lies at 80 - 58 = 22, so this glow sits around the crater; the
         // stream of fire begins just below it.
         a.oval(75, 20, 16, 12).soft(Ink(0xFFB04A, 0.9), 6);
         a.curve({{74, 30}, {70, 46}, {80, 58}, {74, 74}}).stroke(Ink(0xFFB43A), 5);
         deadTree(a, 32, 84, 34, Ink(0x5A4A66), 4), crystal(a, 116, 86, 26, Ink(0xFF8A4A));
     }},
    {0xEAF4FF, 0x8CA8D8, [](Art& a) {  // snow
         cone(a, 52, 74, 34, 60, Ink(0x7F9FE4), Ink(0xFFFFFF)), cone(a, 96, 76, 36, 44, Ink(0x9CB8F0), Ink(0xFFFFFF));
         pineTree(a, 30, 84, 32, Ink(0x3F7F96), true), pineTree(a, 120, 82, 28, Ink(0x3F7F96), true);
         igloo(a, 78, 91, 0.42);
     }},
    {0x7FA85A, 0x6A6A4A, [](Art& a) {  // the witch's swamp
         a.oval(92, 80, 34, 10).solid({.colour = Ink(0x3F8F88), .shade = 0, .light = 0, .edge = 2});
         deadTree(a, 32, 80, 40, Ink(0x6F5A78), 3);
         witchHut(a, 76, 82, 0.46);
         toadstool(a, 118, 88, 14, violet), toadstool(a, 48, 91, 10, rose);
     }},
    {0xF0DCA8, 0xB08A62, [](Art& a) {  // the harbour
         lighthouse(a, 50, 78, 0.44);
         house(a, "market", 90, 84, 46), palm(a, 118, 82, 28, Ink(0x5FA84F));
         crate(a, 38, 92, 15), barrel(a, 58, 93, 0.5);
     }},
    {0xB8A0E0, 0x6A5AA0, [](Art& a) {  // crystals
         crystal(a, 52, 78, 46, Ink(0xC86AF0)), crystal(a, 96, 74, 40, Ink(0x58C8F0)), crystal(a, 76, 86, 58,
             Ink(0xF07AC8));
     }},
    {0xCDE8A0, 0xB0A8D0, [](Art& a) {  // the city of clouds
         cloudTower(a, 44, 80, 0.42, Ink(0xE0708A));
         cloudTower(a, 110, 80, 0.42, Ink(0x4F8AD8));
         house(a, "gate", 76, 84, 74);
         for (const auto& [x, y, s] : std::vector<Dot>{{30, 90, 0.34}, {114, 90, 0.34}, {70, 98, 0.38}})
             cloud(a, x, y, s, 0.9);
     }},
    {0xD8C0E8, 0x8A6A9E, [](Art& a) {  // mushrooms
         for (const auto& [x, y, s] : std::vector<Dot>{{46, 76, 24}, {104, 78, 20}, {76, 86, 32}})
             toadstool(a, x, y, s, red);
     }},
    {0xD9B88A, 0x8A6A5A, [](Art& a) {  // clockwork
         house(a, "guild", 66, 82, 60);
         a.glyph(font::symbols, "⚙", 112, 64, 42).stroke(ink, 5), a.glyph(font::symbols, "⚙", 112, 64, 42).fill(gold);
     }},
    {0xE0B060, 0x9A6A4A, [](Art& a) {  // the pumpkin fields
         for (const auto& [x, y, r] : std::vector<Dot>{{44, 72, 13}, {108, 74, 14}, {76, 78, 20}}) {
             // The two outer ribs come first and the middle one last, so that it overlaps both.
             // With r 20 at x 76 they stand at 65, 87 and 76, each 24 wide.
             for (const double d : {-0.55, 0.55, 0.0}) a.oval(x + d * r, y - r * 0.6, r * 0.6, r * 0.78)
                 .solid({.colour = Ink(0xF58A2A), .shade = 3, .light = 1.5, .edge = 2});
             a.lines({{x, y - r * 1.3}, {x + 5, y - r * 1.75}}).stroke(Ink(0x4F8F3A), 4);
         }
         deadTree(a, 30, 84, 36, Ink(0x6A4A4A), 9);
     }},
    {0xF6DCC0, 0xF08A9A, [](Art& a) {  // corals
         // Measured from the foot of the coral at 0, 0, going up. The third branch starts at 4,
         // -20, a point of the first, so that they grow out of one another.
         const std::vector<std::vector<Spot>> branches{{{0, 0}, {4, -20}, {12, -44}}, {{0, -8}, {14, -16}, {22, -32}},
             {{4, -20}, {-2, -32}, {-1, -48}}};
         // All branches of both sides are stroked in ink before any gets its colour; done branch
         // by branch, ink lines would cross the joints. Widths 9 and 5 leave an edge of 2 on each
         // side. The coral in front, the one with s above 1, is rose.
         for (const auto& [x, y, s] : std::vector<Dot>{{42, 80, 0.9}, {108, 80, 0.85}, {76, 88, 1.2}})
             for (const auto& [i, width] : std::vector<std::pair<Ink, double>>{{ink, 9}, {s > 1 ? rose : Ink(0xFF9A6A), 5}})
                 for (const double side : {-s, s})
                     for (const auto& line : branches) a.at(x, y, 0, side, [&, i = i, w = width] { a.curve(line).stroke(i, w); });
     }},
    {0x5A6A7E, 0x3A3A5A, [](Art& a) {  // the wood of shadows
         house(a, "prison", 80, 80, 58), pineTree(a, 38, 82, 50, Ink(0x3F5A6E)), pineTree(a, 116, 86, 44,
             Ink(0x3F5A6E));
     }},
    {0xE8D8B8, 0xA08A7A, [](Art& a) { house(a, "arena", 76, 86, 70); }},   // the old arena
    {0xA08A9A, 0x5A4A66, [](Art& a) { house(a, "lair", 76, 88, 74); }},    // where dragons sleep
    {0x6A5A9A, 0x3A2F62, [](Art& a) { house(a, "throne", 76, 88, 84); }},  // the throne
};

// Drawn 20 pixels lower than the places count, which leaves room above y 0 for tall things. The
// shift is still set when the picture is returned, and `write` has to undo it.
Art island(const Place& p) {
    Art a(150, 150);
    cairo_translate(a, 0, 20);
    a.oval(75, 108, 62, 16).soft(Ink(0x1A3A7A, 0.5), 5);
    a.oval(75, 104, 60, 13).fill(Ink(0xFFFFFF, 0.55));
    // The rock reaches up behind the land, whose oval is painted next and hides its upper edge.
    a.blob({{13, 72}, {22, 94}, {44, 102}, {60, 112}, {80, 106}, {104, 110}, {126, 96}, {137, 72}, {75, 56}}, 0.7)
        .solid({.colour = p.rock, .shade = 8, .light = 3, .edge = 3, .outline = ink});
    a.oval(75, 72, 62, 25).solid({.colour = p.land, .shade = 4, .light = 3, .edge = 3, .outline = ink});
    p.draw(a);
    return a;
}

// Works on a copy, so the open island stays as it is. The lock is drawn after the greying and
// keeps its full colours; the name has to be written afterwards for the same reason.
Art closed(const Art& open) {  // in the mist, with a lock
    Art a(150, 150);
    a.picture(open, 0, 0);
    // Cairo must finish its drawing before the pixels are touched by hand, and must be told
    // afterwards, with the mark_dirty below, that they have changed.
    cairo_surface_flush(cairo_get_target(a));
    for (int y = 0; y < a.height(); ++y)
        for (int x = 0; x < a.width(); ++x) {
            uint32_t& at = a.row(y)[x];
            // The colours are stored already multiplied by alpha. The three weights add up to 1,
            // and 0.62 then darkens the grey.
            const double alpha = (at >> 24) / 255.0, r = at >> 16 & 255, g = at >> 8 & 255, b = at & 255,
                grey = (r * 0.3 + g * 0.59 + b * 0.11) * 0.62;
            // Mist is multiplied by alpha to match the stored colours, and no channel may exceed
            // alpha. Opaque white becomes 186, 185, 210 and opaque black 51, 50, 74, so contrast
            // shrinks and all turns bluish. Where alpha is 0 the result is 0, and the surroundings
            // stay clear.
            const auto part = [&](double own, double mist) {
                return uint32_t(std::clamp(own * 0.16 + grey * 0.6 + mist * alpha * 0.36, 0.0, alpha * 255));
            };
            at = (at & 0xFF000000u) | part(r, 142) << 16 | part(g, 139) << 8 | part(b, 208);
        }
    cairo_surface_mark_dirty(cairo_get_target(a));
    a.oval(75, 84, 25, 25).fill(ink), a.oval(75, 83, 22, 22).fillDown(Ink(0x6A5FC0), Ink(0x37306B));
    a.glyph(font::marks, mark("lock"), 75, 82, 27).stroke(ink, 4);
    a.glyph(font::marks, mark("lock"), 75, 82, 27).fillDown(lighter(gold, 0.4), amber);
    return a;
}

// Without the reset the name would sit 20 pixels lower on an open island than on a closed one. The
// fill covers the inner half of the stroke, which leaves 3 of its 6 as outline.
void write(Art& a, const std::string& name, Ink i) {
    cairo_identity_matrix(a);
    a.glyph(font::title, name, 75, 135, 25).stroke(ink, 6), a.glyph(font::title, name, 75, 135, 25).fill(i);
}

// Counted from the foot of the neck at 0, 0, the head to the left and the humps behind it to the
// right. Each ink stroke is 5 wider than the colour over it, an edge of 2.5. The waves come last
// and hide the ends of neck and humps at y 8.
void serpent(Art& a, double x, double y, double s, Ink i) {
    a.at(x, y, 0, s, [&] {
        for (const auto& [px, r] : std::vector<std::pair<double, double>>{{64, 13}, {30, 17}}) {
            a.curve({{px - r, 8}, {px - r * 0.7, -r}, {px + r * 0.7, -r}, {px + r, 8}}).stroke(ink, 15);
            a.curve({{px - r, 8}, {px - r * 0.7, -r}, {px + r * 0.7, -r}, {px + r, 8}}).stroke(i, 10);
        }
        a.curve({{0, 8}, {-6, -20}, {-18, -34}}).stroke(ink, 17), a.curve({{0, 8}, {-6, -20}, {-18, -34}}).stroke(i,
            12);
        a.blob({{-10, -46}, {-28, -46}, {-42, -34}, {-34, -26}, {-14, -28}}, 0.9).solid({.colour = i, .shade = 2,
            .light = 2, .edge = 2.4, .outline = ink});
        a.oval(-24, -39, 2.6, 3.2).fill(ink);
        for (const double px : {0.0, 30.0, 64.0}) wave(a, px, 11, 20);
    });
}

void compass(Art& a, double x, double y, double r) {
    a.oval(x, y, r, r).fill(Ink(0xFFF6DC, 0.35)), a.oval(x, y, r, r).stroke(Ink(0xFFF6DC, 0.8), 3);
    for (int k = 0; k < 8; ++k) {
        // Even points reach 1.1 of the radius, past the ring, and the odd ones between them only
        // 0.62.
        const double t = k * M_PI / 4, long_ = k % 2 ? 0.62 : 1.1;
        const auto at = [&](double share, double turn) { return Spot{x + r * share * std::cos(t + turn),
            y + r * share * std::sin(t + turn)}; };
        a.lines({at(long_, 0), at(0.2, 0.6), {x, y}}).fill(Ink(0xFFF6DC, 0.95));
        // Each point has a light and a dark half that meet along its middle line. As y grows
        // downwards, k 6, at 270 degrees, points up and is the red one.
        a.lines({at(long_, 0), at(0.2, -0.6), {x, y}}).fill(k == 6 ? red : Ink(0x37306B, 0.85));
    }
}

}  // namespace

// The page is 800 wide, and the shift by the margin lets x 0 to 720 mean its middle. Painting goes
// from back to front: water, waves, rocks and travellers, compass, clouds, and the light over
// everything.
Art worldPage(int page) {
    constexpr double margin = 40, left = -margin, right = 720 + margin;  // places count within the middle 720
    Art a(int(right - left), 1280);
    cairo_translate(a, margin, 0);
    const bool far = page == 2;  // towards the end of the world
    a.box(left, 0, right - left, 1280).fillDown(far ? Ink(0x34408E) : Ink(0x63C4EE), far ? Ink(0x9A5AB4) : Ink(0x2F86CC));
    // The seed depends on the page, so the two differ. All scattered things share this dice, so
    // one more or one fewer throw moves whatever is thrown later.
    Dice dice(unsigned(40 + page));
    for (int k = 0; k < 29; ++k) {  // shallows
        const double w = dice(60, 190);
        // On the far page every third patch is turquoise, 10 of the 29, and the others violet.
        const Ink shine = far ? Ink(k % 3 ? 0x8F7AF0 : 0x5FD0E8, 0.26) : Ink(0xA8F0E8, 0.34);
        a.oval(dice(left, right), dice(0, 1280), w, w * 0.42).soft(shine, 22);
    }
    for (int k = 0; k < 88; ++k) wave(a, dice(left, right), dice(30, 1260), dice(9, 17));
    // Gathered first and drawn by `drawInOrder`, with the foot given for each as its place in the
    // order.
    std::vector<Thing> things;
    const auto add = [&](double foot, std::function<void()> draw) { things.push_back({foot, std::move(draw)}); };
    for (const auto& [x, y, s] : std::vector<Dot>{{34, 250, 40}, {690, 560, 46}, {22, 800, 44}, {700, 1010, 38}, {60,
        1180, 42}, {664, 170, 40}}) {
        // Position and size are copied because the list they come from is gone by the time this
        // runs; `a` lives until the end of the page.
        add(y, [&a, x = x, y = y, s = s, far] {  // rocks in the surf
            a.oval(x, y + 2, s * 0.9, s * 0.26).fill(Ink(0xFFFFFF, 0.6));
            rock(a, x, y, s, far ? Ink(0x6F5F98) : Ink(0xB3AEC4), unsigned(x));
            if (!far) palm(a, x + 6, y - s * 0.3, s, Ink(0x5FA84F));
            else crystal(a, x + 8, y - s * 0.2, s * 0.7, Ink(0xC86AF0));
        });
    }
    // Ship and serpent change places between the pages. The foot given to `add` must stay the same
    // as the y drawn at, or the order would not fit the picture.
    add(far ? 660 : 420, [&] { far ? serpent(a, 330, 660, 0.95, Ink(0xD8607A)) : ship(a, 110, 420, 0.95); });
    add(1130, [&] { far ? ship(a, 600, 1130, 0.85) : serpent(a, 560, 1130, 0.85, Ink(0x5FC08A)); });
    drawInOrder(things);
    compass(a, 598, 1010 - (far ? 700 : 0), 44);
    for (const auto& [x, y, s] : std::vector<Dot>{{20, 60, 1.3}, {380, 30, 1}, {710, 70, 1.3}, {690, 350, 0.7}, {10, 600, 0.8},
        {30, 1256, 1.4}, {360, 1290, 1.2}, {700, 1262, 1.3}}) cloud(a, x, y, s, far ? 0.3 : 0.95);
    // The evening tint lies over everything painted so far. On the first page the comma keeps both
    // calls under the else: the shift is dropped, so the margin is added to x by hand.
    if (far) a.box(left, 0, right - left, 1280).fillDown(Ink(0x5A3AB0, 0.42), Ink(0xE86AA0, 0.14));  // evening
    else cairo_identity_matrix(a), light(a, margin + 80, 60);
    return a;
}

// Numbers of the frames: eight open places, then the same eight closed; the second page goes on from 17.
void addChapterPlaces(Sheet& sheet, int page) {
    const std::map<int, std::string> names = namesIn("chapters", 1);
    for (int slot = 1; slot <= 8; ++slot) {
        // Page 1 has chapters 1 to 8 as frames 1 to 8, closed 9 to 16; page 2 has chapters 9 to 16
        // as frames 17 to 24, closed 25 to 32. A third page would need eight more rows in
        // `places`.
        const int chapter = 8 * (page - 1) + slot, number = chapter + 8 * (page - 1);
        // The closed picture is made before the name is written, so that the name is not greyed
        // with the island.
        Art open = island(places[chapter - 1]), shut = closed(open);
        // A chapter without a name still gets both frames, just with nothing written on them.
        if (const auto name = names.find(chapter); name != names.end())
            write(open, name->second, cream), write(shut, name->second, Ink(0xC9C6EE));
        sheet.add("button_sj" + std::to_string(number + 8), std::move(shut));
        sheet.add("button_sj" + std::to_string(number), std::move(open));
    }
}

// Each mark is an ink disc with a smaller coloured one on top, one pixel short of the frame so
// that the round edge isn't cut. At size 14 the radii are 6 and 3.5, which leaves a rim of 2.5.
void addMapMarks(Sheet& sheet) {
    const auto dot = [&](const char* name, int size, Ink top, Ink bottom) {
        Art a(size, size);
        a.oval(size / 2.0, size / 2.0, size / 2.0 - 1, size / 2.0 - 1).fill(ink);
        a.oval(size / 2.0, size / 2.0, size / 2.0 - 3.5, size / 2.0 - 3.5).fillDown(top, bottom);
        sheet.add(name, std::move(a));
    };
    dot("way_dot", 14, Ink(0xFFFFFF), Ink(0xFFE2A0));
    dot("page_on", 20, lighter(gold, 0.4), amber), dot("page_off", 20, Ink(0x8E8BD0), Ink(0x4A4390));
}
