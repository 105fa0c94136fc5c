#pragma once

#include <exception>
#include <string_view>

#include "base/Namespaces.h"

namespace Corvane {

// Reports unhandled errors to the developers. Nothing is stored before the player has agreed. Callable from any thread.
class CrashReporter {
public:
    static void SetCollectionEnabled(bool enabled);
    static void SetUserId(std::string_view userId);
    static void SetCustomKey(std::string_view key, std::string_view value);  // added to all later reports
    static void Log(std::string_view text);                                  // adds context for later reports
    static void Report(const std::exception& exception);

    // From now on, reports what reaches the exception sink, and fatal errors.
    static void ListenToExceptions();

    static void Reset();  // for tests, together with DebugLogger::Reset
};

}  // namespace Corvane
