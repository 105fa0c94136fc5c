/*
 * Drives the full-screen rankings of the season leagues and of a tournament. Both presenters start
 * loading their artwork in the constructor, fill the header from static data and the session, and
 * request the rows from the leaderboard manager. Loaded rows have the player's own entry merged
 * and marked before SetLeaderboardData sorts and shows them. A negative season or tournament
 * number stands for the running one, and only then is the player's own entry merged in. The season
 * screen can step between leagues, and each step loads again.
 */
#include <algorithm>

#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Content/EventDescription.h"
#include "Tovrenn.Contract/Country.h"
#include "Tovrenn.Contract/RankingRules.h"
#include "Tovrenn.Runtime/core/ILeaderboardManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/seasons/leagues/LeagueData.h"
#include "Tovrenn.Runtime/seasons/rankings/LeaderboardPresenter.h"
#include "Tovrenn.Runtime/seasons/rankings/LeaderboardView.h"
#include "Tovrenn.Runtime/seasons/rankings/Screens.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

class SeasonLeaderboardPresenter : public LeaderboardPresenter<SeasonLeaderboardView> {
public:
    SeasonLeaderboardPresenter(const ScreenContext& context, EntityId leagueId, int seasonNumber)
        : LeaderboardPresenter(context), seasonNumber_(seasonNumber) {
        const auto place = std::ranges::find(seasonLeagues_, leagueId);
        // A league that is not in the list falls back to index 0; the third league in the list
        // gives index 2.
        currentSeasonIndex_ = place == seasonLeagues_.end() ? 0 : place - seasonLeagues_.begin();
        AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>(
            "leagues", [this](std::shared_ptr<const AssetMap> map) { leaguesMap_ = std::move(map); }));
    }

protected:
    void Setup() override {
        LeaderboardPresenter::Setup();
        // Hides the winner until one is loaded. A past season never requests one, so there it
        // stays hidden.
        view->lastWinner->SetWinner(nullptr);
        Refresh();
    }

    void OnViewOpened() override {
        untilClosed += view->lastWinner->hallOfFameButton->onClick.Connect(
            [this] { ShowHallOfFame(popup_, Context(), League()); });
        untilClosed += view->prizesButton->onClick.Connect([this] { ShowSeasonPrizes(popup_, Context(), League()); });
        untilClosed += view->nextLeaderboard->onClick.Connect([this] { Step(1); });
        untilClosed += view->prevLeaderboard->onClick.Connect([this] { Step(-1); });
        // When the season changes, the header, the winner and the rows all load again. A past
        // season has a fixed number and doesn't listen.
        if (IsRunning()) untilClosed += Session().leaderboardManager()->ListenSeasonChange([this] { Refresh(); });
    }

private:
    bool IsRunning() const { return seasonNumber_ < 0; }
    EntityId League() const { return seasonLeagues_.at(currentSeasonIndex_); }

    void Step(int by) {
        // Stops at both ends: with 5 leagues, a step of 1 from index 4 stays at 4, and a step of
        // -1 from 0 stays at 0.
        currentSeasonIndex_ = std::clamp<std::ptrdiff_t>(currentSeasonIndex_ + by, 0, std::ssize(seasonLeagues_) - 1);
        Refresh();
    }

    // Drops a response if the player has entered another league meanwhile.
    template <class Rows>
    auto ForThisLeague(void (SeasonLeaderboardPresenter::*show)(Rows)) {
        // League() is read here when the request is made and again when the answer comes. Ask at
        // index 1, step to 2, and the answer for 1 is dropped; after a step back to 1 it would be
        // accepted again. The rows are copied into `show`, which takes them by value and may
        // change them.
        return WhileAlive([this, show, league = League()](const Rows& rows) {
            if (view && league == League()) (this->*show)(rows);
        });
    }

    void Refresh() {
        ILeaderboardManager& rankings = *Session().leaderboardManager();
        // Comes before the requests, so that the loading state can't replace an answer that is
        // already shown.
        List().SetShowLoading(true);
        ShowHeader();
        if (IsRunning()) rankings.GetHallOfFame(League(), ForThisLeague(&SeasonLeaderboardPresenter::ShowLastWinner));
        rankings.GetPlayerLeaderboard(Country::Any, League(), ForThisLeague(&SeasonLeaderboardPresenter::ShowRows),
                                      seasonNumber_);
    }

    void ShowHeader() {
        const auto end = static_cast<std::int64_t>(Session().leaderboardManager()->GetSeasonEnd());
        // A past season passes 0, which hides the countdown, and shows the number it was opened
        // with. The running season takes its number from the player.
        view->SetEndTime({IsRunning() ? end : 0});
        view->SetSeasonNumber(IsRunning() ? Session().playerManager()->GetPlayerSeason() : seasonNumber_);
        // With 5 leagues, the next button shows at indices 0 to 3 and the previous button at 1 to
        // 4. A past season has neither, so it stays on the league it was opened with.
        view->nextLeaderboard->Object().SetActive(IsRunning() && currentSeasonIndex_ + 1 < std::ssize(seasonLeagues_));
        view->prevLeaderboard->Object().SetActive(IsRunning() && currentSeasonIndex_ > 0);
        const auto& league = *Data::GetEntityComponent<GMatchSeasonLeague>(League());
        view->SetPrizePool(league.GetPrizePoolSize(), league.GetPrizePoolRankCount());
        view->SetIcon(LeagueEmblem::Of(leaguesMap_.get(), League()).icon);
        view->leaderboardName->SetId("item", league.sceneAssetId + "_name");
    }

    void ShowLastWinner(std::vector<HallOfFameEntry> champions) {
        // The front entry counts as the last winner, which relies on the latest season coming
        // first. An empty list passes null and hides the widget.
        if (!champions.empty()) MarkOwnPlayer(champions.front(), Session());
        view->lastWinner->SetWinner(champions.empty() ? nullptr : &champions.front());
    }

    void ShowRows(std::optional<std::vector<LeaderboardData>> loaded) {
        // A missing value means that loading failed. An empty vector is a valid answer and goes on
        // as a ranking without loaded rows.
        if (!loaded) return List().ShowFailure();
        std::vector<LeaderboardData>& rows = *loaded;
        IPlayerManager& player = *Session().playerManager();
        const auto record = player.GetSeasonData();
        // The player's record counts only if it is for the league on screen and the player's
        // current season, with at least one match. A record of season 6 doesn't count for a player
        // in season 7.
        const bool isRanked =
            record && record->leagueId == League() && record->season == player.GetPlayerSeason() && record->matches > 0;
        // Merging comes before the marking below, so that the marks are set on the final rows. The
        // rows of a past season are taken as loaded.
        if (IsRunning()) MergeOwnPlayer(rows, Session(), isRanked);
        for (LeaderboardData& row : rows) MarkOwnPlayer(row, Session());
        SetLeaderboardData(std::move(rows));
    }

    const std::vector<EntityId> seasonLeagues_ = Data::GetSeasonLeagues();
    std::ptrdiff_t currentSeasonIndex_ = 0;
    const int seasonNumber_;
    // Owned here because ShowHeader hands it on as a raw pointer at each refresh.
    std::shared_ptr<const AssetMap> leaguesMap_;
    PopupSlot popup_{*this};
};

class TournamentLeaderboardPresenter : public LeaderboardPresenter<TournamentLeaderboardView> {
public:
    TournamentLeaderboardPresenter(const ScreenContext& context, ETournamentType type, int number, EntityId id)
        : LeaderboardPresenter(context), eventType_(type), tournamentNumber_(number) {
        const TournamentData* record = RunningRecord();
        // The record of the running tournament decides the entity. The id passed in is used for a
        // past tournament, or when there is no record.
        tournament_ = Data::GetEntityComponent<GTournament>(record ? record->entity : id);
        // Without static data no artwork is requested, and Setup shows an empty description and no
        // pictures.
        if (!tournament_) return;
        AddDependantOperation(ContentInstancier::GetEventDescription(
            tournament_->name, [this](std::shared_ptr<const EventDescription> found) { artwork_ = std::move(found); }));
    }

protected:
    void Setup() override {
        // The member pointer selects which picture name of the artwork to look up. The result is
        // null if the artwork is missing or the name is empty, and SetIcon then disables the
        // image.
        const auto picture = [this](std::string EventDescription::*name) {
            return artwork_ && !((*artwork_).*name).empty() ? Pictures::Find((*artwork_).*name) : nullptr;
        };
        const TournamentData* record = RunningRecord();
        view->SetEndTime(Time::FromSeconds(record ? record->end.epoch_time : 0));
        view->descriptionLabel->SetId("quests", tournament_ ? TournamentRulesId(*tournament_) : "");
        // Without prizes for this type the prize texts are left as they are.
        if (const GTournaments* prizes = TournamentPrizes(eventType_))
            view->SetPrizePool(prizes->GetEffectiveTotalPrizePoolSizeForItem(Data::HTokenId, true),
                               prizes->GetPrizePoolRankCount());
        view->SetIcon(picture(&EventDescription::icon));
        view->leaderboardName->SetId("enum", TournamentNameId(eventType_));
        List().SetScoreIcon(picture(&EventDescription::scoreIcon));
        LeaderboardPresenter::Setup();
        List().SetShowLoading(true);
        // As in the season ranking, a missing value is a failure and not an empty ranking. The
        // rows are copied, since ShowRows changes them.
        Session().leaderboardManager()->GetTournamentLeaderboard(eventType_, WhileAlive([this](const auto& rows) {
                                                                     if (view)
                                                                         rows ? ShowRows(*rows) : List().ShowFailure();
                                                                 }),
                                                                 tournamentNumber_);
    }

    void OnViewOpened() override {
        untilClosed +=
            view->prizesButton->onClick.Connect([this] { ShowTournamentPrizes(prizes_, Context(), eventType_); });
    }

private:
    const TournamentData* RunningRecord() const {
        // Looked up at each use and not stored, so ShowRows works with the points the player has
        // when the answer arrives.
        return tournamentNumber_ < 0 ? Session().questManager()->GetTournament(eventType_) : nullptr;
    }

    void ShowRows(std::vector<LeaderboardData> rows) {
        const TournamentData* record = RunningRecord();
        if (tournamentNumber_ < 0) MergeOwnPlayer(rows, Session(), record && record->points > 0);
        for (LeaderboardData& row : rows) {
            MarkOwnPlayer(row, Session());
            // The player's own points come from the session's record and replace the loaded ones.
            // This must precede the copy to medals: with 40 loaded and 55 in the record, both
            // fields end up as 55.
            if (row.isPlayer && record) row.points = record->points;
            row.medals = row.points;
        }
        SetLeaderboardData(std::move(rows));
    }

    const ETournamentType eventType_;
    const int tournamentNumber_;
    const GTournament* tournament_ = nullptr;
    std::shared_ptr<const EventDescription> artwork_;
    PopupSlot prizes_{*this};
};

}  // namespace

// A negative seasonNumber opens the running season, where the player can step through the leagues.
void ShowSeasonRanking(PopupSlot& slot, const ScreenContext& context, EntityId leagueId, int seasonNumber) {
    slot.Show(std::make_shared<SeasonLeaderboardPresenter>(context, leagueId, seasonNumber));
}

// A negative tournamentNumber opens the running tournament, and tournamentId then matters only if
// there is no record of it.
void ShowTournamentRanking(PopupSlot& slot, const ScreenContext& context, ETournamentType type, int tournamentNumber,
                           EntityId tournamentId) {
    slot.Show(std::make_shared<TournamentLeaderboardPresenter>(context, type, tournamentNumber, tournamentId));
}

}  // namespace Korrund
