// Points: from the matches that are played, and from those that inhabitants are drawn to have played.

#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Player.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/events/EventPlan.h"
#include "clientdll/events/EventRecords.h"
#include "clientdll/match/SettleMatch.h"

namespace Korrund {
namespace {

int PointsFor(EntityId eventId, int matches, int wins, int stars) {
    const auto* event = StaticDataManager::GetEntityComponent<GEventTournament>(eventId);
    return event ? matches * event->pointsPerMatch + wins * event->pointsPerWin + stars * event->pointsPerStar : 0;
}

void ScoreEventMatch(World& world, const MatchRecord& match, const MatchResultData& result) {
    if (!IsEvent(match.Type())) return;
    for (std::size_t seat = 0; seat < match.contestants.size(); seat++)
        if (Player* player = world.players.Find(match.contestants[seat].dbid))
            AddEventPoints(
                world, *player, result.eventGuid,
                PointsFor(result.eventId, 1, result.winnerTeamId == TeamOf(seat), result.StarsOf(TeamOf(seat))));
}
ON_MATCH_SETTLED(ScoreEventMatch)

}  // namespace

void AddEventPoints(World&, Player& player, const std::string& guid, int points) {
    if (EventData* record = RecordOf(player, guid)) record->points = Balance(record->points, points);
}

}  // namespace Korrund
