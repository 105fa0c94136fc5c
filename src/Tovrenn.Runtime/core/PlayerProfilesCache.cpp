#include "Tovrenn.Runtime/core/PlayerProfilesCache.h"

#include <map>
#include <memory>
#include <utility>

#include "Tovrenn.Contract/ClanRecords.h"
#include "Tovrenn.Interop/Send.h"
#include "base/DebugLogger.h"

namespace Korrund {
namespace {

struct ProfileStore {
    std::string playerId;
    std::map<std::string, ExtendedPlayerProfil, std::less<>> cache;
    int requestCounter = 0;
    bool isRequesting = false;
    Subscriptions request;
    std::vector<std::string> bufferedIds;
    std::vector<std::function<void()>> inFlightCallbacks, bufferedCallbacks;
};

ProfileStore& KeptProfiles() {
    static ProfileStore store;
    return store;
}

void Keep(ExtendedPlayerProfil profile) {
    profile.isPlayer = profile.id == KeptProfiles().playerId;
    const std::string id = profile.id;
    KeptProfiles().cache[id] = std::move(profile);
}

void RequestBuffered();

// Called for successful and failed requests. Profiles that the callbacks request go into the next request.
void FinishRequest() {
    for (const auto& done : std::exchange(KeptProfiles().inFlightCallbacks, {})) Corvane::Guarded(done);
    KeptProfiles().isRequesting = false;
    RequestBuffered();
}

void RequestBuffered() {
    ProfileStore& store = KeptProfiles();
    if (store.isRequesting || store.bufferedIds.empty()) return;
    store.isRequesting = true;
    store.inFlightCallbacks = std::exchange(store.bufferedCallbacks, {});
    const RequestProfilesData body{std::exchange(store.bufferedIds, {}), std::to_string(++store.requestCounter)};
    const auto onOutcome = [](const Outcome<ExtendedPlayerProfilResult>& outcome) {
        for (const ExtendedPlayerProfil& profile : outcome.answer.data) Keep(profile);
        FinishRequest();
    };
    store.request += Send(Requests::BasicProfile, body, onOutcome, body.id);
}

}  // namespace

void PlayerProfilesCache::SetPlayerId(const std::string& id) {
    KeptProfiles().playerId = id;
    KeptProfiles().request.End();  // drops the running request of the previous login
    FinishRequest();
}

const ExtendedPlayerProfil* PlayerProfilesCache::GetPlayerProfil(std::string_view id) {
    const auto found = KeptProfiles().cache.find(id);
    return id.empty() || found == KeptProfiles().cache.end() ? nullptr : &found->second;
}

Subscription PlayerProfilesCache::RequestBasicProfiles(std::vector<std::string> ids,
                                                       std::function<void(const Profiles&)> callback) {
    return RequestBasicProfiles(ids, [ids, callback = std::move(callback)] {
        Profiles profiles;
        for (const std::string& id : ids)
            if (const ExtendedPlayerProfil* profile = GetPlayerProfil(id)) profiles.push_back(*profile);
        callback(profiles);
    });
}

Subscription PlayerProfilesCache::RequestBasicProfiles(std::vector<std::string> ids, std::function<void()> callback) {
    std::erase_if(ids, [](const std::string& id) { return id.empty() || GetPlayerProfil(id); });
    if (ids.empty()) {
        callback();
        return {};
    }
    const auto asker = std::make_shared<Signal<>>();
    Subscription subscription = asker->Connect(std::move(callback));
    ProfileStore& store = KeptProfiles();
    store.bufferedIds.insert(store.bufferedIds.end(), ids.begin(), ids.end());
    store.bufferedCallbacks.push_back([asker] { (*asker)(); });
    RequestBuffered();
    return subscription;
}

void PlayerProfilesCache::PopulateCacheWithClan(const ClanData& clanData) {
    if (!clanData.clan) return;
    for (const ClanMemberData& member : clanData.members) UpdatePlayerProfil(member, *clanData.clan);
}

void PlayerProfilesCache::UpdatePlayerProfil(const ClanMemberData& member, const ClanProfilData& clan) {
    Keep({.id = member.id,
          .name = member.name,
          .profile = {.web3avatar = member.web3avatar, .avatar = member.avatar, .country = member.country},
          .clan = ClanSummary::Of(clan),
          .violent = member.violent});
}

void PlayerProfilesCache::Reset() {
    KeptProfiles() = {};
}

}  // namespace Korrund
