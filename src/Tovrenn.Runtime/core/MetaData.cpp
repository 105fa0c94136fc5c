#include "Tovrenn.Runtime/core/MetaData.h"

#include <algorithm>

#include "Tovrenn.Contract/ClanRecords.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/clientdll.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/TextOf.h"

namespace Korrund {

RECORD(MetaPlayerData)
RECORD(MetaReward)
RECORD(MetaRewardsData)
RECORD(TopQuestData::Quest)
RECORD(TopQuestData)

MetaPlayerData MetaPlayerData::Of(const DllMetaPlayerData& native) {
    ProfilData profile;
    JsonDoc::DeserializeDocPathInObject("/game/player/profile", profile);
    MetaPlayerData player;
    player.avatar = profile.avatar;
    player.web3avatar = profile.web3avatar;
    player.country = profile.country;
    player.loginId = TextOf(native.loginId);
    player.playerId = TextOf(native.playerId);
    player.name = TextOf(native.name);
    player.owner = native.owner;
    player.level = native.level;
    player.xp = native.xp;
    player.gold = native.gold;
    player.gems = native.gems;
    player.medals = native.medals;
    player.maxmedals = native.maxmedals;
    player.stars = native.stars;
    player.prevLevelXp = native.prevLevelXp;
    player.nextLevelXp = native.nextLevelXp;
    player.initId = native.initId;
    player.leagueId = native.leagueId;
    player.towerId = native.towerId;
    player.isViolent = native.isViolent != 0;
    return player;
}

std::string MetaPlayerData::Avatar() const {
    return AvatarOf(web3avatar, avatar);
}

Time MetaReward::Eta() const {
    return Time{static_cast<std::int64_t>(creationDate)}.AddSeconds(consumeCooldown);
}

double MetaReward::SecondsLeft() const {
    return static_cast<double>(Eta().milliseconds - PluginManager::ServerTime().milliseconds) / 1000;
}

bool MetaReward::IsUnlocking() const {
    return !isLocked && Eta() > PluginManager::ServerTime();
}

MetaRewardsData MetaRewardsData::Of(const DllMetaRewardsData& native) {
    MetaRewardsData data;
    for (std::size_t slot = 0; slot < data.rewards.size(); slot++) {
        const DllMetaRewardData& from = native.rewards[slot];
        Reward& reward = data.rewards[slot];
        reward.assetId = TextOf(from.assetId);
        reward.staticId = from.staticId;
        reward.creationDate = from.creationDate;
        reward.consumeCooldown = from.consumeCooldown;
        reward.isLocked = from.isLocked != 0;
        reward.isPremium = from.isPremium != 0;
        if (const auto* chest = StaticDataManager::GetEntityComponent<GItem>(reward.staticId))
            reward.consumeGems = chest->consumeGems;
    }
    return data;
}

bool MetaRewardsData::IsASlotUnlocking() const {
    return std::ranges::any_of(ChestSlots(), &Reward::IsUnlocking);
}

}  // namespace Korrund
