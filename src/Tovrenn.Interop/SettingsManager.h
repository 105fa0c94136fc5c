#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace Korrund {

// Remote configuration, as far as settings need it. Nothing else is called before `initialized` answers true.
struct RemoteConfig {
    std::function<bool()> initialized;
    std::function<std::string(const std::string& key)> getValue;  // the default where the remote side has none
    std::function<void(const std::string& key, const std::string& value)> setDefaultValue;
};

// Keeps the settings of the native library: in memory, and once remote configuration runs it may override each of them.
class SettingsManager {
public:
    static void SetupDll();  // before the library starts

    // The front end's own reads and writes, such as "gameclient", "loginurl". What SetValue stored is what GetValue
    // finds, also for the login address, which the library always gets from the build. Before the library is started
    // GetValue answers `defaultValue`, as it does for an empty value.
    static std::string GetValue(const std::string& category, const std::string& key, const std::string& defaultValue);
    static void SetValue(const std::string& category, const std::string& key, const std::string& value);

    // The settings that the device keeps for this application, whoever wrote them: lines "key=value" in
    // Data/device-settings.txt. Empty, or `defaultValue`, when there is no such line.
    static std::string GetNativeValue(std::string_view key);
    static bool GetNativeValue(std::string_view key, bool defaultValue);

    // What the library calls.
    static bool OnWriteKeyValue(const std::string& key, const std::string& value);
    static std::string OnReadKeyValue(const std::string& key);

    static void SetRemoteConfig(RemoteConfig config);
    static std::string GetRemoteValue(const std::string& key);  // empty while remote configuration doesn't run

    static void Reset();  // for tests
};

}  // namespace Korrund
