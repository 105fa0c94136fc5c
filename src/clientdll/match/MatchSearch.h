#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Tovrenn.Contract/Rpc.h"
#include "clientdll/Registered.h"
#include "clientdll/match/StartMatch.h"

// The state "requestmatch". It changes to "match", or to "lobby" when the search is cancelled or fails.

namespace Korrund {

class Connection;

bool IsFreeForMatch(Connection& connection);  // true when the player neither searches for a match nor is in one

// Phones that search for the same kind at once meet; in team matches two of them are partners. After a random time,
// simulated players take the free seats. Returns false when the player is busy.
bool SearchMatch(Connection& connection, MatchKind kind);

// For matches without a search: `start` is called after a moment. Returns false when the player is busy.
bool PrepareMatch(Connection& connection, std::function<void()> start);

// Enters the state only, for callers that find the match themselves. Returns false when the player is busy.
bool EnterWait(Connection& connection);
// Waits while `goesOn` returns true; other players can end such a wait too. Then the phone enters its match, or else
// the lobby, where the player is told `refusal`.
void WaitWhile(Connection& phone, std::function<bool(World&)> goesOn, RefusedRequest refusal);
bool IsSearching(World& world, const std::string& dbid);

// The player accepts bots. Does nothing until the search has lasted as long as his league demands.
void TakeBots(Connection& connection);

void EndSearch(World& world, const std::string& dbid);  // ends the player's search, if there is one
// sets the duration of later searches; without a value it is random
void FixSearchTime(World& world, std::optional<double> seconds);

// ON_SEARCH_ENDED(WithdrawDuel) calls `void WithdrawDuel(World&, const std::string& dbid)` whenever a player stops
// waiting for a match of any kind: he cancels, logs out, or a match begins.
struct SearchEndListener {
    void (*hear)(World& world, const std::string& dbid);
};
#define ON_SEARCH_ENDED(function) \
    static const ::Korrund::Registered<::Korrund::SearchEndListener> onSearchEnded##function({function});

}  // namespace Korrund
