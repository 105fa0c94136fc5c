#pragma once

#include <optional>

#include "base/Geometry.h"

namespace Korrund {

class MatchEntity;
class MatchGame;

// What a tap on the field asks of a hero. Of several figures under it, that with the nearest middle is meant.
struct FieldTap {
    enum Meaning { Nothing, Walk, Fetch, Attack, Invalid };  // Invalid: a foe whom he can't attack

    FieldTap(Corvane::Vec2 screenPos, const MatchGame& match, const MatchEntity& hero);

    static std::optional<Corvane::Vec3> GroundUnder(Corvane::Vec2 screenPos);  // nothing without a camera

    Meaning meaning = Nothing;
    MatchEntity* target = nullptr;  // to fetch or to attack
    Corvane::Vec3 ground;           // to walk to
};

}  // namespace Korrund
