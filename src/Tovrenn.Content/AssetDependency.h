#pragma once

#include <cstdint>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

// Content that an entity of the game data needs to be shown.
struct AssetDependency {
    enum class EAssetType : std::int32_t { Skill, Buff, Unit, Deployment, Arena };

    EntityId id = 0;
    std::string assetId;
    EAssetType assetType{};
    int count = 1;  // number of instances that are needed at a time

    std::string GetBundlePath() const;  // path of its content: "prefabs/match/units/frog"
};

// True when two entries need the same content.
struct AssetDependencyComparer {
    bool operator()(const AssetDependency& a, const AssetDependency& b) const;
};

}  // namespace Korrund
