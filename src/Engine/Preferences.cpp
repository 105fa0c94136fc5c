/*
 * Keeps the preferences in one map in memory that is filled from the file at the first access
 * through Values(). Setters and deletions alter only the map and set a flag; Save() writes the
 * whole map back when that flag is set. The getters ask for one type and fall back to the caller's
 * default when the key is missing or holds the other type.
 */
#include "Engine/Preferences.h"

#include <map>
#include <optional>
#include <variant>

#include "base/DebugLogger.h"
#include "base/Json.h"
#include "base/KeptFile.h"

namespace Corvane {
namespace {

// An entry as it stands in the file: exactly one member is set.
struct StoredPreference {
    std::string key;
    std::optional<int> integer;
    std::optional<std::string> text;
    FIELDS(StoredPreference, key, integer, text)
};
RECORD(StoredPreference)

using PreferenceValue = std::variant<int, std::string>;

// Code outside the class must reach the map through Values(), which makes sure that the file has
// been read.
class PreferenceStore {
public:
    std::map<std::string, PreferenceValue, std::less<>>& Values() {
        if (!loaded_) Load();
        return values_;
    }
    template <class T>
    const T* Find(std::string_view key) {
        const auto found = Values().find(key);
        return found == Values().end() ? nullptr : std::get_if<T>(&found->second);
    }
    void Set(std::string_view key, PreferenceValue value) {
        // try_emplace gives a new key the integer 0, so comparing values alone would miss a new
        // key that is set to 0; isNew covers that. Setting an equal value again leaves the flag as
        // it was.
        const auto [entry, isNew] = Values().try_emplace(std::string(key));
        changed |= isNew || entry->second != value;
        entry->second = std::move(value);
    }
    void Load();
    void Save();

    bool changed = false;

private:
    std::map<std::string, PreferenceValue, std::less<>> values_;
    KeptFile file_{"preferences.json"};
    bool loaded_ = false;
} preferences;

void PreferenceStore::Load() {
    // Set before reading, so a failed read isn't repeated at each access.
    loaded_ = true;
    file_.Read([this](const std::string& text) {
        for (StoredPreference& stored : FromJson<std::vector<StoredPreference>>(text)) {
            // An entry with neither member becomes the integer 0 if its key is new; with both, the
            // text wins. Of two entries with the same key, the later value replaces the earlier.
            PreferenceValue& value = values_[stored.key];
            if (stored.integer) value = *stored.integer;
            if (stored.text) value = std::move(*stored.text);
        }
    });
}

// Reads values_ directly: the flag that leads here is set only after Values() has loaded the file.
void PreferenceStore::Save() {
    std::vector<StoredPreference> all;
    for (const auto& [key, value] : values_) {
        StoredPreference& stored = all.emplace_back();
        stored.key = key;
        if (const int* integer = std::get_if<int>(&value)) stored.integer = *integer;
        if (const std::string* text = std::get_if<std::string>(&value)) stored.text = *text;
    }
    file_.Write(ToJson(all));
    // Reached only if nothing above has thrown; after a failure the flag stays set, and the next
    // Save() writes again.
    changed = false;
}

}  // namespace

int Preferences::GetInt(std::string_view key, int otherwise) {
    const int* value = preferences.Find<int>(key);
    return value ? *value : otherwise;
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise) {
    const std::string* value = preferences.Find<std::string>(key);
    return value ? *value : std::string(otherwise);
}

void Preferences::SetInt(std::string_view key, int value) {
    preferences.Set(key, value);
}
void Preferences::SetText(std::string_view key, std::string_view value) {
    preferences.Set(key, std::string(value));
}

// True for either type, so GetInt() can still give its default for a key that exists.
bool Preferences::HasKey(std::string_view key) {
    return preferences.Values().contains(key);
}

void Preferences::DeleteKey(std::string_view key) {
    const auto found = preferences.Values().find(key);
    if (found == preferences.Values().end()) return;
    preferences.Values().erase(found);
    preferences.changed = true;
}

void Preferences::DeleteAll() {
    // Loads the file first if need be; otherwise a later access would bring the old entries back.
    preferences.Values().clear();
    preferences.changed = true;
}

void Preferences::Save() {
    if (preferences.changed) Guarded([] { preferences.Save(); });
}

void Preferences::Reset() {
    // Drops changes that haven't been saved.
    preferences = {};
}

}  // namespace Corvane
