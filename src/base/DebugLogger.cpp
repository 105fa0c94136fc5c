#include "base/DebugLogger.h"

#include <cstdio>
#include <deque>
#include <mutex>

namespace Corvane {
namespace {

struct Sink {
    std::mutex mutex;
    // a deque, so that adding a handler never moves a running one
    std::deque<std::function<void(const std::exception&)>> handlers;
};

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

void DebugLogger::LogException(const std::exception& exception) {
    LOG_AS("exception", exception.what());
    Sink& sink = TheSink();
    for (std::size_t i = 0;; i++) {
        std::function<void(const std::exception&)>* handler = nullptr;
        {
            std::lock_guard lock(sink.mutex);
            if (i == sink.handlers.size()) return;
            handler = &sink.handlers[i];
        }
        (*handler)(exception);
    }
}

void DebugLogger::Write(std::string_view kind, std::string_view text) {
    std::fprintf(stderr, "%.*s: %.*s\n", static_cast<int>(kind.size()), kind.data(), static_cast<int>(text.size()),
                 text.data());
}

void DebugLogger::Reset() {
    TheSink().handlers.clear();
}

}  // namespace Corvane
