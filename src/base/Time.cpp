#include "base/Time.h"

#include <chrono>
#include <ctime>

#include "base/Repeatable.h"

namespace Corvane {

Time Time::Now() {
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch() + std::chrono::seconds(ClockShift());
    return {std::chrono::duration_cast<std::chrono::milliseconds>(sinceEpoch).count()};
}

Date Time::Local() const {
    const std::int64_t before = milliseconds < 0 && milliseconds % 1000 ? 1 : 0;
    const std::time_t seconds = milliseconds / 1000 - before;
    std::tm local{};
    localtime_r(&seconds, &local);
    return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_wday,
            local.tm_hour,        local.tm_min,     local.tm_sec};
}

}  // namespace Corvane
