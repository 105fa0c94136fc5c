/*
 * Upgrades a player's cards, changes his decks and tells how far his copies reach. Cards are
 * addressed by their slot and decks by their number, and both lookups throw a Refusal for what he
 * doesn't have. Costs and experience of an upgrade go through Take and Give, and the upgrade is
 * then counted as an action.
 */
#include "clientdll/economy/Collection.h"

#include <algorithm>
#include <set>

#include "Tovrenn.StaticData/Enums.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/economy/Giving.h"

namespace Korrund {
namespace {

bool IsHeroCard(const CardData& card) {
    const auto* data = StaticDataManager::GetEntityComponent<GCard>(card.entity);
    return data && IsHero(*data);
}

}  // namespace

bool IsHero(const GCard& card) {
    return static_cast<RarityMode>(card.rarity) == RarityMode::Legendary;
}

CardData& CardInSlot(PlayerDoc& player, std::uint64_t slot) {
    const auto found = std::ranges::find(player.cards, slot, &CardData::slot);
    if (found == player.cards.end()) throw Refusal("the player doesn't own this card");
    return *found;
}

DeckData& DeckNumber(PlayerDoc& player, std::uint32_t number) {
    if (number >= player.decks.size()) throw Refusal("the player has no deck with this number");
    return player.decks[number];
}

bool LacksCopies(const PlayerDoc& player, EntityId card) {
    const auto owned = std::ranges::find(player.cards, card, &CardData::entity);
    const bool isOwned = owned != player.cards.end();
    std::int64_t spare = isOwned ? owned->amount : 0;
    // Pays for one level after another until a price of 0 marks the last. If the next levels cost
    // 10, 15 and 20 copies, 30 copies leave 20, 5 and then -15, so some are lacking; 45 leave
    // exactly 0 and suffice. A card he doesn't own starts at level 0 without copies.
    for (int level = isOwned ? static_cast<int>(owned->level) : 0; spare >= 0; level++) {
        const int copies = StaticDataManager::GetCardUpgradeAmount(card, level);
        if (copies == 0) return false;
        spare -= copies;
    }
    return true;
}

void UpgradeCard(World& world, Player& player, std::uint32_t slot) {
    using Data = StaticDataManager;
    CardData& card = CardInSlot(player.document, slot);
    const EntityId id = card.entity;
    const auto* data = Data::GetEntityComponent<GCard>(id);
    if (!data) throw Refusal("the game no longer has this card");
    // Kept because the prices and the experience below are those of the level he leaves.
    const auto level = static_cast<int>(card.level);
    if (IsHero(*data) || level >= Data::GetCardMaxLevel(data->rarity))
        throw Refusal("the card is already at its last level");
    card.level++;
    Take(world, player, id, Data::GetCardUpgradeAmount(id, level));
    Take(world, player, Data::GoldId, Data::GetCardUpgradeGoldAmount(id, level));
    Give(world, player, ExperienceId, Data::GetCardUpgradeXpAmount(id, level));
    Count(world, player, Action::UpgradeCard);
}

void PutIntoDeck(PlayerDoc& player, std::uint32_t number, std::span<const DataSetDeck::DataCard> cards) {
    DeckData& deck = DeckNumber(player, number);
    const std::uint64_t hero = deck.card1;
    // All positions are written before any is checked, so that one request can swap two cards.
    for (const DataSetDeck::DataCard& card : cards)
        if (card.deckIndex < std::size(DeckData::Positions)) deck.*DeckData::Positions[card.deckIndex] = card.cardSlot;

    std::set<std::uint64_t> slots;
    for (const auto position : DeckData::Positions) {
        // Refuses both a hero at a later position and another card at the first. CardInSlot
        // refuses cards he doesn't own.
        if (IsHeroCard(CardInSlot(player, deck.*position)) != (position == &DeckData::card1))
            throw Refusal("a deck needs exactly one hero, at its first position");
        if (!slots.insert(deck.*position).second) throw Refusal("a card is in the deck twice");
    }
    // The chosen skin was for the former hero.
    if (deck.card1 != hero) deck.skin1 = DeckData::NoSkin;
}

}  // namespace Korrund
