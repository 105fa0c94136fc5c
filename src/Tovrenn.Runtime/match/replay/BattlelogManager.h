#pragma once

#include <filesystem>

#include "Tovrenn.Runtime/core/IBattlelogManager.h"
#include "Tovrenn.Runtime/core/PlayerSessionManager.h"
#include "base/Signal.h"

namespace Korrund {

// Tells the recorder where to store the player's replays, and keeps each file as long as the match is in his battle
// log.
class BattlelogManager : public PlayerSessionManager, public IBattlelogManager {
public:
    void Created();
    void Disabled() { observer_.End(); }

    std::vector<Battlelog> GetBattlelogs() override;
    std::optional<Battlelog> GetBattlelog(const std::string& matchId) override;
    std::string GetReplayPathForMatchId(const std::string& matchId) override;
    bool DeleteReplay(const std::string& matchId);

private:
    // Both create the folder. Empty when the player's id isn't valid as a folder name.
    std::filesystem::path GetUserFolder();
    std::filesystem::path GetReplaysFolder();

    void DeleteUnlinkedReplays();
    void OnDeleteBattlelog(const Battlelog& log) { DeleteReplay(log.id); }

    Subscription observer_;
};

}  // namespace Korrund
