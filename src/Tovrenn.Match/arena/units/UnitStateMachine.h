#pragma once

#include <array>

#include "Corvane.Runtime/rendering/sprites/SpriteAnimation.h"
#include "Corvane.Runtime/state/StateMachine.h"
#include "Corvane.Runtime/ui/animation/AnimationState.h"
#include "Tovrenn.Match/arena/units/IUnitData.h"
#include "base/Enum.h"

namespace Korrund {

ENUM(EUnitState, Default, Placement, Spawn, Idle, Produce, Move, Dead, IdleToTarget, IdleTarget, TargetToIdle, PreShot,
     Shot, SpecialShot, PreAttack, Attack, PostAttack)

struct UnitAnimationStateConfiguration : AnimationStateConfiguration {
    bool ignoreClick = false;  // the unit can't be tapped in this state
};

// The name is "Main" for a body and "Shot" for a turret: the first part of the paths of their configurations.
struct UnitContext : AnimationContext {
    IUnitData& unitData;
    bool supportTarget = false;  // the machine aims and shoots
};

// The state of a body or a turret. Each state plays the animation of the unit's template, and ends at once when there
// is none. The transitions stand in the table of UnitStateMachine.cpp.
class UnitStateMachine : public StateMachine<EUnitState> {
public:
    UnitStateMachine(UnitContext context, EUnitState initial);  // the initial state begins within the constructor

    UnitContext& Context() { return context_; }
    void ChangeState(EUnitState state) { SetCurrentState(state); }
    void Update(float seconds);

private:
    friend struct UnitStates;
    static constexpr std::size_t stateCount = static_cast<std::size_t>(EUnitState::PostAttack) + 1;

    struct Shown {
        StateAnimation animation;
        const SpriteAnimation* spriteAnimation = nullptr;
        float duration = 1;
        bool ignoreClick = false;
    };
    Shown& Of(EUnitState state) { return shown_[static_cast<std::size_t>(state)]; }

    void OnEntered(EUnitState state) override;
    void OnLeft(EUnitState state) override;
    void Play(float duration);
    void Advance(float seconds);
    void Complete();

    UnitContext context_;
    float time_ = 0, stateDuration_ = 0;  // of the current state
    bool isComplete_ = false;
    std::array<Shown, stateCount> shown_;
};

}  // namespace Korrund
