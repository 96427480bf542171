// What one frame of a busy stage costs, and that opening and closing screens leaves nothing behind.
#include "engine/layout.h"
#include "engine/player.h"
#include "engine/stage/loop.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <malloc.h>
#include <random>

using namespace engine;

namespace {

// The scene itself is one of the nodes, so fill() makes 4999.
constexpr int nodes = 5000, actions = 500, timers = 500;

class Counter : public Node {
public:
    // Does next to nothing, so that the measured time is that of the timers and not of their work.
    void beat() { ++beats; }
    static inline long beats = 0;
};

// The scene holds 20 screens, each some panels, each some widgets.
void fill(Node& parent, int& left, int depth, std::mt19937& random) {
    // Goes depth first, and all calls draw on the same `left`. A full screen takes 1 + 16 + 256 =
    // 273 nodes, so 4999 are enough for 18 of them and part of a nineteenth.
    for (int i = 0; i < (depth == 0 ? 20 : 16) && left > 0; ++i) {
        auto& node = make<Counter>();
        --left;
        node.position = {float(random() % 720), float(random() % 1280)};
        node.setSize({float(random() % 100), float(random() % 100)});
        node.anchor = {0.5f, 0.5f};
        if (random() % 10 == 0) node.rotation = float(random() % 360);
        if (random() % 10 == 0) node.scale = 0.5f;
        parent.add(node);
        if (depth < 2) fill(node, left, depth + 1, random);
    }
}

void collect(Node& node, std::vector<Node*>& all) {  // in drawing order
    all.push_back(&node);
    for (Node* child : node.children()) collect(*child, all);
}

void setGoing(const std::vector<Node*>& all, std::mt19937& random) {
    // A node may be drawn more than once and then runs several actions together.
    for (int i = 0; i < actions; ++i) {
        Node& node = *all[random() % all.size()];
        const float t = 0.5f + float(random() % 100) / 100;
        switch (i % 4) {
        case 0: node.run(forEver(goBy({10, 0}, t), goBy({-10, 0}, t))); break;
        case 1: node.run(forEver(opacityTo(0, t), opacityTo(255, t))); break;
        case 2: node.run(forEver(growTo(1.2f, t), delay(0.1f), growTo(1, t))); break;
        default: node.run(forEver(together(turnBy(90, t), goBy({0, 1}, t))));
        }
    }
    for (int i = 0; i < timers; ++i) {
        // Leaves out all[0], the scene, which is no Counter and must not be cast to one.
        auto& node = static_cast<Counter&>(*all[1 + random() % (all.size() - 1)]);
        node.every(0.05f + float(random() % 100) / 100, &Counter::beat);
    }
}

// Microseconds of one of so many.
template <class Work> double measure(int times, Work work) {
    // Reads the clock only before and after all the runs, since a single one may be too short to
    // time well.
    const auto from = std::chrono::steady_clock::now();
    for (int i = 0; i < times; ++i) work();
    return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - from).count() / times;
}

void benchBusyStage() {
    Player player;
    std::mt19937 random(1);
    // A pass makes at most 20 * 273 = 5460 nodes; the loop starts another if `nodes` is ever set
    // higher than that.
    for (int left = nodes - 1; left > 0;) fill(*Stage::scene(), left, 0, random);
    std::vector<Node*> all;
    collect(*Stage::scene(), all);
    setGoing(all, random);
    double frame = 1e9;  // other work on the machine only ever adds, so the least time is the true one
    // Takes the least of 500 averages over 10 frames each. Every step moves the game on by 1/60 s,
    // however long it really takes.
    for (int round = 0; round < 500; ++round) frame = std::min(frame, measure(10, [] { loop().step(1 / 60.0); }));
    std::printf("frame of %d nodes, %d actions, %d timers: %.0f us  (30)\n", nodes, actions, timers, frame);
}

void benchOpening() {
    constexpr int widgets = 100, times = 10000;
    const auto folder = std::filesystem::temp_directory_path() / "bench_layout";
    std::filesystem::create_directories(folder);
    std::ofstream file(folder / "screen");
    file << R"({"kind": "panel", "name": "screen", "w": 720, "h": 1280, "children": [)";
    const char* kinds[] = {"text", "button", "image"};
    // The panel is the first of the 100 widgets, so 99 children follow.
    for (int i = 1; i < widgets; ++i)
        file << (i > 1 ? "," : "") << R"({"kind": ")" << kinds[i % 3] << R"(", "name": "widget)" << i << R"(", "x": )"
             << i * 7 << R"(, "y": 40, "w": 100, "h": 30, "text": "a text"})";
    file << "]}";
    // Closed before anything loads the layout, as the end of the text may still be in the stream's
    // buffer.
    file.close();

    Player player({.packageFolder = folder});
    const auto openAndClose = [&] {
        Widget* screen = loadLayout("screen");
        Stage::add(screen);
        player.wait();
        screen = Stage::scene()->child<Widget>("screen");
        screen->leave();
        player.wait();
    };
    // Whatever is made once and then kept has to exist before the counting starts, or it would
    // pass for something left behind.
    for (int i = 0; i < 100; ++i) openAndClose();
    // Nodes and bytes are noted here and subtracted after the 10000 rounds, so that only what
    // these add is shown.
    const int living = Player::livingNodes();
    const auto memory = long(mallinfo2().uordblks);
    const double each = measure(times, openAndClose);
    std::printf("layout of %d widgets, opened and closed %d times: %.0f us each\n", widgets, times, each);
    std::printf("  left behind: %d nodes (0 wanted), %ld bytes (0 wanted)\n", Player::livingNodes() - living,
                long(mallinfo2().uordblks) - memory);
    std::filesystem::remove_all(folder);
}

}  // namespace

// Each part makes a Player of its own, which is gone before the next part begins.
void benchFrame() {
    benchBusyStage();
    benchOpening();
}
