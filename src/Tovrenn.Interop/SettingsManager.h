#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace Korrund {

// The functions of remote configuration that settings need. `initialized` must return true before the others are
// called.
struct RemoteConfig {
    std::function<bool()> initialized;
    std::function<std::string(const std::string& key)>
        getValue;  // returns the default for a key without a remote value
    std::function<void(const std::string& key, const std::string& value)> setDefaultValue;
};

// Stores the native library's settings in memory. Remote configuration may override each of them once it runs.
class SettingsManager {
public:
    static void SetupDll();  // call it before the library starts

    // Settings of the front end, such as "gameclient", "loginurl". GetValue returns what SetValue stored, also for the
    // login address, which the library always gets from the build. It returns `defaultValue` before the library is
    // started, and for an empty value.
    static std::string GetValue(const std::string& category, const std::string& key, const std::string& defaultValue);
    static void SetValue(const std::string& category, const std::string& key, const std::string& value);

    // Settings of this application that the device stores: lines "key=value" in Data/device-settings.txt. Returns an
    // empty text, or `defaultValue`, for a missing key.
    static std::string GetNativeValue(std::string_view key);
    static bool GetNativeValue(std::string_view key, bool defaultValue);

    // Callbacks of the library.
    static bool OnWriteKeyValue(const std::string& key, const std::string& value);
    static std::string OnReadKeyValue(const std::string& key);

    static void SetRemoteConfig(RemoteConfig config);
    static std::string GetRemoteValue(const std::string& key);  // empty while remote configuration doesn't run

    static void Reset();  // for tests
};

}  // namespace Korrund
