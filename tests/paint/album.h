#pragma once

#include "engine/host/view.h"
#include "engine/paint/picture_file.h"
#include "engine/outside.h"
#include "engine/player.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>
#include <gtest/gtest.h>
#include <unistd.h>

// A package folder of its own, with pictures made for the test.
class Album {
public:
    Album() { std::filesystem::create_directories(folder); }
    ~Album() { std::filesystem::remove_all(folder); }

    void write(const std::string& file, const std::string& bytes) const {
        std::filesystem::create_directories((folder / file).parent_path());
        std::ofstream(folder / file, std::ios::binary) << bytes;
    }
    // `colour` gives each pixel as 0xRRGGBB, from the upper left.
    void picture(const std::string& file, int width, int height,
                 const std::function<uint32_t(int x, int y)>& colour) const {
        engine::Pixels pixels(width, height);
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) pixels.row(y)[x] = 0xff000000 | colour(x, y);
        std::filesystem::create_directories((folder / file).parent_path());
        ASSERT_TRUE(engine::writePng(pixels, folder / file));
    }
    void plain(const std::string& file, int width, int height, uint32_t colour) const {
        picture(file, width, height, [=](int, int) { return colour; });
    }

    const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("album" + std::to_string(getpid()));
};

// What the stage shows: the colour at a design point, as 0xRRGGBB.
struct Shot {
    Shot() { engine::view().paint(pixels); }
    uint32_t at(float x, float y) const {
        const float scale = engine::view().scale();
        const engine::Point corner = engine::view().corner();
        return pixels.row(pixels.height - 1 - int((y - corner.y) * scale))[int((x - corner.x) * scale)] & 0xffffff;
    }
    engine::Pixels pixels;
};

inline engine::HostOptions of(const Album& album) { return {.packageFolder = album.folder, .headless = true}; }

// So that a test reads like the layout it plays.
template <class Kind> Kind& placed(engine::Node& parent, Kind& child, float x, float y) {
    child.position = {x, y};
    parent.add(child);
    return child;
}
template <class Kind> Kind& onStage(Kind& child, float x, float y) {
    return placed(*engine::Stage::scene(), child, x, y);
}
