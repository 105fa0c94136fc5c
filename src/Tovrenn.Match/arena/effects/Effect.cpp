/*
 * Colours effects for a side and brings them back to their pool. Each activation raises use_, and
 * HeldEffects compares it with the count it noted, which tells an effect it still holds from one
 * that the pool has handed out again. A delayed return is just a time that LateUpdate checks.
 */
#include "Tovrenn.Match/arena/effects/Effect.h"

#include <numbers>

#include "Engine/Drawing/Renderer.h"
#include "Engine/Engine.h"
#include "Engine/Random.h"
#include "Tovrenn.Match/arena/units/FigureShader.h"

namespace Korrund {

void ShowSide(const SceneObject& object, Color playerColor) {
    for (const auto& component : object.Components())
        if (component->Class().drawable)
            if (auto* renderer = dynamic_cast<Renderer*>(component.get()))
                FigureShader::SetTeamColor(*renderer, playerColor);
    for (std::size_t i = 0; i < object.ChildCount(); i++) ShowSide(object.Child(i), playerColor);
}

Vec2 RandomInUnitDisc() {
    const float angle = Random::Range(0.0f, 2 * std::numbers::pi_v<float>);
    // The root spreads the points evenly over the area. Without it, half of them would fall within
    // half the radius, which is only a quarter of the disc.
    return Vec2{std::cos(angle), std::sin(angle)} * std::sqrt(Random::Range(0.0f, 1.0f));
}

void SideEffect::SetSide(Color playerColor) {
    side_ = playerColor;
    ShowSide(Object(), side_);
}

void SideEffect::OnActivate() {
    use_++;
    SimplePoolableObject::OnActivate();
}

void SideEffect::OnDeactivate() {
    // A return still pending from this use must not cut the next one short.
    returnTime_.reset();
    SimplePoolableObject::OnDeactivate();
}

void SideEffect::PutInPoolAfter(float seconds) {
    if (seconds > 0)
        returnTime_ = Clock::Time() + seconds;
    else
        PutInPool();
}

void SideEffect::LateUpdate() {
    SimplePoolableObject::LateUpdate();
    if (returnTime_ && Clock::Time() >= *returnTime_) PutInPool();
}

SimplePoolableObject* SideEffect::PlayAt(const Prefab& effect, Vec3 position) const {
    SimplePoolableObject* instance = effect.TakeAt(position);
    if (instance) ShowSide(instance->Object(), side_);
    return instance;
}

void HeldEffects::PutInPool() {
    for (const Hold& hold : held_)
        if (hold.effect && hold.effect->Use() == hold.use) hold.effect->PutInPool();
    held_.clear();
}

}  // namespace Korrund
