// A frame of a stage of 5,000 nodes beside a bare loop that composes the same 5,000 transforms.
// frame_bench --benchmark_enable_random_interleaving=true --benchmark_repetitions=15: compare the least times.
#include "engine/stage/loop.h"
#include "engine/player.h"

#include <benchmark/benchmark.h>
#include <numbers>
#include <random>
#include <thread>

using namespace engine;
namespace engine { class Canvas {}; }

namespace {

// The game has threads; without one, counting shared pointers would look cheaper than it is.
const bool threaded = (std::thread([] {}).join(), true);

constexpr int nodes = 5000, actions = 500, timers = 500;

class Counter : public Node {
public:
    void beat() { ++beats; }
    static inline long beats = 0;

private:
    void draw(Canvas&, const Matrix& place, const Look&) const override { benchmark::DoNotOptimize(place); }
};

// The scene holds 20 screens, each some panels, each some widgets.
void fill(Node& parent, int& left, int depth, std::mt19937& random) {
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

std::vector<Node*> all;  // in drawing order
void collect(Node& node) {
    all.push_back(&node);
    for (Node* child : node.children()) collect(*child);
}

void build(bool busy) {
    std::mt19937 random(1);
    auto& scene = make<Scene>();
    for (int left = nodes - 1; left > 0;) fill(scene, left, 0, random);
    Stage::show(scene);
    loop().step(0.016);
    all.clear();
    collect(scene);
    if (!busy) return;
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
        auto& node = static_cast<Counter&>(*all[1 + random() % (all.size() - 1)]);
        node.every(0.05f + float(random() % 100) / 100, &Counter::beat);
    }
}

struct Flat {
    Point position, anchor;
    Scale scale;
    float sin, cos;
    int parent;
};

void BareLoop(benchmark::State& state) {
    build(false);
    std::vector<Flat> flat;
    for (Node* node : all) {
        const float angle = -node->rotation * std::numbers::pi_v<float> / 180;
        const Size size = node->size();
        flat.push_back({node->position, {node->anchor.x * size.width, node->anchor.y * size.height}, node->scale, std::sin(angle),
                        std::cos(angle), node->parent() ? int(std::find(all.begin(), all.end(), node->parent()) - all.begin()) : -1});
    }
    std::vector<Matrix> world(flat.size());
    for (auto _ : state) {
        for (size_t i = 0; i < flat.size(); ++i) {
            const Flat& f = flat[i];
            const float a = f.cos * f.scale.x, b = f.sin * f.scale.x, c = -f.sin * f.scale.y, d = f.cos * f.scale.y;
            const Matrix own{a, b, c, d, f.position.x - a * f.anchor.x - c * f.anchor.y, f.position.y - b * f.anchor.x - d * f.anchor.y};
            world[i] = f.parent < 0 ? own : world[size_t(f.parent)] * own;
        }
        benchmark::ClobberMemory();
    }
}
BENCHMARK(BareLoop);

void Frame(benchmark::State& state) {
    build(true);
    Canvas canvas;
    for (auto _ : state) {
        loop().step(1 / 60.0);
        if (state.range(0)) inside::Stagehand::draw(*Stage::scene(), canvas, {});
    }
}
BENCHMARK(Frame)->ArgName("composed")->Arg(0)->Arg(1);

void IdleFrame(benchmark::State& state) {
    build(false);
    for (auto _ : state) loop().step(1 / 60.0);
}
BENCHMARK(IdleFrame);

void HitTest(benchmark::State& state) {  // of a point that nothing takes: the worst case
    build(false);
    std::vector<Node*> listeners;
    for (auto _ : state) benchmark::DoNotOptimize(inside::Stagehand::takers(*Stage::scene(), {}, {5000, 5000}, listeners));
}
BENCHMARK(HitTest);

void BuildAndDestroy(benchmark::State& state) {
    for (auto _ : state) build(false);
}
BENCHMARK(BuildAndDestroy)->Unit(benchmark::kMicrosecond);

}  // namespace
