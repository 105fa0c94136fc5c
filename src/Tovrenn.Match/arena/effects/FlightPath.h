#pragma once

#include "Engine/Animation/Curve.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

// How bullets and falling deployments get from one place to another.
struct FlightPath {
    Corvane::Curve heightCurve;            // over the way from 0 to 1, in lengths of the way
    float waveHeight = 0, waveLength = 0;  // along the flier's up axis
    float rotation = 0;                    // degrees a second by which it rolls

    Corvane::Vec3 source;

    // `phase`, in radians, makes one flight differ from the next.
    void Begin(Corvane::Vec3 from, Corvane::Vec3 to, float phase = 0);
    // Puts it that far along the way, also beyond its ends. Answers how it has moved.
    Corvane::Vec3 Fly(Corvane::Transform& flier, Corvane::Vec3 to, float progress);
    void Face(Corvane::Transform& flier, Corvane::Vec3 direction);  // and rolls on by one frame

private:
    Corvane::Vec3 previous_;
    float distance_ = 0, phase_ = 0, roll_ = 0;
};

// The element of a class with a member `path`.
template <class T>
Corvane::Element<T> ElementThatFlies(std::string name) {
    return Corvane::MakeElement<T>(std::move(name))
        .Value("heightCurve", [](T& flier, Corvane::Curve curve) { flier.path.heightCurve = std::move(curve); })
        .Value("waveHeight", [](T& flier, float height) { flier.path.waveHeight = height; })
        .Value("waveLength", [](T& flier, float length) { flier.path.waveLength = length; })
        .Value("rotation", [](T& flier, float degrees) { flier.path.rotation = degrees; });
}

}  // namespace Korrund
