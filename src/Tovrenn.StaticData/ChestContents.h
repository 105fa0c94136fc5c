#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

// What a chest promises to hold.
struct ChestContents {
    struct Range {
        int min = 0, max = 0;
        bool operator==(const Range&) const = default;
    };
    struct Rarity {
        int kinds = 0;  // of cards
        Range copies;   // of each, or of all together
    };

    Range gold, heroTokens, cards;
    std::array<Rarity, 4> rarities;  // common to unique
    bool isFixed = false;            // the copies of a rarity are those of all its cards together

    static ChestContents Of(EntityId chest);
};

// A row of the table "item"; empty for a chest of no league. One that the leagues of the season share is named after
// them all.
std::string GetChestLeagueNameId(EntityId chest);
inline constexpr const char* SeasonLeagueNameId = "league_season_name";

// For a chest whose timer runs: its full price by the part of the time that is left, rounded up.
int GemsToOpenNow(double secondsLeft, float cooldown, std::uint32_t fullPrice);

}  // namespace Korrund
