#pragma once

#include <array>
#include <span>

#include "Tovrenn.Contract/PlayerProfilData.h"
#include "Tovrenn.Contract/requests/Profiles.h"

namespace Korrund {

struct BattlelogPlayerData {
    std::string playerId;  // empty for a bot
    std::string playerName, country;
    std::optional<ClanSummary> clan;
    int masteryLevel = 0;          // of his hero
    std::vector<PublicCard> deck;  // the hero first, at the player's level and in his skin
};

// A finished match as the player sees it.
struct BattlelogData {
    std::string matchId;
    std::string matchType;  // the name of an EMatchType
    bool hasReplay = false;
    std::array<std::vector<BattlelogPlayerData>, 2> teams;  // his own side first, and he the first of it
    std::array<int, 2> scores{};

    // Who has none of the `profiles` has left the game.
    static BattlelogData Of(const Battlelog& record, const std::string& playerId,
                            std::span<const ExtendedPlayerProfil> profiles);
    bool IsTeamMatch() const { return teams[0].size() > 1; }
};

std::vector<std::string> HumansIn(std::span<const Battlelog> records);  // their ids, each once

}  // namespace Korrund
