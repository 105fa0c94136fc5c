/*
 * Lets code that needs the manager interfaces run without the features behind them. A few queries
 * get fixed answers, mostly zero, false or empty; the other methods have REFUSED in place of a
 * body. The classes don't depend on one another, and the only state is one flag in the clan
 * manager. Their methods are private, so callers reach them through the interfaces. A method that
 * becomes pure virtual in an interface needs an entry here, or its class can't be created.
 */
#pragma once

#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/IBattlelogManager.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/IEventManager.h"
#include "Tovrenn.Runtime/core/ILeaderboardManager.h"
#include "Tovrenn.Runtime/core/IMailManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/tutorial/session/Refused.h"

// Managers for features that the tutorial doesn't have. They return empty data for the lobby's widgets and refuse
// everything else.
namespace Korrund {

// Answers only what can be said without a shop: no entries and nothing new. The offer queries are
// refused like the purchases, although several could return an empty optional, so code that asks
// for offers mustn't run in the tutorial.
class AbsentShop : public IShopManager {
    std::vector<EntityId> GetShopEntriesForLeague(EntityId, const std::string&, bool) override { return {}; }
    int GetNewShopItems() override { return 0; }
    // Agrees with GetNewShopItems: with 0 new items, no single id may be reported as new.
    bool IsShopNew(const std::string&) override { return false; }
    // false says only that no limit was reached. It promises no ad, as the methods for the ad
    // reward are refused.
    bool IsAdPlacementCapped(const std::string&) override { return false; }

    // clang-format off
    void PurchaseOffer(const std::string&, Rewarded) REFUSED
    void PurchaseItem(EntityId, Rewarded, const std::string&) REFUSED
    void CollectDailyReward(EntityId, Rewarded) REFUSED
    void ConvertGemsToGold(int, std::function<void(bool converted)>) REFUSED
    void GetGemsForGold(int, std::function<void(std::optional<int> gems)>) REFUSED
    const GShopEntry* GetOffer(EntityId) REFUSED
    Corvane::Subscription ListenOfferChanges(Listener) REFUSED
    Corvane::Subscription ListenSpecialOfferChanges(Listener) REFUSED
    std::vector<SpecialOffer> GetSpecialOffers() REFUSED
    std::optional<SpecialOffer> GetSpecialOffer(const std::string&) REFUSED
    std::optional<SpecialOffersData> GetCardOffers() REFUSED
    std::optional<SpecialOffersData> GetFortuneChests() REFUSED
    std::optional<SpecialOffersData> GetEmoteOffers() REFUSED
    std::optional<SpecialOffersData> GetSkinOffers() REFUSED
    std::optional<SpecialOffersData> GetTowerSkinOffers() REFUSED
    Time GetLastAdRewardView() REFUSED
    void GetCurrentAdCardOffer(std::function<void(const std::optional<AdOfferResult>&)>) REFUSED
    // clang-format on
};

// GetClan is refused rather than answered with null, so it can't be used to find out whether the
// player has a clan. Each overload of GetClans needs its own line, since overloads are separate
// functions.
class AbsentClan : public IClanManager {
    // Changed by SetIsTyping only, so IsTyping gives back what was set last, or false before that.
    bool isTyping_ = false;

    bool IsTyping() const override { return isTyping_; }
    void SetIsTyping(bool typing) override { isTyping_ = typing; }
    // Fixed at 0, so it can be asked without the clan data that GetClan refuses.
    int GetContribution() const override { return 0; }

    // clang-format off
    const ClanStatusData* GetClan() const REFUSED
    const ClanMemberData* GetMemberProfil(std::string_view) const REFUSED
    std::optional<SupplyDropData> GetSupplyDropData() const REFUSED
    std::vector<std::string> GetMedalsOptions(bool) const REFUSED
    Subscription GetClanProfil(const std::string&, Profile) REFUSED
    Subscription GetClanToJoin(const std::string&, Clans) REFUSED
    Subscription GetClans(const std::string&, Clans) REFUSED
    Subscription GetClans(const std::string&, int, int, int, int, const std::string&, EClanType, Clans) REFUSED
    Subscription CreateClan(const ClanCreationData&, Done) REFUSED
    Subscription UpdateClan(const ClanCreationData&, Done) REFUSED
    Subscription JoinClan(const ClanData&, Done) REFUSED
    Subscription LeaveClan(Done) REFUSED
    Subscription AcceptMember(const std::string&, Done) REFUSED
    Subscription KickMember(const std::string&, Done) REFUSED
    Subscription BanMember(const std::string&, Done) REFUSED
    Subscription ChangeMember(const std::string&, EClanMemberType, Done) REFUSED
    const std::vector<ClanMessage>& GetChat() const REFUSED
    void RefreshChat() REFUSED
    Subscription ListenNewMessage(MessageListener) REFUSED
    Subscription ListenMessageUpdate(MessageListener) REFUSED
    Subscription ListenChatRefreshed(ChatListener) REFUSED
    Subscription LoadChatHistory(Result) REFUSED
    Subscription SendMessage(const std::string&, Done) REFUSED
    Subscription EditMessage(const std::string&, const std::string&, Done) REFUSED
    Subscription AddReaction(const std::string&, const std::string&, Result) REFUSED
    Subscription RemoveReaction(const std::string&, const std::string&, Result) REFUSED
    std::vector<ClanMessage> GetMatchRequests() const REFUSED
    const ClanMessage* GetMatchRequest(std::string_view) const REFUSED
    Subscription RequestClanDuelMap(const std::string&, EntityId, Done) REFUSED
    Subscription RequestClanDuelEvent(const std::string&, EntityId, Done) REFUSED
    Subscription RequestClanTeamMatchMap(const std::string&, EntityId, Done) REFUSED
    Subscription RequestClanTeamMatchEvent(const std::string&, EntityId, Done) REFUSED
    Subscription RequestClanEvent(const std::string&, Done) REFUSED
    Subscription AcceptClanDuel(const std::string&, Done) REFUSED
    Subscription AcceptClanTeamMatch(const std::string&, int, Done) REFUSED
    Subscription AcceptClanEvent(const std::string&, const std::string&, Done) REFUSED
    // clang-format on
};

// Answers nothing, not even the subscription to changes or the check whether a mail exists. Code
// that runs in the tutorial must therefore not ask for mails at all, even to count them.
class AbsentMail : public IMailManager {
    // clang-format off
    Corvane::Subscription ListenMailsChanges(std::function<void()>) REFUSED
    bool MailExist(const std::string&) REFUSED
    std::vector<Mail> GetMails() REFUSED
    std::optional<int> FindMail(const std::string&, const std::string&) REFUSED
    void DeleteMail(int, Done, std::optional<bool>) REFUSED
    void DeleteMailWithType(const std::string&, Done) REFUSED
    // clang-format on
};

// Only the end of the season is answered; the leaderboards and halls of fame are refused, and so
// is listening for a new season.
class AbsentLeaderboard : public ILeaderboardManager {
    // As the smallest unsigned value, 0 is never later than a time it is compared with.
    std::uint64_t GetSeasonEnd() override { return 0; }

    // clang-format off
    void GetPlayerLeaderboard(Country, std::uint64_t, Players, int) REFUSED
    void GetClanLeaderboard(Country, std::uint64_t, Clans) REFUSED
    void GetEventPlayerLeaderboard(const std::string&, Players) REFUSED
    void GetEventClanLeaderboard(const std::string&, Clans) REFUSED
    void GetHallOfFame(std::uint64_t, Rows<HallOfFameEntry>) REFUSED
    void GetClanHallOfFame(Rows<ClanHallOfFameEntry>) REFUSED
    void GetTournamentLeaderboard(ETournamentType, Players, int) REFUSED
    Corvane::Subscription ListenSeasonChange(std::function<void()>) REFUSED
    // clang-format on
};

// Refuses the list, the single battle log and the replay path alike, so none of them reports an
// empty result.
class AbsentBattlelog : public IBattlelogManager {
    // clang-format off
    std::vector<Battlelog> GetBattlelogs() REFUSED
    std::optional<Battlelog> GetBattlelog(const std::string&) REFUSED
    std::string GetReplayPathForMatchId(const std::string&) REFUSED
    // clang-format on
};

// Answers the two counts and refuses the rest, from the planning of events to starting a match.
class AbsentEvent : public IEventManager {
    // The one fixed number here that isn't 0. It is the same for every event, as the id is
    // ignored.
    int GetMaxFreeTickets(EntityId) override { return 3; }
    // Fits the refused CollectEventReward: a caller that collects only when the count is above 0
    // doesn't get there.
    int GetUncollectedRewardCount(const std::string&) override { return 0; }

    // clang-format off
    void GetEventPlanning(std::function<void(const Planning& events)>) REFUSED
    std::span<const EventReward> GetEventRewards(EntityId) REFUSED
    EventData GetEventPlayData(const std::string&) REFUSED
    EntityId GetEventTicketOffer(const std::string&) REFUSED
    EntityId GetEventPremiumOffer(const std::string&, bool) REFUSED
    void CollectEventReward(const std::string&, bool, Collected) REFUSED
    void CollectEventChest(const std::string&, Collected) REFUSED
    void StartEventMatch(const std::string&, std::function<void(bool sent)>) REFUSED
    // clang-format on
};

}  // namespace Korrund
