#pragma once

#include "engine/inside/look.h"
#include "engine/paint/pixels.h"

#include <map>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

namespace engine {

class Canvas;

namespace inside { struct Skeleton; }

// The parts of a figure, each on a bone, and the keys between which the bones move.
struct inside::Skeleton {
    struct Key {  // away from rest; degrees clockwise
        float frame = 0, x = 0, y = 0, turn = 0, scaleX = 1, scaleY = 1, opacity = 1;
    };
    struct Bone {
        int parent;  // below 0: the figure's feet
        Point joint;
    };
    struct Part {
        size_t bone;
        Patch picture;
        Point joint;  // in the picture, from its lower left corner
    };
    std::vector<Bone> bones;                           // parents first
    std::vector<Part> parts;                           // back to front
    std::vector<std::vector<std::vector<Key>>> tracks; // by movement, then by bone

    // Null when the description has no bones. Throws what the JSON library throws when it is malformed.
    static std::shared_ptr<const Skeleton> read(const nlohmann::json& description,
                                                const std::map<std::string, Patch, std::less<>>& pictures);
    void draw(Canvas& canvas, const Matrix& feet, const Look& look, int movement, float frame) const;
};

}  // namespace engine
