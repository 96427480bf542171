#include "engine/player.h"

#include "engine/stage/loop.h"
#include "engine/stage/package.h"
#include "engine/outside.h"
#include "engine/sound.h"

#include <algorithm>
#include <cstdio>

namespace engine {

using inside::Stagehand;

namespace {

Player* player = nullptr;
std::vector<std::string> faults;

struct Empty : Application {
    bool launched() override { return true; }
    void wentToBackground() override {}
    void comesToForeground() override {}
};

}  // namespace

Player::Player(const HostOptions& options, Application* game) : m_empty(game ? nullptr : std::make_unique<Empty>()) {
    player = this;
    outside().onLog = [this](const std::string& line) { logged.push_back(line); };
    outside().onFault = [](const std::string& what) { faults.push_back(what); };
    setClock(0);
    m_host = std::make_unique<Host>(game ? *game : *m_empty, options);
    if (!game) Stage::show(make<Scene>());
    frame(0);
}
Player::~Player() {
    m_host.reset();
    player = nullptr;
    outside().onLog = nullptr;
    outside().onFault = nullptr;
    outside().milliseconds = nullptr;
    if (faults.empty()) return;
    for (const auto& what : faults) std::fprintf(stderr, "fault that no call of the Player threw: %s\n", what.c_str());
    std::abort();
}

void Player::frame(float seconds) {
    m_now += seconds;
    m_host->step(seconds);
    if (faults.empty()) return;
    std::string all;
    for (const auto& what : std::exchange(faults, {})) all += (all.empty() ? "" : "; ") + what;
    throw Fault(all);
}
void Player::wait(float seconds) {
    for (long i = std::max(1L, std::lround(seconds * 60)); i > 0; --i) frame(1 / 60.f);
}

static Widget* topmost(Node& node, std::string_view name, int tag) {
    if (!node.visible) return nullptr;
    auto children = node.children();
    std::ranges::stable_sort(children, {}, [](Node* child) { return child->z; });
    const auto behind = [](Node* child) { return child->z < 0; };
    const auto search = [&](bool back) -> Widget* {
        for (auto child = children.rbegin(); child != children.rend(); ++child)
            if (behind(*child) == back)
                if (Widget* found = topmost(**child, name, tag)) return found;
        return nullptr;
    };
    if (Widget* found = search(false)) return found;
    auto* own = as<Widget>(&node);
    if (own && own->name == name && (tag == Player::anyTag || own->tag == tag)) return own;
    return search(true);
}
Widget* Player::sees(std::string_view widget, int tag) {
    return Stage::scene() ? topmost(*Stage::scene(), widget, tag) : nullptr;
}
std::string Player::reads(std::string_view widget, int tag) {
    if (Widget* seen = sees(widget, tag)) return seen->text();
    throw Fault(formatted("no %s to read", widget));
}

void Player::touch(Point place) {
    m_finger = place;
    m_host->touch(TouchPhase::Began, place);
    frame(1 / 60.f);
}
void Player::touch(std::string_view name, int tag) {
    Widget* const widget = sees(name, tag);
    if (!widget) throw Fault(formatted("no %s to press", name));
    const Point middle = widget->worldBox().centre();
    std::vector<Node*> listeners;
    const Widget* taker = Stagehand::takers(*Stage::scene(), {}, middle, listeners);
    if (taker != widget)
        throw Fault(formatted("%s cannot be pressed: %s takes the touch", name, taker ? taker->name : "nothing"));
    touch(middle);
}
void Player::press(std::string_view widget, int tag) {
    touch(widget, tag);
    lift();
}
void Player::drag(Point to, float seconds) {
    const Point from = m_finger;
    const int steps = std::max(1, int(seconds * 60));
    for (int i = 1; i <= steps; ++i) {
        m_finger = from + (to - from) * (float(i) / float(steps));
        m_host->touch(TouchPhase::Moved, m_finger);
        frame(1 / 60.f);
    }
}
void Player::lift() {
    m_host->touch(TouchPhase::Ended, m_finger);
    frame(1 / 60.f);
}
void Player::setClock(int64_t seconds, int hoursFromUtc) {
    m_now = double(seconds);
    outside().milliseconds = [this] { return int64_t(m_now * 1000 + 0.5); };
    outside().secondsFromUtc = hoursFromUtc * 3600;
}
int Player::livingNodes() { return inside::Stand::living; }

}  // namespace engine
