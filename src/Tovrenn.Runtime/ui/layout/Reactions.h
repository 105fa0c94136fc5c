#pragma once

#include <string>

#include "Engine/Animation/Animator.h"
#include "base/Signal.h"

// Small reactions that scenes put together without code.

namespace Korrund {

// A press anywhere else hides its object.
class DisableOnClick : public Corvane::Component {
public:
    void Update();
};

// One of the animator's flags follows the toggle beside it.
class SetAnimatorBool : public Corvane::Component {
public:
    std::string boolParameter;
    void Created();

private:
    Corvane::Subscription toggle_;
};

// Where the game is played with a mouse, the scroll area beside it stops soon and follows the wheel.
class SetupScrollPC : public Corvane::Component {
public:
    void Created();
};

// In an animator's state: hides the animated object once the state has played.
class DisableOnComplete : public Corvane::AnimatorHook {
public:
    void OnStateUpdate(Corvane::Animator& animator, const Corvane::AnimatorState& state, int layer) override;
};

// In an animator's state: sets the animator's flag "isSpawned" at the end.
class SetSpawned : public Corvane::AnimatorHook {
public:
    void OnStateExit(Corvane::Animator& animator, const Corvane::AnimatorState&, int layer) override;
};

}  // namespace Korrund
