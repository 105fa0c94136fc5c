/*
 * Masks listed words in chat text through one filter state that the whole process shares. Enabling
 * it adds the lists of the device's language and of the current one, and a listener adds further
 * lists whenever the language changes. ReplaceAll() then masks with whatever was added so far. No
 * list is taken out again until Reset() replaces the whole state.
 */
#include "Tovrenn.Runtime/ui/LanguageManager.h"

#include <algorithm>
#include <span>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Platform.h"
#include "base/Files.h"
#include "base/WordFilter.h"

namespace Korrund {
namespace {

struct WordList {
    SystemLanguage language;
    std::string_view file;  // empty: the language has no list
    bool insideWords = false;
};
constexpr WordList wordLists[] = {
    {SystemLanguage::Arabic, "rtl/ar.txt"},         {SystemLanguage::Chinese, "ltr/zh.txt", true},
    {SystemLanguage::English, "ltr/en.txt"},        {SystemLanguage::French, "ltr/fr.txt"},
    {SystemLanguage::German, "ltr/de.txt"},         {SystemLanguage::Italian, "ltr/it.txt"},
    {SystemLanguage::Japanese, "ltr/ja.txt", true}, {SystemLanguage::Korean, "ltr/ko.txt", true},
    {SystemLanguage::Portuguese, "ltr/pt.txt"},     {SystemLanguage::Russian, "ltr/ru.txt"},
    {SystemLanguage::Spanish, "ltr/es.txt"},        {SystemLanguage::Turkish, "ltr/tr.txt"},
    {SystemLanguage::ChineseSimplified, "", true},  {SystemLanguage::ChineseTraditional, "", true}};

struct ChatFilter {
    bool enabled = true;
    WordFilter words;
    Subscription languageChange;
} chatFilter;

// Lists add up over the calls, but insideWords is worked out anew for the given languages: English
// with Japanese sets it, and English with French afterwards clears it.
void AddFilterForLanguages(std::span<const SystemLanguage> languages) {
    chatFilter.words.insideWords = false;
    for (const WordList& list : wordLists) {
        if (std::ranges::count(languages, list.language) == 0) continue;
        chatFilter.words.insideWords |= list.insideWords;
        // This check comes after the flag, because a language without a list still decides how the
        // other lists are matched.
        if (list.file.empty()) continue;
        // A list that can't be read counts as empty text, so the other languages are still added.
        chatFilter.words.AddList(ReadFile(ProgramFolder() / "content/words" / list.file).value_or(""));
    }
}

void UpdateProfanityFilter() {
    const SystemLanguage languages[] = {LanguageOfCode(Platform::Facts().language), Localisation::CurrentLanguage()};
    if (chatFilter.enabled) AddFilterForLanguages(languages);
}

}  // namespace

void LanguageManager::EnableLanguageFiltering(bool enabled) {
    chatFilter.enabled = enabled;
    // Connects once, however often the filter is switched. The listener stays connected while the
    // filter is off and checks `enabled` itself.
    if (!chatFilter.languageChange)
        chatFilter.languageChange = Localisation::ListenLanguageChange(UpdateProfanityFilter);
    UpdateProfanityFilter();
}

std::string LanguageManager::ReplaceAll(std::string_view text) {
    return chatFilter.enabled ? chatFilter.words.Mask(text) : std::string(text);
}

void LanguageManager::Reset() {
    chatFilter = {};
}

}  // namespace Korrund
