#pragma once

#include <string_view>
#include <vector>

#include "Engine/Animation/AnimatorTable.h"
#include "Engine/Component.h"

namespace Corvane {

class AnimatorHook;

// What an animator plays on one of its layers. All zero while it plays nothing.
struct AnimatorState {
    int nameHash = 0;
    float normalizedTime = 0;  // 1 when it has played once; goes on while the state loops
    float length = 0;          // seconds
    float speed = 0;
    bool loops = false;
};

// Plays a table of states on its object (AnimatorTable.h), between routines and late updates. In a scene file:
// animator="ChestWindow", or animator="none" for a view that has no motions. States and parameters are named by the
// hash of their name.
//
// Each time it is switched on, every layer starts in its first state, unless Play() was called meanwhile.
class Animator : public Component {
public:
    float speed = 1;
    bool paused = false;  // time stands still; the object keeps its values

    void SetTable(std::shared_ptr<const AnimatorTable> table);
    void SetTable(std::string_view name);

    bool HasState(int state, int layer = 0) const;
    AnimatorState State(int layer = 0) const;
    // From the start, or from a part of its length on: 1 shows its end. Does nothing where there is no such state.
    void Play(int state, int layer = 0, float normalizedTime = 0);
    // Moves the animation on by that time at once. With 0 seconds it only checks for a transition.
    void Advance(float seconds);

    const std::vector<AnimatorTable::Parameter>& Parameters() const;
    bool HasParameter(int parameter) const;
    // A trigger stays set until a transition has used it. Setting a parameter that the table lacks does nothing.
    void SetTrigger(int parameter) { Set(parameter, 1); }
    void ResetTrigger(int parameter) { Set(parameter, 0); }
    void SetBool(int parameter, bool value) { Set(parameter, value ? 1 : 0); }
    void SetInteger(int parameter, int value) { Set(parameter, static_cast<float>(value)); }
    void SetFloat(int parameter, float value) { Set(parameter, value); }
    float Get(int parameter) const;  // 0 when there is none

    // Switching a layer off restores the values that it had changed.
    void SetLayerOn(int layer, bool on);

    void Enabled();
    void Disabled();
    void Animate();

private:
    struct Layer {
        const AnimatorTable::State* state = nullptr;
        ClipRun run;
        float time = 0;  // seconds
        bool on = true;
        int visit = 0;  // changes with each state that the layer enters or leaves
    };
    struct Hook {
        const AnimatorTable::State* state;
        Ref<AnimatorHook> hook;
    };
    // What the animator plays at the moment. Calls and hooks may replace the table, so their caller holds a reference.
    struct Playing {
        std::shared_ptr<const AnimatorTable> table;
        std::vector<Layer> layers;
        std::vector<float> values;  // of the parameters
        std::vector<Hook> hooks;
    };
    using HookCall = void (AnimatorHook::*)(Animator&, const AnimatorState&, int);

    Layer* At(int layer) const;
    void AddHooks(const AnimatorTable::State& state);
    void Set(int parameter, float value);
    void Enter(int layer, const AnimatorTable::State& state, float time);
    void Leave(int layer);
    void Step(int layer, float seconds);
    void Tell(int layer, HookCall call);
    void MakeCalls(int layer, float before);
    bool Holds(const AnimatorTable::Condition& condition) const;
    bool Follow(int layer, const std::vector<AnimatorTable::Way>& ways);

    std::shared_ptr<Playing> playing_;  // null without a table
};

// Follows a state of an animator. Written inside the state in the table; it becomes a component of the animated object.
class AnimatorHook : public Component {
public:
    virtual void OnStateEnter(Animator&, const AnimatorState&, int /*layer*/) {}
    virtual void OnStateUpdate(Animator&, const AnimatorState&, int /*layer*/) {}  // every frame after the first
    virtual void OnStateExit(Animator&, const AnimatorState&, int /*layer*/) {}
};

}  // namespace Corvane
