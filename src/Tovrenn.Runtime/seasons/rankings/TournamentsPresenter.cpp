/*
 * Keeps the list of cards for the season and the tournaments up to date. Changed data, page
 * changes and other views all lead to CheckEventRefresh, which rebuilds the cards only while the
 * screen is in front. The new cards are shown at once, and pictures and the season's rank are
 * added when they arrive, each with another RefreshView. The season is at index 0 throughout, and
 * the rank and the handlers of presses rely on that.
 */
#include "Tovrenn.Runtime/seasons/rankings/TournamentsPresenter.h"

#include <algorithm>

#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Content/EventDescription.h"
#include "Tovrenn.Contract/Country.h"
#include "Tovrenn.Contract/LeaderboardData.h"
#include "Tovrenn.Contract/RankingRules.h"
#include "Tovrenn.Runtime/core/ILeaderboardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/seasons/rankings/Screens.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

// Gives no card for a tournament that static data lacks, or whose type has no active prizes.
std::optional<TournamentsView::Card> CardOf(const TournamentData& record) {
    const auto* tournament = Data::GetEntityComponent<GTournament>(record.entity);
    // A record without a type counts as Season. That type is exempt from the check for active
    // prizes, and its reward pool is 0 if it has none.
    const ETournamentType type = record.Type().value_or(ETournamentType::Season);
    const GTournaments* prizes = TournamentPrizes(type);
    if (!tournament || (type != ETournamentType::Season && (!prizes || !prizes->active))) return std::nullopt;
    return TournamentsView::Card{
        .type = type,
        .assetId = tournament->name,
        .nameLocId = TournamentNameId(type),
        .descriptionLocId = TournamentRulesId(*tournament),
        .start = Time::FromSeconds(record.start.epoch_time),
        .end = Time::FromSeconds(record.end.epoch_time),
        .rewardPool = prizes ? prizes->GetEffectiveTotalPrizePoolSizeForItem(Data::HTokenId, true) : 0,
        .score = record.points};
}

}  // namespace

TournamentsPresenter::TournamentsPresenter(const ScreenContext& context) : ObserverPresenter(context) {
    shouldStack = false;
}

void TournamentsPresenter::Setup() {
    Observe("/game/player/seasons", &TournamentsPresenter::CheckEventRefresh);
    Observe("/game/player/tournaments/**", &TournamentsPresenter::CheckEventRefresh);
}

void TournamentsPresenter::OnViewOpened() {
    // A change of data is ignored while the screen is hidden, so each way of coming back to it has
    // to check again.
    untilClosed += view->onEnterScreen.Connect([this] { CheckEventRefresh(); });
    untilClosed += view->onPageFullScreen.Connect([this] { CheckEventRefresh(); });
    untilClosed += Views().ListenViewChanges([this](const Ref<IView>&) { CheckEventRefresh(); });
    untilClosed += view->onShowEventInfo.Connect([this](int index) { OnShowEventInfo(index); });
    untilClosed += view->onOpenEvent.Connect([this](int index) { OnShowLeaderboard(index); });
}

void TournamentsPresenter::CheckEventRefresh() {
    if (IsPresenting() && view->isVisible && view->IsInFront(Views())) RefreshTournamentsData();
}

// Without a season record the first league stands in, so the card, its info popup and its ranking
// agree on one league.
EntityId TournamentsPresenter::SeasonLeague() {
    const auto record = Session().playerManager()->GetSeasonData();
    return record ? record->leagueId : Data::GetFirstSeasonLeagueId();
}

TournamentsPresenter::Card TournamentsPresenter::SeasonCard() {
    IPlayerManager& player = *Session().playerManager();
    const auto record = player.GetSeasonData();
    const auto* league = Data::GetEntityComponent<GMatchSeasonLeague>(SeasonLeague());
    const std::string assetId = league ? league->sceneAssetId : "";
    // The record may belong to an earlier season than the player's current one, and its medals
    // then don't count: a record of season 11 gives a score of 0 in season 12. Without a record
    // the card is locked.
    return {.assetId = assetId,
            .nameLocId = assetId + "_name",
            .start = Session().questManager()->GetBattlepassStart(),
            .end = {static_cast<std::int64_t>(player.GetSeasonEnd())},
            .unlocked = record.has_value(),
            .rewardPool = league ? league->GetPrizePoolSize() : 0,
            .score = record && record->season == player.GetPlayerSeason() ? record->medals : 0};
}

void TournamentsPresenter::RefreshTournamentsData() {
    // The loads belong to the old cards, whose indices may soon mean other ones.
    artworkLoading_.clear();
    // The season's card is added unconditionally, so cards_[0] exists from here on. The old cards
    // are kept for their pictures.
    const std::vector<Card> before = std::exchange(cards_, {SeasonCard()});
    for (const TournamentData& record : Session().questManager()->GetTournaments())
        if (const auto card = CardOf(record)) cards_.push_back(*card);
    // Runs only when the list is complete, because LoadArtwork remembers an index and its answer
    // shows the whole list again.
    for (std::size_t index = 0; index < cards_.size(); index++) {
        Card& card = cards_[index];
        const auto known = std::ranges::find(before, card.assetId, &Card::assetId);
        // A known card without a background hasn't received its pictures yet, so they are
        // requested again.
        if (known == before.end() || known->background.empty()) {
            LoadArtwork(index);
        } else {  // reuses the loaded pictures, because reloading would make them blink
            card.background = known->background;
            card.icon = known->icon;
        }
    }
    // The rank isn't taken over from the old card, so each refresh asks for it anew. With 0 medals
    // no ranking is requested.
    if (cards_[0].score > 0) LoadSeasonRank();
    RefreshView();
}

void TournamentsPresenter::LoadArtwork(std::size_t index) {
    const auto show = [this, index, assetId = cards_[index].assetId](std::shared_ptr<const EventDescription> artwork) {
        // The list may have been rebuilt since the request. If index 2 was requested for one
        // tournament and now holds another, the asset id differs and the pictures are dropped. The
        // size has to be checked before the access.
        if (!artwork || index >= cards_.size() || cards_[index].assetId != assetId) return;
        cards_[index].background = artwork->background;
        cards_[index].icon = artwork->icon;
        RefreshView();
    };
    artworkLoading_.emplace_back(ContentInstancier::GetEventDescription(cards_[index].assetId, WhileAlive(show)))
        ->Run();
}

void TournamentsPresenter::LoadSeasonRank() {
    const auto show = [this](const std::optional<std::vector<LeaderboardData>>& rows) {
        const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
        // Without the rows or the player's own data, the card stays as it is.
        if (!rows || !player) return;
        const auto own = std::ranges::find(*rows, player->playerId, &LeaderboardData::id);
        // The rank is the position in the rows and counts from 0: the third row gives 2. A player
        // who isn't among them gets -1.
        cards_[0].rank = own == rows->end() ? -1 : static_cast<int>(own - rows->begin());
        RefreshView();
    };
    Session().leaderboardManager()->GetPlayerLeaderboard(Country::Any, SeasonLeague(), WhileAlive(show), -1);
}

void TournamentsPresenter::RefreshView() {
    // Answers can arrive when the view is no longer shown.
    if (IsPresenting()) view->SetEvents(cards_);
}

void TournamentsPresenter::OnShowEventInfo(int index) {
    if (index == 0) return ShowSeasonInfo(info_, Context(), SeasonLeague());
    // at() throws for an index outside the list instead of reading past its end.
    ShowTournamentInfo(info_, Context(), cards_.at(index).descriptionLocId);
}

void TournamentsPresenter::OnShowLeaderboard(int index) {
    if (index == 0) return ShowSeasonRanking(ranking_, Context(), SeasonLeague());
    // No number is passed, so this opens the current ranking of the type, not that of a finished
    // round.
    ShowTournamentRanking(ranking_, Context(), cards_.at(index).type);
}

}  // namespace Korrund
