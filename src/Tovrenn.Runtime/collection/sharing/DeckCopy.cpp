#include "Tovrenn.Runtime/collection/sharing/DeckCopy.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Contract/requests/Collection.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Runtime/collection/sharing/DeckTooltipPresenter.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"
#include "base/ReadNumber.h"

namespace Korrund {

namespace {

bool IsComplete(const auto& cards, const auto& isThere) {
    return cards.size() >= MetaDecksData::Deck().slots.size() &&
           std::ranges::all_of(cards, [&](auto card) { return isThere(card) && std::ranges::count(cards, card) == 1; });
}

// "Frog · Eel · Stork +2"
std::string NamesOf(std::span<const EntityId> cards) {
    constexpr std::size_t mostNames = 3;
    std::string names;
    for (const EntityId id : cards.first(std::min(cards.size(), mostNames)))
        names += (names.empty() ? "" : " · ") + Localisation::GetLocaleText("item", GetRewardAssetId(id) + "_name");
    return cards.size() <= mostNames ? names : names + " +" + std::to_string(cards.size() - mostNames);
}

}  // namespace

bool IsDeckValidForSharing(std::span<const std::uint32_t> slots) {
    return IsComplete(slots, [](std::uint32_t slot) { return slot != MetaDecksData::NoCard; });
}

void OfferDeckCopy(PopupSlot& slot, const ScreenContext& context, std::vector<EntityId> deck, Vec2 position) {
    ICardManager& cards = *context.Session().cardManager();
    if (!IsComplete(deck, IsSet))
        return FloatingAlert::ShowError(Localisation::GetLocaleText("gui", "lobby_deck_invalid"));
    std::vector<EntityId> missing = deck;
    std::erase_if(missing, [&](EntityId id) { return cards.GetCardData(id).has_value(); });
    if (!missing.empty())
        return FloatingAlert::ShowError(
            Format(Localisation::GetLocaleText("gui", "playerprofil_notallcard"), NamesOf(missing)));
    slot.Show(std::make_shared<DeckTooltipPresenter>(context.Views(), false, position),
              [&cards, deck = std::move(deck)](DeckTooltipPresenter& asked) {
                  if (asked.SelectedDeck >= 0) CopyDeckToDeckSlot(cards, deck, asked.SelectedDeck);
              });
}

bool CopyDeckToDeckSlot(ICardManager& cards, std::span<const EntityId> deck, int deckNumber) {
    DataSetDeck body;
    body.deckSlot = static_cast<std::uint32_t>(deckNumber);
    for (const EntityId id : deck) {
        const std::optional<MetaCard> owned = cards.GetCardData(id);
        if (!owned) return false;
        body.cards.push_back({.cardSlot = owned->slot, .deckIndex = static_cast<std::uint32_t>(body.cards.size())});
    }
    if (!Send(Requests::AddCardsToDeck, body)) return false;
    FloatingAlert::ShowValidation(Format(Localisation::GetLocaleText("gui", "playerprofil_deckcopy"), deckNumber + 1));
    return true;
}

std::string DeckText(std::span<const EntityId> deck) {
    std::string text;
    for (const EntityId id : deck) text += (text.empty() ? "" : ";") + std::to_string(id);
    return text;
}

std::optional<std::vector<EntityId>> ReadDeckText(std::string_view text) {
    constexpr std::size_t deckSize = 9;
    std::vector<EntityId> deck;
    for (std::size_t from = 0; from <= text.size();) {
        const std::string_view entry = text.substr(from, text.find(';', from) - from);
        from += entry.size() + 1;
        const EntityId id = ReadNumber<EntityId>(entry).value_or(NoEntity);
        const GCard* card = StaticDataManager::GetEntityComponent<GCard>(id);
        if (!card || std::ranges::count(deck, id)) return std::nullopt;
        if ((static_cast<RarityMode>(card->rarity) == RarityMode::Legendary) != deck.empty()) return std::nullopt;
        deck.push_back(id);
    }
    if (deck.size() < deckSize) return std::nullopt;
    return deck;
}

}  // namespace Korrund
