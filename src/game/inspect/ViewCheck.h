#pragma once

#include "Engine/Routine.h"

namespace Korrund {

// Checks the topmost view and all others that take input, and throws an Error with a line for each fault.
// tests/journeys/README.md lists the faults, and how a scene marks exceptions.
Routine CheckViews();

}  // namespace Korrund
