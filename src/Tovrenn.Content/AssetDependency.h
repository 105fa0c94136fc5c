#pragma once

#include <cstdint>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

// Something to see that an entity of the game data needs.
struct AssetDependency {
    enum class EAssetType : std::int32_t { Skill, Buff, Unit, Deployment, Arena };

    EntityId id = 0;
    std::string assetId;
    EAssetType assetType{};
    int count = 1;  // how many are wanted at a time

    std::string GetBundlePath() const;  // where its content is: "prefabs/match/units/frog"
};

// Whether two need the same content.
struct AssetDependencyComparer {
    bool operator()(const AssetDependency& a, const AssetDependency& b) const;
};

}  // namespace Korrund
