// Pictures of battle effects, digits and the words over units. An effect that moves is a figure with these pictures
// as parts. New effect: a block in `addEffects`; glow = the shape blurred in its light colour, then the shape, then a
// white core.
#include <cmath>

#include "kit.h"

using namespace colour;

// The same word is drawn three times, from the widest stroke to the bare letters, so a white rim
// stays visible inside a dark one. The canvas is only room to draw in and is trimmed afterwards,
// but a word that needs more than 460 by 110 would be cut off.
Art skillTitle(const std::string& text, Ink top, Ink bottom) {
    Art a(460, 110);
    a.glyph(font::title, text, 230, 55, 88).stroke(ink, 17);
    a.glyph(font::title, text, 230, 55, 88).stroke(Ink(0xFFFFFF), 8);
    a.glyph(font::title, text, 230, 55, 88).fillDown(top, bottom);
    return a.trimmed();
}

void addEffects(Sheet& sheet) {
    // These pictures are not trimmed: each keeps the size given here, margins included. Movements
    // turn and scale a picture round a point reckoned from its width and height, so a new size
    // shifts the drawing against that point.
    const auto add = [&](const char* name, int w, int h, const std::function<void(Art&)>& draw) {
        Art a(w, h);
        draw(a);
        sheet.add(name, std::move(a));
    };
    add("fx_slash", 190, 170, [](Art& a) {
        // Runs along the outer edge to the lower right and back along the inner one, which makes a
        // sickle with two pointed ends.
        const std::vector<Spot> arc{{20, 22}, {96, 14}, {158, 60}, {172, 150}, {140, 92}, {88, 48}};
        a.blob(arc, 0.9).soft(Ink(0xFFB03A, 0.9), 10);
        a.blob(arc, 0.9).fillDown(Ink(0xFFF8D8), Ink(0xFFC24A));
        // The white core follows the same sickle a few points further in, so the coloured shape
        // stays visible as its rim.
        a.blob({{40, 24}, {98, 22}, {148, 62}, {164, 126}, {136, 78}, {90, 38}}, 0.9).fill(Ink(0xFFFFFF));
    });
    add("fx_burst", 170, 170, [](Art& a) {
        a.oval(85, 85, 80, 80).fillRound(85, 85, 80, Ink(0xFFB83A, 0.85), Ink(0xFF7A2A, 0));
        std::vector<Spot> p, q;
        Dice d(4);
        // 22 corners at steps of 360 / 22 degrees make a star with 11 tips: even corners get a
        // chance radius from 58 to 78, odd ones the fixed 34 of the notches.
        for (int k = 0; k < 22; ++k) {
            const double t = k * M_PI / 11, r = k % 2 ? 34 : d(58, 78);
            // The core uses the same radius times 0.62, so each of its tips points into a tip of
            // the star: 70 outside gives 43.4 inside.
            p.push_back({85 + r * std::cos(t), 85 + r * std::sin(t)}),
                q.push_back({85 + r * 0.62 * std::cos(t), 85 + r * 0.62 * std::sin(t)});
        }
        a.lines(p, 1).solid({.colour = Ink(0xFFD23D), .shade = 0, .light = 0, .edge = 3.4, .fall = 0.1,
            .outline = Ink(0xD9482B)});
        a.lines(q, 1).fill(Ink(0xFFFFF0));
    });
    add("fx_circle", 230, 110, [](Art& a) {  // lies on the ground
        a.oval(115, 55, 108, 50).fillRound(115, 55, 108, Ink(0x58E0F0, 0.05), Ink(0x58E0F0, 0.5));
        // From here on the middle is the origin and heights shrink to 0.46, so plain circles come
        // out as rings lying on the ground: radius 104 becomes 104 by about 48, which fits into
        // 230 by 110. The glow above is drawn before this and needs its own flat oval.
        cairo_translate(a, 115, 55);
        cairo_scale(a, 1, 0.46);
        for (const auto& [r, w] : std::vector<Spot>{{104, 5}, {92, 2.5}, {58, 3}})
            a.oval(0, 0, r, r).stroke(Ink(0xBDF8FF, 0.95), w);
        // Two triangles with corners on the ring of radius 92, the second turned by half of 120
        // degrees, form a star with six points. The 0.3 turns the whole star a little, so that no
        // corner lies exactly on the axis.
        for (int t = 0; t < 2; ++t) {
            std::vector<Spot> p;
            for (int k = 0; k < 3; ++k)
                p.push_back({92 * std::cos((k + t * 0.5) * 2 * M_PI / 3 + 0.3),
                    92 * std::sin((k + t * 0.5) * 2 * M_PI / 3 + 0.3)});
            a.lines(p).stroke(Ink(0xE8FFFF, 0.9), 3.2);
        }
    });
    add("fx_bolt", 150, 70, [](Art& a) {  // flies to the right
        // Pointed at the left and blunt at the right, with the white spot near the front, so it
        // has a direction; mirrored it would seem to fly backwards.
        a.blob({{6, 35}, {70, 14}, {120, 10}, {144, 35}, {120, 60}, {70, 56}}, 0.9).soft(Ink(0x7A6BFF, 0.9), 9);
        a.blob({{10, 35}, {76, 20}, {118, 17}, {138, 35}, {118, 53}, {76, 50}}, 0.9)
            .fillDown(Ink(0xBDF0FF), Ink(0x7A8CFF));
        a.oval(116, 35, 17, 15).fill(Ink(0xFFFFFF));
    });
    add("fx_chain", 70, 130, [](Art& a) {  // a piece of lightning: begins and ends in the middle, so that pieces join
        // Both ends are at x = 35, half of the width of 70, and on the very edges 0 and 130.
        // Moving either end would break the line where two pieces meet.
        const std::vector<Spot> way{{35, 0}, {20, 30}, {48, 52}, {22, 84}, {46, 106}, {35, 130}};
        a.lines(way).stroke(Ink(0x7A6BFF, 0.55), 24), a.lines(way).stroke(Ink(0x8FB8FF, 0.95), 13), a.lines(way).stroke(Ink(0xFFFFFF), 6);
    });
    add("fx_arrow", 96, 24, [](Art& a) {
        a.lines({{4, 12}, {78, 12}}).stroke(Ink(0xFFFFFF, 0.5), 9);
        a.lines({{8, 12}, {80, 12}}).stroke(ink, 6), a.lines({{8, 12}, {80, 12}}).stroke(lighter(wood, 0.4), 2.8);
        a.lines({{76, 3}, {94, 12}, {76, 21}}, 1)
            .solid({.colour = steel, .shade = 2, .light = 1, .edge = 2, .outline = ink});
        // Each pair of feathers leaves the shaft at x + 8 and runs back to x, 8 above and 8 below
        // the shaft at y = 12.
        for (const double x : {6.0, 13.0})
            a.lines({{x + 8, 12}, {x, 4}}).stroke(red, 3), a.lines({{x + 8, 12}, {x, 20}}).stroke(red, 3);
    });
    add("fx_heal", 130, 170, [](Art& a) {
        a.oval(65, 148, 52, 18).fillRound(65, 148, 52, Ink(0xD8FFB8, 0.9), Ink(0x8CF07A, 0));
        // The beam narrows upwards, from 86 wide at the foot to 46 at the top.
        a.lines({{22, 150}, {108, 150}, {88, 10}, {42, 10}}, 30).soft(Ink(0xA8F58A, 0.4), 9);
        // Each entry is the middle of a plus sign and half the length of its bars.
        for (const auto& [x, y, s] : std::vector<Dot>{{34, 60, 11}, {92, 40, 13}, {64, 92, 15},
            {30, 122, 12}, {98, 108, 10}, {66, 24, 9}}) {
            // Both dark bars come before both light ones; taken bar by bar, the second dark bar
            // would cut through the light one at the crossing. With s = 10 the dark bars are 9.5
            // wide and the light ones 5, which leaves a rim.
            a.lines({{x, y - s}, {x, y + s}}).stroke(Ink(0x2F9E4A), s * 0.95);
            a.lines({{x - s, y}, {x + s, y}}).stroke(Ink(0x2F9E4A), s * 0.95);
            a.lines({{x, y - s}, {x, y + s}}).stroke(Ink(0xDFFFC0), s * 0.5);
            a.lines({{x - s, y}, {x + s, y}}).stroke(Ink(0xDFFFC0), s * 0.5);
        }
    });
    add("cloud", 300, 130, [](Art& a) {
        // Middle and radius of each puff; the heights are 0.78 of the radius, so they come out
        // flattened.
        const std::vector<Dot> puffs{{50, 80, 30}, {96, 58, 42}, {154, 48, 44}, {210, 66, 38},
            {254, 84, 26}};
        // Three passes over all puffs and not one pass for each: first all shadows, 8 lower, then
        // all white bodies, which cover the shadows between them and join into one cloud, then the
        // shading on top.
        for (const auto& [x, y, r] : puffs) a.oval(x, y + 8, r, r * 0.78).soft(Ink(0x8FA6E0, 0.6), 5);
        for (const auto& [x, y, r] : puffs) a.oval(x, y, r, r * 0.78).fill(Ink(0xFFFFFF));
        for (const auto& [x, y, r] : puffs)
            a.oval(x + r * 0.1, y + r * 0.2, r * 0.8, r * 0.5).soft(Ink(0xDCE6FF, 0.8), 5);
    });
    add("smoke", 50, 50, [](Art& a) { a.oval(25, 25, 15, 14).soft(Ink(0xFFFFFF, 0.8), 5); });
    add("fx_ready", 128, 170, [](Art& a) {  // glow round a full card
        // One outline in three widths, from wide and faint to narrow and bright. The margin of 12
        // round the box gives the glow its room: 12 + 104 + 12 = 128.
        a.box(12, 12, 104, 146, 20).stroke(Ink(0xFFD23D, 0.35), 20);
        a.box(12, 12, 104, 146, 20).stroke(Ink(0xFFE88A, 0.7), 11);
        a.box(12, 12, 104, 146, 20).stroke(Ink(0xFFFFF0), 4);
    });
    add("fx_ring", 120, 60, [](Art& a) {  // under the chosen hero
        a.oval(60, 30, 52, 24).stroke(Ink(0x2F9E4A, 0.9), 8), a.oval(60, 30, 52, 24).stroke(Ink(0xC9FF8A), 4);
    });
    add("fx_band", 720, 260, [](Art& a) {  // behind a cut-in
        // The slanting band reaches 10 beyond the picture on both sides, so its ends never show.
        // What is drawn inside is clipped to it, which lets the streaks start and stop anywhere.
        a.lines({{-10, 40}, {730, 8}, {730, 222}, {-10, 254}}).inside([&] {
            a.box(0, 0, 720, 260).fillDown(Ink(0xFFB52E), Ink(0xE5533D));
            Dice d(12);
            for (int i = 0; i < 46; ++i) {
                // The four rolls are made in this order for each streak, and the colour takes a
                // fifth, so adding or swapping a roll changes the streaks that follow.
                const double x = d(-100, 700), y = d(10, 250), l = d(120, 420), w = d(2, 9);
                // A thin sliver, widest at three quarters of its length. It climbs 0.043 for each
                // point to the right, the same slope as the band, which rises 32 over 740, so the
                // streaks run along its edges.
                a.lines({{x, y}, {x + l * 0.75, y - l * 0.032 - w}, {x + l, y - l * 0.043},
                    {x + l * 0.75, y - l * 0.032 + w}}).fill(d(0, 1) < 0.7 ? Ink(0xFFF3C0, 0.75) : Ink(0xB02E4F, 0.4));
            }
        });
        // With the 16 added and taken away these lines lie on the band's edges: 24 gives 40 at the
        // left and 8 at the right, 238 gives 254 and 222. They are drawn outside the clip, which
        // would cut away half their width.
        for (const double y : {24.0, 238.0}) {
            a.lines({{-10, y + 16}, {730, y - 16}}).stroke(ink, 11);
            a.lines({{-10, y + 16}, {730, y - 16}}).stroke(gold, 5);
        }
    });
    // words over units: hits orange, gains green, losses violet, what turns a blow aside blue
    const Ink blow(0xFF5A2A), gain(0x4FC23D), loss(0xA05CE8), aside(0x58B7F0);
    const struct { const char *name, *text; Ink colour; } words[] = {
        {"baoji", "暴击!", blow}, {"jinengdd", "技能打断", blow}, {"jiafang", "防御提升", gain}, {"jiagong", "攻击提升", gain},
        {"jiasu", "加速", gain},
        {"jianfang", "防御降低", loss}, {"jiangong", "攻击降低", loss}, {"jiansu", "减速", loss}, {"shanbi", "闪避", aside},
        {"fsmy", "法术免疫", aside},
        {"wlmy", "物理免疫", aside}, {"shxs", "伤害吸收", aside}, {"jiangshang", "减伤", aside}, {"hudun", "护盾", aside}};
    // The name in the table becomes the picture's name behind "text_", as in "text_baoji". Dark
    // stroke, white stroke and filling go on in that order, as in skillTitle.
    for (const auto& w : words) {
        Art a(260, 64);
        a.glyph(font::title, w.text, 130, 32, 46).stroke(ink, 11);
        a.glyph(font::title, w.text, 130, 32, 46).stroke(Ink(0xFFFFFF), 5);
        a.glyph(font::title, w.text, 130, 32, 46).fillDown(lighter(w.colour, 0.45), w.colour);
        sheet.add(std::string("text_") + w.name, a.trimmed());
    }
    // One picture for each letter, named by prefix and letter, such as "hurt7". Trimming leaves
    // each as wide as its glyph, so the digits differ in width.
    const auto digits = [&](const std::string& prefix, const std::string& letters, Ink top, Ink bottom, double size) {
        for (const char letter : letters) {
            const std::string s(1, letter);
            Art a(60, 70);
            a.glyph(font::title, s, 30, 35, size).stroke(ink, 9);
            a.glyph(font::title, s, 30, 35, size).fillDown(top, bottom);
            Art t = a.trimmed();
            // Trimmed, a minus would be only a low strip. Plus and minus are therefore set in the
            // middle of a picture of 0.86 of the size: 36 high at size 42, 29 at size 34.
            if (letter == '+' || letter == '-') {  // keep the line's height
                Art full(t.width(), int(size * 0.86));
                full.picture(t, 0, (full.height() - t.height()) / 2.0);
                sheet.add(prefix + s, std::move(full));
            } else sheet.add(prefix + s, std::move(t));
        }
    };
    digits("hurt", "0123456789-", Ink(0xFFF6B0), Ink(0xFF5A2A), 42),
        digits("heal", "0123456789+", Ink(0xF4FFD0), Ink(0x4FC23D), 42),
        digits("gold", "0123456789/:+-", Ink(0xFFF8D8), Ink(0xFFC24A), 34);
    add("fx_aim", 130, 66, [](Art& a) {  // under the chosen enemy
        a.oval(65, 33, 54, 25).stroke(Ink(0x8A1F2E, 0.9), 9), a.oval(65, 33, 54, 25).stroke(Ink(0xFF8A6A), 4);
        // The two wedges mirror each other round x = 65 and point inwards: from 8 the tip lies at
        // 65 - 57 * 0.6 = 30.8, from 122 at 99.2.
        for (const double x : {8.0, 122.0}) a.lines({{x, 26}, {65 + (x - 65) * 0.6, 33}, {x, 40}}).fill(Ink(0xFFD0B0));
    });
    add("fx_finger", 96, 110, [](Art& a) {
        a.blob({{20, 12}, {32, 10}, {44, 44}, {66, 42}, {84, 56}, {82, 88}, {62, 104}, {36, 98}, {18, 70}, {28, 62}}, 0.7)
            .solid({.colour = cream, .shade = 5, .light = 2.5, .edge = 3.4, .outline = ink});
        // Two short strokes for the folds between the bent fingers.
        a.curve({{50, 46}, {54, 60}}).stroke(ink, 2.6), a.curve({{64, 46}, {67, 60}}).stroke(ink, 2.6);
    });
    add("fx_pointer", 70, 90, [](Art& a) {
        // An arrow pointing down, even on both sides of x = 35, which is the middle of the
        // picture.
        a.lines({{24, 6}, {46, 6}, {46, 44}, {64, 44}, {35, 84}, {6, 44}, {24, 44}}, 4)
            .solid({.colour = gold, .shade = 5, .light = 3, .edge = 3.4, .outline = ink});
    });
    add("fx_ember", 40, 56, [](Art& a) {
        // The glow runs out to opacity 0 at its rim, so no edge shows round the flame.
        a.oval(20, 34, 19, 20).fillRound(20, 34, 19, Ink(0xFFB83A, 0.9), Ink(0xFF7A2A, 0));
        a.blob({{12, 46}, {9, 32}, {18, 22}, {21, 6}, {29, 24}, {31, 36}, {27, 46}}, 0.9).fillDown(Ink(0xFFF3A0), Ink(0xFF8A2E));
    });
    add("fx_glimmer", 120, 120, [](Art& a) {
        a.oval(60, 60, 58, 58).fillRound(60, 60, 58, Ink(0xFFF4C8, 0.55), Ink(0xFFE88A, 0));
        // Eight corners, alternately at the full radius and at a quarter of it both ways, make a
        // sparkle with four points: for {84, 34, 9} one tip is at x = 93 and the corner beside it
        // at 86.25, 36.25.
        for (const auto& [x, y, r] : std::vector<Dot>{{34, 44, 7}, {84, 34, 9}, {70, 84, 6}})
            a.lines({{x, y - r}, {x + r * 0.25, y - r * 0.25}, {x + r, y}, {x + r * 0.25, y + r * 0.25}, {x, y + r},
                {x - r * 0.25, y + r * 0.25}, {x - r, y}, {x - r * 0.25, y - r * 0.25}}).fill(Ink(0xFFFFFF, 0.95));
    });
    add("road_dot", 26, 16, [](Art& a) { a.oval(13, 8, 11, 6).fill(ink), a.oval(13, 7, 9, 4.6).fillDown(Ink(0xFFF0A0), gold); });
    // The light field starts at 2, 2 and is 80 by 10, just the size of the two bars below, so a
    // bar laid there leaves a dark rim of 2 on each side.
    add("blood_ground", 84, 14, [](Art& a) { a.box(0, 0, 84, 14, 6).fill(ink), a.box(2, 2, 80, 10, 4).fill(Ink(0x4A3F68)); });
    add("blood_own", 80, 10, [](Art& a) { a.box(0, 0, 80, 10, 4).fillDown(Ink(0xB8F08A), Ink(0x4FA83D)); });
    add("blood_enemy", 80, 10, [](Art& a) { a.box(0, 0, 80, 10, 4).fillDown(Ink(0xFFB08A), Ink(0xD9402B)); });
    // The edge bulges towards the middle of the eye, 755 at the centre against 700 at the sides;
    // the lower lid is the same shape upside down. The two have to stay alike to meet evenly.
    add("eyelid_up", 900, 760, [](Art& a) { a.blob({{0, 0}, {900, 0}, {900, 700}, {450, 755}, {0, 700}}, 0.4).fill(Ink(0x140C24)); });
    add("eyelid_down", 900, 760, [](Art& a) { a.blob({{0, 760}, {0, 60}, {450, 5}, {900, 60}, {900, 760}}, 0.4).fill(Ink(0x140C24)); });
    add("handbill", 220, 260, [](Art& a) {
        a.box(2, 2, 216, 256, 12).fill(ink);
        a.box(8, 8, 204, 244, 7).fillDown(cream, paper);
        a.glyph(font::title, "号外", 110, 62, 84).fill(Ink(0xD9402B));
        // Bars stand in for lines of print, 20 apart from 122 to 222; the last is shorter, like
        // the end of a paragraph.
        for (int line = 0; line < 6; ++line) a.box(28, 122 + 20 * line, line == 5 ? 90 : 164, 8, 4).fill(sand);
    });
    const struct { const char *name, *text; Ink top, bottom; } titles[] = {
        {"start", "战斗开始", 0xFFF3A0, 0xFF8A2E}, {"won", "胜利", 0xFFF3A0, 0xFF9A2E}, {"strengthened", "强化成功", 0xE8FFB0, 0x4FA83D},
        {"star", "升星成功", 0xFFF3A0, 0xFF9A2E}, {"advanced", "进阶成功", 0xC8F4FF, 0x3F7FD0}};
    // The screen effects ask for these pictures by name, "title_won" for one, so a name changed in
    // the table must be changed there too.
    for (const auto& t : titles) sheet.add(std::string("title_") + t.name, skillTitle(t.text, t.top, t.bottom));
}
