#include "base/Letters.h"

#include <locale.h>
#include <wctype.h>

#include <algorithm>
#include <bit>

namespace Corvane {
namespace {

locale_t Unicode() {
    static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return unicode;
}

}  // namespace

std::u32string LettersOf(std::string_view text) {
    std::u32string letters;
    while (!text.empty()) {
        const auto first = static_cast<unsigned char>(text.front());
        const auto ones = static_cast<std::size_t>(std::countl_one(first));  // the number of bytes of the letter
        const bool isWhole = ones >= 2 && ones <= 4 && ones <= text.size() &&
                             std::ranges::all_of(text.substr(1, ones - 1), [](char c) { return (c & 0xc0) == 0x80; });
        char32_t letter = ones == 0 ? first : isWhole ? first & (0x7fu >> ones) : U'\uFFFD';
        for (std::size_t i = 1; isWhole && i < ones; i++) letter = letter << 6 | (text[i] & 0x3f);
        letters += letter;
        text.remove_prefix(isWhole ? ones : 1);
    }
    return letters;
}

std::string TextOfLetters(std::u32string_view letters) {
    std::string text;
    for (const char32_t letter : letters) {
        const int more = (letter >= 0x80) + (letter >= 0x800) + (letter >= 0x10000);
        text += static_cast<char>((more ? 0xff80u >> more : 0) | letter >> 6 * more);
        for (int i = more - 1; i >= 0; i--) text += static_cast<char>(0x80 | (letter >> 6 * i & 0x3f));
    }
    return text;
}

char32_t SmallLetter(char32_t letter) {
    return letter == U'ı' || letter == U'İ' ? U'i' : towlower_l(letter, Unicode());
}

std::string SmallLetters(std::string_view text) {
    std::u32string letters = LettersOf(text);
    std::ranges::transform(letters, letters.begin(), SmallLetter);
    return TextOfLetters(letters);
}

bool IsLetter(char32_t letter) {
    return iswalpha_l(letter, Unicode());
}

bool IsControl(char32_t letter) {
    return letter < 0x20 || (letter >= 0x7f && letter < 0xa0);
}

bool IsBlank(char32_t letter) {
    constexpr std::u32string_view others = U"\x85\u00A0\u2007\u202F";
    return iswspace_l(letter, Unicode()) || others.find(letter) != others.npos;
}

std::size_t Utf16Length(std::string_view text) {
    const std::u32string letters = LettersOf(text);
    return letters.size() +
           static_cast<std::size_t>(std::ranges::count_if(letters, [](char32_t c) { return c > 0xffff; }));
}

}  // namespace Corvane
