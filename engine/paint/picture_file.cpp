/*
 * Reads PNG and JPEG files into pages with a border of one pixel, cuts patches from them and
 * writes pixels out as PNG. For a PNG only the header is read at once; the page is returned with
 * its size, and an Ahead job decodes into it. A JPEG is decoded before the call returns. Both end
 * in finish(), and patches are moved by one to step over the border.
 */
#include "engine/paint/picture_file.h"

#include "engine/files.h"
#include "engine/words.h"

#include <SDL_image.h>
#include <algorithm>
#include <cstring>
#include <png.h>

namespace engine {

namespace {

struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

// So soft edges blend right, and opacity is one factor.
uint32_t premultiplied(uint32_t pixel) {
    const uint32_t alpha = pixel >> 24;
    if (alpha == 255) return pixel;
    // Rounded to the nearest: 200 at alpha 128 gives 100.
    const auto times = [alpha](uint32_t value) { return (value * alpha + 127) / 255; };
    return alpha << 24 | times(pixel >> 16 & 255) << 16 | times(pixel >> 8 & 255) << 8 | times(pixel & 255);
}

}  // namespace

// The copy of its edge around a picture, and its colours times its alpha.
static void finish(Pixels& page) {
    // The sides are copied after their row is multiplied, and the top and bottom rows last, so
    // that the corners are filled too.
    for (int y = 1; y < page.height - 1; ++y) {
        uint32_t* const row = page.row(y);
        std::transform(row + 1, row + page.width - 1, row + 1, premultiplied);
        row[0] = row[1];
        row[page.width - 1] = row[page.width - 2];
    }
    std::copy_n(page.row(1), page.width, page.row(0));
    std::copy_n(page.row(page.height - 2), page.width, page.row(page.height - 1));
}

// Straight onto the page: no memory is cleared or copied on the way.
static void readPng(Pixels& page, const std::string& bytes) {
    png_image header{};
    header.version = PNG_IMAGE_VERSION;
    // Set after the header is read, since reading it fills in the file's own format. If that
    // fails, the next call fails as well and leads to the log.
    if (png_image_begin_read_from_memory(&header, bytes.data(), bytes.size())) header.format = PNG_FORMAT_BGRA;
    if (png_image_finish_read(&header, nullptr, page.row(1) + 1, page.width * 4, nullptr)) return finish(page);
    log("[ Pictures ] a broken picture: %s", header.message);
    // A failed read may have filled some rows; the page becomes wholly transparent instead.
    std::ranges::fill(page.data, 0);
}

constexpr unsigned longest = 8192;  // a side: no file may ask for any amount of memory

static std::shared_ptr<const Pixels> openPng(std::string bytes) {
    png_image header{};
    header.version = PNG_IMAGE_VERSION;
    const bool sound = png_image_begin_read_from_memory(&header, bytes.data(), bytes.size());
    png_image_free(&header);
    if (!sound || header.width > longest || header.height > longest) return nullptr;
    const auto page = std::make_shared<Pixels>(int(header.width) + 2, int(header.height) + 2);
    // The page owns this job, so a shared pointer back would keep both alive for ever. If the page
    // is gone by then, nothing is decoded. The bytes move along, as the caller's are lost.
    page->reading = std::make_shared<Ahead>([to = std::weak_ptr(page), bytes = std::move(bytes)] {
        if (const auto page = to.lock()) readPng(*page, bytes);
    });
    Ahead::begin(page->reading);
    return page;
}

// As its header says; 0: it is none.
static unsigned longestSideOfJpeg(std::string_view bytes) {
    // Past the end it gives 0, which also ends the loop below.
    const auto number = [&](size_t at) { return at + 1 < bytes.size() ? uint8_t(bytes[at]) * 256u + uint8_t(bytes[at + 1]) : 0u; };
    if (number(0) != 0xffd8) return 0;
    // A segment's length counts its own two bytes but not the mark, hence the 2.
    for (size_t at = 2; number(at) >= 0xffc0 && number(at) < 0xffff; at += 2 + number(at + 2)) {
        const unsigned mark = number(at);
        // These marks begin a frame header: after mark, length and one byte come height and width.
        // The three left out lie in the same range but hold no size.
        if (mark <= 0xffcf && mark != 0xffc4 && mark != 0xffc8 && mark != 0xffcc) return std::max(number(at + 5), number(at + 7));
    }
    return 0;
}

static std::shared_ptr<const Pixels> readJpeg(const std::string& bytes) {
    const unsigned side = longestSideOfJpeg(bytes);
    // Asked before decoding, so an oversized picture costs no memory.
    if (side == 0 || side > longest) return nullptr;
    const Surface raw(IMG_LoadTyped_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1, "JPG"));
    const Surface plain(raw ? SDL_ConvertSurfaceFormat(raw.get(), SDL_PIXELFORMAT_ARGB8888, 0) : nullptr);
    if (!plain || plain->w <= 0 || plain->h <= 0) return nullptr;
    const auto page = std::make_shared<Pixels>(plain->w + 2, plain->h + 2);
    // Row by row, as a surface's rows may be padded and the page's have a border.
    for (int y = 0; y < plain->h; ++y)
        std::memcpy(page->row(y + 1) + 1, static_cast<const char*>(plain->pixels) + y * plain->pitch, size_t(plain->w) * 4);
    finish(*page);
    return page;
}

std::shared_ptr<const Pixels> readPicture(const std::string& file) {
    auto bytes = Files::read(file);
    if (!bytes) return nullptr;
    // The first bytes decide; whatever is not a PNG is tried as a JPEG.
    return bytes->starts_with("\x89PNG") ? openPng(std::move(*bytes)) : readJpeg(*bytes);
}

Patch patchOf(const std::shared_ptr<const Pixels>& page, int x, int y, int width, int height) {
    // Subtracting from the page's side, with x and y known not to be negative, avoids the overflow
    // that x + width could have.
    if (!page || x < 0 || y < 0 || width <= 0 || height <= 0 || width > page->width - 2 - x ||
        height > page->height - 2 - y)
        return {};
    return {page, x + 1, y + 1, width, height};
}
bool Patch::opaque() const {
    // The answer is kept, so the page must be fully read before the first call.
    if (solid) return *solid;
    solid = true;
    for (int row = 0; row < height && *solid; ++row) {
        const uint32_t* const first = page->row(y + row) + x;
        solid = std::all_of(first, first + width, [](uint32_t pixel) { return pixel >> 24 == 255; });
    }
    return *solid;
}
Patch wholeOf(const std::shared_ptr<const Pixels>& page) {
    return page ? patchOf(page, 0, 0, page->width - 2, page->height - 2) : Patch();
}

bool writePng(const Pixels& pixels, const std::string& path) {
    // The surface only borrows the pixels, and they are only read, which is why the const can be
    // cast away.
    const Surface all(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(pixels.data.data()), pixels.width,
                                                         pixels.height, 32, pixels.width * 4,
                                                         SDL_PIXELFORMAT_ARGB8888));
    const Surface solid(all ? SDL_ConvertSurfaceFormat(all.get(), SDL_PIXELFORMAT_RGB24, 0) : nullptr);
    return solid && IMG_SavePNG(solid.get(), path.c_str()) == 0;
}

}  // namespace engine
