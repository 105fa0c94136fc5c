#pragma once

#include <cstdint>
#include <span>

#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "clientdll/Registered.h"

// The one way in which a player gains or loses anything. Amounts and prices come from the game's data, never from a
// request.

namespace Korrund {

class World;
struct Player;

constexpr EntityId ExperienceId = 50, StarsId = 366;  // the other currencies are in StaticDataManager

// Credits the items and answers the bundle that tells of them, as granted for `source`: an offer, a quest list.
//   - A balance stops at its highest number, stars at what their chest needs.
//   - The level follows the experience, the league the medals.
//   - A card that he lacks takes the next slot, as new. A cosmetic that he has stays as it is.
//   - A chest is opened: what was drawn stands in the bundle's `chests`.
// An Error for what is no item.
RewardResult Give(World& world, Player& player, EntityId source, std::span<const RewardItem> items);
RewardResult Give(World& world, Player& player, EntityId item, std::int64_t amount);  // the item is its own source

// A Refusal when he has less. Of a card it takes copies, a chest from its slot.
void Take(World& world, Player& player, EntityId item, std::int64_t amount);

// A won chest waits locked in one of the four slots. False when they are full.
bool PutChestInSlot(Player& player, EntityId chest);

// Gives or takes so many that he has these; never below 0.
void SetMedals(Player& player, std::int64_t medals);

// ITEM_KIND(ChangeTickets) adds items that a feature keeps in its own records:
// `bool ChangeTickets(World&, Player&, EntityId item, std::int64_t by)` answers whether the item is its own, and throws
// a Refusal when more is to be taken than there is.
struct ItemKind {
    bool (*change)(World& world, Player& player, EntityId item, std::int64_t by);
};
#define ITEM_KIND(function) static const ::Korrund::Registered<::Korrund::ItemKind> itemKind##function({function});

// A balance after that change: a Refusal below 0, and no overflow.
std::int32_t Balance(std::int64_t balance, std::int64_t by);

}  // namespace Korrund
