#pragma once

#include <string>

#include "Tovrenn.Contract/requests/Web3Services.h"
#include "base/Enum.h"

namespace Korrund {

ENUM(EChestRarity, COMMON, RARE, EPIC, QUILLON, LEGENDARY)
ENUM(MineBotRarity, SPECIAL, COMMON, RARE, EPIC, LEGENDARY)

// How a crate or a mining bot of a wallet is shown.
struct TokenLook {
    std::string rarityId;  // a row of the table "enum"; empty for a rarity that the game doesn't know
    std::string assetId;   // of its picture; empty where there is none

    static TokenLook OfCrate(const Token& crate);
    static TokenLook OfMineBot(const Token& bot);
};

}  // namespace Korrund
