#pragma once

#include "Engine/Component.h"
#include "Engine/Routine.h"

namespace Korrund {

// For developers' tools: runs a routine to its end at once, with those that it calls. Every wait is cut short.
void ExecuteIterator(Corvane::Component& owner, Corvane::Routine routine);

}  // namespace Korrund
