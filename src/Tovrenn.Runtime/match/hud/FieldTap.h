#pragma once

#include <optional>

#include "base/Geometry.h"

namespace Korrund {

class MatchEntity;
class MatchGame;

// The meaning of a tap on the field for the hero. If several figures are under the finger, the one whose middle is
// nearest counts. Where there is nothing to fetch or to attack, he walks.
struct FieldTap {
    enum Meaning { Nothing, Walk, Fetch, Attack };

    FieldTap(Vec2 screenPos, const MatchGame& match, const MatchEntity& hero);

    static std::optional<Vec3> GroundUnder(Vec2 screenPos);  // empty when there is no camera

    Meaning meaning = Nothing;
    MatchEntity* target = nullptr;   // entity to fetch or to attack
    Vec3 ground;                     // point to walk to
    bool isOnInvalidTarget = false;  // an enemy that he can't attack is under the finger, too
};

}  // namespace Korrund
