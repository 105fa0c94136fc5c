#include "Tovrenn.Runtime/core/MetaCards.h"

#include <algorithm>

#include "Tovrenn.Contract/clientdll.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/TextOf.h"

namespace Korrund {

MetaCardsData MetaCardsData::Of(const DllMetaCardsData& native) {
    MetaCardsData data;
    data.cards.resize(std::min(std::size_t{native.numCards}, std::size(native.cards)));
    for (std::size_t i = 0; i < data.cards.size(); i++) {
        const DllMetaCardData& from = native.cards[i];
        Card& card = data.cards[i];
        card.assetId = TextOf(from.assetId);
        card.staticId = from.staticId;
        card.level = static_cast<int>(from.level);
        card.rarity = static_cast<RarityMode>(from.rarity);
        card.amount = from.amount;
        card.slot = from.slot;
        card.upgradeCardAmount = from.upgradeCardAmount;
        card.upgradeGoldAmount = from.upgradeGoldAmount;
        card.upgradeXpAmount = from.upgradeXpAmount;
        card.cmdPoints = from.cmdPoints;
        card.isNew = from.isNew != 0;
        if (const auto* known = StaticDataManager::GetEntityComponent<GCard>(card.staticId))
            card.type = GetDisplayType(*known);
    }
    return data;
}

void MetaCardsData::AddCard(EntityId id, int amount) {
    Card& card = cards.emplace_back();
    card.staticId = id;
    card.amount = static_cast<std::uint32_t>(amount);
    card.isNew = true;
    const auto* known = StaticDataManager::GetEntityComponent<GCard>(id);
    if (!known) return;
    card.assetId = known->assetId;
    card.rarity = GetRarity(*known);
    card.cmdPoints = static_cast<std::uint32_t>(known->commandPoints);
    card.upgradeCardAmount = static_cast<std::uint32_t>(StaticDataManager::GetCardUpgradeAmount(id, 0));
}

const MetaCard* MetaCardsData::FindCardBySlot(std::uint32_t slot) const {
    return slot < cards.size() ? &cards[slot] : nullptr;
}

const MetaCard* MetaCardsData::FindCardByAssetID(std::string_view assetId) const {
    const auto found = std::ranges::find(cards, assetId, &Card::assetId);
    return found == cards.end() ? nullptr : &*found;
}

const MetaCard* MetaCardsData::FindCardByID(EntityId id) const {
    const auto found = std::ranges::find(cards, id, &Card::staticId);
    return found == cards.end() ? nullptr : &*found;
}

int MetaCardsData::GetHeroCardCount() const {
    return static_cast<int>(std::ranges::count(cards, RarityMode::Legendary, &Card::rarity));
}

int MetaCardsData::GetCardCount() const {
    return static_cast<int>(cards.size()) - GetHeroCardCount();
}

MetaDecksData MetaDecksData::Of(const DllMetaDecksData& native) {
    MetaDecksData data;
    for (std::size_t deck = 0; deck < data.decks.size(); deck++)
        for (std::size_t i = 0; i < data.decks[deck].slots.size(); i++)
            data.decks[deck].slots[i] = native.decks[deck].cardSlots[i];
    data.activeDeck = native.activeDeck;
    return data;
}

}  // namespace Korrund
