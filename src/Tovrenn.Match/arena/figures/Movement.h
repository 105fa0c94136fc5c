#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Korrund {

// How a figure's single picture is transformed at a moment. content/figures/movements.xml explains the units.
struct Pose {
    float x = 0, up = 0, turn = 0, w = 1, h = 1, light = 0, alpha = 1;

    Pose Towards(const Pose& other, float share) const;
    Pose With(const Pose& other) const;  // combines two poses
};

struct Movement {
    struct Key {
        float time;  // seconds
        Pose pose;
    };
    std::vector<Key> keys;     // at least one, in order
    std::vector<float> steps;  // times at which a foot touches the ground
    float ground = 0;          // for a gait: cells that one loop covers
    bool turnsAboutMiddle = false;

    float Length() const { return keys.back().time; }
    Pose At(float time) const;
};

// All movements of the content. Throws an Error that names the line of a mistake.
class Movements {
public:
    Movements();
    const Movement& Find(std::string_view name) const;

private:
    std::map<std::string, Movement, std::less<>> byName_;
};

}  // namespace Korrund
