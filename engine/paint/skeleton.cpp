/*
 * Builds a jointed figure from its JSON description and draws it in one pose. read() turns bone
 * names into indices and sorts the keys by movement and bone; draw() finds each bone's key for the
 * given frame, chains it to its parent's place and opacity, and then paints the parts on the
 * placed bones. Both depend on parents standing before their children in the bone list.
 */
#include "engine/paint/skeleton.h"

#include "engine/figure.h"
#include "engine/paint/canvas.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <numbers>
#include <stdexcept>

namespace engine {

using inside::Skeleton;

// {"bones": [{"name", "parent", "at": [x, y]}], "shown": [{"bone", "picture", "joint": [x, y]}],
//  "movements": [{"tracks": {BONE: [[frame, x, y, turn, scale x, scale y, opacity], ...]}}]}
std::shared_ptr<const Skeleton> Skeleton::read(const nlohmann::json& description,
                                               const std::map<std::string, Patch, std::less<>>& pictures) {
    if (!description.contains("bones")) return nullptr;
    auto skeleton = std::make_shared<Skeleton>();
    // The empty name stands for no parent, so such a bone hangs on the feet.
    std::map<std::string, int> numbers{{"", -1}};
    for (const auto& bone : description["bones"]) {
        // at() throws std::out_of_range for a parent not read yet, which enforces the order that
        // draw() needs.
        skeleton->bones.push_back({numbers.at(bone.at("parent")), {bone.at("at").at(0), bone.at("at").at(1)}});
        numbers.emplace(bone.at("name"), int(skeleton->bones.size()) - 1);
    }
    const auto boneNamed = [&](const std::string& name) {
        const int number = numbers.at(name);
        // The empty name is known as -1, which would become a huge index.
        if (number < 0) throw std::out_of_range("a bone without a name");
        return size_t(number);
    };
    for (const auto& part : description.at("shown")) {
        const auto picture = pictures.find(part.at("picture").get<std::string>());
        // A part without its picture is left out, and the rest of the figure is still drawn.
        if (picture == pictures.end()) continue;
        skeleton->parts.push_back(
            {boneNamed(part.at("bone")), picture->second, {part.at("joint").at(0), part.at("joint").at(1)}});
    }
    for (const auto& movement : description.at("movements")) {
        // One track for each bone; a bone the movement doesn't mention keeps an empty one and
        // stays at rest.
        auto& tracks = skeleton->tracks.emplace_back(skeleton->bones.size());
        for (const auto& [bone, keys] : movement.at("tracks").items())
            for (const auto& key : keys)
                tracks[boneNamed(bone)].push_back(
                    {key.at(0), key.at(1), key.at(2), key.at(3), key.at(4), key.at(5), key.at(6)});
    }
    return skeleton;
}

namespace {

// Keys must be in ascending order of frame. Before the first and after the last key the pose
// stands still.
Skeleton::Key at(const std::vector<Skeleton::Key>& keys, float frame) {
    if (keys.empty()) return {};
    // Finds the first key later than `frame`, so `to` is later than `from` and the division below
    // is never by zero, even with two keys on one frame.
    const auto next = std::ranges::upper_bound(keys, frame, {}, &Skeleton::Key::frame);
    if (next == keys.begin()) return keys.front();
    if (next == keys.end()) return keys.back();
    const auto &from = next[-1], &to = *next;
    const float way = (frame - from.frame) / (to.frame - from.frame);
    // Between keys at 10 and 20, frame 12.5 gives way 0.25 and share 0.15625: slow at both ends,
    // fastest in the middle.
    const float share = way * way * (3 - 2 * way);  // parts swing instead of ticking
    const auto between = [&](float Skeleton::Key::* value) { return from.*value + (to.*value - from.*value) * share; };
    using Key = Skeleton::Key;
    return {frame, between(&Key::x), between(&Key::y), between(&Key::turn),
            between(&Key::scaleX), between(&Key::scaleY), between(&Key::opacity)};
}

}  // namespace

void Skeleton::draw(Canvas& canvas, const Matrix& feet, const Look& look, int movement, float frame) const {
    struct Placed {
        Matrix place;
        float opacity;
    };
    // Kept between calls to reuse its memory; clear() drops the last figure's bones.
    static thread_local std::vector<Placed> placed;
    placed.clear();
    for (size_t i = 0; i < bones.size(); ++i) {
        const Bone& bone = bones[i];
        // A negative movement becomes a huge index here, so it gives the rest pose, like one past
        // the end.
        const Key key = size_t(movement) < tracks.size() ? at(tracks[size_t(movement)][i], frame) : Key();
        // Keys turn clockwise, while the matrix turns the other way with y upward, hence the
        // minus.
        const float angle = -key.turn * std::numbers::pi_v<float> / 180, sin = std::sin(angle), cos = std::cos(angle);
        const Matrix own{cos * key.scaleX, sin * key.scaleX, -sin * key.scaleY, cos * key.scaleY, bone.joint.x + key.x,
                         bone.joint.y + key.y};
        // The parent is already in `placed`. Opacity multiplies down the chain: 0.5 on a parent
        // and 0.5 on its child show the child at 0.25.
        const Placed above = bone.parent < 0 ? Placed{feet, 1} : placed[size_t(bone.parent)];
        placed.push_back({above.place * own, above.opacity * key.opacity});
    }
    for (const Part& part : parts) {
        Look own = look;
        own.opacity *= placed[part.bone].opacity;
        // Moves the picture so that its joint lies on the bone: a joint at (10, 4) puts its corner
        // at (-10, -4).
        canvas.picture(placed[part.bone].place, part.picture, part.joint * -1, 1, own);
    }
}

void Figure::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    if (!m_skeleton) return;
    // The anchor is a share of the size: 0.5 across a width of 100 puts the feet at x = 50.
    const Matrix feet = place.moved({anchor.x * size().width, anchor.y * size().height});
    m_skeleton->draw(canvas, feet, look, std::max(m_movement, 0), m_frame);
}

}  // namespace engine
