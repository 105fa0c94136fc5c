#pragma once

#include "Corvane.Runtime/state/EnumStateMachine.h"
#include "Corvane.Runtime/ui/collect/CollectMotions.h"
#include "Corvane.Runtime/ui/collect/Collector.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Routine.h"
#include "Tovrenn.Match/model/MatchStates.h"
#include "Tovrenn.Runtime/ui/Counter.h"

namespace Korrund {

class MatchEntity;
class MatchGame;

ENUM(EScoreState, open, close)

// The stars of both teams. State behaviours below it use its states by names such as "ScoreWidget.open".
class ScoreWidget : public Corvane::Component, public Corvane::IStateMachineDriver {
public:
    Corvane::IObservableStateMachine* StateMachine() override { return &stateMachine_; }
    EScoreState State() const { return stateMachine_.CurrentState(); }
    void Open() { stateMachine_.SetCurrentState(EScoreState::open); }
    void Close() { stateMachine_.SetCurrentState(EScoreState::close); }

private:
    Corvane::EnumStateMachine<EScoreState> stateMachine_{"ScoreWidget", false, EScoreState::open};
};

// Flies from a destroyed tower or hero to the score and increases it. It needs a SimplePoolableObject beside it.
class StarWidget : public Corvane::Collectable {
public:
    Corvane::Ref<Corvane::Collector> collector;
    int value = 1;

    Corvane::Collector* GetCollector() const override { return collector.Get(); }
    void Collect() override;

    void Enabled();
};

// The state of a match, for players and spectators: clock, banners, stars and the number of spectators. The template
// MatchBoard fills the screen.
class MatchBoard : public Corvane::Component {
public:
    Corvane::Ref<Corvane::SceneObject> timerGroup, scoreGroup, blitzMode, extraTime, heroStar, towerStar;
    Corvane::Ref<Corvane::Label> timeField;
    Corvane::Ref<Counter> counter;
    Corvane::Ref<Corvane::StateSelector> battleMode;
    Corvane::Ref<ScoreWidget> scoreWidget;
    Corvane::Ref<Corvane::Collector> playerScore, opponantScore, spectatorCount;
    PARTS(timerGroup, scoreGroup, blitzMode, extraTime, heroStar, towerStar, timeField, counter, battleMode,
          scoreWidget, playerScore, opponantScore, spectatorCount)

    // Shows the current state of the match, and updates it as long as the subscriptions last.
    void Follow(MatchGame& match, Corvane::Subscriptions& subscriptions);

    static std::string ClockText(int seconds);  // returns "2:05"
    void SetMatchTime(double seconds);
    void SetState(EMatchCombatState state);
    void SetSpectatorCount(int count);
    void ShowTimer(bool shown) { timerGroup->SetActive(shown); }
    void ShowScores(bool shown) { scoreGroup->SetActive(shown); }

    int PlayerScore() const { return static_cast<int>(playerScore->GetValue()); }
    int OpponantScore() const { return static_cast<int>(opponantScore->GetValue()); }
    void SetScores(int player, int opponant);  // without animation
    void ShowScore() { scoreWidget->Open(); }
    void HideScoreIn(double seconds);
    void ScorePlayerFrom(Corvane::Vec2 screenPos, bool hero) { SendStar(*playerScore, screenPos, hero); }
    void ScoreEnemyFrom(Corvane::Vec2 screenPos, bool hero) { SendStar(*opponantScore, screenPos, hero); }

private:
    void OnEntityDied(const MatchGame& match, const MatchEntity& entity);
    void SendStar(Corvane::Collector& score, Corvane::Vec2 screenPos, bool hero);
    Corvane::Routine CloseScore(double seconds);

    Corvane::RoutineHandle closingScore_;
    std::optional<int> lastTime_, lastSpectatorCount_;
    EMatchCombatState state_ = EMatchCombatState::Normal;
};

}  // namespace Korrund
