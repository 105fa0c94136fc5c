#pragma once

#include <string>

#include "Corvane.Runtime/state/ObjectStateMachine.h"

namespace Korrund {

class PluginManager;

// A state of the front end: what the player is in the middle of. Its Context() is the application object.
class PluginState : public Corvane::ObjectState<PluginManager> {
public:
    using ObjectState::ObjectState;
};

// Shows what went wrong, and the way back.
class ErrorState : public PluginState {
public:
    ErrorState() : PluginState("Error") {}
    std::string Error;  // the identifier; set right after the state began
};

// Plays a recorded match.
class ReplayState : public PluginState {
public:
    ReplayState() : PluginState("Replay") {}
    std::string replayFile;  // set right after the state began, read in its updates
};

}  // namespace Korrund
