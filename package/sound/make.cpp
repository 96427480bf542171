// Writes every sound of the game: make_sounds PACKAGE. All are played by three instruments: a plucked string, a soft pipe
// and noise. New effect: a row in `effects`. New music: a row in `tunes`; the same row always gives the same tune.
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iostream>
#include <string>
#include <vector>

namespace {

constexpr int rate = 22050;
constexpr double pi = 3.14159265358979;

// A xorshift generator: the same seed gives the same row of numbers. A state of 0 would stay 0 for
// good, so the seed must not be 0. The result stays below 1, which keeps int(dice() * 5) within 0
// to 4.
struct Dice {
    unsigned state;
    double operator()() {  // 0 to 1
        state ^= state << 13, state ^= state >> 17, state ^= state << 5;
        return state / 4294967296.0;
    }
};

// Twelve notes double the frequency: 69 gives 440, 81 gives 880.
double pitch(int note) { return 440 * std::pow(2, (note - 69) / 12.0); }  // 69: the a above the middle c

class Track {
public:
    explicit Track(double seconds) : m_samples(size_t(seconds * rate)) {}

    // The string is a loop of random samples about one period long. Each round averages
    // neighbours, so the sharp noise soon softens into a tone. The seed hangs on the note alone,
    // so a note sounds alike each time.
    void pluck(double at, int note, double loud, double length = 1.6) {
        std::vector<double> string(size_t(rate / pitch(note)) + 1);
        Dice dice{unsigned(note * 977 + 13)};
        for (double& s : string) s = dice() * 2 - 1;
        // Averaging two neighbours makes a round last half a sample less than the loop. Note 69
        // has 51 samples, so the speed is 440 * 50.5 / 22050, about 1.008 steps for each sample
        // written.
        const double speed = pitch(note) * (double(string.size()) - 0.5) / rate;  // else high notes would be a half-tone sharp
        mix(at, length, [&, i = size_t(0), ahead = 0.0, last = 0.0](double t) mutable {
            // ahead keeps the part of a step left over, and the return below blends the two
            // samples around it. The state lives in the lambda, so it must be called once per
            // sample, in order.
            for (ahead += speed; ahead >= 1; --ahead) {
                last = string[i];
                const size_t next = (i + 1) % string.size();
                // Twice 0.498 is 0.996: the small loss in each round lets the string die away.
                string[i] = (last + string[next]) * 0.498;
                i = next;
            }
            return (last + (string[i] - last) * ahead) * loud * std::min(1.0, (length - t) * 8);
        });
    }
    void pipe(double at, int note, double loud, double length) {
        const double f = pitch(note) * 2 * pi;
        mix(at, length, [=](double t) {
            // Swells for a sixth of a second and fades for the last quarter, so neither end
            // clicks. A pipe too short for both does not reach full loudness.
            const double swell = std::min({1.0, t * 6, (length - t) * 4});
            return loud * swell * (std::sin(f * t) + 0.3 * std::sin(2 * f * t) + 0.12 * std::sin(3 * f * t + std::sin(9 * t)));
        });
    }
    // bright is the share of the way that low moves towards each new random value: near 1 the hiss
    // passes almost whole, near 0 only a rumble is left. It also seeds the dice, so equal
    // brightness gives equal noise. A larger fall dies away faster.
    void noise(double at, double loud, double length, double bright, double fall = 6) {
        Dice dice{unsigned(bright * 1e4) * 7919 + 5};
        mix(at, length, [=, low = 0.0](double t) mutable {
            low += (dice() * 2 - 1 - low) * bright;
            return low * loud * std::exp(-t * fall);
        });
    }
    void slide(double at, double from, double to, double loud, double length) {
        mix(at, length, [=, phase = 0.0](double t) mutable {
            // The phase is summed up sample by sample because the frequency changes; the sine of
            // frequency times t would slide twice as far.
            phase += 2 * pi * (from + (to - from) * t / length) / rate;
            return std::sin(phase) * loud * std::min({1.0, t * 80, (length - t) * 12});
        });
    }

    void save(const std::string& file, double loud = 1) const {  // loud: the loudest tenth of a second at most
        // power is a running sum of squares over the last 2205 samples: each new one is added and
        // the one a tenth of a second older taken away. most keeps the highest mean.
        constexpr size_t tenth = rate / 10;
        // The peak starts above 0 so that a silent track is not divided by zero.
        double peak = 0.01, power = 0, most = 0;
        for (size_t i = 0; i < m_samples.size(); ++i) {
            peak = std::max(peak, std::abs(m_samples[i]));
            power += m_samples[i] * m_samples[i] - (i < tenth ? 0 : m_samples[i - tenth] * m_samples[i - tenth]);
            most = std::max(most, power / tenth);
        }
        // Dividing by the larger of both limits keeps each sample within 26000, inside 16 bits,
        // and the loudest tenth at a root mean square of about 32500 * loud. For 0.14 that is
        // 4550. loud must be above 0.
        peak = std::max(peak, std::sqrt(most) * 0.8 / loud);
        std::string data;
        for (double s : m_samples) {
            const int value = int(s / peak * 26000);
            data += char(value & 255), data += char(value >> 8 & 255);
        }
        // Lowest byte first, as WAV wants it on any machine.
        const auto number = [](uint32_t value, int bytes) {
            std::string out;
            for (int i = 0; i < bytes; ++i) out += char(value >> (8 * i) & 255);
            return out;
        };
        // Some names carry a folder of their own, such as "skillsound/hit.wav".
        std::filesystem::create_directories(std::filesystem::path(file).parent_path());
        // A header of 44 bytes: plain PCM, one channel, two bytes a sample. The first size is 36
        // plus the data because it leaves out the eight bytes before it. Names ending in .mp3 get
        // the same WAV content.
        std::ofstream(file, std::ios::binary)
            << "RIFF" << number(uint32_t(36 + data.size()), 4) << "WAVEfmt " << number(16, 4) << number(1, 2) << number(1, 2)
            << number(rate, 4) << number(rate * 2, 4) << number(2, 2) << number(16, 2) << "data"
            << number(uint32_t(data.size()), 4) << data;
    }

private:
    // Adds to what is there, so sounds may overlap, and counts t from the start of the sound.
    // Calls wave in order, once per sample, which the waves with a state rely on. The track must
    // hold at least one sample, or the modulo divides by zero. In an effect, too, a tail beyond
    // the end lands at the beginning.
    template <class Wave> void mix(double at, double length, Wave wave) {
        const size_t from = size_t(at * rate);
        for (size_t i = 0; i < size_t(length * rate); ++i)
            m_samples[(from + i) % m_samples.size()] += wave(double(i) / rate);  // what rings on rings into the next round
    }
    std::vector<double> m_samples;
};

struct Tune {
    const char* file;
    double beat;                 // seconds
    int root;                    // of the scale
    bool minor;
    std::vector<int> chords;     // steps of the scale, two bars each
    double drums, melody;        // how loud
    unsigned seed;
};

const Tune tunes[] = {
    {"maincitymusic.mp3", 0.42, 60, false, {0, 5, 3, 4, 0, 5, 1, 4}, 0.15, 0.7, 11},
    {"warBgmusic.mp3", 0.29, 57, true, {0, 5, 6, 4, 0, 3, 5, 6}, 0.8, 0.6, 23},
    {"tower_bgm.mp3", 0.36, 55, true, {0, 3, 5, 4, 0, 1, 5, 4}, 0.5, 0.5, 31},
    {"world_boss_bgm.mp3", 0.26, 50, true, {0, 0, 5, 6, 0, 0, 3, 4}, 1, 0.5, 47},
    {"jjc_bgm.mp3", 0.3, 62, false, {0, 4, 5, 3, 0, 4, 3, 4}, 0.7, 0.7, 53},
    {"comic_bgm.mp3", 0.5, 59, true, {0, 5, 3, 6, 0, 5, 4, 4}, 0.1, 0.6, 61},
};

void write(const Tune& tune, const std::string& folder) {
    static const int steps[2][7] = {{0, 2, 4, 5, 7, 9, 11}, {0, 2, 3, 5, 7, 8, 10}};
    const auto note = [&](int step) {
        // Rounds down below zero too: step -1 gives octave -1 and index 6, the last step of the
        // scale one octave lower.
        const int octave = step >= 0 ? step / 7 : (step - 6) / 7;
        return tune.root + 12 * octave + steps[tune.minor][step - octave * 7];
    };
    // Two bars of four beats for each chord: eight chords at 0.29 seconds a beat last 18.56
    // seconds.
    Track track(double(tune.chords.size()) * 8 * tune.beat);
    Dice dice{tune.seed * 2654435761u + 1};
    int at = 7;
    for (size_t bar = 0; bar < tune.chords.size() * 2; ++bar) {
        const int chord = tune.chords[bar / 2];
        const double start = double(bar) * 4 * tune.beat;
        // Every other step of the scale makes the chord, held for both of its bars.
        if (bar % 2 == 0)
            for (int third : {0, 2, 4}) track.pipe(start, note(chord + third), 0.09, tune.beat * 8);
        for (int half = 0; half < 8; ++half) {
            const double when = start + half * tune.beat / 2;
            track.pluck(when, note(chord + std::vector<int>{-7, 0, 2, 4, 0, 2, 4, 2}[size_t(half)]), 0.3);
            // The first and third beats always get a note, the others seven times in ten. The
            // order of the dice calls is part of the tune: one more or one less changes all that
            // follows.
            if (half % 2 == 0 && (half % 4 == 0 || dice() < 0.7)) {  // the tune walks and lands on the chord
                // Moves by -2 to 2 steps. Landing on the chord may push it past 13, up to 15, and
                // the next clamp brings it back.
                at = std::clamp(at + int(dice() * 5) - 2, 5, 13);
                // Distances 0, 2 and 4 above the chord belong to it; 6 is even but does not. The 7
                // added keeps the remainder from going negative for the chords in the table.
                const auto isOfChord = [&] { return (at - chord + 7) % 7 % 2 == 0 && (at - chord + 7) % 7 != 6; };
                while (half == 0 && !isOfChord()) ++at;
                track.pluck(when, note(at), 0.55 * tune.melody);
            }
            // A dull thud on the first and third beats, a bright tick on the second and fourth.
            if (half % 4 == 0) track.noise(when, 1.6 * tune.drums, 0.25, 0.06, 14);
            if (half % 4 == 2) track.noise(when, 0.5 * tune.drums, 0.18, 0.6, 20);
        }
    }
    track.save(folder + tune.file);
}

struct Effect {
    const char* file;
    double seconds;
    std::function<void(Track&)> play;
    double loud = 0.14;  // all alike, and a fight full of them does not crackle
};

// Copies its arguments, since the function returned outlives them. Each pluck has a soft pipe an
// octave higher; the last note ends 0.9 seconds after its start.
std::function<void(Track&)> bells(std::vector<int> notes, double step, double loud = 0.6) {
    return [=](Track& t) {
        for (size_t i = 0; i < notes.size(); ++i) {
            t.pluck(double(i) * step, notes[i], loud, 0.9);
            t.pipe(double(i) * step, notes[i] + 12, loud * 0.25, 0.4);
        }
    };
}
std::function<void(Track&)> blow(double bright, double from, double to) {
    return [=](Track& t) {
        t.noise(0, 1, 0.3, bright, 12);
        t.slide(0, from, to, 0.5, 0.2);
    };
}

const Effect effects[] = {
    {"Click_Button.wav", 0.12, [](Track& t) { t.slide(0, 900, 1300, 0.6, 0.06); }},
    {"button_close.wav", 0.16, [](Track& t) { t.slide(0, 900, 500, 0.6, 0.1); }},
    {"button_back.wav", 0.16, [](Track& t) { t.slide(0, 700, 450, 0.6, 0.1); }},
    {"soundLeveUp.wav", 1.5, bells({67, 71, 74, 79, 83}, 0.1)},
    {"soundStarUp.wav", 1.5, bells({72, 76, 79, 84, 88, 91}, 0.07)},
    {"soundWeaponUp.wav", 1.2, [](Track& t) { t.noise(0, 0.8, 0.15, 0.7, 20), t.pluck(0.02, 86, 0.7, 1), t.pluck(0.3, 91, 0.7, 0.9); }},
    {"open_lot.wav", 1.2, bells({60, 64, 67, 72}, 0.12)},
    {"lottery_fly.wav", 0.5, [](Track& t) { t.noise(0, 0.5, 0.45, 0.3, 5), t.slide(0, 400, 1100, 0.3, 0.4); }},
    {"lottery_card.wav", 0.8, bells({79, 84}, 0.06)},
    {"Dragon_appear.wav", 1.6, [](Track& t) { t.noise(0, 1, 1.5, 0.05, 2), t.slide(0, 160, 60, 0.8, 1.4); }},
    {"dragon_move.wav", 0.5, [](Track& t) { t.noise(0, 1, 0.45, 0.04, 8); }},
    {"Battle__Win.mp3", 3, bells({67, 67, 67, 72, 76, 72, 76, 79}, 0.16), 1},  // played as music
    {"Battle_Lose.mp3", 3, bells({67, 65, 63, 60, 55}, 0.35), 1},
    {"Battle_cheer.mp3", 2, [](Track& t) { t.noise(0, 0.8, 1.9, 0.35, 1.5), t.slide(0.1, 500, 800, 0.2, 0.5); }},
    {"stamp_bgm.mp3", 0.5, [](Track& t) { t.noise(0, 1, 0.45, 0.15, 14), t.slide(0, 170, 60, 0.8, 0.25); }},
    {"skillsound/level_up.mp3", 1.2, bells({72, 79, 84}, 0.08)},
    {"skillsound/hit.wav", 0.3, blow(0.25, 300, 90)},
    {"skillsound/slash.wav", 0.3, blow(0.8, 1400, 500)},
    {"skillsound/shot.wav", 0.3, blow(0.6, 900, 1600)},
    {"skillsound/magic.wav", 0.8, [](Track& t) { t.slide(0, 500, 1500, 0.4, 0.4), t.pluck(0.1, 88, 0.5, 0.7), t.pluck(0.2, 95, 0.4, 0.6); }},
    {"skillsound/heal.wav", 0.9, bells({76, 81, 88}, 0.08, 0.4)},
    {"skillsound/boom.wav", 0.8, [](Track& t) { t.noise(0, 1.4, 0.75, 0.08, 6), t.slide(0, 140, 40, 0.8, 0.5); }},
    {"skillsound/fall_low.wav", 0.6, [](Track& t) { t.slide(0, 260, 110, 0.6, 0.5), t.noise(0.35, 0.4, 0.2, 0.08, 12); }},
    {"skillsound/fall_high.wav", 0.6, [](Track& t) { t.slide(0, 620, 300, 0.5, 0.45), t.noise(0.35, 0.3, 0.2, 0.12, 12); }},
    {"skillsound/fall_monster.wav", 0.8, [](Track& t) { t.slide(0, 150, 55, 0.8, 0.7), t.noise(0, 0.6, 0.6, 0.1, 5); }},
    {"hero_voice/cheer_low.wav", 0.4, [](Track& t) { t.slide(0, 190, 260, 0.6, 0.18), t.slide(0.2, 260, 220, 0.6, 0.18); }},
    {"hero_voice/cheer_high.wav", 0.4, [](Track& t) { t.slide(0, 420, 560, 0.5, 0.16), t.slide(0.18, 560, 500, 0.5, 0.18); }},
};

}  // namespace

int main(int argc, char** argv) {
    if (argc < 2) return std::cerr << "make_sounds PACKAGE\n", 2;
    const std::string folder = std::string(argv[1]) + "/sound/";
    for (const Tune& tune : tunes) write(tune, folder);
    for (const Effect& effect : effects) {
        // A fresh track for each effect, because play only adds to it.
        Track track(effect.seconds);
        effect.play(track);
        track.save(folder + effect.file, effect.loud);
    }
}
