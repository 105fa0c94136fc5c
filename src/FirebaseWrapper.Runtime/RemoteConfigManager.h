#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

namespace Corvane {

// Flags, numbers and addresses that can change without a new build. A value of the service has priority over the
// default. The service is the file remote-config.json in the data folder: {"feature_newsfeed": true}. Changes of it
// reach the running game within a second.
class RemoteConfigManager {
public:
    using Answer = std::function<void(bool succeeded)>;

    // Later calls report success and change nothing. Defaults that were replaced in an earlier run stay replaced.
    // Throws an Error before AppManager is ready.
    static void Init(Params defaults, const Answer& callback);
    static bool Initialized();

    // T: bool, int, std::int64_t, double or std::string. An unknown key gives false, 0 or an empty text; a value of
    // another type throws an Error.
    template <class T>
    static T GetValue(std::string_view key);

    static bool HasDefault(std::string_view key);
    static void SetDefaultValue(const std::string& key, const Value& value, const Answer& callback = {});
    static void SetDefaultValueBeforeInit(const std::string& key, const Value& value);
    // Requests the values now. Without `forceRefresh` the service may return cached ones.
    static void UpdateValues(const Answer& callback, bool forceRefresh);

    static Signal<const std::vector<std::string>&>& onValuesUpdated();  // sent with the changed keys

    static void Reset();  // for tests
};

}  // namespace Corvane
