/*
 * Answers questions for configuration values from two layers: the service's values, and below them
 * the defaults of the build with their stored replacements. Init sets up the defaults, starts the
 * WatchService routine and fetches for the first time. Each fetch goes through FetchAndActivate to
 * Activate, which refuses values that don't fit their default and finds the changed keys.
 * WatchService and SetDefaultValue announce changes through onValuesUpdated. GetValue and the
 * setters other than SetDefaultValueBeforeInit need a started Init.
 */
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"

#include <optional>

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Engine/Preferences.h"
#include "FirebaseWrapper.Runtime/AppManager.h"
#include "FirebaseWrapper.Runtime/device/RemoteConfigFile.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/ReadNumber.h"
#include "base/Text.h"

namespace Corvane {
namespace {

constexpr const char* replacedDefaults = "REMOTE_DEFAULTS";

struct RemoteConfigState {
    Signal<const std::vector<std::string>&> onValuesUpdated;
    // `hasStarted` is set as soon as Init begins its work, `initialized` only if its first fetch
    // succeeds.
    bool hasStarted = false, initialized = false;
    RemoteConfigFile service;
    Params remote, defaults;
    Params replaced;  // defaults that replace those of the build
    RoutineHandle watching;
};

RemoteConfigState& Config() {
    static RemoteConfigState state;
    return state;
}

bool IsStarted() {
    if (!Config().hasStarted) LOG_ERROR("RemoteConfig: You should call the RemoteConfig.Init() before any other call");
    return Config().hasStarted;
}

std::string AsText(const Value& value) {
    const auto* text = std::get_if<std::string>(&value);
    // A text is returned without quotes, null as an empty text and the rest as JSON, so the number
    // 5 and the text "5" give the same result.
    return text ? *text : value.IsNull() ? "" : ToJson(value);
}

// Nothing when the value has another type.
template <class T>
std::optional<T> Converted(const Value& value) {
    const std::string text = AsText(value);
    if constexpr (std::is_same_v<T, std::string>) {
        return text;
    } else if constexpr (std::is_same_v<T, bool>) {
        // "TRUE" is accepted, but "1" isn't a bool.
        if (SameIgnoringCase(text, "true")) return true;
        if (SameIgnoringCase(text, "false")) return false;
        return std::nullopt;
    } else {
        return ReadNumber<T>(text);
    }
}

// True when the value can replace that default.
bool Fits(const Value& value, const Value& standard) {
    if (std::holds_alternative<bool>(standard)) return Converted<bool>(value).has_value();
    if (std::holds_alternative<std::int64_t>(standard)) return Converted<std::int64_t>(value).has_value();
    // Defaults of other types accept everything but null; the conversion is left to GetValue.
    return !value.IsNull();
}

// Applies the values of the service. Returns the keys that have changed.
std::vector<std::string> Activate(const Params& fetched) {
    RemoteConfigState& state = Config();
    Params accepted;
    for (const auto& [key, value] : fetched) {
        const Value* standard = state.defaults.Find(key);
        // A key without a default is accepted unchecked. A refused one is left out of `accepted`,
        // so its earlier remote value goes too: with the default 10 and the remote value 20, a
        // fetched "abc" makes GetValue return 10.
        if (!standard || Fits(value, *standard))
            accepted.Set(key, value);
        else
            LOG_WARNING("RemoteConfig: \"" + key + "\" can't be " + ToJson(value));
    }
    std::vector<std::string> changed;
    const auto differs = [](const Params& from, const Params& in, std::vector<std::string>& keys) {
        for (const auto& [key, value] : from) {
            const Value* other = in.Find(key);
            if ((!other || *other != value) && std::ranges::count(keys, key) == 0) keys.push_back(key);
        }
    };
    // The first pass finds new and altered keys, the second removed ones. From {a: 1, b: 2} to {a:
    // 3, c: 4}, the first gives a and c, the second adds b; a differs there too but is already
    // listed. Both must run before `remote` is replaced.
    differs(accepted, state.remote, changed);
    differs(state.remote, accepted, changed);
    state.remote = std::move(accepted);
    LOG(changed.empty() ? "RemoteConfig were already updated" : "RemoteConfig Values updated");
    return changed;
}

// Returns nothing when the service can't be read; the previous values stay.
std::optional<std::vector<std::string>> FetchAndActivate(bool forceRefresh) {
    try {
        const Params fetched = Config().service.Fetch(forceRefresh);
        LOG("Fetching data completed");
        // Stored after Fetch has returned. If it throws, the old number stays, and the next start
        // again sees a new build and forces a refresh.
        DeviceKeys::RemoteConfigBuild.Set(System::GetBuildNumber());
        Preferences::Save();
        return Activate(fetched);
    } catch (const Error& error) {
        LOG("Failed to Fetch data");
        LOG_ERROR(error.what());
        return std::nullopt;
    }
}

Routine WatchService() {
    while (true) {
        co_await RealSeconds(0.5);
        if (!Config().service.HasChanged()) continue;
        LOG("RemoteConfig: Config Updated");
        const auto changed = FetchAndActivate(false);
        // A failed fetch or one without changes sends no signal; the loop then simply waits for
        // the next change.
        if (changed && !changed->empty()) Config().onValuesUpdated(*changed);
    }
}

// Reads stored replacements of defaults. The defaults themselves come from the build.
void RestoreReplaced() {
    RemoteConfigState& state = Config();
    try {
        // If the stored text can't be parsed, the assignment doesn't happen and `replaced` keeps
        // what it held.
        state.replaced = ParamsFromJson(Preferences::GetText(replacedDefaults, "{}"));
    } catch (const Error& error) {
        DebugLogger::LogException(error);
    }
    for (const auto& [key, value] : state.replaced) {
        const Value* standard = state.defaults.Find(key);
        // A replacement applies only where the build has a default that it fits. Others stay in
        // `replaced` without effect.
        if (standard && Fits(value, *standard)) state.defaults.Set(key, value);
    }
}

}  // namespace

void RemoteConfigManager::Init(Params defaults, const Answer& callback) {
    RemoteConfigState& state = Config();
    if (state.hasStarted) return callback(true);
    if (!AppManager::Initialized()) throw Error("You need to initialized AppManager before any services");
    // Must be set before UpdateValues, which fails through IsStarted otherwise. The defaults must
    // likewise be in place before RestoreReplaced changes them and before the first fetch is
    // checked against them.
    state.hasStarted = true;
    state.defaults = std::move(defaults);
    RestoreReplaced();
    // Compared before the first fetch, because a successful one stores the current build number.
    const bool isNewBuild = DeviceKeys::RemoteConfigBuild.Get() != System::GetBuildNumber();
    state.watching = CoroutineHolder::ExecuteOperation(WatchService());
    UpdateValues(
        [&](bool succeeded) {
            state.initialized = succeeded;
            callback(succeeded);
        },
        isNewBuild);
}

bool RemoteConfigManager::Initialized() {
    return Config().initialized;
}

template <class T>
T RemoteConfigManager::GetValue(std::string_view key) {
    if (!IsStarted()) return T();
    const Value* value = Config().remote.Find(key);
    if (!value) value = Config().defaults.Find(key);
    if (!value) return T();
    if (const std::optional<T> converted = Converted<T>(*value)) return *converted;
    // A value of the wrong type is an error, while an unknown key gives T(), such as 0, false or
    // an empty text.
    throw Error("RemoteConfig: \"" + std::string(key) + "\" is " + ToJson(*value));
}
// The template is defined in this file, so a type needs a line here before other files can ask for
// it.
template bool RemoteConfigManager::GetValue<bool>(std::string_view);
template int RemoteConfigManager::GetValue<int>(std::string_view);
template std::int64_t RemoteConfigManager::GetValue<std::int64_t>(std::string_view);
template double RemoteConfigManager::GetValue<double>(std::string_view);
template std::string RemoteConfigManager::GetValue<std::string>(std::string_view);

bool RemoteConfigManager::HasDefault(std::string_view key) {
    return Config().defaults.Find(key);
}

void RemoteConfigManager::SetDefaultValue(const std::string& key, const Value& value, const Answer& callback) {
    const bool started = IsStarted();
    if (started) {
        LOG("Updating defaults values...");
        Config().defaults.Set(key, value);
        // The replacement is stored for later starts as well. A remote value of the same key still
        // takes precedence in GetValue.
        Preferences::SetText(replacedDefaults, ToJson(Config().replaced.Set(key, value)));
        LOG("Default values updated");
        Config().onValuesUpdated({key});
    }
    if (callback) callback(started);
}

void RemoteConfigManager::SetDefaultValueBeforeInit(const std::string& key, const Value& value) {
    // Loads the stored replacements first; otherwise the write below could lose them. With {a: 1}
    // stored, setting b to 2 stores both keys.
    RestoreReplaced();
    Preferences::SetText(replacedDefaults, ToJson(Config().replaced.Set(key, value)));
}

void RemoteConfigManager::UpdateValues(const Answer& callback, bool forceRefresh) {
    // Calls back before returning. The changed keys aren't announced here; the callback just
    // learns whether the fetch succeeded.
    callback(IsStarted() && FetchAndActivate(forceRefresh).has_value());
}

Signal<const std::vector<std::string>&>& RemoteConfigManager::onValuesUpdated() {
    return Config().onValuesUpdated;
}

void RemoteConfigManager::Reset() {
    RemoteConfigState& state = Config();
    // Stopped first, so the routine doesn't go on with the emptied state. Replacements in
    // Preferences stay and return with the next Init.
    state.watching.Stop();
    state.hasStarted = state.initialized = false;
    state.service = {};
    state.remote = state.defaults = state.replaced = {};
}

}  // namespace Corvane
