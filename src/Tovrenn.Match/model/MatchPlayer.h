#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "Tovrenn.Match/model/MatchCardData.h"
#include "Tovrenn.Match/model/MatchPlayerData.h"
#include "base/Geometry.h"

namespace Korrund {

class MatchDeployment;
class MatchEntity;
class MatchGame;

// The colours of the teams. Every player sees his own side in blue, at the bottom.
inline constexpr Color BottomPlayerColor{0, 0.65f, 1, 1};
inline constexpr Color AllyColor{0, 0.9f, 0.9f, 1};
inline constexpr Color TopPlayerColor{1, 0.2f, 0, 1};

class MatchPlayer : public std::enable_shared_from_this<MatchPlayer> {
public:
    std::uint64_t ctrlId = 0;
    MatchPlayerData data;
    std::vector<MatchEntity*> entities;  // in the match, the oldest first
    std::vector<MatchDeployment*> deployments;
    std::vector<MatchCardData> deck;  // cards of this player that spectators have seen

    void Setup(MatchGame& match, std::uint64_t id, MatchPlayerData playerData);
    void Discard();

    MatchEntity* Titan();  // the hero
    void ClearTitan() { titan_ = nullptr; }
    MatchEntity* GetEntityByObjectId(std::uint64_t objectId) const;
    int EntityCount() const { return static_cast<int>(entities.size()); }
    void KillRemainingUnits(double time, EntityId staticId);

    bool IsEnemy() const;
    bool IsAI() const { return IsSet(data.aiId); }
    Color GetColor() const;

private:
    friend class MatchEntity;
    friend class MatchGame;

    MatchGame* match_ = nullptr;
    MatchEntity* titan_ = nullptr;
};

class MatchSpectator {
public:
    std::uint64_t ctrlId = 0;
    MatchSpectatorData data;
};

}  // namespace Korrund
