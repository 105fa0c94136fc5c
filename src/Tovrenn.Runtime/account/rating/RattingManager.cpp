/*
 * Keeps a count of victories in a row that lasts for the run, and combines it with the stored
 * answers and date to decide whether the rating question is due.
 */
#include "Tovrenn.Runtime/account/rating/RattingManager.h"

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "base/Format.h"

namespace Korrund {
namespace {

struct VictoriesInARow {
    int count = 0;
};

// The date is stored in the format that players see. One that can't be parsed counts as long ago.
bool WasAskedThisWeek() {
    // Counting back from the noon hour keeps each step of 24 hours on the right date even when the
    // clocks change by an hour. At 15:40 the start is 12:40. The loop covers today and the six
    // days before.
    const Time now = Time::Now(), noon = now.AddSeconds((12 - now.Local().hour) * 3600.0);
    for (int daysAgo = 0; daysAgo < 7; daysAgo++)
        if (DeviceKeys::RatedTime.Get() == Format("{0:d}", noon.AddSeconds(-daysAgo * 86400.0))) return true;
    return false;
}

}  // namespace

bool RattingManager::ShouldPromtRating() {
    return KeptForTheRun<VictoriesInARow>().count >= 3 && !Preferences::HasKey(DeviceKeys::RatedVersion.key) &&
           DeviceKeys::RatedStatus.Get() != "dislike" && !WasAskedThisWeek();
}

void RattingManager::Created() {
    KeptForTheRun<VictoriesInARow>() = {};
    stateChanges_ = PluginManager::OnDllStateChanged().Connect([](const std::string& state) {
        if (state != "matchresult") return;
        const std::optional<MatchResultData>& result = MatchManager::MatchResult();
        int& count = KeptForTheRun<VictoriesInARow>().count;
        // A defeat or a missing result starts again at 0: win, win, defeat, win gives 1.
        count = result && result->IsPlayerwinner() ? count + 1 : 0;
    });
}

}  // namespace Korrund
