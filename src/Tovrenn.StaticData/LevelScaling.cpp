/*
 * Applies level growth to a card's numbers: GetFinalAttribute looks up the economy, gets the
 * growth factor for level and rarity from it, and leaves the arithmetic to ScaleToLevel.
 */
#include "Tovrenn.StaticData/LevelScaling.h"

#include <cmath>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

float ScaleToLevel(float value, float modificator, float absolute, float levelModifier, int level) {
    const float steps = static_cast<float>(level);
    // With value 100, modificator 1, absolute 5 and levelModifier 0.1, level 2 gives 10 + 1.21 x
    // 100 = 131.
    return absolute * steps + std::pow(1 + modificator * levelModifier, steps) * value;
}

float GetFinalAttribute(EntityId initTransactionId, float baseVal, float baseMulti, float baseAbs, int cardLevel,
                        std::uint32_t rarity) {
    const auto* economy = StaticDataManager::GetEntityComponent<GInitialTransaction>(initTransactionId);
    const float levelModifier = GetLevelModifier(economy, cardLevel, static_cast<int>(rarity));
    return ScaleToLevel(baseVal, baseMulti, baseAbs, levelModifier, cardLevel);
}

}  // namespace Korrund
