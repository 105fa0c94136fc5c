#pragma once

#include <string>

#include "Tovrenn.Contract/RewardResult.h"

// A real player's records of events. He gets one, with all free tickets, when an event runs that his highest medals
// open, and keeps it until he has collected his rewards. A match costs a ticket when it begins. Simulated players have
// no records and need no tickets: their points are only in the rankings.

namespace Korrund {

class World;
struct EventData;
struct MatchKind;
struct Player;

bool IsOpenTo(const Player& player, EntityId eventId);
EventData* RecordOf(Player& player, const std::string& guid);  // null when he has none
bool HasTicket(const Player& player, const std::string& guid);
void ReturnTicket(World& world, Player& player, const std::string& guid);  // for a match without a result

// throws the Refusal "EventOver" unless the event is running
MatchKind EventMatchKind(World& world, const std::string& guid);

// Adds the points of a match. If it ends after the event, they count for his reward road, but not for the ranking,
// which is final.
void AddEventPoints(World& world, Player& player, const std::string& guid, int points);

// True when he may buy a ticket or pass of the event, whatever his balance.
bool WouldEventSell(World& world, const Player& player, const std::string& guid, EntityId item);
RewardResult DeliverForEvent(World& world, Player& player, const std::string& guid, EntityId item, int amount);

}  // namespace Korrund
