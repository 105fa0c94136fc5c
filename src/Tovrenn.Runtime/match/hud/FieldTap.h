#pragma once

#include <optional>

#include "base/Geometry.h"

namespace Korrund {

class MatchEntity;
class MatchGame;

// The meaning of a tap on the field for the hero. If several figures are under the finger, the one whose middle is
// nearest counts.
struct FieldTap {
    enum Meaning { Nothing, Walk, Fetch, Attack, Invalid };  // Invalid: an enemy that the hero can't attack

    FieldTap(Vec2 screenPos, const MatchGame& match, const MatchEntity& hero);

    static std::optional<Vec3> GroundUnder(Vec2 screenPos);  // empty when there is no camera

    Meaning meaning = Nothing;
    MatchEntity* target = nullptr;  // entity to fetch or to attack
    Vec3 ground;                    // point to walk to
};

}  // namespace Korrund
