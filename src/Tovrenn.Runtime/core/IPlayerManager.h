#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Time.h"

namespace Corvane {
class Params;
}

namespace Korrund {

struct DailyReward;
struct EmoteData;
struct FriendData;
struct GoldMine;
struct MetaPlayerData;
struct RewardResult;
struct SkinData;

// The player, matches, friends. A bool says that a request was sent; how it went arrives through the player document
// and the notices. A callback is called exactly once; when the request can't be sent, at once with the failure.
class IPlayerManager {
public:
    using Listener = std::function<void()>;
    using Done = std::function<void(bool succeeded)>;
    using Answer = std::function<void(const std::string& text)>;

    struct SeasonData {
        std::uint64_t leagueId = 0;
        std::uint64_t chestReward = 0;  // the season chest that the medals have earned
        int medals = 0;
        int resetMedals = 0;  // what is left of them at the end of the season
        int season = 0, matches = 0;
    };

    virtual ~IPlayerManager() = default;

    // --- matches
    virtual const Corvane::Params* LastSpectateData() = 0;  // "type" and its target; null when there was none
    virtual std::string LastSpectateViewType() = 0;  // the view that was open when a single match was last chosen
    virtual bool PlayRankedMatch() = 0;
    virtual bool SpectateMatches(int minMedals, int maxMedals) = 0;  // a random one; 0 is no bound
    virtual bool SpectateMatch(std::uint64_t instanceId, const std::string& srvguid) = 0;
    virtual bool SpectatePlayer(const std::string& playerId) = 0;
    virtual bool SpectateClan(const std::string& clanId) = 0;
    virtual bool ContinueSpectate() = 0;        // the last request again
    virtual bool ShouldContinueSpectate() = 0;  // it was for more than one match
    virtual bool StartAIMatch() = 0;
    virtual bool RequestRank2Vs2() = 0;
    virtual void StartTraining(std::uint64_t heroId, std::uint32_t skinId, int difficultyIndex, Done callback) = 0;

    // --- what the player owns
    virtual void CollectGoldMine(Listener callback) = 0;
    virtual std::optional<GoldMine> GetGoldMine() = 0;
    virtual std::optional<DailyReward> GetDailyReward() = 0;
    virtual std::vector<std::uint64_t> GetEmoteDeck() = 0;  // in slot order
    virtual std::vector<EmoteData> GetEmotes() = 0;
    virtual std::vector<SkinData> GetSkins() = 0;
    virtual std::vector<std::uint64_t> GetAvatars() = 0;
    virtual std::vector<std::uint64_t> GetTowers() = 0;
    virtual std::uint64_t GetCurrentTowerSkin() = 0;

    // --- the player
    [[nodiscard]] virtual Corvane::Subscription SetTopbarRefresh(Listener refresh) = 0;  // the next replaces it
    virtual void RequestRefreshingTopBar() = 0;
    [[nodiscard]] virtual Corvane::Subscription ListenPlayerChanges(Listener callback) = 0;
    virtual const MetaPlayerData* GetPlayerData() = 0;                      // null when the library has none
    virtual void SetPlayerName(const std::string& name, Answer error) = 0;  // the error's name, empty when it went well
    virtual std::string GetPlayerName() = 0;
    virtual void GetPlayerProfil(Answer result) = 0;  // as JSON; empty on failure
    virtual void EditProfil(const std::string& countryCode, const std::string& avatarId, Done callback) = 0;
    virtual Corvane::Time GetCreationDate() = 0;
    virtual int GetUserVersion() = 0;  // raised when a step that happens once for each account is done
    virtual bool SetUserVersion(int version) = 0;
    virtual Corvane::Time GetXpBoostEndTime() = 0;  // both: 0 when there never was a boost
    virtual Corvane::Time GetXpBoostResetTime() = 0;

    // --- seasons
    virtual int GetPlayerSeason() = 0;
    virtual std::uint64_t GetSeasonEnd() = 0;  // milliseconds since 1970 UTC
    virtual std::optional<SeasonData> GetSeasonData() = 0;
    virtual void ConsumeSeason(std::function<void(const std::optional<RewardResult>&)> result) = 0;
    virtual bool IsSeasonOver() = 0;

    // --- friends
    virtual void GetInviteId(Answer inviteId) = 0;
    virtual void GetInviteLink(Answer result) = 0;
    virtual bool HasPendingFriendInvites() = 0;
    // `callback` gets the last error, empty when all went well. It isn't called when none was pending.
    virtual void AcceptAllFriendPendingInvites(Answer callback) = 0;
    virtual void RemoveFriend(const std::string& playerId, Done callback) = 0;
    virtual void AcceptFriendDuel(const std::string& matchToken, Done callback) = 0;
    virtual void RejectFriendDuel(const std::string& matchToken, Done callback) = 0;
    virtual void RequestFriendDuel(const std::string& playerId, Done callback) = 0;
    virtual std::vector<FriendData> GetFriends() = 0;
    [[nodiscard]] virtual Corvane::Subscription ListenFriendInvites(Listener callback) = 0;

    // --- what a link asked to show: one target of each kind waits until it is cleared
    [[nodiscard]] virtual Corvane::Subscription ListenRequestPlayerProfil(Listener callback) = 0;
    [[nodiscard]] virtual Corvane::Subscription ListenRequestClanProfil(Listener callback) = 0;
    [[nodiscard]] virtual Corvane::Subscription ListenRequestDeck(Listener callback) = 0;
    [[nodiscard]] virtual Corvane::Subscription ListenRequestPromoCode(Listener callback) = 0;
    virtual bool HasPlayerProfilToShow() = 0;
    virtual bool HasClanProfilToShow() = 0;
    virtual bool HasDeckToShow() = 0;
    virtual bool HasPromoCodeToShow() = 0;
    virtual std::string GetPlayerToShow() = 0;
    virtual std::string GetClanToShow() = 0;
    virtual std::string GetDeckToShow() = 0;
    virtual std::string GetPromoCodeToShow() = 0;
    virtual void ClearPlayerProfilToShow() = 0;
    virtual void ClearClanProfilToShow() = 0;
    virtual void ClearDeckToShow() = 0;
    virtual void ClearPromoCodeToShow() = 0;
};

}  // namespace Korrund
