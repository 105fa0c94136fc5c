/*
 * Answers the card, deck and mastery queries of the tutorial straight from the player document and
 * applies changes to that same document. Queries translate the stored cards and decks into the
 * Meta types of the interface, adding costs and looks from the static data. Decks refer to a card
 * by its slot, which is used as an index into the document's cards, while the card methods look
 * cards up by entity id. Where a change sends a notice, the document is already written, so a
 * listener that queries again reads the new state.
 */
#include "Tovrenn.Runtime/tutorial/session/LocalCards.h"

#include <algorithm>

#include "Tovrenn.Runtime/tutorial/session/LocalPlayer.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

// The costs are looked up with the current level, so they are those of the next upgrade. An entity
// without a GCard component still gets its level, amount and costs, but assetId, cmdPoints, rarity
// and type keep their defaults.
MetaCard Describe(const CardData& held) {
    MetaCard card;
    card.staticId = held.entity;
    card.level = static_cast<int>(held.level);
    card.amount = held.amount;
    card.slot = held.slot;
    card.isNew = held.isNew;
    card.upgradeCardAmount = static_cast<std::uint32_t>(Data::GetCardUpgradeAmount(held.entity, card.level));
    card.upgradeGoldAmount = static_cast<std::uint32_t>(Data::GetCardUpgradeGoldAmount(held.entity, card.level));
    card.upgradeXpAmount = static_cast<std::uint32_t>(Data::GetCardUpgradeXpAmount(held.entity, card.level));
    if (const auto* known = Data::GetEntityComponent<GCard>(held.entity)) {
        card.assetId = known->assetId;
        card.cmdPoints = static_cast<std::uint32_t>(known->commandPoints);
        card.rarity = GetRarity(*known);
        card.type = GetDisplayType(*known);
    }
    return card;
}

}  // namespace

// --- cards

CardData* LocalCards::FindCard(std::uint64_t id) const {
    // The pointer leads into the document, so a write through it changes the stored card. The
    // method can be const because document_ is a reference.
    const auto found = std::ranges::find(document_.cards, id, &CardData::entity);
    return found == document_.cards.end() ? nullptr : &*found;
}

std::optional<MetaCard> LocalCards::GetCardData(std::uint64_t id) {
    const CardData* card = FindCard(id);
    return card ? std::optional(Describe(*card)) : std::nullopt;
}

// Updates the vector in place, because callers may use its cards until the next frame.
const MetaCardsData* LocalCards::GetCardsData() {
    cards_.cards.resize(document_.cards.size());
    std::ranges::transform(document_.cards, cards_.cards.begin(), Describe);
    return &cards_;
}

// Takes the costs from Describe before the level rises, so a level 3 card pays what the static
// data asks at level 3. Exactly enough copies or gold is accepted: with 50 gold and a price of 50,
// the upgrade leaves 0. A refusal changes nothing and sends no notice.
bool LocalCards::UpgradeCard(std::uint64_t id) {
    CardData* held = FindCard(id);
    if (!held) return false;
    const MetaCard card = Describe(*held);
    const auto price = static_cast<int>(card.upgradeGoldAmount);
    if (card.amount < card.upgradeCardAmount || document_.gold < price) return false;
    document_.gold -= price;
    document_.xp += static_cast<int>(card.upgradeXpAmount);
    held->level++;
    // Must follow the increment, because the notice carries the whole card as JSON, level
    // included. The player's notice comes next, since gold and xp have changed too.
    TellOf(*held);
    player_.onPlayerChanged();
    return true;
}

void LocalCards::MarkCardAsOld(std::uint64_t id) {
    CardData* card = FindCard(id);
    if (!card) return;
    card->isNew = false;
    TellOf(*card);
}

// The path ends in the slot, not the entity id: a card in slot 4 is announced as
// "/game/player/cards/4".
void LocalCards::TellOf(const CardData& card) {
    onCardChanged_("/game/player/cards/" + std::to_string(card.slot), ToJson(card));
}

Subscription LocalCards::ListenCardChanges(
    std::function<void(const std::string& path, const std::string& value)> callback) {
    return onCardChanged_.Connect(std::move(callback));
}

// --- decks

const MetaDecksData* LocalCards::GetDeckData() {
    for (std::size_t number = 0; number < decks_.decks.size(); number++)
        std::ranges::transform(DeckData::Positions, decks_.decks[number].slots.begin(), [&](auto position) {
            // Positions holds pointers to the members of DeckData, so the order of that array
            // decides which index of slots each member gets.
            return static_cast<std::uint32_t>(document_.decks.at(number).*position);
        });
    decks_.activeDeck = static_cast<std::uint32_t>(document_.deck);
    return &decks_;
}

std::vector<MetaCard> LocalCards::GetActiveDeck() {
    std::vector<MetaCard> deck;
    for (const std::uint32_t slot : GetDeckData()->Active().slots)
        if (slot < document_.cards.size()) deck.push_back(Describe(document_.cards[slot]));
    return deck;
}

bool LocalCards::IsCardInActiveDeck(std::uint64_t id) {
    return std::ranges::count(GetActiveDeck(), id, &MetaCard::staticId) > 0;
}

// deckSlot selects the deck and deckIndex the position inside it. A card that is already anywhere
// in that deck is refused, so this method can't put it there twice. An accepted card replaces
// whatever the position held.
bool LocalCards::AddCardToDeck(std::uint32_t cardSlot, std::uint32_t deckSlot, std::uint32_t deckIndex) {
    if (deckSlot >= document_.decks.size() || deckIndex >= std::size(DeckData::Positions)) return false;
    DeckData& deck = document_.decks[deckSlot];
    if (std::ranges::any_of(DeckData::Positions, [&](auto position) { return deck.*position == cardSlot; }))
        return false;
    deck.*DeckData::Positions[deckIndex] = cardSlot;
    return true;
}

void LocalCards::FillUpDecksWithCard(std::uint32_t cardSlot) {
    for (DeckData& deck : document_.decks) {
        // Values from NoCard upwards count as empty. A deck without such a position gives the end
        // pointer and stays as it is.
        const auto* empty = std::ranges::find_if(
            DeckData::Positions, [&](auto position) { return deck.*position >= MetaDecksData::NoCard; });
        // empty points to an element of Positions, so it is dereferenced once to get the member
        // pointer, which .* then applies to the deck.
        if (empty != std::end(DeckData::Positions)) deck.** empty = cardSlot;
    }
}

bool LocalCards::SetActiveDeck(std::uint32_t deckIndex) {
    if (deckIndex >= document_.decks.size()) return false;
    document_.deck = static_cast<std::int32_t>(deckIndex);
    onDeckChanged();
    return true;
}

Subscription LocalCards::ListenDeckChanges(std::function<void()> callback) {
    return onDeckChanged.Connect(std::move(callback));
}

// --- mastery

std::optional<HeroMasteryData> LocalCards::GetMasteryForCard(std::uint64_t cardId) {
    return document_.mastery->GetHeroMasteryData(cardId);
}

ICardManager::MasteryProgress LocalCards::GetMasteryProgressForCard(std::uint64_t cardId) {
    const HeroMasteryData mastery = *GetMasteryForCard(cardId);
    // The last value belongs to the next level: at mastery level 2 it is the XP required for level
    // 3.
    return {mastery.lvl, mastery.xp, Data::GetRequieredXpForMasterLevel(mastery.lvl + 1)};
}

}  // namespace Korrund
