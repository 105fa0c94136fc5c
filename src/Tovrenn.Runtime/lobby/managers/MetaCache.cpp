/*
 * Reads the player's records from the native library and keeps the last good copy of each. The
 * accessors fill an empty cache on first use; notices from the library then reload a record and
 * raise its signal, or just drop it. Reading goes through three templates, so that the records
 * share the same rules for failure.
 */
#include "Tovrenn.Runtime/lobby/managers/MetaCache.h"

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Interop/Native.h"

namespace Korrund {
namespace {

// The library fills a zeroed native struct, which Record::Of converts. A refused call gives an
// empty result, and nothing is converted.
template <class Record, class Native>
std::optional<Record> ReadNative(DllFlag (*fill)(Native*)) {
    Native native{};
    if (!fill(&native)) return std::nullopt;
    return Record::Of(native);
}

// A failed read isn't remembered, so the next call tries again. The pointer refers to the cache
// itself, so a later reload or reset affects what it points to.
template <class Record>
Record* Cached(std::optional<Record>& cache, std::optional<Record> (*read)()) {
    if (!cache) cache = read();
    return cache ? &*cache : nullptr;
}

// Replaces the record only after a successful read; otherwise the old one stays, and false tells
// the caller not to announce a change.
template <class Record>
bool Reloaded(std::optional<Record>& cache, std::optional<Record> (*read)()) {
    std::optional<Record> fresh = read();
    if (fresh) cache = std::move(*fresh);
    return fresh.has_value();
}

void UpdateAnalyticsPlayerData(const MetaPlayerData& player) {
    for (const auto& [name, value] : {std::pair{"gold", player.gold},
                                      {"gems", player.gems},
                                      {"level", player.level},
                                      {"medals", player.medals},
                                      {"maxmedals", player.maxmedals}})
        AnalyticsManager::SetUserProperty(name, std::to_string(value));
}

}  // namespace

std::optional<MetaPlayerData> MetaCache::GetMetaPlayerData() {
    return ReadNative<MetaPlayerData>(NATIVE(GetMetaPlayerInfo));
}
std::optional<MetaCardsData> MetaCache::GetMetaCardsData() {
    return ReadNative<MetaCardsData>(NATIVE(GetMetaPlayerCards));
}
std::optional<MetaDecksData> MetaCache::GetMetaDecksData() {
    return ReadNative<MetaDecksData>(NATIVE(GetMetaPlayerDecks));
}
std::optional<MetaRewardsData> MetaCache::GetMetaRewardsData() {
    return ReadNative<MetaRewardsData>(NATIVE(GetMetaPlayerRewards));
}

const MetaPlayerData* MetaCache::PlayerData() {
    return Cached(playerData_, GetMetaPlayerData);
}
const MetaCardsData* MetaCache::CardsData() {
    return Cached(cardsData_, GetMetaCardsData);
}
const MetaDecksData* MetaCache::DecksData() {
    return Cached(decksData_, GetMetaDecksData);
}
MetaRewardsData* MetaCache::RewardsData() {
    return Cached(rewardsData_, GetMetaRewardsData);
}

void MetaCache::ReloadPlayerData() {
    if (!Reloaded(playerData_, GetMetaPlayerData)) return;
    // Runs before the signal, so the analytics properties are up to date when listeners are
    // called.
    UpdateAnalyticsPlayerData(*playerData_);
    onPlayerDataUpdated();
}

void MetaCache::ReloadDecksData() {
    // Raises no signal, even on success; listeners hear of the edit through the later DecksUpdate
    // notice.
    Reloaded(decksData_, GetMetaDecksData);
}

void MetaCache::OnNotice(std::string_view type, std::string_view param) {
    if (type != "MetaPlayer") return;
    if (param == "PlayerUpdate" || param == "UnlockLeague" || param == "MedalsChanged") ReloadPlayerData();
    // Only drops the record: the next CardsData call reads it again, and no signal is raised here.
    if (param == "CardsUpdate") cardsData_.reset();  // the notice doesn't say which cards; the document does
    if (param == "DecksUpdate" && Reloaded(decksData_, GetMetaDecksData)) onDecksDataUpdated();
    if (param == "RewardsUpdate" && Reloaded(rewardsData_, GetMetaRewardsData)) onRewardsDataUpdated();
}

}  // namespace Korrund
