#pragma once

#include <sys/resource.h>
#include <unistd.h>

namespace Corvane {

// The calling thread gives way to all that the player waits for. Any lower, and a busy device would never let it
// finish.
inline void TakeRecordPriority() {
    constexpr int background = 10;
    setpriority(PRIO_PROCESS, static_cast<id_t>(gettid()), background);
}

}  // namespace Corvane
