/*
 * Turns user ids, properties and events into lines of text for the service log. Every entry passes
 * through Collect(), which drops it while collection is off, as it is at the start. Dropped
 * entries aren't kept for later.
 */
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"

#include "FirebaseWrapper.Runtime/device/ServiceLog.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

bool collects = false;

void Collect(const std::string& entry) {
    if (collects) ServiceLog::Write("analytics", entry);
}

}  // namespace

void AnalyticsManager::SetAnalyticsCollectionEnabled(bool enabled) {
    collects = enabled;
}

void AnalyticsManager::SetUserId(std::string_view userId) {
    Collect("user id = " + std::string(userId));
}

void AnalyticsManager::SetUserProperty(std::string_view name, std::string_view property) {
    Collect("user property " + std::string(name) + " = " + std::string(property));
}

void AnalyticsManager::LogEvent(std::string_view name, const Params& parameters) {
    Params supported;
    for (const auto& [key, value] : parameters) {
        // Null and bool are reported even while collection is off, so wrong parameters show up
        // early. The event is still recorded with the rest.
        if (value.IsNull() || std::holds_alternative<bool>(value))
            LOG_ERROR(std::string("Unsupported parameter type: ") + (value.IsNull() ? "null" : "bool") + "  " + key);
        else
            supported.Set(key, value);
    }
    // Without supported parameters the entry is just the name, with no empty object after it.
    Collect(std::string(name) + (supported.Empty() ? "" : " " + ToJson(supported)));
}

void AnalyticsManager::LogEvent(std::string_view name, std::string_view parameterName, Value parameterValue) {
    LogEvent(name, Params().Set(parameterName, std::move(parameterValue)));
}

void AnalyticsManager::Reset() {
    collects = false;
}

}  // namespace Corvane
