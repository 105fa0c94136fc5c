#pragma once

#include <map>

#include "Tovrenn.Contract/LeaderboardData.h"
#include "Tovrenn.Runtime/core/ILeaderboardManager.h"

namespace Korrund {

struct PlayerDoc;

// Loads the rankings from the community service and caches them for a while, so that switching tabs sends no requests.
// All of these functions throw an Error when the service has no address.
class LobbyLeaderboards : public ILeaderboardManager {
public:
    explicit LobbyLeaderboards(const PlayerDoc& document);

    void GetPlayerLeaderboard(Country country, std::uint64_t leagueId, Players result, int seasonNumber) override;
    void GetClanLeaderboard(Country country, std::uint64_t leagueId, Clans result) override;
    void GetEventPlayerLeaderboard(const std::string& eventGuid, Players result) override;
    void GetEventClanLeaderboard(const std::string& eventGuid, Clans result) override;
    void GetHallOfFame(std::uint64_t league, Rows<HallOfFameEntry> result) override;
    void GetClanHallOfFame(Rows<ClanHallOfFameEntry> result) override;
    void GetTournamentLeaderboard(ETournamentType tournamentType, Players result, int number) override;
    std::uint64_t GetSeasonEnd() override;
    Subscription ListenSeasonChange(std::function<void()> callback) override;

private:
    template <class Row>
    struct Kept {
        std::vector<Row> rows;
        double time = 0;  // game time of the response
        int season = 0;   // the player's season at the request
    };
    template <class Row>
    using Cache = std::map<std::string, Kept<Row>>;  // indexed by path and query

    template <class Row>
    void GetRanking(Cache<Row>& cache, const std::string& query, RowsOrNone<Row> result);
    template <class Row>
    void GetHall(Cache<Row>& cache, const std::string& query, Rows<Row> result);
    // `received` gets nothing when the service fails, doesn't respond or sends an invalid response.
    template <class Row>
    void Download(const std::string& query, std::function<void(std::optional<std::vector<Row>>)> received);
    void OnSeasonChanged();
    void ForgetRankings();  // called when a new season or round has begun, or the player has earned points

    const PlayerDoc& document_;
    Cache<LeaderboardData> players_;
    Cache<ClanProfilData> clans_;
    Cache<HallOfFameEntry> hallOfFame_;
    Cache<ClanHallOfFameEntry> clanHallOfFame_;
    Signal<> onSeasonChange_;
    Subscriptions subscriptions_;
};

}  // namespace Korrund
