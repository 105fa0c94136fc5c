#include "Tovrenn.FakeMatch/CollisionSolver.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <utility>

#include "Tovrenn.FakeMatch/WorldGrid.h"
#include "Tovrenn.Match/model/MatchEntity.h"

namespace Korrund {
namespace {

constexpr std::size_t BlockSize = 8;

}  // namespace

void CollisionSolver::AddEntity(MatchEntity& entity) {
    units_.push_back(&entity);
    needSort_ = true;
}

void CollisionSolver::RemoveEntity(MatchEntity& entity) {
    const auto found = std::ranges::find(units_, &entity);
    if (found != units_.end()) units_.erase(found);
}

bool CollisionSolver::TouchesBlock(std::size_t index, std::size_t block) const {
    const float x = x_[index], y = y_[index], radius = radius_[index];
    const float *xs = &x_[block], *ys = &y_[block], *radii = &radius_[block];
    int touches = 0;
    for (std::size_t i = 0; i < BlockSize; i++) {
        const float reach = radius + radii[i];
        touches |= int{std::abs(x - xs[i]) <= reach} & int{std::abs(y - ys[i]) <= reach};
    }
    return touches;
}

void CollisionSolver::CollideWithBlock(std::size_t index, std::size_t block) {
    for (std::size_t other = block; other < std::min(block + BlockSize, bodies_.size()); other++) {
        if (other == index) continue;
        Collide(bodies_[index], bodies_[other]);
        x_[other] = bodies_[other].pos.x;
        y_[other] = bodies_[other].pos.y;
    }
    x_[index] = bodies_[index].pos.x;
    y_[index] = bodies_[index].pos.y;
}

void CollisionSolver::SolveCollisions(const WorldGrid* field) {
    const auto weight = [](const MatchEntity* unit) { return unit->data.weight; };
    if (std::exchange(needSort_, false)) std::ranges::stable_sort(units_, std::greater(), weight);
    const std::size_t room = (units_.size() + BlockSize - 1) / BlockSize * BlockSize;
    bodies_.clear();
    x_.assign(room, std::numeric_limits<float>::max());
    y_.assign(room, 0);
    radius_.assign(room, 0);
    for (const MatchEntity* unit : units_) {
        const std::size_t i = bodies_.size();
        bodies_.push_back({unit->pos, unit->dir, unit->data.collisionVolume, unit->data.weight, unit->attr.speed});
        x_[i] = unit->pos.x;
        y_[i] = unit->pos.y;
        radius_[i] = unit->data.collisionVolume;
    }
    for (std::size_t i = 0; i < bodies_.size(); i++)
        for (std::size_t block = 0; block < room; block += BlockSize)
            if (TouchesBlock(i, block)) CollideWithBlock(i, block);
    for (std::size_t i = 0; i < units_.size(); i++) {
        MatchEntity& unit = *units_[i];
        const Vec2 place = bodies_[i].pos;
        if (place != unit.pos) unit.SetTransform(field ? field->Hold(unit.pos, place) : place, unit.dir, false);
    }
}

}  // namespace Korrund
