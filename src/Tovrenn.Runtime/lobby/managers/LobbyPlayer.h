/*
 * Declares the lobby's access to the player: matches, belongings, profile, seasons, friends and
 * links. One class covers them all, but its methods are spread over several .cpp files that share
 * the private state below. Simple getters read the document directly, and requests go through the
 * one sender_. What must survive between calls is kept here: the cached profile with its waiting
 * callbacks, the last spectated match and the queue of invitations.
 */
#pragma once

#include <deque>

#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Matches.h"
#include "Tovrenn.Interop/Sender.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/lobby/managers/LinkRequests.h"
#include "base/Value.h"

namespace Korrund {

class IRewardManager;
class MetaCache;

class LobbyPlayer : public IPlayerManager {
public:
    // Only stores the references. All three objects must outlive this one, which LobbyManager
    // ensures by declaring them before it.
    LobbyPlayer(const PlayerDoc& document, MetaCache& cache, IRewardManager& rewards)
        : document_(document), cache_(cache), rewards_(rewards) {}

    // --- matches: LobbyPlayerMatches.cpp
    const Params* LastSpectateData() override { return lastSpectate_ ? &lastSpectateData_ : nullptr; }
    // Independent of lastSpectate_: unlike LastSpectateData, it returns the stored text even if
    // there is no match to continue.
    std::string LastSpectateViewType() override { return lastSpectateViewType_; }
    bool PlayRankedMatch() override;
    bool SpectateMatches(int minMedals, int maxMedals) override;
    bool SpectateMatch(std::uint64_t instanceId, const std::string& srvguid) override;
    bool SpectatePlayer(const std::string& playerId) override;
    bool SpectateClan(const std::string& clanId) override;
    bool ContinueSpectate() override;
    bool ShouldContinueSpectate() override;
    bool StartAIMatch() override;
    bool RequestRank2Vs2() override;
    void StartTraining(std::uint64_t heroId, std::uint32_t skinId, int difficultyIndex, Done callback) override;

    // --- the player's belongings
    void CollectGoldMine(Listener callback) override;
    std::optional<GoldMine> GetGoldMine() override;
    std::optional<DailyReward> GetDailyReward() override;
    // This and the following lists are copies, so they don't follow later changes of the document.
    std::vector<std::uint64_t> GetEmoteDeck() override { return document_.emotedeck; }
    std::vector<EmoteData> GetEmotes() override { return document_.emotes; }
    std::vector<SkinData> GetSkins() override { return document_.heroskins; }
    std::vector<std::uint64_t> GetAvatars() override;
    std::vector<std::uint64_t> GetTowers() override;
    std::uint64_t GetCurrentTowerSkin() override { return document_.towerid; }

    // --- the player
    Subscription SetTopbarRefresh(Listener refresh) override;
    void RequestRefreshingTopBar() override;
    Subscription ListenPlayerChanges(Listener callback) override;
    const MetaPlayerData* GetPlayerData() override;
    void SetPlayerName(const std::string& name, Answer error) override;
    std::string GetPlayerName() override;
    void GetPlayerProfil(Answer result) override;
    void EditProfil(const std::string& countryCode, const std::string& avatarId, Done callback) override;
    Time GetCreationDate() override { return {static_cast<std::int64_t>(document_.created)}; }
    // Once SetUserVersion has succeeded, the local version takes precedence over the document's.
    // Since -1 stands for none, 0 is a valid local version.
    int GetUserVersion() override { return localUserVersion_ >= 0 ? localUserVersion_ : document_.usrvs; }
    bool SetUserVersion(int version) override;
    Time GetXpBoostEndTime() override;
    Time GetXpBoostResetTime() override;

    // --- seasons
    int GetPlayerSeason() override { return document_.season; }
    std::uint64_t GetSeasonEnd() override { return document_.seasonEnd; }
    std::optional<SeasonData> GetSeasonData() override;
    void ConsumeSeason(std::function<void(const std::optional<RewardResult>&)> result) override;
    bool IsSeasonOver() override;

    // --- friends: LobbyPlayerFriends.cpp
    void GetInviteId(Answer inviteId) override;
    void GetInviteLink(Answer result) override;
    // Invitations that are already queued don't count, so this can be false while some still wait
    // for their response.
    bool HasPendingFriendInvites() override { return !InvitationsToSend().empty(); }
    void AcceptAllFriendPendingInvites(Answer callback) override;
    void RemoveFriend(const std::string& playerId, Done callback) override;
    void AcceptFriendDuel(const std::string& matchToken, Done callback) override;
    void RejectFriendDuel(const std::string& matchToken, Done callback) override;
    void RequestFriendDuel(const std::string& playerId, Done callback) override;
    std::vector<FriendData> GetFriends() override { return document_.friends; }
    Subscription ListenFriendInvites(Listener callback) override;

    // --- links
    Subscription ListenRequestPlayerProfil(Listener callback) override;
    Subscription ListenRequestClanProfil(Listener callback) override;
    Subscription ListenRequestDeck(Listener callback) override;
    Subscription ListenRequestPromoCode(Listener callback) override;
    // An empty target means that there is nothing to show. The same holds for the other three
    // kinds of links.
    bool HasPlayerProfilToShow() override { return !links_.playerProfil.Target().empty(); }
    bool HasClanProfilToShow() override { return !links_.clanProfil.Target().empty(); }
    bool HasDeckToShow() override { return !links_.deck.Target().empty(); }
    bool HasPromoCodeToShow() override { return !links_.promoCode.Target().empty(); }
    std::string GetPlayerToShow() override { return links_.playerProfil.Target(); }
    std::string GetClanToShow() override { return links_.clanProfil.Target(); }
    std::string GetDeckToShow() override { return links_.deck.Target(); }
    std::string GetPromoCodeToShow() override { return links_.promoCode.Target(); }
    // Changes the common LinkRequests object, so the target is gone for all of its users.
    void ClearPlayerProfilToShow() override { links_.playerProfil.SetTarget({}); }
    void ClearClanProfilToShow() override { links_.clanProfil.SetTarget({}); }
    void ClearDeckToShow() override { links_.deck.SetTarget({}); }
    void ClearPromoCodeToShow() override { links_.promoCode.SetTarget({}); }

private:
    // The invitations of one call of AcceptAllFriendPendingInvites that have no response yet.
    struct Invitations {
        // The front is the next to be sent or the one being sent. It's removed when its outcome is
        // known.
        std::deque<std::string> ids;
        Answer callback;
        // Later successes don't clear it: if the second of three invitations fails, the callback
        // gets that error at the end.
        std::string lastError = {};
    };

    bool Spectate(RequestSpectateBody body);
    std::vector<std::string> InvitationsToSend() const;
    // Needs an entry in invitations_ that has at least one id, because it takes the front of both
    // without a check.
    void AcceptNextInvitation();
    void OnInvitationAnswered(const Outcome<>& outcome);

    // Read anew at every call and never written here. Changes go to the servers.
    const PlayerDoc& document_;
    MetaCache& cache_;
    IRewardManager& rewards_;
    // A reference to an object that this class doesn't own, so a link's target isn't lost when
    // this object is destroyed.
    LinkRequests& links_ = LinkRequests::Get();

    MetaPlayerData playerData_;  // the library's data, updated with newer values of the document
    // Empty until SetTopbarRefresh is called, and optional so that the whole signal can be
    // replaced.
    std::optional<Signal<>> onRequestTopbarRefresh_;
    int localUserVersion_ = -1;  // used until the document has it, too
    std::string cachedProfileResult_;
    // Real time of the last successful answer, not of the request. It means nothing while
    // cachedProfileResult_ is empty.
    double lastProfileRequest_ = 0;
    std::vector<Answer> profileWaiters_;  // callbacks that wait for the running request

    // Decides whether LastSpectateData returns the data below or null.
    std::optional<RequestSpectateBody> lastSpectate_;
    Params lastSpectateData_;
    std::string lastSpectateViewType_;

    // Empty until the servers have given an id, then reused for the life of this object.
    std::string inviteId_;
    std::deque<Invitations> invitations_;  // the first invitation of the first entry is being sent
    // Declared last and thus destroyed first, while the members that its callbacks use still
    // exist.
    Sender sender_;
};

}  // namespace Korrund
