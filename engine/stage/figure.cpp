#include "engine/figure.h"

#include "engine/stage/loop.h"
#include "engine/stage/package.h"

#include <map>

namespace engine {

struct Figure::Data {
    struct Event {
        int frame;
        std::string bone, name;
    };
    struct Movement {
        std::string name;
        int frames;
        bool repeats;
        std::vector<Event> events;
    };
    Size size;
    std::vector<Movement> movements;
    static inline std::map<std::string, std::shared_ptr<const Data>, std::less<>> loaded;  // by name of the figure
};

// Of a set that the core plays: {"names": [...], "size": [w, h], "movements": [{"name", "frames", "repeats", "events"}]}
void Figure::load(const std::string&, const std::string&, const std::string& description) {
    const auto set = readPackage(description);
    if (set.is_null()) return fault("no figures %s", description);
    auto data = std::make_shared<Data>();
    data->size = {set["size"][0], set["size"][1]};
    for (const auto& one : set["movements"]) {
        Data::Movement movement{one["name"], one["frames"], one.value("repeats", false), {}};
        if (one.contains("events"))
            for (const auto& event : one["events"]) movement.events.push_back({event[0], event[1], event[2]});
        data->movements.push_back(std::move(movement));
    }
    for (const std::string name : set["names"]) Data::loaded[name] = data;
}

Figure::Figure(std::string_view name) : m_madeAs(name) {
    opacityToChildren = true;
    const auto found = Data::loaded.find(name);
    if (found == Data::loaded.end()) return;
    m_data = found->second;
    setSize(m_data->size);
}

void Figure::play(std::string_view movement, Loop loop) {
    for (int i = 0; m_data && i < int(m_data->movements.size()); ++i)
        if (m_data->movements[size_t(i)].name == movement) return play(i, loop);
}
void Figure::play(int movement, Loop loop) {
    if (!m_data || movement < 0 || movement >= int(m_data->movements.size())) return;
    m_movement = movement;
    m_repeats = loop == Loop::ForEver || (loop == Loop::AsMade && m_data->movements[size_t(movement)].repeats);
    playFrom(0);
}
void Figure::playFrom(int frame) {
    if (m_movement < 0) return;
    ++m_round;
    m_frame = float(frame);
    m_playing = true;
    auto& playing = engine::loop().figures;
    if (std::ranges::none_of(playing, [this](Figure* one) { return one == this; })) playing.push_back(this);
}
void Figure::stopPlaying() { m_playing = false; }
int Figure::length(std::string_view movement) const {
    if (m_data)
        for (const auto& one : m_data->movements)
            if (one.name == movement) return std::max(1, one.frames);
    return 1;
}

void inside::Stagehand::step(Figure& figure, float seconds) {
    if (!figure.m_playing || figure.paused || !onStage(figure)) return;
    const auto data = figure.m_data;
    const auto& movement = data->movements[size_t(figure.m_movement)];
    const float end = float(std::max(1, movement.frames));
    const int round = figure.m_round;
    for (float way = seconds * 60; way > 0;) {
        const float from = figure.m_frame, to = std::min(from + way, end);
        way -= to - from;
        figure.m_frame = to;
        for (const auto& event : movement.events) {
            if (float(event.frame) < from || float(event.frame) >= to) continue;
            callGame([&] { figure.onEvent({figure, event.bone, event.name, event.frame, int(to)}); });
            if (figure.m_round != round || !onStage(figure)) return;
        }
        if (to < end) return;
        if (!figure.m_repeats) return figure.stopPlaying();
        figure.m_frame = 0;
    }
}

}  // namespace engine
