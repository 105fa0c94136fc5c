/*
 * Derives what the clan tab displays from the clan's records, the static data and a time that the
 * caller passes in, without keeping state between calls. ChestStateOf and ChestHintFor test the
 * same conditions, so a change to who may open the chest has to be made in both.
 */
#include "Tovrenn.Runtime/community/clan/ClanStanding.h"

#include <algorithm>
#include <limits>

#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// Dereferences `supply`, so the caller must have checked it. A chest that starts in the very
// second in which he joined still counts for him.
bool StartedBeforeHeJoined(const ClanProfilData& clan, const ClanMemberData& player) {
    return clan.supply->GetStartTime() < Time::FromSeconds(player.created.epoch_time);
}

}  // namespace

const ClanData* JoinedClan(const ClanStatusData* status) {
    // A link without an id, data or members counts as no clan yet. The result points into `status`
    // and lives no longer than its data.
    const bool isJoined = status && status->state == EnumName(EClanLinkState::Linked) && !status->id.empty() &&
                          status->data && !status->data->members.empty();
    return isJoined ? &*status->data : nullptr;
}

ClanChestState ChestStateOf(const ClanProfilData& clan, const ClanMemberData& player, Time now) {
    using enum EClanChestStatus;
    const Time start = clan.supply->GetStartTime();
    // The waiting time comes first: a new member sees the chest as locked even while it is running
    // for the others.
    if (now < ChestUnlockedAt(player)) return {.status = locked, .until = ChestUnlockedAt(player)};
    if (!clan.IsChestRunning(now)) return {.status = inactive, .until = start};
    const int level = clan.GetClanChestLevel(), maxLevel = clan.GetClanChestMaxLevel();
    // Levels count from 0 here and from 1 in the result. With maxLevel 9, level 9 is shown as 10
    // of 10, and its skullMax is the largest int because no further level follows.
    const auto skullsFor = [maxLevel](int one) {
        return StaticDataManager::GetClanChestRequieredSkulls(std::min(one, maxLevel));
    };
    return {.status = active,
            .until = start.AddSeconds(StaticDataManager::GetClanChestDuration()),
            .isEligible = clan.GetContribution(player.id, now) >= clan.GetSkullsForShare() &&
                          !StartedBeforeHeJoined(clan, player),
            .level = level + 1,
            .maxLevel = maxLevel + 1,
            .skulls = clan.GetTotalSkulls(),
            .skullMin = skullsFor(level),
            .skullMax = level == maxLevel ? std::numeric_limits<int>::max() : skullsFor(level + 1)};
}

std::optional<ClanChestHint> ChestHintFor(const ClanProfilData& clan, const ClanMemberData& player, Time now) {
    // The first reason that applies wins, so a player who is still locked isn't told about his
    // contribution.
    if (now < ChestUnlockedAt(player)) return ClanChestHint{"community_supply_locked"};
    if (StartedBeforeHeJoined(clan, player)) return ClanChestHint{"community_supply_started_before_join"};
    const int least = clan.GetSkullsForShare();
    if (clan.GetContribution(player.id, now) >= least) return {};
    return ClanChestHint{"community_supply_no_contribution", {least}};
}

ClanTotals TotalsOf(const ClanData& clan, const ClanMemberData& player, int playerMedals) {
    ClanTotals totals;
    for (const ClanMemberData& member : clan.members) {
        if (member.State() != EClanMemberState::Valid) {
            totals.pending++;
            continue;
        }
        totals.total++;
        totals.online += member.online;
        // Applicants were skipped above, so their medals don't count.
        totals.medals += member.id == player.id ? playerMedals : member.medals;
    }
    if (!IsClanAdmin(player) || player.State() != EClanMemberState::Valid) totals.pending = 0;
    return totals;
}

bool IsClanAdmin(const ClanMemberData& member) {
    return member.Type() == EClanMemberType::Owner || member.Type() == EClanMemberType::Admin;
}

}  // namespace Korrund
