#pragma once

#include <string>
#include <string_view>

namespace Korrund {

// Keeps rude words out of the chat: those of the device's language, and of each that the game was in during this run.
// The lists stand in content/words.
class LanguageManager {
public:
    static void EnableLanguageFiltering(bool enabled);
    static std::string ReplaceAll(std::string_view text);  // with stars in their place, while the filter is on

    static void Reset();  // when the program ends
};

}  // namespace Korrund
