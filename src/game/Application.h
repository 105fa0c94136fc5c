#pragma once

#include "Engine/Ref.h"

namespace Korrund {

class PluginManager;

// Puts the application together and starts it.
Corvane::Ref<PluginManager> StartApplication();

// Takes it apart again, and the engine with it.
void EndApplication();

// Leaves behind what an earlier run would have: the player has accepted the terms and knows the tutorial.
void RememberPlayer();

}  // namespace Korrund
