#include "clientdll/match/SharedMatch.h"

#include <algorithm>

namespace Korrund {
namespace {

// Phones that share a match seal several ticks at once, so that they seldom wait for each other. Orders take effect
// after those ticks.
constexpr std::uint32_t LeadAmongPhones = 3;

}  // namespace

SharedMatch::SharedMatch(Store& courses, const MatchRecord& record)
    : match_(record),
      course_(courses, record.instance.matchId),
      lead_(std::ranges::count_if(record.contestants, &Contestant::IsPerson) > 1 ? LeadAmongPhones : 0) {}

// If the clock was set back, or is behind another phone's, time continues from the seal.
std::uint32_t SharedMatch::TickAt(Time now) {
    const std::int64_t byClock =
        (now.milliseconds - match_.Record().start) * OnlineMatch::TicksPerSecond / 1000 + course_.Skipped();
    clockBehind_ = std::max(clockBehind_, std::int64_t{course_.Sealed()} - lead_ - byClock);
    constexpr auto last = static_cast<std::int64_t>(Longest * OnlineMatch::TicksPerSecond);
    return static_cast<std::uint32_t>(std::clamp<std::int64_t>(byClock + clockBehind_, 0, last));
}

void SharedMatch::RunTo(Time now) {
    if (match_.GetOutcome()) return;
    course_.Read();
    const std::uint32_t due = TickAt(now);
    const bool seals = due > course_.Sealed();
    if ((seals || !unwritten_.empty()) && course_.Write(unwritten_, seals ? due + lead_ : 0)) unwritten_.clear();

    const std::uint32_t last = std::min(TickAt(now), course_.Sealed());
    const std::vector<MatchOrder>& orders = course_.Orders();
    while (match_.Tick() < last && !match_.GetOutcome()) {
        for (; nextOrder_ < orders.size() && orders[nextOrder_].tick == match_.Tick() + 1; nextOrder_++)
            match_.Give(orders[nextOrder_]);
        match_.Step();
    }
}

const Hand& SharedMatch::HandAhead(std::size_t seat) const {
    Hand& hand = handAhead_ = match_.Sides()[seat].hand;
    for (const std::span<const MatchOrder> orders :
         {std::span(course_.Orders()).subspan(nextOrder_), std::span(unwritten_)})
        for (const MatchOrder& order : orders)
            if (order.kind == OrderKind::Card && order.seat == seat && hand.CanPlay(order.number, order.id))
                hand.Play(order.number);
    return hand;
}

}  // namespace Korrund
