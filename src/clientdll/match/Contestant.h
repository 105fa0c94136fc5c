#pragma once

#include <array>
#include <cstdint>
#include <optional>

#include "Tovrenn.Match/model/MatchPlayerData.h"

namespace Korrund {

struct DeckCard {
    EntityId id = 0;
    std::uint32_t level = 0;
};

// Who plays a match, as the servers send him into it.
struct Contestant {
    MatchPlayerData data;  // its titanObjId and cardPool come with the match
    EntityId leagueId = 0;
    std::array<DeckCard, 9> deck{};  // the hero first
    std::optional<float> thinkTime;  // of a bot, in seconds: how long it looks before it acts. A person has none
};

}  // namespace Korrund
