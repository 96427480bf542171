#include "engine/paint/picture_file.h"

#include "engine/files.h"

#include <SDL_image.h>
#include <algorithm>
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
    const auto times = [alpha](uint32_t value) { return (value * alpha + 127) / 255; };
    return alpha << 24 | times(pixel >> 16 & 255) << 16 | times(pixel >> 8 & 255) << 8 | times(pixel & 255);
}

}  // namespace

// The copy of its edge around a picture, and its colours times its alpha.
static void finish(Pixels& page) {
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
static std::shared_ptr<const Pixels> readPng(const std::string& bytes) {
    png_image header{};
    header.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&header, bytes.data(), bytes.size())) return nullptr;
    header.format = PNG_FORMAT_BGRA;
    auto page = std::make_shared<Pixels>(int(header.width) + 2, int(header.height) + 2);
    if (!png_image_finish_read(&header, nullptr, page->row(1) + 1, page->width * 4, nullptr)) return nullptr;
    finish(*page);
    return page;
}

std::shared_ptr<const Pixels> readPicture(const std::string& file) {
    const auto bytes = Files::read(file);
    if (!bytes) return nullptr;
    if (auto page = readPng(*bytes)) return page;
    const Surface raw(IMG_Load_RW(SDL_RWFromConstMem(bytes->data(), int(bytes->size())), 1));
    const Surface plain(raw ? SDL_ConvertSurfaceFormat(raw.get(), SDL_PIXELFORMAT_ARGB8888, 0) : nullptr);
    if (!plain || plain->w <= 0 || plain->h <= 0) return nullptr;
    auto page = std::make_shared<Pixels>(plain->w + 2, plain->h + 2);
    for (int y = 0; y < page->height; ++y) {
        const int from = std::clamp(y - 1, 0, plain->h - 1);
        const auto* source =
            reinterpret_cast<const uint32_t*>(static_cast<const char*>(plain->pixels) + from * plain->pitch);
        uint32_t* row = page->row(y);
        std::transform(source, source + plain->w, row + 1, premultiplied);
        row[0] = row[1];
        row[page->width - 1] = row[page->width - 2];
    }
    return page;
}

Patch patchOf(const std::shared_ptr<const Pixels>& page, int x, int y, int width, int height) {
    if (!page || x < 0 || y < 0 || width <= 0 || height <= 0 || width > page->width - 2 - x ||
        height > page->height - 2 - y)
        return {};
    Patch patch{page, x + 1, y + 1, width, height, true};
    for (int row = 0; row < height && patch.opaque; ++row) {
        const uint32_t* first = page->row(patch.y + row) + patch.x;
        patch.opaque = std::all_of(first, first + width, [](uint32_t pixel) { return pixel >> 24 == 255; });
    }
    return patch;
}
Patch wholeOf(const std::shared_ptr<const Pixels>& page) {
    return page ? patchOf(page, 0, 0, page->width - 2, page->height - 2) : Patch();
}

bool writePng(const Pixels& pixels, const std::string& path) {
    const Surface all(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(pixels.data.data()), pixels.width,
                                                         pixels.height, 32, pixels.width * 4,
                                                         SDL_PIXELFORMAT_ARGB8888));
    const Surface solid(all ? SDL_ConvertSurfaceFormat(all.get(), SDL_PIXELFORMAT_RGB24, 0) : nullptr);
    return solid && IMG_SavePNG(solid.get(), path.c_str()) == 0;
}

}  // namespace engine
