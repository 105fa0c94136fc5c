#pragma once

#include <string>
#include <vector>

#include "Tovrenn.Content/AssetDependency.h"

namespace Korrund {

// What there will be to see of something, so that a match can load it before it starts. Lists keep repetitions: of two
// that need the same content (AssetDependencyComparer) one will do.
class AssetDependenciesResolver {
public:
    static std::vector<AssetDependency> GetMatchObjAssetDepedencies(EntityId matchObjId, int count);
    static std::vector<AssetDependency> GetCardAssetDependencies(EntityId cardId);
    static std::vector<AssetDependency> GetMatchMapAssetDependencies(EntityId mapId);
    static std::vector<AssetDependency> GetEventAssetDependencies(EntityId eventId);

    // The same as paths of content.
    static std::vector<std::string> GetMatchObjDependantBundles(EntityId matchObjId);
    static std::vector<std::string> GetCardDependantBundles(EntityId cardId);
};

}  // namespace Korrund
