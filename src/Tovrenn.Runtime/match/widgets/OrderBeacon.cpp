/*
 * Places pooled markers for orders in the arena and takes them away again. The attack beacon
 * either stays at a point or follows an entity, which it also tints and outlines. It calls Pool
 * itself when that entity dies or leaves its match, and its colour operations are removed before
 * the next target or when it is deactivated.
 */
#include "Tovrenn.Runtime/match/widgets/OrderBeacon.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Routine.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Content/Prefab.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"

namespace Korrund {

void OrderBeacon::OnActivate() {
    SimplePoolableObject::OnActivate();
    poolTriggered_ = false;
}

void OrderBeacon::Pool() {
    // LateUpdate calls this in every frame after the target's death, but the exit may start only
    // once. OnActivate allows it again for the next use.
    if (std::exchange(poolTriggered_, true)) return;
    if (auto* animator = Object().Get<Animator>())
        animator->SetTrigger(GenerateNameHash("pool"));
    else
        PutInPool();
}

void AttackOrderBeacon::SetPosition(Vec3 worldPos) {
    // Without this, LateUpdate would move the beacon back to its former entity.
    ClearOutline();
    Object().Place().SetPosition(worldPos);
    staticObject->SetActive(true);
    titanPathRenderer->SetEnabled(false);
}

void AttackOrderBeacon::SetEntity(MatchEntity& entity) {
    ClearOutline();
    // Shares ownership, so the entity stays valid while the beacon follows it, even after its
    // death.
    entity_ = entity.shared_from_this();
    Object().Place().SetPosition(entity.GetScenePosition());
    staticObject->SetActive(false);
    const MatchEntityScene* view = MatchEntityScene::Of(&entity);
    coloured_ = view ? view->GetUnitSprite() : nullptr;
    // An entity without a view or sprite is still followed, just without colours.
    if (!coloured_) return;
    colorOperation_.color = overlayColor * Color{2, 2, 2, 2};
    outlineOperation_.color = outlineColor;
    coloured_->AddSpriteColorOperation(colorOperation_);
    coloured_->AddOutlineColorOperation(outlineOperation_);
}

// Call this after SetPosition, which switches the path off.
void AttackOrderBeacon::SetHero(MatchEntity* hero) {
    titanPathRenderer->SetEnabled(true);
    titanPathRenderer->SetEntity(hero);
}

void AttackOrderBeacon::LateUpdate() {
    if (entity_) {
        Object().Place().SetPosition(entity_->GetScenePosition());
        if (entity_->IsDead() || !entity_->Match()) Pool();
    }
    OrderBeacon::LateUpdate();
}

void AttackOrderBeacon::OnDeactivate() {
    OrderBeacon::OnDeactivate();
    ClearOutline();
}

void AttackOrderBeacon::ClearOutline() {
    entity_ = nullptr;
    // Emptying coloured_ first means that the operations are removed once, however often this is
    // called.
    if (const Ref<UnitSprite> sprite = std::exchange(coloured_, nullptr)) {
        sprite->RemoveSpriteColorOperation(colorOperation_);
        sprite->RemoveOutlineColorOperation(outlineOperation_);
    }
}

// For ./play --view MoveOrderBeacon: shows one order after another.
class MoveBeaconTrial : public Component {
public:
    void Started() { StartRoutine(Order(Prefab("hud/move"))); }

private:
    static Routine Order(Prefab kind) {
        for (float side = 1;; side = -side) {
            const Ref<MoveOrderBeacon> beacon = kind.Take<MoveOrderBeacon>();
            if (beacon) beacon->SetPosition({side, 0, 0});
            // If no beacon could be taken, the next attempt follows after 0.1 seconds.
            co_await Seconds(beacon ? 1.5 : 0.1);
            if (beacon) beacon->Pool();
        }
    }
};
ELEMENT(MoveBeaconTrial);

ELEMENT(MoveOrderBeacon);
ELEMENT(AttackOrderBeacon)
    .Value("outlineColor", &AttackOrderBeacon::outlineColor)
    .Value("overlayColor", &AttackOrderBeacon::overlayColor);

}  // namespace Korrund
