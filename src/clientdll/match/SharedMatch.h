#pragma once

#include <vector>

#include "base/Time.h"
#include "clientdll/match/MatchCourse.h"
#include "clientdll/match/OnlineMatch.h"

namespace Korrund {

// A match of the world as one phone computes it. Only sealed ticks are computed; whichever phone needs one first seals
// it, by the world's clock. So all compute the same match, and nobody waits for a phone that is slow or gone.
class SharedMatch {
public:
    static constexpr double Longest = 300;  // seconds after its start by which every match has ended

    SharedMatch(Store& courses, const MatchRecord& record);

    void Give(MatchOrder order) { unwritten_.push_back(std::move(order)); }  // it is written by the next RunTo
    void RunTo(Corvane::Time now);

    // As it will be when the cards that are on their way have landed.
    const Hand& HandAhead(std::size_t seat) const;

    OnlineMatch& Match() { return match_; }
    const OnlineMatch& Match() const { return match_; }

private:
    std::uint32_t TickAt(Corvane::Time now);

    OnlineMatch match_;
    MatchCourse course_;
    const std::uint32_t lead_;  // ticks that are sealed ahead of the clock
    std::vector<MatchOrder> unwritten_;
    std::size_t nextOrder_ = 0;
    std::int64_t clockBehind_ = 0;  // ticks
    mutable Hand handAhead_;        // good until it is asked for again, which a dragged card does in every frame
};

}  // namespace Korrund
