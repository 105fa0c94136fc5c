/*
 * Keeps the current language and its localizer in one shared state and swaps them when a load
 * succeeds. Init and ChangeLanguage go through LoadLanguage, which numbers the request and
 * attaches Use to the factory's operation. Use installs the localizer, refreshes the labels and
 * announces the change. Init has to come first, since LoadLanguage throws without a factory; until
 * a localizer is there, lookups give back the id.
 */
#include "Corvane.Runtime/foundation/Localisation.h"

#include <set>

#include "Engine/Text/Fonts.h"
#include "Engine/Text/Label.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Format.h"

namespace Corvane {
namespace {

struct Localised {
    SystemLanguage language = SystemLanguage::English;
    std::shared_ptr<ILocalizer> localizer;  // null until the first language has loaded
    // numbers of the last requested and the last finished change, so that an earlier one can't undo a later one
    int asked = 0, answered = 0;
    std::unique_ptr<ILocalizerFactory> factory;
    std::function<void(SystemLanguage, std::function<void()>)> loadAssets;
    // Ids that GetLocaleText found no row for, kept until Reset. std::less<> lets WasMissed search
    // by string_view without building a string.
    std::set<std::string, std::less<>> missed;
    Signal<> languageChanged, refreshForced;
};

// Created at first use. Callers fetch it anew instead of keeping a reference over time, because
// Reset replaces the whole object.
std::unique_ptr<Localised>& State() {
    static auto state = std::make_unique<Localised>();
    return state;
}

void Use(SystemLanguage language, const std::shared_ptr<ILocalizer>& localizer) {
    Localised& state = *State();
    // Localizer and language are both in place before the labels refresh and the listeners run, as
    // these may look up texts at once.
    state.localizer = localizer;
    Localisation::SetCurrentLanguage(language);
    Label::RefreshAll();
    if (!state.loadAssets) return state.languageChanged();
    // The announcement waits until the delegate calls back. The callback asks State() again, since
    // a Reset may have come in between.
    state.loadAssets(language, [] { State()->languageChanged(); });
}

std::shared_ptr<LoadingOperation> LoadLanguage(SystemLanguage language) {
    if (!State()->factory) throw Error("a language can't be loaded before Localisation::Init");
    const auto operation = State()->factory->Create(language);
    const auto use = [language, number = ++State()->asked](const std::shared_ptr<ILocalizer>& localizer) {
        // If French is request 2 and German request 3, and German arrives first, answered is 3 and
        // the late French one is dropped. A null localizer means no texts in that language, and
        // the present one stays.
        if (!localizer || number < State()->answered) return;
        State()->answered = number;
        Use(language, localizer);
    };
    operation->Then(use, [](const Error& error) {
        // A cancelled load is no failure, so it isn't logged.
        if (!dynamic_cast<const Cancelled*>(&error)) DebugLogger::LogException(error);
    });
    return operation;
}

}  // namespace

std::shared_ptr<LoadingOperation> Localisation::Init(SystemLanguage defaultLanguage,
                                                     std::unique_ptr<ILocalizerFactory> factory) {
    State()->factory = std::move(factory);
    SetCurrentLanguage(defaultLanguage);
    return LoadLanguage(defaultLanguage);
}

std::shared_ptr<LoadingOperation> Localisation::ChangeLanguage(SystemLanguage language) {
    // Without a localizer the first language failed to load, and may be tried again.
    if (language == CurrentLanguage() && State()->localizer) {
        // Outdates loads still under way. With English current and French asked as 2, going back
        // to English sets both numbers to 3, so French is ignored when it arrives.
        State()->answered = ++State()->asked;
        return nullptr;
    }
    return LoadLanguage(language);
}

SystemLanguage Localisation::CurrentLanguage() {
    return State()->language;
}

void Localisation::SetCurrentLanguage(SystemLanguage language) {
    // Stored first, because the two calls below derive their code from it.
    State()->language = language;
    Fonts::SetLanguage(GetCurrentLanguageCountryCode());
    SetFormatLanguage(GetCurrentLanguageCountryCode());
}

std::string Localisation::GetCurrentLanguageCountryCode() {
    switch (State()->language) {
        case SystemLanguage::Arabic:
            return "ar";
        case SystemLanguage::French:
            return "fr";
        case SystemLanguage::German:
            return "de";
        case SystemLanguage::Hebrew:
            return "he";
        case SystemLanguage::Italian:
            return "it";
        case SystemLanguage::Japanese:
            return "ja";
        case SystemLanguage::Korean:
            return "ko";
        case SystemLanguage::Portuguese:
            return "pt";
        case SystemLanguage::Spanish:
            return "es";
        case SystemLanguage::Russian:
            return "ru";
        case SystemLanguage::Turkish:
            return "tr";
        // English comes here too. A language without a case of its own gets English fonts and
        // formats, so a new one needs a line above.
        default:
            return "en";
    }
}

void Localisation::LoadAlternativeTable(std::string_view altTable, std::string_view tgtTable) {
    // The rows go into the present localizer, so they are gone when a change of language replaces
    // it.
    if (State()->localizer) State()->localizer->InsertTable(altTable, tgtTable);
}

std::string Localisation::GetLocaleText(std::string_view table, std::string_view id, std::string_view type) {
    if (!State()->localizer) return std::string(id);
    std::string text = State()->localizer->GetLocaleText(table, id, type);
    // A text equal to its id doesn't prove a gap: the row "OK" may well read "OK". Only an id
    // without a row is noted.
    if (text == id && !State()->localizer->Has(table, id)) State()->missed.insert(text);
    return text;
}

bool Localisation::WasMissed(std::string_view id) {
    return State()->missed.contains(id);
}

std::string Localisation::EnumId(std::string_view type, std::string_view value) {
    // GetLocaleText will return this id unchanged while there is no localizer, so the bare value
    // "Red" is shown instead of "Color_Red".
    if (!State()->localizer) return std::string(value);
    return std::string(type) + "_" + std::string(value);
}

std::string Localisation::EnumText(const std::string& id) {
    return GetLocaleText("enum", id);
}

Subscription Localisation::ListenLanguageChange(std::function<void()> handler) {
    return State()->languageChanged.Connect(std::move(handler));
}

void Localisation::ForceRefreshText() {
    State()->refreshForced();
}

Subscription Localisation::ListenForceRefresh(std::function<void()> handler) {
    return State()->refreshForced.Connect(std::move(handler));
}

void Localisation::SetLoadAssetDelegate(std::function<void(SystemLanguage, std::function<void()>)> load) {
    State()->loadAssets = std::move(load);
}

void Localisation::Reset() {
    State() = std::make_unique<Localised>();
    // The new state is English already, but Fonts and the formatting were given the former
    // language and must be told.
    SetCurrentLanguage(SystemLanguage::English);
}

}  // namespace Corvane
