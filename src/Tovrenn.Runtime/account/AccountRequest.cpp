/*
 * Runs a request to the account server as a coroutine: it checks the address, sends the request,
 * waits for the answer or the deadline and calls one of the two callbacks. WordFor turns the
 * request's state into an error id, and an empty id selects the success callback.
 */
#include "Tovrenn.Runtime/account/AccountRequest.h"

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Engine/Engine.h"
#include "Engine/WebRequest.h"
#include "FirebaseWrapper.Runtime/PerformanceManager.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Korrund {
namespace {

constexpr double secondsToAnswer = 15;

// The error's id; empty when the server has answered correctly.
std::string WordFor(const WebRequest& request) {
    // Has to come first: a request that is still running has no final status to judge.
    if (!request.IsDone()) return "TIMEOUT";
    const int status = request.ResponseCode();
    const bool isSuccess = status >= 200 && status < 300;
    if (status == 0) return "HTTP_REQUEST_FAILED";
    if (isSuccess) return request.ErrorText().empty() ? "" : "HTTP_REQUEST_EXCEPTION";  // the connection broke off
    // The body of an error response serves as the id. Status 400 with the body "X" gives "X";
    // status 500 without a body gives "HTTP_REQUEST_FAILED".
    return request.Text().empty() ? "HTTP_REQUEST_FAILED" : request.Text();
}

// The arguments are taken by value, because the coroutine goes on after its caller has returned.
Routine Run(std::string url, std::function<void(const std::string&)> onSuccess,
            std::function<void(const std::string&)> onError) {
    WebRequest request(std::move(url));
    if (!request.IsPrivate()) {
        DebugLogger::LogException(Error("The account server's address has to begin with https"));
        // Without this wait the callback could run before SendAccountRequest has returned.
        co_await NextFrame();
        onError("HTTP_REQUEST_EXCEPTION");
        co_return;
    }
    request.headers = {{"Content-Type", "application/json"}};
    PerformanceManager::StartTrace(request);
    request.Send();
    // The reference stays valid, because `request` lives in the coroutine's frame for the whole
    // wait.
    std::function<bool()> ended = [&request, end = Clock::RealTime() + secondsToAnswer] {
        return request.IsDone() || Clock::RealTime() >= end;
    };
    co_await Until(std::move(ended));
    // Read before Abort, so that aborting can't change the outcome.
    const std::string word = WordFor(request);
    PerformanceManager::StopTrace(request);
    request.Abort();
    if (word.empty())
        onSuccess(request.Text());
    else
        onError(word);
}

}  // namespace

void SendAccountRequest(std::string url, std::function<void(const std::string&)> onSuccess,
                        std::function<void(const std::string&)> onError) {
    CoroutineHolder::ExecuteOperation(Run(std::move(url), std::move(onSuccess), std::move(onError)));
}

}  // namespace Korrund
