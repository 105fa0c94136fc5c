#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "base/Namespaces.h"

namespace Corvane {

// How one language writes numbers and dates. In date patterns d, dd, dddd, M, MM, MMMM, yyyy, H, HH, h, mm and tt are
// parts of the date; text between ' is copied.
struct FormatTable {
    std::string_view language;
    std::string_view group, decimal;
    std::string_view shortDate, longDate, shortTime;
    std::string_view am, pm;
    std::array<std::string_view, 7> days;  // from Sunday
    std::array<std::string_view, 12> months;
    // The form that words have behind a whole number, by the Unicode rules for plurals (CLDR): "zero", "one", "two",
    // "few", "many" or "other".
    std::string_view (*pluralForm)(std::uint64_t number);
};

const FormatTable& FindFormatTable(std::string_view language);  // the English table for a language without one

// True for a placeholder's format with plural forms, as in {0:one=# battle|other=# battles}. The form for the number is
// written, with the number for "#"; the last form replaces missing ones.
bool HasPluralForms(std::string_view format);

}  // namespace Corvane
