#pragma once

#include "Engine/Component.h"
#include "Engine/Routine.h"

namespace Korrund {

// For developers' tools: runs a routine and all routines that it calls to the end at once. All waits are skipped.
void ExecuteIterator(Component& owner, Routine routine);

}  // namespace Korrund
