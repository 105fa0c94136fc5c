/*
 * Compares the texts of each supported language with the English ones and collects every mistake
 * as a line. CheckTranslations sets up the typefaces, the English texts and the list of terms,
 * then calls CheckLanguage for one language after the other. That goes through the translated rows
 * first and then looks for English rows without a translation. The current language is shared
 * state: it is switched for each language and put back at the end.
 */
#include "game/TranslationCheck.h"

#include <algorithm>
#include <map>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/SceneObject.h"
#include "Engine/Scenes.h"
#include "Engine/Text/Fonts.h"
#include "Tovrenn.Runtime/core/GraphicSettings.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/FormatTable.h"
#include "base/Letters.h"
#include "base/Text.h"
#include "game/GameData.h"
#include "game/WritingCheck.h"

namespace Korrund {
namespace {

void CheckLanguage(SystemLanguage systemLanguage, const XmlLocalizer& english, std::string_view terms,
                   std::vector<std::string>& mistakes) {
    // This name selects the texts and the section of the terms list, while the writing rules get
    // the code below. The code is that of the current language, so the switch must come first.
    const std::string language = LowerCase(EnumName(systemLanguage));
    Localisation::SetCurrentLanguage(systemLanguage);
    const std::string code = Localisation::GetCurrentLanguageCountryCode();
    const XmlLocalizer texts = WrittenTexts(language);
    const AvoidedWords avoided(terms, language);
    std::map<std::string, std::string> countries;  // ids by name
    texts.ForEachText(
        [&](const std::string& table, const std::string& id, const std::string& field, const std::string& text) {
            const auto report = [&](const std::string& what) {
                mistakes.push_back("texts/" + language + ": " + table + ":" + id + " " + what);
            };
            if (!english.Has(table, id))
                return report("has no English row");  // a misspelt id, whose text would never be shown
            const std::string original = english.GetLocaleText(table, id, field);
            if (SlotsAndTags(text) != SlotsAndTags(original)) report("has other placeholders or tags than in English");
            for (const std::string& mistake : WritingMistakes(code, text, original)) report(mistake);
            for (const std::string& mistake : avoided.FindMistakes(id, text)) report(mistake);
            for (const char32_t letter : LettersOf(text))
                if (!Fonts::CanShow(letter))
                    report("has a letter that no typeface has: " + TextOfLetters({&letter, 1}));
            // Two countries with one name couldn't be told apart in a list. Capitals don't count,
            // and the first id stays in the map, so a third one is reported against the first as
            // well.
            if (!id.starts_with("Country_")) return;
            if (const auto [other, isNew] = countries.emplace(SmallLetters(text), id); !isNew)
                report("has the same name as " + other->second);
        });

    for (const std::string& row : english.RowsNotIn(texts))
        if (!row.starts_with("enum:Language_"))  // each has its own name
            mistakes.push_back("texts/" + language + ": " + row + " is missing");
}

}  // namespace

std::vector<std::string> SlotsAndTags(std::string_view text) {
    std::vector<std::string> found;
    // Goes on one letter behind the opening sign, not behind the closing one, so a placeholder
    // within a tag is found too: "<a={0}>" gives "<a={0}>" and "{0}". A sign that is never closed
    // is kept alone.
    for (std::size_t at = text.find_first_of("{<"); at != text.npos; at = text.find_first_of("{<", at + 1)) {
        const std::size_t end = text.find(text[at] == '{' ? '}' : '>', at);
        std::string one(text.substr(at, end == text.npos ? 1 : end - at + 1));
        // Plural forms write a number like N0, which languages without forms use.
        if (const std::size_t colon = one.find(':');
            one.front() == '{' && colon != one.npos && HasPluralForms(std::string_view(one).substr(colon + 1)))
            one.replace(colon, one.npos, ":N0}");
        found.push_back(std::move(one));
    }
    // Word order differs between languages, so the order mustn't count. Sorting also brings equal
    // entries together, which std::unique needs.
    std::ranges::sort(found);
    // Drops repeated placeholders but keeps repeated tags, whose number must agree: "{0} <b> {0}
    // <b>" gives "<b>", "<b>", "{0}".
    found.erase(std::unique(found.begin(), found.end(), [](auto& a, auto& b) { return a == b && a.front() == '{'; }),
                found.end());
    return found;
}

void CheckTranslations(std::vector<std::string>& mistakes) {
    Scene scene("typefaces");
    GraphicSettings::KeepBoldFont();
    scene.AddObject("GraphicSettings").Add<GraphicSettings>(GraphicSettings::FontLog::Silent);
    const SystemLanguage before = Localisation::CurrentLanguage();
    const XmlLocalizer english = WrittenTexts();
    // Stands outside the try below, so an exception here ends the whole check and not just one
    // language.
    const std::string terms = ReadFile(ProgramFolder() / "content/texts/terms.txt").value();
    for (const SystemLanguage language : PlayerPrefsManager::SupportedLanguages()) try {
            CheckLanguage(language, english, terms, mistakes);
        } catch (const std::exception& error) {
            // One language that fails becomes a line of its own, and the next ones are still
            // checked. Mistakes found before the failure stay in the list.
            mistakes.push_back(error.what());
        }
    Localisation::SetCurrentLanguage(before);
}

}  // namespace Korrund
