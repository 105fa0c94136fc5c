#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "Tovrenn.StaticData/Enums.h"
#include "Tovrenn.StaticData/ShopPrice.h"

// The player's cards and decks in the form that the screens use.

struct DllMetaCardsData;
struct DllMetaDecksData;

namespace Korrund {

struct CardData;
using CardUpdate = CardData;  // the value that ICardManager::ListenCardChanges passes, as JSON

struct MetaCard {
    std::string assetId;
    EntityId staticId = 0;
    int level = 0;  // from 0
    RarityMode rarity = RarityMode::Common;
    CardType type = CardType::GroundUnit;
    std::uint32_t amount = 0;  // number of copies that the player owns
    std::uint32_t slot = 0;
    std::uint32_t upgradeCardAmount = 0, upgradeGoldAmount = 0, upgradeXpAmount = 0;  // 0 at the last level
    std::uint32_t cmdPoints = 0;                                                      // energy cost
    bool isNew = false;

    // Set only for cards that a screen creates itself.
    bool locked = false, preventInteraction = false;
    int leagueIndex = 0;
    EntityId offerId = 0;
    ShopPrice price;
};

struct MetaCardsData {
    using Card = MetaCard;
    std::vector<Card> cards;  // indexed by slot

    static MetaCardsData Of(const DllMetaCardsData& native);

    // Adds a card that was just won, so that it can be shown before the servers confirm it. It has no slot yet.
    void AddCard(EntityId id, int amount);

    // Null when there is none.
    const Card* FindCardBySlot(std::uint32_t slot) const;
    const Card* FindCardByAssetID(std::string_view assetId) const;
    const Card* FindCardByID(EntityId id) const;

    int GetHeroCardCount() const;
    int GetCardCount() const;  // without the heroes
};

struct MetaDecksData {
    static constexpr std::uint32_t NoCard = 0xFFFFFFFF;
    struct Deck {
        std::array<std::uint32_t, 9> slots{};  // slots of the deck's cards, the hero first
    };
    std::array<Deck, 5> decks;
    std::uint32_t activeDeck = 0;

    static MetaDecksData Of(const DllMetaDecksData& native);
    const Deck& Active() const { return decks.at(activeDeck); }
};

}  // namespace Korrund
