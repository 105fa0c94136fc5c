#pragma once

#include "Engine/Ref.h"

namespace Korrund {

class PluginManager;

// Puts the application together and starts it.
Corvane::Ref<PluginManager> StartApplication();

}  // namespace Korrund
