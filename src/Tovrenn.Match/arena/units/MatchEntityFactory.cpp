/*
 * Starts the production animation whenever the number of productions, computed from the match
 * time, has grown since the last look. SetEntity takes the current number as the starting point,
 * so productions from before the view existed are not replayed.
 */
#include "Tovrenn.Match/arena/units/MatchEntityFactory.h"

#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

void MatchEntityFactory::SetEntity(std::shared_ptr<MatchEntity> entity) {
    // Looked up before the next line moves the entity away.
    factory_ = entity ? StaticDataManager::GetEntityComponent<GMatchFactory>(entity->data.staticId) : nullptr;
    MatchEntityScene::SetEntity(std::move(entity));
    produceCount_ = ComputeProduceCount();
}

void MatchEntityFactory::Update() {
    MatchEntityScene::Update();
    const int count = ComputeProduceCount();
    if (count <= produceCount_) return;
    // If several productions have passed since the last update, they share one animation.
    produceCount_ = count;
    OnProduce();
}

void MatchEntityFactory::OnProduce() {
    // A destroyed building must not produce: the state would keep it from disappearing.
    if (IsValid() && State() != EUnitState::Dead) BodyMachine()->ChangeState(EUnitState::Produce);
}

int MatchEntityFactory::ComputeProduceCount() const {
    if (!factory_ || !GetEntity() || !GetEntity()->Match()) return 0;
    const float age = static_cast<float>(MatchTime() - GetEntity()->data.lifeTime) - productionOffset;
    if (age < factory_->spawnStart) return 0;
    // With an offset of -0.5, a spawnStart of 3 and a spawnTick of 5, the count becomes 1 at 2.5 s
    // and 2 at 7.5 s after lifeTime. A spawnTick of 0 means a single production.
    return 1 + (factory_->spawnTick > 0 ? static_cast<int>((age - factory_->spawnStart) / factory_->spawnTick) : 0);
}

}  // namespace Korrund
