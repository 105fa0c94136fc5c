#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "Tovrenn.StaticData/Enums.h"
#include "base/Fields.h"

struct DllCardData;

namespace Korrund {

ENUM(CardEffectMode, Enemy, Ally)

// A card of the hand.
struct MatchCardData {
    std::string assetId;
    EntityId staticId = 0;
    std::int32_t commandPoints = 0;  // cost
    std::uint32_t level = 0;
    std::uint32_t rarity = 0;
    double lifeTime = 0;
    float colVolume = 0;
    float effectRadius = 0;
    CardEffectMode effectMode{};
    TargetType cardTargetType{};
    std::vector<TargetType> targets;
    EPlacementType placementType{};
    std::int32_t placementSize = 0;  // cells, an odd number; 0 for what is no card

    MatchCardData() = default;
    explicit MatchCardData(const DllCardData& native);

    // Sets the last four members, from the game data and from the placement type of the card's content.
    void UpdateInternalData();

    // Placement types by asset id, registered while the content of a match loads.
    static void RegisterPlacementType(const std::string& assetId, EPlacementType type);
    static bool HasPlacementType(const std::string& assetId);
    static EPlacementType GetPlacementType(const std::string& assetId);  // AreaOfEffect for unregistered ids

    FIELDS(MatchCardData, assetId, staticId, commandPoints, level, rarity, lifeTime, colVolume, effectRadius,
           effectMode, cardTargetType, targets, placementType, placementSize)

private:
    std::int32_t GetPlacementSize() const;
};

}  // namespace Korrund
