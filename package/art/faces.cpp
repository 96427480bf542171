// The faces of the chat, each made from eyes, a mouth and an extra: "expression_01" to "expression_62". New look: a case
// below; new face: a row.
#include <cmath>

#include "kit.h"

using namespace colour;

namespace {

// Paints round faces of 64 by 64 by stacking parts. For each row of `faces`, `addFaces` paints the
// head in the row's skin, calls `drawEye` once per side, then `drawMouth` and `drawExtra`, and
// moves the picture to the sheet. The parts share nothing but the canvas and its fixed places:
// eyes at x 22 and 42 and y 30, the mouth round (32, 44). Later parts cover earlier ones, so the
// order of these calls matters. A face's name comes from its place in the table.
enum class Eyes { open, smile, shut, wide, wink, cross, heart, star, angry, sad, sleepy, money, up, tears, dizzy,
    shades };
enum class Mouth { smile, grin, laugh, flat, frown, open, tongue, kiss, teeth, wave, zip, fang, small, none };
enum class Extra { none, blush, sweat, tear, anger, zzz, question, exclaim, halo, horns, crown, hat, hand, thumb,
    heart, steam,
    light, party, fever, sword, note };

// The defaults let a row stop after the mouth. A row that sets `skin` must still write out the
// extra, if need be as `Extra::none`, since the fields are filled in order.
struct Look {
    Eyes eyes;
    Mouth mouth;
    Extra extra = Extra::none;
    Ink skin{0xFFCF4A};
};

// Skins for rows that leave the yellow default. `pale` also fills the letters of `Extra::zzz`, so
// changing it changes both.
const Ink pale{0xB8D8F0}, hot{0xF0705A}, green{0x9ACB5A}, lilac{0xB89AE8};

// The order is part of the result: the seventh row is "expression_07". A row put in the middle
// renames all rows after it, so new ones belong at the end.
const Look faces[] = {
    {Eyes::open, Mouth::smile, Extra::blush}, {Eyes::smile, Mouth::grin}, {Eyes::smile, Mouth::laugh}, {Eyes::tears,
        Mouth::laugh},
    {Eyes::cross, Mouth::laugh, Extra::tear}, {Eyes::heart, Mouth::grin}, {Eyes::wink, Mouth::smile}, {Eyes::wink,
        Mouth::tongue},
    {Eyes::cross, Mouth::tongue}, {Eyes::shut, Mouth::kiss, Extra::heart}, {Eyes::smile, Mouth::small, Extra::blush},
    {Eyes::star, Mouth::laugh}, {Eyes::shades, Mouth::smile}, {Eyes::money, Mouth::grin}, {Eyes::open, Mouth::flat},
    {Eyes::up, Mouth::flat}, {Eyes::shut, Mouth::flat}, {Eyes::open, Mouth::wave, Extra::sweat}, {Eyes::smile,
        Mouth::grin, Extra::sweat},
    {Eyes::sad, Mouth::frown}, {Eyes::sad, Mouth::frown, Extra::tear}, {Eyes::tears, Mouth::open}, {Eyes::shut,
        Mouth::frown, Extra::tear},
    {Eyes::angry, Mouth::frown}, {Eyes::angry, Mouth::teeth, Extra::anger, hot}, {Eyes::angry, Mouth::open,
        Extra::steam, hot},
    {Eyes::wide, Mouth::open}, {Eyes::wide, Mouth::small, Extra::exclaim}, {Eyes::wide, Mouth::teeth, Extra::sweat,
        pale},
    {Eyes::dizzy, Mouth::wave}, {Eyes::dizzy, Mouth::open, Extra::none, pale}, {Eyes::sleepy, Mouth::small, Extra::zzz},
    {Eyes::shut, Mouth::open, Extra::zzz}, {Eyes::up, Mouth::small, Extra::question}, {Eyes::open, Mouth::zip},
        {Eyes::shut, Mouth::small, Extra::hand},
    {Eyes::smile, Mouth::grin, Extra::thumb}, {Eyes::smile, Mouth::smile, Extra::halo}, {Eyes::angry, Mouth::grin,
        Extra::horns, lilac},
    {Eyes::open, Mouth::grin, Extra::crown}, {Eyes::smile, Mouth::laugh, Extra::party}, {Eyes::up, Mouth::grin,
        Extra::light},
    {Eyes::sad, Mouth::wave, Extra::fever, green}, {Eyes::cross, Mouth::wave, Extra::none, green}, {Eyes::angry,
        Mouth::flat, Extra::sword},
    {Eyes::open, Mouth::fang}, {Eyes::wink, Mouth::grin, Extra::hat}, {Eyes::shut, Mouth::smile, Extra::note},
        {Eyes::heart, Mouth::tongue, Extra::blush},
    {Eyes::star, Mouth::small, Extra::blush}, {Eyes::sleepy, Mouth::flat}, {Eyes::sleepy, Mouth::smile}, {Eyes::wide,
        Mouth::zip},
    {Eyes::tears, Mouth::wave}, {Eyes::smile, Mouth::fang, Extra::horns, hot}, {Eyes::cross, Mouth::teeth},
        {Eyes::shades, Mouth::grin, Extra::thumb},
    {Eyes::open, Mouth::smile, Extra::heart}, {Eyes::sad, Mouth::small, Extra::blush}, {Eyes::up, Mouth::frown,
        Extra::sweat},
    {Eyes::wide, Mouth::laugh, Extra::exclaim}, {Eyes::shut, Mouth::laugh, Extra::party},
};

// The dark outline goes down first, so that the coloured shape covers its inner part and thin
// strokes of the glyph keep their width.
void symbol(Art& a, const char* text, double x, double y, double size, Ink top, Ink bottom) {
    a.glyph(font::symbols, text, x, y, size).stroke(ink, 4), a.glyph(font::symbols, text, x, y, size).silhouette(top,
        bottom);
}
// Same order as in `symbol`, but the glyph is looked up by name in the font of marks and gets a
// plain gradient.
void named(Art& a, const char* name, double x, double y, double size, Ink top, Ink bottom) {
    a.glyph(font::marks, mark(name), x, y, size).stroke(ink, 4), a.glyph(font::marks, mark(name), x, y,
        size).fillDown(top, bottom);
}

// `side` is -1 for the eye on the left of the picture and 1 for the other, and mirrors the shapes
// that are not symmetric. Some kinds call back with `Eyes::open` and add to it; that case makes no
// further call, so this ends after one step.
void drawEye(Art& a, Eyes kind, double x, double side) {
    const double y = 30;
    const auto line = [&](const std::vector<Spot>& spots) { a.curve(spots).stroke(ink, 3.4); };
    switch (kind) {
        // The glint sits to the upper left in both eyes and is not mirrored, in keeping with the
        // light on the head.
        case Eyes::open: a.oval(x, y, 3.6, 5).fill(ink), a.oval(x - 1, y - 2, 1.3, 1.6).fill(cream); break;
        // y grows downwards, so a middle spot at y - 4 makes an arch here, and one at y + 3 makes
        // the sagging lid of `shut`.
        case Eyes::smile: line({{x - 5, y + 2}, {x, y - 4}, {x + 5, y + 2}}); break;
        case Eyes::shut: line({{x - 5, y - 1}, {x, y + 3}, {x + 5, y - 1}}); break;
        // Ink, white and pupil lie on each other; the radii differ by 1.6 both ways, which leaves
        // an even rim.
        case Eyes::wide: a.oval(x, y, 6.6, 7.4).fill(ink), a.oval(x, y, 5, 5.8).fill(Ink(0xFFFFFF)), a.oval(x, y, 2,
            2.4).fill(ink); break;
        // The left eye closes and the right one stays open.
        case Eyes::wink: side < 0 ? line({{x - 5, y + 1}, {x, y - 3}, {x + 5, y + 1}}) : drawEye(a, Eyes::open, x,
            side); break;
        // `side` mirrors the corner where the two strokes meet: it lies at 22 - 3 = 19 on the left
        // and 42 + 3 = 45 on the right.
        case Eyes::cross: line({{x - 4 * side, y - 5}, {x + 3 * side, y}}), line({{x + 3 * side, y}, {x - 4 * side,
            y + 5}}); break;
        case Eyes::heart: named(a, "heart", x, y, 15, Ink(0xFF8A9A), red); break;
        case Eyes::star: named(a, "star", x, y, 16, Ink(0xFFFFFF), Ink(0xFFE27A)); break;
        // The brow falls towards the nose: on the left it runs from y - 9 to y - 3, on the right
        // from y - 3 to y - 9.
        case Eyes::angry: drawEye(a, Eyes::open, x, side), line({{x - 6, y - 6 + 3 * side}, {x + 6,
            y - 6 - 3 * side}}); break;
        // The opposite slope: the left brow rises from y - 6.5 to y - 11.5 towards the nose.
        case Eyes::sad: drawEye(a, Eyes::open, x, side), line({{x - 5, y - 9 - 2.5 * side}, {x + 5,
            y - 9 + 2.5 * side}}); break;
        case Eyes::sleepy: a.box(x - 5, y, 10, 4, 2).fill(ink), line({{x - 6, y - 1}, {x + 6, y - 1}}); break;
        case Eyes::money: a.glyph(font::body, "￥", x, y, 15).stroke(Ink(0xFFF0A0), 3), a.glyph(font::body, "￥", x, y,
            15).fill(Ink(0x2F7D3B)); break;
        // Both pupils move the same way, up and a little right, so the eyes look at one point.
        case Eyes::up: a.oval(x, y, 5.4, 6).fill(ink), a.oval(x, y, 4, 4.6).fill(Ink(0xFFFFFF)), a.oval(x + 1,
            y - 2.4, 2, 2.2).fill(ink); break;
        // The stream comes before the lid, which hides its top edge. It runs down to y = 52, and
        // the mouth, painted later, covers it where they meet.
        case Eyes::tears:
            a.box(x - 3.5, y, 7, 22, 3).fillDown(Ink(0xBFF0FF), Ink(0x4FB2E8));
            line({{x - 5, y + 1}, {x, y - 3}, {x + 5, y + 1}});
            break;
        // Twenty-four dots on a spiral: the distance grows with the angle to 11.5 * 0.48 = 5.5, in
        // a little under two turns.
        case Eyes::dizzy:
            for (double t = 0; t < 12; t += 0.5)
                a.oval(x + t * 0.48 * std::cos(t), y + t * 0.48 * std::sin(t), 1.2, 1.2).fill(ink);
            break;
        // The bridge is drawn with the left lens alone. Its length of 20 is the distance between
        // the eyes, and the right lens then covers its end, so move these numbers together.
        case Eyes::shades:
            a.box(x - 10, y - 6, 20, 13, 5).fill(ink), a.lines({{x - 5, y - 3}, {x, y - 3}, {x - 4, y + 3}},
                1).fill(Ink(0xFFFFFF, 0.5));
            if (side < 0) a.lines({{x, y - 4}, {x + 20, y - 4}}).stroke(ink, 3.4);
    }
}

void drawMouth(Art& a, Mouth kind) {
    const double x = 32, y = 44;
    const auto line = [&](const std::vector<Spot>& spots) { a.curve(spots).stroke(ink, 3.2); };
    // An open mouth with a flat top, `w` to each side and `h` deep. The same shape first bounds
    // the filling and is then stroked, so the outline hides the cut edge.
    const auto bowl = [&](double w, double h, bool teeth) {
        const std::vector<Spot> shape{{x - w, y - 3}, {x + w, y - 3}, {x + w * 0.7, y + h * 0.7}, {x, y + h},
            {x - w * 0.7, y + h * 0.7}};
        a.blob(shape, 0.5).inside([&] {
            a.box(0, 0, 64, 64).fill(Ink(0x8A2A3A));
            // The tongue is centred on the lowest point, so its lower half is cut off. For the
            // grin, with `h` = 8, its top reaches y = 48.
            a.oval(x, y + h, w * 0.6, h * 0.5).fill(Ink(0xFF8A8A));
            // The strip starts above the lip and is cut at y - 3, which leaves teeth about 4 high.
            if (teeth) a.box(x - w, y - 5, w * 2, 6).fill(Ink(0xFFFFFF));
        });
        a.blob(shape, 0.5).stroke(ink, 2.8);
    };
    switch (kind) {
        case Mouth::smile: line({{x - 9, y - 1}, {x, y + 5}, {x + 9, y - 1}}); break;
        case Mouth::grin: bowl(11, 8, true); break;
        case Mouth::laugh: bowl(12, 13, true); break;
        case Mouth::flat: line({{x - 8, y + 1}, {x + 8, y + 1}}); break;
        case Mouth::frown: line({{x - 8, y + 4}, {x, y - 2}, {x + 8, y + 4}}); break;
        case Mouth::open: a.oval(x, y + 2, 6, 8).fill(ink), a.oval(x, y + 5, 3.6, 3.4).fill(Ink(0xE0586A)); break;
        case Mouth::tongue:
            line({{x - 9, y - 2}, {x, y + 2}, {x + 9, y - 2}});
            a.box(x - 1, y, 9, 11, 4.5).solid({.colour = Ink(0xFF7A8A), .shade = 1.5, .light = 0, .edge = 2.2,
                .outline = ink});
            break;
        case Mouth::kiss: line({{x - 2, y - 4}, {x + 4, y - 1}, {x - 1, y + 1}, {x + 4, y + 4}, {x - 2, y + 7}}); break;
        case Mouth::teeth:
            a.box(x - 11, y - 3, 22, 11, 4).solid({.colour = Ink(0xFFFFFF), .shade = 0, .light = 0, .edge = 2.8,
                .outline = ink});
            // At y + 2.5 the line halves the box, which spans y - 3 to y + 8. The upright lines
            // stop one short of its edges.
            a.lines({{x - 10, y + 2.5}, {x + 10, y + 2.5}}).stroke(ink, 1.6);
            for (const double d : {-5.0, 0.0, 5.0}) a.lines({{x + d, y - 2}, {x + d, y + 7}}).stroke(ink, 1.6);
            break;
        case Mouth::wave: line({{x - 10, y + 2}, {x - 5, y - 2}, {x, y + 2}, {x + 5, y - 2}, {x + 10, y + 2}}); break;
        case Mouth::zip:
            line({{x - 11, y + 1}, {x + 11, y + 1}});
            // Stitches at -9, -4.5, 0, 4.5 and 9; the bound of 11 is loose so that the last is
            // kept.
            for (double d = -9; d < 11; d += 4.5) a.lines({{x + d, y - 3}, {x + d, y + 5}}).stroke(ink, 1.8);
            break;
        case Mouth::fang:
            line({{x - 9, y - 1}, {x, y + 4}, {x + 9, y - 1}});
            a.lines({{x + 2, y + 2}, {x + 8, y}, {x + 6, y + 9}}, 1).solid({.colour = Ink(0xFFFFFF), .shade = 0,
                .light = 0, .edge = 1.8, .outline = ink});
            break;
        case Mouth::small: a.oval(x, y + 1, 3, 2.6).fill(ink); break;
        case Mouth::none: break;
    }
}

// Comes last, so extras lie over the head, eyes and mouth. Their places are fixed numbers on the
// 64 by 64 canvas and do not follow the other parts.
void drawExtra(Art& a, Extra kind) {
    // (x, y) is near the middle of the drop: the tip is `s` above it and the foot 0.8 `s` below.
    // `drop(53, 16, 8)` spans y 8 to 22.4.
    const auto drop = [&](double x, double y, double s) {
        a.blob({{x, y - s}, {x + s * 0.6, y + s * 0.2}, {x, y + s * 0.8}, {x - s * 0.6, y + s * 0.2}}, 0.9)
            .solid({.colour = Ink(0x6FD0F5), .shade = 1.5, .light = 1, .edge = 2, .outline = ink});
    };
    switch (kind) {
        case Extra::none: break;
        // Half clear, so the skin shades through.
        case Extra::blush: for (const double x : {14.0, 50.0}) a.oval(x, 39, 5.5, 3.6).fill(Ink(0xFF6A5A, 0.5)); break;
        case Extra::sweat: drop(53, 16, 8); break;
        case Extra::tear: drop(14, 42, 7); break;
        case Extra::anger: symbol(a, "💢", 52, 14, 22, Ink(0xFF6A5A), red); break;
        case Extra::zzz:
            a.glyph(font::title, "Z", 46, 14, 18).stroke(ink, 3.5), a.glyph(font::title, "Z", 46, 14, 18).fill(pale);
            a.glyph(font::title, "z", 57, 7, 12).stroke(ink, 3), a.glyph(font::title, "z", 57, 7, 12).fill(pale);
            break;
        case Extra::question: a.glyph(font::title, "?", 52, 13, 25).stroke(ink, 5), a.glyph(font::title, "?", 52, 13,
            25).fill(sky); break;
        case Extra::exclaim: a.glyph(font::title, "!", 54, 13, 25).stroke(ink, 5), a.glyph(font::title, "!", 54, 13,
            25).fill(red); break;
        // A line of 3 over one of 6 leaves 1.5 of dark on either side, an outline for a ring that
        // has no filling.
        case Extra::halo: a.oval(32, 7, 17, 4.6).stroke(ink, 6), a.oval(32, 7, 17, 4.6).stroke(Ink(0xFFF0A0), 3); break;
        case Extra::horns:
            // `d` mirrors the horn about x = 32: its first corner is at 20 or 44.
            for (const double d : {-1.0, 1.0})
                a.blob({{32 + d * 12, 13}, {32 + d * 20, 2}, {32 + d * 25, 3}, {32 + d * 22, 18}}, 0.7)
                    .solid({.colour = Ink(0x8A2A4A), .shade = 2, .light = 1, .edge = 2.4, .outline = ink});
            break;
        case Extra::crown: named(a, "crown", 32, 9, 24, lighter(gold, 0.5), amber); break;
        case Extra::hat:
            // The top of the hat comes before the brim, which covers its lower edge.
            a.box(18, 1, 28, 13, 4).solid({.colour = Ink(0x4A4390), .shade = 3, .light = 1, .edge = 2.4,
                .outline = ink});
            a.box(11, 11, 42, 6, 3).solid({.colour = Ink(0x4A4390), .shade = 1, .light = 1, .edge = 2.4,
                .outline = ink});
            break;
        case Extra::hand: symbol(a, "✋", 47, 48, 24, Ink(0xFFE9A8), gold); break;
        case Extra::thumb: named(a, "thumb-up", 50, 50, 22, Ink(0xFFE9A8), gold); break;
        case Extra::heart: named(a, "heart", 52, 46, 19, Ink(0xFF9AAA), red); break;
        case Extra::steam: for (const double x : {6.0, 58.0}) a.oval(x, 18, 6.5, 5).solid({.colour = cream,
            .shade = 1.5, .light = 0, .edge = 2, .outline = ink}); break;
        case Extra::light: named(a, "lightbulb", 50, 11, 21, Ink(0xFFFFD0), gold); break;
        case Extra::party:
            a.lines({{24, 15}, {34, -3}, {43, 14}}, 2).solid({.colour = violet, .shade = 3, .light = 1, .edge = 2.4,
                .outline = ink});
            // The third number is both size and colour choice: above 2.3 a dot is sky, else rose.
            // Resizing one across that limit recolours it.
            for (const auto& [x, y, r] : std::vector<Dot>{{8, 8, 2.4}, {56, 6, 2.8}, {60, 22, 2.2}, {4, 24,
                2}}) a.oval(x, y, r, r).fill(r > 2.3 ? sky : rose);
            break;
        case Extra::fever:
            // The stick is tilted by 28 degrees from (43, 49). The red bulb is placed outside that
            // turn, by hand, near its far end, so it must be moved when the angle or length
            // changes.
            a.at(43, 49, 28, 1, [&] { a.box(-2.5, -4, 20, 5.6, 2.8).solid({.colour = Ink(0xFFFFFF), .shade = 0,
                .light = 0, .edge = 2, .outline = ink}); });
            a.oval(57, 57, 3.6, 3.6).fill(red);
            break;
        case Extra::sword: symbol(a, "🗡", 51, 48, 24, Ink(0xFFFFFF), steel); break;
        // The last case ends without a break; a case added after it needs one here.
        case Extra::note: named(a, "music-note", 53, 14, 22, Ink(0xBFE8FF), sky);
    }
}

}  // namespace

void addFaces(Sheet& sheet) {
    int number = 0;
    for (const Look& f : faces) {
        Art a(64, 64);
        // The ink disc is wider than the skin by 2.4 and sits half a point lower, so the rim is
        // about 1.9 thick at the top and 2.9 at the bottom, like a small shadow.
        a.oval(32, 34, 27, 27).fill(ink);
        // The gradient starts at (24, 22), not at the middle, and so lights the head from the
        // upper left.
        a.oval(32, 33.5, 24.6, 24.6).fillRound(24, 22, 42, lighter(f.skin, 0.5), darker(f.skin, 0.12));
        a.oval(24, 19, 9, 4.5).fill(Ink(0xFFFFFF, 0.5));
        drawEye(a, f.eyes, 22, -1), drawEye(a, f.eyes, 42, 1);
        drawMouth(a, f.mouth), drawExtra(a, f.extra);
        // Counted before use, so names start at 01. One zero is put before a single digit; from
        // 100 on the number simply grows longer.
        const std::string digits = std::to_string(++number);
        sheet.add("expression_" + std::string(digits.size() < 2 ? "0" : "") + digits, std::move(a));
    }
}
