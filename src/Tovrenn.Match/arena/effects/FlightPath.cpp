/*
 * Computes where a flying object is and how it is turned. Begin has to run first, because Fly
 * scales both height and wave by the length measured there, even if the target moves later. Fly's
 * result can serve as the direction for Face.
 */
#include "Tovrenn.Match/arena/effects/FlightPath.h"

#include <numbers>

#include "Engine/Engine.h"
#include "Engine/Vectors.h"

namespace Korrund {

void FlightPath::Begin(Vec3 from, Vec3 to, float phase) {
    source = previous_ = from;
    distance_ = (to - from).Length();
    phase_ = phase;
    roll_ = phase * rotation;
}

Vec3 FlightPath::Fly(Transform& flier, Vec3 to, float progress) {
    Vec3 position = source + (to - source) * progress;
    position.y += heightCurve.At(progress) * distance_;
    if (waveLength != 0) {
        // One full wave for each waveLength of the way: 10 units with a length of 5 give two.
        const float wave = std::sin(phase_ + progress * distance_ / waveLength * 2 * std::numbers::pi_v<float>);
        position = position + Normalized(flier.World().y) * (waveHeight * wave);
    }
    flier.SetPosition(position);
    return position - std::exchange(previous_, position);
}

void FlightPath::Face(Transform& flier, Vec3 direction) {
    Vec3 up{0, 1, 0};
    if (rotation > 0) {
        roll_ += rotation * Clock::DeltaTime();
        const float angle = roll_ * std::numbers::pi_v<float> / 180;
        up = flier.World().Direction({std::cos(angle), std::sin(angle), 0});
    }
    flier.SetLocalRotation(LookRotation(direction, up));
}

}  // namespace Korrund
