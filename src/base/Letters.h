#pragma once

#include <string>
#include <string_view>

#include "base/Namespaces.h"

// Works on texts of players, letter by letter and in any script. Texts are UTF-8.

namespace Corvane {

std::u32string LettersOf(std::string_view text);  // an invalid byte becomes U+FFFD
std::string TextOfLetters(std::u32string_view letters);

char32_t SmallLetter(char32_t letter);  // every I, with or without its dot, becomes "i"
std::string SmallLetters(std::string_view text);

bool IsLetter(char32_t letter);
bool IsControl(char32_t letter);
bool IsBlank(char32_t letter);      // white space and separators, including no-break spaces
bool IsInvisible(char32_t letter);  // draws nothing: a filler, or a mark for the direction of the text or for joining
bool IsJoiner(char32_t letter);     // an invisible mark that words of some scripts need, and emoji

std::size_t Utf16Length(std::string_view text);  // most emoji count twice

}  // namespace Corvane
