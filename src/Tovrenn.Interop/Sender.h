#pragma once

#include "Tovrenn.Interop/Send.h"

namespace Korrund {

// Sends the requests of a manager, whose callbacks are called only while it lives. Each function returns whether the
// request was sent.
class Sender {
public:
    template <class Body, class Answer>
    bool Send(const Rpc<Body, Answer>& request, const std::type_identity_t<Body>& body,
              std::type_identity_t<std::function<void(const Outcome<Answer>&)>> onOutcome,
              const std::string& requestId = {}) {
        Subscription waiting = Korrund::Send(request, body, std::move(onOutcome), requestId);
        const bool isSent = static_cast<bool>(waiting);
        waiting_ += std::move(waiting);
        return isSent;
    }

    // For callers that need at most to know whether it was accepted.
    template <class Body, class Answer>
    bool Try(const Rpc<Body, Answer>& request, const std::type_identity_t<Body>& body,
             std::function<void(bool accepted)> done) {
        return Send(request, body, [done = std::move(done)](const Verdict& verdict) {
            if (done) done(static_cast<bool>(verdict));
        });
    }

private:
    Subscriptions waiting_;
};

}  // namespace Korrund
