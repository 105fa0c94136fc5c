/*
 * Declares a view whose phases are states of an ObjectStateMachine. The Build methods supply the
 * states, CreateStates stores them by phase, and Switch, IsIn and StateBack work on the machine
 * through that list. CreateStates therefore has to run before Switch, StepState, StateBack or
 * EndState, which use the machine without a check.
 */
#pragma once

#include "Corvane.Runtime/state/ObjectStateMachine.h"
#include "Corvane.Runtime/ui/BaseView.h"
#include "Corvane.Runtime/ui/ViewElement.h"

namespace Corvane {

class View;

class ViewState : public ObjectState<View> {
public:
    using ObjectState::ObjectState;
    // Does nothing by default, so the back key has no effect while the view opens, closes or is
    // closed. OpenedState overrides it.
    virtual void Back() {}
};

// A view without an animator: opening and closing last as long as its slowest state behaviour.
class View : public BaseView, public IStateMachineDriver {
public:
    ObjectStateMachine<View>* StateMachine() override { return stateMachine_.get(); }

protected:
    using StatePtr = std::shared_ptr<ViewState>;

    class OpeningState : public ViewState {
    public:
        explicit OpeningState(std::string name = "Opening") : ViewState(std::move(name)) {}
        void Begin() override;
        void Update(float seconds) override;

    private:
        // Seconds left, set anew by each Begin, so that the same state object can be used for
        // every opening.
        float countDown_ = 0;
    };
    class OpenedState : public ViewState {
    public:
        explicit OpenedState(std::string name = "Opened") : ViewState(std::move(name)) {}
        void Begin() override;
        void Back() override;
    };
    class ClosingState : public ViewState {
    public:
        explicit ClosingState(std::string name = "Closing") : ViewState(std::move(name)) {}
        void Begin() override;
        void Update(float seconds) override;

    private:
        float countDown_ = 0;
    };
    class ClosedState : public ViewState {
    public:
        explicit ClosedState(std::string name = "Closed") : ViewState(std::move(name)) {}
        void Begin() override;
    };

    // Override these to replace a phase's state. A replacement for opening or closing must itself
    // switch to the next phase, or the view stays in the motion.
    virtual StatePtr BuildOpeningState() { return std::make_shared<OpeningState>(); }
    virtual StatePtr BuildOpenedState() { return std::make_shared<OpenedState>(); }
    virtual StatePtr BuildClosingState() { return std::make_shared<ClosingState>(); }
    virtual StatePtr BuildClosedState() { return std::make_shared<ClosedState>(); }

private:
    void CreateStates() final;
    void StepState(float seconds) final;
    void EndState() final;
    bool IsIn(Phase phase) const final {
        // False for each phase until CreateStates has made the machine.
        return stateMachine_ && stateMachine_->CurrentState() == phases_[phase].get();
    }
    void Switch(Phase phase) final { stateMachine_->SetCurrentState(phases_[phase].get()); }
    // The cast relies on the current state being one of those from the Build methods, which are
    // all ViewState objects.
    void StateBack() final { static_cast<ViewState*>(stateMachine_->CurrentState())->Back(); }
    void BeginMotion();

    std::unique_ptr<ObjectStateMachine<View>> stateMachine_;
    // Owns the states; Switch hands the machine plain pointers to them.
    std::vector<std::shared_ptr<ObjectState<View>>> phases_;  // the state of each phase
    // Declared after the machine, so it is destroyed first and the listener is gone before the
    // signal.
    Subscription stateChanged_;
};

}  // namespace Corvane
