/*
 * Turns the prize table of a league or tournament type into bands of ranks that share a prize, and
 * shows them in a popup. The Show functions look up the static data and open nothing if there is
 * none. The bands go through the presenter to the view in Setup, where each row writes one of them
 * as text. Ranks count from 0 up to that point and from 1 in the text.
 */
#include "Tovrenn.Runtime/seasons/rankings/PrizeTable.h"

#include <algorithm>

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/seasons/rankings/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// A row names only the last rank of its band, and the band starts one past the end of the previous
// one. Ranks 0, 2 and 9 give the bands 0-0, 1-2 and 3-9, so the rows must be in ascending order.
// The prize of the last rank stands for the whole band.
std::vector<PrizeBand> BandsOf(std::span<const PricePoolRank> rows, const auto& prizeOfRank) {
    std::vector<PrizeBand> bands;
    for (const PricePoolRank& row : rows)
        bands.push_back({bands.empty() ? 0 : bands.back().maxRank + 1, row.Rank, prizeOfRank(row.Rank)});
    return bands;
}

std::string AmountText(int amount) {
    return amount < 1 ? "-" : std::to_string(amount);
}

class LeaderboardRewardsPresenter : public PopupPresenter<PopupLeaderboardRewards> {
public:
    LeaderboardRewardsPresenter(const ScreenContext& context, std::vector<PrizeBand> bands, bool hasPremiumPrizes)
        : PopupPresenter(context), bands_(std::move(bands)), hasPremiumPrizes_(hasPremiumPrizes) {}

protected:
    void Setup() override {
        view->SetRewards(bands_);
        view->passHint->SetActive(hasPremiumPrizes_);
    }

private:
    // Owned here, since SetRewards takes only a span.
    const std::vector<PrizeBand> bands_;
    const bool hasPremiumPrizes_;
};

}  // namespace

std::vector<PrizeBand> PrizeBandsOf(const GMatchSeasonLeague& league) {
    return BandsOf(league.pricePoolRanks, [&](int rank) { return PrizeOf(league, rank); });
}

std::vector<PrizeBand> PrizeBandsOf(const GTournaments& prizes) {
    return BandsOf(prizes.pricePoolRanks, [&](int rank) { return PrizeOf(prizes, rank, true); });
}

void LeaderboardRewardWidget::SetData(const PrizeBand& band) {
    // The band 3-9 reads "4 - 10", and the single rank 0 reads "1".
    const std::string first = std::to_string(band.minRank + 1);
    rank->SetText(band.maxRank > band.minRank ? first + " - " + std::to_string(band.maxRank + 1) : first);
    gold->SetText(AmountText(band.prize.gold));
    gems->SetText(AmountText(band.prize.gems));
    quilloncoins->SetText(AmountText(band.prize.quilloncoins));
    // The state is the first rank as text, counted from 1, so the band 3-9 selects "4".
    rankSelector->SetState(first);
}

void PopupLeaderboardRewards::SetRewards(std::span<const PrizeBand> bands) {
    rewards.Show(bands, [](LeaderboardRewardWidget& row, const PrizeBand& band) { row.SetData(band); });
}

void ShowSeasonPrizes(PopupSlot& slot, const ScreenContext& context, EntityId leagueId) {
    if (const auto* league = StaticDataManager::GetEntityComponent<GMatchSeasonLeague>(leagueId))
        slot.Show(std::make_shared<LeaderboardRewardsPresenter>(context, PrizeBandsOf(*league), false));
}

void ShowTournamentPrizes(PopupSlot& slot, const ScreenContext& context, ETournamentType type) {
    const GTournaments* prizes = TournamentPrizes(type);
    if (!prizes) return;
    // One premium item is enough to show the hint, and an empty item list gives false.
    const bool hasPremiumPrizes = std::ranges::any_of(prizes->pricePoolItems, &PricePoolItem::premium);
    slot.Show(std::make_shared<LeaderboardRewardsPresenter>(context, PrizeBandsOf(*prizes), hasPremiumPrizes));
}

PART(LeaderboardRewardWidget);
VIEW(PopupLeaderboardRewards);
FAKE_PRESENTER(PopupLeaderboardRewards, [](PopupLeaderboardRewards& view) {
    // The last band contains an amount of 0, which AmountText shows as a dash.
    const PrizeBand bands[] = {
        {0, 0, {12000, 300, 400}}, {1, 2, {7200, 180, 240}}, {3, 9, {3600, 90, 120}}, {10, 99, {600, 15, 0}}};
    view.SetRewards(bands);
})

}  // namespace Korrund
