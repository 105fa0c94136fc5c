#pragma once

#include <string>
#include <vector>

#include "base/Fields.h"
#include "base/Geometry.h"

namespace Corvane {

struct LocatorVector : Vec3 {
    FIELDS(LocatorVector, x, y, z)
};

// A point of a drawing that things are attached to: a muzzle, a hand. Each list has an entry for every frame of all
// stored directions, laid end to end.
struct Locator {
    std::string name;                      // name of the object that follows it
    std::vector<LocatorVector> positions;  // pixels of the sprite, from its pivot
    std::vector<LocatorVector> forward, up;
    float scale = 1;  // factor of the positions

    // Beyond the end of a list, the locator is at the pivot, upright and facing along z.
    Vec3 GetPos(std::size_t i) const { return i < positions.size() ? positions[i] * scale : Vec3{}; }
    Vec3 GetForward(std::size_t i) const { return i < forward.size() ? Vec3(forward[i]) : Vec3{0, 0, 1}; }
    Vec3 GetUp(std::size_t i) const { return i < up.size() ? Vec3(up[i]) : Vec3{0, 1, 0}; }

    // Repeats each entry `mul` times, like the frames of the animation.
    void DuplicatorLocatorInfo(std::size_t mul);
    // Removes the entries of the first `frame` of the `length` frames of each direction.
    void SkipNFrames(std::size_t frame, std::size_t length);

    FIELDS(Locator, name, positions, forward, up, scale)
};

// Where a locator is in one frame.
struct LocatorFrameData {
    std::string name;
    Vec3 pos, forward, up;
};

// Locators as drawing tools exchange them.
struct LocatorJSONData {
    std::vector<Locator> locators;
    FIELDS(LocatorJSONData, locators)
};

}  // namespace Corvane
