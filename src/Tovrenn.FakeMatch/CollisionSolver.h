#pragma once

#include <vector>

#include "Tovrenn.FakeMatch/Separation.h"

namespace Korrund {

class MatchEntity;
class WorldGrid;

// Keeps the units of one kind, those on the ground or those in the air, from standing in each other.
class CollisionSolver {
public:
    void AddEntity(MatchEntity& entity);
    void RemoveEntity(MatchEntity& entity);
    // Every pair from both sides, in their order; each push counts at once. Views follow with the next move. The field,
    // where there is one, holds everybody.
    void SolveCollisions(const WorldGrid* field = nullptr);

private:
    bool TouchesBlock(std::size_t index, std::size_t block) const;
    void CollideWithBlock(std::size_t index, std::size_t block);

    std::vector<MatchEntity*> units_;  // in a pass the heaviest first, of equal ones the oldest
    bool needSort_ = false;            // somebody has joined
    std::vector<Body> bodies_;         // copies for the pass
    // Their places once more, side by side and in whole blocks: most pairs are far apart, which is seen a block at a
    // time.
    std::vector<float> x_, y_, radius_;
};

}  // namespace Korrund
