#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Fields.h"

namespace Korrund {

class World;
struct Player;

struct CardCount {
    EntityId entity = 0;
    std::int32_t amount = 0;
    FIELDS(CardCount, entity, amount)
};

// What a player's profile tells of his matches.
struct Statistics {  // by his dbid
    std::int32_t match_won = 0, match_won_3star = 0;
    std::int32_t match_won_row_max = 0, match_won_row = 0;   // his longest streak, and the one that runs
    std::int32_t medal_count_last = 0, medal_count_max = 0;  // at the end of the last season, and of his best
    std::vector<CardCount> cards, heroes;                    // how often each was played
    FIELDS(Statistics, match_won, match_won_3star, match_won_row_max, match_won_row, medal_count_last, medal_count_max,
           cards, heroes)

    void AddResult(bool hasWon, int stars);
    void AddHero(EntityId hero, int matches);
    void AddCard(EntityId card, int times);
};

// Enters a played match in the statistics of a player, real or simulated. `cards` are without the hero.
void RecordMatch(World& world, const Player& player, bool hasWon, int stars, EntityId hero,
                 std::span<const CardCount> cards);

}  // namespace Korrund
