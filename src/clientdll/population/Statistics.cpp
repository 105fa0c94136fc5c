/*
 * Keeps each player's counts of wins, heroes and cards. RecordMatch is the entry for one finished
 * match: it finds or creates his record and passes the result, hero and cards to the methods that
 * add them up.
 */
#include "clientdll/population/Statistics.h"

#include <algorithm>

#include "clientdll/Player.h"
#include "clientdll/World.h"

namespace Korrund {

RECORD(Statistics)

namespace {

constexpr int AllStars = 3;

void AddTo(std::vector<CardCount>& counts, EntityId card, int amount) {
    // Keeps empty slots and zero counts out of the lists.
    if (amount <= 0 || !IsSet(card)) return;
    const auto count = std::ranges::find(counts, card, &CardCount::entity);
    // Both branches must have the same type, hence the cast to void.
    count == counts.end() ? counts.push_back({card, amount}) : void(count->amount += amount);
}

}  // namespace

void Statistics::AddResult(bool hasWon, int stars) {
    match_won += hasWon;
    match_won_3star += hasWon && stars >= AllStars;
    // Win, win, loss, win gives 1, 2, 0, 1, and the maximum stays 2. It is updated after the row,
    // so that it includes this match.
    match_won_row = hasWon ? match_won_row + 1 : 0;
    match_won_row_max = std::max(match_won_row_max, match_won_row);
}

void Statistics::AddHero(EntityId hero, int matches) {
    AddTo(heroes, hero, matches);
}

void Statistics::AddCard(EntityId card, int times) {
    AddTo(cards, card, times);
}

void RecordMatch(World& world, const Player& player, bool hasWon, int stars, EntityId hero,
                 std::span<const CardCount> cards) {
    Statistics& statistics = world.All<Statistics>().Add(player.document.dbid);
    statistics.AddResult(hasWon, stars);
    statistics.AddHero(hero, 1);
    for (const CardCount& card : cards) statistics.AddCard(card.entity, card.amount);
}

}  // namespace Korrund
