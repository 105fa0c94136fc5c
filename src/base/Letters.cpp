/*
 * Decodes UTF-8 into one char32_t per code point, so that case and character classes are decided
 * on whole letters, and encodes the result again. SmallLetters and Utf16Length both start with
 * LettersOf. The tests for letters and blanks ask the C library under one fixed locale, so the
 * locale of the process doesn't change their answers.
 */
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
        // A continuation byte has a single leading one, so it can't begin a letter.
        const bool isWhole = ones >= 2 && ones <= 4 && ones <= text.size() &&
                             std::ranges::all_of(text.substr(1, ones - 1), [](char c) { return (c & 0xc0) == 0x80; });
        // The mask removes the length bits. For C3 A9, 0xC3 & 0x1F is 3, and 3 << 6 | 0x29 gives
        // U+00E9.
        char32_t letter = ones == 0 ? first : isWhole ? first & (0x7fu >> ones) : U'\uFFFD';
        for (std::size_t i = 1; isWhole && i < ones; i++) letter = letter << 6 | (text[i] & 0x3f);
        letters += letter;
        // After an invalid byte, decoding resumes at the very next one, so a whole letter behind
        // it isn't lost.
        text.remove_prefix(isWhole ? ones : 1);
    }
    return letters;
}

std::string TextOfLetters(std::u32string_view letters) {
    std::string text;
    for (const char32_t letter : letters) {
        // The number of continuation bytes. U+20AC has 2, so the first byte is the low byte of
        // 0xFF80 >> 2, 0xE0, joined with 0x20AC >> 12, which makes 0xE2.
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

bool IsInvisible(char32_t letter) {
    constexpr std::pair<char32_t, char32_t> ranges[] = {
        {0xAD, 0xAD},     {0x34F, 0x34F},   {0x61C, 0x61C},   {0x115F, 0x1160},   {0x17B4, 0x17B5},  {0x180B, 0x180F},
        {0x200B, 0x200F}, {0x202A, 0x202E}, {0x2060, 0x206F}, {0x2800, 0x2800},   {0x3164, 0x3164},  {0xFE00, 0xFE0F},
        {0xFEFF, 0xFEFF}, {0xFFA0, 0xFFA0}, {0xFFF0, 0xFFFB}, {0x1D173, 0x1D17A}, {0xE0000, 0xE0FFF}};
    return std::ranges::any_of(ranges,
                               [=](const auto& range) { return range.first <= letter && letter <= range.second; });
}

bool IsJoiner(char32_t letter) {
    return letter == 0x200C || letter == 0x200D || letter == 0xFE0F;
}

std::size_t Utf16Length(std::string_view text) {
    const std::u32string letters = LettersOf(text);
    // Letters above U+FFFF are surrogate pairs in UTF-16 and count once more.
    return letters.size() +
           static_cast<std::size_t>(std::ranges::count_if(letters, [](char32_t c) { return c > 0xffff; }));
}

}  // namespace Corvane
