#pragma once

#include <vector>

#include "Tovrenn.Contract/RewardResult.h"

// Shared by all sales, of fixed entries and of offers. Entries are those of the game's data (GShopEntry).

namespace Korrund {

class World;
struct GShopEntry;
struct Player;

const GShopEntry& ShopEntry(EntityId id);  // throws a Refusal for an unknown entry

std::vector<EntityId> EntriesOfLeague(EntityId league);  // the general entries, then the league's own
bool IsSoldByEvents(const GShopEntry& entry);
bool IsSeries(const GShopEntry& entry);
bool CanHaveHero(const Player& player, EntityId hero);  // the player owns the hero, or could buy him in his league
bool Owns(const Player& player, EntityId item);         // for items that can be owned only once: heroes, cosmetics

// True when he may buy the entry now, whatever his balance.
bool WouldBeSold(const Player& player, const GShopEntry& entry);

// Takes the entry's price in that league.
void Charge(World& world, Player& player, const GShopEntry& entry, EntityId league);

// Gives what an entry sells, and returns the bundle that reports it, with the item as its id. The rows of a bundle are
// reported one by one, a chest opened; a booster, a series and a mine by the id alone.
RewardResult Deliver(World& world, Player& player, EntityId item, int amount);

}  // namespace Korrund
