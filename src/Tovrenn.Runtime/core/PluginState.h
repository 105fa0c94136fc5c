#pragma once

#include <string>

#include "Corvane.Runtime/state/ObjectStateMachine.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"

namespace Korrund {

class PluginManager;

// A state of the front end: what the player is in the middle of. Its Context() is the application object.
class PluginState : public Corvane::ObjectState<PluginManager> {
public:
    using ObjectState::ObjectState;

    void Begin() override;
    void Update(float seconds) override;
    void End() override;

    bool IsActive() const { return isActive_; }  // between Begin and End: who answers later asks first

protected:
    virtual void FirstUpdate() {}  // what was set right after the state began is there
    Corvane::IViewManager& Views() const;
    ScreenContext Screens() const;  // for the presenters that it opens, with the session that there is now

private:
    bool isActive_ = false, hasUpdated_ = false;
};

// Where the front end is after an error.
class ErrorStateBase : public PluginState {
public:
    ErrorStateBase() : PluginState("Error") {}
    std::string Error;  // the identifier, which is also that of its text; set right after the state began
};

// Where a recorded match is entered.
class ReplayStateBase : public PluginState {
public:
    ReplayStateBase() : PluginState("Replay") {}
    std::string replayFile;  // set right after the state began, read in its updates
};

}  // namespace Korrund
