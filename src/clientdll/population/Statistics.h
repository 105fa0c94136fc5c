#pragma once

#include <span>

#include "Tovrenn.Contract/PlayerProfilData.h"

namespace Korrund {

class World;
struct Player;

// The statistics of a player's matches, for his profile.
struct Statistics : PlayerProfilData::StatsData {  // by his dbid
    FIELDS_FROM(Statistics, PlayerProfilData::StatsData)

    void AddResult(bool hasWon, int stars);
    void AddHero(EntityId hero, int matches);
    void AddCard(EntityId card, int times);
};

// Adds a played match to the statistics of a player, real or simulated. `cards` doesn't contain the hero.
void RecordMatch(World& world, const Player& player, bool hasWon, int stars, EntityId hero,
                 std::span<const CardCount> cards);

}  // namespace Korrund
