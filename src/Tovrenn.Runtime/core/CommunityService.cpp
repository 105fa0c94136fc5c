/*
 * Sends one web request per question and passes the answer on through a signal that the caller's
 * subscription is connected to. The subscription is connected before the routine starts, and the
 * routine stops waiting once the signal has no listener left.
 */
#include "Tovrenn.Runtime/core/CommunityService.h"

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Engine/Engine.h"
#include "Engine/WebRequest.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"

namespace Korrund {
namespace {

using CommunityAsker = Signal<const std::optional<std::string>&>;

// Both parameters are taken by value, since the routine outlives the call that starts it.
Routine ExecuteWebRequest(std::string url, std::shared_ptr<CommunityAsker> asker) {
    constexpr double secondsToAnswer = 15;
    WebRequest request(std::move(url));
    request.headers = {{"Cache-Control", "no-cache"}};
    request.timeout = secondsToAnswer;  // real time: the game clock may stand still meanwhile
    request.Send();
    // The references stay valid because the routine's frame holds the request and the signal while
    // it waits.
    std::function<bool()> ended = [&, end = Clock::RealTime() + secondsToAnswer] {
        return request.IsDone() || asker->Empty() || Clock::RealTime() >= end;
    };
    co_await Until(std::move(ended));
    constexpr int notFound = 404;
    // Stays without a value after a timeout or a failure; a 404 becomes an empty text instead.
    std::optional<std::string> text;
    if (request.IsDone() && request.ErrorText().empty())
        text = request.Text();
    else if (request.IsDone() && request.ResponseCode() == notFound)
        text.emplace();
    (*asker)(text);
}

}  // namespace

Subscription AskCommunityService(const std::string& query,
                                 std::function<void(const std::optional<std::string>&)> answered) {
    const auto asker = std::make_shared<CommunityAsker>();
    Subscription subscription = asker->Connect(std::move(answered));
    CoroutineHolder::ExecuteOperation(ExecuteWebRequest(GetServiceURL() + query, asker));
    return subscription;
}

}  // namespace Korrund
