#pragma once

#include <string>

#include "Tovrenn.Contract/RewardResult.h"

// A person's part in events. He gets a record with full free tickets when an event runs that his best medals open, and
// keeps it until the plan begins again. A match takes a ticket when it begins. Inhabitants have no records and need no
// tickets: their points are only in the rankings.

namespace Korrund {

class World;
struct EventData;
struct MatchKind;
struct Player;

bool IsOpenTo(const Player& player, EntityId eventId);
EventData* RecordOf(Player& player, const std::string& guid);  // null when he has none
bool HasTicket(const Player& player, const std::string& guid);

MatchKind EventMatchKind(World& world, const std::string& guid);  // the Refusal "EventOver" unless it runs

// Those of a match that outlasts the event still count for his road, but the ranking is final.
void AddEventPoints(World& world, Player& player, const std::string& guid, int points);

// Tickets and passes, the items of the shop's entries for events. Money aside:
bool WouldEventSell(World& world, const Player& player, const std::string& guid, EntityId item);
RewardResult DeliverForEvent(World& world, Player& player, const std::string& guid, EntityId item, int amount);

}  // namespace Korrund
