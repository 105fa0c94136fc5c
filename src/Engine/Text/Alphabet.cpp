/*
 * Makes sort keys: each letter is split into its base letter and marks, the marks are dropped and
 * the rest becomes small, so "Élan" gives "elan".
 */
#include "Engine/Text/Alphabet.h"

#include <glib.h>

#include "base/Letters.h"

namespace Corvane {

std::string AlphabeticalKey(std::string_view text) {
    std::u32string key;
    for (const char32_t letter : LettersOf(text)) {
        gunichar parts[G_UNICHAR_MAX_DECOMPOSITION_LENGTH];
        const gsize count = g_unichar_fully_decompose(letter, FALSE, parts, std::size(parts));
        for (gsize i = 0; i < count; i++)
            if (!g_unichar_ismark(parts[i])) key += SmallLetter(parts[i]);
    }
    return TextOfLetters(key);
}

}  // namespace Corvane
