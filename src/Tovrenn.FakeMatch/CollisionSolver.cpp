#include "Tovrenn.FakeMatch/CollisionSolver.h"

#include <algorithm>

#include "Tovrenn.Match/model/MatchEntity.h"

namespace Korrund {

void CollisionSolver::AddEntity(MatchEntity& entity) {
    const auto weight = [](const MatchEntity* unit) { return unit->data.weight; };
    units_.insert(std::ranges::upper_bound(units_, entity.data.weight, std::greater(), weight), &entity);
}

void CollisionSolver::RemoveEntity(MatchEntity& entity) {
    const auto found = std::ranges::find(units_, &entity);
    if (found != units_.end()) units_.erase(found);
}

void CollisionSolver::SolveCollisions() {
    bodies_.clear();
    for (const MatchEntity* unit : units_)
        bodies_.push_back({unit->pos, unit->dir, unit->data.collisionVolume, unit->data.weight, unit->attr.speed});
    for (Body& a : bodies_)
        for (Body& b : bodies_)
            if (&a != &b) Collide(a, b);
    for (std::size_t i = 0; i < units_.size(); i++)
        if (bodies_[i].pos != units_[i]->pos) units_[i]->SetTransform(bodies_[i].pos, units_[i]->dir, false);
}

}  // namespace Korrund
