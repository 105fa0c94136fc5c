/*
 * Fills patterns such as "{0:N1}" with numbers, texts and times in the current language.
 * FormatList parses the pattern and hands each value with its format to FormatValue::Write, which
 * picks a plural form or writes by the value's type. Numbers become a Decimal first, so that
 * rounding and layout work on decimal digits and not on binary fractions. Separators, names, date
 * patterns and the plural rule come from the table that `current` points to, so SetFormatLanguage
 * affects all later output.
 */
#include "base/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "base/FormatTable.h"

namespace Corvane {
namespace {

const FormatTable* current = &FindFormatTable("en");

// A number as its decimal digits: 0.<digits> times ten to the power of `point`. No digits are 0.
struct Decimal {
    bool negative = false;
    // 1234.5 has the digits 12345 and point 4; 0.05 has the digit 5 and point -1.
    int point = 0;
    std::string digits;

    // Keeps point + decimals digits. 9.96 with one decimal keeps two of 996; the 6 rounds up, both
    // nines fall away, and the digits become 1 with point 2, which is 10.
    void Round(int decimals) {  // halves away from zero, as people do
        const int keep = point + decimals;
        if (keep >= static_cast<int>(digits.size())) return;
        // The first dropped place lies before the first digit, as for 0.004 with one decimal, so
        // nothing can round up.
        if (keep < 0) return digits.clear();
        const bool up = digits[static_cast<std::size_t>(keep)] >= '5';
        digits.resize(static_cast<std::size_t>(keep));
        if (up) {
            while (!digits.empty() && digits.back() == '9') digits.pop_back();
            if (digits.empty()) {
                digits = "1";
                point++;
            } else {
                digits.back()++;
            }
        }
        while (!digits.empty() && digits.back() == '0') digits.pop_back();
    }
    // Places outside the stored digits read as 0, so callers can ask for leading and trailing
    // zeros.
    char At(int place) const {  // 0 is the first digit behind the decimal point, -1 the one before it
        const int i = place + point;
        return i >= 0 && i < static_cast<int>(digits.size()) ? digits[static_cast<std::size_t>(i)] : '0';
    }
    // 1200 is stored as 12 with point 4; the difference of -2 counts as no decimals.
    int Decimals() const { return std::max(0, static_cast<int>(digits.size()) - point); }
};

template <class T>
Decimal ToDecimal(T number) {
    char text[40] = {};
    const char* end;
    if constexpr (std::is_floating_point_v<T>)
        end = std::to_chars(text, text + sizeof text, number, std::chars_format::scientific).ptr;
    else
        end = std::to_chars(text, text + sizeof text, number).ptr;
    Decimal decimal;
    const char* at = text;
    if (*at == '-') {
        decimal.negative = true;
        at++;
    }
    const char* const exponent = std::find(at, end, 'e');
    for (; at != exponent; at++)
        if (*at != '.') decimal.digits += *at;
    if constexpr (std::is_floating_point_v<T>) {
        // from_chars accepts no plus sign, so it is skipped.
        const char* from = exponent + 1;
        if (*from == '+') from++;
        std::from_chars(from, end, decimal.point);
        // Scientific notation has one digit before its point, Decimal has none: 1.2345e+03 becomes
        // 0.12345 with point 4.
        decimal.point++;
    } else {
        decimal.point = static_cast<int>(decimal.digits.size());
    }
    while (!decimal.digits.empty() && decimal.digits.back() == '0') decimal.digits.pop_back();
    // Zero has lost its only digit above; its point must be 0 too, or it would count as a place.
    if (decimal.digits.empty()) decimal.point = 0;
    return decimal;
}

// Writes at least `whole` digits before the point, and between `least` and `most` behind it.
void WriteDigits(std::string& out, const Decimal& number, int whole, int least, int most, bool grouped) {
    // Counts down to the place just before the decimal point. A number below 1 has a point of 0 or
    // less, so `whole` alone decides whether a 0 stands there.
    for (int place = std::max(number.digits.empty() ? 0 : number.point, whole); place > 0; place--) {
        out += number.At(-place);
        // In 1234567 the separator follows places 7 and 4, which gives groups of 1, 234 and 567.
        if (grouped && place > 1 && place % 3 == 1) out += current->group;
    }
    const int decimals = std::min(most, std::max(least, number.Decimals()));
    if (decimals > 0) out += current->decimal;
    for (int place = 0; place < decimals; place++) out += number.At(place);
}

// The first run of 0, # and . is replaced by the number; the rest of the format is copied.
void WriteCustom(std::string& out, Decimal number, std::string_view format) {
    // Without a placeholder both ends are the length of the format, so the format is copied and no
    // number appears.
    const std::size_t begin = std::min(format.find_first_of("0#."), format.size());
    const std::size_t end = std::min(format.find_first_not_of("0#.", begin), format.size());
    const std::string_view digits = format.substr(begin, end - begin);
    const std::string_view before = digits.substr(0, digits.find('.'));
    // Without a point before.size() + 1 would lie past the end, where substr throws; the minimum
    // makes this part empty.
    const std::string_view behind = digits.substr(std::min(before.size() + 1, digits.size()));
    // Digits are required from the first 0 on: #00 needs two, and # alone none, so 0.5 in #.#
    // starts with the decimal separator.
    const std::size_t firstZero = std::min(before.find('0'), before.size());
    const int whole = static_cast<int>(before.size() - firstZero);
    // rfind gives npos when there is no 0, and npos + 1 is 0.
    const int least = static_cast<int>(behind.rfind('0') + 1);

    // Moving the point by two multiplies by 100 without a rounding error. It must come before
    // Round, which counts places of the number as shown.
    if (format.find('%') != format.npos && !number.digits.empty()) number.point += 2;
    number.Round(static_cast<int>(behind.size()));
    // Tested after rounding, so that -0.001 in the format 0.0 gets no minus sign.
    if (number.negative && !number.digits.empty()) out += '-';
    out += format.substr(0, begin);
    if (!digits.empty()) WriteDigits(out, number, whole, least, static_cast<int>(behind.size()), false);
    out += format.substr(end);
}

constexpr int mostDecimals = 15;  // a double has no more

template <class T>
void WriteNumber(std::string& out, T number, std::string_view format) {
    // These must leave here, because to_chars gives them no digits and no exponent for ToDecimal
    // to read.
    if constexpr (std::is_floating_point_v<T>)
        if (!std::isfinite(number)) {
            out += std::isnan(number) ? "NaN" : number < 0 ? "-∞" : "∞";
            return;
        }
    Decimal decimal = ToDecimal(number);
    if (!format.empty() && format[0] != 'N') return WriteCustom(out, std::move(decimal), format);
    // N alone means two decimals, and so does N with something unreadable behind it, because
    // from_chars then leaves the value.
    int decimals = 2;
    // An empty format shows all digits of the number and no group separators.
    if (format.empty())
        decimals = decimal.Decimals();
    else if (format.size() > 1)
        std::from_chars(format.data() + 1, format.data() + format.size(), decimals);
    // N99 gives 15 decimals, and a negative count none.
    if (!format.empty()) decimals = std::clamp(decimals, 0, mostDecimals);
    decimal.Round(decimals);
    if (decimal.negative && !decimal.digits.empty()) out += '-';
    WriteDigits(out, decimal, 1, decimals, decimals, !format.empty());
}

void WritePadded(std::string& out, int number, std::size_t width) {
    const std::string digits = std::to_string(number);
    if (digits.size() < width) out.append(width - digits.size(), '0');
    out += digits;
}

// A run of the same letter is one field, and its length is the least width: for day 5, d gives 5
// and dd gives 05. Longer numbers are not cut, so yy writes all of 2024.
void WriteDate(std::string& out, const Date& date, std::string_view pattern) {
    for (std::size_t i = 0; i < pattern.size();) {
        const char letter = pattern[i];
        if (letter == '\'') {
            // Quoted text is copied without its quotes. If the closing quote is absent, it reaches
            // to the end of the pattern.
            const std::size_t end = std::min(pattern.find('\'', i + 1), pattern.size());
            out += pattern.substr(i + 1, end - i - 1);
            i = end + 1;
            continue;
        }
        const std::size_t count = std::min(pattern.find_first_not_of(letter, i), pattern.size()) - i;
        i += count;
        switch (letter) {
            case 'd':
                count < 4 ? WritePadded(out, date.day, count)
                          : void(out += current->days[static_cast<std::size_t>(date.weekday)]);
                break;
            case 'M':
                count < 4 ? WritePadded(out, date.month, count)
                          : void(out += current->months[static_cast<std::size_t>(date.month - 1)]);
                break;
            case 'y':
                WritePadded(out, date.year, count);
                break;
            case 'H':
                WritePadded(out, date.hour, count);
                break;
            case 'h':
                // Maps hours 0 and 12 to 12, and 13 to 1.
                WritePadded(out, (date.hour + 11) % 12 + 1, count);
                break;
            case 'm':
                WritePadded(out, date.minute, count);
                break;
            case 't':
                out += date.hour < 12 ? current->am : current->pm;
                break;
            default:
                out.append(count, letter);
        }
    }
}

// The formats are t for the time, d and D for the short and the long date. Others, the empty one
// included, give the long date and the time.
void WriteTime(std::string& out, Time time, std::string_view format) {
    const Date date = time.Local();
    if (format == "t") return WriteDate(out, date, current->shortTime);
    if (format == "d") return WriteDate(out, date, current->shortDate);
    WriteDate(out, date, current->longDate);
    if (format == "D") return;
    out += ' ';
    WriteDate(out, date, current->shortTime);
}

// Converts an argument to the whole number that the format N0 shows, without its sign. Texts give 0.
struct WholeNumber {
    template <class T>
    std::uint64_t operator()(const T& value) const {
        if constexpr (std::is_arithmetic_v<T>) {
            const double whole = std::round(std::abs(static_cast<double>(value)));
            // The limit keeps the cast within range, since a larger double may not fit. NaN fails
            // the comparison too and gives 0.
            if (whole < 1e18) return static_cast<std::uint64_t>(whole);
        }
        return 0;
    }
};

// The form of that name in "one=…|other=…"; the last one if there is none.
std::string_view FindForm(std::string_view forms, std::string_view name) {
    for (;;) {
        const std::size_t end = forms.find('|');
        const std::string_view form = forms.substr(0, end);
        const std::size_t equals = form.find('=');
        // A last form without = is returned whole, because npos + 1 is 0.
        if (end == forms.npos || form.substr(0, equals) == name) return form.substr(equals + 1);
        forms.remove_prefix(end + 1);
    }
}

}  // namespace

void SetFormatLanguage(std::string_view language) {
    current = &FindFormatTable(language);
}

// Takes over whichever alternative the Value holds; an empty one leaves value_ at its initial
// state. Texts are kept as views, so their characters must outlive this object.
FormatValue::FormatValue(const Value& value) {
    const auto take = [this]<class T>(const T& one) {
        if constexpr (!std::is_same_v<T, std::monostate>) value_ = FormatValue(one).value_;
    };
    std::visit(take, static_cast<const Value::variant&>(value));
}

void FormatValue::Write(std::string& out, std::string_view format) const {
    if (HasPluralForms(format)) {
        // The form is chosen by the rounded number, the same that # shows: 1.4 appears as 1 and
        // takes the form for 1.
        std::string_view form = FindForm(format, current->pluralForm(std::visit(WholeNumber{}, value_)));
        // Each # becomes the value, so "one=# card|other=# cards" gives "3 cards" when the
        // language's rule answers other for 3.
        for (std::size_t mark; (mark = form.find('#')) != form.npos; form.remove_prefix(mark + 1)) {
            out += form.substr(0, mark);
            Write(out, "N0");
        }
        out += form;
    } else if (const auto* text = std::get_if<std::string_view>(&value_)) {
        // A text ignores its format, unless that has plural forms.
        out += *text;
    } else if (const auto* time = std::get_if<Time>(&value_)) {
        WriteTime(out, *time, format);
    } else {
        std::visit(
            [&](const auto& number) {
                if constexpr (std::is_arithmetic_v<std::decay_t<decltype(number)>>) WriteNumber(out, number, format);
            },
            value_);
    }
}

// Doubled braces give one brace. A pattern with a stray brace, a bad index or an index without a
// value comes back unchanged, without the parts already filled in.
std::string FormatList(std::string_view pattern, std::span<const FormatValue> values) {
    std::string out;
    // short texts fit into the string without an allocation
    if (pattern.size() > out.capacity()) out.reserve(pattern.size() + 16);
    for (std::size_t i = 0; i < pattern.size(); i++) {
        const char c = pattern[i];
        if (c != '{' && c != '}') {
            out += c;
        } else if (i + 1 < pattern.size() && pattern[i + 1] == c) {
            out += c;
            i++;
        } else {
            // The first closing brace ends the placeholder, so a format can't contain one.
            const std::size_t end = pattern.find('}', i);
            if (c == '}' || end == pattern.npos) return std::string(pattern);
            std::string_view inside = pattern.substr(i + 1, end - i - 1);
            std::size_t index = 0;
            const auto [rest, error] = std::from_chars(inside.data(), inside.data() + inside.size(), index);
            inside.remove_prefix(static_cast<std::size_t>(rest - inside.data()));
            // Behind the index only the end or a colon may follow, so {0x} is refused.
            if (error != std::errc{} || index >= values.size() || !(inside.empty() || inside[0] == ':'))
                return std::string(pattern);
            values[index].Write(out, inside.empty() ? inside : inside.substr(1));
            i = end;
        }
    }
    return out;
}

}  // namespace Corvane
