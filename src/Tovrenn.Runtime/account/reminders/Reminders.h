#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Time.h"

namespace Korrund {

class ISession;

struct Reminder {
    std::string title, text;
    Time time;  // by the device's clock
};

// All reminders that are useful while the player is away. `now` is the device's time, `serverTime` the same moment on
// the servers' clock.
std::vector<Reminder> RemindersFor(ISession& session, Time now, Time serverTime);
std::optional<Reminder> DailyRewardReminder(ISession& session, Time now, Time serverTime);

}  // namespace Korrund
