/*
 * Puts a time limit on requests: the service's answer and a timer compete for one callback, and
 * whichever comes first takes it. SignIn does this for silent requests only, since a player who is
 * asked may need longer.
 */
#include "Corvane.Social.Runtime/SocialService.h"

#include <memory>

#include "Corvane.Runtime/foundation/CoroutineHolder.h"

namespace Corvane {
namespace {

constexpr double secondsToAnswer = 15;

}  // namespace

SocialService::Answered SocialService::InTime(Answered answered) {
    // The copies of `first` share the callback through this pointer, so taking it in one empties
    // it for the other.
    const auto first = [waiting = std::make_shared<Answered>(std::move(answered))](const Answer& answer) {
        // A late answer finds an empty callback and is dropped.
        if (const Answered told = std::exchange(*waiting, {})) told(answer);
    };
    // The time runs from the call of InTime, not from the sending of the request.
    CoroutineHolder::Yield(RealSeconds(secondsToAnswer), [first] {
        Answer silence;
        silence.error = "TIMEOUT";
        first(silence);
    });
    return first;
}

void SocialService::SignIn(const Request& request, Answered answered) {
    Authenticate(request, request.silent ? InTime(std::move(answered)) : std::move(answered));
}

}  // namespace Corvane
