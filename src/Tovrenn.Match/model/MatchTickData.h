#pragma once

#include <array>
#include <cstdint>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Fields.h"

struct DllMatchTickData;

namespace Korrund {

struct MatchTickMember {
    std::uint64_t owner = 0;
    float commandPoints = 0;
    std::array<EntityId, 4> cards{};
    bool online = false;

    FIELDS(MatchTickMember, owner, commandPoints, cards, online)
};

// One tick of a match. Team A is the local side, which stands at the bottom of the screen.
struct MatchTickData {
    float commandPoints = 0;  // energy of the local player
    double mainTime = 0;      // the match's clock, in seconds
    double matchTime = 0;     // remaining seconds of the phase
    float deltaTime = 0;
    std::uint32_t numMembersA = 0;
    std::array<MatchTickMember, 2> membersA{};  // only the first numMembersA entries are valid
    std::uint32_t numMembersB = 0;
    std::array<MatchTickMember, 2> membersB{};

    void Write(const DllMatchTickData& native);  // sets deltaTime to the difference from the previous time

    FIELDS(MatchTickData, commandPoints, mainTime, matchTime, deltaTime, numMembersA, membersA, numMembersB, membersB)
};

}  // namespace Korrund
