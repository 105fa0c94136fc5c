#pragma once

#include <string>

#include "Tovrenn.Contract/requests/Web3Services.h"
#include "base/Enum.h"

namespace Korrund {

ENUM(EChestRarity, COMMON, RARE, EPIC, QUILLON, LEGENDARY)
ENUM(MineBotRarity, SPECIAL, COMMON, RARE, EPIC, LEGENDARY)

// The text and the picture for a crate or a mining bot of a wallet.
struct TokenLook {
    std::string rarityId;  // id in the table "enum"; empty for an unknown rarity
    std::string assetId;   // asset id of the picture; empty when there is none

    static TokenLook OfCrate(const Token& crate);
    static TokenLook OfMineBot(const Token& bot);
};

}  // namespace Korrund
