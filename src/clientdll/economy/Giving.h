#pragma once

#include <cstdint>
#include <span>

#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "clientdll/Registered.h"

// All gains and losses of a player go through these functions. Amounts and prices come from the game's data, never from
// a request.

namespace Korrund {

class World;
struct Player;

constexpr EntityId ExperienceId = 50, StarsId = 366;  // the other currencies are in StaticDataManager

// Credits the items, and returns the bundle that reports them, granted for `source`: an offer, a quest list.
// - A balance stops at its maximum, stars at the number that their chest needs.
// - The level follows the experience, the league the medals.
// - A new card takes the next slot and is marked as new. A cosmetic that he owns changes nothing.
// - A chest is opened: its contents stand in the bundle's `chests`.
// Throws an Error for an entity that is no item.
RewardResult Give(World& world, Player& player, EntityId source, std::span<const RewardItem> items);
RewardResult Give(World& world, Player& player, EntityId item, std::int64_t amount);  // the item is its own source

// Throws a Refusal when he has less. For a card it takes copies, for a chest its slot.
void Take(World& world, Player& player, EntityId item, std::int64_t amount);

// Puts a won chest into one of the four slots, locked. Returns false when they are full.
bool PutChestInSlot(Player& player, EntityId chest);

// Sets the number of his medals, at least 0.
void SetMedals(Player& player, std::int64_t medals);

// ITEM_KIND(ChangeTickets) adds items that a feature stores in its own records: `bool ChangeTickets(World&, Player&,
// EntityId item, std::int64_t by)` returns whether it handles the item, and throws a Refusal when there is too little
// to take.
struct ItemKind {
    bool (*change)(World& world, Player& player, EntityId item, std::int64_t by);
};
#define ITEM_KIND(function) static const ::Korrund::Registered<::Korrund::ItemKind> itemKind##function({function});

// The balance after a change: throws a Refusal below 0, and doesn't overflow.
std::int32_t Balance(std::int64_t balance, std::int64_t by);

}  // namespace Korrund
