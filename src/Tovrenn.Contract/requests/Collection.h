/*
 * Declares the calls that change a player's decks, skins, emotes and mastery. Small structs with
 * zero or false defaults form the bodies, and the descriptors in Requests bind them to names and
 * terms. Changes to a deck's cards and the marking of old cards are notices without an answer
 * type; the others are Rpc calls.
 */
#pragma once

#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Contract/Rpc.h"

namespace Korrund {

struct EditHeroSkinBody {
    std::uint32_t id = 0;        // the skin
    std::uint32_t deckSlot = 0;  // the number of the deck
    FIELDS(EditHeroSkinBody, id, deckSlot)
};

struct DataSetDeck {
    struct DataCard {
        std::uint32_t cardSlot = 0;
        std::uint32_t deckIndex = 0;  // the position in the deck; the hero has 0
        FIELDS(DataCard, cardSlot, deckIndex)
    };
    std::uint32_t deckSlot = 0;  // the number of the deck
    // Entries carry their own position, so {cardSlot 12, deckIndex 0} puts the card of slot 12 in
    // the hero's place.
    std::vector<DataCard> cards;
    FIELDS(DataSetDeck, deckSlot, cards)
};

struct EditTowerSkinBody {
    // The largest 32-bit value, 4294967295. It differs from the default id of 0, so a caller has
    // to assign it explicitly.
    static constexpr std::uint32_t Standard = 0xFFFFFFFF;
    std::uint32_t id = 0;
    FIELDS(EditTowerSkinBody, id)
};

struct IncMasteryLevelBody {
    EntityId id = 0;        // the hero's card
    bool purchase = false;  // pays gems for the missing experience
    FIELDS(IncMasteryLevelBody, id, purchase)
};

struct MarkCardAsOldBody {
    std::uint32_t slot = 0;
    FIELDS(MarkCardAsOldBody, slot)
};

namespace Requests {

inline constexpr Rpc<std::vector<EntityId>> EditEmoteDeck{
    {.name = "EditEmoteDeck", .success = "Success", .allowMultiple = true, .isQuiet = true, .blanks = {.first = " "}}};
// allowMultiple lets the player pick another skin before a slow line has carried the first choice.
inline constexpr Rpc<EditHeroSkinBody> EditHeroSkin{
    {.name = "EditHeroSkin", .success = "Success", .anyCase = true, .allowMultiple = true}};
inline constexpr Rpc<EditTowerSkinBody> EditTowerSkin{
    {.name = "EditTowerSkin", .success = "Success", .blanks = {.first = " ", .afterColon = ""}}};
inline constexpr Rpc<IncMasteryLevelBody, RewardRPCResult> IncMasteryLevel{
    {.name = "IncMasteryLevel", .success = "true", .isAwaited = true}};

inline constexpr RpcNotice<DataSetDeck> AddCardsToDeck{.name = "AddCardsToDeck", .blanks = CompactJson};
inline constexpr RpcNotice<MarkCardAsOldBody> MarkCardAsOld{
    .name = "MarkCardAsOld", .isQuiet = true, .blanks = {.first = " "}};

}  // namespace Requests
}  // namespace Korrund
