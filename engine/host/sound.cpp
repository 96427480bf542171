/*
 * Plays short sounds, kept decoded by file name, and one piece of music through SDL_mixer. What is
 * loaded, wanted and set lives in one Store, whether a device is open or not. While it is closed,
 * volumes and the wanted music are only noted, and Speaker::open() applies them. Sounds are
 * numbered as they are played, and stop() looks the number up among the channels.
 */
#include "engine/sound.h"

#include "engine/files.h"
#include "engine/host/speaker.h"
#include "engine/words.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <map>
#include <memory>
#include <utility>

namespace engine {

namespace {

constexpr int channels = 24;  // sounds at once

struct FreeChunk {
    void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
};
struct FreeMusic {
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
};

struct Store {
    bool open = false;
    float soundVolume = 1, musicVolume = 1;
    std::map<std::string, std::unique_ptr<Mix_Chunk, FreeChunk>> sounds;  // null: there is no such file
    std::map<std::string, uint64_t> begun;                                // in milliseconds
    int played = 0;
    int onChannel[channels] = {};                                        // the numbers of the sounds there
    std::unique_ptr<Mix_Music, FreeMusic> music;
    std::string musicFile;                                               // what should play, also while nothing is open
    Music::Times musicTimes = Music::ForEver;
};
// Made at the first call and never destroyed, so no sound or music is freed while the program's
// statics are torn down at exit.
Store& store() {
    static Store& one = *new Store;
    return one;
}

// Rounds to the nearest step of the mixer's 128: 0.35 gives 44.8, plus 0.5 is 45.3, so 45.
int level(float volume) { return int(volume * MIX_MAX_VOLUME + 0.5f); }
// Not-a-number fails the comparison too and becomes 0.
float within(float volume) { return volume > 0 ? std::min(volume, 1.f) : 0; }

// Null: missing, broken, or nothing can be heard anyway. Whatever its name says, the content tells the format.
Mix_Chunk* load(const std::string& file) {
    // The entry is made before reading, so a file that is missing or broken is tried and logged
    // once, then answered with null from the map.
    const auto [found, fresh] = store().sounds.try_emplace(file);
    if (!fresh) return found->second.get();
    const auto bytes = Files::read(file);
    if (!bytes) log("[ Sound ] no sound %s", file);
    if (!bytes || !store().open) return nullptr;
    // The chunk gets decoded samples of its own, so bytes may go when this returns. The 1 has the
    // mixer close the stream.
    found->second.reset(Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes->data(), int(bytes->size())), 1));
    if (!found->second) log("[ Sound ] %s cannot be played: %s", file, Mix_GetError());
    return found->second.get();
}

// Read from the file while it plays.
void playMusic() {
    SDL_RWops* const file = SDL_RWFromFile(Files::packagePath(store().musicFile).c_str(), "rb");
    if (!file) return log("[ Sound ] no music %s", store().musicFile);
    // The file is opened before this check, so a wrong name is logged even without a device.
    // musicFile stays set for Speaker::open().
    if (!store().open) return void(SDL_RWclose(file));
    // The mixer owns the file from here on and closes it together with the music.
    store().music.reset(Mix_LoadMUS_RW(file, 1));
    if (!store().music || Mix_PlayMusic(store().music.get(), store().musicTimes == Music::ForEver ? -1 : 1) != 0)
        log("[ Sound ] %s cannot be played: %s", store().musicFile, Mix_GetError());
}

}  // namespace

std::function<void(const std::string&)>& onSound() {
    static auto& one = *new std::function<void(const std::string&)>;
    return one;
}

void Speaker::open() {
    if (store().open) return;
    const auto start = [] {
        return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 1024) == 0;
    };
    if (!start()) {  // no device: sounds are decoded all the same, and nobody hears them
        log("[ Sound ] no sound device: %s", SDL_GetError());
        // The first start may have got as far as SDL_InitSubSystem. The audio driver is chosen
        // when the subsystem starts, so it has to be shut down before "dummy" can take effect.
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
        if (!start()) return;
    }
    // Has to be set before the calls below, which do nothing at the mixer while it is false.
    store().open = true;
    // A sound asked for while closed was entered as null though its file exists; without this it
    // would stay silent.
    store().sounds.clear();
    // Comes before the volume, because Mix_Volume(-1) reaches only channels that exist.
    Mix_AllocateChannels(channels);
    Sound::setVolume(store().soundVolume);
    Music::setVolume(store().musicVolume);
    if (!store().musicFile.empty()) playMusic();
}

void Speaker::close() {
    Music::stop();
    if (store().open) Mix_HaltChannel(-1);
    // The chunks are freed while the mixer is still open. With no device this still drops the null
    // entries.
    store().sounds.clear();
    if (!std::exchange(store().open, false)) return;
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Sound::preload(const std::string& file) { load(file); }
int Sound::play(const std::string& file) {
    if (onSound()) onSound()(file);
    // Counts from 1, so 0 in onChannel means that no sound has played there. The number is
    // returned even if nothing is heard.
    const int number = ++store().played;
    Mix_Chunk* const sound = load(file);
    const uint64_t now = SDL_GetTicks64();  // one sound several times in a moment is only louder, until it crackles
    // Begun at 1000 ms, the same file is skipped at 1020 and plays again at 1030.
    if (uint64_t& begun = store().begun[file]; sound && now >= begun + 30) {
        begun = now;
        const int channel = Mix_PlayChannel(-1, sound, 0);
        // Takes the place of the channel's earlier number, so stop() with that one finds nothing.
        // With all channels busy the result is -1 and nothing is noted.
        if (channel >= 0) store().onChannel[channel] = number;
    }
    return number;
}
void Sound::stop(int number) {
    const auto found = std::ranges::find(store().onChannel, number);
    if (store().open && number > 0 && found != std::end(store().onChannel))
        Mix_HaltChannel(int(found - store().onChannel));
}
void Sound::setVolume(float volume) {
    store().soundVolume = within(volume);
    if (store().open) Mix_Volume(-1, level(store().soundVolume));
}
float Sound::volume() { return store().soundVolume; }

void Music::play(const std::string& file, Times times) {
    stop();
    if (onSound()) onSound()(file);
    // Comes after stop(), which clears it.
    store().musicFile = file;
    store().musicTimes = times;
    playMusic();
}
void Music::stop() {
    // Halting comes first, because Mix_FreeMusic waits for a fade-out under way.
    if (store().open) Mix_HaltMusic();
    store().music.reset();
    store().musicFile.clear();
}
void Music::fadeOut(float seconds) {
    if (store().open) Mix_FadeOutMusic(int(seconds * 1000));
    // The music itself is kept, as the mixer still reads it while it fades. Without the name a
    // later Speaker::open() does not start it again.
    store().musicFile.clear();
}
void Music::pause() {
    if (store().open) Mix_PauseMusic();
}
void Music::resume() {
    if (store().open) Mix_ResumeMusic();
}
void Music::setVolume(float volume) {
    store().musicVolume = within(volume);
    if (store().open) Mix_VolumeMusic(level(store().musicVolume));
}

}  // namespace engine
