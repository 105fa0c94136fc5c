#include "Tovrenn.Runtime/core/WebAnswers.h"

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Engine/WebRequest.h"

namespace Korrund {
namespace {

Routine Exchange(std::shared_ptr<WebRequest> request, TaskSource<std::string> answer) {
    request->Send();
    while (!request->IsDone()) co_await NextFrame();
    if (request->ErrorText().empty())
        answer.SetResult(request->Text());
    else
        answer.SetException(std::make_exception_ptr(Error(request->ErrorText())));
}

}  // namespace

Task<std::string> AskWebService(const std::string& url, std::string body) {
    const TaskSource<std::string> answer;
    const auto request = std::make_shared<WebRequest>(url);
    request->timeout = 15;
    if (!body.empty()) {
        request->method = "POST";
        request->headers = {{"Content-Type", "application/json"}};
        request->body = std::move(body);
    }
    if (request->method == "POST" && !request->IsPrivate())
        answer.SetException(std::make_exception_ptr(Error("Not sent: " + url + " doesn't use https")));
    else
        CoroutineHolder::ExecuteOperation(Exchange(request, answer));
    return answer.GetTask();
}

}  // namespace Korrund
