#pragma once

#include <exception>
#include <string_view>

namespace Corvane {

// Errors that nobody could handle, for those who mend them. Nothing is kept before the player has agreed. For any
// thread.
class CrashReporter {
public:
    static void SetCollectionEnabled(bool enabled);
    static void SetUserId(std::string_view userId);
    static void SetCustomKey(std::string_view key, std::string_view value);  // goes with all later reports
    static void Log(std::string_view text);                                  // what may explain a later report
    static void Report(const std::exception& exception);

    // From now on it gets what reaches the exception sink, and what ends the program.
    static void ListenToExceptions();

    static void Reset();  // for tests, together with the sink
};

}  // namespace Corvane
