#pragma once

#include "base/Namespaces.h"

namespace Corvane {

// False in the build for players, which has no log, no console and no login by name. Only Build.cpp is compiled
// differently for it, so both builds share all other objects.
bool IsDeveloperBuild();

}  // namespace Corvane
