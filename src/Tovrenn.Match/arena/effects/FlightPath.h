#pragma once

#include "Engine/Animation/Curve.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

// The path of bullets and falling deployments.
struct FlightPath {
    Curve heightCurve;                     // height over the way (0 to 1), as a factor of its length
    float waveHeight = 0, waveLength = 0;  // a wave along the object's up axis
    float rotation = 0;                    // degrees a second by which the object rolls

    Vec3 source;

    // `phase`, in radians, varies the wave from flight to flight.
    void Begin(Vec3 from, Vec3 to, float phase = 0);
    // Moves the object to that part of the way, which may lie beyond its ends. Returns the movement since the last
    // call.
    Vec3 Fly(Transform& flier, Vec3 to, float progress);
    // turns the object into that direction, and rolls it on by one frame
    void Face(Transform& flier, Vec3 direction);

private:
    Vec3 previous_;
    float distance_ = 0, phase_ = 0, roll_ = 0;
};

// Registers the values of a member `path` for scene files.
template <class T>
Element<T> ElementThatFlies(std::string name) {
    return MakeElement<T>(std::move(name))
        .Value("heightCurve", [](T& flier, Curve curve) { flier.path.heightCurve = std::move(curve); })
        .Value("waveHeight", [](T& flier, float height) { flier.path.waveHeight = height; })
        .Value("waveLength", [](T& flier, float length) { flier.path.waveLength = length; })
        .Value("rotation", [](T& flier, float degrees) { flier.path.rotation = degrees; });
}

}  // namespace Korrund
