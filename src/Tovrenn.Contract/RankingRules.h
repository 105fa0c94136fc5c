#pragma once

#include <string>
#include <string_view>

#include "Tovrenn.StaticData/Enums.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/Leagues.h"

// The rewards of ranks, which screens show and servers pay. Ranks count from 0.

namespace Korrund {

struct RankPrize {
    int gold = 0, gems = 0, quilloncoins = 0;
};

const GTournaments* TournamentPrizes(ETournamentType type);  // null for a season
RankPrize PrizeOf(const GMatchSeasonLeague& league, int rank);
RankPrize PrizeOf(const GTournaments& prizes, int rank, bool premium);

// Decides who of two with the same points comes first.
bool RanksBefore(std::string_view name, std::string_view id, std::string_view otherName, std::string_view otherId);

std::string TournamentNameId(ETournamentType type);            // text id in table "enum"
std::string TournamentRulesId(const GTournament& tournament);  // text id in table "quests"

// The bodies of the mails "SeasonReward" and "TournamentReward".
struct SeasonRewardMail {
    std::int32_t rank = 0;
    EntityId league = 0;
    std::int32_t season = 0;
    FIELDS(SeasonRewardMail, rank, league, season)
};

struct TournamentRewardMail {
    std::int32_t rank = 0;
    EntityId staticid = NoEntity;
    std::string type;          // the name of an ETournamentType
    RawJson premium{"false"};  // a boolean or a text
    std::int32_t nr = 0;
    FIELDS(TournamentRewardMail, rank, staticid, type, premium, nr)

    bool IsPremium() const;
};

}  // namespace Korrund
