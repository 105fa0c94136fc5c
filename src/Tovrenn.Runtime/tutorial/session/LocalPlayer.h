/*
 * Declares the tutorial's stand-alone implementation of the player interface. The public methods
 * work on the player document that the session passes in, and data_ is the buffer in which the
 * document is presented to callers. The private overrides give fixed, mostly empty answers to
 * questions about features outside the tutorial, so code written against IPlayerManager can ask
 * them without a special case. They stay reachable through the interface although they are private
 * here.
 */
#pragma once

#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/tutorial/session/Refused.h"

namespace Korrund {

// The player of the tutorial: his name, profile and resources.
class LocalPlayer : public IPlayerManager {
public:
    // Keeps a reference, so the document must outlive this object and must be replaced by
    // assignment, not by another object.
    explicit LocalPlayer(PlayerDoc& document) : document_(document) {}

    // Public because LocalCards and LocalRewards raise it themselves after they have changed gold,
    // xp or other resources in the document.
    Signal<> onPlayerChanged;

    const MetaPlayerData* GetPlayerData() override;
    // Returns a copy that stays valid when the name changes, unlike the pointer from
    // GetPlayerData.
    std::string GetPlayerName() override { return document_.name; }
    void SetPlayerName(const std::string& name, Answer error) override;  // accepts any text
    void EditProfil(const std::string& countryCode, const std::string& avatarId, Done callback) override;
    Subscription ListenPlayerChanges(Listener callback) override;
    Subscription SetTopbarRefresh(Listener refresh) override;
    void RequestRefreshingTopBar() override;

private:
    PlayerDoc& document_;
    // Filled anew by each GetPlayerData call; between calls it can be older than the document.
    MetaPlayerData data_;
    // Empty until SetTopbarRefresh is called. The optional lets a new refresh replace the signal
    // as a whole, instead of adding a second listener to it.
    std::optional<Signal<>> onTopBarRefresh_;

    // The optional is filled, so a caller that checks it finds a season, though one with default
    // values only.
    std::optional<SeasonData> GetSeasonData() override { return SeasonData(); }
    // Reports success without starting anything here, unlike the other match requests below, which
    // report failure.
    bool PlayRankedMatch() override { return true; }
    bool SpectateMatches(int, int) override { return false; }
    bool SpectateMatch(std::uint64_t, const std::string&) override { return false; }
    bool SpectatePlayer(const std::string&) override { return false; }
    bool SpectateClan(const std::string&) override { return false; }
    bool ShouldContinueSpectate() override { return false; }
    bool StartAIMatch() override { return false; }
    bool RequestRank2Vs2() override { return false; }
    std::vector<SkinData> GetSkins() override { return {}; }
    std::vector<std::uint64_t> GetAvatars() override { return {}; }
    std::uint64_t GetCurrentTowerSkin() override { return 0; }
    Time GetCreationDate() override { return {}; }
    int GetUserVersion() override { return 0; }
    bool SetUserVersion(int) override { return false; }
    Time GetXpBoostEndTime() override { return {}; }
    Time GetXpBoostResetTime() override { return {}; }
    std::uint64_t GetSeasonEnd() override { return 0; }
    bool IsSeasonOver() override { return false; }
    // This and the next four answers are false, so a caller that asks first has no reason to call
    // the matching getters, which are marked REFUSED.
    bool HasPendingFriendInvites() override { return false; }
    bool HasPlayerProfilToShow() override { return false; }
    bool HasClanProfilToShow() override { return false; }
    bool HasDeckToShow() override { return false; }
    bool HasPromoCodeToShow() override { return false; }

    // clang-format off
    const Params* LastSpectateData() REFUSED
    std::string LastSpectateViewType() REFUSED
    bool ContinueSpectate() REFUSED
    void StartTraining(std::uint64_t, std::uint32_t, int, Done) REFUSED
    void CollectGoldMine(Listener) REFUSED
    std::optional<GoldMine> GetGoldMine() REFUSED
    std::optional<DailyReward> GetDailyReward() REFUSED
    std::vector<std::uint64_t> GetEmoteDeck() REFUSED
    std::vector<EmoteData> GetEmotes() REFUSED
    std::vector<std::uint64_t> GetTowers() REFUSED
    void GetPlayerProfil(Answer) REFUSED
    int GetPlayerSeason() REFUSED
    void ConsumeSeason(std::function<void(const std::optional<RewardResult>&)>) REFUSED
    void GetInviteId(Answer) REFUSED
    void GetInviteLink(Answer) REFUSED
    void AcceptAllFriendPendingInvites(Answer) REFUSED
    void RemoveFriend(const std::string&, Done) REFUSED
    void AcceptFriendDuel(const std::string&, Done) REFUSED
    void RejectFriendDuel(const std::string&, Done) REFUSED
    void RequestFriendDuel(const std::string&, Done) REFUSED
    std::vector<FriendData> GetFriends() REFUSED
    Subscription ListenFriendInvites(Listener) REFUSED
    Subscription ListenRequestPlayerProfil(Listener) REFUSED
    Subscription ListenRequestClanProfil(Listener) REFUSED
    Subscription ListenRequestDeck(Listener) REFUSED
    Subscription ListenRequestPromoCode(Listener) REFUSED
    std::string GetPlayerToShow() REFUSED
    std::string GetClanToShow() REFUSED
    std::string GetDeckToShow() REFUSED
    std::string GetPromoCodeToShow() REFUSED
    void ClearPlayerProfilToShow() REFUSED
    void ClearClanProfilToShow() REFUSED
    void ClearDeckToShow() REFUSED
    void ClearPromoCodeToShow() REFUSED
    // clang-format on
};

}  // namespace Korrund
