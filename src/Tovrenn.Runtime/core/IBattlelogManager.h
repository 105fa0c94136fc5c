#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.Contract/PlayerDocRecords.h"

namespace Korrund {

// The player's last matches and the paths of their replays. PluginManager::EnterReplay plays one.
class IBattlelogManager {
public:
    virtual ~IBattlelogManager() = default;

    virtual std::vector<Battlelog> GetBattlelogs() = 0;  // the oldest first
    virtual std::optional<Battlelog> GetBattlelog(const std::string& matchId) = 0;
    // The file may not exist. Empty when this player can have no replays.
    virtual std::string GetReplayPathForMatchId(const std::string& matchId) = 0;
};

}  // namespace Korrund
