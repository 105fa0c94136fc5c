#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>

#include "Tovrenn.Match/model/MatchPlayerData.h"

namespace Korrund {

struct GCard;

struct DeckCard {
    EntityId id = 0;
    std::uint32_t level = 0;
    FIELDS(DeckCard, id, level)
};

// Who plays a match, as the servers send him into it: a person at a phone, an inhabitant, or a plain bot.
struct Contestant {
    std::string dbid;      // a plain bot has none
    MatchPlayerData data;  // its team, titanObjId and cardPool come with the match; isHuman with the phone
    EntityId leagueId = 0;
    std::array<DeckCard, 9> deck{};  // the hero first
    // Of a bot; a person has none. See BotSkill.
    std::optional<float> thinkTime;
    float mistakes = 0;

    bool IsPerson() const { return !thinkTime; }
    const GCard& Hero() const;  // an Error when the first card is none

    FIELDS(Contestant, dbid, data, leagueId, deck, thinkTime, mistakes)
};

// The contestants of a match are numbered by their seats. The teams take turns: 0 and 2 are partners, and 1 and 3.
constexpr std::uint32_t TeamOf(std::size_t seat) {
    return static_cast<std::uint32_t>(seat % 2);
}

}  // namespace Korrund
