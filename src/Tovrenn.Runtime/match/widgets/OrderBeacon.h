#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Match/arena/field/SceneComponents.h"
#include "Tovrenn.Match/arena/units/UnitSprite.h"

namespace Korrund {

// Marks the hero's current order in the arena.
class OrderBeacon : public SimplePoolableObject {
public:
    void Pool();  // plays the exit animation (trigger "pool"), then returns the beacon to its pool

protected:
    void OnActivate() override;

private:
    bool poolTriggered_ = false;
};

// Shows only a mark on the ground. ./play --view MoveOrderBeacon
class MoveOrderBeacon : public OrderBeacon {
public:
    void SetPosition(Vec3 worldPos) { Object().Place().SetPosition(worldPos); }
};

// Shows a mark on the ground, or highlights an entity and draws the path from the hero to it.
class AttackOrderBeacon : public OrderBeacon {
public:
    Ref<SceneObject> staticObject;
    Ref<TitanPathRenderer> titanPathRenderer;
    PARTS(staticObject, titanPathRenderer)

    Color outlineColor, overlayColor;

    void SetPosition(Vec3 worldPos);
    void SetEntity(MatchEntity& entity);
    void SetHero(MatchEntity* hero);

    void LateUpdate() override;

protected:
    void OnDeactivate() override;

private:
    void ClearOutline();

    std::shared_ptr<MatchEntity> entity_;
    Ref<UnitSprite> coloured_;
    ColorOperation colorOperation_, outlineOperation_;
};

}  // namespace Korrund
