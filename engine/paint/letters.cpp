/*
 * Turns letters into white pictures on shared pages, through SDL_ttf, and measures them. A font
 * file becomes a number, its place in one store for the whole process, and every later call names
 * the font by it. Widths and pictures are kept under a packed key, so the library is asked once
 * for each. An open font serves all sizes, so it is set to size and outline just before it is
 * used. The store has no lock, and forgetting the fonts voids the numbers and letter references
 * handed out before.
 */
#include "engine/paint/letters.h"

#include "engine/files.h"
#include "engine/paint/forget.h"
#include "engine/words.h"

#include <SDL_ttf.h>
#include <algorithm>
#include <fcntl.h>
#include <filesystem>
#include <map>
#include <stdexcept>
#include <sys/mman.h>
#include <unistd.h>
#include <unordered_map>

namespace engine {

namespace {

// Opening a font takes milliseconds and a megabyte, setting its size nothing: one open font serves all sizes.
struct Font {
    std::string path;
    TTF_Font* font;  // null: it cannot be read
    // Owns the mapped file that the open font reads from, so it must outlive the font.
    std::shared_ptr<void> file{};
    // What the font was last set to. Size 0 means that it was never set.
    int size = 0, edge = 0;
};

constexpr int pageSide = 1024;

struct Store {
    std::vector<Font> fonts;
    std::map<std::string, int, std::less<>> numbers;
    // Callers hold references to letters; an unordered_map keeps its elements in place while it
    // grows.
    std::unordered_map<uint64_t, float> advances;
    std::unordered_map<uint64_t, Letter> letters;
    std::shared_ptr<Pixels> page;
    int x = 1, y = 1, tallest = 0;  // the next free place on it
};
Store& store() {
    static Store& one = *new Store;
    return one;
}

// Font 1, size 24, edge 2 and the letter A give 0x0102001800000041. Keys stay distinct only while
// font numbers and edges are below 256 and sizes below 65,536.
uint64_t key(int font, int size, int edge, char32_t letter) {
    return uint64_t(font) << 56 | uint64_t(edge & 0xff) << 48 | uint64_t(size & 0xffff) << 32 | letter;
}

// A letter is read from many places of the file: as memory, since asking the system for each takes longer than drawing it.
Font open(const std::string& path) {
    std::error_code wrong;
    const size_t size = std::filesystem::file_size(path, wrong);
    const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    void* const all = file < 0 || wrong ? MAP_FAILED : ::mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
    // A mapping outlives its descriptor, so the file can be closed at once.
    if (file >= 0) ::close(file);
    if (all == MAP_FAILED) return {path, nullptr};
    // The 1 lets SDL_ttf free its reader along with the font. The reader does not own the memory,
    // so the deleter unmaps it.
    return {path, TTF_OpenFontRW(SDL_RWFromConstMem(all, int(size)), 1, 20), {all, [size](void* at) { ::munmap(at, size); }}};
}

// The package's own font. Without one, as in most tests, the system's stands in.
Font defaultFont() {
    if (!TTF_WasInit() && TTF_Init() != 0)
        throw std::runtime_error("no text can be written: " + std::string(TTF_GetError()));
    if (Font own = open(Files::packagePath("mnjzy.ttf")); own.font) return own;
    constexpr const char* system = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc";
    constexpr int simplifiedChinese = 2;
    if (TTF_Font* font = TTF_OpenFontIndex(system, 20, simplifiedChinese)) return {system, font};
    throw std::runtime_error("no font: neither mnjzy.ttf in the package nor the package fonts-noto-cjk");
}

// The default font goes in before any other, which is what makes it number 0.
std::vector<Font>& fonts() {
    if (store().fonts.empty()) store().fonts.push_back(defaultFont());
    return store().fonts;
}

// The setting holds until the next call for the same font, so use the result before asking for
// another size or edge.
TTF_Font* set(int number, int size, int edge) {
    Font& one = fonts()[size_t(number)];
    if (!one.size) TTF_SetFontHinting(one.font, TTF_HINTING_LIGHT);
    if (one.size != size) TTF_SetFontSize(one.font, one.size = size);
    if (one.edge != edge) TTF_SetFontOutline(one.font, one.edge = edge);
    return one.font;
}

// Which font has the letter. A square stands for what no font has.
int holding(int font, char32_t& letter) {
    // The letter is changed in the caller too, so callers make their key before this call.
    if (font && TTF_GlyphIsProvided32(fonts()[size_t(font)].font, letter)) return font;
    if (!TTF_GlyphIsProvided32(fonts()[0].font, letter)) letter = U'\u25a1';
    return 0;
}

// Onto the page, without the empty rows and columns around it.
Letter place(const SDL_Surface& drawn, float left, float top) {
    const auto alpha = [&](int x, int y) {
        return reinterpret_cast<const uint32_t*>(static_cast<const char*>(drawn.pixels) + y * drawn.pitch)[x] >> 24;
    };
    // The bounds start inside out: a letter without ink, such as a space, ends with a negative
    // width and gets no picture.
    int fromX = drawn.w, toX = 0, fromY = drawn.h, toY = 0;
    for (int y = 0; y < drawn.h; ++y)
        for (int x = 0; x < drawn.w; ++x)
            if (alpha(x, y)) {
                fromX = std::min(fromX, x), toX = std::max(toX, x + 1);
                fromY = std::min(fromY, y), toY = y + 1;
            }
    const int width = toX - fromX, height = toY - fromY;
    if (width <= 0) return {};

    Store& s = store();
    // Letters stand in rows, each as high as its tallest, with two empty pixels between neighbours
    // so that blended sampling does not pick up the next one.
    if (s.x + width + 2 > pageSide) s.x = 1, s.y += s.tallest + 2, s.tallest = 0;
    // The full page lives on in the patches that point to it. A letter too big for a normal page
    // gets a larger one.
    if (!s.page || s.y + height + 2 > pageSide) {
        s.page = std::make_shared<Pixels>(std::max(pageSide, width + 2), std::max(pageSide, height + 2));
        std::ranges::fill(s.page->data, 0);
        s.x = s.y = 1;
        s.tallest = 0;
    }
    // White times alpha: 0x80 becomes 0x80808080.
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) s.page->row(s.y + y)[s.x + x] = alpha(fromX + x, fromY + y) * 0x01010101u;
    const Letter letter{{s.page, s.x, s.y, width, height}, left + float(fromX), top - float(toY)};
    s.x += width + 2;
    s.tallest = std::max(s.tallest, height);
    return letter;
}

}  // namespace

int Letters::font(std::string_view file) {
    if (file.empty()) return 0;
    if (const auto known = store().numbers.find(file); known != store().numbers.end()) return known->second;
    // The entry starts at 0 and stays valid while the map grows.
    int& number = store().numbers[std::string(file)];
    const std::string path = Files::packagePath(std::string(file));
    std::error_code none;
    for (size_t i = 0; i < fonts().size(); ++i)  // the same font under another name
        if (std::filesystem::equivalent(fonts()[i].path, path, none)) return number = int(i);
    Font opened = open(path);
    if (!opened.font) {
        // The 0 is remembered, so each name is logged once.
        log("[ Text ] no font %s: the default font stands in", file);
        return number = 0;
    }
    fonts().push_back(std::move(opened));
    return number = int(fonts().size()) - 1;
}

float Letters::rise(int font, int size) { return float(TTF_FontAscent(set(font, size, 0))); }
float Letters::height(int font, int size) { return float(TTF_FontHeight(set(font, size, 0))); }

float Letters::advance(int font, int size, char32_t letter) {
    const auto [found, fresh] = store().advances.try_emplace(key(font, size, 0, letter), 0.f);
    if (fresh) {
        int width = 0;
        // The width may come from the default font but is kept under the font asked for.
        const int from = holding(font, letter);
        TTF_GlyphMetrics32(set(from, size, 0), letter, nullptr, nullptr, nullptr, nullptr, &width);
        found->second = float(width);
    }
    return found->second;
}

const Letter& Letters::get(int font, int size, int edge, char32_t letter) {
    // The entry goes in empty, so a letter that cannot be drawn stays empty and is not tried
    // again.
    const auto [found, fresh] = store().letters.try_emplace(key(font, size, edge, letter));
    if (!fresh) return found->second;
    const int from = holding(font, letter);
    TTF_Font* const source = set(from, size, edge);
    if (SDL_Surface* drawn = TTF_RenderGlyph32_Blended(source, letter, {255, 255, 255, 255})) {
        int left = 0;
        TTF_GlyphMetrics32(source, letter, &left, nullptr, nullptr, nullptr, nullptr);
        // The outline widens the picture by edge on each side: a left of -2 with edge 3 begins at
        // -5. rise() sets the outline back to 0, so the metrics must be read before it.
        found->second = place(*drawn, float(std::min(left, 0) - edge), rise(from, size) + float(edge));
        SDL_FreeSurface(drawn);
    }
    return found->second;
}

void forgetFonts() {
    // Closed first, because clearing the store unmaps the files they read from.
    for (const Font& one : store().fonts) TTF_CloseFont(one.font);
    store() = {};
}

std::u32string readUtf8(std::string_view text) {
    std::u32string out;
    out.reserve(text.size());
    for (size_t at = 0; at < text.size();) {
        const auto lead = static_cast<unsigned char>(text[at]);
        // How many bytes follow the lead; -1 when it cannot be one. For E4 B8 AD it is 2, and 4,
        // 0x38 and 0x2d join to U+4E2D.
        const int more = lead < 0x80 ? 0 : lead >> 5 == 6 ? 1 : lead >> 4 == 14 ? 2 : lead >> 3 == 30 ? 3 : -1;
        char32_t letter = more <= 0 ? lead : lead & (0x3f >> more);
        int seen = 0;
        while (seen < more && at + 1 + size_t(seen) < text.size() && (text[at + 1 + size_t(seen)] & 0xc0) == 0x80)
            letter = letter << 6 | (text[at + 1 + size_t(seen++)] & 0x3f);
        // The least value for each length: longer spellings of small numbers are refused, and so
        // is zero.
        constexpr char32_t least[] = {1, 0x80, 0x800, 0x10000};
        const bool sound = more >= 0 && seen == more && letter >= least[more] && letter < 0x110000 &&
                           (letter < 0xd800 || letter > 0xdfff);
        out += sound ? letter : U'\ufffd';
        // After a broken start only one byte is skipped, so a sound letter right behind it is
        // still found.
        at += sound ? size_t(1 + more) : 1;
    }
    return out;
}

}  // namespace engine
