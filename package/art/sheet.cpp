// Shelves: the tallest first, row by row.
#include "sheet.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>

// A name that has its ending is left alone, so "star" and "star.png" are one key for add, has and
// [].
std::string frameName(const std::string& picture) { return picture.ends_with(".png") ? picture : picture + ".png"; }

void makeRoom(const std::string& file) { std::filesystem::create_directories(std::filesystem::path(file).parent_path()); }

bool Sheet::has(const std::string& name) const { return pictures_.contains(frameName(name)); }

void Sheet::add(const std::string& name, Art picture) {
    if (!pictures_.emplace(frameName(name), std::move(picture)).second)
        throw std::runtime_error("two pictures are called " + name);
}

void Sheet::again(const std::string& name, const Sheet& sheet, const std::string& picture) {
    const Art& from = sheet[picture];
    // Drawn in full before add changes the map, since the source may be this very sheet.
    Art copy(from.width(), from.height());
    copy.picture(from, 0, 0);
    add(name, std::move(copy));
}

const Art& Sheet::operator[](const std::string& name) const {
    const auto found = pictures_.find(frameName(name));
    if (found == pictures_.end()) throw std::runtime_error("no picture is called " + name);
    return found->second;
}

void Sheet::write(const std::string& plist, const std::string& texture) const {
    std::vector<std::pair<std::string, const Art*>> order;
    long area = 0;
    int widest = 0;
    for (const auto& [name, art] : pictures_) {
        order.push_back({name, &art});
        area += long(art.width() + 2) * (art.height() + 2);
        widest = std::max(widest, art.width() + 2);
    }
    const auto taller = [](auto& a, auto& b) { return a.second->height() > b.second->height(); };
    // The map hands out names in order and a stable sort keeps that order among equal heights, so
    // the same pictures give the same page.
    std::stable_sort(order.begin(), order.end(), taller);
    // Wide enough for the widest picture; otherwise slightly wider than a square of the same area:
    // 10000 gives 110.
    const int width = std::max(widest, int(std::sqrt(double(area)) * 1.1));  // shelves
    int x = 0, y = 0, shelf = 0;
    nlohmann::json frames = nlohmann::json::object();
    for (const auto& [name, art] : order) {
        // Since the tallest come first, the first picture on a shelf sets its height.
        if (x + art->width() + 2 > width) x = 0, y += shelf, shelf = 0;
        frames[name] = {{"x", x + 1}, {"y", y + 1}, {"w", art->width()}, {"h", art->height()}};
        x += art->width() + 2;
        shelf = std::max(shelf, art->height() + 2);
    }
    Art page(std::max(width, 1), std::max(y + shelf, 1));
    for (const auto& [name, art] : order) {
        const int fx = frames[name]["x"], fy = frames[name]["y"];
        // The border runs one pixel outside the frame; clamp repeats the nearest edge pixel there,
        // so smoothing does not draw in a neighbour.
        for (int j = -1; j <= art->height(); ++j)
            for (int i = -1; i <= art->width(); ++i)
                page.row(fy + j)[fx + i] = art->row(std::clamp(j, 0, art->height() - 1))[std::clamp(i, 0,
                    art->width() - 1)];
    }
    // The pixels were written past cairo, which must be told before the page is saved.
    cairo_surface_mark_dirty(cairo_get_target(page));
    makeRoom(plist);
    page.save(texture);
    std::ofstream(plist) << nlohmann::json{{"frames", frames}}.dump(1);
}
