/*
 * Answers questions about the player from the document and the library's cache, and sends the
 * player's changes to the servers. Getters return immediately with what is known at that moment,
 * whereas results of requests arrive later through callbacks. GetPlayerData merges both sources,
 * and GetPlayerProfil lets callers share one request and its answer. The functions for links only
 * connect listeners to the common LinkRequests object.
 */
#include "Tovrenn.Runtime/lobby/managers/LobbyPlayer.h"

#include "Engine/Engine.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/RewardAnalytics.h"
#include "Tovrenn.Runtime/lobby/managers/MetaCache.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

constexpr double CACHE_DURATION_PROFILE = 2;  // seconds for which a profile is cached

template <class Record>
std::optional<Record> FirstOf(const std::vector<Record>& list) {
    return list.empty() ? std::nullopt : std::optional(list.front());
}

template <class Record>
std::vector<std::uint64_t> IdsOf(const std::vector<Record>& list) {
    std::vector<std::uint64_t> ids;
    for (const Record& record : list) ids.push_back(record.id);
    return ids;
}

}  // namespace

// --- the player's belongings

void LobbyPlayer::CollectGoldMine(Listener callback) {
    // The callback is told that the request has ended but not how, because the verdict is ignored.
    const bool isSent = sender_.Send(Requests::ConsumeGoldMine, {}, [callback = std::move(callback)](const Verdict&) {
        if (callback) callback();
    });
    // Announced only if the request was sent, so that rewards_ doesn't wait for a reward nobody
    // asked for.
    if (isSent) rewards_.AwaitReward({.source = "goldmine", .hearsOfFailure = false});
}

std::optional<GoldMine> LobbyPlayer::GetGoldMine() {
    return FirstOf(document_.goldmine);
}

std::optional<DailyReward> LobbyPlayer::GetDailyReward() {
    return FirstOf(document_.dailyreward);
}

std::vector<std::uint64_t> LobbyPlayer::GetAvatars() {
    return IdsOf(document_.avatars);
}

std::vector<std::uint64_t> LobbyPlayer::GetTowers() {
    return IdsOf(document_.towers);
}

// --- the player

Subscription LobbyPlayer::SetTopbarRefresh(Listener refresh) {
    // Creating the signal anew drops the callback of an earlier call, so there is at most one.
    // Before the first call, RequestRefreshingTopBar does nothing.
    return onRequestTopbarRefresh_.emplace().Connect(std::move(refresh));
}

void LobbyPlayer::RequestRefreshingTopBar() {
    if (onRequestTopbarRefresh_) (*onRequestTopbarRefresh_)();
}

Subscription LobbyPlayer::ListenPlayerChanges(Listener callback) {
    return cache_.onPlayerDataUpdated.Connect(std::move(callback));
}

// Returns null while the cache has no data. Otherwise the pointer leads to playerData_, which the
// next call overwrites, so a caller that wants to compare old and new values must copy them.
const MetaPlayerData* LobbyPlayer::GetPlayerData() {
    const MetaPlayerData* ofLibrary = cache_.PlayerData();
    if (!ofLibrary) return nullptr;
    // The library's data is const, so the document's values are written into a copy.
    playerData_ = *ofLibrary;
    if (document_.profile) {
        playerData_.avatar = document_.profile->avatar;
        playerData_.web3avatar = document_.profile->web3avatar;
    }
    playerData_.heroTokens = static_cast<std::uint32_t>(document_.herotoken);
    // During a season its own medals are shown.
    if (document_.seasons && document_.seasons->season > 0)
        playerData_.medals = static_cast<std::uint32_t>(document_.seasons->medals);
    // Example for the medals: if the library has 1200 and the document has 350 for season 4, the
    // result is 350. With season 0 it stays 1200.
    return &playerData_;
}

void LobbyPlayer::SetPlayerName(const std::string& name, Answer error) {
    sender_.Send(Requests::SetPlayerName, {name}, [error = std::move(error)](const Verdict& verdict) {
        if (error) error(verdict.error);
    });
}

std::string LobbyPlayer::GetPlayerName() {
    const MetaPlayerData* player = cache_.PlayerData();
    return player ? player->name : "";
}

void LobbyPlayer::GetPlayerProfil(Answer result) {
    // The time counts from the last successful answer: if that came at 100, a call at 101.9 gets
    // the cached text and a call at 102 sends a request. An empty text means that nothing is
    // cached yet.
    if (!cachedProfileResult_.empty() && Clock::RealTime() - lastProfileRequest_ < CACHE_DURATION_PROFILE)
        return result ? result(cachedProfileResult_) : void();
    // An empty callback is added, too, because the size of the list shows whether a request is
    // running.
    profileWaiters_.push_back(std::move(result));
    if (profileWaiters_.size() > 1) return;  // a request is already running
    sender_.Send(Requests::RequestProfile, {}, [this](const Outcome<RawJson>& outcome) {
        // A failure leaves the cached text and its time alone, but the waiting callbacks get an
        // empty text, not the old profile.
        if (outcome) {
            lastProfileRequest_ = Clock::RealTime();
            cachedProfileResult_ = outcome.answer.text;
        }
        // The list is emptied before the callbacks run. One that calls GetPlayerProfil again can
        // thus start a new request and doesn't change the list during the loop.
        for (const Answer& waiter : std::exchange(profileWaiters_, {}))
            if (waiter) waiter(outcome ? outcome.answer.text : "");
    });
}

void LobbyPlayer::EditProfil(const std::string& countryCode, const std::string& avatarId, Done callback) {
    sender_.Try(Requests::EditProfile, {countryCode, avatarId}, std::move(callback));
}

bool LobbyPlayer::SetUserVersion(int version) {
    if (!Send(Requests::ConfirmUsrVS, {version})) return false;
    // Set as soon as the request is sent, so GetUserVersion returns the new version without
    // waiting for the document.
    localUserVersion_ = version;
    return true;
}

Time LobbyPlayer::GetXpBoostEndTime() {
    const double start = document_.mastery ? document_.mastery->xpboost.epoch_time : 0;
    const GMatchMasteryConfig* config = StaticDataManager::GetHeroMatchMasteryConfig();
    // A start of 0 means that there was no boost, and Time() stands for that. With a start of 1000
    // and a duration of 600, the boost ends at 1600.
    return start > 0 && config ? Time::FromSeconds(start + config->xpBoostDuration) : Time();
}

Time LobbyPlayer::GetXpBoostResetTime() {
    const Time end = GetXpBoostEndTime();
    // The configuration needs no check here: without it, GetXpBoostEndTime has already returned
    // Time(). An end of 1600 and a cooldown of 300 give 1900.
    return end == Time() ? end : end.AddSeconds(StaticDataManager::GetHeroMatchMasteryConfig()->xpBoostCooldown);
}

// --- seasons

bool LobbyPlayer::IsSeasonOver() {
    // The player's own season lags behind the current one until it's consumed: 4 against 5 means
    // over, 5 against 5 doesn't. An own season of 0 means none, so it's never over.
    return document_.seasons && document_.seasons->season > 0 && document_.seasons->season < document_.season;
}

std::optional<IPlayerManager::SeasonData> LobbyPlayer::GetSeasonData() {
    if (!document_.seasons || document_.seasons->season == 0) return std::nullopt;
    // The namespace is needed, because inside this class SeasonData alone means the type of
    // IPlayerManager.
    const Korrund::SeasonData& own = *document_.seasons;
    const auto* league = StaticDataManager::GetEntityComponent<GMatchSeasonLeague>(own.league);
    // A league that the static data doesn't know has no chest or reset to show, so there is no
    // result at all.
    if (!league) return std::nullopt;
    return SeasonData{.leagueId = own.league,
                      .chestReward = league->GetChestForMedals(own.medals),
                      .medals = own.medals,
                      .resetMedals = league->GetResetForMedals(own.medals),
                      .season = own.season,
                      .matches = own.matches};
}

void LobbyPlayer::ConsumeSeason(std::function<void(const std::optional<RewardResult>&)> result) {
    // The season's data is read before the request, because the document may no longer describe
    // the ended season when the answer arrives.
    sender_.Send(Requests::ConsumeSeason, {},
                 [result, ended = GetSeasonData()](const Outcome<RewardRPCResult>& outcome) {
                     if (outcome && ended)
                         AnalyticsManager::LogEvent(
                             "season_consumed", {{AnalyticsManager::ParameterItemId, std::to_string(ended->leagueId)},
                                                 {"medals", ended->medals},
                                                 {"reset_medals", ended->resetMedals},
                                                 {"season", ended->season}});
                     const std::optional<RewardResult> reward = outcome ? outcome.answer.First() : std::nullopt;
                     // Called after a failure as well, then without a reward. The caller gets the
                     // reward before it's logged.
                     if (result) result(reward);
                     if (reward) LogRewardAnalytics(*reward, "season");
                 });
}

// --- links

Subscription LobbyPlayer::ListenRequestPlayerProfil(Listener callback) {
    // The callback gets no argument. It reads the target with GetPlayerToShow and empties it with
    // ClearPlayerProfilToShow; the other links work alike.
    return links_.playerProfil.onRequest.Connect(std::move(callback));
}

Subscription LobbyPlayer::ListenRequestClanProfil(Listener callback) {
    return links_.clanProfil.onRequest.Connect(std::move(callback));
}

Subscription LobbyPlayer::ListenRequestDeck(Listener callback) {
    return links_.deck.onRequest.Connect(std::move(callback));
}

Subscription LobbyPlayer::ListenRequestPromoCode(Listener callback) {
    return links_.promoCode.onRequest.Connect(std::move(callback));
}

}  // namespace Korrund
