/*
 * Adapts effects and units to game data, to the clock or to the position of a target. The
 * components that read static data do so once after each Enabled, guarded by a dirty flag, while
 * the others recompute their values every frame. Missing objects, entities or data leave the
 * current look unchanged, except that the hero's line is hidden when its hero is gone.
 */
#include "Tovrenn.Match/arena/field/SceneComponents.h"

#include "Engine/Drawing/ParticleSystem.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

namespace {

// Gives null when the view, its entity or the static data is missing, so callers need just one
// check.
const GMatchObj* ObjectShownBy(const MatchEntityScene* view) {
    const MatchEntity* entity = view ? view->GetEntity() : nullptr;
    return entity ? StaticDataManager::GetEntityComponent<GMatchObj>(entity->data.staticId) : nullptr;
}

}  // namespace

void ScaleByAuraRadius::SetVolume(float radius) {
    Object().Place().SetLocalScale(Vec3{1, 1, 1} * (offset + radius));
}

void ScaleByAuraRadius::Update() {
    // The flag is cleared before the lookup, so the view needs its entity by the first Update
    // after enabling; later frames don't look again.
    if (!std::exchange(dirty_, false)) return;
    const GMatchObj* object = ObjectShownBy(Object().GetInParents<MatchEntityScene>());
    if (const auto* aura = object ? StaticDataManager::GetEntityComponent<GMatchAura>(object->aura) : nullptr)
        SetVolume(aura->useRange);
}

void AdjustLifeTimeToTarget::Created() {
    pSystem_ = Object().Get<ParticleSystem>();
}

void AdjustLifeTimeToTarget::Update() {
    if (!target || !pSystem_) return;
    // Time is distance divided by the greatest speed: 6 units at a speed of 3 give 2 seconds. A
    // speed of 0 is skipped, as it would divide by zero.
    if (const float speed = pSystem_->GetLook().speed.most; speed != 0)
        pSystem_->SetLifetime((target->Place().Position() - Object().Place().Position()).Length() / speed);
}

void CollideWithWorldPlane::Created() {
    // Shared by all instances: the first one with no plane at hand adds it to the persistent
    // scene, and later ones reuse it.
    static Ref<SceneObject> worldPlane;
    if (!worldPlane) worldPlane = &Scenes::Persistent().AddObject("WorldPlaneCollider");
    if (auto* particles = Object().Get<ParticleSystem>()) particles->SetCollisionPlane(worldPlane);
}

void SetCloudSpeed::Started() {
    if (const auto* renderer = Object().Get<Renderer>()) material_ = renderer->GetMaterial();
}

void SetCloudSpeed::Update() {
    if (material_) material_->Set("_CloudOffset", static_cast<float>(Clock::Time() * speed));
}

void SetMainSpeedBasedOnEnergyCostTick::Update() {
    if (!std::exchange(dirty_, false)) return;
    auto* view = Object().Get<MatchEntityScene>();
    // A view that is null yields a null object, so the call below is reached only with a view.
    // With a base of 8, a tick of 4 doubles the animation speed.
    if (const GMatchObj* object = ObjectShownBy(view); object && object->energyCostTick > 0)
        view->ForceAnimationSpeed(baseTickTime / object->energyCostTick);
}

void TitanPathRenderer::SetEntity(MatchEntity* entity) {
    // A weak pointer lets the entity end while the line still refers to it. The direct Update
    // hides or places the line at once, not a frame later.
    titanEntity_ = entity ? entity->weak_from_this() : std::weak_ptr<MatchEntity>();
    Update();
}

void TitanPathRenderer::Enabled() {
    lineRenderer_ = Object().Get<LineRenderer>();
    if (lineRenderer_) lineRenderer_->SetSortingOrder(-1);
}

void TitanPathRenderer::Disabled() {
    if (lineRenderer_) lineRenderer_->SetHidden(true);
}

// Starts at the hero's smoothed position. From the position of the last tick, the line would run ahead of him in jerks.
void TitanPathRenderer::Update() {
    if (!lineRenderer_) return;
    const std::shared_ptr<MatchEntity> hero = titanEntity_.lock();
    // IsActive matters because SetEntity also calls Update while this component is switched off,
    // and the line must then stay hidden.
    lineRenderer_->SetHidden(!hero || !IsActive());
    if (!hero) return;
    lineRenderer_->SetPoint(0, hero->GetScene() ? hero->GetScene()->WorldPosition() : hero->worldPos());
    lineRenderer_->SetPoint(1, Object().Place().Position());
    // The remainder keeps the offset between -1 and 1, so it doesn't lose precision as it grows
    // over a long match.
    offset_ = std::fmod(offset_ + offsetSpeed * Clock::DeltaTime(), 1.0f);
    lineRenderer_->SetTextureOffset(offset_);
}

ELEMENT(ScaleByAuraRadius).Value("offset", &ScaleByAuraRadius::offset);
ELEMENT(AdjustLifeTimeToTarget).Value("target", &AdjustLifeTimeToTarget::target);
ELEMENT(CollideWithWorldPlane);
ELEMENT(SetCloudSpeed).Value("speed", &SetCloudSpeed::speed);
ELEMENT(SetMainSpeedBasedOnEnergyCostTick).Value("baseTickTime", &SetMainSpeedBasedOnEnergyCostTick::baseTickTime);
ELEMENT(TitanPathRenderer).With<LineRenderer>().Value("offsetSpeed", &TitanPathRenderer::offsetSpeed);

}  // namespace Korrund
