/*
 * Runs the daily and the weekly tournament, whose rounds are worked out from the number of the day
 * instead of being stored. Counted actions of players and drawn days of inhabitants add points to
 * one board for each type, which is ranked on request while the round runs. When a round ends,
 * TurnTournaments stores its ranking, mails the prizes and empties the board. Since successive
 * rounds share a board, it must be emptied before points of the next round arrive.
 */
#include "clientdll/rankings/Tournaments.h"

#include <algorithm>

#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/population/Population.h"

namespace Korrund {

struct TournamentNumbers {
    static constexpr auto Section = "tournaments";
    // Round 1 of both types begins on this day, so weekly rounds begin on its weekday.
    std::int64_t firstDay = 0;               // since 1970
    // Neither list may be empty, because RoundOfDay divides by its size to choose a name.
    std::vector<std::string> daily, weekly;  // names in the game's data, which the rounds use in turn
    double shareTakingPart = 1;              // share of an inhabitant's playing days on which he takes part
    std::int64_t daysKept = 0;               // final rankings are deleted after so many days
    FIELDS(TournamentNumbers, firstDay, daily, weekly, shareTakingPart, daysKept)
};
RECORD(TournamentNumbers)

namespace {

using Data = StaticDataManager;

constexpr ETournamentType Types[] = {ETournamentType::Daily, ETournamentType::Weekly};
constexpr std::uint64_t TakingPart = 0x7074;  // purpose of these draws, see Chance::For

// Serves as the name of the score board, as the type of a round and as the subject of the keys of
// final rankings.
std::string BoardOf(ETournamentType type) {
    return std::string(EnumName(type));
}

std::string FinalKey(ETournamentType type, int number) {
    return BoardOf(type) + " " + std::to_string(number);
}

bool IsHeld(ETournamentType type) {
    const GTournaments* prizes = TournamentPrizes(type);
    return prizes && prizes->active;
}

TournamentData RoundOfDay(ETournamentType type, std::int64_t day) {
    const TournamentNumbers& numbers = ServerNumbers<TournamentNumbers>();
    const bool isDaily = type == ETournamentType::Daily;
    const std::vector<std::string>& names = isDaily ? numbers.daily : numbers.weekly;
    // Days before the first count as belonging to round 1. With firstDay 20000, day 20016 has the
    // weekly index 2: round 3, from day 20014 up to the start of day 20021. Of two names it uses
    // the first again, as 2 % 2 is 0.
    const std::int64_t days = isDaily ? 1 : 7, index = std::max<std::int64_t>(day - numbers.firstDay, 0) / days;
    const std::int64_t firstDay = numbers.firstDay + index * days;
    return {.nr = static_cast<std::int32_t>(index + 1),
            .start = {StartOfDay(firstDay).Seconds()},
            .end = {StartOfDay(firstDay + days).Seconds()},
            .entity = Data::GetEntityIdFromName(names.at(index % std::ssize(names))),
            .type = BoardOf(type)};
}

bool Counts(const TournamentData& round, Action action) {
    const auto* tournament = Data::GetEntityComponent<GTournament>(round.entity);
    return tournament && tournament->action == ActionId(action);
}

void AddTournaments(World& world, const Player& player, PlayerDocument& document) {
    // The list is made anew from the boards, so a tournament that is no longer held disappears
    // from it.
    document.tournaments.clear();
    for (const ETournamentType type : Types)
        if (IsHeld(type))
            document.tournaments.emplace_back(RunningRound(world, type)).points =
                ScoreOf(world, BoardOf(type), player.document.dbid);
}
DOCUMENT_PART(AddTournaments)

void CountTournamentPoints(World& world, Player& player, const Counted& counted) {
    // One action earns points in both tournaments when their rounds count the same action.
    for (const ETournamentType type : Types)
        if (IsHeld(type) && Counts(RunningRound(world, type), counted.action))
            AddScore(world, BoardOf(type), player, counted.times);
}
ON_COUNT(CountTournamentPoints)

// The points of a drawn day. It has no towers and no cards: stars count as towers, and the number of cards is drawn.
int PointsOf(DrawnDay& day, const TournamentData& round) {
    if (Counts(round, Action::WinMatch)) return day.wins;
    if (Counts(round, Action::WinStar) || Counts(round, Action::DefeatTower)) return day.stars;
    return day.chance.Between(day.matches, 3 * day.matches);
}

// The derived chance stays in the day, so the draws that follow, such as that of PointsOf, come
// from it too.
bool TakesPart(DrawnDay& day) {
    day.chance = day.chance.For(TakingPart);
    return day.chance.Happens(ServerNumbers<TournamentNumbers>().shareTakingPart);
}

// Takes the day by value, so the changed chance doesn't reach the caller. A single draw decides
// about both tournaments.
void EarnTournamentPoints(World& world, Player& inhabitant, DrawnDay day) {
    if (!TakesPart(day)) return;
    // hours that end at midnight belong to the previous day
    const std::int64_t played = DayOf({world.Now().milliseconds - 1});
    for (const ETournamentType type : Types)
        AddScore(world, BoardOf(type), inhabitant, PointsOf(day, RoundOfDay(type, played)));
}
ON_DRAWN_DAY(EarnTournamentPoints)

void EndRound(World& world, ETournamentType type, const TournamentData& round) {
    const std::vector<LeaderboardData> rows = RankingOf(world, ScoresOn(world, BoardOf(type)));
    StoreFinalRanking(world, FinalKey(type, round.nr), rows);
    for (int rank = 0; rank < std::ssize(rows); rank++) {
        // RowOf determined this while the ranking was made just now, so a pass that ends together
        // with the round still counts. It chooses the prize and is told in the mail.
        const bool premium = rows[rank].premium;
        const TournamentRewardMail body{rank, round.entity, round.type, {premium ? "true" : "false"}, round.nr};
        MailPrize(world, rows[rank].id, "TournamentReward", ToJson(body), round.entity,
                  PrizeOf(*TournamentPrizes(type), rank, premium), FinalKey(type, round.nr));
    }
}

void TurnTournaments(World& world) {
    const std::int64_t yesterday = DayOf(world.Now()) - 1;
    for (const ETournamentType type : Types) {
        const TournamentData round = RoundOfDay(type, yesterday);
        // Done every day, whether a round ends or not. The round that ran daysKept days before
        // yesterday is the oldest one kept: if yesterday was daily round 100 and 30 days are kept,
        // that is round 70, and those up to 69 are deleted.
        ForgetFinalRankings(world, BoardOf(type),
                            RoundOfDay(type, yesterday - ServerNumbers<TournamentNumbers>().daysKept).nr - 1);
        // A weekly round passes this only at the midnight after its seventh day; until then its
        // board must keep the points.
        if (Time::FromSeconds(round.end.epoch_time) != world.Now()) continue;
        if (IsHeld(type)) EndRound(world, type, round);
        // Has to follow EndRound, which reads the scores. A tournament that isn't held is cleared
        // as well.
        ClearScores(world, BoardOf(type));
    }
}
EVERY(DaySeconds, TurnTournaments)

}  // namespace

TournamentData RunningRound(World& world, ETournamentType type) {
    return RoundOfDay(type, Today(world));
}

std::vector<LeaderboardData> TournamentRanking(World& world, ETournamentType type, int number) {
    if (number == RunningRound(world, type).nr) return RankingOf(world, ScoresOn(world, BoardOf(type)));
    return StoredRanking(world, FinalKey(type, number));
}

void SetTournamentPoints(World& world, const Player& player, ETournamentType type, std::int64_t points) {
    SetScore(world, BoardOf(type), player, points);
}

void InventTournamentPoints(World& world) {
    for (const std::string& dbid : world.All<Inhabitant>().Keys()) {
        const Inhabitant& habits = *FindInhabitant(world, dbid);
        // An hour of 0 means the midnight at the end of the day; taken as 0, his day would be over
        // when it begins.
        const std::int64_t leaves = (habits.LeavingHour() == 0 ? 24 : habits.LeavingHour()) * HourSeconds;
        for (const ETournamentType type : Types) {
            const TournamentData round = RunningRound(world, type);
            // Visits the days of the round that are already over for this inhabitant. If he leaves
            // at 22:00 and it is 20:00 now, yesterday is the last one.
            for (std::int64_t day = DayOf(Time::FromSeconds(round.start.epoch_time));
                 StartOfDay(day).AddSeconds(static_cast<double>(leaves)) <= world.Now(); day++) {
                DrawnDay drawn{.chance = ChanceOfDay(world, habits, day)};
                if (!TakesPart(drawn)) continue;
                // Each number limits the next. If his `matches` is 10, about 5 to 15 are drawn; 9
                // of them allow about 3 to 6 wins, and 4 wins about 4 to 12 stars.
                drawn.matches = drawn.chance.Between(habits.matches / 2, habits.matches * 3 / 2);
                drawn.wins = drawn.chance.Between(drawn.matches / 3, drawn.matches * 2 / 3);
                drawn.stars = drawn.chance.Between(drawn.wins, 3 * drawn.wins);
                AddScore(world, BoardOf(type), *world.players.Peek(dbid), PointsOf(drawn, round));
            }
        }
    }
}

}  // namespace Korrund
