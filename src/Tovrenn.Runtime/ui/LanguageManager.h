#pragma once

#include <string>
#include <string_view>

namespace Korrund {

// Filters swear words out of the chat: those of the device's language, and of each language that was used in this run.
// The lists are in content/words.
class LanguageManager {
public:
    static void EnableLanguageFiltering(bool enabled);
    static std::string ReplaceAll(std::string_view text);  // replaces the words by asterisks while the filter is on

    static void Reset();  // call when the program ends
};

}  // namespace Korrund
