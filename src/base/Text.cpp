#include "base/Text.h"

#include <locale.h>

#include <algorithm>
#include <climits>
#include <cwchar>
#include <cwctype>

namespace Corvane {
namespace {

constexpr char LowerLetter(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
}

}  // namespace

std::string LowerCase(std::string_view text) {
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(), LowerLetter);
    return lower;
}

bool SameIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, LowerLetter, LowerLetter);
}

std::string Capitals(std::string_view text) {
    static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    const locale_t before = uselocale(unicode);
    std::string capitals;
    while (!text.empty()) {
        std::mbstate_t reading{}, writing{};
        wchar_t letter = 0;
        const std::size_t size = std::mbrtowc(&letter, text.data(), text.size(), &reading);
        const bool isLetter = size > 0 && size <= text.size();  // error codes are very large sizes
        char bytes[MB_LEN_MAX];
        if (isLetter)
            capitals.append(bytes, std::wcrtomb(bytes, std::towupper(letter), &writing));
        else
            capitals += text.front();
        text.remove_prefix(isLetter ? size : 1);
    }
    uselocale(before);
    return capitals;
}

}  // namespace Corvane
