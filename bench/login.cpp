// How long a player waits: from the start of the program to the login panel, and from the enter button to the main city. Then,
// how smoothly it goes on: the longest frame of all that, while screens open and while one battle begins, and how much is
// painted where nothing moves.
#include "app/AppDelegate.h"
#include "app/LocalServer.h"
#include "app/QvCommon.h"
#include "engine/host/view.h"
#include "engine/outside.h"
#include "engine/player.h"
#include "engine/threads.h"
#include "screens/hero/UIyingxiongpu.h"
#include "screens/items/UIWarehouse.h"
#include "screens/pve/UIshijieditu1.h"
#include "screens/pvp/UICompetitive.h"
#include "screens/pvp/UIPrison.h"
#include "ui/NewHandManger.h"

#include <chrono>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <thread>
#include <unistd.h>

using namespace engine;
using std::chrono::steady_clock;

namespace {

using Seconds = std::chrono::duration<double>;

// Frames in their own time, each painted as for the window.
class Stretch {
public:
    explicit Stretch(Player& player) : m_player(player) {}
    void frame() {
        const auto start = steady_clock::now();
        m_player.wait();
        view().paint(m_picture, &m_tiles);
        const auto end = steady_clock::now();
        longest = std::max(longest, Seconds(end - start).count());
        for (const Area& one : m_tiles.painted) m_painted += double(one.right - one.left) * (one.bottom - one.top);
        ++m_frames;
        std::this_thread::sleep_until(m_next = std::max(m_next + std::chrono::microseconds(16667), end));
    }
    double play(double seconds) {  // answers how much of one core it took, in percent
        const auto start = steady_clock::now();
        const std::clock_t worked = std::clock();
        for (int i = 0; i < int(seconds * 60); ++i) frame();
        return 100 * double(std::clock() - worked) / CLOCKS_PER_SEC / Seconds(steady_clock::now() - start).count();
    }
    double until(const char* widget) {  // answers the seconds that it took to be there
        const auto start = steady_clock::now();
        while (!m_player.sees(widget) && steady_clock::now() - start < std::chrono::seconds(20)) frame();
        return Seconds(steady_clock::now() - start).count();
    }
    double painted() {  // the share of all pixels, since the last call
        return std::exchange(m_painted, 0) / (720.0 * 1280) / std::exchange(m_frames, 0);
    }
    double longest = 0;

private:
    Player& m_player;
    Pixels m_picture;
    Tiles m_tiles;
    double m_painted = 0;
    int m_frames = 0;
    steady_clock::time_point m_next = steady_clock::now();
};

// The longest frame while each opens, and how much is painted once it stands still.
void openScreens(Stretch& stretch) {
    const struct { const char* name; BaseUILayer* (*create)(); } screens[] = {
        {"world map", [] () -> BaseUILayer* { return UIshijieditu1::create(-1); }},
        {"hero catalogue", [] () -> BaseUILayer* { return UIyingxiongpu::create(); }},
        {"arena", [] () -> BaseUILayer* { return UICompetitive::create(); }},
        {"prison", [] () -> BaseUILayer* { return UIPrison::create(); }},
        {"bag", [] () -> BaseUILayer* { return UIWarehouse::create(); }}};
    for (const auto& [name, create] : screens) {
        stretch.longest = 0;
        onMainThread([create] { Stage::add(create(), 3000); });  // in the next frame, as by a press
        stretch.play(3);
        stretch.painted();
        const double share = stretch.play(2);
        std::printf("%-16s %5.0f ms longest frame (17), then %.0f %% of a core and %.1f %% of the pixels painted (0)\n", name,
                    stretch.longest * 1000, share, stretch.painted() * 100);
        Stage::scene()->children().back()->leave();
    }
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
    Stretch stretch(player);
    stretch.until("Button_6");
    std::printf("login panel      %5.2f s  (1)\n", Seconds(steady_clock::now() - start).count());
    stretch.until("Button_ok");
    stretch.play(0.5);
    player.press("Button_ok");
    stretch.play(0.5);
    player.press("serverItem", 0);
    stretch.play(0.5);

    player.press("Button_6");
    double waited = stretch.until("skip");  // the first time the story stands before the city
    player.press("skip");
    waited += stretch.until("Button_39");
    std::printf("enter to city    %5.2f s  (2), longest frame since the start %.0f ms (17)\n", waited, stretch.longest * 1000);
    NewHandManger::sharedNewHandManger()->m_isNewHand = false;
    stretch.play(2);
    std::printf("main city        %5.0f %% of a core (10)\n", stretch.play(3));
    openScreens(stretch);
    stretch.longest = 0;
    onMainThread([] { QvCommon::LoadingScene(SceneWar, 400101, StageWar, true); });
    for (int i = 0; i < 10; ++i) {  // the talk before it
        stretch.play(0.5);
        player.touch({360, 640});
        player.lift();
    }
    const double share = stretch.play(10);
    long pages = 0, resident = 0, shared = 0;  // such as fonts, which the system takes back whenever it needs the room
    std::ifstream("/proc/self/statm") >> pages >> resident >> shared;
    std::printf("battle           %5.0f ms longest frame (17), %.0f %% of a core (10), %ld MB (100)\n", stretch.longest * 1000, share,
                (resident - shared) * sysconf(_SC_PAGESIZE) / 1'000'000);
}
