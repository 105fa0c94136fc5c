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

// A player of a match as the servers set him up: a real player, a simulated player, or a plain bot.
struct Contestant {
    std::string dbid;      // empty for a plain bot
    MatchPlayerData data;  // its team, titanObjId and cardPool are set by the match, isHuman by the phone
    EntityId leagueId = 0;
    std::array<DeckCard, 9> deck{};  // the hero first
    // The skill of a bot, see BotSkill. Not set for real players.
    std::optional<float> thinkTime;
    float mistakes = 0;
    // For measurements: a bot that looks at the field as seldom as a person does, and one that leads its hero into its
    // attacks, as many people do.
    bool isLikePerson = false, isBold = false;
    bool hasCome = false;  // a real player's phone has entered the match

    bool IsPerson() const { return !thinkTime; }
    const GCard& Hero() const;  // throws an Error when the first card is no hero

    FIELDS(Contestant, dbid, data, leagueId, deck, thinkTime, mistakes, isLikePerson, isBold, hasCome)
};

// Contestants are numbered by their seats, which alternate between the teams: 0 and 2 are partners, and so are 1 and 3.
constexpr std::uint32_t TeamOf(std::size_t seat) {
    return static_cast<std::uint32_t>(seat % 2);
}

}  // namespace Korrund
