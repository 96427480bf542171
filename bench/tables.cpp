// Reading all the tables of the game, beside a bare parse of the same texts.
#include "config/LocalDataManger.h"
#include "engine/player.h"

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <rapidxml/rapidxml.hpp>

void benchTables() {
    using std::chrono::steady_clock;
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
        LocalDataManger::destroyInstance();
        LocalDataManger::sharedLocalDataManger()->readAll();
    });
    std::vector<std::string> texts;
    for (const auto& file : std::filesystem::directory_iterator(std::filesystem::path(PACKAGE_FOLDER) / "xml"))
        texts.push_back(config::tableText("xml/" + file.path().filename().string()));
    const double bare = fastest([&] {
        for (std::string text : texts) rapidxml::xml_document<>().parse<0>(text.data());
    });
    std::printf("all tables read: %.1f ms, %.1f times a bare parse (at most 5)\n", all, all / bare);
}
