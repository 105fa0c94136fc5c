#pragma once

#include <string>

#include "Corvane.Runtime/state/ObjectStateMachine.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"

namespace Korrund {

class PluginManager;

// A state of the front end, such as the lobby or a match. Its Context() is the application object.
class PluginState : public ObjectState<PluginManager> {
public:
    using ObjectState::ObjectState;

    void Begin() override;
    void Update(float seconds) override;
    void End() override;

    bool IsActive() const { return isActive_; }  // true between Begin and End; check it in late callbacks

protected:
    virtual void FirstUpdate() {}  // first update; values set right after the state was entered are available
    IViewManager& Views() const;
    ScreenContext Screens() const;  // context for this state's presenters, with the current session

private:
    bool isActive_ = false, hasUpdated_ = false;
};

// The front end's state after an error.
class ErrorStateBase : public PluginState {
public:
    ErrorStateBase() : PluginState("Error") {}
    std::string Error;  // the error's id, which is also the id of its text; set right after the state was entered
};

// The state that enters a recorded match.
class ReplayStateBase : public PluginState {
public:
    ReplayStateBase() : PluginState("Replay") {}
    std::string replayFile;  // set right after the state was entered
};

}  // namespace Korrund
