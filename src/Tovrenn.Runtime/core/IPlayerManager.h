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

// The player, matches and friends. A returned bool says whether a request was sent; its result arrives through the
// player document and the notices. A callback is called exactly once, and at once if the request can't be sent.
class IPlayerManager {
public:
    using Listener = std::function<void()>;
    using Done = std::function<void(bool succeeded)>;
    using Answer = std::function<void(const std::string& text)>;

    struct SeasonData {
        std::uint64_t leagueId = 0;
        std::uint64_t chestReward = 0;  // the season chest earned with the medals
        int medals = 0;
        int resetMedals = 0;  // medals that remain after the end of the season
        int season = 0, matches = 0;
    };

    virtual ~IPlayerManager() = default;

    // --- matches
    virtual const Params* LastSpectateData() = 0;    // "type" and target of the last request, or null
    virtual std::string LastSpectateViewType() = 0;  // name of the view from which a single match was last chosen
    virtual bool PlayRankedMatch() = 0;
    virtual bool SpectateMatches(int minMedals, int maxMedals) = 0;  // watches a random match; 0 means no limit
    virtual bool SpectateMatch(std::uint64_t instanceId, const std::string& srvguid) = 0;
    virtual bool SpectatePlayer(const std::string& playerId) = 0;
    virtual bool SpectateClan(const std::string& clanId) = 0;
    virtual bool ContinueSpectate() = 0;        // repeats the last request
    virtual bool ShouldContinueSpectate() = 0;  // the last request was for more than one match
    virtual bool StartAIMatch() = 0;
    virtual bool RequestRank2Vs2() = 0;
    virtual void StartTraining(std::uint64_t heroId, std::uint32_t skinId, int difficultyIndex, Done callback) = 0;

    // --- the player's belongings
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
    [[nodiscard]] virtual Subscription SetTopbarRefresh(Listener refresh) = 0;  // replaces the last callback
    virtual void RequestRefreshingTopBar() = 0;
    [[nodiscard]] virtual Subscription ListenPlayerChanges(Listener callback) = 0;
    virtual const MetaPlayerData* GetPlayerData() = 0;                      // null when the library has no player
    virtual void SetPlayerName(const std::string& name, Answer error) = 0;  // the error's name; empty on success
    virtual std::string GetPlayerName() = 0;
    virtual void GetPlayerProfil(Answer result) = 0;  // `result` gets the profile as JSON; empty on failure
    virtual void EditProfil(const std::string& countryCode, const std::string& avatarId, Done callback) = 0;
    virtual Time GetCreationDate() = 0;
    virtual int GetUserVersion() = 0;  // increases when a step that is done once for each account is completed
    virtual bool SetUserVersion(int version) = 0;
    virtual Time GetXpBoostEndTime() = 0;  // both functions: 0 when there never was a boost
    virtual Time GetXpBoostResetTime() = 0;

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
    // `callback` gets the last error, or an empty text when all invitations were accepted. It isn't called when there
    // were none.
    virtual void AcceptAllFriendPendingInvites(Answer callback) = 0;
    virtual void RemoveFriend(const std::string& playerId, Done callback) = 0;
    virtual void AcceptFriendDuel(const std::string& matchToken, Done callback) = 0;
    virtual void RejectFriendDuel(const std::string& matchToken, Done callback) = 0;
    virtual void RequestFriendDuel(const std::string& playerId, Done callback) = 0;
    virtual std::vector<FriendData> GetFriends() = 0;
    [[nodiscard]] virtual Subscription ListenFriendInvites(Listener callback) = 0;

    // --- screens requested by a link: one target of each kind is stored until it is cleared
    [[nodiscard]] virtual Subscription ListenRequestPlayerProfil(Listener callback) = 0;
    [[nodiscard]] virtual Subscription ListenRequestClanProfil(Listener callback) = 0;
    [[nodiscard]] virtual Subscription ListenRequestDeck(Listener callback) = 0;
    [[nodiscard]] virtual Subscription ListenRequestPromoCode(Listener callback) = 0;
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
