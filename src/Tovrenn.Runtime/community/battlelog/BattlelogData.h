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
    int masteryLevel = 0;          // of the hero
    std::vector<PublicCard> deck;  // the hero first, with his skin and the player's level
};

// A finished match as the player sees it.
struct BattlelogData {
    std::string matchId;
    std::string matchType;  // the name of an EMatchType
    bool hasReplay = false;
    std::array<std::vector<BattlelogPlayerData>, 2> teams;  // the player's own team first, and he is its first member
    std::array<int, 2> scores{};

    // A player without an entry in `profiles` has left the game, or the request for it has failed.
    static BattlelogData Of(const Battlelog& record, const std::string& playerId,
                            std::span<const ExtendedPlayerProfil> profiles);
    bool IsTeamMatch() const { return teams[0].size() > 1; }
};

std::vector<std::string> HumansIn(std::span<const Battlelog> records);  // ids of all human players, without duplicates

}  // namespace Korrund
