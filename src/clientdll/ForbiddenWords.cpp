#include "clientdll/ForbiddenWords.h"

#include <algorithm>
#include <string>

namespace Korrund {
namespace {

// In order. Whole words: "Scunthorpe" may stay.
constexpr std::string_view Words[] = {
    "arse", "arsehole", "ass",   "asshole", "bastard", "bitch",  "bollocks", "bullshit", "cock",
    "crap", "cunt",     "damn",  "dick",    "fuck",    "fucker", "fucking",  "idiot",    "moron",
    "piss", "prick",    "pussy", "shit",    "slut",    "twat",   "wanker",   "whore",
};
static_assert(std::is_sorted(std::begin(Words), std::end(Words)));

bool IsLetter(char c) {
    return (c >= 'a' && c <= 'z') || static_cast<unsigned char>(c) >= 0x80;
}

}  // namespace

bool HasForbiddenWord(std::string_view text) {
    std::string word;
    for (std::size_t i = 0; i <= text.size(); i++) {
        const char c = i < text.size() ? text[i] : ' ';
        const char lower = c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
        if (IsLetter(lower)) {
            word += lower;
        } else {
            if (std::binary_search(std::begin(Words), std::end(Words), word)) return true;
            word.clear();
        }
    }
    return false;
}

}  // namespace Korrund
