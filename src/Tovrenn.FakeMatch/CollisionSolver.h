#pragma once

#include <vector>

#include "Tovrenn.FakeMatch/Separation.h"

namespace Korrund {

class MatchEntity;
class WorldGrid;

// Separates overlapping units. There is one solver for ground units and one for flying units.
class CollisionSolver {
public:
    void AddEntity(MatchEntity& entity);
    void RemoveEntity(MatchEntity& entity);
    // Handles every pair from both sides, in order; each push takes effect at once. Views are updated with the units'
    // next move. `field` keeps units within the field.
    void SolveCollisions(const WorldGrid* field = nullptr);

private:
    bool TouchesBlock(std::size_t index, std::size_t block) const;
    void CollideWithBlock(std::size_t index, std::size_t block);

    std::vector<MatchEntity*> units_;  // sorted by weight for a pass, the heaviest first, then the oldest
    bool needSort_ = false;            // a unit was added
    std::vector<Body> bodies_;         // copies for the pass
    // The positions once more as arrays, so that distant pairs can be skipped a block at a time.
    std::vector<float> x_, y_, radius_;
};

}  // namespace Korrund
