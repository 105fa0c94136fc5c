#include "Tovrenn.Runtime/match/results/ResultScreens.h"

#include "Engine/Drawing/Pictures.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/match/MatchEvent.h"
#include "Tovrenn.Runtime/match/results/MatchResultWindow.h"
#include "Tovrenn.Runtime/match/results/ResultPresenter.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

void ShowDuel(DuelResultWindow& window, const MatchOutcome& outcome, const ResultTeams& teams) {
    const MatchPlayerDisplay* player = teams.FirstOf(outcome.blueTeamId);
    window.SetHumanPlayer(player);
    window.SetOpponantPlayer(teams.FirstOf(outcome.redTeamId));
    window.Medals = player ? player->rewardedMedals : 0;
    window.PlayerScore = outcome.BlueScore();
    window.OpponantScore = outcome.RedScore();
    window.SetResult(outcome.victoryState);
}

class MatchResultPresenter : public ResultPresenter<MatchResultWindow> {
public:
    MatchResultPresenter(const ScreenContext& context, const MatchResultData& result, ResultOptions options)
        : ResultPresenter(context, result), options_(std::move(options)) {}

private:
    static constexpr int lastTutorialStep = 2;

    void Setup() override {
        const ResultTeams teams(model, pictures, KnowsHeroMastery(Session()), options_.botName);
        ShowDuel(*view, outcome, teams);
        const MatchPlayerDisplay* player = teams.FirstOf(outcome.blueTeamId);
        view->MedalsBonus = player ? player->bonusMedals : 0;
        view->XpBaseReward = static_cast<int>(model.masteryXp);
        view->XpBoosterReward = static_cast<int>(model.masteryXpBoost);

        const MatchSpoils spoils(model, outcome.victoryState == EMatchResult::flawlessWin ? GetFlawlessGoldBonus() : 0);
        view->GoldReward = spoils.gold;
        view->GoldBonus = spoils.goldBonus;
        view->SetChestRewardId(spoils.chestId);
        const bool isPlainWin =
            outcome.victoryState == EMatchResult::fullwin || outcome.victoryState == EMatchResult::win;
        view->SetSlotFull(isPlainWin && spoils.chestId.empty() && Session().rewardManager()->AreSlotFull() &&
                          !Session().prefsManager()->IsTraining());

        if (options_.ftueProgress <= lastTutorialStep)
            Corvane::AnalyticsManager::LogEvent(
                OfTutorialStep(model.IsPlayerwinner() ? "FtueMatchWin" : "FtueMatchLose"), "gametime", model.time);
    }

    void OnViewOpened() override {
        ResultPresenter::OnViewOpened();
        if (options_.ftueProgress <= lastTutorialStep)
            Corvane::AnalyticsManager::LogEvent(OfTutorialStep("FtueShowMatchResult"));
    }

    int GetFlawlessGoldBonus() const {
        const MetaPlayerData* record = Session().playerManager()->GetPlayerData();
        const auto* league = record ? StaticDataManager::GetEntityComponent<GMatchLeague>(record->leagueId) : nullptr;
        if (!league) return 0;
        const auto gold = std::ranges::find(league->flawlessRewards, StaticDataManager::GoldId, &DropTable::Item);
        return gold == league->flawlessRewards.end() ? 0 : gold->amount;
    }

    std::string OfTutorialStep(const std::string& event) const { return event + std::to_string(options_.ftueProgress); }

    const ResultOptions options_;
};

// A result under the sign of its event.
template <class Window>
class EventResultPresenter : public ResultPresenter<Window> {
public:
    EventResultPresenter(const ScreenContext& context, const MatchResultData& result)
        : ResultPresenter<Window>(context, result) {
        if (const auto loading = event_.Load(result.eventId)) this->AddDependantOperation(loading);
    }

private:
    void Setup() override {
        const EventDescription* event = event_.Description();
        if (event && !event->icon.empty()) this->view->eventIcon->SetSprite(Corvane::Pictures::Find(event->icon));
        Show(*this->view, ResultTeams(this->model, this->pictures, false));
    }

    void Show(MatchEventResultWindow& window, const ResultTeams& teams) const {
        ShowDuel(window, this->outcome, teams);
        if (const MatchPlayerDisplay* player = teams.FirstOf(this->outcome.blueTeamId))
            window.SetPlayerDeck(player->cards);
        if (const MatchPlayerDisplay* other = teams.FirstOf(this->outcome.redTeamId))
            window.SetOpponantDeck(other->cards);
    }

    void Show(MatchEventTeamResultWindow& window, const ResultTeams& teams) const {
        const MatchOutcome& ended = this->outcome;
        const MatchPlayerDisplay* first = teams.FirstOf(ended.blueTeamId);
        window.SetBlueTeam(teams.Of(ended.blueTeamId));
        window.SetRedTeam(teams.Of(ended.redTeamId));
        window.Medals = first ? first->rewardedMedals : 0;
        window.BlueTeamScore = ended.BlueScore();
        window.RedTeamScore = ended.RedScore();
        window.SetResult(ended.victoryState);
    }

    MatchEvent event_;
};

using MatchEventResultPresenter = EventResultPresenter<MatchEventResultWindow>;
using MatchEventTeamResultPresenter = EventResultPresenter<MatchEventTeamResultWindow>;

}  // namespace

void ShowMatchResult(Corvane::PopupSlot& slot, const ScreenContext& context, const MatchResultData& result,
                     const ResultOptions& options) {
    const EMatchType type = result.MatchType();
    if (type == EMatchType::Event)
        slot.Show(std::make_shared<MatchEventResultPresenter>(context, result));
    else if (type == EMatchType::Event2vs2 || type == EMatchType::ClanDuel2vs2)
        slot.Show(std::make_shared<MatchEventTeamResultPresenter>(context, result));
    else
        slot.Show(std::make_shared<MatchResultPresenter>(context, result, options));
}

}  // namespace Korrund
