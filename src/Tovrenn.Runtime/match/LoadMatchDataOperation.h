#pragma once

#include <vector>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Tovrenn.Content/AssetDependency.h"

namespace Korrund {

class MatchPlayer;

// Once the players of the match on the screen are known, loads all that they and the map can bring onto the field, and
// learns how their cards are placed.
class LoadMatchDataOperation : public Corvane::LoadingOperation {
public:
    // With a skin, what it replaces is left out.
    static std::vector<AssetDependency> GetPlayerAssetDependencies(const MatchPlayer& player);
    static std::vector<EntityId> GetPlayersCards(const std::vector<MatchPlayer*>& players);  // each once

    static std::shared_ptr<LoadingOperation> LoadPlacementType(EntityId card);  // null when it is known
    std::string ToString() const override;

protected:
    void Update() override;

private:
    static std::vector<std::shared_ptr<LoadingOperation>> GetDataOperations();

    bool hasBegun_ = false;
};

}  // namespace Korrund
