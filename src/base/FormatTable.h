#pragma once

#include <array>
#include <string_view>

namespace Corvane {

// How one language writes numbers and dates. In date patterns d, dd, dddd, M, MM, MMMM, yyyy, H, HH, h, mm and tt are
// parts of the date; what stands between ' is taken as it is.
struct FormatTable {
    std::string_view language;
    std::string_view group, decimal;
    std::string_view shortDate, longDate, shortTime;
    std::string_view am, pm;
    std::array<std::string_view, 7> days;  // from Sunday
    std::array<std::string_view, 12> months;
};

const FormatTable& FindFormatTable(std::string_view language);  // English when there is none

}  // namespace Corvane
