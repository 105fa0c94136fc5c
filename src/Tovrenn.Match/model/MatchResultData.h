/*
 * Holds the outcome of a finished match as plain values: a list of players with their cards, a
 * list of rewards, and the facts about the match itself. The native structs are only read by the
 * explicit constructors, and the texts are held as std::string, so a result owns its strings.
 * Derived answers such as the match type, the stars and the displayed names are computed on
 * request from these fields.
 */
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "Tovrenn.StaticData/Enums.h"
#include "base/Fields.h"

struct DllMatchResultData;
struct DllMatchResultPlayer;

namespace Korrund {

struct MatchResultData {
    struct Card {
        EntityId staticId = 0;
        std::uint32_t level = 0;
        std::uint32_t count = 0;  // number of times that it was played

        FIELDS(Card, staticId, level, count)
    };

    struct Reward {
        std::string assetId;
        EntityId staticId = 0;
        std::uint32_t amount = 0;

        FIELDS(Reward, assetId, staticId, amount)
    };

    struct Player {
        std::string name;
        std::uint32_t teamId = 0;
        std::int32_t towers = 0;
        bool isHuman = false;
        bool isViolent = false;
        std::int32_t medals = 0;
        std::int32_t bonusMedals = 0;
        EntityId heroId = 0;
        std::int32_t totalMedals = 0;
        std::uint32_t baseMedals = 0;
        std::string avatar;
        std::string country;
        std::string clanName;
        bool isClanViolent = false;
        std::string clanBadgeFrameId;
        std::string clanBadgeSymbolId;
        std::string clanBadgeColorId;
        EntityId skinId = 0;
        std::uint32_t masteryLvl = 0;
        std::uint32_t level = 0;
        std::array<Card, 9> cards{};

        Player() = default;
        explicit Player(const DllMatchResultPlayer& native);

        // Displayed names: flagged ones are masked.
        std::string GetName() const;
        std::string GetClanName() const;

        // Names each data member of Player by hand; C++ does not extend the list, so a new member
        // has to be added here too.
        FIELDS(Player, name, teamId, towers, isHuman, isViolent, medals, bonusMedals, heroId, totalMedals, baseMedals,
               avatar, country, clanName, isClanViolent, clanBadgeFrameId, clanBadgeSymbolId, clanBadgeColorId, skinId,
               masteryLvl, level, cards)
    };

    // Lies outside the team ids 0 and 1, so one field can hold either a winner or a draw.
    static constexpr std::uint32_t Draw = 255;

    // MostStars() derives the team size from this count: two entries mean 2 towers + 1 hero = 3
    // stars, more than two mean 2 + 2 = 4.
    std::vector<Player> players;
    std::vector<Reward> rewards;
    // The default names team 0, not "no result yet"; whoever needs that difference has to keep it
    // outside, as BridgeState does with an optional.
    std::uint32_t winnerTeamId = 0;  // or Draw
    double time = 0;
    bool koWin = false;
    std::uint64_t matchId = 0;
    std::string matchType;
    bool optInKi = false;
    std::uint32_t masteryXp = 0;
    std::uint32_t masteryXpBoost = 0;
    EntityId eventId = 0;
    std::string eventGuid;
    bool flawlessWin = false;

    MatchResultData() = default;
    explicit MatchResultData(const DllMatchResultData& native);

    EMatchType MatchType() const;  // empty for an unknown name
    // one for each of the two towers and each hero of a team
    int MostStars() const { return players.size() > 2 ? 4 : 3; }
    int StarsOf(std::uint32_t teamId) const;  // one for each tower and hero that the other team has lost
    bool IsPlayedByPlayer() const;
    bool IsPlayerwinner() const;  // for spectators: whether team 0 has won

    FIELDS(MatchResultData, players, rewards, winnerTeamId, time, koWin, matchId, matchType, optInKi, masteryXp,
           masteryXpBoost, eventId, eventGuid, flawlessWin)
};

}  // namespace Korrund
