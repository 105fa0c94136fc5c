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
// Unless the request is declared as quiet, an alert has told the player of a refusal by then; another one replaces
// that. Collect the subscriptions with +=. One that is assigned over the last would let a second tap end the first's
// wait.

namespace Korrund {

// The error of a request that has no answer to tell one.
inline constexpr std::string_view NotAvailable = "NOTAVAILABLE";

struct Verdict {
    enum Kind {
        Accepted,
        Refused,
        NotSent,     // there is no connection, or a request of that name still waits; told before Send returns
        Unreadable,  // the answer is not what was agreed; that is logged
        Forgotten,   // no answer will come: the player logs in anew, or the fight is over
    };
    Kind kind = Accepted;
    std::string error;  // its identifier: that of the servers, or NotAvailable. Empty exactly when accepted.

    explicit operator bool() const { return kind == Accepted; }
};

template <class Answer = RPCResponse>
struct Outcome : Verdict {
    Answer answer{};  // of a refusal, as much as it has; a fresh one when there is none
};

namespace detail {

// Reads the answer into `answer`.
Corvane::Subscription Send(const RpcTerms& request, std::string body, const Corvane::Type& answerType,
                           std::shared_ptr<void> answer, std::function<void(const Verdict&)> onOutcome,
                           const std::string& requestId);
bool Notify(std::string_view name, const std::string& body, bool isQuiet);
bool Ask(std::string_view name, const std::string& body);

}  // namespace detail

// The subscription is empty when the request was not sent. `requestId` is for those who watch RPCManager::onRPCWait.
template <class Body, class Answer>
Corvane::Subscription Send(const Rpc<Body, Answer>& request, const std::type_identity_t<Body>& body,
                           std::type_identity_t<std::function<void(const Outcome<Answer>&)>> onOutcome,
                           const std::string& requestId = {}) {
    const auto outcome = std::make_shared<Outcome<Answer>>();
    const auto tell = [outcome, onOutcome = std::move(onOutcome)](const Verdict& verdict) {
        static_cast<Verdict&>(*outcome) = verdict;
        if (onOutcome) onOutcome(*outcome);
    };
    return detail::Send(request, BodyText(body, request.blanks), *Corvane::TypeOf<Answer>(),
                        std::shared_ptr<void>(outcome, &outcome->answer), tell, requestId);
}

// Whether the library has taken it.
template <class Body>
bool Send(const RpcNotice<Body>& notice, const std::type_identity_t<Body>& body = {}) {
    return detail::Notify(notice.name, BodyText(body, notice.blanks), notice.isQuiet);
}

template <class Body>
bool Ask(const RpcQuestion<Body>& question, const std::type_identity_t<Body>& body) {
    return detail::Ask(question.name, BodyText(body));
}

}  // namespace Korrund
