/*
 * Turns static data and mails into plain values for the screens about the clan's chest.
 * ClanChestsIn describes the contents of each chest level for a league, while ClanChestReward::Of
 * reads from a mail which level was reached. Both first map the base chest to the variant for a
 * league, because the supply entries name only base chests.
 */
#include "Tovrenn.Runtime/clans/levels/ClanChestInfo.h"

#include "Tovrenn.Runtime/core/MailBody.h"
#include "Tovrenn.StaticData/Clans.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

std::vector<ClanChestInfo> ClanChestsIn(EntityId leagueId) {
    std::vector<ClanChestInfo> chests;
    int level = -1;
    for (const GClanSupply& supply : StaticDataManager::GetClanBaseChestsIds()) {
        // Counts before the check below, so a skipped chest still uses up its number: if the
        // second of three is unknown, the result has levels 0 and 2.
        level++;
        const auto* chest = StaticDataManager::GetEntityComponent<GCycleChest>(
            StaticDataManager::GetChestForLeague(supply.chest, leagueId));
        if (!chest) continue;
        // Each rarity adds its draws times the cards per draw: 2 normal draws of 10 and 1 rare
        // draw of 3 make 23.
        const auto cards = [chest](int normal, int rare, int epic, int unique) {
            return chest->NormalDrops * normal + chest->RareDrops * rare + chest->EpicDrops * epic +
                   chest->UniqueDrops * unique;
        };
        ClanChestInfo info{.level = level,
                           .requieredClanLevel = StaticDataManager::GetRequieredClanLevelForSupply(level),
                           .skull = supply.requiredDogtags,
                           .clanXp = supply.clanXpReward,
                           .totalCardsMin = cards(chest->NormalMin, chest->RareMin, chest->EpicMin, chest->UniqueMin),
                           .totalCardsMax = cards(chest->NormalMax, chest->RareMax, chest->EpicMax, chest->UniqueMax),
                           .rareDrawCount = chest->RareDrops,
                           .epicDrawCount = chest->EpicDrops};
        // Gold and hero tokens come from the fixed contents. Gold keeps its range, while tokens
        // use only the lower bound. What the chest lacks stays 0.
        for (const RangeData& range : chest->statics) {
            if (range.Item == StaticDataManager::GoldId) info.goldAmountMin = range.min, info.goldAmountMax = range.max;
            if (range.Item == StaticDataManager::HTokenId) info.heroCoinsCount = range.min;
        }
        chests.push_back(info);
    }
    return chests;
}

struct ClanRewardMailBody {
    // -1 marks a field that the mail didn't contain, since 0 is a valid number of dogtags or
    // medals.
    std::int32_t dogtags = -1;
    EntityId reward = 0;
    std::int32_t medals = -1;
    FIELDS(ClanRewardMailBody, dogtags, reward, medals)
};
RECORD(ClanRewardMailBody);

std::optional<ClanChestReward> ClanChestReward::Of(const Mail& mail) {
    const auto body = BodyOf<ClanRewardMailBody>(mail);
    const auto [level, supply] = StaticDataManager::GetClanChestByRewardId(body.reward);
    // Must come before `supply` is used, because a negative level means that no chest belongs to
    // the reward.
    if (body.dogtags < 0 || body.medals < 0 || level < 0) return {};
    // The league follows from the medals in the mail, not from the player's present ones. If that
    // chest has no item data, the reward is still returned, with an empty asset id.
    const auto* chest = StaticDataManager::GetEntityComponent<GItem>(
        StaticDataManager::GetChestForLeague(body.reward, StaticDataManager::GetLeagueForMedals(body.medals)));
    return ClanChestReward{body.dogtags, level, supply->clanXpReward, chest ? chest->assetId : ""};
}

}  // namespace Korrund
