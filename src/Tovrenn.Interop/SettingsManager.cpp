/*
 * Holds settings in one process-wide map and passes them between the front end, the native library
 * and remote configuration. Front-end and library writes both end in OnWriteKeyValue, which fills
 * the map and, once remote configuration runs, its defaults. Library reads prefer remote
 * configuration and otherwise use the map, with the login address as an exception. Device settings
 * are separate and come from a text file that is read again on each call.
 */
#include "Tovrenn.Interop/SettingsManager.h"

#include <map>

#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Interop/NativeCallback.h"
#include "base/Files.h"

namespace Korrund {
namespace {

struct SettingsState {
    std::map<std::string, std::string> cache;  // written by the library or the front end
    RemoteConfig remote;
    bool remoteInitialized = false;  // remote configuration has got the cached values as its defaults
};

constexpr const char* loginUrl = "client_gameclient_loginurl";

SettingsState& Settings() {
    static SettingsState state;
    return state;
}

bool RemoteConfigRuns() {
    // Calling an empty std::function throws, so a configuration that was not set must count as not
    // running.
    return Settings().remote.initialized && Settings().remote.initialized();
}

std::string FullKey(const std::string& category, const std::string& key) {
    return "client_" + category + "_" + key;
}

}  // namespace

void SettingsManager::SetupDll() {
    NATIVE(SetWriteKeyValueFunction)(NativeCallback<&OnWriteKeyValue>);
    NATIVE(SetReadKeyValueFunction)(NativeCallback<&OnReadKeyValue>);
}

std::string SettingsManager::GetValue(const std::string& category, const std::string& key,
                                      const std::string& defaultValue) {
    if (!DllUtil::IsInitialized()) return defaultValue;
    const std::string name = FullKey(category, key);
    // The library always gets the login address of the build, never a stored one.
    const auto stored = name == loginUrl ? Settings().cache.find(name) : Settings().cache.end();
    const std::string value =
        stored != Settings().cache.end() ? stored->second : TextOf(NATIVE(GetKeyValue)(name.c_str()));
    return value.empty() ? defaultValue : value;
}

void SettingsManager::SetValue(const std::string& category, const std::string& key, const std::string& value) {
    OnWriteKeyValue(FullKey(category, key), value);
}

std::string SettingsManager::GetNativeValue(std::string_view key) {
    const std::string lines = ReadFile(std::string(DllUtil::DataPath) + "device-settings.txt").value_or("");
    for (std::string_view rest = lines; !rest.empty();) {
        const std::string_view line = rest.substr(0, rest.find('\n'));
        // The extra 1 skips the newline. For "a=1\nb=2" the first pass removes 4 characters; the
        // last line has no newline, so min limits the removal to the 3 that are left.
        rest.remove_prefix(std::min(line.size() + 1, rest.size()));
        const std::size_t equals = line.find('=');
        // The line is split at its first equals sign, so "k=a=b" gives "a=b" for "k". The first
        // matching line wins, and spaces count as part of key and value.
        if (equals != std::string_view::npos && line.substr(0, equals) == key)
            return std::string(line.substr(equals + 1));
    }
    return {};
}

bool SettingsManager::GetNativeValue(std::string_view key, bool defaultValue) {
    const std::string value = GetNativeValue(key);
    // Just the exact texts "true" and "false" decide. A missing key or a text such as "True" gives
    // the default.
    return value == "true" || (value != "false" && defaultValue);
}

bool SettingsManager::OnWriteKeyValue(const std::string& key, const std::string& value) {
    Settings().cache[key] = value;
    if (RemoteConfigRuns()) Settings().remote.setDefaultValue(key, value);
    return true;
}

std::string SettingsManager::OnReadKeyValue(const std::string& key) {
    if (key == loginUrl) return BuildSettings::LoginUrl;
    SettingsState& state = Settings();
    if (RemoteConfigRuns()) {
        if (!state.remoteInitialized) {
            // Values written before remote configuration ran exist in the map alone, so the first
            // read hands them all over as defaults. Later writes pass theirs on in
            // OnWriteKeyValue.
            state.remoteInitialized = true;
            for (const auto& [name, value] : state.cache) state.remote.setDefaultValue(name, value);
        }
        return state.remote.getValue(key);
    }
    const auto cached = state.cache.find(key);
    return cached == state.cache.end() ? "" : cached->second;
}

void SettingsManager::SetRemoteConfig(RemoteConfig config) {
    Settings().remote = std::move(config);
}

std::string SettingsManager::GetRemoteValue(const std::string& key) {
    return RemoteConfigRuns() ? Settings().remote.getValue(key) : "";
}

void SettingsManager::Reset() {
    Settings() = {};
}

}  // namespace Korrund
