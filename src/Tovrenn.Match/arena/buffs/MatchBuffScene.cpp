/*
 * Manages the view of one buff. Created collects the components below the object, Setup hands them
 * the entity, and OnDeactivate makes them release it. Between these, LateUpdate moves the object
 * along with the entity's view.
 */
#include "Tovrenn.Match/arena/buffs/MatchBuffScene.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Match/arena/effects/Effect.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"

namespace Korrund {

MatchEntityScene* MatchBuffComponent::EntityScene() const {
    return MatchEntityScene::Of(entity_.get());
}

UnitSprite* MatchBuffComponent::EntitySprite() const {
    const MatchEntityScene* scene = EntityScene();
    // An inactive view counts as having no sprite, so components waiting for one keep trying.
    return scene && scene->Object().IsActive() ? scene->GetUnitSprite() : nullptr;
}

void MatchBuffScene::Created() {
    for (auto* component : Object().GetAllInChildren<MatchBuffComponent>()) buffComponents_.push_back(component);
}

void MatchBuffScene::Setup(std::shared_ptr<MatchEntity> entity, double startTime, double endTime) {
    entity_ = std::move(entity);
    UpdateTime(startTime, endTime);
    // otherwise it would be drawn where it was last used
    if (!entity_ || entity_->IsDead()) return Object().SetActive(false);
    // The model's position serves until the entity has a view, which LateUpdate then follows.
    Object().Place().SetPosition(entity_->worldPos());
    if (entity_->player) ShowSide(Object(), entity_->player->GetColor());
    for (const auto& component : buffComponents_) component->Init(entity_);
}

void MatchBuffScene::UpdateTime(double startTime, double endTime) {
    startTime_ = startTime;
    endTime_ = endTime;
}

void MatchBuffScene::LateUpdate() {
    SimplePoolableObject::LateUpdate();
    if (entity_ && entity_->GetScene()) Object().Place().SetPosition(entity_->GetScene()->WorldPosition());
}

void MatchBuffScene::OnDeactivate() {
    // Released here so that a view resting in its pool doesn't keep the entity alive.
    entity_ = nullptr;
    for (const auto& component : buffComponents_)
        if (component) component->Deactivate();
    SimplePoolableObject::OnDeactivate();
}

ELEMENT(MatchBuffScene);

}  // namespace Korrund
