#include "base/Time.h"

#include <chrono>

namespace Corvane {

Time Time::Now() {
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return {std::chrono::duration_cast<std::chrono::milliseconds>(sinceEpoch).count()};
}

}  // namespace Corvane
