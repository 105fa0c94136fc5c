#pragma once

#include <string>

#include "Engine/Animation/Animator.h"
#include "base/Signal.h"

// Small behaviours that scenes can use without code.

namespace Korrund {

// Hides its object when the player presses anywhere else.
class DisableOnClick : public Component {
public:
    void Update();
};

// Sets a flag of the animator to the state of the toggle beside it.
class SetAnimatorBool : public Component {
public:
    std::string boolParameter;
    void Created();

private:
    Subscription toggle_;
};

// When the game is played with a mouse: reduces the inertia of the scroll area beside it, and enables the wheel.
class SetupScrollPC : public Component {
public:
    void Created();
};

// For an animator's state: deactivates the animated object at the end of the state.
class DisableOnComplete : public AnimatorHook {
public:
    void OnStateUpdate(Animator& animator, const AnimatorState& state, int layer) override;
};

// For an animator's state: sets the animator's flag "isSpawned" at the end.
class SetSpawned : public AnimatorHook {
public:
    void OnStateExit(Animator& animator, const AnimatorState&, int layer) override;
};

}  // namespace Korrund
