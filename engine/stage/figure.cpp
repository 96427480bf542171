/*
 * Loads descriptions of animated figures and plays their movements. load turns a file into shared
 * Data, filed under each name the figure has, and a Figure picks up the Data of its name when it
 * is made. play chooses a movement, playFrom sets the frame and enters the figure in the loop's
 * list, and Stagehand::step moves the frame on and calls onEvent for the events it passes. Lengths
 * and event places are in frames, 60 to a second at pace 1.
 */
#include "engine/figure.h"

#include "engine/files.h"
#include "engine/paint/sheet.h"
#include "engine/paint/skeleton.h"
#include "engine/stage/loop.h"

#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>

namespace engine {

struct Figure::Data {
    struct Event {
        int frame;
        std::string name;
    };
    struct Movement {
        std::string name;
        int frames;
        bool repeats;
        std::vector<Event> events;
    };
    std::string description;
    Size size;
    std::vector<Movement> movements;
    std::shared_ptr<const inside::Skeleton> skeleton{};

    static auto& loaded() {  // by name of the figure
        static auto& all = *new std::map<std::string, std::shared_ptr<const Data>, std::less<>>;
        return all;
    }
};

// {"size": [w, h], "movements": [{"name", "length", "loop", "events": [[frame, name], ...]}]} beside what the skeleton
// reads. The figure has the name of its file, or all of "names".
void Figure::load(const std::string& texture, const std::string& plist, const std::string& description) {
    for (const auto& [name, data] : Data::loaded())
        if (data->description == description) return;
    const auto bytes = Files::read(description);
    // With false the parser does not throw but gives a value that is no object, so a missing and a
    // malformed file both end in the next line.
    const auto set = bytes ? nlohmann::json::parse(*bytes, nullptr, false) : nlohmann::json();
    if (!set.is_object()) return fault("no figures %s", description);
    try {
        const auto& size = set.at("size");
        auto data = std::make_shared<Data>(Data{description, {size.at(0), size.at(1)}, {}});
        for (const auto& one : set.at("movements")) {
            Data::Movement movement{one.at("name"), std::max(1, one.value("length", 1)), one.value("loop", false), {}};
            if (one.contains("events"))
                for (const auto& event : one["events"])  // one at the very end would never be passed
                    movement.events.push_back({std::clamp(event.at(0).get<int>(), 0, movement.frames - 1), event.back()});
            data->movements.push_back(std::move(movement));
        }
        if (set.contains("bones")) data->skeleton = inside::Skeleton::read(set, readSheet(plist, texture));
        const std::string own = std::filesystem::path(description).stem();
        // The names are entered last, so a file that throws above leaves nothing behind. A name
        // already taken passes to the new data.
        for (const auto& name : set.value("names", std::vector{own})) Data::loaded()[name] = data;
    } catch (const std::exception& wrong) {  // malformed
        fault("%s: %s", description, wrong.what());
    }
}
void Figure::unload(const std::string& description) {
    // Goes by description, since one file may have entered several names. Figures already made
    // hold their data themselves and can play on.
    std::erase_if(Data::loaded(), [&](const auto& one) { return one.second->description == description; });
}
void Figure::unloadAll() { Data::loaded().clear(); }

Figure::Figure(std::string_view name) : m_madeAs(name) {
    opacityToChildren = true;
    const auto found = Data::loaded().find(name);
    if (found == Data::loaded().end()) return;
    m_data = found->second;
    m_skeleton = m_data->skeleton;
    setSize(m_data->size);
}

void Figure::play(std::string_view movement, Loop loop) {
    for (int i = 0; m_data && i < int(m_data->movements.size()); ++i)
        if (m_data->movements[size_t(i)].name == movement) return play(i, loop);
}
void Figure::play(int movement, Loop loop) {
    if (!m_data || movement < 0 || movement >= int(m_data->movements.size())) return;
    m_movement = movement;
    m_repeats = loop == Loop::ForEver || m_data->movements[size_t(movement)].repeats;
    playFrom(0);
}
void Figure::playFrom(int frame) {
    if (m_movement < 0) return;
    // Tells step that an event's handler has started a movement, even if it is the same one again.
    ++m_round;
    m_frame = float(std::clamp(frame, 0, m_data->movements[size_t(m_movement)].frames));
    m_playing = true;
    auto& playing = engine::loop().figures;
    // stopPlaying only lowers the flag and leaves the figure in this list, so it may still be
    // there.
    if (std::ranges::none_of(playing, [this](Figure* one) { return one == this; })) playing.push_back(this);
}
void Figure::stopPlaying() { m_playing = false; }
int Figure::length(std::string_view movement) const {
    if (m_data)
        for (const auto& one : m_data->movements)
            if (one.name == movement) return one.frames;
    return 1;
}

void inside::Stagehand::step(Figure& figure, float seconds) {
    if (!figure.m_playing || figure.paused || !onStage(figure)) return;
    const auto data = figure.m_data;
    const auto& movement = data->movements[size_t(figure.m_movement)];
    const float end = float(movement.frames);
    const int round = figure.m_round;
    for (float way = seconds * 60 * figure.pace; way > 0;) {
        const float from = figure.m_frame, to = std::min(from + way, end);
        // What lies beyond the end goes into the next round: with 30 frames, from 29 and 2 to go,
        // `to` is 30, 1 is left, and a repeating movement ends this step at frame 1.
        way -= to - from;
        figure.m_frame = to;
        for (const auto& event : movement.events) {
            // Counts from `from` up to but without `to`, so no event is called twice at a border:
            // a step from 4 to 6 calls those at 4 and 5, the next step the one at 6.
            if (float(event.frame) < from || float(event.frame) >= to) continue;
            callGame([&] { figure.onEvent({figure, event.name}); });
            if (figure.m_round != round || !onStage(figure)) return;
        }
        if (to < end) return;
        if (!figure.m_repeats) return figure.stopPlaying();
        figure.m_frame = 0;
    }
}

}  // namespace engine
