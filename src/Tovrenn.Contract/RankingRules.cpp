/*
 * Works out what ranks earn, breaks ties between equals and builds text ids. A season's prizes
 * come from its league and are quilloncoins only. Daily and weekly tournaments take theirs from
 * the entity that TournamentPrizes picks, which is null without a server setup.
 */
#include "Tovrenn.Contract/RankingRules.h"

#include <utility>

#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Letters.h"
#include "base/Text.h"

namespace Korrund {

using Data = StaticDataManager;

RECORD(SeasonRewardMail)
RECORD(TournamentRewardMail)

const GTournaments* TournamentPrizes(ETournamentType type) {
    const auto* setup = Data::GetSrvSetup();
    if (!setup || type == ETournamentType::Season) return nullptr;
    return Data::GetEntityComponent<GTournaments>(type == ETournamentType::Daily ? setup->dailyTournaments
                                                                                 : setup->weeklyTournaments);
}

RankPrize PrizeOf(const GMatchSeasonLeague& league, int rank) {
    return {.quilloncoins = league.GetPrizeForRank(rank)};
}

RankPrize PrizeOf(const GTournaments& prizes, int rank, bool premium) {
    return {prizes.GetPrizeForItemAndRank(Data::GoldId, rank, premium),
            prizes.GetPrizeForItemAndRank(Data::GemsId, rank, premium),
            prizes.GetPrizeForItemAndRank(Data::HTokenId, rank, premium)};
}

bool RanksBefore(std::string_view name, std::string_view id, std::string_view otherName, std::string_view otherId) {
    // Names compare without regard to letter case, then ids as text: "Anna" with "10" comes before
    // "anna" with "9".
    return std::pair(SmallLetters(name), id) < std::pair(SmallLetters(otherName), otherId);
}

std::string TournamentNameId(ETournamentType type) {
    return "ETournamentType_" + std::string(EnumName(type));
}

std::string TournamentRulesId(const GTournament& tournament) {
    return LowerCase(tournament.name) + "_desc";
}

bool TournamentRewardMail::IsPremium() const {
    // The raw JSON keeps the quotes of a text, so true and "True" both count, but a bare True
    // doesn't.
    return premium.text == "true" || SameIgnoringCase(premium.text, "\"true\"");
}

}  // namespace Korrund
