#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.Contract/PlayerDocRecords.h"

namespace Korrund {

// The player's last matches, and where their replays lie. PluginManager::EnterReplay shows one.
class IBattlelogManager {
public:
    virtual ~IBattlelogManager() = default;

    virtual std::vector<Battlelog> GetBattlelogs() = 0;  // the oldest first
    virtual std::optional<Battlelog> GetBattlelog(const std::string& matchId) = 0;
    // The file need not exist. Empty where there can be none.
    virtual std::string GetReplayPathForMatchId(const std::string& matchId) = 0;
};

}  // namespace Korrund
