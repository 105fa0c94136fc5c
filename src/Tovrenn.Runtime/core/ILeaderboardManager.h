#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Signal.h"

namespace Korrund {

enum class Country : std::int32_t;
enum class ETournamentType : std::int32_t;
struct ClanHallOfFameEntry;
struct ClanProfilData;
struct HallOfFameEntry;
struct LeaderboardData;

// Rankings. Each callback is called exactly once: with nothing when the ranking can't be loaded. Halls of fame are
// empty then.
class ILeaderboardManager {
public:
    template <class Row>
    using Rows = std::function<void(const std::vector<Row>&)>;
    template <class Row>
    using RowsOrNone = std::function<void(const std::optional<std::vector<Row>>&)>;
    using Players = RowsOrNone<LeaderboardData>;
    using Clans = RowsOrNone<ClanProfilData>;

    virtual ~ILeaderboardManager() = default;

    // A negative season or number means the current one; Country::Any means all countries.
    virtual void GetPlayerLeaderboard(Country country, std::uint64_t leagueId, Players result, int seasonNumber) = 0;
    virtual void GetClanLeaderboard(Country country, std::uint64_t leagueId, Clans result) = 0;
    virtual void GetEventPlayerLeaderboard(const std::string& eventGuid, Players result) = 0;
    virtual void GetEventClanLeaderboard(const std::string& eventGuid, Clans result) = 0;
    virtual void GetHallOfFame(std::uint64_t league, Rows<HallOfFameEntry> result) = 0;
    virtual void GetClanHallOfFame(Rows<ClanHallOfFameEntry> result) = 0;
    virtual void GetTournamentLeaderboard(ETournamentType tournamentType, Players result, int number) = 0;
    virtual std::uint64_t GetSeasonEnd() = 0;  // milliseconds since 1970 UTC
    [[nodiscard]] virtual Subscription ListenSeasonChange(std::function<void()> callback) = 0;
};

}  // namespace Korrund
