#pragma once

#include <optional>
#include <string>

#include "Tovrenn.Match/model/MatchResultData.h"
#include "base/Time.h"
#include "clientdll/match/NativeFeed.h"

namespace Korrund {

class Connection;

// The match that this phone plays, as its first side, or watches. What it tells, it tells inside Open, Run and Close.
class PhoneMatch {
public:
    // `spectator` is who watches; a player has none.
    PhoneMatch(MatchInstanceData instance, std::vector<Contestant> contestants, std::uint32_t seed,
               std::optional<MatchSpectatorData> spectator);

    void Open(Corvane::Time now);
    bool Run(Corvane::Time now);  // up to now; true once, when the match has ended
    void Close();

    bool IsWatched() const { return spectator_.has_value(); }
    OnlineMatch& Match() { return match_; }

    std::optional<MatchResultData> result;  // when it is settled

private:
    NativeFeed feed_;
    OnlineMatch match_;
    std::optional<MatchSpectatorData> spectator_;
    Corvane::Time last_;
    double behind_ = 0;  // seconds that are not played yet
    bool hasOrders_ = false;
    bool hasEnded_ = false;
};

// Rewards whoever has played it, and goes on to the result.
void SettleMatch(Connection& connection);

}  // namespace Korrund
