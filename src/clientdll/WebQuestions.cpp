#include "clientdll/WebQuestions.h"

#include <chrono>
#include <mutex>
#include <utility>

namespace Korrund {
namespace {

// limit for a phone that isn't started or sleeps, and therefore has no frames
constexpr std::chrono::seconds longestWait{10};

std::mutex mutex;
std::vector<std::shared_ptr<WebQuestions::Pending>> waiting;

}  // namespace

WebAnswer WebQuestions::Ask(Question question) {
    std::future<WebAnswer> answer;
    {
        const auto pending = std::make_shared<Pending>();
        pending->question = std::move(question);
        answer = pending->answer.get_future();
        const std::lock_guard lock(mutex);
        waiting.push_back(pending);
    }
    try {
        if (answer.wait_for(longestWait) == std::future_status::ready) return answer.get();
    } catch (const std::future_error&) {
        // The phone is offline, or has ended.
    }
    return {};
}

std::vector<std::shared_ptr<WebQuestions::Pending>> WebQuestions::Take() {
    const std::lock_guard lock(mutex);
    return std::exchange(waiting, {});
}

}  // namespace Korrund
