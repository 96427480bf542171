/*
 * Turns the lines of a layout file into a tree of plans for a screen of 720 by 1280. `compile`
 * puts in the texts, takes out styles and root settings, and hands the remaining lines to
 * `Writer`, which walks them recursively. Groups, rows and grids leave no plan of their own: they
 * only work out the box in which their lines are placed. A style is replaced by its filled-in
 * lines, which are then written like any others, and a kind becomes a plan among its parent's
 * children. Positions count from the parent's lower left corner, y upwards. Errors are thrown as
 * `Mistake` with the line, while warnings are collected in the layout.
 */
#include "compile.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace {

// `corner` also makes the whole surrounding box the default size, `writes` makes a bare word a
// colour instead of a picture, and `pressed` makes a size compulsory.
struct Kind { bool corner, writes, pressed; };  // held by its lower left corner; shows text; takes touches

const std::map<std::string, Kind> kinds = {
    {"panel", {true, false, false}}, {"image", {false, false, false}}, {"text", {false, true, false}},
    {"button", {false, false, true}}, {"bar", {false, false, false}}, {"slider", {false, false, true}},
    {"field", {false, true, true}}, {"scroll", {true, false, false}}, {"list", {true, false, false}},
    {"pages", {true, false, false}}};

// A bare word becomes the property and value beside it. `touch` and `free` set the same property,
// so the later one on a line wins. A picture called like a flag has to be written with its ending,
// as `grey.png`.
const std::map<std::string, std::pair<const char*, bool>> flags = {
    {"hidden", {"visible", false}}, {"touch", {"touch", true}}, {"free", {"touch", false}}, {"off", {"enabled", false}},
    {"clip", {"clips", true}}, {"stretch", {"nineSlice", true}}, {"grows", {"growsWhenPressed", true}},
    {"mirror", {"flipX", true}}, {"sideways", {"sideways", true}}, {"grey", {"grey", true}}};

// Tells `set` how to read the value: words go in as they are, pictures get their ending, colours
// and fonts are looked up in the styles, and a size is two plain numbers.
enum class As { number, word, picture, colour, font, size };
const std::map<std::string, std::pair<const char*, As>> keys = {
    {"size", {"fontSize", As::number}}, {"outline", {"outline", As::number}}, {"percent", {"percent", As::number}},
    {"z", {"z", As::number}}, {"tag", {"tag", As::number}}, {"scale", {"scale", As::number}},
    {"turn", {"rotation", As::number}}, {"opacity", {"opacity", As::number}}, {"gap", {"gap", As::number}},
    {"pressed", {"pressed", As::picture}}, {"knob", {"knob", As::picture}}, {"note", {"note", As::word}},
    {"colour", {"colour", As::colour}}, {"font", {"font", As::font}}, {"inner", {"inner", As::size}}};

std::string fileOf(const std::string& picture) {  // frames are called by their whole name
    return picture.find('.') == picture.npos ? picture + ".png" : picture;
}

// The whole text must be a number: strtof stops at the first character it can't use, so "12px"
// leaves `end` on the p and is refused. Empty text needs its own test, since there `end` is
// already at the closing zero.
float number(const Line& line, const std::string& text) {
    char* end = nullptr;
    const float value = std::strtof(text.c_str(), &end);
    if (text.empty() || *end) throw Mistake(line, "\"" + text + "\" is no number");
    return value;
}

// x and y are the lower left corner, counted within the widget that will be the parent.
struct Box { float x = 0, y = 0, w = 0, h = 0; };

// "120" from the left or bottom, "r40" and "t40" from the right or top edge, "c", "c+8" and "c-8" from the centre.
float along(const Line& line, const std::string& text, char farEdge, float from, float length) {
    // Must come before the next test, which would ask for a number in the empty rest. In a width
    // of 720, "c-8" gives 352 and "r40" gives 680. Only the far edge of its own direction is
    // known, so "t40" as an x is refused as no number.
    if (text == "c") return from + length / 2;
    if (text.starts_with('c')) return from + length / 2 + number(line, text.substr(1));
    if (text.starts_with(farEdge)) return from + length - number(line, text.substr(1));
    return from + number(line, text);
}

// "300x40"; * is the width or height of what the line stands in, h always its height: "*-20x40", "h-20x18".
bool readSize(const Line& line, const std::string& text, const Box& in, float& w, float& h) {
    const size_t x = text.find('x');
    // False means that this is no size at all, and the caller may try the word as something else.
    // A word that passes but can't be read, such as "4-4", is a mistake.
    if (text.find_first_not_of("0123456789.*-+xh") != text.npos || text.find_first_of("0123456789*") == text.npos)
        return false;
    const auto length = [&](const std::string& t, float whole) {
        // In a box of 300x40, "*-20x40" gives 280 by 40 and "h-20x18" gives 20 by 18. What follows
        // the * or h carries its own sign, so it is simply added.
        if (t[0] == 'h') whole = in.h;
        else if (t[0] != '*') return number(line, t);
        return t.size() == 1 ? whole : whole + number(line, t.substr(1));
    };
    w = length(text.substr(0, x), in.w);
    // Without an x only the width is set, and the height keeps what the caller put there before.
    if (x != text.npos) h = length(text.substr(x + 1), in.h);
    return true;
}

// Goes through the words of the line and of everything below it, at any depth.
void eachWord(auto&& line, const auto& change) {
    for (Word& word : line.words) change(word);
    for (Line& l : line.below) eachWord(l, change);
}

void replaceAll(std::string& text, const std::string& what, const std::string& by) {
    // Goes on behind the text just put in; otherwise a replacement that contains `what` would be
    // replaced forever. `what` must not be empty.
    for (size_t at = 0; (at = text.find(what, at)) != text.npos; at += by.size()) text.replace(at, what.size(), by);
}

// `times 0..5` repeats its lines, # being the number.
std::vector<Line> unrolled(const std::vector<Line>& lines) {
    std::vector<Line> out;
    for (const Line& line : lines) {
        if (line.words[0].value != "times") {
            out.push_back(line);
            continue;
        }
        const std::string range = line.words.size() == 2 ? line.words[1].value : "";
        const size_t dots = range.find("..");
        if (dots == range.npos) throw Mistake(line, "write `times 0..5`");
        // Both ends count: 0..5 gives six copies, 5..0 none.
        for (int i = int(number(line, range.substr(0, dots))); i <= number(line, range.substr(dots + 2)); ++i)
            for (Line copy : line.below) {
                // Reaches the lines further down as well, so a # at any depth below takes the
                // number of this `times`.
                eachWord(copy, [&](Word& w) { replaceAll(w.value, "#", std::to_string(i)); });
                out.push_back(copy);
            }
    }
    return out;
}

// Puts values for `<key>` and `<key:default>`. False: one is missing, and the line with it.
bool fillIn(Line& line, const std::map<std::string, std::string>& values) {
    for (Word& word : line.words)
        for (size_t from = 0; (from = word.value.find('<', from)) != word.value.npos;) {
            const size_t to = word.value.find('>', from), colon = word.value.find(':', from);
            if (to == word.value.npos) throw Mistake(line, "< without >");
            // A missing colon is npos, larger than any position, so this holds only if the colon
            // stands before the closing bracket. `<w:120>` becomes 120 when no w is given, while
            // `<w>` drops the line.
            const bool standard = colon < to;
            const auto value = values.find(word.value.substr(from + 1, (standard ? colon : to) - from - 1));
            if (value == values.end() && !standard) return false;
            const std::string by = value == values.end() ? word.value.substr(colon + 1, to - colon - 1) : value->second;
            word.value.replace(from, to - from + 1, by);
            // Skips the value just put in, so a < inside it is not taken for another key.
            from += by.size();
        }
    // A line below that lacks a value disappears with everything under it, and the rest stays.
    // This is how a style leaves out parts that a use doesn't ask for.
    std::erase_if(line.below, [&](Line& l) { return !fillIn(l, values); });
    return true;
}

Mistake noName(const Line& line) {
    return Mistake(line, "after \"" + line.words[0].value + "\" comes a name, or - for none");
}

// Keeps references to the styles and the layout, so both must outlive it. Plans go into the parent
// handed down, warnings into the layout.
class Writer {
public:
    Writer(const Styles& styles, Layout& layout) : styles_(styles), layout_(layout) {}

    // `screenX`: where the parent's left edge lies on a screen of 720; not a number inside scrolled areas.
    void write(const std::vector<Line>& lines, Plan& parent, const Box& in, float screenX) {
        for (const Line& line : unrolled(lines)) write(line, parent, in, screenX);
    }

private:
    void write(const Line& line, Plan& parent, const Box& in, float screenX) {
        const std::string& what = line.words[0].value;
        // The lines go straight into the same parent, just within a smaller box. The parent's left
        // edge stays the same, and so does `screenX`.
        if (what == "group") return write(line.below, parent, boxOf(line, in), screenX);
        if (what == "row" || what == "column" || what == "grid") return inTurn(line, parent, in, screenX);
        if (const auto kind = kinds.find(what); kind != kinds.end())
            return widget(line, kind->second, parent, in, screenX);
        if (const auto style = styles_.styles.find(what); style != styles_.styles.end()) {
            // Counts styles nested in one another, whichever they are, so the 21st level is
            // refused and a circle of styles ends here too.
            if (++depth_ > 20) throw Mistake(line, "the style \"" + what + "\" uses itself");
            write(worn(line, style->second), parent, in, screenX);
            --depth_;
            return;
        }
        throw Mistake(line, "no kind or style is called \"" + what + "\"");
    }

    // Gives the lines of a style filled in for one use. Keys that the style asks for fill its
    // gaps; all other words go to its first line, as do the lines below the use if the style has
    // no `<lines>`.
    std::vector<Line> worn(const Line& use, const Line& style) {
        std::string wanted;
        Line body = style;
        // The words are joined with a blank between them, so that no key can seem to arise from
        // the end of one and the start of the next.
        eachWord(body, [&](Word& w) { wanted += w.value + ' '; });
        const auto asks = [&](const std::string& key) {
            return wanted.find("<" + key + ">") != wanted.npos || wanted.find("<" + key + ":") != wanted.npos;
        };
        if (use.words.size() < 2 || use.words[1].quoted || !use.words[1].key.empty())
            throw noName(use);
        const std::string here = "\1";  // stands for <lines> until they are put in
        std::map<std::string, std::string> values{{"name", use.words[1].value}, {"lines", here}};
        std::vector<Word> rest;
        for (size_t i = 2; i < use.words.size(); ++i) {
            const Word& w = use.words[i];
            // Quoted text without a key counts as `text`. If the style doesn't ask for it, it goes
            // on to the first line and becomes the text there.
            const std::string key = w.quoted && w.key.empty() ? "text" : w.key;
            if (!key.empty() && asks(key)) values[key] = w.value;
            else rest.push_back(w);
        }
        if (!fillIn(body, values)) throw Mistake(use, "something is missing");
        // Also reached when `fillIn` has dropped every line, and needed because the first one is
        // used below.
        if (body.below.empty()) throw Mistake(style, "an empty style");
        // Done before the lines of the use are put in, so that those keep their own numbers.
        standAt(body, use);
        Line& first = body.below.front();
        // Added at the end because later words win in `widget`: a use can thus change what the
        // style has set.
        first.words.insert(first.words.end(), rest.begin(), rest.end());
        if (!putIn(body.below, here, use.below))
            first.below.insert(first.below.end(), use.below.begin(), use.below.end());
        return body.below;
    }

    static void standAt(Line& line, const Line& use) {  // mistakes name the layout's line, not the style's
        line.file = use.file, line.number = use.number;
        for (Line& l : line.below) standAt(l, use);
    }

    // Looks depth first for a line that begins with the marker, and puts the wanted lines in its
    // place, in their order. Only the first one found is replaced.
    static bool putIn(std::vector<Line>& lines, const std::string& here, const std::vector<Line>& wanted) {
        for (size_t i = 0; i < lines.size(); ++i) {
            if (lines[i].words[0].value == here) {
                lines.erase(lines.begin() + long(i));
                lines.insert(lines.begin() + long(i), wanted.begin(), wanted.end());
                return true;
            }
            if (putIn(lines[i].below, here, wanted)) return true;
        }
        return false;
    }

    // Starts from the surrounding box, so a group without size or place covers all of it. The
    // place is that of the centre: 300x200 @c,t100 on the whole screen has its lower left corner
    // at 210, 1080.
    Box boxOf(const Line& line, const Box& in) {
        Box box = in;
        std::string x = "c", y = "c";
        for (size_t i = 1; i < line.words.size(); ++i) {
            const std::string& w = line.words[i].value;
            if (w[0] == '@') split(line, w, x, y);
            else if (!readSize(line, w, in, box.w, box.h)) throw Mistake(line, "a group has no \"" + w + "\"");
        }
        box.x = along(line, x, 'r', in.x, in.w) - box.w / 2;
        box.y = along(line, y, 't', in.y, in.h) - box.h / 2;
        return box;
    }

    static void split(const Line& line, const std::string& place, std::string& x, std::string& y) {
        const size_t comma = place.find(',');
        if (comma == place.npos) throw Mistake(line, "write a place as @120,40");
        x = place.substr(1, comma - 1), y = place.substr(comma + 1);
    }

    // row 124 @80,300   column 90 @c,t60   grid 3 202x270 @c,t150
    void inTurn(const Line& line, Plan& parent, const Box& in, float screenX) {
        // Unrolled before counting, so that each copy made by `times` gets a cell of its own.
        const std::vector<Line> lines = unrolled(line.below);
        const std::string& what = line.words[0].value;
        const bool grid = what == "grid";
        const int count = int(lines.size());
        std::string x = "c", y = "c";
        float w = 0, h = 0;
        if (line.words.size() < (grid ? 3u : 2u)) throw Mistake(line, "a " + what + " needs its step");
        // A row is a grid with as many columns as entries, a column one with a single column. An
        // empty row has 0 here, hence the max further down; the loop that divides by it then
        // doesn't run.
        const int across = grid ? int(number(line, line.words[1].value)) : what == "row" ? count : 1;
        if (grid && (across < 1 || !readSize(line, line.words[2].value, in, w, h)))
            throw Mistake(line, "write `grid 3 202x270 @c,t150`: columns, step, place");
        // Only the step along the line is set. The other side of each cell stays 0, so * or h has
        // nothing to measure there.
        if (!grid) (what == "row" ? w : h) = number(line, line.words[1].value);
        if (line.words.size() > (grid ? 3u : 2u)) split(line, line.words.back().value, x, y);
        float left = along(line, x, 'r', in.x, in.w), top = along(line, y, 't', in.y, in.h);
        // `left` and `top` are the centre of the first cell; with a c the whole block is centred
        // instead. Four entries in a row of step 124 start at 360 - 186 = 174 on the screen.
        // Taking the smaller number centres a grid's only, unfilled line too.
        if (x[0] == 'c') left -= (std::min(across, count) - 1) * w / 2;
        // The number of lines is rounded up: 7 entries in 3 columns make (7 + 2) / 3 = 3. As y
        // grows upwards, the first line goes up by half the distance to the last.
        if (y[0] == 'c') top += ((count + across - 1) / std::max(across, 1) - 1) * h / 2;
        for (int i = 0; i < count; ++i)
            write(lines[i], parent, {left + i % across * w - w / 2, top - i / across * h - h / 2, w, h}, screenX);
    }

    // Reads the words, checks the sizes, places the widget, writes what is below into it, and only
    // then adds it to its parent.
    void widget(const Line& line, const Kind& kind, Plan& parent, const Box& in, float screenX) {
        if (line.words.size() < 2) throw noName(line);
        const std::string name = line.words[1].value == "-" ? "" : line.words[1].value;
        Plan plan{{"kind", line.words[0].value}}, more = Plan::object();
        if (!name.empty()) plan["name"] = name;
        std::string x = "c", y = "c";
        // A place is that of the centre unless `left`, `right` or `top` moves the hold to an edge.
        float w = kind.corner ? in.w : 0, h = kind.corner ? in.h : 0, holdX = 0.5f, holdY = 0.5f;
        for (size_t i = 2; i < line.words.size(); ++i) {
            const auto& [key, value, quoted] = line.words[i];
            // The order decides what a word means: size before flag, and picture or colour only
            // when nothing else fits. A picture called by digits alone is therefore read as a size
            // unless its ending is written.
            if (!key.empty()) set(line, more, key, value);
            else if (quoted) more["text"] = value;
            else if (value[0] == '@') split(line, value, x, y);
            else if (readSize(line, value, in, w, h)) continue;
            else if (const auto f = flags.find(value); f != flags.end()) more[f->second.first] = f->second.second;
            else if (value == "left" || value == "right") holdX = value == "left" ? 0 : 1;
            else if (value == "top") holdY = 1;
            else if (kind.writes) set(line, more, "colour", value);
            else more["picture"] = fileOf(value);
        }
        if ((holdX != 0.5f && !w) || (holdY != 0.5f && !h)) throw Mistake(line, "what is held by an edge needs a size");
        // Text may have a width alone; its height then stays 0.
        if (w && !h && !kind.writes) throw Mistake(line, "the height is missing");
        if (kind.pressed && (!w || !h)) throw Mistake(line, "what takes touches needs a size");
        if (!line.below.empty() && !h && !kind.corner) throw Mistake(line, "what holds others needs a size");
        if (more.contains("nineSlice") && (!w || !h)) throw Mistake(line, "what is stretched needs a size");
        float left = along(line, x, 'r', in.x, in.w) - holdX * w, low = along(line, y, 't', in.y, in.h) - holdY * h;
        // Rounds the edge, not the centre: 75 wide around 360 would start at 322.5, so it starts
        // at 323 and the centre becomes 360.5.
        if (w) left = std::round(left), low = std::round(low);  // on whole pixels: sharp, and nine-slices without seams
        plan["x"] = tidy(kind.corner ? left : left + w / 2);
        plan["y"] = tidy(kind.corner ? low : low + h / 2);
        if (w) plan["w"] = tidy(w), plan["h"] = tidy(h);
        // Comes after name, place and size, so that what the words have set wins over them.
        plan.update(more);
        if (w && kind.writes) plan["alignX"] = holdX, plan["alignY"] = holdY;

        const bool scrolls = kind.corner && line.words[0].value != "panel";
        // A touch word on the line goes before what is usual for the kind; hidden widgets and
        // those held by their corner are left out.
        const bool takes = plan.value("touch", kind.pressed) && plan.value("visible", true) && !kind.corner;
        // Turned by 90 degrees, the height lies across the screen. Inside scrolled areas `screenX`
        // is not a number, both comparisons below are false, and no warning is given.
        const float half = (plan.value("rotation", 0) % 180 ? h : w) / 2, middle = screenX + left + w / 2;
        if (takes && (middle - half < 72 || middle + half > 648))
            layout_.warnings.push_back(line.file + ":" + std::to_string(line.number) + ": warning: \"" + name +
                "\" takes touches outside of x 72 to 648, which narrow phones do not show");
        // The children count from this widget's own lower left corner. `inner` gives them another
        // area than the visible one, for contents larger than their window.
        Box inside{0, 0, w, h};
        if (plan.contains("inner")) inside.w = plan["inner"][0], inside.h = plan["inner"][1];
        write(line.below, plan, inside, scrolls ? NAN : screenX + left);

        Plan& siblings = parent["children"];
        // Groups, rows and styles put their widgets into the same parent, so names must differ
        // across all of them; nameless ones may repeat.
        for (const Plan& other : siblings)
            if (!name.empty() && other.value("name", "") == name)
                throw Mistake(line, "its parent has a \"" + name + "\" already, so this one is never found");
        siblings.push_back(std::move(plan));
    }

    void set(const Line& line, Plan& plan, const std::string& key, const std::string& value) {
        const auto known = keys.find(key);
        if (known == keys.end()) throw Mistake(line, "no property or part is called \"" + key + "\"");
        const auto& [name, as] = known->second;
        // Gives the value behind the name, so the plan holds the colour or font itself and no
        // longer depends on the styles.
        const auto listed = [&](const std::map<std::string, std::string>& list, const char* what) {
            const auto found = list.find(value);
            if (found == list.end()) throw Mistake(line, std::string("no ") + what + " is called \"" + value + "\"");
            return found->second;
        };
        if (as == As::number) plan[name] = tidy(number(line, value));
        else if (as == As::word) plan[name] = value;
        else if (as == As::picture) plan[name] = fileOf(value);
        else if (as == As::colour) plan[name] = listed(styles_.colours, "colour");
        else if (as == As::font) plan[name] = listed(styles_.fonts, "font");
        else {
            const size_t x = value.find('x');
            if (x == value.npos) throw Mistake(line, "\"" + value + "\" needs two numbers");
            plan[name] = {tidy(number(line, value.substr(0, x))), tidy(number(line, value.substr(x + 1)))};
        }
    }

    // Keeps two decimals: 12 stays a whole number, 12.346 becomes 12.35. The last rounding is done
    // in double, since a float such as 0.1 would otherwise bring a tail of further digits along.
    static Plan tidy(float value) {  // whole numbers without a fraction
        const float rounded = std::round(value * 100) / 100;
        return rounded == std::floor(rounded) ? Plan(int(rounded)) : Plan(std::round(double(value) * 100) / 100);
    }

    const Styles& styles_;
    Layout& layout_;
    int depth_ = 0;  // of styles within styles
};

}  // namespace

void Styles::add(const Line& line) {
    if (line.words.size() < 2) throw Mistake(line, "a style needs a name");
    const std::string& name = line.words[1].value;
    // `Writer` looks among the kinds first, so a style of that name would never be used.
    if (kinds.contains(name)) throw Mistake(line, "\"" + name + "\" is a kind already");
    // A style of the same name is replaced, so a layout can have its own version of a shared one.
    styles[name] = line;
}

void Styles::read(const std::string& file) {
    for (const Line& line : readLines(file)) {
        const std::string& what = line.words[0].value;
        if (line.words.size() < 2) throw Mistake(line, "needs a name");
        const std::string& name = line.words[1].value;
        if (what == "style") add(line);
        else if (line.words.size() == 3 && what == "colour") colours[name] = line.words[2].value;
        else if (line.words.size() == 3 && what == "font") fonts[name] = line.words[2].value;
        else throw Mistake(line, "here stand styles, colours and fonts");
    }
}

void Styles::readTexts(const std::string& file) {
    std::ifstream in(file);
    // The first word of each entry is the key, the rest of its line the text. A file that can't be
    // opened gives no texts, which shows only when a layout asks for one.
    for (std::string number, text; in >> number && std::getline(in >> std::ws, text);) texts[number] = text;
}

// The styles come as a copy, so those that a layout adds for itself don't reach the next one.
Layout compile(const std::string& file, Styles styles) {
    Layout out;
    out.name = std::filesystem::path(file).stem();
    out.root = {{"kind", "panel"}, {"name", out.name}, {"x", 0}, {"y", 0}, {"w", 720}, {"h", 1280}, {"touch", true}};
    std::vector<Line> body;
    for (Line& line : readLines(file)) {
        eachWord(line, [&](Word& w) {
            // Quoted words keep their $ as it is. A text put in counts as quoted from then on, so
            // it is shown as text and not taken for a picture or a size.
            if (w.quoted || w.value[0] != '$') return;
            const auto text = styles.texts.find(w.value.substr(1));
            if (text == styles.texts.end()) throw Mistake(line, "there is no text " + w.value);
            w.value = text->second, w.quoted = true;
        });
        const std::string what = line.words[0].value;
        // Styles are gathered from the whole file before anything is written, so a style may stand
        // below its first use.
        if (what == "style") styles.add(line);
        else if (what == "root") out.root["touch"] = line.words.size() < 2 || line.words[1].value != "free";
        else body.push_back(std::move(line));
    }
    Writer(styles, out).write(body, out.root, {0, 0, 720, 1280}, 0);
    return out;
}
