/*
 * Plays a game without a screen, for tests: it gives input to a headless Host, runs frames and
 * throws the faults they caused. The constructor puts this object behind the global hooks for log,
 * faults, sounds, network and clock, and the destructor takes it out, so two Players at a time
 * would overwrite each other. Calls for touching and typing queue input at the host and then go
 * through frame(), where time moves on and collected faults become a Fault.
 */
#include "engine/player.h"

#include "engine/files.h"
#include "engine/net/played.h"
#include "engine/outside.h"
#include "engine/sound.h"
#include "engine/stage/loop.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <nlohmann/json.hpp>
#include <random>
#include <thread>

namespace engine {

using inside::Stagehand;

namespace {

constexpr float tick = 1 / 60.f;
// Real time, not game time: how long one call waits for answers before it goes on without them.
constexpr auto patience = std::chrono::seconds(10);

struct Faults {  // they come from any thread
    std::mutex mutex;
    std::vector<std::string> all;

    // Empties the list, so a fault is reported once. "a" and "b" come out as "a; b"; empty text
    // means there was none.
    std::string take() {
        const std::lock_guard lock(mutex);
        std::string text;
        for (const auto& what : std::exchange(all, {})) text += (text.empty() ? "" : "; ") + what;
        return text;
    }
} faults;

struct Empty : Application {
    bool launched() override { return true; }
    void wentToBackground() override {}
    void comesToForeground() override {}
};

// Finds a widget by name in the order in which takers() looks for touches. With children of z -1,
// 0, 0 and 5 it tries 5, the later 0, the earlier 0, then the node itself and last -1. The stable
// sort keeps the order of equal layers. An invisible node hides its whole subtree.
Widget* topmost(Node& node, std::string_view name, int tag) {
    if (!node.visible) return nullptr;
    auto children = node.children();
    std::ranges::stable_sort(children, {}, [](Node* child) { return child->z; });
    const auto search = [&](bool behind) -> Widget* {
        for (auto child = children.rbegin(); child != children.rend(); ++child)
            if (((*child)->z < 0) == behind)
                if (Widget* found = topmost(**child, name, tag)) return found;
        return nullptr;
    };
    if (Widget* found = search(false)) return found;
    auto* own = as<Widget>(&node);
    if (own && own->name == name && (tag == Player::anyTag || own->tag == tag)) return own;
    return search(true);
}

}  // namespace

Player::Player(const HostOptions& options, Application* game) : m_empty(game ? nullptr : std::make_unique<Empty>()) {
    outside().onLog = [this](const std::string& line) { logged.push_back(line); };
    outside().onFault = [](const std::string& what) {
        const std::lock_guard lock(faults.mutex);
        faults.all.push_back(what);
    };
    onSound() = [this](const std::string& file) { sounds.push_back(file); };
    inside::playedNetwork().answerHttp = &answerHttp;
    inside::playedNetwork().onSocketText = &onSocketText;
    // Before the host exists, so the game already starts on the played clock.
    setClock(0);
    HostOptions own = options;
    own.headless = true;
    m_host = std::make_unique<Host>(game ? *game : *m_empty, own);
    if (!game) Stage::show(make<Scene>());
    // Not frame(), which may throw: the destructor does not run for a constructor that throws, and
    // the hooks would keep pointing to this object.
    m_host->step(0);  // a fault in here is thrown by the next call
}

Player::~Player() {
    // The host goes first, while the hooks still stand, so that faults from its end are collected
    // and show up in take() below.
    m_host.reset();
    inside::playedNetwork() = {};
    onSound() = nullptr;
    outside().onLog = nullptr;
    outside().onFault = nullptr;
    outside().milliseconds = nullptr;
    outside().secondsFromUtc.reset();
    outside().random = nullptr;
    const std::string unseen = faults.take();
    if (unseen.empty()) return;
    std::fprintf(stderr, "fault that no call of the Player threw: %s\n", unseen.c_str());
    // A destructor cannot throw safely, so a fault nobody has seen ends the program. While another
    // exception is on its way, the message has to do.
    if (std::uncaught_exceptions() == 0) std::abort();  // else the test has failed already
}

// --- time

void Player::letAnswersCome() {
    using Clock = std::chrono::steady_clock;
    for (const auto end = Clock::now() + patience;; std::this_thread::sleep_for(std::chrono::milliseconds(1))) {
        const bool outsideIsDue = inside::isAnswerDue();
        // An answer due from outside is waited for in any case. One that the test's own
        // answerDue() reports is not when the loop is frozen, for no frame would take it in, or
        // when the test plays the socket itself.
        if (!outsideIsDue && (loop().frozen || onSocketText || !answerDue || !answerDue())) break;
        // After one timeout the next frames look once and go on, instead of waiting ten seconds
        // each. The mark is cleared as soon as nothing is due any more.
        if (m_gaveUp || Clock::now() > end) {
            m_gaveUp = true;  // until it has come after all
            return;
        }
        // Zero seconds: messages get in while the game's time stands still.
        if (!outsideIsDue) m_host->step(0);  // what the server says comes in with the frames
    }
    m_gaveUp = false;
}

void Player::frame(float seconds) {
    if (waitsForAnswers) letAnswersCome();
    // The clock moves first, so the game reads the time at the end of the frame. Waiting above has
    // not moved it.
    m_now += seconds;
    m_host->step(seconds);
    if (const std::string all = faults.take(); !all.empty()) throw Fault(all);
}
// Rounds to whole frames, but runs at least one: 0.5 seconds are 30 frames, and 0 seconds are 1.
void Player::wait(float seconds) {
    for (long i = std::max(1L, std::lround(seconds * 60)); i > 0; --i) frame(tick);
}

// --- fingers

Widget* Player::takerAt(Point place) {
    std::vector<Node*> listeners;
    return Stage::scene() ? Stagehand::takers(*Stage::scene(), {}, place, listeners) : nullptr;
}

Widget* Player::sees(std::string_view widget, int tag) {
    return Stage::scene() ? topmost(*Stage::scene(), widget, tag) : nullptr;
}
std::string Player::reads(std::string_view widget, int tag) {
    if (Widget* seen = sees(widget, tag)) return seen->text();
    throw Fault(formatted("no %s to read", widget));
}

void Player::touch(Point place) {
    // Remembered because drag() and lift() go on from this place.
    m_finger = place;
    m_host->touch(TouchPhase::Began, place);
    frame(tick);
}
// Presses the middle of the widget, and only if a real finger could: the widget must be visible,
// its middle inside the view and nothing else taking the touch there. Each check throws its own
// Fault before any input is sent.
void Player::touch(std::string_view name, int tag) {
    Widget* const widget = sees(name, tag);
    if (!widget) throw Fault(formatted("no %s to press", name));
    const Point middle = widget->worldBox().centre();
    const auto [width, height] = Stage::visible();
    if (!Box{0, 0, width, height}.contains(middle)) throw Fault(formatted("%s lies outside of the view", name));
    if (const Widget* const taker = takerAt(middle); taker != widget)
        throw Fault(formatted("%s cannot be pressed: %s takes the touch", name, taker ? taker->name : "nothing"));
    touch(middle);
}
void Player::press(std::string_view widget, int tag) {
    touch(widget, tag);
    lift();
}
void Player::drag(Point to, float seconds) {
    const Point from = m_finger;
    // One move for each frame, rounded down but never none: 0.25 seconds give 15 moves, 0.01
    // seconds give 1. The last one has the factor 1 and so reaches `to`. The finger stays down
    // until lift().
    const int steps = std::max(1, int(seconds * 60));
    for (int i = 1; i <= steps; ++i) {
        m_finger = from + (to - from) * (float(i) / float(steps));
        m_host->touch(TouchPhase::Moved, m_finger);
        frame(tick);
    }
}
void Player::lift() {
    m_host->touch(TouchPhase::Ended, m_finger);
    frame(tick);
}

void Player::type(const std::string& text) {
    // A field opens when the game handles a touch or call in a frame, so that frame has to come
    // before the typing.
    if (!loop().writing) throw Fault("no field is open to type into");
    m_host->type(text);
    frame(tick);
}
void Player::closeKeyboard() {
    m_host->closeKeyboard();
    frame(tick);
}

// --- the world outside

void Player::socketSays(const std::string& bytes) { inside::playedNetwork().socketSays(bytes); }
void Player::cutSocket() { inside::playedNetwork().cutSocket(); }

void Player::setClock(int64_t seconds, int hoursFromUtc) {
    m_now = double(seconds);
    // Adding 0.5 rounds to the nearest millisecond: after one frame of 1/60 s from zero it reads
    // 17, not 16.
    outside().milliseconds = [this] { return int64_t(m_now * 1000 + 0.5); };
    outside().secondsFromUtc = hoursFromUtc * 3600;
}
void Player::setRandom(std::vector<uint32_t> numbers) {
    // Starts over at the end of the list: {3, 7} gives 3, 7, 3 and so on. The list must not be
    // empty, since the remainder by zero is undefined.
    outside().random = [numbers = std::move(numbers), next = size_t(0)]() mutable {
        return numbers.at(next++ % numbers.size());
    };
}
void Player::seed(uint32_t start) {
    // The generator lives in the closure, so the same start gives the same series, and seeding
    // again begins it anew.
    outside().random = [dice = std::mt19937(start)]() mutable { return uint32_t(dice()); };
}
int Player::livingNodes() { return inside::Stand::living; }

// Gathers the keys of "frames", the part's own "name" and the last item of each event, then goes
// down into "children" and "movements". Names that occur twice stay twice. A name that is not a
// string makes the JSON library throw.
static void collect(const nlohmann::json& part, std::vector<std::string>& names) {
    if (part.contains("frames") && part["frames"].is_object())
        for (const auto& [name, frame] : part["frames"].items()) names.push_back(name);
    if (part.contains("name")) names.push_back(part["name"]);
    if (part.contains("events"))
        for (const auto& event : part["events"]) names.push_back(event.back());
    for (const char* list : {"children", "movements"})
        if (part.contains(list))
            for (const auto& one : part[list]) collect(one, names);
}
std::vector<std::string> namesIn(const std::string& packageFile) {
    std::vector<std::string> names;
    const auto bytes = Files::read(packageFile);
    const auto all = bytes ? nlohmann::json::parse(*bytes, nullptr, false) : nlohmann::json();
    // Missing and malformed files both end here, as does JSON whose top is not an object.
    if (!all.is_object()) throw Fault(formatted("%s cannot be read", packageFile));
    collect(all, names);
    return names;
}

}  // namespace engine
