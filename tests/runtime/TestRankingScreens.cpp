/*
 * Checks the regional leaderboard, its medal bar, the clan hall of fame and the division of a
 * prize pool. The screen tests put a presenter or popup in the slot, wait until it is open, then
 * feed its widgets directly with sample values. Since scrolling, fading and counting take frames,
 * a test lets time pass between a change and its check. The prize table is plain arithmetic and
 * needs no lobby.
 */
#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Engine/Layout/ScrollArea.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/seasons/rankings/HallsOfFame.h"
#include "Tovrenn.Runtime/seasons/rankings/PrizeTable.h"
#include "Tovrenn.Runtime/seasons/rankings/RegionLeaderboardView.h"
#include "Tovrenn.Runtime/seasons/rankings/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/rankings/RankingRows.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

struct RankingScreens : LobbyVisit {
    struct RegionPresenter : FullScreenPresenter<RegionLeaderboardView> {
        RegionPresenter() : FullScreenPresenter(RankingScreens::Context()) {}
    };

    // Closes the popup while the rest of the fixture still exists.
    void TearDown() override { slot.Dispose(); }

    PopupSlot slot;
};

TEST_F(RankingScreens, ThePinnedOwnRowShowsNoRankAfterThe100th) {
    slot.Show(std::make_shared<RegionPresenter>());
    ASSERT_TRUE(Opens<RegionLeaderboardView>());
    RegionLeaderboardView& view = *Scenes::FindComponent<RegionLeaderboardView>();
    PlayerRanking& list = *view.playerList;
    const auto ownRank = [&] { return static_cast<LeaderboardWidget&>(*list.pinnedRow).place->rank->Text(); };
    for (const auto& [count, rank] : {std::pair(100, "100."), std::pair(101, "...")}) {
        // The second argument is the index of the player's own row, counted from 0. He is thus the
        // last of the list: 100th in the first round, which still shows a number, and 101st in the
        // second, which shows dots.
        list.SetPlayers(SampleRanking(count, count - 1));
        // A vertical position of 1 is the top of the list, so the own row at the end is out of
        // view and the seek control is fully visible. Centring on the row makes it fade out.
        list.rows->Object().Get<ScrollArea>()->SetNormalizedPosition({0, 1});
        Pass(0.1);
        EXPECT_EQ(ownRank(), rank);
        EXPECT_EQ(list.seek->alpha, 1);
        list.CenterOnOwnRow();
        Pass(0.1);
        EXPECT_LT(list.seek->alpha, 0.01f);
        EXPECT_TRUE(list.pinnedRow->IsActive());
    }

    int changes = 0;
    const auto heard = view.onChangeTab.Connect([&](auto) { changes++; });
    view.clanTabToggle->SetOn(true);
    EXPECT_TRUE(view.clanList->IsActive() && !list.IsActive());
    view.SetTab(RegionLeaderboardView::ETab::Player);
    // Two tab changes were made, by the toggle and by SetTab, but listeners may hear of one only.
    EXPECT_EQ(changes, 1);
}

TEST_F(RankingScreens, TheMedalBarShowsItsFirstValueAtOnceAndCountsToLaterOnes) {
    slot.Show(std::make_shared<RegionPresenter>());
    ASSERT_TRUE(Opens<RegionLeaderboardView>());
    RankWidget& bar = *Scenes::FindComponent<RegionLeaderboardView>()->ownLeague;
    const auto shown = [&] { return bar.medals->GetCollector().GetValue(); };
    bar.SetMedalBounds(0, 300);
    bar.SetMedals(100);
    EXPECT_EQ(shown(), 100);
    // The first value goes up and the second goes down, so both directions are covered. Right
    // after the call the bar must still differ from the target, because it needs frames to count
    // there.
    for (const int medals : {130, 120}) {
        bar.SetMedals(medals);
        EXPECT_NE(shown(), medals);
        EXPECT_TRUE(FramesUntil([&] { return shown() == static_cast<float>(medals); }));
    }
}

TEST_F(RankingScreens, TheClansHallListsThePastSeasons) {
    ShowClanHallOfFame(slot, Context());
    ASSERT_TRUE(Opens<PopupClanHallOfFame>());
    const auto hall = Scenes::FindComponent<PopupClanHallOfFame>();
    EXPECT_TRUE(FramesUntil([&] { return hall->champions->EntryCount() == 6; }));
}

TEST(PrizeTable, EachRankOfABandGetsItsShare) {
    GMatchSeasonLeague league;
    league.pricePoolTotal = 1000;
    // The first number is the last rank of a band, counted from 0, and a band begins after the end
    // of the one before. So {2, 0.05} covers ranks 1 and 2, and each of them gets 1000 * 0.05 = 50
    // rather than a part of it.
    league.pricePoolRanks = {{0, 0.1f}, {2, 0.05f}, {9, 0.01f}};
    std::vector<std::array<int, 3>> bands;
    for (const PrizeBand& band : PrizeBandsOf(league))
        bands.push_back({band.minRank, band.maxRank, band.prize.quilloncoins});
    EXPECT_EQ(bands, (std::vector<std::array<int, 3>>{{0, 0, 100}, {1, 2, 50}, {3, 9, 10}}));
}

}  // namespace
}  // namespace Korrund
