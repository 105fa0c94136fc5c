/*
 * Derives the number of productions from the match's clock and plays the effect when that number
 * rises.
 */
#include "Tovrenn.Match/arena/figures/EnergySign.h"

#include <algorithm>
#include <utility>

#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

void EnergySign::Update() {
    const MatchEntity* entity = Object().Get<MatchEntityScene>()->GetEntity();
    if (!entity || entity->IsDead() || !entity->Match()) return;
    const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(entity->data.staticId);
    if (!object || object->energyCostTick <= 0) return;

    const double atWork = entity->Match()->FrameTime() - entity->data.lifeTime - entity->data.deployTime;
    // The cast drops the fraction: 17 seconds at a tick of 8 make 2. While deploying, the time is
    // negative and counts as 0.
    const int made = std::max(0, static_cast<int>(atWork / object->energyCostTick));
    // The first count after enabling is only stored, so earlier productions aren't shown again.
    if (const int before = std::exchange(made_, made); before != unknown && made > before)
        effect_.TakeAt(Object().Place().Position());
}

}  // namespace Korrund
