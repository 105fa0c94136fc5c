#pragma once

#include <exception>
#include <functional>
#include <source_location>
#include <string_view>

#include "base/Build.h"

namespace Corvane {

// The exception sink: receives caught exceptions that the program can't handle.
class DebugLogger {
public:
    // Every handler gets every exception, in order of registration, on the thread that reports it. Handlers can't be
    // removed.
    static void AddExceptionHandler(std::function<void(const std::exception&)> handler);
    static void LogException(const std::exception& exception,
                             std::source_location place = std::source_location::current());

    // Writes a line to the developers' log, with the time and the place in the code at its end. Builds for players drop
    // the call without evaluating its arguments.
    static void Write(std::string_view kind, std::string_view text,
                      std::source_location place = std::source_location::current());

    static void Reset();  // for tests
};

// Makes a call that must not let exceptions pass. They go to the sink, and the caller goes on.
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
