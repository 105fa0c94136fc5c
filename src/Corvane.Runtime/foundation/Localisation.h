#pragma once

#include <functional>

#include "Corvane.Runtime/foundation/ILocalizer.h"
#include "base/Enum.h"
#include "base/Signal.h"
#include "base/TypeName.h"

namespace Corvane {

// Every text that the player reads, by table, id and field, in the current language. A text that is missing shows its
// id.
class Localisation {
public:
    // These two return an operation that the caller runs. Init makes the language current at once, ChangeLanguage when
    // its texts have loaded. After a failure, which is logged, the previous language stays.
    static std::shared_ptr<LoadingOperation> Init(SystemLanguage defaultLanguage,
                                                  std::unique_ptr<ILocalizerFactory> factory);
    // Null when there is nothing to do.
    static std::shared_ptr<LoadingOperation> ChangeLanguage(SystemLanguage language);

    static SystemLanguage CurrentLanguage();
    static void SetCurrentLanguage(SystemLanguage language);  // loads nothing
    static std::string GetCurrentLanguageCountryCode();       // "pt"; "en" for a language that the game isn't in

    // Overrides rows of the target table with those of the same id in the alternative one, until the next change of
    // language.
    static void LoadAlternativeTable(std::string_view altTable, std::string_view tgtTable);

    static std::string GetLocaleText(std::string_view table, std::string_view id, std::string_view type = "text");
    static bool WasMissed(std::string_view id);  // true when the id was shown because its text is missing

    // The display text of an enumeration's value: that of the row "Type_Value" in the table "enum".
    template <NamedEnum E>
    static std::string GetLocaleEnum(E value) {
        return EnumText(GetLocaleEnumId(value));
    }
    template <NamedEnum E>
    static std::string GetLocaleEnumId(E value) {
        return EnumId(TypeName<E>(), EnumName(value));
    }

    [[nodiscard]] static Subscription ListenLanguageChange(std::function<void()> handler);
    // All labels lay their texts out again.
    static void ForceRefreshText();
    [[nodiscard]] static Subscription ListenForceRefresh(std::function<void()> handler);

    // The callback loads what else a language needs, such as typefaces. The change is announced when it calls back.
    static void SetLoadAssetDelegate(std::function<void(SystemLanguage, std::function<void()>)> load);

    static void Reset();  // for tests

private:
    static std::string EnumId(std::string_view type, std::string_view value);
    static std::string EnumText(const std::string& id);
};

}  // namespace Corvane
