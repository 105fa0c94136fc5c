/*
 * Finds out whether the news page has changed since the player last opened it. CheckNewsFeed
 * downloads the page at most once per interval and keeps the time of its last change for the run;
 * calls in between are answered from that value.
 */
#include "Tovrenn.Runtime/lobby/bars/NewsCheck.h"

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"
#include "Tovrenn.Runtime/core/LoadingOperations.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "base/ReadNumber.h"

namespace Korrund {
namespace {

constexpr std::int64_t betweenNewsChecks = 12 * 60 * 60 * 1000;  // milliseconds between two downloads

struct LastNewsFeedCheck {
    Time time;
    std::uint64_t changed = 0;  // last change of the news page, in seconds since 1970
};

// A missing or unreadable key counts as 0, so a known change is unread. Before a change is known,
// 0 < 0 gives false.
bool HasUnreadNews() {
    return ReadNumber<std::uint64_t>(DeviceKeys::NewsTimestamp.Get()).value_or(0) <
           KeptForTheRun<LastNewsFeedCheck>().changed;
}

}  // namespace

// Reads the ten digits right after the marker. A page without the marker, or one that ends too
// early, gives nullopt.
std::optional<std::uint64_t> NewsTimestamp(std::string_view page) {
    constexpr std::string_view marker = "main_style.css?";
    constexpr std::size_t digits = 10;
    const std::size_t at = page.find(marker);
    if (at == page.npos || page.size() < at + marker.size() + digits) return std::nullopt;
    return ReadNumber<std::uint64_t>(page.substr(at + marker.size(), digits));
}

std::shared_ptr<LoadingOperation> CheckNewsFeed(std::function<void(bool)> answer) {
    // With the feature off, `answer` is never called. Null is also returned when the answer came
    // at once.
    if (!RemoteConfigManager::GetValue<bool>("feature_newsfeed")) return nullptr;
    LastNewsFeedCheck& last = KeptForTheRun<LastNewsFeedCheck>();
    const Time now = PluginManager::ServerTime();
    if (now - last.time <= betweenNewsChecks) {
        answer(HasUnreadNews());
        return nullptr;
    }
    // Set before the download starts, so that a call made meanwhile doesn't start another.
    last.time = now;
    const auto download = std::make_shared<WebLoadingOperation>(NewsUrl());
    download->Then([answer = std::move(answer)](const std::string& page) {
        // A page without a readable time leaves the last known change in place.
        if (const auto changed = NewsTimestamp(page)) KeptForTheRun<LastNewsFeedCheck>().changed = *changed;
        answer(HasUnreadNews());
    });
    download->Run();
    return download;
}

}  // namespace Korrund
