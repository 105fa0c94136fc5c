#pragma once

#include <vector>

#include "Engine/Animation/Animator.h"
#include "Engine/Drawing/Material.h"

// Written inside a state of an animator's table (AnimatorTable.h):
//
//     <state name="Hit"><OnCompleteState methodToCall="ShowNumber"/></state>
//
// A message is a call by name of all components of the animated object (MESSAGES).

namespace Corvane {

class Graphic;

class OnEnterState : public AnimatorHook {
public:
    std::string methodToCall;
    void OnStateEnter(Animator& animator, const AnimatorState& state, int layer) override;
};

class OnExitState : public AnimatorHook {
public:
    std::string methodToCall;
    void OnStateExit(Animator& animator, const AnimatorState& state, int layer) override;
};

// Every frame until the state has played once.
class OnUpdateState : public AnimatorHook {
public:
    std::string methodToCall;
    bool upward = false;  // also the objects above
    void OnStateUpdate(Animator& animator, const AnimatorState& state, int layer) override;
};

// Once, when the state has played to its end or is left before.
class OnCompleteState : public AnimatorHook {
public:
    std::string methodToCall;
    bool ignoreExit = false;  // not when it is left before its end
    void OnStateEnter(Animator& animator, const AnimatorState& state, int layer) override;
    void OnStateUpdate(Animator& animator, const AnimatorState& state, int layer) override;
    void OnStateExit(Animator& animator, const AnimatorState& state, int layer) override;

private:
    void Complete(Animator& animator);
    bool completed_ = false;
};

// Gives a parameter a random whole number below `max`.
class Randomize : public AnimatorHook {
public:
    std::string parameter;
    int min = 0, max = 10;
    void OnStateEnter(Animator& animator, const AnimatorState& state, int layer) override;
};

class ResetTriggerOnExit : public AnimatorHook {
public:
    std::string triggerName;
    void OnStateExit(Animator& animator, const AnimatorState& state, int layer) override;
};

// Draws all that the animated object shows with another shader while the state plays.
class SetMaterialOverride : public AnimatorHook {
public:
    std::string shader;
    bool defaultMaterialIsNull = false;  // afterwards everything is drawn the usual way, not as before
    void OnStateEnter(Animator& animator, const AnimatorState& state, int layer) override;
    void OnStateExit(Animator& animator, const AnimatorState& state, int layer) override;

private:
    struct Stored {
        Ref<Graphic> graphic;
        MaterialPtr material;
    };
    std::vector<Stored> stored_;
};

// On the animated object: the message DisableObject switches it off when this frame's updates are done.
class DisableOnExit : public Component {
public:
    void DisableObject() { marked_ = true; }
    MESSAGES(DisableObject)

    void Enabled() { marked_ = false; }
    void LateUpdate();

private:
    bool marked_ = false;
};

}  // namespace Corvane
