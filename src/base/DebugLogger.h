#pragma once

#include <exception>
#include <functional>
#include <string_view>

#include "base/Build.h"

namespace Corvane {

// The one place where caught exceptions that nobody can handle are handed on.
class DebugLogger {
public:
    // Subscribers get every exception, first added first, on the thread that reports it. There is no way to leave.
    static void AddExceptionHandler(std::function<void(const std::exception&)> handler);
    static void LogException(const std::exception& exception);

    // Text for developers. Builds for players drop the calls, and do not work out their arguments.
    static void Write(std::string_view kind, std::string_view text);

    static void Reset();  // for tests
};

// Makes a call at an edge, where no exception may pass: it goes to the sink, and the caller goes on.
template <class Call, class... Args>
void Guarded(const Call& call, const Args&... args) {
    try {
        call(args...);
    } catch (const std::exception& exception) {
        DebugLogger::LogException(exception);
    }
}

}  // namespace Corvane

#define LOG_AS(kind, text) (::Corvane::IsDeveloperBuild() ? ::Corvane::DebugLogger::Write(kind, text) : void())
#define LOG(text) LOG_AS("log", text)
#define LOG_WARNING(text) LOG_AS("warning", text)
#define LOG_ERROR(text) LOG_AS("error", text)
