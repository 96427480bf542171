/*
 * Paints a canvas's pieces from back to front into a target, on several threads if asked. The
 * target is cut into bands, or, when the marks of the last call are given, into tiles, of which
 * only those with a changed mark are painted again. Each area starts at the topmost opaque piece
 * that covers it and blends what follows over it. Areas do not overlap, so threads share the
 * target without locks. Rows work on two pixels at a time, with channels in the order blue, green,
 * red, alpha and colours already multiplied by alpha.
 */
#include "engine/paint/canvas.h"
#include "engine/paint/crew.h"

#include <algorithm>
#include <cstring>

namespace engine {

namespace {

// Two pixels of four channels. The compiler's own vectors: no processor is named.
using Wide = uint16_t __attribute__((vector_size(16)));
using Bytes = uint8_t __attribute__((vector_size(8)));

// Puts a zero byte behind each channel, which makes it a 16-bit number on a little-endian machine.
// That leaves room for a product with 256: 255 * 256 is 65,280.
inline Wide load(const uint32_t* two) {
    using Half = uint8_t __attribute__((vector_size(16)));
    using Pair = uint64_t __attribute__((vector_size(16)));
    uint64_t pair;
    std::memcpy(&pair, two, 8);
    const Half low = Half(Pair{pair, 0}), none{};
    return Wide(__builtin_shufflevector(low, none, 0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23));
}
// Keeps the low byte of each channel, so values must not exceed 255 here.
inline void store(uint32_t* two, Wide value) {
    const Bytes bytes = __builtin_convertvector(value, Bytes);
    std::memcpy(two, &bytes, 8);
}
// For the odd pixel at a row's end: the second one is zero, and nothing past the row is read.
inline Wide single(uint32_t one) {
    const uint32_t pair[2] = {one, 0};
    return load(pair);
}
inline uint32_t single(Wide value) {
    uint32_t pair[2];
    store(pair, value);
    return pair[0];
}
inline Wide over(Wide source, Wide ground) {
    const Wide alpha = __builtin_shufflevector(source, source, 3, 3, 3, 3, 7, 7, 7, 7);
    // Adding alpha >> 7 turns 255 into 256, so an opaque source leaves nothing of the ground,
    // while alpha 0 keeps it whole. The sum stays within a byte only if no source colour exceeds
    // its alpha.
    return source + (ground * (256 - (alpha + (alpha >> 7))) >> 8);
}
inline Wide greyed(Wide s) {  // half the brightness, alpha kept
    // The weights add up to 256 and the shift by 9 halves as well: white gives 127.
    const uint16_t one = uint16_t((s[0] * 29 + s[1] * 150 + s[2] * 77) >> 9);
    const uint16_t two = uint16_t((s[4] * 29 + s[5] * 150 + s[6] * 77) >> 9);
    return Wide{one, one, one, s[3], two, two, two, s[7]};
}

// Chosen once for a piece and compiled into its row loop, so no pixel has to ask. The order is
// that of the function tables in paintPiece().
enum class Change { None, Tint, GreyTint };
template <Change change> inline Wide changed(Wide source, Wide tint) {
    if constexpr (change == Change::GreyTint) source = greyed(source);
    // A tint of 256 changes nothing.
    if constexpr (change != Change::None) source = source * tint >> 8;
    return source;
}

// One to one, on whole pixels.
template <Change change> void copyRow(uint32_t* to, const uint32_t* from, int count, Wide tint) {
    for (; count > 1; count -= 2, to += 2, from += 2) store(to, over(changed<change>(load(from), tint), load(to)));
    if (count) *to = single(over(changed<change>(single(*from), tint), single(*to)));
}

// Shares of 256 between two neighbours, for each of the 256 places between them.
struct Shares {
    // Each pair of shares adds up to 256, so weighted sums of bytes fit in 16 bits. At place 64
    // the left pixel gets 192 and the right one 64.
    Wide across[256], low[256], high[256];
    Shares() {
        for (uint16_t i = 0; i < 256; ++i) {
            const uint16_t rest = uint16_t(256 - i);
            across[i] = Wide{rest, rest, rest, rest, i, i, i, i};
            low[i] = Wide{} + rest;
            high[i] = Wide{} + i;
        }
    }
};
const Shares shares;

// Turned or scaled: four neighbours each. x, y and their steps count in 1/65536 of a pixel.
template <Change change>
void sampleRow(uint32_t* to, const Pixels& page, int count, int x, int y, int stepX, int stepY, Wide tint) {
    const uint32_t* const first = page.data.data();
    const int stride = page.width;
    const auto sample = [&]() -> Wide {
        // Reads the pixel to the right and the row below as well, so the page needs one more of
        // each beyond the last place sampled.
        const uint32_t* const at = first + (y >> 16) * stride + (x >> 16);
        // The upper 8 bits of the fraction: x = 212,992 is 3.25, so pixel 3 with a share of 64 for
        // its right neighbour.
        const int right = x >> 8 & 255, down = y >> 8 & 255;
        x += stepX, y += stepY;
        uint64_t upper, lower;
        std::memcpy(&upper, at, 8);
        std::memcpy(&lower, at + stride, 8);
        if (!(upper | lower)) return Wide{};  // much of a turned part is empty
        const Wide column = (load(at) * shares.low[down] + load(at + stride) * shares.high[down]) >> 8;
        const Wide both = column * shares.across[right];
        // Swapping the halves adds the left pixel to the right one; the result stands in the lower
        // half.
        return (both + __builtin_shufflevector(both, both, 4, 5, 6, 7, 0, 1, 2, 3)) >> 8;
    };
    for (; count > 1; count -= 2, to += 2) {
        // Each call moves x and y on, so the left pixel must be taken first.
        const Wide one = sample(), two = sample();
        const Wide pair = __builtin_shufflevector(one, two, 0, 1, 2, 3, 8, 9, 10, 11);
        // With both alphas zero the ground stays as it is, so it is not touched.
        if (pair[3] | pair[7]) store(to, over(changed<change>(pair, tint), load(to)));
    }
    if (count) *to = single(over(changed<change>(sample(), tint), single(*to)));
}

void fillRow(uint32_t* to, int count, Wide colour) {
    if (colour[3] >= 255) {
        std::fill_n(to, count, single(colour));
        return;
    }
    for (; count > 1; count -= 2, to += 2) store(to, over(colour, load(to)));
    if (count) *to = single(over(colour, single(*to)));
}

// The centre of pixel 2 is at 2.5: an edge at 2.5 gives 2, one at 2.6 gives 3. Used for both ends,
// with the end left out, it lets pieces that share an edge meet without gap or overlap.
int firstCentre(float edge) { return int(std::ceil(edge - 0.5f)); }

// Where a piece lies: the pixels whose centres are in its bounds. Most pieces are boxes that fill them.
struct Placed {
    Area area;
    bool box;
    // The shape must have at least one corner, or there is no least and greatest to take.
    explicit Placed(std::span<const Point> shape) {
        const auto [left, right] = std::ranges::minmax(shape, {}, &Point::x);
        const auto [top, bottom] = std::ranges::minmax(shape, {}, &Point::y);
        area = {firstCentre(left.x), firstCentre(top.y), firstCentre(right.x), firstCentre(bottom.y)};
        box = shape.size() == 4 && std::ranges::all_of(shape, [&](Point p) {
            return (p.x == left.x || p.x == right.x) && (p.y == top.y || p.y == bottom.y);
        });
    }
    // False for anything but a box, even if it does cover the area; that costs time but changes no
    // pixel.
    bool covers(const Area& other) const {
        return box && area.left <= other.left && area.top <= other.top && area.right >= other.right &&
               area.bottom >= other.bottom;
    }
};

// to is one past the last pixel; the span is empty when it is not above from.
struct Span {
    int from, to;
};

// The pixels of a row whose centres lie in the convex shape.
Span across(std::span<const Point> shape, int row, int width) {
    const float middle = float(row) + 0.5f;
    // Starts inside out, so a row that the shape misses yields an empty span.
    float low = float(width), high = 0;
    for (size_t i = 0; i < shape.size(); ++i) {
        const Point a = shape[i], b = shape[i + 1 == shape.size() ? 0 : i + 1];
        // Only edges that cross the middle of the row count. This leaves out level edges, which
        // would divide by zero, and counts a corner on the line just once.
        if ((a.y <= middle) == (b.y <= middle)) continue;
        const float x = a.x + (b.x - a.x) * (middle - a.y) / (b.y - a.y);
        low = std::min(low, x);
        high = std::max(high, x);
    }
    return {firstCentre(std::max(low, 0.f)), firstCentre(std::min(high, float(width)))};
}

void paintPiece(const Canvas::Piece& piece, const Placed& placed, std::span<const Point> shape, Pixels& target,
                const Area& area) {
    const int top = std::max(placed.area.top, area.top), bottom = std::min(placed.area.bottom, area.bottom);
    if (top >= bottom || placed.area.left >= area.right || placed.area.right <= area.left) return;

    const Look& look = piece.look;
    // From 0 to 256. Opacity goes into the colours too, as they are multiplied by alpha: full red
    // at half opacity gives 128.
    const auto level = [&](float value) { return uint16_t(std::clamp(value * look.opacity, 0.f, 1.f) * 256 + 0.5f); };
    const uint16_t red = level(look.red), green = level(look.green), blue = level(look.blue), alpha = level(1);
    const Wide tint{blue, green, red, alpha, blue, green, red, alpha};
    const bool plain = std::min({red, green, blue, alpha}) == 256;
    const Change change = look.grey ? Change::GreyTint : plain ? Change::None : Change::Tint;
    constexpr decltype(&copyRow<Change::None>) copies[] = {copyRow<Change::None>, copyRow<Change::Tint>,
                                                           copyRow<Change::GreyTint>};
    constexpr decltype(&sampleRow<Change::None>) samples[] = {sampleRow<Change::None>, sampleRow<Change::Tint>,
                                                              sampleRow<Change::GreyTint>};

    const Matrix& map = piece.toPage;
    // Only a shift by whole pixels, so each target pixel has exactly one source pixel and nothing
    // is sampled.
    const bool exact = map.a == 1 && map.d == 1 && map.b == 0 && map.c == 0 && map.left == std::floor(map.left) &&
                       map.up == std::floor(map.up);
    // Cut to the target but not to the area, because the sampling below counts from its first
    // pixel. A box has the same span in every row.
    Span whole{std::max(placed.area.left, 0), std::min(placed.area.right, target.width)};
    for (int row = top; row < bottom; ++row) {
        if (!placed.box) whole = across(shape, row, target.width);
        const Span span{std::max(whole.from, area.left), std::min(whole.to, area.right)};
        const int count = span.to - span.from;
        if (count <= 0) continue;
        uint32_t* const first = target.row(row) + span.from;
        if (!piece.page) {
            // Without a page the tint is the colour; this brings 256 down to 255, which fits in a
            // byte.
            fillRow(first, count, tint * 255 >> 8);
        } else if (exact) {
            const uint32_t* const source = piece.page->row(row + int(map.up)) + span.from + int(map.left);
            if (piece.opaque && change == Change::None) std::memcpy(first, source, size_t(count) * 4);
            else copies[int(change)](first, source, count, tint);
        } else {  // counted from the row's first pixel, so that it looks the same in whatever parts it is painted
            // The middle of the pixel is mapped, and the half taken off below makes a page pixel's
            // own centre fall on it with share 0.
            const Point at = map({float(whole.from) + 0.5f, float(row) + 0.5f});
            const int skipped = span.from - whole.from, stepX = int(map.a * 65536), stepY = int(map.b * 65536);
            samples[int(change)](first, *piece.page, count, int((at.x - 0.5f) * 65536) + skipped * stepX,
                                 int((at.y - 0.5f) * 65536) + skipped * stepY, stepX, stepY, tint);
        }
    }
}

uint64_t mixed(uint64_t hash, uint64_t value) {
    // Multiplying carries bits only upwards; the shift brings the upper half back down.
    hash = (hash ^ value) * 0x9e3779b97f4a7c15u;
    return hash ^ hash >> 32;
}
template <class Value> uint64_t mixed(uint64_t hash, const Value& value) {
    // Every byte counts, so the type must have no padding, whose contents are not defined.
    static_assert(sizeof(Value) % 4 == 0);
    uint32_t words[sizeof(Value) / 4];
    std::memcpy(words, &value, sizeof(Value));
    // The cast picks the plain overload; without it the template would call itself without end.
    for (const uint32_t word : words) hash = mixed(hash, uint64_t(word));
    return hash;
}
// The page's number stands for its pixels: new contents under the same number would not be
// noticed.
uint64_t markOf(const Canvas::Piece& piece, std::span<const Point> shape) {
    const Look& look = piece.look;
    uint64_t mark = mixed(piece.page ? piece.page->number : 0, uint64_t(look.grey));
    for (const float part : {look.red, look.green, look.blue, look.opacity}) mark = mixed(mark, part);
    mark = mixed(mark, piece.toPage);
    for (const Point& corner : shape) mark = mixed(mark, corner);
    return mark;
}

}  // namespace

void paint(const Canvas& canvas, Pixels& target, int threads, Tiles* tiles) {
    constexpr int rows = 40, columns = 80;
    // Rounded up, so a last part band or column counts: 1,080 rows make 27 bands.
    const int bands = (target.height + rows - 1) / rows, inRow = (target.width + columns - 1) / columns;
    const auto shapeOf = [&](const Canvas::Piece& piece) {
        return std::span<const Point>(canvas.corners.data() + piece.first, piece.count);
    };
    std::vector<Placed> placed;
    placed.reserve(canvas.pieces.size());
    for (const Canvas::Piece& piece : canvas.pieces) placed.emplace_back(shapeOf(piece));

    const auto tileAt = [&](int x, int y) {
        return Area{x * columns, y * rows, std::min(target.width, (x + 1) * columns), std::min(target.height, (y + 1) * rows)};
    };
    std::vector<Area> areas;
    if (!tiles) {
        for (int i = 0; i < bands; ++i) areas.push_back({0, i * rows, target.width, std::min(target.height, (i + 1) * rows)});
    } else {
        // One mark for each tile, mixed from the pieces that touch it in their order, so a change
        // of order shows too.
        std::vector<uint64_t> marks(size_t(bands * inRow), 1);
        for (size_t i = 0; i < placed.size(); ++i) {
            const uint64_t mark = markOf(canvas.pieces[i], shapeOf(canvas.pieces[i]));
            const Area& area = placed[i].area;
            // The first tile and one past the last: an area from 70 to 170 touches tiles 0 to 2.
            const int left = std::max(area.left, 0) / columns, right = (std::min(area.right, target.width) + columns - 1) / columns;
            const int low = std::max(area.top, 0) / rows, high = (std::min(area.bottom, target.height) + rows - 1) / rows;
            for (int y = low; y < high; ++y)
                for (int x = left; x < right; ++x) {
                    uint64_t& tile = marks[size_t(y * inRow + x)];
                    const bool hides = canvas.pieces[i].opaque && placed[i].covers(tileAt(x, y));
                    tile = mixed(hides ? 1 : tile, mark);  // what happens below it is not seen
                }
        }
        // New entries are 0, while a tile without pieces has mark 1, so even empty tiles are
        // painted the first time.
        tiles->marks.resize(marks.size());
        for (int y = 0; y < bands; ++y)
            for (int x = 0; x < inRow; ++x) {
                // Changed neighbours in a row of tiles become one area.
                const int from = x;
                while (x < inRow && tiles->marks[size_t(y * inRow + x)] != marks[size_t(y * inRow + x)]) ++x;
                if (x > from)
                    areas.push_back({from * columns, y * rows, std::min(target.width, x * columns), std::min(target.height, (y + 1) * rows)});
            }
        // Kept for the next call, which skips unchanged tiles and so needs a target that still
        // holds this picture.
        tiles->marks = std::move(marks);
        tiles->painted = areas;
    }

    const auto part = [&](int i) {
        const Area& area = areas[size_t(i)];
        size_t first = placed.size();  // what lies below an opaque piece is not seen
        while (first > 0 && !(canvas.pieces[first - 1].opaque && placed[first - 1].covers(area))) --first;
        // The search stops one past the covering piece, so step back to include it. Without one
        // the area is first filled with opaque black.
        if (first > 0) --first;
        else for (int row = area.top; row < area.bottom; ++row) std::fill(target.row(row) + area.left, target.row(row) + area.right, 0xff000000u);
        for (; first < placed.size(); ++first)
            paintPiece(canvas.pieces[first], placed[first], shapeOf(canvas.pieces[first]), target, area);
    };
    // The job refers to locals of this function, which is sound because run() returns only when
    // all jobs are done.
    if (threads > 1 && areas.size() > 8) return Crew::run(threads, int(areas.size()), part);
    for (int i = 0; i < int(areas.size()); ++i) part(i);
}

}  // namespace engine
