// Points for played matches, and drawn points for simulated players.

#include <algorithm>

#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/events/EventPlan.h"
#include "clientdll/events/EventRecords.h"
#include "clientdll/match/SettleMatch.h"
#include "clientdll/population/Population.h"
#include "clientdll/rankings/Scores.h"

namespace Korrund {

struct EventNumbers {
    static constexpr auto Section = "events";
    float shareTakingPart = 0;  // share of the simulated players who take part, for each day
    int mostMatchesADay = 0;    // limit for one of them, like that of free tickets
    FIELDS(EventNumbers, shareTakingPart, mostMatchesADay)
};
RECORD(EventNumbers)

namespace {

constexpr std::uint64_t TakingPartInEvent = 0x6576'656e;  // purpose of these draws, see Chance::For

void ForgetEventRanking(World& world, const std::string& guid) {
    ForgetScores(world, EventBoard(guid));
}
DUE_WORK(ForgetEventRanking)

void PlanForgetting(World& world) {
    constexpr std::int64_t KeptDays = 182;
    // The end already contains the offset of the plan, so the days count from the moment when the
    // event ends for the players.
    for (const Occurrence& running : RunningEvents(world))
        Schedule(world, "ForgetEventRanking", running.guid, running.end.AddSeconds(KeptDays * DaySeconds));
}
EVERY(DaySeconds, PlanForgetting)

int PointsFor(EntityId eventId, int matches, int wins, int stars) {
    // With 10 points for a match, 20 for a win and 5 for a star, a won match with two stars gives
    // 10 + 20 + 10 = 40. An event without this component gives 0.
    const auto* event = StaticDataManager::GetEntityComponent<GEventTournament>(eventId);
    return event ? matches * event->pointsPerMatch + wins * event->pointsPerWin + stars * event->pointsPerStar : 0;
}

void ScoreEventMatch(World& world, const MatchRecord& match, const MatchResultData& result) {
    if (!IsEvent(match.Type())) return;
    // The index of a contestant is also his seat, from which TeamOf tells his team. The comparison
    // with the winning team counts as 1 win or 0.
    for (std::size_t seat = 0; seat < match.contestants.size(); seat++)
        if (Player* player = world.players.Find(match.contestants[seat].dbid))
            AddEventPoints(
                world, *player, result.eventGuid,
                PointsFor(result.eventId, 1, result.winnerTeamId == TeamOf(seat), result.StarsOf(TeamOf(seat))));
}
ON_MATCH_SETTLED(ScoreEventMatch)

// Draws his event matches with the success of his other matches of that day.
void EarnEventPoints(World& world, Player& inhabitant, DrawnDay day) {
    const EventNumbers& numbers = ServerNumbers<EventNumbers>();
    Chance chance = day.chance.For(TakingPartInEvent);
    // The test for zero matches comes first, as the divisions below need a divisor. One draw
    // decides for the whole day, however many events are running.
    if (day.matches == 0 || !chance.Happens(numbers.shareTakingPart)) return;
    // Wins and stars below are scaled down in proportion and lose their fractions: of 12 matches
    // with 7 wins and 15 stars, 4 event matches take 28 / 12 = 2 wins and 60 / 12 = 5 stars.
    const int matches = chance.Between(1, std::min(day.matches, numbers.mostMatchesADay));
    for (const Occurrence& occurrence : RunningEvents(world))
        if (IsOpenTo(inhabitant, occurrence.event))
            AddScore(world, EventBoard(occurrence.guid), inhabitant,
                     PointsFor(occurrence.event, matches, day.wins * matches / day.matches,
                               day.stars * matches / day.matches));
}
ON_DRAWN_DAY(EarnEventPoints)

}  // namespace

// The record and the ranking are tested apart, so a player without a record can still score in the
// ranking while the event runs.
void AddEventPoints(World& world, Player& player, const std::string& guid, int points) {
    if (EventData* record = RecordOf(player, guid)) record->points = Balance(record->points, points);
    if (RunningEvent(world, guid)) AddScore(world, EventBoard(guid), player, points);
}

}  // namespace Korrund
