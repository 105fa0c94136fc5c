/*
 * Picks simulated players by how near they are in medals and, for opponents, in strength of cards,
 * and draws decks that fit a number of medals. ChooseOpponents and ChooseInhabitants share one
 * search, ChooseNearest; the former also bars a player's earlier opponents, which it keeps between
 * calls in the world's LastOpponents table. Decks are drawn separately: AiFor finds the entry for
 * the medals, then DrawDeck takes one of its decks and swaps some cards within the limits of
 * IsLikeAt.
 */
#include "clientdll/population/Opponents.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Player.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/economy/Collection.h"
#include "clientdll/match/CardSense.h"
#include "clientdll/population/LookUp.h"
#include "clientdll/population/Population.h"
#include "clientdll/population/Presence.h"

namespace Korrund {

struct LastOpponents {                 // A player's last opponents, by his dbid.
    std::vector<std::string> players;  // the latest last
    FIELDS(LastOpponents, players)
};
RECORD(LastOpponents)

struct OpponentNumbers {
    static constexpr auto Section = "opponents";
    std::int32_t remembered = 0;   // number of last opponents whom he doesn't meet again
    double medalsPerStrength = 0;  // medals that count as much as the difference between no card levels and all of them
    double luck = 0;               // medals by which chance can change the order
    FIELDS(OpponentNumbers, remembered, medalsPerStrength, luck)
};
RECORD(OpponentNumbers)

namespace {

constexpr int Neighbours = 20;  // number of players above him that are considered, and as many below
constexpr double MatchSeconds = 300;
constexpr int ExchangedCards = 3;

// True when a player with that many medals can own the card, and it suits his deck in place of the other one.
bool IsLikeAt(int medals, EntityId id, EntityId otherId) {
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(id);
    const auto* other = StaticDataManager::GetEntityComponent<GCard>(otherId);
    // The costs may differ by one command point at most, and a hero can't replace another card.
    if (!card || !other || IsHero(*card) || std::abs(card->commandPoints - other->commandPoints) > 1) return false;
    // The medal limit applies only to a card that has a league.
    if (StaticDataManager::GetLeagueForCard(id) && StaticDataManager::GetEloForCard(id) > medals) return false;
    const auto fights = [](const GCard& one) { return CardSense(one).use == CardSense::Use::Fighters; };
    // Both must be fighters or neither, so that a swap keeps the deck's balance between the two
    // kinds.
    return fights(*card) == fights(*other);
}

std::vector<std::string> ChooseNearest(World& world, int medals, std::optional<double> strength, int count,
                                       std::span<const std::string> taken) {
    // Score and dbid. The lowest score is the best, and equal scores are ordered by dbid.
    std::vector<std::pair<double, std::string>> near;
    const auto& numbers = ServerNumbers<OpponentNumbers>();
    Chance chance = world.Dice();
    // Widens the search where most neighbours are real players.
    for (int reach = Neighbours; std::ssize(near) < count; reach *= 2) {
        std::vector<std::string> around = world.players.KeysFrom(medals, reach);
        std::ranges::move(world.players.KeysBelow(medals, reach), std::back_inserter(around));
        // Each round collects the wider range anew, so the candidates of the round before would
        // otherwise be listed twice.
        near.clear();
        for (const std::string& dbid : around) {
            if (!FindInhabitant(world, dbid) || std::ranges::count(taken, dbid)) continue;
            const Player& other = *world.players.Peek(dbid);
            const double weaker = strength ? std::abs(*strength - CardStrengthOf(ActiveDeckOf(other))) : 0;
            // With medalsPerStrength 1000 and luck 50, a player 30 medals away whose strength is
            // 0.5 instead of 0.6 gets 30 + 100 = 130, less a random part of 50.
            near.emplace_back(std::abs(other.document.medals - medals) + weaker * numbers.medalsPerStrength -
                                  chance.Share() * numbers.luck,
                              dbid);
        }
        // Fewer than `reach` from both sides together means that neither side has more to give.
        // Without this stop the reach would double forever.
        if (std::ssize(near) < count && std::ssize(around) < reach)
            throw Error("the world has too few simulated players for a match");
    }
    std::ranges::sort(near);
    std::vector<std::string> chosen;
    for (auto& [distance, dbid] : std::span(near).first(static_cast<std::size_t>(count))) {
        KeepOnline(world, dbid, MatchSeconds);
        chosen.push_back(std::move(dbid));
    }
    return chosen;
}

}  // namespace

std::vector<std::string> ChooseOpponents(World& world, const Player& player, int count,
                                         std::span<const std::string> taken) {
    std::vector<std::string>& last = world.All<LastOpponents>().Add(player.document.dbid).players;
    // A copy, because `taken` and the player himself are barred for this search but must not be
    // stored as his last opponents.
    std::vector<std::string> barred = last;
    barred.insert(barred.end(), taken.begin(), taken.end());
    barred.push_back(player.document.dbid);
    std::vector<std::string> chosen =
        ChooseNearest(world, player.document.medals, CardStrengthOf(ActiveDeckOf(player)), count, barred);
    last.insert(last.end(), chosen.begin(), chosen.end());
    const int remembered = ServerNumbers<OpponentNumbers>().remembered;
    // Drops the oldest first. With 5 remembered, 3 new ones after 5 old ones make 8, and the first
    // 3 go.
    if (std::ssize(last) > remembered) last.erase(last.begin(), last.end() - remembered);
    return chosen;
}

std::vector<std::string> ChooseInhabitants(World& world, int medals, int count, std::span<const std::string> taken) {
    // Without a strength, only medals and luck decide.
    return ChooseNearest(world, std::max(medals, 0), std::nullopt, count, taken);
}

EntityId AiFor(int medals) {
    // Both limits are inclusive, and the first entry that matches wins.
    for (const AISetup& setup : StaticDataManager::GetSrvSetup()->AiPvps)
        if (medals >= setup.minMedals && medals <= setup.maxMedals) return setup.entity;
    return NoEntity;
}

std::array<EntityId, 9> DrawDeck(int medals, Chance chance) {
    const auto* ai = StaticDataManager::GetEntityComponent<GMatchAi>(AiFor(medals));
    if (!ai) throw Error("the game data has no decks for " + std::to_string(medals) + " medals");
    std::array<EntityId, 9> deck = chance.OneOf(ai->CardDecks).AsArray();
    for (int exchanged = 0; exchanged < ExchangedCards; exchanged++) {
        // Slot 0 is the hero, who stays. The same slot can come up again, and then the card is
        // compared with its replacement, so the cost can move by two points in all.
        EntityId& card = deck[static_cast<std::size_t>(chance.Between(1, 8))];
        // The present card is among the choices, so a round may change nothing, and there is a
        // choice even when no other card fits.
        std::vector<EntityId> others{card};
        for (const CardObj& row : StaticDataManager::GetInitialTransaction()->AvailCards)
            if (!std::ranges::count(deck, row.Card) && IsLikeAt(medals, row.Card, card)) others.push_back(row.Card);
        card = chance.OneOf(others);
    }
    return deck;
}

double CardStrengthOf(std::span<const PublicCard> deck) {
    double sum = 0;
    int count = 0;
    // Skips the hero, so the span must hold at least his slot. Level 5 of 10 and level 3 of 4 give
    // (0.5 + 0.75) / 2 = 0.625.
    for (const PublicCard& held : deck.subspan(1)) {
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(held.entity);
        const int levels = card ? StaticDataManager::GetCardMaxLevel(card->rarity) : 0;
        // Unknown cards are left out of the mean instead of lowering it.
        if (levels <= 0) continue;
        sum += static_cast<double>(held.level) / levels;
        count++;
    }
    return count ? sum / count : 0;
}

}  // namespace Korrund
