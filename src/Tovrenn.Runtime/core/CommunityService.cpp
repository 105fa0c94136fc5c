#include "Tovrenn.Runtime/core/CommunityService.h"

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Engine/Engine.h"
#include "Engine/WebRequest.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"

namespace Korrund {
namespace {

using CommunityAsker = Corvane::Signal<const std::optional<std::string>&>;

Corvane::Routine ExecuteWebRequest(std::string url, std::shared_ptr<CommunityAsker> asker) {
    constexpr double secondsToAnswer = 15;
    Corvane::WebRequest request(std::move(url));
    request.headers = {{"Cache-Control", "no-cache"}};
    request.timeout = secondsToAnswer;  // real time: the game clock may stand still meanwhile
    request.Send();
    std::function<bool()> ended = [&, end = Corvane::Clock::RealTime() + secondsToAnswer] {
        return request.IsDone() || asker->Empty() || Corvane::Clock::RealTime() >= end;
    };
    co_await Corvane::Until(std::move(ended));
    const bool isAnswered = request.IsDone() && request.ErrorText().empty();
    (*asker)(isAnswered ? std::optional(request.Text()) : std::nullopt);
}

}  // namespace

Corvane::Subscription AskCommunityService(const std::string& query,
                                          std::function<void(const std::optional<std::string>&)> answered) {
    const auto asker = std::make_shared<CommunityAsker>();
    Corvane::Subscription subscription = asker->Connect(std::move(answered));
    Corvane::CoroutineHolder::ExecuteOperation(ExecuteWebRequest(GetServiceURL() + query, asker));
    return subscription;
}

}  // namespace Korrund
