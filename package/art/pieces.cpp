// Pictures that layouts need besides panels and icons. New piece: a block.
#include <cmath>

#include "kit.h"
#include "nature.h"
#include "town.h"

using namespace colour;

namespace {

// Chosen or not, in the size of a tab; stands alone, unlike the tabs on a paper.
Art choice(bool on) {
    Art a(120, 66);
    // Both ink boxes together reach from y 2 to 64 while the coloured face ends at 58, so the rim
    // is 3 wide above and at the sides but 6 below, like the edge of a thick button.
    a.box(2, 4, 116, 60, 20).fill(ink);
    a.box(2, 2, 116, 59, 20).fill(ink);
    a.box(5, 5, 110, 53, 17).fillDown(on ? lighter(gold, 0.45) : Ink(0x8C80DC), on ? amber : Ink(0x453B8A));
    a.box(8.5, 8.5, 103, 46, 14).fillDown(on ? Ink(0xFFE9A8) : Ink(0x6A5FC0), on ? Ink(0xFFBE42) : Ink(0x3F3780));
    a.box(12, 10, 96, 12, 6).fill(Ink(0xFFFFFF, on ? 0.4 : 0.14));
    return a;
}

// Drawn about the middle (75, 48), which becomes the origin, so the boxes begin at minus half
// their size: -62 for a width of 124. Turned by 14 degrees, the frame with its stroke needs about
// 70 to each side and 43 up and down; a longer frame needs a larger picture.
Art stamp(const std::string& text, Ink i) {
    Art a(150, 96);
    a.at(75, 48, -14, 1, [&] {
        a.box(-62, -26, 124, 52, 10).fill(Ink(0xFFF6E4, 0.92));
        a.box(-62, -26, 124, 52, 10).stroke(i, 5);
        a.box(-55, -19, 110, 38, 6).stroke(i, 1.8);
        a.glyph(font::title, text, 0, 0, 36).fill(i);
    });
    return a;
}

Art placeMedal(int place, Ink i) {  // of the first three in a ranking
    Art a(72, 76);
    for (const double d : {-1.0, 1.0})
        a.lines({{36 - d * 4, 40}, {36 + d * 17, 40}, {36 + d * 25, 70}, {36 + d * 14, 65}, {36 + d * 5, 73}}, 2)
            .solid({.colour = Ink(0x5F6FD0), .shade = 3, .light = 1.5, .edge = 3, .outline = ink});
    a.oval(36, 32, 27, 27).solid({.colour = i, .shade = 5, .light = 2, .edge = 3, .outline = ink});
    a.oval(36, 32, 19, 19).fillDown(darker(i, 0.25), lighter(i, 0.2));
    // The stroke runs to both sides of the outline, so the fill has to follow and cover its inner
    // half. The other way round, the digit would come out thinner.
    a.glyph(font::title, std::to_string(place), 35, 32, 34).stroke(ink, 5);
    a.glyph(font::title, std::to_string(place), 35, 32, 34).fill(Ink(0xFFFFFF));
    return a;
}

Art seal(const std::string& text, Ink i) {  // how a fight ended
    Art a(68, 68);
    a.oval(34, 34, 30, 30).solid({.colour = i, .shade = 4, .light = 2, .edge = 3, .outline = ink});
    a.oval(34, 34, 23.5, 23.5).stroke(lighter(i, 0.5), 2);
    a.glyph(font::title, text, 34, 34, 34).stroke(ink, 5);
    a.glyph(font::title, text, 34, 34, 34).fill(cream);
    return a;
}

Art cell() {  // of the prison: a vault in a wall of stones, with some straw
    Art a(184, 300);
    const Ink wall(0x8A82A8);
    a.box(3, 3, 178, 294, 16).solid({.colour = wall, .shade = 6, .light = 3, .edge = 3, .outline = ink});
    for (int row = 0; row < 10; ++row)
        for (int k = 0; k < 4; ++k) {
            // Odd rows begin 24 further left, half the step of 48, so that the joints do not stand
            // above each other. What would leave the wall is cut at 9 and 175: stone 0 of row 1
            // would run from -14 to 30 and becomes 9 to 30.
            const double x = 10 + k * 48 - row % 2 * 24, left = std::max(9.0, x), right = std::min(175.0, x + 44);
            const Ink stone = (k + row) % 3 ? lighter(wall, 0.12) : darker(wall, 0.1);
            if (right - left > 8) a.box(left, 10 + row * 28.4, right - left, 24, 5).fill(stone);
        }
    a.lines({{22, 284}, {22, 100}, {40, 48}, {92, 24}, {144, 48}, {162, 100}, {162, 284}}, 14).fill(ink);
    // The opening leaves about 5 of the ink shape before it as a rim. cellBars repeats these seven
    // points on a picture of the same size, so that the bars fit over the cell: change both lists
    // together.
    a.lines({{27, 280}, {27, 102}, {44, 53}, {92, 30}, {140, 53}, {157, 102}, {157, 280}}, 12)
        .fillDown(Ink(0x2A2148), Ink(0x54487E));
    a.box(70, 62, 44, 34, 6).fill(ink), a.box(74, 66, 36, 26, 4).fillDown(Ink(0x5F86D8), Ink(0xB9D4F4));
    for (const double x : {83.0, 92.0, 101.0}) a.lines({{x, 64}, {x, 94}}).stroke(ink, 3.5);
    for (int k = 0; k < 26; ++k) {
        // Remainders scatter the straw without dice. For k = 3, 111 % 108 gives x 41 and 33 % 20
        // gives y 271; the blade then ends at (40, 264).
        const double x = 38 + k * 37 % 108, y = 258 + k * 11 % 20;
        a.lines({{x, y}, {x + 14 - k % 5 * 5, y - 7 + k % 3 * 6}}).stroke(k % 2 ? Ink(0xE8C46A) : Ink(0xC79A48), 3);
    }
    return a;
}

Art cellBars() {  // before a cell that is not open yet
    Art a(184, 300);
    a.lines({{27, 280}, {27, 102}, {44, 53}, {92, 30}, {140, 53}, {157, 102}, {157, 280}}, 12)
        .fill(Ink(0x140C30, 0.45));
    const Solid iron{.colour = Ink(0x9AA0BC), .shade = 2.5, .light = 1.5, .edge = 2.6, .outline = ink};
    for (int k = 0; k < 5; ++k) {
        // The tops follow the arch: 60, 47, 34, 47, 60 from left to right, while the lower ends
        // meet at 280, the floor of the opening.
        const double x = 40 + k * 26, top = 34 + std::abs(k - 2) * (k == 2 ? 0 : 13);
        a.box(x - 5, top, 10, 280 - top, 4).solid(iron);
    }
    for (const double y : {110.0, 224.0}) a.box(24, y, 136, 12, 4).solid(iron);
    a.curve({{80, 158}, {80, 136}, {104, 136}, {104, 158}}).stroke(ink, 11);
    a.curve({{80, 158}, {80, 136}, {104, 136}, {104, 158}}).stroke(Ink(0xC9D3E8), 5);
    a.box(68, 154, 48, 40, 8).solid({.colour = gold, .shade = 4, .light = 2, .edge = 3, .outline = ink});
    a.oval(92, 170, 5, 5).fill(ink), a.box(89.5, 171, 5, 13, 2).fill(ink);
    return a;
}

Art magnifier() {
    Art a(110, 110);
    a.at(72, 72, -45, 1, [&] {
        a.box(-8, 2, 16, 40, 7).solid({.colour = wood, .shade = 4, .light = 2, .edge = 3, .outline = ink});
        a.box(-10, -4, 20, 12, 4).solid({.colour = gold, .shade = 3, .light = 1.5, .edge = 3, .outline = ink});
    });
    a.oval(46, 46, 36, 36).solid({.colour = gold, .shade = 4, .light = 2, .edge = 3.4, .outline = ink});
    a.oval(46, 46, 27, 27).fill(ink), a.oval(46, 46, 24.5, 24.5).fillDown(Ink(0xD8F2FF), Ink(0x7FB8EC));
    a.at(38, 36, -35, 1, [&] { a.oval(0, 0, 11, 5).fill(Ink(0xFFFFFF, 0.8)); });
    return a;
}

Art stand() {  // what a hero stands on
    Art a(168, 74);
    a.oval(84, 44, 80, 28).soft(Ink(0x1E1440, 0.5), 3);
    // From the ground up: the lower disc at y 42, then the same shape at 33. The 9 between them
    // shows as the side of the stand, so the upper disc must be painted later.
    a.oval(84, 42, 80, 29).fill(ink);
    a.oval(84, 41, 77.5, 26.5).fillDown(Ink(0x8478B8), Ink(0x4A3F82));
    a.oval(84, 33, 80, 29).fill(ink);
    a.oval(84, 33, 77.5, 26.5).fillDown(lighter(gold, 0.4), bronze);
    a.oval(84, 33, 71, 22.5).fill(ink);
    a.oval(84, 33, 69, 21).fillDown(Ink(0xD8CFEA), Ink(0x9D92C8));
    a.oval(84, 33, 50, 14).stroke(Ink(0xFFFFFF, 0.5), 2);
    return a;
}

Art power() {  // before the battle power
    Art a(52, 52);
    a.blob({{26, 3}, {38, 16}, {44, 30}, {38, 44}, {26, 49}, {14, 44}, {8, 30}, {15, 19}, {20, 22}}, 0.8)
        .solid({.colour = Ink(0xFF8A3C), .shade = 4, .light = 2, .edge = 2.8, .outline = ink});
    a.blob({{26, 18}, {33, 28}, {34, 38}, {26, 44}, {18, 38}, {20, 28}}, 0.8).fillDown(Ink(0xFFF3A0), Ink(0xFFC23C));
    return a;
}

Art stage(int w, int h) {  // behind a hero who is looked at: evening light falls on a round floor
    Art a(w, h);
    // Heights are counted from foot, and the light sits 130 above it. For the 576 x 470 picture
    // made below, foot is 378, the middle 288 and the light is at y 248.
    const double foot = h - 92.0, middle = w / 2.0;
    a.box(0, 0, w, h, 18).inside([&] {
        a.box(0, 0, w, h).fillDown(Ink(0x5E55B4), Ink(0xF2A57A));
        for (int k = 0; k < 16; ++k) {
            // The rays start 22.5 degrees apart and are 0.2 radians, about 11.5 degrees, wide, so
            // light and gap are nearly equal. Their length of 600 must pass the farthest corner,
            // about 380 away at 576 x 470; a much larger stage needs longer ones.
            const double t = k * M_PI / 8, u = t + 0.2;
            a.lines({{middle, foot - 130}, {middle + 600 * std::cos(t), foot - 130 + 600 * std::sin(t)},
                {middle + 600 * std::cos(u), foot - 130 + 600 * std::sin(u)}}).fill(Ink(0xFFF0C8, 0.13));
        }
        a.oval(middle, foot - 130, 190, 190).fillRound(middle, foot - 130, 190, Ink(0xFFF4D6, 0.75), Ink(0xFFF4D6, 0));
        Dice dice(5);
        for (int layer = 0; layer < 2; ++layer) {  // hills
            std::vector<Spot> hill{{-40, double(h)}};
            // The far row lies around foot - 42, the near one 36 lower, and the dice move a point
            // by up to 16. The shape begins and closes 40 outside the picture, so its lower
            // corners fall outside the clip.
            for (int x = -40; x <= w + 40; x += 60) hill.push_back({double(x), foot - 42 + layer * 36 + dice(-16, 16)});
            hill.push_back({w + 40.0, double(h)});
            a.blob(hill, 0.8).fillDown(layer ? Ink(0x7DB86A) : Ink(0x8E8BD0), layer ? Ink(0x4F8F5E) : Ink(0x6A64B0));
        }
        for (int k = 0; k < 9; ++k)
            bush(a, 14 + k * (w - 28) / 8.0, foot + 8 + k % 2 * 8, 44, Ink(k % 2 ? 0x5FA85A : 0x4F9858), 11 + k);
        a.oval(middle, foot + 44, 180, 44).soft(Ink(0x1E1440, 0.5), 5, 0, 5);
        a.oval(middle, foot + 40, 180, 44).fill(ink);
        a.oval(middle, foot + 39, 177, 41).fillDown(lighter(gold, 0.4), bronze);
        a.oval(middle, foot + 38, 168, 36).fillDown(Ink(0xE8E0F4), Ink(0xA59BCB));
        a.oval(middle, foot + 38, 120, 24).stroke(Ink(0xFFFFFF, 0.7), 3);
    });
    a.box(2, 2, w - 4, h - 4, 17).stroke(ink, 4);
    a.box(5, 5, w - 10, h - 10, 14).stroke(lighter(gold, 0.25), 2.4);
    return a;
}

// Layers go from the widest to the narrowest, since a later one hides the middle of the one
// before. Strokes of 30, 17 and 9 leave bands of 6.5, 4 and 4.5 around the letters; in another
// order the wide ink would swallow the rest.
void bigTitle(Art& a, const std::string& text, double x, double y, double size) {
    a.glyph(font::title, text, x, y + 8, size).soft(Ink(0x1E1440, 0.7), 10, 0, 8);
    a.glyph(font::title, text, x, y, size).stroke(ink, 30);
    a.glyph(font::title, text, x, y, size).stroke(Ink(0xFFF6DC), 17);
    a.glyph(font::title, text, x, y, size).stroke(Ink(0x8A3A2E), 9);
    a.glyph(font::title, text, x, y, size).fillDown(Ink(0xFFF2A0), Ink(0xFF9A2E));
}

}  // namespace

// Names must be new to the sheet: Sheet::add throws when one stands already, even if another
// function put it there.
void addPieces(Sheet& sheet) {
    sheet.add("choice_on", choice(true)), sheet.add("choice_off", choice(false));
    sheet.add("icon_mail", symbolIcon("✉", Ink(0x5A6FB0), Ink(0xFFF3D9)));
    const auto tiled = [&](const char* name, Ink ground, const auto& draw) {
        Art a(94, 94);
        tile(a, ground), draw(a);
        sheet.add(name, std::move(a));
    };
    tiled("tile_coin", Ink(0x8A5A9E), [](Art& a) { coin(a, 47, 47, 29); });
    tiled("tile_gem", Ink(0x4A5FA8), [](Art& a) { gem(a, 47, 49, 27, sky); });
    tiled("tile_energy", Ink(0x3F7F8E), [](Art& a) { bolt(a, 47, 47, 30); });
    const std::pair<const char*, const char*> kinds[] = {  // of heroes, in the colours of the palette
        {"kind_guard", "⛨"}, {"kind_fighter", "🗡"}, {"kind_archer", "🏹"}, {"kind_mage", "✨"}, {"kind_healer", "♥"}};
    // The row number is one less than the number of the kind, so k = 0 takes kind[1]. The order of
    // the list above therefore has to follow that palette.
    for (int k = 0; k < 5; ++k) {
        const Art icon = symbolIcon(kinds[k].second, kind[k + 1], cream, Tile::medal);
        Art a(94, 94);
        a.oval(47, 47, 39, 39).inside([&] { a.picture(icon, 0, 0); });
        sheet.add(kinds[k].first, a.trimmed());
    }
    {
        Art star(22, 22);
        star.glyph(font::marks, mark("star"), 11, 10.5, 19).stroke(ink, 3);
        star.glyph(font::marks, mark("star"), 11, 10.5, 19).fillDown(Ink(0xFFF0A0), Ink(0xFFA82E));
        sheet.add("star_small", std::move(star));
    }
    sheet.add("sold_out", stamp("已售罄", Ink(0xC93B3B))), sheet.add("signed", stamp("已签到", Ink(0x3B8A3E)));
    sheet.add("passed", stamp("已通过", Ink(0x3B8A3E))), sheet.add("hired", stamp("已雇佣", Ink(0x3B8A3E)));
    sheet.add("claimed", stamp("已领取", Ink(0x3B8A3E)));
    // The first entry spells out std::pair because the loop takes the type of the list from it;
    // the two bare entries are then converted to that type.
    for (const auto& [place, i] : {std::pair(1, gold), {2, Ink(0xC9D3E8)}, {3, Ink(0xE09A5C)}})
        sheet.add("place_" + std::to_string(place), placeMedal(place, i));
    sheet.add("cell", cell()), sheet.add("cell_bars", cellBars()), sheet.add("magnifier", magnifier());
    sheet.add("seal_won", seal("胜", Ink(0xF0604A))), sheet.add("seal_lost", seal("败", Ink(0x7C86A8)));
    sheet.add("stand", stand()), sheet.add("power", power()), sheet.add("stage", stage(576, 470));
    {
        Art a(96, 18);
        a.box(0, 0, 96, 18, 9).fill(Ink(0x9A7250)), a.box(2, 2.5, 92, 14, 7).fillDown(Ink(0xC9A478), Ink(0xE6CB9C));
        sheet.add("slide_track", std::move(a));
        Art k(60, 26);
        k.box(1, 1, 58, 24, 12).fill(ink), k.box(3.5, 3.5, 53, 18, 9).fillDown(Ink(0x8C80DC), Ink(0x5148A0));
        k.box(8, 5.5, 44, 5, 2.5).fill(Ink(0xFFFFFF, 0.35));
        sheet.add("slide_knob", std::move(k));
    }
    {
        Art a(74, 40);  // over the corner of a thing that costs half
        a.lines({{2, 4}, {72, 4}, {64, 20}, {72, 36}, {2, 36}}, 3)
            .solid({.colour = red, .shade = 3, .light = 1.5, .edge = 3, .outline = ink});
        // Centred at 32 rather than at 37, the middle of the picture, because the notch on the
        // right takes the ribbon back to x 64.
        a.glyph(font::title, "半价", 32, 20, 24).stroke(ink, 4);
        a.glyph(font::title, "半价", 32, 20, 24).fill(cream);
        sheet.add("half_price", std::move(a));
    }
    {
        Art a(72, 72);  // a hollow in a dark plate
        a.box(0, 0, 72, 72, 16).fill(Ink(0x6A5FC0, 0.7)), a.box(2, 2, 68, 68, 14).fill(ink);
        a.box(4, 5, 64, 63, 12).fillDown(Ink(0x211945), Ink(0x2E2560));
        sheet.add("well", std::move(a));
    }
    {
        Art a(200, 12);  // between parts of a paper
        a.box(0, 5, 200, 2.4, 1).fill(Ink(0xC79A66, 0.8));
        a.lines({{100, 0.5}, {108, 6}, {100, 11.5}, {92, 6}}).fill(Ink(0xB98A5A));
        sheet.add("line", std::move(a));
    }
    {
        const Ink paper(0xFFFDF6), edge(0xB98A5A);
        Art a(60, 60);  // what somebody says
        a.box(0, 0, 60, 60, 17).fill(edge), a.box(2.5, 2.5, 55, 55, 14.5).fill(paper);
        sheet.add("talk", std::move(a));
        Art t(22, 26);  // points from its left edge to the speaker, and covers that edge
        // The paper triangle goes to x 22, the edge triangle just to 19. The last 3 therefore show
        // paper colour, enough to cover the 2.5 wide rim of the talk box.
        t.lines({{19, 1}, {19, 25}, {1, 13}}, 2).fill(edge), t.lines({{22, 4.5}, {22, 21.5}, {5.5, 13}}, 1).fill(paper);
        sheet.add("talk_tail", std::move(t));
    }
    {
        Art a(64, 64);  // the key that takes back the last character
        a.lines({{3, 32}, {20, 13}, {60, 13}, {60, 51}, {20, 51}}, 5)
            .solid({.colour = Ink(0x8C80DC), .shade = 4, .light = 2, .edge = 3, .outline = ink});
        for (const double d : {-1.0, 1.0}) a.lines({{30, 32 - d * 9}, {48, 32 + d * 9}}).stroke(cream, 5);
        sheet.add("erase", std::move(a));
    }
}

void addActivityNames(Sheet& sheet) {
    // namesIn gives the second word after the id and leaves out lines with too few words. A name
    // therefore holds no blanks, and a table that cannot be opened yields no pictures rather than
    // an error.
    for (const auto& [id, name] : namesIn("activities", 2)) {
        Art a(132, 38);
        a.box(1, 1, 130, 36, 17).fill(ink);
        a.box(3.5, 3.5, 125, 30, 14.5).fillDown(lighter(violet, 0.15), Ink(0x5B3FA8));
        a.box(12, 6, 108, 8, 4).fill(Ink(0xFFFFFF, 0.22));
        a.glyph(font::title, name, 66, 19, 25).stroke(ink, 5);
        a.glyph(font::title, name, 66, 19, 25).fill(cream);
        sheet.add("activity_" + std::to_string(id), std::move(a));
    }
}

Art titlePicture() {  // behind the login, wide enough for every screen; the name on it is the valley's
    Art a(864, 1280);
    a.picture(cityGround(), 0, 0, 1.2);
    a.oval(432, 300, 420, 300).fillRound(432, 300, 420, Ink(0xFFF4D6, 0.55), Ink(0xFFF4D6, 0));
    const auto hero = [&](int id, double x, double y, double scale) {
        const Art half = halfPicture(figure(id));
        a.picture(half, x - half.width() * scale / 2, y - half.height() * scale, scale);
    };
    hero(1008, 236, 925, 1.08), hero(1001, 640, 925, 1.08), hero(1002, 440, 985, 1.3);
    for (int k = 0; k < 12; ++k) {  // the half pictures end behind bushes
        // The row bends up towards the sides, where the outer heroes end higher. For k = 0 the
        // foot is 1010 + 0 - 70 = 940, for k = 5 it is 1010 + 24 - 6.4 = 1027.6.
        const double foot = 1010 + k * 7 % 3 * 12 - 70 * std::abs(k - 5.5) / 5.5;
        bush(a, -10 + k * 80, foot, 130, Ink(k % 2 ? 0x69B552 : 0x5AA54C), 3 + k);
    }
    // Two shades overlap from y 1000 down, which makes the lower part darkest. They come before
    // the title, so that it stays bright.
    a.box(0, 760, 864, 520).fillDown(Ink(0x2B1B4D, 0), Ink(0x2B1B4D, 0.98));
    a.box(0, 1000, 864, 280).fillDown(Ink(0x2B1B4D, 0), Ink(0x2B1B4D, 0.8));
    bigTitle(a, "晨光谷", 432, 214, 150);
    return a;
}
