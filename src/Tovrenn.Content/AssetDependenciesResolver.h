#pragma once

#include <string>
#include <vector>

#include "Tovrenn.Content/AssetDependency.h"

namespace Korrund {

// Lists the content that something will need on the field, so that a match can load it in advance. Lists contain
// repetitions: AssetDependencyComparer tells whether two entries need the same content.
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
