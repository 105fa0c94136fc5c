/*
 * Adapts a contestant's deck and levels to the rules of an event. FitToEvent applies up to three
 * steps in a fixed order: lend a deck, replace cards above the cost limit, equalise levels. Each
 * later step works on the deck that the earlier ones left, so lent cards are also checked for cost
 * and replacements also get their levels equalised.
 */
#include "clientdll/match/EventRules.h"

#include <algorithm>
#include <charconv>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/World.h"
#include "clientdll/match/Contestants.h"

namespace Korrund {
namespace {

void LendDeck(World& world, const GEventTournament& event, Contestant& contestant) {
    const CardDecks& deck = event.CardDecks[world.Random(static_cast<std::uint32_t>(event.CardDecks.size()))];
    // The old hero must still be in the deck for this comparison, so it comes before GiveDeck.
    // Skin and mastery don't carry over to a different hero.
    if (deck.Heroe != contestant.deck[0].id) contestant.data.skinId = contestant.data.masteryLvl = 0;
    GiveDeck(contestant, deck.AsArray(), StrengthOf(contestant));
}

void KeepCostLimit(World& world, int limit, Contestant& contestant) {
    const auto isTooDear = [limit](EntityId id) {
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(id);
        // A card without data counts as too dear. With a limit of 4, a cost of 4 stays and 5 goes.
        return !card || card->commandPoints > limit;
    };
    std::vector<EntityId> spare = AllCards(false);
    // Cards already in the deck leave the pool, and DrawFrom removes what it returns, so a
    // replacement doesn't duplicate another card.
    std::erase_if(spare,
                  [&](EntityId id) { return isTooDear(id) || std::ranges::count(contestant.deck, id, &DeckCard::id); });
    // Measured before the loop, because each replacement changes the deck.
    const float strength = StrengthOf(contestant);
    for (DeckCard& held : std::span(contestant.deck).subspan(1))
        if (isTooDear(held.id)) held = AtStrength(DrawFrom(world, spare), strength);
}

}  // namespace

std::optional<int> CostLimit(const GEventTournament& event) {
    constexpr std::string_view start = "cost<=";
    const std::string& text = event.cardSelection;
    int limit = 0;
    // "cost<=4" gives 4, and text after the number is ignored. Without the prefix or a readable
    // number there is no limit.
    if (!text.starts_with(start) ||
        std::from_chars(text.data() + start.size(), text.data() + text.size(), limit).ec != std::errc())
        return {};
    return limit;
}

void FitToEvent(World& world, const GEventTournament& event, Contestant& contestant) {
    if (event.randomSelection && !event.CardDecks.empty()) LendDeck(world, event, contestant);
    if (const std::optional<int> limit = CostLimit(event)) KeepCostLimit(world, *limit, contestant);
    if (event.tournamentLevels) EqualiseLevels(contestant);
}

void EqualiseLevels(Contestant& contestant) {
    for (DeckCard& held : contestant.deck)
        if (const auto* card = StaticDataManager::GetEntityComponent<GCard>(held.id))
            held.level = static_cast<std::uint32_t>(StaticDataManager::GetDefaultLevelForRarity(card->rarity));
    // Follows the hero's new level, so it must come after the loop.
    contestant.data.level = contestant.deck[0].level;
    contestant.data.masteryLvl = 0;
}

}  // namespace Korrund
