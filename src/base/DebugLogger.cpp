/*
 * Passes exceptions to registered handlers and writes the developers' log to stderr. LogException
 * logs the exception first in developer builds, then calls the handlers one by one. It shares the
 * Sink with AddExceptionHandler, and both hold its mutex only while they use the list.
 */
#include "base/DebugLogger.h"

#include <cstdio>
#include <ctime>
#include <deque>
#include <mutex>

namespace Corvane {
namespace {

struct Sink {
    std::mutex mutex;
    // a deque, so that adding a handler never moves a running one
    std::deque<std::function<void(const std::exception&)>> handlers;
};

// Created at the first call, so static initialisers in other files can register handlers too.
Sink& TheSink() {
    static Sink sink;
    return sink;
}

}  // namespace

void DebugLogger::AddExceptionHandler(std::function<void(const std::exception&)> handler) {
    Sink& sink = TheSink();
    std::lock_guard lock(sink.mutex);
    sink.handlers.push_back(std::move(handler));
}

void DebugLogger::LogException(const std::exception& exception, std::source_location place) {
    if (IsDeveloperBuild()) Write("exception", exception.what(), place);
    Sink& sink = TheSink();
    for (std::size_t i = 0;; i++) {
        std::function<void(const std::exception&)>* handler = nullptr;
        {
            // The lock ends before the call, so a handler can add another one without a deadlock.
            // The size is read anew each time, so the added one gets this exception too.
            std::lock_guard lock(sink.mutex);
            if (i == sink.handlers.size()) return;
            handler = &sink.handlers[i];
        }
        (*handler)(exception);
    }
}

void DebugLogger::Write(std::string_view kind, std::string_view text, std::source_location place) {
    timespec now{};
    std::timespec_get(&now, TIME_UTC);
    tm local{};
    localtime_r(&now.tv_sec, &local);
    const std::string_view path = place.file_name();
    // Without a slash rfind gives npos, and npos + 1 is 0, so the whole path stays.
    const std::string_view file = path.substr(path.rfind('/') + 1);
    std::fprintf(stderr, "%.*s: %.*s  [%02d:%02d:%02d.%03d %.*s:%d]\n", static_cast<int>(kind.size()), kind.data(),
                 static_cast<int>(text.size()), text.data(), local.tm_hour, local.tm_min, local.tm_sec,
                 static_cast<int>(now.tv_nsec / 1'000'000), static_cast<int>(file.size()), file.data(),
                 static_cast<int>(place.line()));
}

void DebugLogger::Reset() {
    TheSink().handlers.clear();
}

}  // namespace Corvane
