/*
 * Writes the values that the presenters supply into the widgets of the ranking screens. Each
 * setter touches its own parts, so they can be called in any order and again at each refresh. A
 * missing winner, picture or end time turns its part off, and a later call with a value turns it
 * on again.
 */
#include "Tovrenn.Runtime/seasons/rankings/LeaderboardView.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/rankings/RankingRows.h"
#include "base/Format.h"

namespace Korrund {

void LastWinnerWidget::SetWinner(const HallOfFameEntry* winner) {
    Object().SetActive(winner != nullptr);
    if (!winner) return;
    hofPlayerName->SetPlainText(winner->Name());
    hofMedals->SetText(Format("{0:N0}", winner->medals));
    hofAvatar->SetID(winner->Avatar());
}

void LeaderboardView::SetIcon(SpritePtr picture) {
    // Has to come before the move below, which leaves `picture` empty.
    icon->SetEnabled(picture != nullptr);
    icon->SetSprite(std::move(picture));
}

void LeaderboardView::SetEndTime(Time end) {
    endsGroup->SetActive(end != Time());
    rankingEnds->SetEta(end);
    // The handler holds its own copy of the reference to the group and doesn't need the view. It
    // hides the group when the countdown ends, until SetEndTime is called with another end.
    rankingEnds->onTimeReached = [group = endsGroup] { group->SetActive(false); };
}

void LeaderboardView::SetPrizePool(int size, int rankCount) {
    prizeSize->SetText(Format("{0:N0}", size));
    // The count is passed as an argument of the localized text, so the translation decides where
    // the number stands.
    prizePoolLoc->SetIdWithArgs("gui", "prizepool_poolsize", {std::int64_t{rankCount}});
}

void SeasonLeaderboardView::SetSeasonNumber(int number) {
    seasonNumberLoc->SetIdWithArgs("gui", "tournament_season_number", {std::int64_t{number}});
}

PART(LastWinnerWidget);
VIEW(SeasonLeaderboardView);
VIEW(TournamentLeaderboardView);

FAKE_PRESENTER(SeasonLeaderboardView, [](SeasonLeaderboardView& view) {
    view.leaderboardName->SetId("item", "league_moon_name");
    view.SetIcon(Pictures::Find("league/moon"));
    view.SetSeasonNumber(7);
    view.SetEndTime(PluginManager::ServerTime().AddSeconds(570'000));
    view.SetPrizePool(13'440, 100);
    const HallOfFameEntry winner{SampleRanking(2, -1)[1]};
    view.lastWinner->SetWinner(&winner);
    view.playerList->SetPlayers(SampleRanking(100, 56));
})
FAKE_PRESENTER(TournamentLeaderboardView, [](TournamentLeaderboardView& view) {
    view.leaderboardName->SetId("enum", "ETournamentType_Weekly");
    view.descriptionLabel->SetId("quests", "stargazers_desc");
    view.SetIcon(Pictures::Find("icon/star"));
    view.SetEndTime(PluginManager::ServerTime().AddSeconds(300'000));
    view.SetPrizePool(3520, 100);
    view.playerList->SetScoreIcon(Pictures::Find("icon/star"));
    view.playerList->SetPlayers(SampleRanking(20, 3));
})

}  // namespace Korrund
