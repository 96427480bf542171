/*
 * Runs a game: sets up the state shared by view(), loop() and outside(), then drives input, time,
 * painting and sound from one loop. Whoever embeds the engine can instead call step() and the
 * input methods itself. Input goes through onMain(), which runs it at once on the thread that made
 * the Host and otherwise queues it for the next step(). The destructor empties the stage before it
 * closes sound and window.
 */
#include "engine/host.h"

#include "engine/host/speaker.h"
#include "engine/host/view.h"
#include "engine/host/window.h"
#include "engine/figure.h"
#include "engine/outside.h"
#include "engine/paint/forget.h"
#include "engine/paint/picture_file.h"
#include "engine/stage/loop.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <thread>

namespace engine {

using inside::Stagehand;

Host::Host(Application& game, const HostOptions& options) : m_game(&game), m_thread(std::this_thread::get_id()) {
    // The pictures, fonts, texts and figures kept so far came from the old folder, so a new one
    // makes them stale.
    if (!options.packageFolder.empty() && outside().packageFolder != options.packageFolder) {
        outside().packageFolder = options.packageFolder;
        forgetPictures();
        forgetFonts();
        forgetPictureFonts();
        forgetTexts();
        Figure::unloadAll();
    }
    if (!options.writableFolder.empty()) outside().writableFolder = options.writableFolder;
    // Replaces the whole view: design and fit go back to their defaults and opened to false. It
    // has to come before visible() is read below and before the game launches.
    view() = {.pixels = options.window, .title = options.title, .headless = options.headless};
    loop().frozen = loop().ended = false;
    loop().timeScale = 1;
    loop().visible = view().visible();
    loop().onKeyboard = [this](bool open) {
        Window::letType(open);
        if (onKeyboard) onKeyboard(open);
    };
    m_launched = game.launched();
    if (!m_launched) Stage::quit();
}

// Puts an empty scene in place of the game's. step(0) also runs calls that other threads have
// queued, and no time passes in these last steps.
Host::~Host() {
    Stage::thaw();
    Stage::show(make<Scene>());
    step(0);
    Stagehand::leave(*loop().scene);
    loop().scene = loop().next = {};
    for (int i = 0; i < 3; ++i) loop().step(0);
    // The callback holds this Host and must not outlive it.
    loop().onKeyboard = nullptr;
    Speaker::close();
    Window::close();
}

int Host::play() {
    if (!m_launched) return 1;
    // A game that opened no window while launching gets this one. Window::open takes title and
    // size from the view, so it comes later.
    if (!Stage::hasWindow()) Stage::openWindow(view().title, {720, 1280});
    if (!view().headless) {
        if (!Window::open(view().title, view().pixels)) return 1;
        Speaker::open();
    }
    using Clock = std::chrono::steady_clock;
    constexpr auto frame = std::chrono::nanoseconds(1'000'000'000 / 60);
    Pixels picture;
    Tiles tiles;
    Clock::time_point last = Clock::now(), next = last;
    bool isSeen = true;  // else time stands still
    while (!ended()) {
        const auto now = Clock::now();
        Window::hand(*this);
        // A pause of 2 seconds counts as 0.05, so nothing leaps ahead. After a frame that could
        // not be painted the step is 0.
        step(isSeen ? std::min(std::chrono::duration<float>(now - last).count(), 0.05f) : 0);
        last = now;
        isSeen = true;
        if (!m_inBackground) {
            // wasLost() says so just once, but the marks stay cleared if paint() returns false, so
            // the full picture still follows later.
            if (Window::wasLost()) tiles.marks.clear();
            isSeen = view().paint(picture, &tiles);
            Window::show(picture, tiles.painted);
        }
        // Being 10 ms late leaves next in the past, and the following frame starts without sleep.
        // After a stall of 500 ms next is only one frame, about 16.7 ms, behind.
        next = std::max(next + frame, Clock::now() - frame);  // a late frame is made up for, many are not
        std::this_thread::sleep_until(next);
    }
    return 0;
}

void Host::step(float seconds) {
    std::vector<std::function<void()>> calls;
    {
        // The lock covers just the swap. Other threads need not wait while the calls run, and what
        // they queue meanwhile comes in the next step.
        const std::lock_guard lock(m_mutex);
        calls.swap(m_calls);
    }
    for (const auto& call : calls) call();
    loop().step(seconds);
}
bool Host::ended() const { return loop().ended; }

void Host::onMain(std::function<void()> call) {
    if (std::this_thread::get_id() == m_thread) return call();
    const std::lock_guard lock(m_mutex);
    m_calls.push_back(std::move(call));  // not a delivery of the stage: those wait while it is frozen
}
void Host::toBackground() {
    onMain([this] {
        // Being told twice in a row reaches the game once; toForeground() likewise does nothing
        // unless the game was in the background.
        if (std::exchange(m_inBackground, true)) return;
        callGame([this] { m_game->wentToBackground(); });
    });
}
void Host::toForeground() {
    onMain([this] {
        if (!std::exchange(m_inBackground, false)) return;
        callGame([this] { m_game->comesToForeground(); });
    });
}

void Host::touch(TouchPhase phase, Point place) {
    onMain([=] { loop().takeTouch(phase, place); });
}
void Host::wheel(Point place, float notches) {
    onMain([=] { loop().takeWheel(place, notches); });
}
void Host::key(int code, bool down) {
    onMain([=] { loop().takeKey(code, down); });
}
void Host::type(const std::string& text) {
    // Captures a copy of the text, as the call may run after the caller's string is gone.
    onMain([=] { loop().takeText(text); });
}
void Host::deleteBackward() {
    onMain([] { loop().takeDelete(); });
}
void Host::closeKeyboard() {
    onMain([] { loop().takeKeyboardClosed(); });
}

bool Host::savePicture(const std::string& file) {
    Pixels picture;
    view().paint(picture);
    std::error_code wrong;
    if (const auto folder = std::filesystem::path(file).parent_path(); !folder.empty())
        std::filesystem::create_directories(folder, wrong);
    return writePng(picture, file);
}

}  // namespace engine
