#pragma once

#include <vector>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Tovrenn.Content/AssetDependency.h"

namespace Korrund {

class MatchPlayer;

// When the players of the match are known, loads everything that they and the map can bring onto the field, and the
// placement rules of their cards.
class LoadMatchDataOperation : public LoadingOperation {
public:
    // With a skin, the content that it replaces is left out.
    static std::vector<AssetDependency> GetPlayerAssetDependencies(const MatchPlayer& player);
    static std::vector<EntityId> GetPlayersCards(const std::vector<MatchPlayer*>& players);  // without duplicates

    static std::shared_ptr<LoadingOperation> LoadPlacementType(EntityId card);  // null when it is known already
    std::string ToString() const override;

protected:
    void Update() override;

private:
    static std::vector<std::shared_ptr<LoadingOperation>> GetDataOperations();

    bool hasBegun_ = false;
};

}  // namespace Korrund
