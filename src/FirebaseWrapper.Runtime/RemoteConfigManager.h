#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

namespace Corvane {

// Flags, numbers and addresses that can change without a new build. What the service sends counts first, then the
// default. The service is the file remote-config.json in the data folder: {"feature_newsfeed": true}. A change of it
// reaches the running game within a second.
class RemoteConfigManager {
public:
    using Answer = std::function<void(bool succeeded)>;

    // Later calls answer true and change nothing. Defaults that were replaced in an earlier run stay replaced. Throws
    // an Error before AppManager is ready.
    static void Init(Params defaults, const Answer& callback);
    static bool Initialized();

    // T: bool, int, std::int64_t, double or std::string. A key that nobody knows is false, 0 or empty; a value that is
    // no T is an Error.
    template <class T>
    static T GetValue(std::string_view key);

    static bool HasDefault(std::string_view key);
    static void SetDefaultValue(const std::string& key, const Value& value, const Answer& callback = {});
    static void SetDefaultValueBeforeInit(const std::string& key, const Value& value);
    // Asks the service now. Without `forceRefresh` it may answer from what it has sent before.
    static void UpdateValues(const Answer& callback, bool forceRefresh);

    static Signal<const std::vector<std::string>&>& onValuesUpdated();  // the keys

    static void Reset();  // for tests
};

}  // namespace Corvane
