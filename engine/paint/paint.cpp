#include "engine/paint/canvas.h"
#include "engine/paint/crew.h"

#include <algorithm>
#include <cstring>

namespace engine {

namespace {

// Two pixels of four channels. The compiler's own vectors: no processor is named.
using Wide = uint16_t __attribute__((vector_size(16)));
using Bytes = uint8_t __attribute__((vector_size(8)));

inline Wide load(const uint32_t* two) {
    using Half = uint8_t __attribute__((vector_size(16)));
    using Pair = uint64_t __attribute__((vector_size(16)));
    uint64_t pair;
    std::memcpy(&pair, two, 8);
    const Half low = Half(Pair{pair, 0}), none{};
    return Wide(__builtin_shufflevector(low, none, 0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23));
}
inline void store(uint32_t* two, Wide value) {
    const Bytes bytes = __builtin_convertvector(value, Bytes);
    std::memcpy(two, &bytes, 8);
}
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
    return source + (ground * (256 - (alpha + (alpha >> 7))) >> 8);
}
inline Wide greyed(Wide s) {  // half the brightness, alpha kept
    const uint16_t one = uint16_t((s[0] * 29 + s[1] * 150 + s[2] * 77) >> 9);
    const uint16_t two = uint16_t((s[4] * 29 + s[5] * 150 + s[6] * 77) >> 9);
    return Wide{one, one, one, s[3], two, two, two, s[7]};
}

enum class Change { None, Tint, GreyTint };
template <Change change> inline Wide changed(Wide source, Wide tint) {
    if constexpr (change == Change::GreyTint) source = greyed(source);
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
        const uint32_t* const at = first + (y >> 16) * stride + (x >> 16);
        const int right = x >> 8 & 255, down = y >> 8 & 255;
        x += stepX, y += stepY;
        uint64_t upper, lower;
        std::memcpy(&upper, at, 8);
        std::memcpy(&lower, at + stride, 8);
        if (!(upper | lower)) return Wide{};  // much of a turned part is empty
        const Wide column = (load(at) * shares.low[down] + load(at + stride) * shares.high[down]) >> 8;
        const Wide both = column * shares.across[right];
        return (both + __builtin_shufflevector(both, both, 4, 5, 6, 7, 0, 1, 2, 3)) >> 8;
    };
    for (; count > 1; count -= 2, to += 2) {
        const Wide one = sample(), two = sample();
        const Wide pair = __builtin_shufflevector(one, two, 0, 1, 2, 3, 8, 9, 10, 11);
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

struct Span {
    int from, to;
};
int firstCentre(float edge) { return int(std::ceil(edge - 0.5f)); }

// The pixels of a row whose centres lie in the convex shape.
Span across(std::span<const Point> shape, int row, int width) {
    const float middle = float(row) + 0.5f;
    float low = float(width), high = 0;
    for (size_t i = 0; i < shape.size(); ++i) {
        const Point a = shape[i], b = shape[i + 1 == shape.size() ? 0 : i + 1];
        if ((a.y <= middle) == (b.y <= middle)) continue;
        const float x = a.x + (b.x - a.x) * (middle - a.y) / (b.y - a.y);
        low = std::min(low, x);
        high = std::max(high, x);
    }
    return {firstCentre(std::max(low, 0.f)), firstCentre(std::min(high, float(width)))};
}

void paintPiece(const Canvas::Piece& piece, std::span<const Point> shape, Pixels& target, int top, int bottom) {
    const auto [low, high] =
        std::minmax_element(shape.begin(), shape.end(), [](Point a, Point b) { return a.y < b.y; });
    const int from = firstCentre(std::max(low->y, float(top))), to = firstCentre(std::min(high->y, float(bottom)));
    if (from >= to) return;

    const Look& look = piece.look;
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
    const bool exact = map.a == 1 && map.d == 1 && map.b == 0 && map.c == 0 && map.left == std::floor(map.left) &&
                       map.up == std::floor(map.up);
    for (int row = from; row < to; ++row) {
        const Span span = across(shape, row, target.width);
        const int count = span.to - span.from;
        if (count <= 0) continue;
        uint32_t* const first = target.row(row) + span.from;
        if (!piece.page) {
            fillRow(first, count, tint * 255 >> 8);
        } else if (exact) {
            const uint32_t* const source = piece.page->row(row + int(map.up)) + span.from + int(map.left);
            if (piece.opaque && change == Change::None) std::memcpy(first, source, size_t(count) * 4);
            else copies[int(change)](first, source, count, tint);
        } else {
            const Point at = map({float(span.from) + 0.5f, float(row) + 0.5f});
            samples[int(change)](first, *piece.page, count, int((at.x - 0.5f) * 65536), int((at.y - 0.5f) * 65536),
                                 int(map.a * 65536), int(map.b * 65536), tint);
        }
    }
}

}  // namespace

void paint(const Canvas& canvas, Pixels& target, int threads) {
    constexpr int rows = 40;
    const int bands = (target.height + rows - 1) / rows;
    const auto band = [&](int i) {
        const int top = i * rows, bottom = std::min(target.height, top + rows);
        std::fill(target.row(top), target.row(bottom), 0xff000000u);
        for (const Canvas::Piece& piece : canvas.pieces)
            paintPiece(piece, {canvas.corners.data() + piece.first, piece.count}, target, top, bottom);
    };
    if (threads > 1) return Crew::run(threads, bands, band);
    for (int i = 0; i < bands; ++i) band(i);
}

}  // namespace engine
