#pragma once

#include <memory>
#include <typeindex>

#include "Corvane.Runtime/state/IObservableStateMachine.h"
#include "Corvane.Runtime/state/StateBehaviours.h"
#include "Corvane.Runtime/ui/BaseView.h"
#include "Corvane.Runtime/ui/SKAnimatorStateMachine.h"
#include "Corvane.Runtime/ui/ViewElement.h"

namespace Corvane {

class AnimatorView;

class AnimatorViewState : public SKAnimatorState<AnimatorView> {
public:
    using SKAnimatorState::SKAnimatorState;
    void Begin() override { DoTransition(); }
    virtual void Back() {}

protected:
    virtual void DoTransition();  // brings the animator into this state
    template <class V>
    V& View() const {  // the view as its own class
        return dynamic_cast<V&>(Context());
    }
};

// Base of nearly all screens and popups. Its animator plays the states Opening, Opened and Closing; where it lacks one,
// the state behaviours below the view say how long that takes, and without any it takes no time. A view without
// `animator=` uses the animations of content/animators/View.xml.
//
//     class PopupTowers : public AnimatorView {
//     public:
//         Ref<Label> title;  // the element with the id "title" of content/scenes/PopupTowers.xml
//         PARTS(title)
//     };
//     VIEW(PopupTowers);
//
// A scene can close it without code: onClick="Close".
class AnimatorView : public BaseView, public IObservableStateMachine, public IStateMachineDriver {
public:
    void RegisterBehaviour(IStateBehaviour& behaviour) override;
    void UnregisterBehaviour(IStateBehaviour& behaviour) override;
    const std::vector<std::string>& GetSupportedStates() const override { return stateNames_; }
    IObservableStateMachine* StateMachine() override { return this; }

protected:
    using StatePtr = std::unique_ptr<AnimatorViewState>;

    // To change a state, derive from one of these classes and return the new state from the function below.
    class TimedState : public AnimatorViewState {  // goes on to the next state when its animation is over
    public:
        using AnimatorViewState::AnimatorViewState;
        void Reason() override;
        void Update(float seconds, const AnimatorState& played) override;

    protected:
        void Wait();

    private:
        double until_ = 0;  // end in game time; 0 when the animator decides
    };
    class OpeningState : public TimedState {
    public:
        OpeningState() : TimedState("Base Layer.Opening") {}
        void Begin() override;
    };
    class OpenedState : public AnimatorViewState {
    public:
        explicit OpenedState(std::string_view name = "Base Layer.Opened") : AnimatorViewState(name) {}
        void Begin() override;
        void Back() override;
    };
    class ClosingState : public TimedState {
    public:
        explicit ClosingState(std::string_view name = "Base Layer.Closing") : TimedState(name) {}
        void Begin() override;
    };
    class ClosedState : public AnimatorViewState {
    public:
        ClosedState() : AnimatorViewState("Closed") {}
        void Begin() override;
    };

    virtual StatePtr GetOpeningState() { return std::make_unique<OpeningState>(); }
    virtual StatePtr GetOpenedState() { return std::make_unique<OpenedState>(); }
    virtual StatePtr GetClosingState() { return std::make_unique<ClosingState>(); }
    virtual StatePtr GetClosedState() { return std::make_unique<ClosedState>(); }

private:
    void CreateStates() final;
    void StepState(float seconds) final;
    void EndState() final;
    bool IsIn(Phase phase) const final;
    void Switch(Phase phase) final { stateMachine_->SwitchState(phases_[phase]); }
    void StateBack() final { static_cast<AnimatorViewState&>(stateMachine_->CurrentState()).Back(); }

    StateBehaviours behaviours_;
    std::unique_ptr<SKAnimatorStateMachine<AnimatorView>> stateMachine_;
    std::vector<std::type_index> phases_;  // the state class of each phase
    std::vector<std::string> stateNames_;
    Subscription stateChanged_;
};

}  // namespace Corvane
