#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Tovrenn.Match/model/MatchInstanceData.h"
#include "Tovrenn.Match/model/MatchResultData.h"
#include "base/Time.h"
#include "clientdll/match/Contestant.h"

namespace Korrund {

// The rewards of a match for one contestant, besides medals.
struct MatchGains {
    std::vector<MatchResultData::Reward> rewards;
    std::uint32_t masteryXp = 0, masteryXpBoost = 0;
    FIELDS(MatchGains, rewards, masteryXp, masteryXpBoost)
};

struct MatchWatcher {
    std::string dbid;
    MatchSpectatorData data;
    FIELDS(MatchWatcher, dbid, data)
};

// A match of the world, by its id. Once it is settled and every real player has seen the result, it is deleted when
// another match begins. Its events are its MatchCourse.
struct MatchRecord {
    MatchInstanceData instance;
    std::vector<Contestant> contestants;  // by seat
    std::uint32_t seed = 0;
    std::int64_t start = 0;              // milliseconds since 1970, by World::MatchTime()
    std::vector<MatchGains> gains;       // by seat; filled when the match is settled
    std::vector<MatchWatcher> watchers;  // spectators with a phone
    std::uint32_t simulatedWatchers = 0;

    EMatchType Type() const;
    bool IsSettled() const { return !gains.empty(); }
    // A player whose game ended while he searched may come that many seconds late. After that the match goes on without
    // him, and he neither wins nor loses anything by it.
    static constexpr double LongestDelay = 15;
    bool HasMissed(const Contestant& contestant, Time now) const {
        return contestant.IsPerson() && !contestant.hasCome && now > Time{start}.AddSeconds(LongestDelay);
    }

    FIELDS(MatchRecord, instance, contestants, seed, start, gains, watchers, simulatedWatchers)
};

// The match that a real player is in, or whose result he hasn't seen yet, by his dbid.
struct MatchSeat {
    std::uint64_t match = 0;
    std::uint32_t seat = 0;
    FIELDS(MatchSeat, match, seat)
};

constexpr bool IsRanked(EMatchType type) {
    return type == EMatchType::Ranking || type == EMatchType::Ranked2vs2;
}
constexpr bool IsEvent(EMatchType type) {
    return type == EMatchType::Event || type == EMatchType::Event2vs2;
}
constexpr bool IsDuel(EMatchType type) {
    return type == EMatchType::FriendDuel || type == EMatchType::ClanDuel || type == EMatchType::ClanDuel2vs2;
}
constexpr std::size_t TeamSize(EMatchType type) {
    return type == EMatchType::Ranked2vs2 || type == EMatchType::Event2vs2 || type == EMatchType::ClanDuel2vs2 ? 2 : 1;
}

}  // namespace Korrund
