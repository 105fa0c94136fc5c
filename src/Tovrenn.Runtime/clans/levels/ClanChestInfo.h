#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

struct Mail;

// One level of the clan's chest. Levels count from 0.
struct ClanChestInfo {
    int level = 0, requieredClanLevel = 0;
    int skull = 0, clanXp = 0;
    int totalCardsMin = 0, totalCardsMax = 0;  // without legendary cards
    int rareDrawCount = 0, epicDrawCount = 0;
    int goldAmountMin = 0, goldAmountMax = 0, heroCoinsCount = 0;
};
std::vector<ClanChestInfo> ClanChestsIn(EntityId leagueId);

// The contents of a mail "ClanSupply".
struct ClanChestReward {
    int skulls = 0, level = 0, clanXp = 0;
    std::string chestAssetId;

    static std::optional<ClanChestReward> Of(const Mail& mail);  // empty for an incomplete mail or an unknown chest
};

}  // namespace Korrund
