// Reading all the tables of the game, beside loading and parsing the same files without keeping anything.
#include "config/LocalDataManger.h"
#include "engine/player.h"

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <malloc.h>
#include <rapidxml/rapidxml.hpp>

// Times the same files twice, once through the game's own reader and once through bare parsing.
// The quotient says more than the milliseconds, as a slow machine slows both: 30 ms against 10
// gives 3.0.
void benchTables() {
    using std::chrono::steady_clock;
    // The limit is 32 MB. Without it, memory freed after one run could go back to the system, and
    // the next run would pay for fresh pages.
    for (const int threshold : {M_MMAP_THRESHOLD, M_TRIM_THRESHOLD}) mallopt(threshold, 1 << 25);  // all that was taken once stays
    const engine::Player player({.packageFolder = PACKAGE_FOLDER, .writableFolder = std::filesystem::temp_directory_path()});
    const auto fastest = [](const auto& work) {
        double least = 1e9;
        for (int i = 0; i < 10; ++i) {
            const auto from = steady_clock::now();
            work();
            least = std::min(least, std::chrono::duration<double, std::milli>(steady_clock::now() - from).count());
        }
        return least;
    };
    const double all = fastest([] {
        // Without this, only the first of the ten runs would start from nothing.
        LocalDataManger::destroyInstance();
        LocalDataManger::sharedLocalDataManger()->readAll();
    });
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(std::filesystem::path(PACKAGE_FOLDER) / "xml"))
        names.push_back("xml/" + file.path().filename().string());
    const double bare = fastest([&] {
        for (const std::string& name : names) {
            std::string text = config::tableText(name);
            // The parser writes into the text, so each run needs a copy of its own.
            rapidxml::xml_document<>().parse<0>(text.data());
        }
    });
    std::printf("all tables read: %.1f ms, %.1f times loading and parsing alone (at most 5)\n", all, all / bare);
}
