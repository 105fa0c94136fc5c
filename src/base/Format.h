#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "base/Time.h"
#include "base/Value.h"

namespace Corvane {

// Sets the language that numbers and dates are written in, by its two letters. English is the default, and stands in
// for languages without a table.
void SetFormatLanguage(std::string_view language);

// One value that Format() can put into a text.
class FormatValue {
public:
    FormatValue(bool value) : value_(std::string_view(value ? "True" : "False")) {}
    FormatValue(std::signed_integral auto number) : value_(std::int64_t{number}) {}
    FormatValue(std::unsigned_integral auto number) : value_(std::uint64_t{number}) {}
    FormatValue(float number) : value_(number) {}
    FormatValue(double number) : value_(number) {}
    FormatValue(std::string_view text) : value_(text) {}
    FormatValue(const std::string& text) : value_(std::string_view(text)) {}
    FormatValue(const char* text) : value_(std::string_view(text)) {}
    FormatValue(Time time) : value_(time) {}
    FormatValue(const Value& value);  // refers to a text without copying it

    void Write(std::string& out, std::string_view format) const;

private:
    std::variant<std::string_view, std::int64_t, std::uint64_t, float, double, Time> value_;
};

// Puts values into "{0}", "{1}" …; "{{" and "}}" are single braces. Behind a colon stands how to write the value:
//
//     {0:N0}  {0:N2}    1,234  1,234.50    grouped, with that many decimals
//     {0:0.#} {0:00}    0.5  07            digits that always stand (0) and those that stand if needed (#)
//     {0:0.##%}         12.5%              times a hundred; other characters stand as they are
//     {0:t} {0:d}       3:04 PM  3/5/2024  a Time, on the wall clock
//     {0:D} {0:f}       Tuesday, March 5, 2024  and with 3:04 PM behind it
//
// Rounding is half to even. A pattern with a broken brace or a value that isn't there comes back as it is: translators
// write patterns.
std::string FormatList(std::string_view pattern, std::span<const FormatValue> values);

template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
    const std::initializer_list<FormatValue> list{FormatValue(values)...};
    return FormatList(pattern, {list.begin(), list.size()});
}

}  // namespace Corvane
