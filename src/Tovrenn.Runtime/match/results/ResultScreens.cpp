/*
 * Picks the result screen for the kind of match and fills it. Setup copies the outcome, the
 * players and any extras into the window, while OnViewOpened adds the replay button to what the
 * base class does. Duels share ShowDuel, and team screens go through ResultTeams::ShowOn. The
 * ordinary result adds rewards and tutorial events, and the event results add an icon.
 */
#include "Tovrenn.Runtime/match/results/ResultScreens.h"

#include "Corvane.Recorder/RecorderManager.h"
#include "Engine/Drawing/Pictures.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/core/IBattlelogManager.h"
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

// Shows only the first player of each team. A team without players passes null, which hides its
// side, and without a player of his own side the medals are 0. Bonus medals aren't included here,
// because the ordinary window shows them separately.
void ShowDuel(DuelResultWindow& window, const MatchOutcome& outcome, const ResultTeams& teams) {
    const MatchPlayerDisplay* player = teams.FirstOf(outcome.blueTeamId);
    window.SetHumanPlayer(player);
    window.SetOpponantPlayer(teams.FirstOf(outcome.redTeamId));
    window.Medals = player ? player->rewardedMedals : 0;
    window.PlayerScore = outcome.BlueScore();
    window.OpponantScore = outcome.RedScore();
    window.SetResult(outcome.victoryState, outcome.fallenHeroes);
}

// The result of a match that the player took part in. It has a button for the replay.
template <class Window>
class ReplayableResultPresenter : public ResultPresenter<Window> {
protected:
    using ResultPresenter<Window>::ResultPresenter;

    void OnViewOpened() override {
        ResultPresenter<Window>::OnViewOpened();
        // A local session uses no battle log, so the path stays empty and the replay button is
        // hidden.
        IBattlelogManager* log = PluginManager::IsLocalSession() ? nullptr : this->Session().battlelogManager();
        const std::string file = log ? log->GetReplayPathForMatchId(std::to_string(this->model.matchId)) : "";
        std::error_code unreadable;
        // During a recording the button is offered without looking for the file. Otherwise the
        // file must exist. The error code keeps exists() from throwing, so a path that can't be
        // read counts as a missing file.
        this->view->SetReplayAvailable(RecorderManager::ReplayEnabled() && !file.empty() &&
                                       (RecorderManager::IsRecording() || std::filesystem::exists(file, unreadable)));
        // The handler runs after this method has returned, so it holds its own copy of the path.
        this->untilClosed += this->view->onReplay.Connect([this, file] {
            this->view->Block();
            // From within a replay the next one starts directly, otherwise the way leads through
            // the lobby. The cast drops a return value, because both branches of the conditional
            // must be void.
            MatchManager::IsReplaying() ? PluginManager::EnterReplay(file)
                                        : void(PluginManager::EnterReplayByLobby(file));
        });
    }
};

class MatchResultPresenter : public ReplayableResultPresenter<MatchResultWindow> {
public:
    MatchResultPresenter(const ScreenContext& context, const MatchResultData& result, ResultOptions options)
        : ReplayableResultPresenter(context, result), options_(std::move(options)) {}

private:
    // Progress from 0 to 2 logs tutorial events. The default of INT_MAX in ResultOptions lies
    // above this, so an ordinary match logs none.
    static constexpr int lastTutorialStep = 2;

    void Setup() override {
        const ResultTeams teams(model, pictures, KnowsHeroMastery(Session()), options_.botName);
        ShowDuel(*view, outcome, teams);
        const MatchPlayerDisplay* player = teams.FirstOf(outcome.blueTeamId);
        view->MedalsBonus = player ? player->bonusMedals : 0;
        view->XpBaseReward = static_cast<int>(model.masteryXp);
        view->XpBoosterReward = static_cast<int>(model.masteryXpBoost);

        // Only a flawless win has a bonus to split off. In all other cases 0 is passed and the
        // whole amount counts as ordinary gold.
        const MatchSpoils spoils(model, outcome.victoryState == EMatchResult::flawlessWin ? GetFlawlessGoldBonus() : 0);
        view->GoldReward = spoils.gold;
        view->GoldBonus = spoils.goldBonus;
        view->SetChestRewardId(spoils.chestId);
        const bool isPlainWin =
            outcome.victoryState == EMatchResult::fullwin || outcome.victoryState == EMatchResult::win;
        // The hint explains why a win brought no chest, so it needs a win without a chest while
        // the slots are full. It doesn't appear in training or after a flawless win.
        view->SetSlotFull(isPlainWin && spoils.chestId.empty() && Session().rewardManager()->AreSlotFull() &&
                          !Session().prefsManager()->IsTraining());

        if (options_.ftueProgress <= lastTutorialStep)
            AnalyticsManager::LogEvent(OfTutorialStep(model.IsPlayerwinner() ? "FtueMatchWin" : "FtueMatchLose"),
                                       "gametime", model.time);
    }

    void OnViewOpened() override {
        ReplayableResultPresenter::OnViewOpened();
        if (options_.ftueProgress <= lastTutorialStep)
            AnalyticsManager::LogEvent(OfTutorialStep("FtueShowMatchResult"));
    }

    // Looks up the gold among the flawless rewards of the player's league. Returns 0 when there is
    // no player record, no league or no gold entry; MatchSpoils then subtracts nothing, and no
    // bonus badge appears.
    int GetFlawlessGoldBonus() const {
        const MetaPlayerData* record = Session().playerManager()->GetPlayerData();
        const auto* league = record ? StaticDataManager::GetEntityComponent<GMatchLeague>(record->leagueId) : nullptr;
        if (!league) return 0;
        const auto gold = std::ranges::find(league->flawlessRewards, StaticDataManager::GoldId, &DropTable::Item);
        return gold == league->flawlessRewards.end() ? 0 : gold->amount;
    }

    // With progress 1, "FtueMatchWin" becomes "FtueMatchWin1", so each step of the tutorial has
    // its own event.
    std::string OfTutorialStep(const std::string& event) const { return event + std::to_string(options_.ftueProgress); }

    const ResultOptions options_;
};

// A result with the name and icon of its event.
template <class Window>
class EventResultPresenter : public ReplayableResultPresenter<Window> {
public:
    EventResultPresenter(const ScreenContext& context, const MatchResultData& result)
        : ReplayableResultPresenter<Window>(context, result) {
        // Load can return nothing to wait for, in which case no operation is added.
        if (const auto loading = event_.Load(result.eventId)) this->AddDependantOperation(loading);
    }

private:
    void Setup() override {
        if (const SpritePtr icon = event_.Icon()) this->view->eventIcon->SetSprite(icon);
        // The type of the window selects one of the two Show overloads at compile time. A new kind
        // of event window needs its own overload. The last argument leaves the hero's mastery
        // level hidden.
        Show(*this->view, ResultTeams(this->model, this->pictures, false));
    }

    void Show(MatchEventResultWindow& window, const ResultTeams& teams) const {
        ShowDuel(window, this->outcome, teams);
        // A deck is set only for a side that has a player, since ShowDuel has hidden the other
        // one.
        if (const MatchPlayerDisplay* player = teams.FirstOf(this->outcome.blueTeamId))
            window.SetPlayerDeck(player->cards);
        if (const MatchPlayerDisplay* other = teams.FirstOf(this->outcome.redTeamId))
            window.SetOpponantDeck(other->cards);
    }

    void Show(MatchEventTeamResultWindow& window, const ResultTeams& teams) const {
        const MatchPlayerDisplay* first = teams.FirstOf(this->outcome.blueTeamId);
        window.Medals = first ? first->rewardedMedals : 0;
        teams.ShowOn(window, this->outcome);
    }

    MatchEvent event_;
};

using MatchEventResultPresenter = EventResultPresenter<MatchEventResultWindow>;
using MatchEventTeamResultPresenter = EventResultPresenter<MatchEventTeamResultWindow>;

}  // namespace

void ShowMatchResult(PopupSlot& slot, const ScreenContext& context, const MatchResultData& result,
                     const ResultOptions& options) {
    // Events are tested first, so they get the duel screen even if HasTeamScreens would accept
    // their type too. Only the ordinary result uses the options.
    if (result.MatchType() == EMatchType::Event)
        slot.Show(std::make_shared<MatchEventResultPresenter>(context, result));
    else if (HasTeamScreens(result.matchType))
        slot.Show(std::make_shared<MatchEventTeamResultPresenter>(context, result));
    else
        slot.Show(std::make_shared<MatchResultPresenter>(context, result, options));
}

}  // namespace Korrund
