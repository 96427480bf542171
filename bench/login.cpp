// How long a player waits: from the start of the program to the login panel, and from the enter button to the main city.
#include "app/AppDelegate.h"
#include "app/LocalServer.h"
#include "app/QvCommon.h"
#include "engine/outside.h"
#include "engine/player.h"
#include "ui/NewHandManger.h"

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <thread>

using namespace engine;
using std::chrono::steady_clock;

namespace {

// Frames in their own time, until the widget is there. Answers the seconds.
double until(Player& player, const char* widget) {
    const auto start = steady_clock::now();
    auto next = start;
    while (!player.sees(widget) && steady_clock::now() - start < std::chrono::seconds(20)) {
        player.wait();
        std::this_thread::sleep_until(next += std::chrono::microseconds(16667));
    }
    return std::chrono::duration<double>(steady_clock::now() - start).count();
}

}  // namespace

void benchLogin() {
    const auto folder = std::filesystem::temp_directory_path() / "bench_login";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    const LocalServer server(SERVER_PROGRAM, PACKAGE_FOLDER, folder / "server.save");
    QvCommon::setCurrentServerIp(server.address());
    outside().onLog = [](const std::string&) {};

    const auto start = steady_clock::now();
    AppDelegate game;
    Player player({.packageFolder = PACKAGE_FOLDER, .writableFolder = folder}, &game);
    player.waitsForAnswers = false;
    until(player, "Button_6");
    std::printf("login panel      %5.2f s  (1)\n", std::chrono::duration<double>(steady_clock::now() - start).count());
    until(player, "Button_ok");
    player.wait(0.5f);
    player.press("Button_ok");
    player.wait(0.5f);
    player.press("serverItem", 0);
    player.wait(0.5f);

    player.press("Button_6");
    double waited = until(player, "skip");  // the first time the story stands before the city
    player.press("skip");
    waited += until(player, "Button_39");
    std::printf("enter to city    %5.2f s  (2)\n", waited);
}
