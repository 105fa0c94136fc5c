/*
 * Builds a card from native data and derives its targets, placement type and size. The derived
 * values come from the game data, by staticId, and from a table shared by all cards, by assetId.
 * They are stored in the card, so a type registered later has no effect on it until
 * UpdateInternalData runs again.
 */
#include "Tovrenn.Match/model/MatchCardData.h"

#include <unordered_map>

#include "Tovrenn.Contract/clientdll.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Rounding.h"
#include "base/TextOf.h"

namespace Korrund {
namespace {

std::unordered_map<std::string, EPlacementType> cardsPlacementTypes;

}  // namespace

RECORD(MatchCardData)

MatchCardData::MatchCardData(const DllCardData& native)
    : assetId(TextOf(native.assetId)),
      staticId(native.staticId),
      commandPoints(static_cast<std::int32_t>(native.commandPoints)),
      level(native.level),
      rarity(native.rarity),
      lifeTime(native.lifeTime),
      colVolume(native.colVolume),
      effectRadius(native.effectRadius),
      effectMode(static_cast<CardEffectMode>(native.effectMode)) {
    UpdateInternalData();
}

void MatchCardData::UpdateInternalData() {
    // Must precede GetPlacementSize, which reads the placement type.
    placementType = GetPlacementType(assetId);
    // If staticId names no card, both target members keep their earlier values.
    if (const auto* card = StaticDataManager::GetEntityComponent<GCard>(staticId)) {
        targets = GetTargetsType(*card);
        cardTargetType = GetCardTargetType(*card);
    }
    placementSize = GetPlacementSize();
}

std::int32_t MatchCardData::GetPlacementSize() const {
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(staticId);
    if (!card) return 0;
    const bool takesRoom = StaticDataManager::GetEntityComponent<GMatchEntity>(card->matchObj) &&
                           card->objectCount != 0 && placementType != EPlacementType::LineOfEffect;
    // The width is twice colVolume, and an even result is raised by one so that the card has a
    // middle cell: 1.5 gives 3, and 1 gives 2 and then 3. A card that takes no room gets 0 and so
    // 1.
    const std::int32_t size = takesRoom ? RoundToInt(2 * colVolume) : 0;
    return size % 2 ? size : size + 1;
}

void MatchCardData::RegisterPlacementType(const std::string& assetId, EPlacementType type) {
    // A second registration of the same id replaces the first.
    cardsPlacementTypes[assetId] = type;
}

bool MatchCardData::HasPlacementType(const std::string& assetId) {
    return cardsPlacementTypes.contains(assetId);
}

EPlacementType MatchCardData::GetPlacementType(const std::string& assetId) {
    const auto found = cardsPlacementTypes.find(assetId);
    return found == cardsPlacementTypes.end() ? EPlacementType::AreaOfEffect : found->second;
}

}  // namespace Korrund
