/*
 * Shows a spectator how a match ended and, if he is to go on watching, leads him to the next one.
 * The state is autocontinue during the countdown, matching after the next match has been
 * requested, and stop otherwise. The routines wait across frames, in which the popup can close or
 * the state can change, so they check both again before they act.
 */
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/match/MatchEvent.h"
#include "Tovrenn.Runtime/match/results/ResultPresenter.h"
#include "Tovrenn.Runtime/match/watch/SpectateScreens.h"
#include "Tovrenn.Runtime/match/watch/SpectateWindows.h"

namespace Korrund {
namespace {

class MatchSpectateResultPresenter : public ResultPresenter<MatchSpectateResultWindow> {
public:
    MatchSpectateResultPresenter(const ScreenContext& context, const MatchResultData& result)
        : ResultPresenter(context, result, HasTeamScreens(result.matchType) ? "MatchSpectateTeamResultWindow" : "") {
        if (!HasTeamScreens(result.matchType)) return;
        // Only team screens load the event, and Load may return nothing to wait for.
        if (const auto loading = event_.Load(result.eventId)) AddDependantOperation(loading);
    }

private:
    using enum ESpectateResultState;

    void Setup() override {
        const EMatchType type = model.MatchType();
        const ResultTeams teams(model, pictures, type == EMatchType::Ranking || type == EMatchType::Ranked2vs2);
        teams.ShowOn(*view, outcome);
        view->SetWinners(teams.Of(model.winnerTeamId));
        view->duration->SetText(MatchBoard::ClockText(static_cast<int>(model.time)));
        view->SetEventIcon(event_.Icon());
    }

    void OnViewOpened() override {
        ResultPresenter::OnViewOpened();
        untilClosed += view->onCancel.Connect([this] { OnCancel(); });
        SetState(Session().playerManager()->ShouldContinueSpectate() ? autocontinue : stop);
        if (state_ == autocontinue) StartRoutine(AutoStartSpectating());
    }

    void SetState(ESpectateResultState state) {
        state_ = state;
        view->SetState(state);
    }

    bool GoesOn() const { return IsPresenting() && state_ == autocontinue; }

    Routine AutoStartSpectating() {
        constexpr double seconds = 10;
        // The visible countdown and the wait below use the same 10 seconds, so they end together.
        view->autoContinueTimer->SetEta(PluginManager::ServerTime().AddSeconds(seconds));
        co_await Seconds(seconds);
        if (!GoesOn()) co_return;
        // A refusal ends the series. After a success, the loop below waits until the old MatchGame
        // is gone before it asks for another match.
        if (!MatchManager::FinishMatchResult(0)) co_return SetState(stop);
        while (MatchGame::Instance()) co_await NextFrame();
        if (GoesOn()) SetState(Session().playerManager()->ContinueSpectate() ? matching : stop);
    }

    void OnCancel() {
        // During the countdown the state can change at once. It is then stop, so the next
        // condition fails; only a running search goes to StopSearch.
        if (state_ == autocontinue) SetState(stop);
        if (state_ == matching) StartRoutine(StopSearch());
    }

    // Tries until it succeeds: a search can be cancelled only after its request has reached the servers.
    Routine StopSearch() {
        while (IsPresenting() && state_ == matching && !MatchManager::RequestQuitMatch()) co_await NextFrame();
        // The loop also ends when the popup closes or the state changes, hence the second check.
        // If several clicks have started several routines, the first to succeed ends the others
        // through the state.
        if (IsPresenting() && state_ == matching) SetState(stop);
    }

    MatchEvent event_;
    ESpectateResultState state_ = stop;
};

}  // namespace

void ShowSpectateResult(PopupSlot& slot, const ScreenContext& context, const MatchResultData& result) {
    slot.Show(std::make_shared<MatchSpectateResultPresenter>(context, result));
}

}  // namespace Korrund
