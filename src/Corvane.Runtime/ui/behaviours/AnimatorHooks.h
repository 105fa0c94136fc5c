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

// Sends its message every frame until the state has played once.
class OnUpdateState : public AnimatorHook {
public:
    std::string methodToCall;
    bool upward = false;  // sends it to the objects above, too
    void OnStateUpdate(Animator& animator, const AnimatorState& state, int layer) override;
};

// Sends its message once, when the state has played to its end or is left early.
class OnCompleteState : public AnimatorHook {
public:
    std::string methodToCall;
    bool ignoreExit = false;  // sends nothing when the state is left early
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

// Draws the animated object and all below it with another shader while the state plays.
class SetMaterialOverride : public AnimatorHook {
public:
    std::string shader;
    bool defaultMaterialIsNull = false;  // true: afterwards no material is set; false: the previous ones are restored
    void OnStateEnter(Animator& animator, const AnimatorState& state, int layer) override;
    void OnStateExit(Animator& animator, const AnimatorState& state, int layer) override;

private:
    struct Stored {
        Ref<Graphic> graphic;
        MaterialPtr material;
    };
    std::vector<Stored> stored_;
};

// On the animated object: the message DisableObject switches it off after this frame's updates.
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
