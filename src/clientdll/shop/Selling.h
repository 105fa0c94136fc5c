#pragma once

#include <vector>

#include "Tovrenn.Contract/RewardResult.h"

// What every sale shares, of a fixed entry or of an offer. The entries are those of the game's data (GShopEntry).

namespace Korrund {

class World;
struct GShopEntry;
struct Player;

const GShopEntry& ShopEntry(EntityId id);  // a Refusal for what is none

std::vector<EntityId> EntriesOfLeague(EntityId league);  // the general ones, then the league's own
bool IsSoldByEvents(const GShopEntry& entry);
bool IsSeries(const GShopEntry& entry);
bool CanHaveHero(const Player& player, EntityId hero);  // he has him, or could buy him in his league
bool Owns(const Player& player, EntityId item);  // of what one has only once: a hero, a cosmetic

// Money aside: whether he may have what the entry sells, now.
bool WouldBeSold(const Player& player, const GShopEntry& entry);

void Charge(World& world, Player& player, const GShopEntry& entry, EntityId league);  // its price there

// Hands over what an entry sells. The bundle's id is that item. The rows of a bundle arrive loose, a chest opened; a
// booster, a series and a step of the mine are told by the id alone.
RewardResult Deliver(World& world, Player& player, EntityId item, int amount);

}  // namespace Korrund
