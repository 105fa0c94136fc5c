#pragma once

#include <vector>

#include "Tovrenn.FakeMatch/Separation.h"

namespace Korrund {

class MatchEntity;

// Keeps the units of one kind, those on the ground or those in the air, from standing in each other.
class CollisionSolver {
public:
    void AddEntity(MatchEntity& entity);
    void RemoveEntity(MatchEntity& entity);
    // Every pair from both sides, in their order; each push counts at once. Views follow with the next move.
    void SolveCollisions();

private:
    std::vector<MatchEntity*> units_;  // the heaviest first, of equal ones the oldest
    std::vector<Body> bodies_;         // copies for the pass
};

}  // namespace Korrund
