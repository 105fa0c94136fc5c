#pragma once

#include <sys/resource.h>
#include <unistd.h>

namespace Corvane {

// Lowers the priority of the calling thread below those that the player waits for. An even lower one could keep it from
// finishing on a busy device.
inline void TakeRecordPriority() {
    constexpr int background = 10;
    setpriority(PRIO_PROCESS, static_cast<id_t>(gettid()), background);
}

}  // namespace Corvane
