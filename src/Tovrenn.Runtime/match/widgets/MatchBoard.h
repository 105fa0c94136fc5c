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
class ScoreWidget : public Component, public IStateMachineDriver {
public:
    IObservableStateMachine* StateMachine() override { return &stateMachine_; }
    EScoreState State() const { return stateMachine_.CurrentState(); }
    void Open() { stateMachine_.SetCurrentState(EScoreState::open); }
    void Close() { stateMachine_.SetCurrentState(EScoreState::close); }

private:
    EnumStateMachine<EScoreState> stateMachine_{"ScoreWidget", false, EScoreState::open};
};

// Flies from a destroyed tower or hero to the score and increases it. It needs a SimplePoolableObject beside it.
class StarWidget : public Collectable {
public:
    Ref<Collector> collector;
    int value = 1;

    Collector* GetCollector() const override { return collector.Get(); }
    void Collect() override;

    void Enabled();
};

// The state of a match, for players and spectators: clock, banners, stars and the number of spectators. The template
// MatchBoard fills the screen.
class MatchBoard : public Component {
public:
    Ref<SceneObject> timerGroup, scoreGroup, blitzMode, extraTime, heroStar, towerStar;
    Ref<Label> timeField;
    Ref<Counter> counter;
    Ref<StateSelector> battleMode;
    Ref<ScoreWidget> scoreWidget;
    Ref<Collector> playerScore, opponantScore, spectatorCount;
    PARTS(timerGroup, scoreGroup, blitzMode, extraTime, heroStar, towerStar, timeField, counter, battleMode,
          scoreWidget, playerScore, opponantScore, spectatorCount)

    // Shows the current state of the match, and updates it as long as the subscriptions last.
    void Follow(MatchGame& match, Subscriptions& subscriptions);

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
    void ScorePlayerFrom(Vec2 screenPos, bool hero) { SendStar(*playerScore, screenPos, hero); }
    void ScoreEnemyFrom(Vec2 screenPos, bool hero) { SendStar(*opponantScore, screenPos, hero); }

private:
    void OnEntityDied(const MatchGame& match, const MatchEntity& entity);
    void SendStar(Collector& score, Vec2 screenPos, bool hero);
    Routine CloseScore(double seconds);

    RoutineHandle closingScore_;
    std::optional<int> lastTime_, lastSpectatorCount_;
    EMatchCombatState state_ = EMatchCombatState::Normal;
};

}  // namespace Korrund
