#pragma once

#include <algorithm>
#include <compare>
#include <cstdint>

#include "base/Namespaces.h"

namespace Corvane {

// A moment as local calendar date and time of day.
struct Date {
    int year = 1970;
    int month = 1;  // 1 to 12
    int day = 1;
    int weekday = 4;  // 0 is Sunday
    int hour = 0;
    int minute = 0;
    int second = 0;
    constexpr bool SameDay(const Date& o) const { return year == o.year && month == o.month && day == o.day; }
};

// A moment: milliseconds since 1970-01-01 00:00 UTC.
struct Time {
    std::int64_t milliseconds = 0;

    static Time Now();  // the device's clock
    static constexpr Time FromSeconds(double seconds) {
        // clamped, because files may hold any number
        return {static_cast<std::int64_t>(std::clamp(seconds, -1e15, 1e15) * 1000)};
    }

    constexpr double Seconds() const { return static_cast<double>(milliseconds) / 1000; }
    constexpr Time AddMilliseconds(std::int64_t more) const { return {milliseconds + more}; }
    constexpr Time AddSeconds(double more) const { return {milliseconds + static_cast<std::int64_t>(more * 1000)}; }
    constexpr auto operator<=>(const Time&) const = default;

    Date Local() const;  // in the device's time zone
};

// Milliseconds from `from` to `to`.
constexpr std::int64_t operator-(Time to, Time from) {
    return to.milliseconds - from.milliseconds;
}

}  // namespace Corvane
