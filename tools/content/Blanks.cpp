#include "content/Blanks.h"

#include <array>
#include <cmath>
#include <cstdio>

#include "Engine/Drawing/ThemeColors.h"
#include "base/Error.h"
#include "base/ReadNumber.h"

namespace Corvane {
namespace {

std::string ToHex(std::uint32_t rgb) {
    std::array<char, 8> text{};
    std::snprintf(text.data(), text.size(), "#%06x", rgb & 0xffffffu);
    return text.data();
}

std::string Value(std::string_view name, const Values& values) {
    if (const auto found = values.find(name); found != values.end()) return FillBlanks(found->second, values);
    if (name.starts_with('#')) return std::string(name);
    if (const ThemeColor* color = FindThemeColor(name)) return ToHex(color->hex >> 8);
    constexpr std::string_view shades[] = {"light", "mid", "dark"};
    for (int i = 0; i < 3; i++)
        if (name == shades[i]) return Value(Value("look", values) + "-" + std::to_string(i + 1), values);
    throw Error("no attribute and no colour is called \"" + std::string(name) + "\"");
}

std::uint32_t ToNumber(std::string_view text, int base) {
    if (const auto number = ReadNumber<std::uint32_t>(text, base)) return *number;
    throw Error("\"" + std::string(text) + "\" is no number");
}

std::string Mix(const std::string& first, std::uint32_t percent, const std::string& second) {
    if (first.size() != 7 || second.size() != 7) throw Error("only colours as #rrggbb can be mixed");
    const std::uint32_t a = ToNumber(first.substr(1), 16), b = ToNumber(second.substr(1), 16);
    std::uint32_t mixed = 0;
    for (int shift = 0; shift < 24; shift += 8)
        mixed |= ((a >> shift & 255) * percent + (b >> shift & 255) * (100 - percent) + 50) / 100 << shift;
    return ToHex(mixed);
}

std::string Evaluate(std::string_view blank, const Values& values) {
    if (!blank.starts_with("mix ")) return Value(blank, values);
    const std::vector<std::string> words = Words(blank);
    if (words.size() != 4) throw Error("a mix is written {mix light 72 mid}");
    return Mix(Value(words[1], values), std::min(ToNumber(words[2], 10), 100u), Value(words[3], values));
}

}  // namespace

std::string FillBlanks(std::string_view text, const Values& values) {
    std::string filled;
    while (true) {
        const std::size_t open = text.find('{');
        filled += text.substr(0, open);
        if (open == std::string_view::npos) return filled;
        const std::size_t close = text.find('}', open);
        if (close == std::string_view::npos) throw Error("a blank lacks its closing brace");
        filled += Evaluate(text.substr(open + 1, close - open - 1), values);
        text.remove_prefix(close + 1);
    }
}

std::vector<std::string> Words(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n";
    std::vector<std::string> words;
    for (std::size_t at = text.find_first_not_of(blanks); at != std::string_view::npos;) {
        const std::size_t end = std::min(text.find_first_of(blanks, at), text.size());
        words.emplace_back(text.substr(at, end - at));
        at = text.find_first_not_of(blanks, end);
    }
    return words;
}

}  // namespace Corvane
