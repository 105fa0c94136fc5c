#include "Tovrenn.Runtime/core/MetaData.h"

#include "Tovrenn.Contract/PlayerDoc.h"

namespace Korrund {

RECORD(MetaPlayerData)
RECORD(MetaRewardsData::Reward)
RECORD(MetaRewardsData)
RECORD(TopQuestData::Quest)
RECORD(TopQuestData)

MetaPlayerData MetaPlayerData::Of(const PlayerDoc& document) {
    const auto number = [](auto value) { return static_cast<std::uint32_t>(value); };
    MetaPlayerData player;
    player.playerId = document.dbid;
    player.name = document.name;
    if (document.profile) {
        player.avatar = document.profile->avatar;
        player.web3avatar = document.profile->web3avatar;
        player.country = document.profile->country;
    }
    player.level = number(document.level);
    player.xp = number(document.xp);
    player.gold = number(document.gold);
    player.gems = number(document.gems);
    player.heroTokens = number(document.herotoken);
    player.medals = number(document.medals);
    player.maxmedals = number(document.maxmedals);
    player.initId = number(document.initId);
    player.leagueId = number(document.leagueid);
    return player;
}

}  // namespace Korrund
