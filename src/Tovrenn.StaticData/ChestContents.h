#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

// The contents of a chest, as its popup shows them.
struct ChestContents {
    struct Range {
        int min = 0, max = 0;
        bool operator==(const Range&) const = default;
    };
    struct Rarity {
        int kinds = 0;  // number of different cards
        Range copies;   // copies of each card
    };

    Range gold, gems, heroTokens, cards;
    std::array<Rarity, 4> rarities;  // common to unique

    static ChestContents Of(EntityId chest);
};

// The text id (table "item") of the chest's league; empty for a chest without one. A chest that the leagues of the
// season share is named after them all.
std::string GetChestLeagueNameId(EntityId chest);
inline constexpr const char* SeasonLeagueNameId = "league_season_name";

// The price for opening a chest now: the full price by the remaining share of its time, rounded up.
int GemsToOpenNow(double secondsLeft, float cooldown, std::uint32_t fullPrice);

}  // namespace Korrund
