/*
 * Sends a swarm of particles from its own position to a target and credits a value to a collector
 * in shares as they arrive. Emit sets up the flight, and LateUpdate steers the particles and
 * counts the arrivals. The end of a flight goes through Finish, whether the last share was
 * credited or Settle paid out the rest. Created must have run before Emit, which uses the particle
 * system without a check.
 */
#include "Corvane.Runtime/ui/collect/EmitToCollector.h"

#include <algorithm>
#include <cmath>

#include "Corvane.Runtime/ui/collect/Collector.h"
#include "Engine/Canvas.h"
#include "Engine/Drawing/ParticleSystem.h"
#include "Engine/Engine.h"
#include "Engine/Random.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {
namespace {

constexpr float lifetime = 10;  // limit in seconds, which no particle should need
constexpr int mostParticles = 1000;

Vec2 Unit(Vec2 way) {
    const float length = way.Length();
    // A vector of almost no length has no direction, and dividing by its length would give useless
    // numbers.
    return length > 0.00001f ? way / length : Vec2();
}

Vec2 Flat(Vec3 v) {
    return {v.x, v.y};
}

Vec2 PointInSphere() {
    Vec3 point;
    // Draws from the cube until a point lies within the sphere, which spreads the points evenly
    // over its volume.
    do point = {Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f)};
    while (point.Length() > 1);
    return Flat(point);
}

}  // namespace

void EmitToCollector::Created() {
    particles_ = Object().Get<ParticleSystem>();
}

void EmitToCollector::Emit(int value, Collector* collector, Vec3 target, std::function<void()> onCollected) {
    collector_ = collector;
    onCollected_ = std::move(onCollected);
    particles_->SetSortingOrder(CollectorDepth() + 20);
    const int count = std::clamp(static_cast<int>(std::ceil(quantity.At(static_cast<float>(value)))), 1, mostParticles);
    value_ = value;
    // Rounded up so that the particles suffice for the value: 10 over 3 particles gives shares of
    // 4, 4 and 2, the last cut by CreditOne. With more particles than value, each share is 1 and
    // the flight ends before all have arrived.
    particleValue_ = std::max(1, (value + count - 1) / count);
    speed_ = initialSpeed;
    // Particle positions are compared with the target in this object's coordinates, so the world
    // point is converted.
    target_ = Flat(Object().Place().ToLocal(target));
    distance_ = target_.Length();
    particles_->Clear();
    particles_->Emit(count);
    Scatter();
    flying_ = true;
}

int EmitToCollector::CollectorDepth() const {
    const SceneObject& shown = collector_ ? collector_->Object() : Object();
    const Canvas* canvas = shown.GetInParents<Canvas>();
    return canvas ? canvas->Order() : 0;
}

// Gives each particle a start velocity of its own, away from the target.
void EmitToCollector::Scatter() {
    const Vec2 away = -Unit(target_);
    for (Particle& one : particles_->Particles()) {
        // Halfway between straight away and a random point: away (-1, 0) and point (0, 1) give
        // (-0.5, 0.5), times the speed.
        const Vec2 velocity = (away + (PointInSphere() - away) * 0.5f) * speed_;
        one.position = {};
        one.velocity = {velocity.x, velocity.y, 0};
        one.remainingLifetime = one.startLifetime = lifetime;
    }
}

void EmitToCollector::LateUpdate() {
    SimplePoolableObject::LateUpdate();
    if (!flying_) return;
    if (followCollector && collector_)
        target_ = Flat(Object().Place().ToLocal(collector_->Object().Place().Position()));
    const float seconds = Clock::DeltaTime();
    speed_ += seconds * additionalSpeedPerSec;
    bool anyLeft = false;
    // Arrivals are credited only after the loop, because a credit can finish the flight and put
    // this object in the pool while the particles are still being walked through.
    int arrived = 0;
    for (Particle& one : particles_->Particles()) {
        if (one.remainingLifetime <= 0) continue;
        const Vec2 way = target_ - Flat(one.position);
        Vec2 velocity = Flat(one.velocity);
        // A particle that would reach or pass the target within this frame counts as arrived;
        // otherwise it could fly past and circle.
        if (way.Length() < seconds * velocity.Length()) {
            one.remainingLifetime = -1;
            arrived++;
            continue;
        }
        // The curve is read at the part of the way done: 0 at the start distance, 1 at the target,
        // and below 0 for a particle that has drifted farther away than the start.
        const float turn = lerpSpeed.At(distance_ > 0 ? 1 - way.Length() / distance_ : 1);
        velocity += (Unit(way) * speed_ - velocity) * std::clamp(seconds * turn, 0.0f, 1.0f);
        one.velocity = {velocity.x, velocity.y, 0};
        anyLeft = true;
    }
    while (arrived-- > 0 && flying_) CreditOne();
    // Pays out the rest when no particle is left, for instance because their lifetimes ran out.
    // After a finished flight Settle returns at once.
    if (!anyLeft) Settle();
}

void EmitToCollector::Settle() {
    if (!flying_) return;
    if (collector_ && value_ > 0) collector_->Collect(value_);
    Finish();
}

void EmitToCollector::CreditOne() {
    const int credit = std::min(value_, particleValue_);
    if (collector_) collector_->Collect(credit);
    value_ -= credit;
    if (value_ <= 0) Finish();
}

void EmitToCollector::Finish() {
    flying_ = false;
    value_ = 0;
    // The callback is taken out first and called last, so it runs once and may start a new flight
    // without its own callback being cleared here.
    const auto onCollected = std::exchange(onCollected_, nullptr);
    PutInPool();
    if (onCollected) onCollected();
}

void EmitToCollector::OnDeactivate() {
    flying_ = false;
    SimplePoolableObject::OnDeactivate();
    if (!IsDestroyed()) Object().SetParent(nullptr);  // leaves its parent, which may be destroyed meanwhile
}

ELEMENT(EmitToCollector)
    .With<ParticleSystem>()
    .Value("initialSpeed", &EmitToCollector::initialSpeed)
    .Value("additionalSpeedPerSec", &EmitToCollector::additionalSpeedPerSec)
    .Value("lerpSpeed", &EmitToCollector::lerpSpeed)
    .Value("quantity", &EmitToCollector::quantity)
    .Value("followCollector", &EmitToCollector::followCollector);

}  // namespace Corvane
