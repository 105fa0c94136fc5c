#pragma once

#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Contract/Rpc.h"

namespace Korrund {

struct EditHeroSkinBody {
    std::uint32_t id = 0;        // the skin
    std::uint32_t deckSlot = 0;  // the number of the deck
    FIELDS(EditHeroSkinBody, id, deckSlot)
};

struct IncMasteryLevelBody {
    EntityId id = 0;        // the hero's card
    bool purchase = false;  // gems make up for the missing experience
    FIELDS(IncMasteryLevelBody, id, purchase)
};

struct MarkCardAsOldBody {
    std::uint32_t slot = 0;
    FIELDS(MarkCardAsOldBody, slot)
};

namespace Requests {

inline constexpr Rpc<std::vector<EntityId>> EditEmoteDeck{
    {.name = "EditEmoteDeck", .success = "Success", .blanks = {.first = " "}}};
inline constexpr Rpc<EditHeroSkinBody> EditHeroSkin{
    {.name = "EditHeroSkin", .success = "Success", .anyCase = true, .allowMultiple = true}};
inline constexpr Rpc<IncMasteryLevelBody, RewardRPCResult> IncMasteryLevel{
    {.name = "IncMasteryLevel", .success = "true"}};

inline constexpr RpcNotice<MarkCardAsOldBody> MarkCardAsOld{.name = "MarkCardAsOld", .blanks = {.first = " "}};

}  // namespace Requests
}  // namespace Korrund
