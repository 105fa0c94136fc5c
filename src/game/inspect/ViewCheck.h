#pragma once

#include "Engine/Routine.h"

namespace Korrund {

// Looks over the topmost view, and over all others that take input, and throws an Error with a line for each fault.
// tests/journeys/README.md says what counts as one, and how a scene marks what is meant so.
Corvane::Routine CheckViews();

}  // namespace Korrund
