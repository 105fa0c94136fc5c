#pragma once

#include "Engine/Ref.h"

namespace Korrund {

class PluginManager;

// Creates and starts the application.
Ref<PluginManager> StartApplication();

// Ends the application and the engine.
void EndApplication();

// Sets the preferences of a player who has accepted the terms and completed the tutorial.
void RememberPlayer();

}  // namespace Korrund
