#pragma once

#include <functional>
#include <memory>
#include <string>
#include <type_traits>

#include "Tovrenn.Contract/Rpc.h"
#include "base/Signal.h"

// Sends what Tovrenn.Contract/requests declares:
//
//     untilClosed += Send(Requests::SetPlayerName, {name}, [this](const Outcome<>& outcome) {
//         outcome ? Stop() : FloatingAlert::ShowRefusal(outcome.error);
//     });
//
// The callback hears exactly one outcome, unless the subscription has ended: so it never reaches a sender that is gone.
// Unless the request is declared as quiet, an alert about a refusal is already visible when the callback is called; an
// alert of the callback replaces it. Collect the subscriptions with +=: if the new one replaced the last, a second tap
// would end the first request's subscription.

namespace Korrund {

// The error for requests that have no error of their own.
inline constexpr std::string_view NotAvailable = "NOTAVAILABLE";

struct Verdict {
    enum Kind {
        Accepted,
        Refused,
        NotSent,     // no connection, or a request of that name still waits; the callback is called before Send returns
        Unreadable,  // the result doesn't have the declared form; that is logged
        Forgotten,   // no result will come, because the player logs in again or the match is over
    };
    Kind kind = Accepted;
    std::string error;  // error identifier of the servers, or NotAvailable. Empty exactly when accepted.

    explicit operator bool() const { return kind == Accepted; }
};

template <class Answer = RPCResponse>
struct Outcome : Verdict {
    Answer answer{};  // after a refusal, the members that the servers sent; defaults otherwise
};

namespace detail {

// Reads the answer into `answer`.
Subscription Send(const RpcTerms& request, std::string body, const Type& answerType, std::shared_ptr<void> answer,
                  std::function<void(const Verdict&)> onOutcome, const std::string& requestId);
bool Notify(std::string_view name, const std::string& body, bool isQuiet);
bool Ask(std::string_view name, const std::string& body);

}  // namespace detail

// Returns an empty subscription when the request was not sent. `requestId` identifies it for listeners of
// RPCManager::onRPCWait.
template <class Body, class Answer>
Subscription Send(const Rpc<Body, Answer>& request, const std::type_identity_t<Body>& body,
                  std::type_identity_t<std::function<void(const Outcome<Answer>&)>> onOutcome,
                  const std::string& requestId = {}) {
    const auto outcome = std::make_shared<Outcome<Answer>>();
    const auto tell = [outcome, onOutcome = std::move(onOutcome)](const Verdict& verdict) {
        static_cast<Verdict&>(*outcome) = verdict;
        if (onOutcome) onOutcome(*outcome);
    };
    return detail::Send(request, BodyText(body, request.blanks), *TypeOf<Answer>(),
                        std::shared_ptr<void>(outcome, &outcome->answer), tell, requestId);
}

// Returns whether the library has accepted it.
template <class Body>
bool Send(const RpcNotice<Body>& notice, const std::type_identity_t<Body>& body = {}) {
    return detail::Notify(notice.name, BodyText(body, notice.blanks), notice.isQuiet);
}

template <class Body>
bool Ask(const RpcQuestion<Body>& question, const std::type_identity_t<Body>& body) {
    return detail::Ask(question.name, BodyText(body));
}

}  // namespace Korrund
