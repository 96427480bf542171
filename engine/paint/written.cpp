/*
 * Breaks text into lines, caches the result and draws it. get() looks a text up with its font,
 * size, width and indent, and lets layOut() place the letters if it is new; draw() then aligns the
 * lines in an area and drawLine() paints them, from a picture font when the font number is below 0
 * and from made letters otherwise. Layout is in unscaled units, so the canvas scale matters only
 * when drawing. Laid-out texts hold font numbers, which ties this cache to the picture font store.
 */
#include "engine/paint/written.h"

#include "engine/paint/canvas.h"
#include "engine/paint/forget.h"
#include "engine/paint/letters.h"
#include "engine/paint/picture_font.h"

#include <algorithm>
#include <functional>
#include <unordered_map>

namespace engine {

namespace {

constexpr Look ink{42 / 255.f, 27 / 255.f, 69 / 255.f};  // the edge around letters

// Numbers and Latin words stay whole, and no line begins with closing punctuation or a space.
bool mayBreak(char32_t before, char32_t after) {
    constexpr std::u32string_view closing = U" ,.!?:;)]%，。！？：；、）】》”’…";
    // With this, "ab" never breaks inside, while a Chinese character may be parted from a Latin
    // letter on either side.
    const auto word = [](char32_t letter) { return letter > U' ' && letter < 0x250; };
    return closing.find(after) == closing.npos && !(word(before) && word(after));
}

// The first letter of what stays together up to there.
size_t lastPiece(const std::vector<Written::Letter>& letters, size_t end) {
    // `end` must be above 0. In "ab 好!" with end 5, "!" may not begin a line, so the walk goes on
    // to 好 and returns 3.
    size_t first = end - 1;
    while (first > 0 && !mayBreak(letters[first - 1].code, letters[first].code)) --first;
    return first;
}

Written layOut(std::string_view text, std::string_view fontName, float fontSize, float width, float indent) {
    Written out;
    const bool pictures = PictureFont::named(fontName);
    out.font = pictures ? PictureFont::number(fontName) : Letters::font(fontName);
    out.fontSize = std::clamp(int(std::lround(fontSize)), 1, 400);
    // The pointer stays good because nothing below adds a font.
    const PictureFont* const own = pictures ? &PictureFont::get(out.font) : nullptr;
    out.lineHeight = own ? own->height : std::round(fontSize * 1.25f);

    auto& letters = out.letters;
    float pen = indent;
    size_t first = 0, open = 0;  // of the present line: its first letter, the last one that may begin another
    const auto endLine = [&](size_t end, float length) {
        out.lines.push_back({first, end, length});
        first = end;
    };
    size_t paragraph = 0;  // its first letter
    float cut = 0;         // where the line above ends, with its spaces
    const auto endParagraph = [&] {
        const size_t end = letters.size();
        // Needs a line above within the same paragraph, and a last line that is one single piece.
        if (first > paragraph && first < end && letters[first].code > 0x250 && lastPiece(letters, end) == first) {
            // One character alone in the last line: the one before it comes along.
            Written::Line& above = out.lines.back();
            // Six characters 20 wide in a width of 100 break into 5 and 1. Here from = 4, moved =
            // 80 and shift = 100 - 80 = 20, so the fifth goes to x = 0, the sixth to 20, and the
            // lines hold 4 and 2.
            const size_t from = lastPiece(letters, first);
            const float moved = letters[from].x, shift = cut - moved;
            // The line above must keep at least one letter, and the longer last line must still
            // fit.
            if (from > above.first && pen + shift <= width) {
                for (size_t i = from; i < end; ++i) letters[i].x += i < first ? -moved : shift;
                pen += shift;
                above = {above.first, from, moved};
                first = from;
            }
        }
        // An empty paragraph makes a line as well, so empty text is one line high and a newline at
        // the end adds one.
        endLine(end, pen);
        paragraph = end;
        pen = 0;
    };
    for (char32_t code : readUtf8(text)) {
        if (code == U'\r') continue;
        if (code == U'\n') {
            endParagraph();
            continue;
        }
        if (code == U'\t') code = U' ';
        float advance;
        if (own) {
            const auto found = own->letters.find(code);
            // Letters the picture font lacks are dropped here, and drawLine() relies on that when
            // it looks them up with at().
            if (found == own->letters.end()) continue;
            advance = float(found->second.width) - own->overlap;
        } else {
            advance = Letters::advance(out.font, out.fontSize, code);
        }
        const size_t at = letters.size();
        // Must come before the push, while back() is still the letter before this one.
        if (at > first && mayBreak(letters.back().code, code)) open = at;
        letters.push_back({code, pen});
        pen += advance;
        // The first letter of a line stays even if it is too wide, or the loop would break lines
        // without end. After an indent on the first line it may still move down, which leaves that
        // line empty.
        const bool only = at == first && (indent == 0 || !out.lines.empty());
        // A space may hang over the edge, so it causes no break itself; the next letter does.
        // Width 0 or less means no wrapping.
        if (width <= 0 || pen <= width || only || code == U' ') continue;
        if (open <= first) open = at;  // one word longer than the line
        const float moved = cut = letters[open].x;
        size_t last = open;
        while (last > first + 1 && letters[last - 1].code == U' ') --last;  // spaces at the end take no room
        endLine(open, last < open ? letters[last].x : moved);
        // What follows the break moves to the start of the new line, and the pen with it.
        for (size_t i = open; i < letters.size(); ++i) letters[i].x -= moved;
        pen -= moved;
    }
    endParagraph();
    for (Written::Line& line : out.lines) {
        // Each advance left out one overlap, but the last letter has no neighbour. Two letters 30
        // wide with overlap 7 give 46, and 53 with this.
        if (own && line.end > line.first) line.width += own->overlap;
        out.size.width = std::max(out.size.width, line.width);
    }
    out.size.height = out.lineHeight * float(out.lines.size());
    return out;
}

// The key for looking up, made of views, so that a text already known is found without copying its
// strings.
struct Wanted {
    std::string_view text, font;
    float fontSize, width, indent;
    bool operator==(const Wanted&) const = default;
};
struct Key {
    std::string text, font;
    float fontSize, width, indent;
    // Lets the stored key go through the same hash and comparison as Wanted, which finding one by
    // the other depends on.
    operator Wanted() const { return {text, font, fontSize, width, indent}; }
};
struct Hash {
    using is_transparent = void;
    size_t operator()(const Wanted& one) const {
        const auto hash = std::hash<std::string_view>();
        const auto number = std::hash<float>();
        return hash(one.text) ^ hash(one.font) * 3 ^ number(one.fontSize) * 5 ^ number(one.width) * 7 ^
               number(one.indent) * 11;
    }
};
struct Equal {
    using is_transparent = void;
    bool operator()(const Wanted& one, const Wanted& other) const { return one == other; }
};
using Texts = std::unordered_map<Key, Written, Hash, Equal>;

// Two generations: what was not asked for while the younger one filled up is gone.
struct Store {
    Texts young, old;
};
Store& store() {
    static Store& one = *new Store;
    return one;
}

}  // namespace

// The entry is in `young` on return, so the reference outlives the next change of generations. The
// one after that frees it, unless the text was asked for again in between.
const Written& Written::get(std::string_view text, std::string_view font, float fontSize, float width,
                            float indent) {
    const Wanted wanted{text, font, fontSize, width, indent};
    auto& [young, old] = store();
    if (const auto known = young.find(wanted); known != young.end()) return known->second;
    if (young.size() >= 1000) {
        old = std::move(young);
        // A map that was moved from may hold anything, so it is emptied before use.
        young.clear();
    }
    if (const auto known = old.find(wanted); known != old.end())
        return young.insert(old.extract(known)).position->second;
    Key key{std::string(text), std::string(font), fontSize, width, indent};
    return young.emplace(std::move(key), layOut(text, font, fontSize, width, indent)).first->second;
}
// Ends all references from get(). Texts must go when picture fonts do, since their font numbers
// would then mean no font or another one.
void forgetTexts() { store() = {}; }

void Written::drawLine(Canvas& canvas, const Matrix& place, const Line& line, Point low, const Look& look,
                       int edge) const {
    if (font < 0) {
        const auto& pictures = PictureFont::get(font).letters;
        for (size_t i = line.first; i < line.end; ++i)
            canvas.picture(place, pictures.at(letters[i].code), {low.x + letters[i].x, low.y}, 1, look);
        return;
    }
    // Letters are made in the size in which they are shown, so that they are sharp in large windows, too.
    const float back = 1 / canvas.scale;
    // At font size 20 and scale 1.5 the letter is made in size 30 and drawn at 1 / 1.5, so it
    // takes the room the layout gave it.
    const int shown = std::max(1, int(std::lround(float(fontSize) * canvas.scale)));
    // Half of what the line is higher than the font goes above the letters, rounded to whole
    // units.
    const float above = std::round((lineHeight - Letters::height(font, fontSize)) / 2);
    const float base = low.y + lineHeight - above - Letters::rise(font, fontSize);
    for (size_t i = line.first; i < line.end; ++i) {
        const auto& letter = Letters::get(font, shown, edge, letters[i].code);
        if (letter.picture)
            canvas.picture(place, letter.picture, {low.x + letters[i].x + letter.left * back, base + letter.low * back},
                           back, look);
    }
}

void Written::draw(Canvas& canvas, const Matrix& asked, Size area, float alignX, float alignY, const Look& look,
                   float edge) const {
    const Matrix place = canvas.snapped(asked);  // all letters the same way
    // alignY 1 is the top and 0 the bottom: text 40 high in an area of 100 has its top at 100, 70
    // or 40 for 1, 0.5 and 0.
    const float top = area.height - std::round((area.height - size.height) * (1 - alignY));
    Look edgeLook = ink;
    // The edge keeps its own colour but fades with the text.
    edgeLook.opacity = look.opacity;
    // Picture fonts get no edge, and a thin one may round to 0.
    const int width = font < 0 ? 0 : int(std::lround(edge * canvas.scale));
    for (const int now : {width, 0}) {  // first all edges: they lie over each other
        for (size_t i = 0; i < lines.size(); ++i) {
            const Point low{std::round((area.width - lines[i].width) * alignX), top - lineHeight * float(i + 1)};
            drawLine(canvas, place, lines[i], low, now ? edgeLook : look, now);
        }
        // Without an edge the first pass already was the text, and a second would draw it twice.
        if (!now) break;
    }
}

}  // namespace engine
