#pragma once

#include <functional>
#include <optional>
#include <string>

#include "clientdll/Registered.h"
#include "clientdll/match/StartMatch.h"

// The state "requestmatch". It ends in "match", or in "lobby" when it is withdrawn or fails.

namespace Korrund {

class Connection;

bool IsFreeForMatch(Connection& connection);  // the player neither waits for one nor is in one

// Phones that search the same kind at once meet, two of them as partners where there are teams. Who has found nobody
// after a drawn time plays with inhabitants. False when the player is busy.
bool SearchMatch(Connection& connection, MatchKind kind);

// For what needs nobody to be found: `start` runs after a moment. False when the player is busy.
bool PrepareMatch(Connection& connection, std::function<void()> start);

// For who has a way of his own to a match. False when the player is busy.
bool EnterWait(Connection& connection);
// Others can end such a wait too. When it is over the phone enters its match, or else the lobby.
void WaitWhile(Connection& phone, std::function<bool(World&)> goesOn);
bool IsSearching(World& world, const std::string& dbid);

// Bots will do. Nothing happens before the search has lasted as long as the player's league asks.
void TakeBots(Connection& connection);

void EndSearch(World& world, const std::string& dbid);            // if there is one: nobody finds him any more
void FixSearchTime(World& world, std::optional<double> seconds);  // of those to come; none: it is drawn

// ON_SEARCH_ENDED(WithdrawDuel) calls `void WithdrawDuel(World&, const std::string& dbid)` whenever he stops waiting
// for a match of any kind: he withdraws, logs out, or one begins.
struct SearchEndListener {
    void (*hear)(World& world, const std::string& dbid);
};
#define ON_SEARCH_ENDED(function) \
    static const ::Korrund::Registered<::Korrund::SearchEndListener> onSearchEnded##function({function});

}  // namespace Korrund
