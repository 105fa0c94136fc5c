#pragma once

#include <vector>

#include "base/Time.h"
#include "clientdll/match/MatchCourse.h"
#include "clientdll/match/OnlineMatch.h"

namespace Korrund {

// A match of the world, computed by one phone. Only sealed ticks are computed; the first phone that needs a tick seals
// it, by the world's clock. So all phones compute the same match, and none waits for a slow or missing one.
class SharedMatch {
public:
    static constexpr double Longest = 300;  // seconds after its start at which every match has ended

    SharedMatch(Store& courses, const MatchRecord& record);

    void Give(MatchOrder order) { unwritten_.push_back(std::move(order)); }  // written by the next RunTo
    void RunTo(Time now);

    // The hand after the player's orders that aren't carried out yet.
    const Hand& HandAhead(std::size_t seat) const;

    OnlineMatch& Match() { return match_; }
    const OnlineMatch& Match() const { return match_; }

private:
    std::uint32_t TickAt(Time now);

    OnlineMatch match_;
    MatchCourse course_;
    const std::uint32_t lead_;  // number of ticks that are sealed ahead of the clock
    std::vector<MatchOrder> unwritten_;
    std::size_t nextOrder_ = 0;
    std::int64_t clockBehind_ = 0;  // ticks
    mutable Hand handAhead_;  // result of HandAhead, valid until its next call; a dragged card calls it in every frame
};

}  // namespace Korrund
