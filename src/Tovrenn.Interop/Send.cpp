#include "Tovrenn.Interop/Send.h"

#include "Tovrenn.Interop/RPCAttribute.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {
namespace {

Verdict Unanswered(Verdict::Kind why) {
    return {why, std::string(NotAvailable)};
}

Verdict Judge(const RpcTerms& request, const std::string& json, const Type& answerType, void* answer) {
    std::optional<std::string> refusal;
    try {
        refusal = RefusalIn(request, json);
        ReadJson(json, answerType, answer);
    } catch (const Error& error) {
        answerType.reset(answer);
        if (!refusal) {  // a refusal needn't have the form of the declared answer
            DebugLogger::LogException(
                Error("The answer to " + std::string(request.name) + " can't be read: " + error.what()));
            return Unanswered(Verdict::Unreadable);
        }
    }
    return refusal ? Verdict{Verdict::Refused, *refusal} : Verdict();
}

const RPCAttribute requestRefused(Pushes::RequestRefused, RPCManager::ReportRefusal);

void TellRefusal(std::string_view request, std::string error) {
    RPCManager::ReportRefusal({std::string(request), std::move(error)});
}

}  // namespace

Subscription detail::Send(const RpcTerms& request, std::string body, const Type& answerType,
                          std::shared_ptr<void> answer, std::function<void(const Verdict&)> onOutcome,
                          const std::string& requestId) {
    // The request stays in the queue when its sender is gone, because results are matched by their order.
    const auto sender = std::make_shared<Signal<const Verdict&>>();
    Subscription subscription = sender->Connect(std::move(onOutcome));

    const auto waiting = std::make_shared<RPCRequest>();
    waiting->rpc = request.name;
    waiting->data = std::move(body);
    waiting->requestId = requestId;
    waiting->isAwaited = request.isAwaited;
    waiting->callback = [sender, request, &answerType, answer](const std::string& json) {
        const Verdict verdict = Judge(request, json, answerType, answer.get());
        if (!verdict && !request.isQuiet) TellRefusal(request.name, verdict.error);
        (*sender)(verdict);
    };
    waiting->onForgotten = [sender] { (*sender)(Unanswered(Verdict::Forgotten)); };
    if (RPCManager::SendRequest(waiting, request.allowMultiple)) return subscription;
    // While another request of that name is pending, NetworkInfoPresenter tells the player to wait.
    if (!request.isQuiet && !RPCManager::IsPending(request.name)) TellRefusal(request.name, std::string(NotAvailable));
    (*sender)(Unanswered(Verdict::NotSent));
    return {};
}

bool detail::Notify(std::string_view name, const std::string& body, bool isQuiet) {
    const bool isSent = RPCManager::SendJsonRPC(std::string(name), body);
    if (!isSent && !isQuiet) TellRefusal(name, std::string(NotAvailable));
    return isSent;
}

bool detail::Ask(std::string_view name, const std::string& body) {
    return RPCManager::LocalJsonRPC(std::string(name), body);
}

}  // namespace Korrund
