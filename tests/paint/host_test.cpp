// The host, with SDL's dummy drivers in place of a display and a sound device.
#include "album.h"

#include "engine/sound.h"

#include <SDL.h>
#include <thread>

using namespace engine;

namespace {

// Opens the window, sets the design and shows one scene, which a test fills through begin before
// it is shown. The calls for background and foreground are added to heard, so their order can be
// compared.
struct Game : Application {
    std::function<void(Scene&)> begin = [](Scene&) {};
    std::string heard;
    bool launched() override {
        Stage::openWindow("game", {720, 1280});
        const Size window = Stage::window();
        // 1152 / 720 is exactly 1.6 and takes Fit::Height; 1151 / 720 falls just below and takes
        // Fit::Whole.
        Stage::setDesign({720, 1280}, window.height / window.width < 1.6f ? Fit::Whole : Fit::Height);
        auto& scene = make<Scene>();
        begin(scene);
        Stage::show(scene);
        return true;
    }
    void wentToBackground() override { heard += "background "; }
    void comesToForeground() override { heard += "foreground "; }
};

// SDL reads these variables when it starts its video and audio, so this has to run before that;
// the 1 replaces a value already set.
void useDummies() {
    SDL_setenv("SDL_VIDEODRIVER", "dummy", 1);
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
}

// SDL_Event is a union, so the type decides whether the motion or the button member is filled.
// SDL_PushEvent copies the event into SDL's queue, so the local one may go.
void push(Uint32 type, int x, int y) {
    SDL_Event event{};
    event.type = type;
    if (type == SDL_MOUSEMOTION) event.motion.x = x, event.motion.y = y;
    else event.button.button = SDL_BUTTON_LEFT, event.button.x = x, event.button.y = y;
    SDL_PushEvent(&event);
}
void push(Uint8 windowEvent) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = windowEvent;
    SDL_PushEvent(&event);
}

}  // namespace

TEST(Host, EveryFrameFitsTheDesign) {
    // For 1151 rows the scale is 1151 / 1280 = 0.899, so the design takes 647.4 of 720 columns;
    // the bar of 36.3 on each side is 40.35 in design units. For 1152 it is 0.9, and 720 / 0.9 =
    // 800 units are visible.
    const struct { Size frame, visible; Point corner; } cases[] = {
        {{720, 1151}, {720, 1280}, {-40.35f, 0}},  // bars at the sides
        {{720, 1152}, {800, 1280}, {0, 0}},
        {{1080, 2340}, {590.77f, 1280}, {0, 0}},
        {{720, 1280}, {720, 1280}, {0, 0}},
    };
    for (const auto& one : cases) {
        Game game;
        Host host(game, {.window = one.frame, .headless = true});
        EXPECT_EQ(Stage::window(), one.frame);
        EXPECT_NEAR(Stage::visible().width, one.visible.width, 0.01f);
        EXPECT_NEAR(Stage::visible().height, one.visible.height, 0.01f);
        // Window rows run downward and the design's upward, so the last row is the lower left
        // corner of the design.
        const Point corner = view().toDesign(0, one.frame.height);
        EXPECT_NEAR(corner.x, one.corner.x, 0.1f);
        EXPECT_NEAR(corner.y, one.corner.y, 0.1f);
    }
}

TEST(Host, AFingerOnTheWindowReachesTheGame) {
    useDummies();
    Game game;
    std::vector<TouchPhase> phases;
    game.begin = [&](Scene& scene) {
        auto& button = make<Button>();
        button.setSize({100, 100});
        button.position = {200, 1000};
        button.onTouch = [&](Widget&, TouchPhase phase) {
            phases.push_back(phase);
        };
        scene.add(button);
    };
    Host host(game, {.window = {360, 640}});
    std::thread finger([] {  // half a pixel for each point, rows downward
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        push(SDL_WINDOWEVENT_MINIMIZED), push(SDL_WINDOWEVENT_RESTORED);
        // A motion without a pressed button must add no phase, as the three expected ones show.
        push(SDL_MOUSEMOTION, 10, 10);
        // At half size, (100, 140) is the design's (200, 1280 - 280) = (200, 1000), the button's
        // own position; (105, 145) is (210, 990), still on the button.
        push(SDL_MOUSEBUTTONDOWN, 100, 140), push(SDL_MOUSEMOTION, 105, 145), push(SDL_MOUSEBUTTONUP, 105, 145);
        // Leaves the loop time to handle the touches before it is told to end.
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        push(SDL_QUIT, 0, 0);
    });
    EXPECT_EQ(host.play(), 0);
    finger.join();
    EXPECT_EQ(phases, (std::vector{TouchPhase::Began, TouchPhase::Moved, TouchPhase::Ended}));
    EXPECT_EQ(game.heard, "background foreground ");
}

TEST(Host, WithoutADisplayItEndsUnlessADriverIsAskedFor) {
    // With neither a driver named nor a display to be found, play() has to return 1 instead of
    // running.
    for (const char* name : {"SDL_VIDEODRIVER", "DISPLAY", "WAYLAND_DISPLAY"}) unsetenv(name);
    Game game;
    game.begin = [](Scene& scene) { scene.after(0.1f, [] { Stage::quit(); }); };
    EXPECT_EQ(Host(game, {.window = {360, 640}}).play(), 1);
    useDummies();
    EXPECT_EQ(Host(game, {.window = {360, 640}}).play(), 0);
}

TEST(Host, CallsFromOtherThreadsWaitForTheNextFrame) {
    Game game;
    Host host(game, {.headless = true});
    // The join returns although no frame runs meanwhile, so the call only leaves a note; the game
    // hears of it in the next step, on the thread that steps.
    std::thread([&] { host.toBackground(); }).join();
    EXPECT_EQ(game.heard, "");
    host.step(0);
    EXPECT_EQ(game.heard, "background ");
    Stage::freeze();  // as games do there
    std::thread([&] { host.toForeground(); }).join();
    host.step(0);
    EXPECT_EQ(game.heard, "background foreground ");
}

TEST(Host, SavesTheStageAsItStands) {
    const Album album;
    album.plain("red.png", 20, 20, 0xff0000);
    Player player(of(album));
    onStage(make<Image>("red.png"), 100, 100);
    // The folder "new" is part of the path to be saved, so saving has to create it.
    ASSERT_TRUE(player.host().savePicture(album.folder / "new/shot.png"));
    const auto saved = readPicture("new/shot.png");  // with one more pixel on each side
    ASSERT_TRUE(saved);
    // The pixels may still be being read; finish() has to come before row() is used.
    saved->reading->finish();
    EXPECT_EQ(saved->width, 722);
    // Rows of the saved picture count from the top: 1280 - 100 turns the height around, and the
    // added 1 skips the border, as it does for the column.
    EXPECT_EQ(saved->row(1 + 1280 - 100)[1 + 100], 0xffff0000u);
    // A folder cannot be written as a picture, which is answered with false.
    EXPECT_FALSE(player.host().savePicture(album.folder));
}

TEST(Sound, PlaysWhateverTheNameSays) {
    useDummies();
    const Album album;
    std::string wave = "RIFF....WAVEfmt \x10";  // a tenth of a second of silence
    // Appends the lowest byte first, as WAVE files want it: 8000 in four bytes becomes 0x40, 0x1f,
    // 0, 0.
    const auto add = [&](uint32_t number, int bytes) { for (; bytes--; number >>= 8) wave += char(number & 255); };
    // The three zeros complete the length 16 begun by \x10. Then come plain samples, one channel,
    // 8000 samples and 16000 bytes a second, 2 bytes for each sample and 16 bits; 1600 bytes are
    // thus 800 samples.
    add(0, 3), add(1, 2), add(1, 2), add(8000, 4), add(16000, 4), add(2, 2), add(16, 2);
    wave += "data";
    add(1600, 4);
    wave += std::string(1600, '\0');
    // The size in a RIFF header leaves out its own first 8 bytes: 1644 - 8 = 1636, written over
    // the four dots.
    const uint32_t size = uint32_t(wave.size() - 8);
    for (int i = 0; i < 4; ++i) wave[size_t(4 + i)] = char(size >> 8 * i & 255);
    album.write("a.mp3", wave);
    album.write("b.wav", "no sound at all");

    std::vector<std::string> lines;
    outside().onLog = [&](const std::string& line) { lines.push_back(line); };
    Game game;
    game.begin = [](Scene&) {
        Music::play("a.mp3");  // before there is a device
        Sound::setVolume(7);
        int number = 0;
        for (const char* file : {"a.mp3", "b.wav", "missing.wav", ""}) number = Sound::play(file);
        Sound::stop(number);
    };
    {
        Host host(game, {.packageFolder = album.folder});
        host.step(0);
        Stage::scene()->after(0.1f, [] {
            const int number = Sound::play("a.mp3");
            Sound::play("b.wav");
            // Stopping twice, or stopping a number that was never given out, has to do no harm.
            Sound::stop(number);
            Sound::stop(number);
            Sound::stop(12345);
            Stage::quit();
        });
        host.play();
    }
    // The callback refers to the local lines, so it is removed before they go, and after the host
    // is destroyed.
    outside().onLog = nullptr;
    // The 7 asked for was cut to the loudest value, 1.
    EXPECT_EQ(Sound::volume(), 1);
    const auto said = [&](const std::string& what) {
        return std::ranges::count_if(lines, [&](auto& line) { return line.find(what) != line.npos; });
    };
    EXPECT_EQ(said("a.mp3"), 0);
    EXPECT_EQ(said("no sound missing.wav"), 1);
    // Asked for twice, before and during play(), but reported once.
    EXPECT_EQ(said("b.wav cannot be played"), 1);
}
