#include "clientdll/match/PhoneMatch.h"

#include <algorithm>
#include <utility>

#include "Tovrenn.Match/model/MatchPlayer.h"

namespace Korrund {
namespace {

constexpr double LongestStall = 10;  // seconds; for a phone that slept longer, the match has waited
constexpr std::uint64_t SpectatorId = 3;

}  // namespace

PhoneMatch::PhoneMatch(MatchInstanceData instance, std::vector<Contestant> contestants, std::uint32_t seed,
                       std::optional<MatchSpectatorData> spectator)
    : match_(std::move(instance), std::move(contestants), seed, feed_), spectator_(std::move(spectator)) {}

void PhoneMatch::Open(Corvane::Time now) {
    last_ = now;
    match_.Open();
    if (spectator_) feed_.AddSpectator(SpectatorId, *spectator_);
}

bool PhoneMatch::Run(Corvane::Time now) {
    const double passed = static_cast<double>(now - std::exchange(last_, now)) / 1000;
    behind_ = std::min(behind_ + std::max(passed, 0.0), LongestStall);  // clocks are set back, too
    for (; behind_ >= static_cast<double>(FakeMatch::TICK_TIME) && !match_.GetOutcome();
         behind_ -= static_cast<double>(FakeMatch::TICK_TIME))
        match_.Step();
    if (!spectator_ && match_.Game().state == EMatchState::Combat && !std::exchange(hasOrders_, true))
        feed_.PlayerOrders(*match_.Sides()[0].player);
    return match_.GetOutcome() && !std::exchange(hasEnded_, true);
}

void PhoneMatch::Close() {
    if (spectator_) feed_.RemSpectator(SpectatorId);
    feed_.HideInstance(match_.Game());
}

}  // namespace Korrund
