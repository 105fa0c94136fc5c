/*
 * Switches a region's rankings between players and clans, and shows who won last. A toggle that is
 * switched on goes through SetTab, which shows one tab's content and hides the other's, and is
 * then reported with onChangeTab. Code that calls SetTab itself causes no such report.
 */
#include "Tovrenn.Runtime/seasons/rankings/RegionLeaderboardView.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/rankings/RankingRows.h"

namespace Korrund {

void RegionLeaderboardView::OnCreated() {
    lastWinner->SetWinner(nullptr);
    SetLastClanSeasonWinner(nullptr);
    lastClanSeasonWinner->clan->onClick = [this] { onClanHallOfFame(); };
    for (const ETab tab : {ETab::Player, ETab::Clan})
        toggles_ +=
            (tab == ETab::Player ? playerTabToggle : clanTabToggle)->onValueChanged.Connect([this, tab](bool on) {
                // Ignores the toggle that goes off, and also the event that SetTab causes by
                // switching a toggle on, because currentTab_ already holds that tab by then.
                if (!on || tab == currentTab_) return;
                SetTab(tab);
                onChangeTab(tab);
            });
}

void RegionLeaderboardView::SetTab(ETab tab) {
    // Has to be stored before SetOn below. Otherwise the toggle's event would look like a change
    // by the player, call SetTab again and send onChangeTab.
    currentTab_ = tab;
    playerTab->SetActive(tab == ETab::Player);
    clanTab->SetActive(tab == ETab::Clan);
    (tab == ETab::Player ? playerTabToggle : clanTabToggle)->SetOn(true);
}

void RegionLeaderboardView::SetLastClanSeasonWinner(const ClanHallOfFameEntry* winner) {
    lastClanSeasonWinner->Object().SetActive(winner != nullptr);
    if (winner) lastClanSeasonWinner->SetHOFData(*winner);
}

VIEW(RegionLeaderboardView);
FAKE_PRESENTER(RegionLeaderboardView, [](RegionLeaderboardView& view) {
    view.country->SetId("enum", "Country_Any");
    view.seasonEnds->SetEta(PluginManager::ServerTime().AddSeconds(570'000));
    const HallOfFameEntry winner{SampleRanking(2, -1)[1]};
    const ClanHallOfFameEntry clan{SampleClanRanking(1, -1)[0], 131'200, 0, {}};
    view.lastWinner->SetWinner(&winner);
    view.SetLastClanSeasonWinner(&clan);
    view.ownLeague->SetMedalBounds(3400, 4300);
    view.ownLeague->SetMedals(3912);
    view.playerList->SetPlayers(SampleRanking(101, 100));
    view.clanList->SetClans(SampleClanRanking(40, 20));
})

}  // namespace Korrund
