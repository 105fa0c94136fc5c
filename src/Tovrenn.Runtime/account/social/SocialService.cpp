/*
 * Wraps a callback so that the first of two events, the real answer or 15 seconds of silence, uses
 * it up.
 */
#include "Tovrenn.Runtime/account/social/SocialService.h"

#include <memory>

#include "Corvane.Runtime/foundation/CoroutineHolder.h"

namespace Korrund {
namespace {

constexpr double secondsToAnswer = 15;

}  // namespace

SocialService::Answered SocialService::InTime(Answered answered) {
    // Copies of this function share `waiting`, so the timer and the service see the same state.
    const auto first = [waiting = std::make_shared<Answered>(std::move(answered))](const Answer& answer) {
        // Emptied before the call, so a later answer finds nothing to call.
        if (const Answered told = std::exchange(*waiting, {})) told(answer);
    };
    Corvane::CoroutineHolder::Yield(Corvane::RealSeconds(secondsToAnswer), [first] {
        Answer silence;
        silence.error = "TIMEOUT";
        first(silence);
    });
    return first;
}

}  // namespace Korrund
