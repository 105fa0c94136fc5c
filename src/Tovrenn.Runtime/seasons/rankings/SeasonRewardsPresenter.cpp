/*
 * Lists what the season chest of each division in a league can contain. Each reward of the league
 * becomes one row, in the order of static data: GetSeasonRewardData works out the ranges of gold
 * and cards, and the presenter adds the division's icon and marks the row that the player's medals
 * reach. The chest's name and widget come from the first row.
 */
#include <algorithm>

#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/seasons/leagues/LeagueData.h"
#include "Tovrenn.Runtime/seasons/rankings/PopupSeasonChestInfo.h"
#include "Tovrenn.Runtime/seasons/rankings/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/chests/ChestPresenter.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

// A chest that static data lacks gives an empty row instead of none, so the rows after it keep
// their division numbers.
UIChestData GetSeasonRewardData(EntityId chestId) {
    const auto* found = Data::GetEntityComponent<GCycleChest>(chestId);
    if (!found) return {};
    const GCycleChest& chest = *found;
    // Gold is one of the chest's fixed items. A chest without it shows a range from 0 to 0.
    const auto gold = std::ranges::find(chest.statics, Data::GoldId, &RangeData::Item);
    // The card range adds up drops times cards per drop over the rarities. With 2 normal drops of
    // 10 to 15 cards and 1 rare drop of 3 to 4, it is 2 * 10 + 3 = 23 to 2 * 15 + 4 = 34.
    return {.goldMin = gold == chest.statics.end() ? 0 : gold->min,
            .goldMax = gold == chest.statics.end() ? 0 : gold->max,
            .cardMin = chest.NormalDrops * chest.NormalMin + chest.RareDrops * chest.RareMin +
                       chest.EpicDrops * chest.EpicMin + chest.LegendaryDrops * chest.LegendaryMin +
                       chest.UniqueDrops * chest.UniqueMin,
            .cardMax = chest.NormalDrops * chest.NormalMax + chest.RareDrops * chest.RareMax +
                       chest.EpicDrops * chest.EpicMax + chest.LegendaryDrops * chest.LegendaryMax +
                       chest.UniqueDrops * chest.UniqueMax,
            .rareCard = chest.RareDrops,
            .epicCard = chest.EpicDrops,
            .legendaryCard = chest.UniqueDrops,
            .assetId = chest.assetId};
}

class SeasonRewardsPresenter : public PopupPresenter<PopupSeasonChestInfo> {
public:
    SeasonRewardsPresenter(const ScreenContext& context, EntityId seasonId, int playerSeasonMedals)
        : PopupPresenter(context), seasonId_(seasonId), playerSeasonMedals_(playerSeasonMedals) {
        AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>(
            "leagues", [this](std::shared_ptr<const AssetMap> map) { leaguesMap_ = std::move(map); }));
    }

protected:
    void OnViewOpened() override {
        untilClosed += view->btnInfo->onClick.Connect(ShowChances);
        const auto* league = Data::GetEntityComponent<GMatchSeasonLeague>(seasonId_);
        // For an unknown league the popup stays open, but gets no rows.
        if (!league) return;
        std::vector<UIChestData> divisions;
        for (const GMatchSeasonReward& reward : league->gMatchSeasonRewards) {
            // The reference is valid only until the vector grows again, which happens in the next
            // pass at the earliest.
            UIChestData& row = divisions.emplace_back(GetSeasonRewardData(reward.item));
            // Taken after the row was added, so the first reward belongs to division 1.
            const int division = static_cast<int>(divisions.size());
            row.divisionIcon = LeagueEmblem::Of(leaguesMap_.get(), seasonId_, division).icon;
            // Since the rows count from 1, medals that reach division 0 mark no row.
            row.active = division == league->GetDivisionForMedals(playerSeasonMedals_);
        }
        view->SetDivisionsRewards(divisions);
        // front() below needs at least one row.
        if (divisions.empty()) return;
        view->SetChestLocId(divisions.front().assetId + "_name");
        view->SetChestWidgetId(divisions.front().assetId);
    }

private:
    const EntityId seasonId_;
    const int playerSeasonMedals_;
    std::shared_ptr<const AssetMap> leaguesMap_;
};

}  // namespace

void ShowSeasonRewards(PopupSlot& slot, const ScreenContext& context, EntityId leagueId, int playerMedals) {
    slot.Show(std::make_shared<SeasonRewardsPresenter>(context, leagueId, playerMedals));
}

}  // namespace Korrund
