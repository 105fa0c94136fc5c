#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Match/arena/field/SceneComponents.h"
#include "Tovrenn.Match/arena/units/UnitSprite.h"

namespace Korrund {

// Marks in the arena what the hero was ordered to do.
class OrderBeacon : public Corvane::SimplePoolableObject {
public:
    void Pool();  // goes back, after the exit that its animator plays at the trigger "pool"

protected:
    void OnActivate() override;

private:
    bool poolTriggered_ = false;
};

// Only the mark on the ground. ./play --view MoveOrderBeacon
class MoveOrderBeacon : public OrderBeacon {
public:
    void SetPosition(Corvane::Vec3 worldPos) { Object().Place().SetPosition(worldPos); }
};

// A mark on the ground, or colours on an entity with a path from the hero to it.
class AttackOrderBeacon : public OrderBeacon {
public:
    Corvane::Ref<Corvane::SceneObject> staticObject;
    Corvane::Ref<TitanPathRenderer> titanPathRenderer;
    PARTS(staticObject, titanPathRenderer)

    Corvane::Color outlineColor, overlayColor;

    void SetPosition(Corvane::Vec3 worldPos);
    void SetEntity(MatchEntity& entity);
    void SetHero(MatchEntity* hero);

    void LateUpdate() override;

protected:
    void OnDeactivate() override;

private:
    void ClearOutline();

    std::shared_ptr<MatchEntity> entity_;
    Corvane::Ref<UnitSprite> coloured_;
    ColorOperation colorOperation_, outlineOperation_;
};

}  // namespace Korrund
